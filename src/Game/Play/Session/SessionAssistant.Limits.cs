namespace Lirra.Game;

// Moves or seconds, whichever the level gives, until they are used up.
public sealed partial class SessionAssistant
{
    const int MovesOfEndlessLevel = 5;

    // The board has settled for the end, or even so far that an offer may cover it.
    IEnumerator WaitForRest() => Utils.WaitFor(CanIWait, 1);
    IEnumerator WaitForFullRest() => Utils.WaitFor(() => CanIWait() && interaction && Targets.main.GetFlyingCount() == 0, 1);

    static bool IsAnyChipDestroying()
    {
        foreach (var field in FieldAssistant.main.fields)
            if (field.folder.Exists() && field.folder.GetAllBelow<Chip>().Exists(static chip => chip.destroying))
                return true;
        return false;
    }

    public IEnumerator MovesLimitation()
    {
        outOfLimit = false;
        while (MovesCount > 0)
        {
            yield return Wait.Seconds(1);
            if (MovesCount > 0)
                continue;
            if (_profile!.endlessPlay && !reachedTheTarget)
            {
                MovesCount += MovesOfEndlessLevel;
                UIWords.main.FireEvent(UIWords.Keys.CurrentMoves, MovesCount);
                continue;
            }
            yield return OfferMore(() => MovesCount > 0);
        }
        yield return EndLimitation();
    }

    /// <summary>The clock runs from the very start, through the intro; it stands while the game's time is not at its normal pace.</summary>
    public IEnumerator TimeLimitation()
    {
        outOfLimit = false;
        while (timeLeft > 0 && !targetRoutineIsOver)
        {
            if (Clock.Scale == 1)
                timeLeft--;
            timeLeft = MathF.Max(timeLeft, 0);
            if (timeLeft <= 5)
                AudioAssistant.main.Shot("TimeWarrning");
            yield return Wait.Seconds(1);
            if (timeLeft <= 0)
                yield return OfferMore(static () => false);
        }
        yield return EndLimitation();
    }

    /// <summary>Once all has come to rest: nothing if the level is won or there is more to spend after all, else an offer.</summary>
    IEnumerator OfferMore(Func<bool> isThereMore)
    {
        do
            yield return WaitForFullRest();
        while (IsAnyChipDestroying());
        if (reachedTheTarget || isThereMore())
            yield break;
        interaction = false;
        yield return Wait.Seconds(.1f);
        StartGiveUp(noMoreMoves: true);
        wait = true;
        while (wait)
            yield return Wait.Seconds(.5f);
    }

    IEnumerator EndLimitation()
    {
        yield return WaitForRest();
        outOfLimit = true;
        if (!reachedTheTarget)
            State = SessionState.Finished;
    }

    /// <summary>Moves that the player was given for this very level; they come with every try until it is passed.</summary>
    public void TryUseBonusMoves()
    {
        var bonus = ProfileAssistant.main.local_profile.BonusMoves;
        if (bonus.levelNumber != _profile!.levelNumber || bonus.MovesCount == 0)
            return;
        MovesCount += (int)bonus.MovesCount;
        EventsAssistant.main.Event.AddExtraMoves.Invoke();
    }
}
