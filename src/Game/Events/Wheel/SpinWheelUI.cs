/*
 * Turns the cake, presents the prize and hands it over, while SpinWheel decides and stores what is
 * won. OnEnable lays out the items; a tap on the button starts SpinRoutine or, with a prize
 * waiting, CollectRoutine. SpinRoutine asks for the winner first, speeds up, runs on and lets Land
 * stop there, then calls ShowReward. A window opened with an uncollected prize gets to ShowReward
 * after a second. _isBusy spans both routines and blocks the button and closing. An index means
 * the same prize in items, sectors and Wheel.GetSector.
 */
using Lirra.Game.CC;

namespace Lirra.Game;

/// <summary>The wheel's window: a turn, the prize, and the cake under its cover until tomorrow.</summary>
public sealed class SpinWheelUI : Component
{
    /// <summary>
    /// Degrees of one slice: 360 / 8, so it has to agree with SpinWheel.SECTORS_COUNT.
    /// </summary>
    const float Slice = 45;

    /// <summary>Of the button's letters.</summary>
    const int TextComes = 0, TextGoes = 1;

    public GameObject rewardItemPrefab = null!;

    /// <summary>What turns: the cake, and the places on it.</summary>
    public GameObject reelTransform = null!, sectorsHolder = null!;

    /// <summary>Where several things won together fan out.</summary>
    public GameObject complexHolder = null!;

    /// <summary>One place for each prize, clockwise from the top.</summary>
    public List<GameObject> sectors = [];

    /// <summary>The cake at rest, and the cake that turns.</summary>
    public FadeGroup waitImage = null!, wheel = null!;

    public Image closeImage = null!, winSectorImage = null!;
    public Button spinButton = null!;
    public Label spinText = null!;
    public LocalizedString spinString, collectString;
    public ParticleView? rewardEffect, spinEffect, spawnEffect, collapseEffect;
    [SoundList(SoundType.SoundEffect)] public string spinSound = "", collectSound = "";

    /// <summary>Is flicked by each slice that passes.</summary>
    public ClipPlayer pointer = null!;

    /// <summary>Degrees a second.</summary>
    public float maxSpeed = 200;

    /// <summary>Seconds.</summary>
    public float spinUpTime = 2, spinTime = 2, collapseDuration = 1.5f, spawnDuration = 0.5f;

    bool _isBusy;
    /// <summary>
    /// _target is the sector on show, -1 until ShowReward has run. passed is the slice last seen by
    /// TurnTo.
    /// </summary>
    int _target = -1, passed;
    SpinRewardItemUI[] items = [];

    static SpinWheel Wheel => MechanicsAssistant.main.spinWheel;

    protected override void OnCreate()
    {
        spinButton.onClick.Add(OnSpinButton);
        items = [.. sectors.Select(sector => rewardItemPrefab.Copy(sector).Get<SpinRewardItemUI>()!)];
    }

    protected override void OnEnable()
    {
        (_target, _isBusy) = (-1, false);
        (waitImage.Alpha, wheel.Alpha) = (0, 1);
        winSectorImage.Enabled = false;
        spinButton.Get<ClipPlayer>()?.Play("TakeButtonAppears");
        spinButton.Interactable = true;
        complexHolder.DestroyChilds();
        for (var i = 0; i < items.Length; i++)
        {
            var (item, sector) = (items[i], sectors[i]);
            // Tweens from an earlier showing would go on moving the items after the reset below.
            Tween.KillAll(item.Object);
            (item.Object.LocalPosition, item.Object.LocalScale) = (Vector3.Zero, Vector3.One);
            item.iconImage.Alpha = item.countText.Alpha = 1;
            item.SetRewardItem(Wheel.GetSector(i));
            item.SetCenterPosition(sector.ToLocal(reelTransform.Position));
            item.UpdateDirection();
        }
        var isWon = Wheel.GetState() == SpinWheel.State.Collect;
        closeImage.Object.IsActive = !isWon;
        SetButtonText(isWon ? collectString : spinString);
        if (isWon)
            StartRoutine(ShowRewardLater());
    }

    void SetButtonText(LocalizedString text)
    {
        spinText.Text = text.GetLocalizedString();
        spinText.PlayAnimation(TextComes);
    }

    void HideButton()
    {
        spinButton.Lock(true);
        spinText.PlayAnimation(TextGoes);
        spinButton.Get<ClipPlayer>()?.Play("RewardHide");
    }

    IEnumerator ShowRewardLater()
    {
        // Places lie clockwise and a positive angle turns the other way, so sector 3 comes to the
        // top at 3 * 45 = 135 degrees.
        TurnTo(Slice * Wheel.GetTargetReward());
        yield return Wait.Seconds(1);
        ShowReward(Wheel.GetTargetReward());
    }

    /// <summary>What was won has to be taken first.</summary>
    public void OnButtonClose()
    {
        if (!_isBusy && Wheel.GetState() == SpinWheel.State.Idle)
            UIAssistant.main.Leave(PageType.SpinWheelPopup);
    }

    public void OnSpinButton()
    {
        if (_isBusy)
            return;
        if (Wheel.GetState() == SpinWheel.State.Collect)
        {
            // In the second before ShowRewardLater presents the prize there is no target yet, and
            // a tap is ignored.
            if (_target >= 0)
                StartRoutine(CollectRoutine());
        }
        else if (Wheel.IsAvailable())
            StartRoutine(SpinRoutine());
    }

    // The turn

    void Turn(float degrees) => TurnTo(reelTransform.Angle + degrees);

    void TurnTo(float angle)
    {
        reelTransform.Angle = sectorsHolder.Angle = angle;
        // The half moves the change to the edge between two slices: 22 degrees still gives 0, 23
        // gives 1, and -23 gives -1.
        var slice = (int)MathF.Floor(angle / Slice + 0.5f);
        if (slice == passed)
            return;
        passed = slice;
        // Ticks sound only during a turn, and one that comes too soon after the last is dropped,
        // not made up for, as passed is already set.
        if (!_isBusy || pointer.IsPlaying && pointer.Time("WheelPointerTick") < 0.12f)
            return;
        pointer.Play("WheelPointerTick");
        AudioAssistant.main.Shot("WheelTick");
    }

    IEnumerator SpinRoutine()
    {
        _isBusy = true;
        var winner = Wheel.Spin();
        AudioAssistant.main.Shot(spinSound);
        closeImage.Object.IsActive = false;
        HideButton();
        spinEffect?.Play();

        // Without a spin-up time it starts at full speed, which also avoids dividing by zero
        // below. With 200 and 2 the speed grows by 100 each second.
        var speed = spinUpTime > 0 ? 0 : maxSpeed;
        while (speed < maxSpeed)
        {
            speed = MathF.Min(maxSpeed, speed + Clock.Delta * maxSpeed / spinUpTime);
            Turn(-speed * Clock.Delta);
            yield return null;
        }
        for (var t = 0f; t < spinTime; t += Clock.Delta)
        {
            Turn(-speed * Clock.Delta);
            yield return null;
        }
        yield return Land(winner, speed);

        SetButtonText(collectString);
        spinButton.Get<ClipPlayer>()?.Play("TakeButtonAppears");
        spinButton.Interactable = true;
        // Cleared before ShowReward, whose TurnTo jumps from the landing angle by two full turns
        // and would otherwise set off a tick.
        _isBusy = false;
        ShowReward(winner);
    }

    /// <summary>Two more turns, half a slice too far or too short, and back to the middle of the slice.</summary>
    IEnumerator Land(int winner, float speed)
    {
        // The start is brought into 0 to 360 and the target lies between -720 and -405, so the
        // wheel always keeps its direction. Sector 3 gives -585; from 100 degrees that is a way of
        // 685.
        var target = Slice * winner - 720;
        var angle = (reelTransform.Angle % 360 + 360) % 360;
        var overshoot = Dice.Value > 0.5f ? Slice / 2 : -Slice / 2;
        while (overshoot != 0 || angle != target)
        {
            // Slows down with the distance: 60 degrees a second at 100 degrees away. The 10 keeps
            // it from crawling at the end, and the 5 below lets even a standing wheel gain speed.
            var wanted = MathF.Min(maxSpeed, MathF.Abs(angle - overshoot - target) * 0.5f + 10);
            speed = Towards(speed, wanted, 2 * Clock.Delta * (MathF.Abs(speed) + 5));
            angle = Towards(angle, target + overshoot, speed * Clock.Delta);
            TurnTo(angle);
            // Exact comparison works because Towards limits its step to the distance left. With
            // the overshoot gone, the loop goes on to the middle of the slice.
            if (angle == target + overshoot)
                overshoot = 0;
            yield return null;
        }
    }

    static float Towards(float from, float to, float most) => from + Math.Clamp(to - from, -most, most);

    // The prize

    void ShowReward(int sector)
    {
        TurnTo(Slice * sector);
        _target = sector;
        winSectorImage.Enabled = true;
        Tween.Value(winSectorImage, 0, 1, 0.5f, alpha => winSectorImage.Alpha = alpha);
        rewardEffect?.Play();
        AudioAssistant.main.Shot("WheelStop");
        items[sector].StartRewardAnimation(complexHolder);
    }

    IEnumerator CollectRoutine()
    {
        _isBusy = true;
        HideButton();
        items[_target].StartCollectAnimation(complexHolder);
        Tween.Value(winSectorImage, 1, 0, 0.5f, alpha => winSectorImage.Alpha = alpha);
        rewardEffect?.Stop();
        AudioAssistant.main.Shot(collectSound);
        // Covers the item's shrinking and fading, 0.5 + 0.3 seconds.
        yield return Wait.Seconds(1);

        // The order matters: the prize is looked up by its place, so it must be taken before the
        // sectors are laid out anew. The save then holds both.
        Wheel.CollectReward();
        Wheel.GenerateSectors();
        ProfileAssistant.main.Save();
        foreach (var item in items)
            item.CollapseAnimation(collapseDuration);
        var rest = sectorsHolder.Angle;
        // Only the places turn while the items shrink into the middle; the cake stands still.
        Tween.Value(sectorsHolder, rest, rest - 240, collapseDuration, angle => sectorsHolder.Angle = angle).Ease(tweenfunc.sineEaseIn);
        collapseEffect?.Play();
        yield return Wait.Seconds(collapseDuration);

        // Lines the places up with the cake again; the items have shrunk to nothing, so the jump
        // isn't seen.
        sectorsHolder.Angle = rest;
        for (var i = 0; i < items.Length; i++)
        {
            items[i].SetRewardItem(Wheel.GetSector(i));
            items[i].SpawnAnimation(spawnDuration);
        }
        spawnEffect?.Play();
        yield return Wait.Seconds(2);

        Tween.Value(waitImage, 0, 1, 0.5f, alpha => (waitImage.Alpha, wheel.Alpha) = (alpha, 1 - alpha));
        yield return Wait.Seconds(4);
        _isBusy = false;
        closeImage.Object.IsActive = true;
        UIAssistant.main.Leave(PageType.SpinWheelPopup);
    }
}
