namespace Lirra.Game;

/// <summary>The ways out of a level: giving up, losing, leaving before the first move, starting anew, and back to the map after a win.</summary>
sealed class Endings(SessionAssistant session)
{
    bool _confirmGiveUp, fieldsHiding, isGivenBack;
    Routine? givingUp;

    LevelProfile Level => session._profile!;
    static UserProfile Player => ProfileAssistant.main.local_profile;

    /// <param name="noMoreMoves">the moves ran out; otherwise the player wants to leave</param>
    public void StartGiveUp(bool noMoreMoves)
    {
        if (session.reachedTheTarget)
            return;
        var page = noMoreMoves ? PageType.NoMoreMoves : PageType.GiveUp;
        if (givingUp is not { HasEnded: false })
            givingUp = session.StartRoutine(GiveUpRoutine(page));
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
            while (IsOpen(PageType.NoMoreMoves, PageType.GiveUp, PageType.Store, PageType.RewardPopup))
                yield return null;
            page = PageType.NoMoreMoves;
        }
        while (session.limits.wait && !_confirmGiveUp);        // without an answer to the offer nothing would go on
        if (_confirmGiveUp && !session.reachedTheTarget)       // the last move may have won while the player was being asked
            yield return LoseRoutine();
    }

    /// <summary>Any of the pages can be seen, is on its way, waits for its turn, or has given way to a message.</summary>
    static bool IsOpen(params PageType[] pages)
        => CPanel.uiAnimation > 0 || UIAssistant.main.IsPanelVisible(pages) || UIAssistant.main.IsPanelVisible(PageType.WarningPopup)
            || Array.Exists(pages, UIAssistant.main.IsPageWaiting);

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

    public IEnumerator LoseRoutine()
    {
        SessionAssistant.TellOfLoss();
        Duel.Judge();
        var isRegular = Level.LevelType == LevelProfile.Type.Regular;
        var costsLife = isRegular && session is { IsAnyMove: true, unlimitedLifes: false };
        WriteDownLoss();

        if (costsLife)
            yield return ShowAndWait(PageType.BrokenHeart);
        var mood = MechanicsAssistant.main.mood;
        if (isRegular && mood.IsMoodActive && mood.Level != mood.PreviousLevel)
            yield return ShowAndWait(PageType.BrokenMood);
        session.StartRoutine(HideAndRemoveFieldsRoutine());
        var prompt = MechanicsAssistant.main.useBoosterPrompt;
        if (prompt.TryShowPromt())
            while (CPanel.uiAnimation > 0 || prompt.IsPromptShowing())
                yield return null;
        UIAssistant.main.ShowPage(PageType.YouLose);
        if (costsLife)
            SessionAssistant.Report(Analytics.FlowType.Sink, "life", 1, "level_fail");
        yield return Windows.Closed(PageType.YouLose);
        FadeOutFrame.ResetShowPreviousPageFlag();
        GameLoader.ShowLoader(GameLoader.LoaderType.Clear);
        yield return WaitForPanels();
        Location.main?.OnLevelFinished(false);
    }

    void WriteDownLoss()
    {
        if (session.IsAnyMove)
            Player.GetLevel(Level.levelID).loses++;
        else
            GiveBackAttempt();
        session.CurrentReward.FailExtraPrize();
        session.isPlaying = false;
        session.State = SessionAssistant.SessionState.Finished;
        session.targetRoutineIsOver = true;
        MechanicsAssistant.main.mood.EndSession(false);
    }

    /// <summary>Without a move the level counts as not tried, and its life comes back. Once is enough.</summary>
    public void GiveBackAttempt()
    {
        if (isGivenBack)
            return;
        isGivenBack = true;
        Player.GetLevel(Level.levelID).attemptsCount--;
        if (Level.LevelType == LevelProfile.Type.Regular && !session.unlimitedLifes)       // a secret level has taken none
            Player["life"]++;
    }

    /// <summary>Leaves the level before the first move, as if it had not been started.</summary>
    public void Quit()
    {
        session.Hold(SessionAssistant.Holder.End);
        session.StopRoutines();
        session.StartRoutine(QuitRoutine());
    }

    IEnumerator QuitRoutine()
    {
        yield return WaitForPanels();
        session.isPlaying = false;
        if (!session.reachedTheTarget)
            MechanicsAssistant.main.mood.EndSession(false);
        yield return HideAndRemoveFieldsRoutine();
        GameLoader.ShowLoader(GameLoader.LoaderType.Clear);
        yield return WaitForPanels();
        Location.main?.ShowBeforehand(session.reachedTheTarget);
        yield return Wait.Seconds(.5f);
        Location.main?.OnLevelFinished(session.reachedTheTarget);
        yield return WaitForPanels();
    }

    /// <summary>Back to the map, which then offers the next level.</summary>
    public void PlayNextLevel() => session.StartRoutine(QuitRoutine());

    public void RestartLevel()
    {
        if (LevelProfileUtils.Current is not { } level || CPanel.uiAnimation > 0)
            return;
        if (level.LevelType == LevelProfile.Type.Regular && Player["life"] <= 0)
        {
            UIAssistant.main.ShowPage(PageType.NotEnoughLifes);
            return;
        }
        FieldAssistant.main.StartLevel();
        MechanicsAssistant.main.boostersTimeout.Process(BoostersTimeout.ProcessSource.LevelRestart);
    }

    /// <summary>Ends at once whatever still runs of a level: another is about to begin.</summary>
    public void BreakOff()
    {
        session.StopRoutines();
        session.isPlaying = false;
    }

    public IEnumerator HideAndRemoveFieldsRoutine()
    {
        if (fieldsHiding)
            yield break;
        fieldsHiding = true;
        var camera = GameCamera.main;
        camera.Halt();
        if (FieldAssistant.main.fields.Count == 0)
            yield break;
        camera.HideFields();
        FieldAssistant.main.OnFieldHiding();
        while (camera.IsAnimating)
            yield return null;
        FieldAssistant.main.RemoveField();
    }

    /// <summary>Writes down how the level went and saves the player's state.</summary>
    public void FinishSession()
    {
        var seconds = (long)TimeSpan.FromTicks(session.GetCurrentSessionTime()).TotalSeconds;
        var level = Player.GetLevel(Level.levelID);
        level.timeSpentAll += seconds;
        if (SessionAssistant.LevelRecord is { } record)
        {
            record.time_spent_all = level.timeSpentAll;
            record.time_spent = seconds;
            record.gold_spent = (int)Player.GetInventory("gold").Sink;
            record.gold_gained = (int)session.CurrentReward.GetInventory("gold").count;
            record.status = session.reachedTheTarget ? "won" : session.IsLimitUsedUp() ? "lost" : "exit";
            if (session.reachedTheTarget)
                record.win_moves = session.CurrentMoveNumber;
            record.sessions = level.wins + level.loses;
        }
        MechanicsAssistant.main.analytics.FinishLevelEvent();
        ProfileAssistant.main.Save();
    }
}
