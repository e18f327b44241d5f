/*
 * Turns swipes, taps and moves chosen by code into exchanged slots, spent moves and fresh movement
 * numbers. MoveByPlayer leads to SwipeByPlayer or TouchByPlayer; a swipe starts
 * SwapByPlayerRoutine or, if a special piece can't go that way, sets it off through
 * BoosterActivate. The routine keeps the swap, takes it back or hands both pieces to MixChips.
 * While it runs, swaping shuts out other gestures. Pieces of a swap that stays remain busy in
 * _swapping until ClearSwapping frees them. CountMove raises swapEvent, for which AfterSwapRoutine
 * waits.
 */
namespace Lirra.Game;

// The player's gestures as moves. A swap that stays does not resolve its match: it raises the movement number, and the
// search for matches wakes up by that.
public sealed partial class SessionAssistant
{
    /// <param name="onlyForMatching">the swap stays also without a match</param>
    /// <param name="byAI">a move of the computer: costs nothing and passes the lock</param>
    public void SwipeByPlayer(Slot? slot, Side side, bool onlyForMatching, bool byAI)
    {
        // A computer's move passes only the interaction lock; a running swap or a moving camera
        // stops it as well.
        if (!CanMove(byAI))
            return;
        if (!slot.Exists() || !slot.visible || slot.holder.IsBlocked(withDestroying: false) || !slot.HasProperty(Slot.Property.Swapable)
            || slot.chip is not { destroying: false, busy: false } piece)
            return;
        if (!piece.logic.IsSwappable())
        {
            piece.Blend("LockSwap");
            return;
        }
        if (!byAI && IsLimitUsedUp())
            return;
        Hint.ResetHint();

        // Null where there is no slot on that side; the swap is then impossible, but a special
        // piece can still go off in place.
        var target = slot[side];
        // An empty target slot is possible too: without a piece the last test compares null with
        // false and holds. The routine then puts a fake piece there.
        var possible = target is { visible: true } && target.HasProperty(Slot.Property.Swapable) && !target.holder.IsBlocked(withDestroying: false)
            && !slot.partitions.HasPartition(side, withDestroying: false)
            && target.chip is null or { destroying: false, busy: false, interactionLocked: < 1 } && target.chip?.logic.IsSwappable() != false;
        if (!possible && !piece.IsBooster())
        {
            Refuse(piece, side);
            return;
        }
        // The moved piece is asked first, the target's only if the first is no CrossBomb. Forget
        // takes the pause back when the swap fails or breaks off.
        if ((piece.logic as CrossBomb ?? target?.chip?.logic as CrossBomb) is { } bomb)
            bomb.needPause = true;
        if (possible)
            StartRoutine(SwapByPlayerRoutine(slot, side, onlyForMatching, byAI));
        else
            BoosterActivate(slot, byAI);
    }

    /// <summary>Nobody moves a board that still comes into view.</summary>
    bool CanMove(bool byAI) => isPlaying && !swaping && (interaction || byAI) && GameCamera.main is not { IsAnimating: true };

    /// <summary>
    /// A refused swipe costs no move and isn't counted as one.
    /// </summary>
    void Refuse(Chip piece, Side side)
    {
        AudioAssistant.main.Shot("SwapUnavailable");
        if (Utils.IsStraightSide(side))
            piece.Blend("Lock" + side);
        EventCounter();
    }

    /// <summary>
    /// The last move can still be played: with MovesCount 1 this is false, with 0 true. Without a
    /// profile, or with another limitation, nothing runs out.
    /// </summary>
    internal bool IsLimitUsedUp() => _profile?.limitation switch
    {
        Limitation.Time => timeLeft <= 0,
        Limitation.Moves => MovesCount < 1,
        _ => false,
    };

    /// <summary>
    /// What one counter loses the other gains: from 10 left and number 3, one move makes 9 and 4.
    /// The event carries the number already lowered.
    /// </summary>
    void Charge(int moves)
    {
        MovesCount -= moves;
        CurrentMoveNumber += moves;
        UIWords.main.FireEvent(UIWords.Keys.CurrentMoves, MovesCount);
    }

    /// <summary>Exchanges the pieces where all can see it, and takes it back unless a match comes of it.</summary>
    public IEnumerator SwapByPlayerRoutine(Slot slotA, Side side, bool onlyForMatching, bool byAI)
    {
        // Relies on the checks in SwipeByPlayer: there is a slot on that side, and slotA holds a
        // piece.
        var slotB = slotA[side]!;
        var a = slotA.chip!;
        Chip? placeholder = null;
        if (slotB.chip is not { } b)
            placeholder = b = Field.GetNewFakeChip(slotB)!;
        var mix = Mix.FindMix(a.chipType, b.chipType);

        // Every way out of the routine must set this back to false, or CanMove refuses all further
        // gestures.
        swaping = true;
        var duration = ProjectParameters.main.swap_duration;
        // The way from slotA to slotB in local units; a travels along it and b against it.
        var offset = new Vector3(slotB.x - slotA.x, slotB.y - slotA.y, 0) * ProjectParameters.main.slot_offset;
        var (scaleA, scaleB) = (slotA.Object.LocalScale, slotB.Object.LocalScale);
        a.busy = b.busy = true;
        Lift(a, b);

        // Progress is capped at the duration, so the last step lands exactly on the target: with
        // .2 seconds and frames of .15 it goes .15, then .2. A duration of zero skips the loop,
        // and with it the division.
        for (var progress = 0f; progress < duration;)
        {
            if (!a.Exists() || !b.Exists())
            {
                Break(a, b);
                yield break;
            }
            progress = MathF.Min(progress + Clock.Delta, duration);
            var way = EasingFunctions.easeInOutQuad(progress / duration);
            a.Object.LocalPosition = offset * way;
            b.Object.LocalPosition = -offset * way;
            // With factor 1.4 the scale is 1.2 times at a quarter of the way, 1.4 at half, 1.2 at
            // three quarters and 1 at the end, so the upper piece seems to rise and the lower to
            // sink.
            a.gfx.LocalScale = Pulse(scaleA, 1.4f, way);
            b.gfx.LocalScale = Pulse(scaleB, .6f, way);
            yield return null;
        }
        // Asked again because pieces and slots can go during the wait after the last step.
        if (!slotA.Exists() || !slotB.Exists() || !a.Exists() || !b.Exists())
        {
            Break(a, b);
            yield break;
        }

        Lower(a, b);
        a.Object.LocalPosition = offset;
        if (mix == null)
            b.Object.LocalPosition = -offset;
        // The numbers must grow even before the outcome is known: the search for matches compares
        // them with the last one it saw.
        Stamp(a, b);
        slotB.chip = a;
        slotA.chip = b;
        a.swapInfo.isChipMain = true;
        b.swapInfo.isChipMain = false;

        // A mix needs no match. It is paid for at once but counted only .3 seconds later, so
        // whatever waits for swapEvent starts after the mix has begun. This branch leaves early
        // and so must free swaping and both pieces itself.
        if (mix != null)
        {
            MechanicsAssistant.main.tutorial.SendEvent(TutorialEvents.ChipSwapped);
            swaping = false;
            a.busy = b.busy = false;
            MixChips(a, b);
            if (!byAI)
                Charge(1);
            yield return Wait.Seconds(.3f);
            CountMove(withBooster: true);
            yield break;
        }

        // Both are freed just for the question and held again without a wait between, so no other
        // routine sees them free. slotA now holds b, which is why a is passed as its other piece.
        a.busy = b.busy = false;
        // Both sides are always asked: asking marks the pieces.
        var count = CountSolutionOfMatching(slotA, a) + CountSolutionOfMatching(slotB, b);
        a.busy = b.busy = true;

        // Only zero matters here: a match of three on one side and none on the other gives 3, and
        // the swap stays.
        if (count != 0 || onlyForMatching)
        {
            AudioAssistant.main.Shot("SwapSuccess");
            CountMove(a.IsBooster() || b.IsBooster());
            MechanicsAssistant.main.tutorial.SendEvent(TutorialEvents.ChipSwapped);
            // Both stay busy beyond the end of this routine; the list remembers whom to free.
            _swapping.Add(a);
            _swapping.Add(b);
            if (!byAI)
                Charge(1);
        }
        else
        {
            slotB.chip = b;
            slotA.chip = a;
            // Needed even though the count was zero: CountSolutionOfMatching marks a special piece
            // before it looks for a match, and the mark would set it off later.
            Forget(a);
            Forget(b);
            AudioAssistant.main.Shot("SwapFailed");
            if (LevelRecord is { } record)
                record.wrong_moves++;
            Lift(b, a);
            // Runs the same formulas backwards, way from 1 to 0, since the pieces belong to their
            // old slots again. Now b passes above and grows while a shrinks.
            for (var progress = duration; progress > 0;)
            {
                if (!a.Exists() || !b.Exists())
                {
                    Break(b, a);
                    yield break;
                }
                progress = MathF.Max(0, progress - Clock.Delta);
                var way = EasingFunctions.easeInOutQuad(progress / duration);
                a.Object.LocalPosition = offset * way;
                b.Object.LocalPosition = -offset * way;
                a.gfx.LocalScale = Pulse(scaleB, .6f, way);
                b.gfx.LocalScale = Pulse(scaleA, 1.4f, way);
                yield return null;
            }
            if (a.Exists() && b.Exists())
            {
                Lower(b, a);
                a.Object.LocalPosition = b.Object.LocalPosition = Vector3.Zero;
                Stamp(a, b);
                a.busy = b.busy = false;
            }
        }
        EventCounter();
        placeholder.OrNone()?.Object.Destroy();
        swaping = false;

        // A piece that goes on its way, crushed by something still running, breaks the swap off.
        void Break(Chip above, Chip below)
        {
            // The order must be that of the last Lift, as the two amounts differ. Slots need no
            // care: a break comes either before they are exchanged or after they are restored.
            Lower(above, below);
            LetGo(a, scaleA);
            LetGo(b, scaleB);
            placeholder.OrNone()?.Object.Destroy();
            swaping = false;
        }

        // A piece that is gone or being destroyed is left alone, so that its destruction isn't
        // disturbed.
        static void LetGo(Chip piece, Vector3 scale)
        {
            if (piece is not { IsGone: false, destroying: false })
                return;
            Forget(piece);
            piece.busy = false;
            piece.gfx.LocalScale = scale;
        }

        // As if it had not been moved: it neither goes off later nor stays held for the move.
        static void Forget(Chip piece)
        {
            piece.swapInfo.Reset();
            if (piece.logic is CrossBomb bomb)
                bomb.needPause = false;
        }
    }

    static void Lift(Chip above, Chip below)
    {
        above.AddChildrenSortingOrder(MOVE_CHIP_ORDER + 2);
        below.AddChildrenSortingOrder(MOVE_CHIP_ORDER);
    }

    /// <summary>
    /// Takes off exactly what Lift added; a piece that no longer exists is passed over.
    /// </summary>
    static void Lower(Chip above, Chip below)
    {
        above.OrNone()?.SubChildrenSortingOrder(MOVE_CHIP_ORDER + 2);
        below.OrNone()?.SubChildrenSortingOrder(MOVE_CHIP_ORDER);
    }

    /// <summary>Grows or shrinks to the factor at half the way, and back.</summary>
    static Vector3 Pulse(Vector3 scale, float factor, float way)
        => Vector3.Lerp(scale, scale * factor, way < .5f ? 2 * way : 2 - 2 * way);

    /// <summary>Notes that both have moved now.</summary>
    void Stamp(Chip a, Chip b)
    {
        // If the last number was 7, a gets 8 and b 9. CreateSpecialPiece prefers the larger, so
        // b's place comes first if both are in one match.
        a.movementID = GetMovementID();
        b.movementID = GetMovementID();
    }

    /// <summary>
    /// Starts the row of match sounds anew, since MatchSolutions raises lastSwapMatchCount with
    /// each match. For a move with a special piece lastExplode equals the new swapEvent.
    /// </summary>
    void CountMove(bool withBooster)
    {
        lastSwapMatchCount = 0;
        swapEvent++;
        if (withBooster)
            lastExplode = swapEvent;
    }

    /// <summary>Sets off a special piece.</summary>
    public void TouchByPlayer(Chip? chip, bool byAI)
    {
        if (!CanMove(byAI))
            return;
        if (!chip.Exists() || !chip.logic.IsSwappable() || !chip.IsBooster() || chip.destroying || chip.busy
            || chip.slot is not { } slot || slot.holder.IsBlocked(withDestroying: false))
            return;
        if (byAI || !IsLimitUsedUp())
            BoosterActivate(slot, byAI);
    }

    /// <summary>Marks the slot's special piece as moved from where it is: that makes it a match of its own.</summary>
    public void BoosterActivate(Slot slotA, bool byAI)
    {
        // The callers have made sure that the slot holds a piece.
        var piece = slotA.chip!;
        piece.swapInfo.swapFrom = slotA;
        piece.movementID = GetMovementID();
        if (!byAI)
            Charge(1);
        EventCounter();
        CountMove(withBooster: true);
        MechanicsAssistant.main.tutorial.SendEvent(TutorialEvents.ChipSwapped);
    }

    /// <summary>Plays a move that code has chosen.</summary>
    public void MoveByPlayer(Move move, bool onlyForMatching, bool byAI)
    {
        Hint.ResetHint();
        if (move.from is not { } from || Slot.GetSlot(from) is not { } slot)
            return;
        // A move without a target, or onto its own slot, is a tap. A difference that gives no side
        // is dropped silently.
        if (move.to is not { } to || to == from)
            TouchByPlayer(slot.chip, byAI);
        else if (Utils.DirectionToSide(to - from) is var side and not Side.Null)
            SwipeByPlayer(slot, side, onlyForMatching, byAI);
    }

    /// <summary>Exchanges two pieces at once; they stay where they are drawn.</summary>
    public void Swap(Chip? a, Chip? b)
    {
        Hint.ResetHint();
        if (!a.Exists() || !b.Exists() || a == b || a.slot is not { } slotA || b.slot is not { } slotB
            || slotA.holder.IsBlocked(withDestroying: false) || slotB.holder.IsBlocked(withDestroying: false))
            return;
        // No move is charged or counted here, but the new numbers still wake the search for
        // matches.
        Stamp(a, b);
        slotB.chip = a;
        slotA.chip = b;
    }

    /// <summary>Lets two special pieces that have changed places do together what their mix says.</summary>
    public void MixChips(Chip a, Chip b)
    {
        if (Mix.FindMix(a.chipType, b.chipType) is not { } mix)
            return;
        if (a.chipType != mix.pair.a && b.chipType != mix.pair.a)
        {
            Log.Error("It can't be mixed, because there is no target chip");
            return;
        }
        // The piece of type pair.a carries out the mix, whichever way the player swapped. With two
        // of the same type it is a.
        var (target, partner) = a.chipType == mix.pair.a ? (a, b) : (b, a);
        // One shared number makes both pieces part of the same solution.
        a.belongsToSolutionId = b.belongsToSolutionId = Solution.NextId();
        EventCounter();
        partner.CrushAllWear();
        target.CrushAllWear();
        target.jamType = Jam.GetType(target.slot, partner.slot);
        if (!target.Object.Send(mix.function, partner))
            Log.Error($"{target}: there is no mix '{mix.function}'");
        CountMix(target.chipType, partner.chipType);
    }

    /// <summary>
    /// The order counts, the target first: Ladybird with CrossBomb is recorded, the reverse is not.
    /// Pairs outside the list change nothing.
    /// </summary>
    void CountMix(string target, string partner)
    {
        if (LevelRecord is not { } record)
            return;
        switch (target, partner)
        {
            case ("SimpleBomb", "SimpleBomb"): record.combo_bomb++; break;
            case ("ColorBomb", "ColorBomb"): record.combo_colorbomb++; break;
            case ("Ladybird", "Ladybird"): record.combo_petard++; break;
            case ("ColorBomb", "CrossBomb"): record.combo_colorbomb_crossbomb++; break;
            case ("ColorBomb", "SimpleBomb"): record.combo_colorbomb_bomb++; break;
            case ("ColorBomb", "Ladybird"): record.combo_colorbomb_petard++; break;
            case ("CrossBomb", "SimpleBomb"): record.combo_crossbomb_bomb++; break;
            case ("Ladybird", "CrossBomb"): record.combo_petard_crossbomb++; break;
            case ("Ladybird", "SimpleBomb"): record.combo_petard_bomb++; break;
        }
    }

    /// <summary>What the level will report at its end; null outside a level.</summary>
    static Analytics.AWSEvent.LevelFinishData? LevelRecord => MechanicsAssistant.main.analytics.LevelEventData;

    /// <summary>Lets the pieces of the last swap match and fall.</summary>
    public void ClearSwapping()
    {
        // Pieces crushed in the meantime are skipped; emptying the list keeps a later call from
        // freeing the others again.
        foreach (var piece in _swapping)
            if (piece.Exists())
                piece.busy = false;
        _swapping.Clear();
    }

    public bool IsSwaping() => swaping;
    public void EnableInteraction(bool enabled) => interaction = enabled;

    /// <summary>After each move that took effect, once all has come to rest, the foams and fogs grow.</summary>
    public IEnumerator AfterSwapRoutine()
    {
        var last = swapEvent;
        yield return Wait.Seconds(1);
        while (true)
        {
            yield return Utils.WaitFor(() => swapEvent > last, .1f);
            yield return Utils.WaitForAndReturnImmediately(CanIWait, .1f);
            // Read only after the rest, so moves made meanwhile count together: from 3, two quick
            // moves lead to 5 and to a single round of growth.
            last = swapEvent;
            Coffee.AfterSwap(swapEvent);
            Cocoa.AfterSwap(swapEvent);
            FogComplex.AfterSwap(swapEvent);
            FogSimple.AfterSwap(swapEvent);
        }
    }
}
