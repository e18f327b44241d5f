/*
 * Walks ladybugs across the board one step after a move and flies them off when they are crushed.
 * MoveLadybugsRoutine waits for a move and for rest, lets LadybugsMove choose the steps, and goes
 * on once targets is empty. A slot enters targets when a walker picks it and leaves when
 * StepRoutine arrives or DestroyingRoutine begins; one left in the list would stall the loop.
 * Crush starts DestroyingRoutine, which frees the slot first and then plays the flight to the
 * target bar or off the screen.
 */
namespace Lirra.Game;

/// <summary>Sits on a piece and holds it. After each move it walks to a neighbour; a match beside it lets it fly.</summary>
public sealed class Ladybug : ISlotContent, IIncrementTargetTotalCount, IActivation
{
    /// <summary>Steps a second.</summary>
    const float Pace = 3;

    /// <summary>Where ladybugs walk to: no other goes there.</summary>
    static readonly List<Slot> targets = [];

    public ParticleView? punchEffect;

    SpineSpriteController? _spineSpriteController;
    Routine? destroyingRoutine, tapRoutine;
    /// <summary>
    /// Held while it flies to the target bar. DestroyingRoutine and OnDestroy both dispose of it,
    /// so it must bear a second Dispose.
    /// </summary>
    IDisposable? flight;

    /// <summary>They walk now.</summary>
    public static bool IsMoving { get; private set; }

    public override bool CanBeCrushedByNearSlot() => true;
    public override bool IsMatchable() => false;
    public override bool CanItContainChip() => true;
    public override bool IsBlocked(bool withDestroying) => true;
    public override bool CanGenerate(int2 coord) => base.CanGenerate(coord) && !TeaRiver.IsAt(coord);

    public static void ResetStaticVars()
    {
        targets.Clear();
        IsMoving = false;
    }

    public override void Initialize()
    {
        base.Initialize();
        _spineSpriteController = Get<SpineSpriteController>();
        Slot.onSlotTouching += OnSlotTouching;
    }

    /// <summary>On a field that has just come it waits for the next move.</summary>
    public void SetActive(bool value)
    {
        // LadybugsMove takes walkers whose number is below the present swap, so this one sits
        // still until the number rises.
        if (value)
            createAfterSwapEvent = SessionAssistant.main.swapEvent;
    }

    public void IncTotalCount(bool fireEvent) => Targets.main.CountGrown(FieldTarget.Ladybug, fireEvent);

    void OnSlotTouching(Slot touched)
    {
        if (touched == slot && !destroying && tapRoutine == null)
            tapRoutine = StartRoutine(TapRoutine());
    }

    IEnumerator TapRoutine()
    {
        _spineSpriteController.OrNone()?.PlayAnimation("tap", false);
        while (_spineSpriteController.OrNone()?.IsPlaying() == true)
            yield return null;
        tapRoutine = null;
        Rest();
    }

    void Rest()
    {
        if (!destroying)
            _spineSpriteController.OrNone()?.SwitchToNextAnimation();
    }

    // Walking

    /// <summary>One step of all after each move, once the board rests.</summary>
    public static IEnumerator MoveLadybugsRoutine()
    {
        var session = SessionAssistant.main;
        var last = session.swapEvent;
        yield return Wait.Seconds(1);
        while (true)
        {
            yield return Utils.WaitFor(() => last < session.swapEvent, .1f);
            yield return session.WaitForRest(.1f);
            IsMoving = true;
            // Read after the wait for rest, so several quick moves bring one step, not several.
            last = session.swapEvent;
            if (FieldAssistant.main.currentField == null)
                yield break;
            LadybugsMove();
            while (targets.Count > 0)
                yield return null;
            session.GetMovementID();
            session.EventCounter();
            IsMoving = false;
        }
    }

    public static void LadybugsMove()
    {
        var field = FieldAssistant.main.currentField!;
        if (field.cacheObjects.Count(ObjectTypeOnField.Ladybug, withDestroying: true) == 0)
            return;
        // All choose before the first one goes.
        var moves = new List<(Ladybug Walker, int2 To)>();
        foreach (var walker in field.GetSlotsContent<Ladybug>(onlyVisibleSlots: true))
            if (walker.createAfterSwapEvent < SessionAssistant.main.swapEvent && walker.slot is { } from)
            {
                // OfType drops the sides that have no slot.
                List<Slot> free = [.. Utils.straightSides.Select(side => from[side]).OfType<Slot>().Where(walker.IsValidSlotToMove)];
                if (free.Count == 0)
                    continue;
                var next = free[Dice.Range(0, free.Count)];
                moves.Add((walker, next.coord));
                targets.Add(next);
            }
        foreach (var (walker, to) in moves)
            walker.MoveTo(to);
    }

    /// <summary>
    /// Needs the ladybug to sit in a slot. The partition is asked for from the neighbour's side:
    /// with the ladybug at (3, 4) and s at (4, 4) the difference is (-1, 0), the way from s back to
    /// it.
    /// </summary>
    public bool IsValidSlotToMove(Slot? s)
        => s is { visible: true, chip: not null } && CanGenerate(s.coord) && !targets.Contains(s)
            && !s.partitions.HasPartition(Utils.DirectionToSide(slot!.coord - s.coord), false);

    public void MoveTo(int2 coord) => StartRoutine(StepRoutine(coord));

    IEnumerator StepRoutine(int2 coord)
    {
        var next = Slot.GetSlot(coord)!;
        // The holders change before the walk is drawn, so the ladybug blocks the new slot, and no
        // longer the old one, from the start of the step.
        slot?.holder.Remove(this);
        next.holder.Add(this);
        Object.SetParent(next.Object);
        _spineSpriteController.OrNone()?.PlayAnimation("motion", false);
        // Read after the change of parent, since the walk ends at zero in the new slot's space. At
        // Pace 3 it takes a third of a second.
        var start = Object.LocalPosition;
        for (var t = 0f; t < 1;)
        {
            t = MathF.Min(1, t + Clock.Delta * Pace);
            Object.LocalPosition = Vector3.Lerp(start, Vector3.Zero, EasingFunctions.easeInOutQuad(t));
            yield return null;
        }
        Object.LocalPosition = Vector3.Zero;
        targets.Remove(next);
        Rest();
    }

    // Its end

    public override void Crush(int solutionId)
    {
        if (!PrepareCrushing(solutionId))
            return;
        level--;
        destroyingRoutine?.Stop();
        destroyingRoutine = StartRoutine(DestroyingRoutine());
    }

    IEnumerator DestroyingRoutine()
    {
        destroying = true;
        if (_spineSpriteController is { IsGone: false } figure)
        {
            figure.SetSpineMask(MaskInteraction.None);
            figure.SetTopmostRenderOrder();
            figure.StopIdleAnimations();
            figure.PlayAnimation("fly", true);
        }
        if (slot is { } own)
        {
            // Crushed in mid-step, it may still hold its reservation, and MoveLadybugsRoutine
            // would go on waiting for it.
            targets.Remove(own);
            own.holder.Remove(this);
        }
        SessionAssistant.main.GetMovementID();
        // Without an item for ladybugs in the bar no flight is begun, and FlyAwayRoutine gets no
        // target and heads off the screen.
        var item = ChipTargetBar.main?.FindTargetBarItem(FieldTarget.Ladybug, "").OrNone();
        if (item != null)
            flight = Targets.main.BeginFlight(FieldTarget.Ladybug);
        if (punchEffect != null)
            AnimationAssistant.main.PlayEffect(punchEffect, Object.Position);
        AudioAssistant.main.Shot("LadybugFlyAway");
        yield return FlyAwayRoutine(item?.iconImage.OrNone()?.Object, item?.GetWorldScaleFactor() ?? Vector3.One);
        item.OrNone()?.PumpAnimate();
        flight?.Dispose();
        Object.Destroy();
    }

    IEnumerator FlyAwayRoutine(GameObject? target, Vector3 finalScale)
    {
        var camera = Camera.Main;
        var (start, startScale, seenFrom) = (Object.Position, Object.LocalScale, camera?.Object.Position ?? default);
        var end = target.Exists() ? Aim(target) : FindWayOut(camera);
        // Share of the way per second: over a distance of 14 a roll of 7 gives 0.5, so two
        // seconds. The floor of 0.001 keeps a start right on the target from dividing by zero.
        var speed = Dice.Range(6f, 8f) / MathF.Max(Vector3.Distance(start, end), 1e-3f);
        var bend = MissileEffect.Bend(start, end);
        // The sine is 0 at t 0 and t 1 for either value, so the bend fades out at both ends. Half
        // a turn bows to one side, a full turn sways to both.
        var swing = bend.X < 0 ? MathF.Tau : MathF.PI;
        var endScale = Object.WorldScale * finalScale;
        for (var t = 0f; t < 1;)
        {
            t += Clock.Delta * speed;
            if (target.Exists())
                end = Aim(target);
            else if (camera.Exists())
            {
                // The way out was worked out from the camera's first place; adding what the camera
                // has moved since the last frame carries it along with the view.
                end += camera.Object.Position - seenFrom;
                seenFrom = camera.Object.Position;
            }
            var eased = Math.Clamp(EasingFunctions.easeInOutQuad(t), 0, 1);
            Object.Position = Vector3.Lerp(start, end + bend * MathF.Sin(swing * t), eased);
            Object.LocalScale = Vector3.Lerp(startScale, endScale, eased);
            yield return null;
        }

        // The interface stands far in front of the board: that way isn't flown.
        Vector3 Aim(GameObject icon) => icon.Position with { Z = start.Z };
    }

    static Vector3 FindWayOut(Camera? camera)
    {
        var center = new Vector2(Screen.Width, Screen.Height) / 2;
        // On a screen of 1000 by 2000 the middle is (500, 1000) and reach is 1000, so y becomes
        // 2100, just past the edge, and a Dice.Value of 0.5 gives x 500.
        var reach = MathF.Max(center.X, center.Y);
        return camera?.ToWorld(center + new Vector2(reach * (2 * Dice.Value - 1), reach * 1.1f)) ?? default;
    }

    protected override void OnDestroy()
    {
        Slot.onSlotTouching = (Slot.onSlotTouching - OnSlotTouching)!;
        flight?.Dispose();
    }
}
