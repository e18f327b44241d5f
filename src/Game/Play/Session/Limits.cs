namespace Lirra.Game;

/// <summary>Moves or seconds, whichever the level gives, until they are used up, and what the player can buy to go on.</summary>
sealed class Limits(SessionAssistant session)
{
    const int MovesOfEndlessLevel = 5;

    /// <summary>An offer is open, and has to be answered.</summary>
    public bool wait { get; private set; }

    /// <summary>Which offer comes next.</summary>
    int extraPaymentIndex;

    LevelProfile Level => session._profile!;
    static UserProfile Player => ProfileAssistant.main.local_profile;

    public IEnumerator MovesRoutine()
    {
        session.outOfLimit = false;
        Tell("Began.");
        while (session.MovesCount > 0)
        {
            yield return Wait.Seconds(1);
            if (session.MovesCount > 0)
                continue;
            if (Level.endlessPlay && !session.reachedTheTarget)
            {
                session.MovesCount += MovesOfEndlessLevel;
                UIWords.main.FireEvent(UIWords.Keys.CurrentMoves, session.MovesCount);
                continue;
            }
            yield return OfferMore(() => session.MovesCount > 0);
        }
        yield return End();
    }

    /// <summary>
    /// The clock runs from the very start, through the intro; it stands while the game's time is not at its normal pace, and while a window
    /// or the words of a lesson lie over the board.
    /// </summary>
    public IEnumerator TimeRoutine()
    {
        session.outOfLimit = false;
        Tell("Began.");
        while (session.timeLeft > 0 && !session.targetRoutineIsOver)
        {
            if (Clock.Scale == 1)
                session.timeLeft--;
            session.timeLeft = MathF.Max(session.timeLeft, 0);
            if (session.timeLeft <= 5)
                AudioAssistant.main.Shot("TimeWarrning");
            yield return Wait.Seconds(1);
            while (UIAssistant.main.IsPanelVisible(PageType.FadeOutFrame, PageType.TutorialPopup))
                yield return null;
            if (session.timeLeft <= 0)
                yield return OfferMore(static () => false);
        }
        yield return End();
    }

    /// <summary>Once all has come to rest: nothing if the level is won or there is more to spend after all, else an offer.</summary>
    IEnumerator OfferMore(Func<bool> isThereMore)
    {
        Tell("Out of limit. Waiting for destoying.");
        do
            yield return Utils.WaitFor(() => session.CanPiecesMove() && session.interaction && Targets.main.GetFlyingCount() == 0, 1);
        while (IsAnyChipDestroying());
        if (session.reachedTheTarget || isThereMore())
            yield break;
        session.Hold(SessionAssistant.Holder.Offer);
        Tell("Out of limit. Extra resources offer.");
        yield return Wait.Seconds(.1f);
        wait = true;
        session.StartGiveUp(noMoreMoves: true);
        while (wait)
            yield return Wait.Seconds(.5f);
    }

    static bool IsAnyChipDestroying()
    {
        foreach (var field in FieldAssistant.main.fields)
            if (field.folder.Exists() && field.folder.GetAllBelow<Chip>().Exists(static chip => chip.destroying))
                return true;
        return false;
    }

    IEnumerator End()
    {
        yield return Utils.WaitFor(session.CanIWait, 1);
        session.outOfLimit = true;
        if (!session.reachedTheTarget)
            session.State = SessionAssistant.SessionState.Finished;
        Tell($"End. Out of limit: {session.outOfLimit}");
    }

    static void Tell(string status) => DebugPanel.Log("Status (Limitation)", "Session", status);

    /// <summary>What is offered next when moves or time run out.</summary>
    public SessionAssistant.ExtraPayment? GetExtraPayment()
        => session.extraPayments.Count == 0 ? null : session.extraPayments[Math.Min(extraPaymentIndex, session.extraPayments.Count - 1)];

    /// <param name="force">without paying</param>
    public void AddExtraMoves(bool force) => Buy(force, offer =>
    {
        EventsAssistant.main.Event.AddExtraMoves.Invoke();
        session.MovesCount += offer.moves;
        if (SessionAssistant.LevelRecord is { } record)
            record.added_moves += offer.moves;
        UIWords.main.FireEvent(UIWords.Keys.CurrentMoves, session.MovesCount);
    });

    /// <param name="force">without paying</param>
    public void AddExtraTime(bool force) => Buy(force, offer => session.timeLeft += offer.time);

    void Buy(bool force, Action<SessionAssistant.ExtraPayment> give)
    {
        if (!session.isPlaying || GetExtraPayment() is not { } offer)
            return;
        if (!force)
        {
            if (Player["gold"] < offer.gold)
                return;
            Player["gold"] -= offer.gold;
        }
        SessionAssistant.Report(Analytics.FlowType.Sink, "gold", offer.gold, "more_moves");
        give(offer);
        foreach (var item in offer.inventory)
        {
            Player[item.name] += item.count;
            SessionAssistant.Report(Analytics.FlowType.Source, item.name, item.count, "more_moves");
        }
        foreach (var booster in offer.boosters)
            SUBoosterBase.Activate(booster, session.Object);
        extraPaymentIndex++;
        Continue();
    }

    void Continue()
    {
        UIAssistant.main.ShowPage(PageType.Field);
        wait = false;
        session.Release(SessionAssistant.Holder.Offer);
    }

    /// <summary>Moves that the player was given for this very level, or the time for them; they come with every try until it is passed.</summary>
    public void TryUseBonusMoves()
    {
        var bonus = Player.BonusMoves;
        if (bonus.levelNumber != Level.levelNumber || bonus.MovesCount == 0)
            return;
        session.MovesCount += (int)bonus.MovesCount;
        session.timeLeft += bonus.MovesCount * BonusStage.SecondsForOne;
        EventsAssistant.main.Event.AddExtraMoves.Invoke();
    }
}
