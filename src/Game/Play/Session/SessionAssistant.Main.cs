namespace Lirra.Game;

// One level from its intro to its end.
public sealed partial class SessionAssistant
{
    static readonly Vector3 OutOfView = new(1000, 0, 0);

    /// <summary>The win is in the player's profile.</summary>
    bool isCredited;

    internal bool _skipAnimation;

    public IEnumerator BaseSession()
    {
        yield return Intro();
        yield return OpenBoard();
        yield return Play();
        Tell("Waiting is over.");
        if (State != SessionState.Finished && !reachedTheTarget)
        {
            FadeOutFrame.Show(false);
            StartRoutine(endings.LoseRoutine());        // the loss is written down before its pages: the player may start anew from there
        }
        if (State == SessionState.Finished)
        {
            Tell("Session failed.");
            endings.FinishSession();
            yield break;
        }
        Hold(Holder.End);
        State = SessionState.WaitingCutscene;
        Tell("Session completed. Waiting the cutscene.");
        yield return Win();
    }

    IEnumerator Intro()
    {
        UIAssistant.main.HidePage(PageType.LevelList);
        yield return Wait.Seconds(2);
        UIAssistant.main.ShowPage(PageType.Field);
        MechanicsAssistant.main.tutorial.SendEvent(TutorialEvents.SessionStarted, _profile!.levelNumber);
        var fields = FieldAssistant.main.fields;
        var places = fields.ConvertAll(static field => field.folder!.Position);
        foreach (var field in fields)
            field.folder!.Position = OutOfView;
        AudioAssistant.main.Shot(_profile.LevelType == LevelProfile.Type.Secret ? "SecretLevelStart" : "GameStart");
        UIAssistant.main.ShowPage(PageType.TapeLevelTargets);
        yield return Utils.WaitFor(static () => CPanel.uiAnimation == 0, 0);
        yield return Utils.WaitOrContinue(() => _skipAnimation, 1);
        _skipAnimation = false;
        UIAssistant.main.Leave(PageType.TapeLevelTargets);
        yield return Wait.Seconds(.5f);
        for (var i = 0; i < fields.Count; i++)
            fields[i].folder!.Position = places[i];
        GameCamera.main.ShowFields();
        FieldAssistant.main.OnFieldShowing();
        if (_profile.gravityAnimation)
            StartRoutine(ShowingGravityRoutine());
    }

    IEnumerator OpenBoard()
    {
        yield return MechanicsAssistant.main.boostersTimeout.OnBoardOpened();
        SUBoosterBase.EquipMissingBoosters();
        SUBoosterBase.Generate(FieldAssistant.main.currentField!.folder!);
        MechanicsAssistant.main.mood.StartSession(_profile!);
        limits.TryUseBonusMoves();
        while (FieldAssistant.main.IsAnyMechanicShowing())
            yield return null;
        State = SessionState.Interaction;
        Tell("Began.");
    }

    /// <summary>Looks after the board until the limit or the targets end the level, and moves on from field to field.</summary>
    IEnumerator Play()
    {
        var settingsHidden = false;
        var settings = UIAssistant.main.Panels.FirstOrDefault(static panel => panel.Object.Name == "FieldSettings");
        while (!IsOver())
        {
            var board = FieldAssistant.main;
            var isLastField = IsOnLastField;
            do
            {
                yield return Wait.Seconds(.1f);
                if (!reachedTheTarget && !outOfLimit && !board.switching)
                {
                    needNextField = NoTargetsOnField();
                    if (isLastField)
                        ShowSettings(!needNextField);
                }
            }
            while (!Rests());
            if (!IsOver() && needNextField)
            {
                if (!isLastField)
                    do
                        yield return Utils.WaitFor(Rests, .1f); // holes are there for a moment before anything falls into them
                    while (!Rests());                           // what slept in the last crate takes off
                needNextField = false;
                if (!IsOver() && NoTargetsOnField())            // foam may have grown meanwhile
                    board.NextField();
            }
            yield return null;
        }
        if (reachedTheTarget)
            ShowSettings(false);

        bool IsOver() => outOfLimit || targetRoutineIsOver;

        bool Rests() => IsOver() || CanIWait() && !WaterField.animating && Targets.main.GetFlyingCount() == 0;

        // With nothing left to clear the level is as good as won: no way out any more, nor a question whether to leave.
        void ShowSettings(bool show)
        {
            if (!show && settings.Exists() && settings.IsVisible())
            {
                UIAssistant.main.ShowPage(PageType.FieldSettingsHide);
                settingsHidden = true;
            }
            else if (show && settingsHidden)
            {
                UIAssistant.main.ShowPage(PageType.Field);
                settingsHidden = false;
            }
        }
    }

    static bool IsOnLastField => FieldAssistant.main is { fields: [.., var last] } board && board.currentField == last;

    IEnumerator Win()
    {
        while (ComboFeedback.IsAnimating)
            yield return null;
        yield return Wait.Seconds(.2f);
        UIAssistant.main.ShowPage(PageType.LevelComplete);
        yield return Wait.Seconds(2);

        Advance();
        var isFirstWin = !CurrentReward.IsRewardReceived();
        var powerups = bonus.PayForWin();
        Tell("Session completed. Bonus matching.");
        if (isFirstWin)
            yield return bonus.Play(powerups);
        Tell("Session completed. Clearing.");

        yield return MechanicsAssistant.main.safes.Process(Safes.ProcessType.LevelComplete);
        yield return endings.HideAndRemoveFieldsRoutine();
        yield return null;                                      // to clear a large board fills a frame
        YouWin();
        endings.FinishSession();
        State = SessionState.Finished;
        Tell("Session completed. End.");
    }

    static void Tell(string status) => DebugPanel.Log("Status (Base)", "Session", status);

    /// <summary>
    /// A won level counts also for who closes the game before it has been celebrated, or while the last targets are still on their way. One
    /// without a move costs nothing.
    /// </summary>
    protected override void OnQuit()
    {
        if (!isPlaying || _profile == null)
            return;
        reachedTheTarget |= State == SessionState.Interaction && IsOnLastField && NoTargetsOnField();
        if (!reachedTheTarget)
        {
            if (!IsAnyMove)
                endings.GiveBackAttempt();
        }
        else if (!isCredited)
        {
            Advance();
            bonus.PayForWin();
        }
    }

    /// <summary>The player gets the life back, and the next level if this was the newest.</summary>
    void Advance()
    {
        isCredited = true;
        var level = _profile!;
        var profile = ProfileAssistant.main.local_profile;
        if (level.LevelType == LevelProfile.Type.Regular && !unlimitedLifes)
            profile["life"]++;
        MechanicsAssistant.main.mood.EndSession(true);
        LevelProfileUtils.OnLevelComplete(level);
        if (profile.CurrentLevel == level.levelNumber)
        {
            profile.CurrentLevel++;
            profile.ResetBonusMoves();
            PlayableActivator.RequestActivator(PlayableActivator.EventType.PassLevel);
            MechanicsAssistant.main.analytics.SendAppsFlyerLevelAchieved((int)profile.CurrentLevel - 1);
            SessionLevelsPass++;
            EventsAssistant.main.Event.LevelUnlocked.Invoke();
        }
        profile.GetLevel(level.levelID).wins++;
    }

    /// <summary>The player has seen enough of the intro or of the bonus stage.</summary>
    public void SkipAnimation()
    {
        _skipAnimation = true;
        if (State == SessionState.BonusMatching)
            bonus.Skip();
    }
}
