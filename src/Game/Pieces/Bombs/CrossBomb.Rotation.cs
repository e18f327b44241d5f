/*
 * Turns a cross bomb between lying and standing in step with its idle animation. OnStart either
 * fixes the orientation from the sides or starts SwapSideRoutine. OnSpineEvent only notes the
 * latest event in lastEvent; the routine reads it once a frame, acts on it and clears it. The
 * array sides and the flag rotate describe the same orientation and must change together, which
 * the rotationState setter takes care of.
 */
namespace Lirra.Game;

// Turning between lying and standing. The idle animation says when: its events are the joints of the routine.
public sealed partial class CrossBomb
{
    const int QuarterTurn = 2;

    SpineEvent lastEvent;
    Routine? turning;
    bool rotate;

    /// <summary>Holds it in its orientation.</summary>
    [NotAuthored] public bool needPause;

    public enum SpineEvent
    {
        None = 0,
        Waiting = 1,
        Pause = 2,
        VerticalState = 3,
        HorizontalState = 4,
    }

    /// <summary>Whether it stands; setting it turns the sides.</summary>
    public bool rotationState
    {
        get => rotate;
        set
        {
            // Without this check, setting the same state again would turn the sides away from it.
            if (rotate == value)
                return;
            // Opposite steps for the two directions, so that a turn there and back restores each
            // side: Left and Right become Top and Bottom, then Left and Right again.
            TurnSides(rotate ? -QuarterTurn : QuarterTurn);
            rotate = value;
        }
    }

    void TurnSides(int steps)
    {
        for (var i = 0; i < sides.Length; i++)
            sides[i] = Utils.RotateSide(sides[i], steps);
    }

    protected override void OnStart()
    {
        // Sets needPause for the slot the bomb starts in, before the routine can ask for it.
        OnSlotGravityChanged();
        if (rotation)
        {
            if (!spineController.Exists())
            {
                Log.Error($"SpineSpriteController is absent in {type}");
                return;
            }
            spineController.skeletonAnimation!.State.Event += OnSpineEvent;
            turning = StartRoutine(SwapSideRoutine(spineController));
        }
        else if (spineController.Exists())
        {
            spineController.awakeAnimation = "";
            // Written to the field, since the sides already have this orientation and the property
            // would turn them. Only a bomb with both Top and Bottom counts as standing.
            rotate = sides.Contains(Side.Top) && sides.Contains(Side.Bottom);
            spineController.PlayAnimation(rotate ? "motionV" : "motionH", false, false);
        }
    }

    /// <summary>A covered bomb doesn't turn.</summary>
    public void OnSlotGravityChanged()
    {
        // Outside a slot the last value is kept.
        if (chip.slot is { } slot)
            needPause = !slot.slotGravity.enabled;
    }

    /// <summary>Keeps the orientation that it has now.</summary>
    public void StopRotation()
    {
        // Picture and routine are stopped together; a bomb with a fixed orientation has no
        // routine, hence the null check.
        spineController.OrNone()?.Pause();
        turning?.Stop();
    }

    /// <summary>
    /// Besides play being halted or the bomb being busy or covered, a pressed or selected slot
    /// holds it too, so it doesn't turn under the player's finger.
    /// </summary>
    public bool NeedPause()
        => SessionAssistant.main.State != SessionAssistant.SessionState.Interaction || chip.destroying || chip.busy || needPause
           || chip.slot is { } slot && (slot == ControlAssistant.main?.GetPressingSlot() || slot == Slot.slotSelected);

    void OnSpineEvent(TrackEntry trackEntry, SkeletonEvent what)
    {
        // Other animations may have events too, but only those of idle drive the turning. An
        // unknown name leaves the noted event as it is.
        if (trackEntry.Name != "idle")
            return;
        lastEvent = what.Name switch
        {
            "Waiting" => SpineEvent.Waiting,
            "Pause" => SpineEvent.Pause,
            "VerticalState" => SpineEvent.VerticalState,
            "HorizontalState" => SpineEvent.HorizontalState,
            _ => lastEvent,
        };
    }

    IEnumerator SwapSideRoutine(SpineSpriteController view)
    {
        // The sides are taken to be lying at first, so they are turned only if the toss says
        // standing.
        if (rotate = Dice.Range(0, 2) == 0)
            TurnSides(QuarterTurn);
        if (view.awakeAnimation != "")
        {
            // Cleared so that the opening animation isn't used again; the motion clip for the
            // tossed orientation plays out before idle starts.
            view.awakeAnimation = "";
            view.PlayAnimation(rotate ? "motionV" : "motionH", false, false);
            while (view.IsPlaying())
                yield return null;
        }
        view.PlayAnimationSinceEvent("idle", rotate ? "StartVertical" : "StartHorizontal", true);

        // Events before the first Waiting are passed over, so no turn happens until play has
        // reached Interaction and the waiting time is over.
        while (lastEvent != SpineEvent.Waiting)
            yield return null;
        view.Pause();
        yield return Utils.WaitFor(static () => SessionAssistant.main.State == SessionAssistant.SessionState.Interaction, 0.5f);
        yield return Wait.Seconds(waitingDuration);
        view.Continue();
        // This Waiting has been served; left in place, the loop would wait a second time for it.
        lastEvent = SpineEvent.None;

        while (!chip.destroying)
        {
            switch (lastEvent)
            {
                case SpineEvent.Waiting:
                    view.Pause();
                    yield return Wait.Seconds(waitingDuration);
                    // The bomb may have been set off during the wait. Leaving here keeps the
                    // picture paused in its orientation.
                    if (chip.destroying)
                        yield break;
                    view.Continue();
                    break;
                // A Pause event with nothing to wait for matches no case and is merely cleared.
                case SpineEvent.Pause when NeedPause():
                    view.Pause();
                    yield return Utils.WaitForOrBreak(() => !NeedPause(), () => chip.destroying, 0);
                    if (chip.destroying)
                        yield break;
                    view.Continue();
                    break;
                // Either event flips the state; its name matters only in the two cases below, when
                // a turn isn't allowed.
                case SpineEvent.VerticalState or SpineEvent.HorizontalState when !NeedPause():
                    rotationState = !rotationState;
                    break;
                // The picture has arrived at standing but the turn is refused, so it jumps back to
                // lying, which the sides still are. The next case does the reverse.
                case SpineEvent.VerticalState:
                    view.PlayAnimationSinceEvent("idle", "HorizontalState", true);
                    break;
                case SpineEvent.HorizontalState:
                    view.PlayAnimationSinceEvent("idle", "VerticalState", true);
                    break;
            }
            // Cleared before the frame is given up, so the next pass sees only an event that has
            // come since.
            lastEvent = SpineEvent.None;
            if (chip.destroying)
                view.Pause();
            else
                yield return null;
        }
    }
}
