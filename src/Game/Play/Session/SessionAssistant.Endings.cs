/*
 * Ends a level by loss, by leaving or by a restart, and sells the moves or seconds that let it go
 * on. When the limit runs out, OfferMore calls StartGiveUp and then sits on wait; GiveUpRoutine
 * keeps the offer on screen until Continue clears wait after a purchase or ConfirmGiveUp sets
 * _confirmGiveUp, which leads to LoseRoutine. Quit and PlayNextLevel share QuitRoutine, where
 * reachedTheTarget tells a win from a departure. FinishSession needs the result to be settled
 * before it fills the record and saves.
 */
namespace Lirra.Game;

// Everything that ends a level other than the win, and what the player can buy to go on.
public sealed partial class SessionAssistant
{
    /// <summary>
    /// The player's answer, kept until GiveUpRoutine reads it after the pages have closed; each new
    /// run of that routine clears it.
    /// </summary>
    bool _confirmGiveUp;
    Routine? givingUp;

    /// <summary>What is offered next when moves or time run out.</summary>
    public ExtraPayment? GetExtraPayment() => extraPayments.Count == 0 ? null : extraPayments[Math.Clamp(extraPaymentIndex, 0, extraPayments.Count - 1)];

    /// <param name="force">without paying</param>
    public void AddExtraMoves(bool force) => Buy(force, offer =>
    {
        EventsAssistant.main.Event.AddExtraMoves.Invoke();
        MovesCount += offer.moves;
        if (LevelRecord is { } record)
            record.added_moves += offer.moves;
        UIWords.main.FireEvent(UIWords.Keys.CurrentMoves, MovesCount);
    });

    /// <param name="force">without paying</param>
    public void AddExtraTime(bool force) => Buy(force, offer => timeLeft += offer.time);

    void Buy(bool force, Action<ExtraPayment> give)
    {
        // Returning here skips Continue too, so an offer on screen stays unanswered.
        if (!isPlaying || GetExtraPayment() is not { } offer)
            return;
        var profile = ProfileAssistant.main.local_profile;
        if (!force)
        {
            // Gold equal to the price is enough. With less, nothing is taken and wait stays as it
            // was.
            if (profile["gold"] < offer.gold)
                return;
            profile["gold"] -= offer.gold;
        }
        Report(Analytics.FlowType.Sink, "gold", offer.gold, "more_moves");
        // The moves or seconds must be there when the limit loop wakes from wait: it looks at
        // MovesCount or timeLeft again and ends the level at zero.
        give(offer);
        foreach (var item in offer.inventory)
        {
            profile[item.name] += item.count;
            Report(Analytics.FlowType.Source, item.name, item.count, "more_moves");
        }
        foreach (var booster in offer.boosters)
            booster.Activate(Object);
        // The index may run past the list, since GetExtraPayment clamps it: with three offers the
        // purchases get 0, 1, 2, and then 2 again.
        extraPaymentIndex++;
        Continue();
    }

    static void Report(Analytics.FlowType flow, string item, long count, string source)
        => MechanicsAssistant.main.analytics.SendResourceEvent(flow, item, count, source, LevelProfileUtils.Current?.name ?? "");

    public void Continue()
    {
        UIAssistant.main.ShowPage(PageType.Field);
        wait = false;
        interaction = true;
    }

    /// <param name="noMoreMoves">the moves ran out; otherwise the player wants to leave</param>
    public void StartGiveUp(bool noMoreMoves)
    {
        var page = noMoreMoves ? PageType.NoMoreMoves : PageType.GiveUp;
        // One routine at a time asks the question. A second request only changes the page, and
        // once the player has confirmed it does nothing, as the loss is already under way.
        if (givingUp is not { HasEnded: false })
            givingUp = StartRoutine(GiveUpRoutine(page));
        else if (!_confirmGiveUp)
            UIAssistant.main.ShowPage(page);    // the last move can run out while the player is being asked
    }

    IEnumerator GiveUpRoutine(PageType page)
    {
        FadeOutFrame.Show(false);
        _confirmGiveUp = false;
        do
        {
            UIAssistant.main.ShowPage(page);
            // The store and the reward popup belong to the offer: a visit there must not pass for
            // an answer.
            while (IsOpen(PageType.NoMoreMoves, PageType.GiveUp, PageType.Store, PageType.RewardPopup))
                yield return null;
            // Cancelling with moves left ends the loop, because wait is false. If the moves ran
            // out meanwhile, wait is true and the offer comes up next.
            page = PageType.NoMoreMoves;
        }
        while (wait && !_confirmGiveUp);        // without an answer to the offer nothing would go on
        if (_confirmGiveUp)
            yield return LoseRoutine();
    }

    /// <summary>Any of the pages can be seen, is on its way, or waits for its turn.</summary>
    static bool IsOpen(params PageType[] pages)
        => CPanel.uiAnimation > 0 || UIAssistant.main.IsPanelVisible(pages) || Array.Exists(pages, UIAssistant.main.IsPageWaiting);

    /// <summary>A page asked for while another moves comes later: it counts as shown from the call on.</summary>
    static IEnumerator ShowAndWait(PageType page)
    {
        UIAssistant.main.ShowPage(page);
        while (UIAssistant.main.IsPageVisible(page) || UIAssistant.main.IsPageWaiting(page))
            yield return null;
    }

    static IEnumerator WaitForPanels()
    {
        while (CPanel.uiAnimation > 0)
            yield return null;
    }

    public void ConfirmGiveUp()
    {
        _confirmGiveUp = true;
        UIAssistant.main.HidePage(PageType.GiveUp);
    }

    public void CancelGiveUp() => UIAssistant.main.ShowPreviousPage();

    /// <summary>
    /// No yield comes before the loss is booked, so the counts don't depend on how long the player
    /// stays on the pages.
    /// </summary>
    public IEnumerator LoseRoutine()
    {
        OnLevelFailedEvent();
        var level = _profile!;
        var profile = ProfileAssistant.main.local_profile;
        var isRegular = level.LevelType == LevelProfile.Type.Regular;
        // Decides only on the page and the report; the number of lives is not lowered in this
        // routine.
        var costsLife = isRegular && IsAnyMove && !unlimitedLifes;
        // StartSession has already counted the attempt. With no move made it is taken back and
        // loses stays as it is; from one move on it stands and loses grows.
        if (IsAnyMove)
            profile.GetLevel(level.levelID).loses++;
        else
            profile.GetLevel(level.levelID).attemptsCount--;
        if (isRegular && !IsAnyMove && !unlimitedLifes)
            profile["life"]++;
        CurrentReward.FailExtraPrize();
        // From here on Buy refuses, and OnQuit does not settle the same level a second time.
        isPlaying = false;
        State = SessionState.Finished;
        // Stops TargetSession before the board is removed; otherwise targets vanishing with it
        // could look reached.
        targetRoutineIsOver = true;
        var mood = MechanicsAssistant.main.mood;
        mood.EndSession(false);

        if (costsLife)
            yield return ShowAndWait(PageType.BrokenHeart);
        if (isRegular && mood.IsMoodActive && mood.Level != mood.PreviousLevel)
            yield return ShowAndWait(PageType.BrokenMood);
        // Not waited for: the board leaves while the next pages come up.
        StartRoutine(HideAndRemoveFieldsRoutine());
        var prompt = MechanicsAssistant.main.useBoosterPrompt;
        if (prompt.TryShowPromt())
            while (CPanel.uiAnimation > 0 || prompt.IsPromptShowing())
                yield return null;
        UIAssistant.main.ShowPage(PageType.YouLose);
        if (costsLife)
            Report(Analytics.FlowType.Sink, "life", 1, "level_fail");
        while (IsOpen(PageType.YouLose, PageType.NotEnoughLifes, PageType.Store, PageType.RewardPopup, PageType.BuyItem))
            yield return null;
        FadeOutFrame.ResetShowPreviousPageFlag();
        GameLoader.ShowLoader(GameLoader.LoaderType.Clear);
        yield return WaitForPanels();
        Location.main?.OnLevelFinished(false);
    }

    /// <summary>Leaves the level before the first move, as if it had not been started.</summary>
    public void Quit()
    {
        interaction = false;
        // Stop first, then start, or QuitRoutine would be stopped along with the rest.
        StopRoutines();
        StartRoutine(QuitRoutine());
    }

    IEnumerator QuitRoutine()
    {
        yield return WaitForPanels();
        isPlaying = false;
        // After a win Advance has already closed the mood session with true.
        if (!reachedTheTarget)
            MechanicsAssistant.main.mood.EndSession(false);
        yield return HideAndRemoveFieldsRoutine();
        GameLoader.ShowLoader(GameLoader.LoaderType.Clear);
        yield return WaitForPanels();
        yield return Wait.Seconds(.5f);
        Location.main?.OnLevelFinished(reachedTheTarget);
        yield return WaitForPanels();
    }

    public void YouWin()
    {
        // QuitRoutine clears this only after the panels have come to rest; here it takes effect at
        // once.
        isPlaying = false;
        PlayNextLevel();
    }

    /// <summary>Back to the map, which then offers the next level.</summary>
    public void PlayNextLevel() => StartRoutine(QuitRoutine());

    public void RestartLevel()
    {
        if (LevelProfileUtils.Current is not { } level || CPanel.uiAnimation > 0)
            return;
        // Only regular levels need a life to start again.
        if (level.LevelType == LevelProfile.Type.Regular && ProfileAssistant.main.local_profile["life"] <= 0)
        {
            UIAssistant.main.ShowPage(PageType.NotEnoughLifes);
            return;
        }
        FieldAssistant.main.StartLevel();
        MechanicsAssistant.main.boostersTimeout.Process(BoostersTimeout.ProcessSource.LevelRestart);
    }

    /// <summary>Ends at once whatever still runs of a level: another is about to begin.</summary>
    internal void BreakOff()
    {
        StopRoutines();
        isPlaying = false;
    }

    public IEnumerator HideAndRemoveFieldsRoutine()
    {
        // A second caller goes on at once without waiting for the first, as QuitRoutine does after
        // Win has cleared the board.
        if (fieldsHiding)
            yield break;
        fieldsHiding = true;
        var camera = GameCamera.main;
        camera.Halt();
        if (FieldAssistant.main.fields.Count == 0)
            yield break;
        camera.HideFields();
        FieldAssistant.main.OnFieldHiding();
        // The fields must last until the camera has finished, as it is still showing them leave.
        while (camera.IsAnimating)
            yield return null;
        FieldAssistant.main.RemoveField();
    }

    /// <summary>Writes down how the level went and saves the player's state.</summary>
    public void FinishSession()
    {
        // Whole seconds, cut off: 59.9 counts as 59.
        var seconds = (long)_sinceStart.Elapsed.TotalSeconds;
        var profile = ProfileAssistant.main.local_profile;
        var level = profile.GetLevel(_profile!.levelID);
        level.timeSpentAll += seconds;
        if (LevelRecord is { } record)
        {
            record.time_spent_all = level.timeSpentAll;
            record.time_spent = seconds;
            /// <summary>
            /// StartSession sets Sink to 0, so this covers the current level alone.
            /// </summary>
            record.gold_spent = (int)profile.GetInventory("gold").Sink;
            record.gold_gained = (int)CurrentReward.GetInventory("gold").count;
            /// <summary>
            /// The order matters: a win with the last move is "won" although no moves are left.
            /// Leaving with three moves in hand is "exit".
            /// </summary>
            record.status = reachedTheTarget ? "won" : IsLimitUsedUp() ? "lost" : "exit";
            if (reachedTheTarget)
                record.win_moves = CurrentMoveNumber;
            /// <summary>
            /// Advance or LoseRoutine must have counted the result by now; attempts without a move
            /// are in neither number.
            /// </summary>
            record.sessions = level.wins + level.loses;
        }
        MechanicsAssistant.main.analytics.FinishLevelEvent();
        ProfileAssistant.main.Save();
    }
}
