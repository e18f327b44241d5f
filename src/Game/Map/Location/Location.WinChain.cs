namespace Lirra.Game;

// What the player sees between the end of a level and the map at rest.
public sealed partial class Location
{
    /// <summary>The current level when the last one ended: a higher one means that the newest level was won.</summary>
    long _LastCurrentLevel;

    /// <summary>The win's window is about to show, and the heroine still stands at the level just won.</summary>
    bool _hasWinPopup;

    bool _isWinRoutine, _isNextRewardStep;

    /// <summary>The board has left and the way back takes a moment: meanwhile the map can be seen, with the heroine where she was.</summary>
    public void ShowBeforehand(bool isLevelWin)
    {
        var level = LevelProfileUtils.Current;
        var isNewWin = isLevelWin && level?.LevelType != LevelProfile.Type.Secret && IsNewLevelReached();
        _hasWinPopup = isNewWin;
        if (isNewWin)
            FindLocationButton(CurrentLevel)?.Hold();
        UIAssistant.main.SetPanelVisible(nameof(PageType.LevelList), true, immediate: true);
        if (isNewWin)
            PlayerController.main?.BeginWinAnimation();         // as the win's window will need it
        if (level != null)
            LevelProfileUtils.SetCustomCurrent(level);      // the level's end still asks for it
        GameLoader.main?.LetThrough(isDimmed: isNewWin);
    }

    /// <summary>The level play's way back to the map.</summary>
    public void OnLevelFinished(bool isLevelWin)
    {
        if (LevelProfileUtils.Current?.LevelType == LevelProfile.Type.Secret)
            OnSecretLevelFinished(isLevelWin);
        else if (LevelProfileUtils.Current != null)
            OnRegularLevelFinished(isLevelWin);
    }

    bool IsNewLevelReached() => Profile.CurrentLevel != _LastCurrentLevel;

    void OnRegularLevelFinished(bool isLevelWin)
    {
        _hasWinPopup = isLevelWin && IsNewLevelReached();
        _LastCurrentLevel = Profile.CurrentLevel;
        if (_hasWinPopup)
        {
            LevelProfileUtils.SetCurrent(CurrentLevel);
            FindLocationButton(CurrentLevel)?.Hold();
            ServiceAssistant.main.IsLevelWin = true;
            PlaceIfShownAlready();
            // The window's page brings the map back with it, but may have to wait; so the routine runs on who is always there.
            UIAssistant.main.ShowPage(PageType.WinPopup);
            LocationsAssistant.main.StartRoutine(RegularWinRewardRoutine());
            return;
        }
        PlaceIfShownAlready();
        UIAssistant.main.ShowPage(PageType.LevelList);
        if (isLevelWin)                                         // an older level that has never paid, as after another device's game was taken
            SessionAssistant.main.CurrentReward.Release();
        else
            PlayerController.main?.SadRandomAnimation();
    }

    /// <summary>What else happens when the map is switched on.</summary>
    void PlaceIfShownAlready()
    {
        if (Object.IsActiveInTree)
            PlaceAtLevel();
    }

    /// <summary>The window of the current step was closed.</summary>
    public void AdvanceRewardChain() => _isNextRewardStep = true;

    /// <summary>The steps after a won level are running.</summary>
    public bool IsWinProgressChain() => _isWinRoutine;

    IEnumerator RegularWinRewardRoutine()
    {
        _isWinRoutine = true;
        _isNextRewardStep = false;
        LocationsAssistant.main.StartRoutine(HappyAnimationAndNextLevel());
        yield return StepRoutine();
        if (WinExtraRewardStep())
            yield return StepRoutine();
        if (WinSeedStep())
            yield return StepRoutine();

        PlayerController.main?.EndWinAnimation(forceEnd: PlayableActivator.CanStartActivator(PlayableActivator.EventType.PassLevel));
        LevelListUI.main?.TouchesEnabled = true;
        UIAssistant.main.CleanHistory();
        UIAssistant.main.ShowPage(PageType.LevelList);
        _isWinRoutine = false;
        while (PlayerController.main is { IsInCloseUp: true })
            yield return null;
        FindLocationButton(CurrentLevel).OrNone()?.Open();
    }

    IEnumerator StepRoutine()
    {
        while (!_isNextRewardStep)
            yield return null;
        _isNextRewardStep = false;
    }

    /// <summary>Gold has been counted on the win's own window, and seeds have one for themselves.</summary>
    static bool WinExtraRewardStep()
    {
        var reward = SessionAssistant.main.CurrentReward;
        if (!reward.IsPresent)
            return false;
        var goods = reward.GetInventory().Values.Where(item => item.name != "gold" && !IsSeed(item)).Select(ToElement).ToList();
        if (goods.Count > 0)
            RewardPopup.Show(RewardPopup.Title.LevelReward, goods, advAvailable: false, closeDelegate: null);
        return goods.Count > 0;
    }

    /// <summary>Also in levels that make no present of their rewards.</summary>
    static bool WinSeedStep()
    {
        if (SessionAssistant.main.CurrentReward.GetInventory().Values.FirstOrDefault(IsSeed) is not { } seed)
            return false;
        GrowableFoundPopup.Show(seed.name);
        return true;
    }

    static bool IsSeed(LevelRewardItem item) => MechanicsAssistant.main.grow.GetAvailableSeedsList().Contains(item.name);

    // Rewards state timed items in minutes.
    static Reward.RewardElement ToElement(LevelRewardItem item) => new(item.name, item.time ? (long)item.GetTimeSpan().TotalMinutes : item.count);

    /// <summary>She is happy until the last window has closed.</summary>
    IEnumerator HappyAnimationAndNextLevel()
    {
        while (_isWinRoutine && PlayerController.main is { } player)
        {
            var isPlaying = true;
            player.HappyAnimation(() => isPlaying = false);
            while (isPlaying)
                yield return null;
            yield return null;
        }
    }

    void OnSecretLevelFinished(bool isLevelWin)
    {
        PlaceIfShownAlready();
        UIAssistant.main.ShowPage(PageType.LevelList);
        var reward = SessionAssistant.main.CurrentReward;
        if (isLevelWin && reward is { IsPresent: true } && !reward.IsEmpty())
            BonusesPopup.Show(BonusesPopup.Title.SecretWin, new() { elements = [.. reward.GetInventory().Values.Select(ToElement)] });
    }
}
