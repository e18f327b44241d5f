/*
 * Offers the television bonus and takes the answer. Enabling the page calls Refresh, which
 * rebuilds the view of the reward's first element and starts the picture. Take or Close then ends
 * it, and isAnswered lets just one of them through per showing. Both call Bonus.Next, so refusing
 * uses up the day as well.
 */
namespace Lirra.Game;

/// <summary>Kip and Trill before their television, which shows what there is to win.</summary>
public sealed class TvBonusPopup : Component
{
    /// <summary>On the screen of the set.</summary>
    public ClipPlayer rewardHolder = null!;

    /// <summary>The picture comes together out of the noise.</summary>
    public DissolveAnimator? noise;

    [AnimationsList(nameof(rewardHolder))] public string hideImmediateAnim = "", glitchAnimation = "";
    public GameObject inventoryItemViewPrefab = null!;

    /// <summary>Seconds until there is a picture.</summary>
    public float tvDelay;

    InventoryItemView? _rewardInstance;
    bool isAnswered;

    static TvBonus Bonus => MechanicsAssistant.main.tvBonus;

    public static void Show() => UIAssistant.main.ShowPage(PageType.TvBonusPopup);
    public static void Hide() => UIAssistant.main.Leave(PageType.TvBonusPopup);

    protected override void OnEnable() => Refresh();

    public void Refresh()
    {
        isAnswered = false;
        // Immediately, so that no old view is left in the holder beside the new copy.
        rewardHolder.Object.DestroyChilds(immediate: true);
        _rewardInstance = null;
        // An empty reward leaves the holder empty and _rewardInstance null, which Take allows for.
        if (Bonus.GetReward().elements is [var first, ..])
        {
            _rewardInstance = inventoryItemViewPrefab.Copy(rewardHolder.Object).Get<InventoryItemView>()!;
            _rewardInstance.Initialize(first);
            _rewardInstance.StopEffects();
            // Assigns the sprite to dissolve while testing it: the material is changed only if
            // there is both an animator and an icon.
            if (noise.Exists() && (noise.targetSprite = _rewardInstance.GetBelow<RewardItem>()?.image) is { } icon)
                icon.Material = Material.Find("FX/Dissolve");
        }
        StartRoutine(PictureRoutine());
    }

    IEnumerator PictureRoutine()
    {
        rewardHolder.Play(hideImmediateAnim);
        yield return Wait.Seconds(tvDelay);
        rewardHolder.Play(glitchAnimation);
        AudioAssistant.main.Shot("TelevisionPicture");
    }

    /// <summary>The video was watched.</summary>
    public void Take()
    {
        if (isAnswered)
            return;
        isAnswered = true;
        // The next date is set and the reward pushed before the save, so that the one save comes
        // after both.
        Bonus.Next();
        Bonus.RewardPlayer();
        ProfileAssistant.main.Save();
        Hide();
        _rewardInstance?.PlayDropAnimation();
    }

    public void Close()
    {
        if (isAnswered)
            return;
        isAnswered = true;
        Bonus.Next();
        Hide();
    }
}
