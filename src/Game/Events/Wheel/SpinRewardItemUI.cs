/*
 * Draws one prize in its place on the wheel and animates it through winning, collecting and
 * replacement. SpinWheelUI fills it with SetRewardItem and gives it the centre, which
 * UpdateDirection and CollapseAnimation need. A prize of at most one element is animated itself;
 * for more, copies of this object are made in complexHolder, and these grow and later vanish.
 * StartCollectAnimation must therefore get the same holder as StartRewardAnimation.
 */
using Lirra.Game.CC;

namespace Lirra.Game;

/// <summary>A prize on its slice of the wheel.</summary>
public sealed class SpinRewardItemUI : Component
{
    const float WonScale = 1.3f;

    public Image iconImage = null!;

    /// <summary>The count on the slice, and the one of a copy beside others.</summary>
    public Label countText = null!, count2Text = null!;

    public ParticleView? rewardEffect;

    Vector3 _centerPosition;

    public SpinWheelReward SpinReward { get; private set; } = new();

    List<Reward.RewardElement> Goods => SpinReward.reward.elements;

    protected override void OnEnable()
    {
        rewardEffect?.Stop(clear: true);
        iconImage.Object.LocalScale = Vector3.One;
        iconImage.Color = Color.White;
    }

    public void SetRewardItem(SpinWheelReward reward)
    {
        SpinReward = reward;
        iconImage.Sprite = reward.GetIcon();
        // Exactly one element shows its count; with several or none the slice bears no number.
        countText.Text = Goods is [var only] ? CountOf(only) : "";
        count2Text.Object.IsActive = false;
    }

    static string CountOf(Reward.RewardElement element)
    {
        // For an unlimited item the count is minutes: 90 becomes a span of an hour and a half. For
        // others a count of 1 is left out.
        if (InventoryObject.Find(element.itemId) is { unlimited: true })
            return TimeFormatter.FormatTimeSpan(TimeSpan.FromMinutes(element.count), addSecond: false, withDeclension: false);
        return element.count > 1 ? element.count.ToString() : "";
    }

    /// <param name="center">of the wheel, in the space of the object's parent</param>
    public void SetCenterPosition(Vector3 center) => _centerPosition = center;

    /// <summary>Turns its foot to the wheel's middle.</summary>
    public void UpdateDirection()
    {
        var way = _centerPosition - Object.LocalPosition;
        // Atan2 gives the direction of the centre, and the quarter turn points the foot there. An
        // item straight above the centre has the way (0, -r): -90 + 90 = 0 degrees, so it stands
        // upright.
        Object.Angle = (MathF.Atan2(way.Y, way.X) + MathF.PI / 2) * (180 / MathF.PI);
    }

    /// <summary>It was won: one thing grows, several fan out.</summary>
    public void StartRewardAnimation(GameObject complexHolder) => StartRoutine(RewardRoutine(complexHolder));

    IEnumerator RewardRoutine(GameObject complexHolder)
    {
        if (Goods.Count < 2)
        {
            ShowWon();
            yield break;
        }
        complexHolder.DestroyChilds();
        // Spaced by the grown width, so that the copies have room at their full size.
        var width = Object.Box!.Size.X * WonScale;
        for (var k = 0; k < Goods.Count; k++)
        {
            var copy = Object.Copy(complexHolder).Get<SpinRewardItemUI>()!;
            // Each copy starts over the slice at size zero; ShowWon makes it grow while it moves
            // out.
            copy.Object.Position = Object.Position;
            (copy.Object.Angle, copy.Object.LocalScale) = (0, Vector3.Zero);
            copy.iconImage.Sprite = InventoryObject.Find(Goods[k].itemId)?.GetRewardIcon();
            copy.countText.Object.IsActive = false;
            copy.count2Text.Object.IsActive = true;
            copy.count2Text.Text = CountOf(Goods[k]);
            // Centres the row on the holder: three things go to -width, 0 and width, two to half a
            // width on either side.
            Tween.MoveLocal(copy.Object, new(width * (k - (Goods.Count - 1) / 2f), 0, 0), 0.5f);
            copy.ShowWon();
        }
        // The copies have arrived by now, and the original on the slice fades out.
        yield return Wait.Seconds(0.5f);
        Fade(countText);
    }

    void ShowWon()
    {
        rewardEffect?.Play();
        Tween.Scale(Object, WonScale, 0.5f).Ease(tweenfunc.easeBackOut);
    }

    public void StartCollectAnimation(GameObject complexHolder)
    {
        if (Goods.Count < 2)
            Vanish(countText);
        else
            foreach (var copy in complexHolder.GetAllBelow<SpinRewardItemUI>())
                copy.Vanish(copy.count2Text);
    }

    void Vanish(Label count)
    {
        rewardEffect?.Stop();
        Tween.Scale(Object, 0, 0.5f).Ease(tweenfunc.easeBackIn);
        StartRoutine(FadeRoutine(count));
    }

    IEnumerator FadeRoutine(Label count)
    {
        // Waits until the shrinking is over.
        yield return Wait.Seconds(0.5f);
        Fade(count);
    }

    void Fade(Label count)
    {
        Tween.Value(iconImage, 1, 0, 0.3f, alpha => iconImage.Alpha = alpha);
        Tween.Value(count, 1, 0, 0.3f, alpha => count.Alpha = alpha);
    }

    /// <summary>Goes to the wheel's middle.</summary>
    public void CollapseAnimation(float duration)
    {
        Tween.MoveLocal(Object, _centerPosition, duration).Ease(tweenfunc.sineEaseIn);
        Tween.Scale(Object, 0, duration).Ease(tweenfunc.sineEaseIn);
    }

    /// <summary>Comes from there to its slice.</summary>
    public void SpawnAnimation(float duration)
    {
        // Fade has left the won item's icon and count at 0; without this the new prize would stay
        // invisible.
        iconImage.Alpha = countText.Alpha = 1;
        // Zero is its own place, as the item is a child of its sector.
        Tween.MoveLocal(Object, Vector3.Zero, duration).Ease(tweenfunc.easeBackOut);
        Tween.Scale(Object, 1, duration).Ease(tweenfunc.easeBackOut);
    }
}
