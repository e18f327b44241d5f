namespace Lirra.Game;

/// <summary>
/// Gestures of the player, and moves of a computer, as moves on the board. A swap that stays does not resolve its match: it raises
/// the movement number, and the search for matches wakes up by that.
/// </summary>
sealed class Swaps(SessionAssistant session)
{
    /// <summary>The pieces of the last swap that stayed. They are held until the search for matches takes over.</summary>
    readonly List<Chip> held = [];

    // Gestures

    /// <param name="onlyForMatching">the swap stays also without a match</param>
    /// <param name="byAI">a move of the computer: costs nothing and passes the lock</param>
    public void Swipe(Slot? slot, Side side, bool onlyForMatching, bool byAI)
    {
        if (!CanMove(byAI) || !slot.Exists() || !slot.visible || !IsOpen(slot) || slot.chip is not { destroying: false, busy: false } piece)
            return;
        if (!piece.logic.IsSwappable())
        {
            piece.Blend("LockSwap");
            return;
        }
        if (!byAI && session.IsLimitUsedUp())
            return;
        session.Hint.ResetHint();

        var target = slot[side];
        var isPossible = target is { visible: true } && IsOpen(target) && !slot.partitions.HasPartition(side, withDestroying: false) && CanGiveWay(target.chip);
        if (!isPossible && !piece.IsBooster())
        {
            Refuse(piece, side);
            return;
        }
        if ((piece.logic as CrossBomb ?? (isPossible ? target!.chip?.logic as CrossBomb : null)) is { } bomb)
            bomb.needPause = true;          // but one that can't take part goes on turning
        if (isPossible)
            session.StartRoutine(SwapRoutine(new(session, slot, target!), onlyForMatching, byAI));
        else
            SetOff(slot, byAI);
    }

    static bool IsOpen(Slot slot) => slot.HasProperty(Slot.Property.Swapable) && !slot.holder.IsBlocked(withDestroying: false);

    static bool CanGiveWay(Chip? piece)
        => piece is null or { destroying: false, busy: false, interactionLocked: < 1 } && piece?.logic.IsSwappable() != false;

    void Refuse(Chip piece, Side side)
    {
        AudioAssistant.main.Shot("SwapUnavailable");
        if (Utils.IsStraightSide(side))
            piece.Blend("Lock" + side);
        session.EventCounter();
    }

    /// <summary>Sets off a special piece.</summary>
    public void Touch(Chip? chip, bool byAI)
    {
        if (CanMove(byAI) && chip is { IsGone: false, destroying: false, busy: false, slot: { } slot } && chip.IsBooster() && chip.logic.IsSwappable()
            && !slot.holder.IsBlocked(withDestroying: false) && (byAI || !session.IsLimitUsedUp()))
            SetOff(slot, byAI);
    }

    /// <summary>Nobody moves a board that still comes into view.</summary>
    bool CanMove(bool byAI) => session is { isPlaying: true, swaping: false } && (session.interaction || byAI) && GameCamera.main is not { IsAnimating: true };

    // Moves

    IEnumerator SwapRoutine(Exchange pair, bool stays, bool byAI)
    {
        session.swaping = true;
        yield return pair.GoThere();

        if (pair.IsBroken)
            pair.LetGo();
        else if (pair.IsMix)
            session.StartRoutine(MixRoutine(pair, byAI));
        else if (MakesMatch(pair) || stays)
            Keep(pair, byAI);
        else
            yield return TakeBack(pair);
        session.EventCounter();
        pair.End();
        session.swaping = false;
    }

    void Keep(Exchange pair, bool byAI)
    {
        AudioAssistant.main.Shot("SwapSuccess");
        CountMove(withBooster: pair.Moved.IsBooster() || pair.Other.IsBooster());
        MechanicsAssistant.main.tutorial.SendEvent(TutorialEvents.ChipSwapped);
        held.AddRange([pair.Moved, pair.Other]);
        Charge(byAI);
    }

    static IEnumerator TakeBack(Exchange pair)
    {
        AudioAssistant.main.Shot("SwapFailed");
        if (SessionAssistant.LevelRecord is { } record)
            record.wrong_moves++;
        yield return pair.GoBack();
        pair.LetGo();
    }

    IEnumerator MixRoutine(Exchange pair, bool byAI)
    {
        MechanicsAssistant.main.tutorial.SendEvent(TutorialEvents.ChipSwapped);
        pair.LetGo();
        session.MixChips(pair.Moved, pair.Other);
        Charge(byAI);
        yield return Wait.Seconds(.3f);
        CountMove(withBooster: true);
    }

    /// <summary>Both sides are always asked: asking marks the pieces.</summary>
    bool MakesMatch(Exchange pair)
    {
        pair.Hold(false);
        var count = session.CountSolutionOfMatching(pair.From, pair.Moved) + session.CountSolutionOfMatching(pair.To, pair.Other);
        pair.Hold(true);
        return count != 0;
    }

    /// <summary>Marks the slot's special piece as moved from where it is: that makes it a match of its own.</summary>
    public void SetOff(Slot slot, bool byAI)
    {
        var piece = slot.chip!;
        piece.swapInfo.swapFrom = slot;
        piece.movementID = session.GetMovementID();
        Charge(byAI);
        session.EventCounter();
        CountMove(withBooster: true);
        MechanicsAssistant.main.tutorial.SendEvent(TutorialEvents.ChipSwapped);
    }

    void CountMove(bool withBooster)
    {
        session.lastSwapMatchCount = 0;
        session.swapEvent++;
        if (withBooster)
            session.lastExplode = session.swapEvent;
    }

    void Charge(bool byAI)
    {
        if (byAI)
            return;
        session.MovesCount--;
        session.CurrentMoveNumber++;
        UIWords.main.FireEvent(UIWords.Keys.CurrentMoves, session.MovesCount);
    }

    /// <summary>Lets the pieces of the last swap match and fall.</summary>
    public void Release()
    {
        foreach (var piece in held)
            if (piece.Exists())
                piece.busy = false;
        held.Clear();
    }
}
