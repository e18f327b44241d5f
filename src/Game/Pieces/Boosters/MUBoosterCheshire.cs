namespace Lirra.Game;

/// <summary>The cat in the teapot: pops up beside the slot that the player touches and hits it. He is spent when the hit lands.</summary>
public sealed class MUBoosterCheshire : IBoosterLogic
{
    public SkeletonView cheshireSkeleton = null!;

    /// <summary>For slots in the upper and in the lower half of the screen, and the events at which the hit lands.</summary>
    public string cheshireTop = "", cheshireBottom = "", cheshireHitTop = "", cheshireHitBottom = "";

    public ParticleView? hitEffect;

    /// <summary>From the figure's origin to where it hits.</summary>
    public Vector2 hotSpotLT, hotSpotRT, hotSpotLB, hotSpotRB;

    Slot? struckTarget, touchTarget, customSetTarget, oldTarget;
    bool _isHitComplete;

    /// <summary>He is on his way to what the player has pointed at.</summary>
    public static bool IsStriking => current is MUBoosterCheshire { struckTarget: not null, _isHitComplete: false };

    /// <summary>The only slot object that he may hit next, while a lesson says so; empty: any.</summary>
    public static string NextMask { get; set; } = "";

    static bool CanHit => MUBoosterButton.CanBoosterHit();

    /// <summary>Leaving the page sends him away, however that comes about.</summary>
    static bool IsPageOpen => UIAssistant.main.IsPageOpen(PageType.BoosterCheshire) || UIAssistant.main.IsPageWaiting(PageType.BoosterCheshire);

    /// <summary>As if the player had touched the slot.</summary>
    public void SetTarget(Slot? target) => customSetTarget = target;

    protected override IEnumerator Logic()
    {
        cheshireSkeleton.Object.IsActive = false;
        AnimationAssistant.PlayBootserButtonAnimation();
        UIAssistant.main.ShowPage(PageType.BoosterCheshire);
        while (struckTarget == null)
        {
            // Who calls him decides at the earliest in the next frame.
            yield return null;
            SessionAssistant.main.Hint.ResetHint();
            if (!CanHit || !IsPageOpen || IsSentAway())
            {
                if (CanHit)
                    AudioAssistant.main.Shot("UnselectButton");
                onBoosterFinished(false);
                yield break;
            }
            struckTarget = ChooseTarget();
        }
        NextMask = "";
        MechanicsAssistant.main.tutorial.SendEvent(TutorialEvents.FlamingoActivated, struckTarget.Object.Name);
        var isOver = false;
        PlayCheshireOnHotSpot(struckTarget, () => _isHitComplete = true, () => isOver = true);
        AudioAssistant.main.Shot("FlamingoActivation");
        while (!_isHitComplete)
        {
            if (!CanHit)
            {
                BreakCheshireHit();
                yield break;
            }
            yield return null;
        }
        ShowField();
        if (!OnCheshireHit(struckTarget))
            yield break;
        while (!isOver)
            yield return null;
        Object.Destroy();
    }

    /// <summary>A press beside the board. It also notes which slot is pressed.</summary>
    bool IsSentAway()
    {
        if (!Pointer.IsDown)
            oldTarget = null;
        if (!Pointer.WentDown || Pointer.IsOverInterface(Pointer.Mouse) || Pointer.IsOverInterface(0))
            return false;
        touchTarget = ControlAssistant.main.GetSlotFromTouch();
        return touchTarget is not { visible: true } && NextMask == "";
    }

    /// <summary>The slot that was touched, if he may hit it. One that he refuses is refused once.</summary>
    Slot? ChooseTarget()
    {
        var target = touchTarget.OrNone() ?? customSetTarget.OrNone();
        if (touchTarget.Exists())
            touchTarget = null;
        else
            customSetTarget = null;
        if (target == null)
            return null;
        if (target.visible && target.CanCrushObject() && (NextMask == "" || NextMask == target.Object.Name))
            return target;
        if (target != oldTarget)
        {
            AudioAssistant.main.Shot("FlamingoDeny");
            target.chip?.Get<ClipPlayer>()?.Play("LockSwap");
        }
        oldTarget = target;
        return null;
    }

    static Side FindTargetSide(Slot slot)
    {
        var seen = ControlAssistant.main.controlCamera!.ToScreen(slot.Object.Position);
        return (seen.X > Screen.Width / 2f, seen.Y > Screen.Height / 2f) switch
        {
            (true, true) => Side.TopRight,
            (false, true) => Side.TopLeft,
            (true, false) => Side.BottomRight,
            (false, false) => Side.BottomLeft,
        };
    }

    void PlayCheshireOnHotSpot(Slot slot, Action onHit, Action onComplete)
    {
        var side = FindTargetSide(slot);
        var isTop = side is Side.TopRight or Side.TopLeft;
        var (hotSpot, isMirrored) = side switch
        {
            Side.TopRight => (hotSpotRT, false),
            Side.TopLeft => (hotSpotLT, true),
            Side.BottomRight => (hotSpotRB, false),
            _ => (hotSpotLB, true),
        };
        var (animation, hit) = isTop ? (cheshireTop, cheshireHitTop) : (cheshireBottom, cheshireHitBottom);
        var figure = cheshireSkeleton.Object;
        var scale = figure.LocalScale;
        figure.LocalScale = scale with { X = isMirrored ? -MathF.Abs(scale.X) : MathF.Abs(scale.X) };
        figure.Position = slot.Object.Position - new Vector3(hotSpot, 0);
        figure.IsActive = true;
        SpineUtils.Play(cheshireSkeleton, animation, false, e =>
        {
            if (e.type == SpineEventType.Complete)
                onComplete();
            else if (e.type == SpineEventType.Event && e.e!.Name == hit)
                onHit();
        });
    }

    bool OnCheshireHit(Slot slot)
    {
        var session = SessionAssistant.main;
        if (!CanHit || !slot.Exists() || !slot.CanCrushObject())
        {
            BreakCheshireHit();
            return false;
        }
        ProfileAssistant.main.local_profile[itemId]--;
        onBoosterFinished(true);
        MechanicsAssistant.main.analytics.SendResourceEvent(Analytics.FlowType.Sink, itemId, 1, "level", LevelProfileUtils.Current?.name ?? "");
        if (SessionAssistant.LevelRecord is { } record)
            record.cheshires_spent++;
        session.EventCounter();
        AudioAssistant.main.Shot("FlamingoHit");
        if (slot.chip is { } chip)
            chip.jamType = Jam.GetType(slot);
        slot.Crush(Solution.NextId(), "", "");
        session.EventCounter();
        if (hitEffect.Exists())
            AnimationAssistant.main.PlayEffect(hitEffect, slot.Object.Position);
        return true;
    }

    void BreakCheshireHit()
    {
        AudioAssistant.main.Shot("FlamingoDeny");
        onBoosterFinished(false);
        Object.Destroy();
    }

    public override void Stop()
    {
        if (_isHitComplete)
            return;
        ShowField();
        Object.Destroy();
    }

    /// <summary>Not over a window that has come in the meantime. Called just as another closes, he may go before his page has come.</summary>
    static void ShowField()
    {
        if (UIAssistant.main.OrNone() is not { } pages)
            return;
        if (pages.IsPageWaiting(PageType.BoosterCheshire))
            pages.HidePage(PageType.BoosterCheshire);
        else if (pages.IsPageActive(PageType.BoosterCheshire))
            pages.ShowPage(PageType.Field);
    }

    protected override void OnDisable()
    {
        if (IsCurrent)
            ShowField();
        base.OnDisable();
    }
}
