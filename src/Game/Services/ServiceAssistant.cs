namespace Lirra.Game;

/// <summary>
/// Whenever the map comes to rest, offers the player what is due, one window after the other. Whoever wants to show something
/// there asks <see cref="IsServiceBusy"/> first, or calls <see cref="ScheduleService"/>.
/// </summary>
public sealed partial class ServiceAssistant : AssistantSingleton<ServiceAssistant>
{
    readonly List<IService> _servicesList = [];
    bool _isScheduling;

    /// <summary>A pass runs.</summary>
    public bool IsBusy { get; set; }

    /// <summary>The next pass plays the scene that follows a won level.</summary>
    public bool IsLevelWin { get; set; }

    /// <summary>The next pass plays the scene of a location's start.</summary>
    public bool IsLocationStarted { get; set; }

    protected override void OnEnable() => UIAssistant.onShowPage += LevelMapPopup;
    protected override void OnDisable() => UIAssistant.onShowPage -= LevelMapPopup;
    protected override void OnStart() => RegisterServices();

    protected override void OnFocus(bool focused)
    {
        if (focused)
            StartServiceRoutine();
    }

    /// <summary>Their order is that of their windows. A feature that has none yet is no service.</summary>
    void RegisterServices()
    {
        var features = MechanicsAssistant.main;
        foreach (var feature in new IMechanic[] { features.appUpdates, features.spinWheel, features.gameEvents, features.offers, features.freeDailyLot, features.tvBonus })
            if (feature is IService service)
                RegisterService(service);
    }

    public void RegisterService(IService service) => _servicesList.Add(service);

    void LevelMapPopup(PageType page) => StartRoutine(LevelMapPopupRoutine(page));

    public void StartServiceRoutine() => LevelMapPopup(UIAssistant.main?.GetCurrentPage() ?? PageType.None);

    public bool IsServiceBusy() => UIAssistant.main?.GetCurrentPage() != PageType.LevelList || IsBusy;

    /// <summary>Starts a pass now, or as soon as the map is free.</summary>
    public void ScheduleService()
    {
        if (IsServiceBusy())
            StartRoutine(ScheduleServiceRoutine());
        else
            StartServiceRoutine();
    }

    IEnumerator ScheduleServiceRoutine()
    {
        if (_isScheduling)
            yield break;
        _isScheduling = true;
        while (IsServiceBusy())
            yield return null;
        _isScheduling = false;
        StartServiceRoutine();
    }

    /// <summary>One pass. A step that fails ends itself alone.</summary>
    IEnumerator LevelMapPopupRoutine(PageType page)
    {
        if (page != PageType.LevelList)
            yield break;
        while (!IsBusy && MechanicsAssistant.main.boostersTimeout.IsBusy)
            yield return null;
        if (IsBusy)                                             // another pass may have begun while this one waited
            yield break;
        IsBusy = true;
        try
        {
            foreach (var step in StepsOfPass())
            {
                // The player was quicker, or a gift is about to come, which would take away what opens now.
                while (UIAssistant.main.GetCurrentPage() != PageType.LevelList || Windows.IsWanted(PageType.RewardPopup))
                    if (Location.main == null)
                        yield break;
                    else
                        yield return null;
                if (StartRoutine(step) is { HasEnded: false } running)      // a feature without news costs no frame
                    yield return running;
            }
        }
        finally
        {
            IsBusy = false;
        }
        if (hasLeftMap)
            yield break;
        MechanicsAssistant.main.tutorial.SendEvent(TutorialEvents.ServiceIdle);
        if (Location.main is { } location)
            yield return location.PlayerWalkToNextWaypoint();
    }

    /// <summary>A scene of the story led elsewhere, which ends the pass.</summary>
    bool hasLeftMap;

    IEnumerable<IEnumerator> StepsOfPass()
    {
        hasLeftMap = false;
        SUBoosterBase.ClearBag();
        yield return QuestsRoutine(Quests.ProcessType.BeforeCutscene);
        yield return PresentRewardsRoutine();

        PlayableActivator.TryRestorePlayable();
        if (IsLocationStarted)
        {
            IsLocationStarted = false;
            PlayableActivator.PlayActivator(PlayableActivator.EventType.SceneEnter, null);
            yield return SceneRoutine();
        }
        if (IsLevelWin && !hasLeftMap)
        {
            IsLevelWin = false;
            if (PlayableActivator.PlayActivator(PlayableActivator.EventType.PassLevel, null))
                UIAssistant.main.HidePage(PageType.LevelListUI, immediate: true);
            yield return SceneRoutine();
        }
        if (hasLeftMap)
            yield break;

        yield return QuestsRoutine(Quests.ProcessType.AfterCutscene);
        yield return PresentRewardsRoutine();
        LocationsAssistant.main.TrySilentDownloadNextLocation();
        foreach (var service in _servicesList)
            yield return service.ServiceRoutine();

        yield return MoodRoutine();
        yield return DailyRewardRoutine();
        yield return RateTheGameRoutine();
        yield return SupportMessageRoutine();
        yield return EnableNotificationsRoutine();
        yield return BoostersTimeoutRoutine();
        yield return EpisodeRacesRoutine();
        yield return ReplaceExternalProfileRoutine();
        yield return PresentRewardsRoutine();
    }

    IEnumerator SceneRoutine()
    {
        while (PlayableActivator.IsAnyActive || PlayableActivator.IsAnyStarting)
            yield return null;
        hasLeftMap = UIAssistant.main.GetCurrentPage() != PageType.LevelList;
    }
}
