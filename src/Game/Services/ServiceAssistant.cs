namespace Lirra.Game;

/// <summary>
/// Whenever the map comes to rest, offers the player what is due, one window after the other. Whoever wants to show something
/// there asks <see cref="IsServiceBusy"/> first, or calls <see cref="ScheduleService"/>.
/// </summary>
public sealed partial class ServiceAssistant : AssistantSingleton<ServiceAssistant>
{
    bool _isScheduling;

    /// <summary>A pass runs.</summary>
    public bool IsBusy { get; set; }

    /// <summary>The next pass plays the scene that follows a won level.</summary>
    public bool IsLevelWin { get; set; }

    /// <summary>The next pass plays the scene of a location's start.</summary>
    public bool IsLocationStarted { get; set; }

    protected override void OnEnable() => UIAssistant.onShowPage += LevelMapPopup;
    protected override void OnDisable() => UIAssistant.onShowPage -= LevelMapPopup;

    protected override void OnFocus(bool focused)
    {
        if (focused)
            StartServiceRoutine();
    }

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

    /// <summary>Nothing lies over the map, is on its way there (back to the shop, from its counter), or would take away or cross what opens now.</summary>
    static bool CanWindowOpen
        => UIAssistant.main is { IsAnyPageWaiting: false } pages && pages.GetCurrentPage() == PageType.LevelList
            && !Windows.IsWanted(PageType.RewardPopup) && !QuestItemView.IsAnyFlying;

    /// <summary>One pass. A step that fails ends itself alone.</summary>
    IEnumerator LevelMapPopupRoutine(PageType page)
    {
        if (page != PageType.LevelList)
            yield break;
        // A window over a lesson would take its light and its words away, and leave the map locked.
        while (!IsBusy && (MechanicsAssistant.main.boostersTimeout.IsBusy || Tutorial.IsActive()))
            yield return null;
        if (IsBusy)                                             // another pass may have begun while this one waited
            yield break;
        IsBusy = true;
        try
        {
            foreach (var step in StepsOfPass())
            {
                // Who is off to play comes back to a pass that begins anew, with the scene of the won level.
                while (!CanWindowOpen)
                    if (!Location.IsShown)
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

    /// <summary>All that the map has to say, in this order. Each step ends when its windows have closed.</summary>
    internal IEnumerable<IEnumerator> StepsOfPass()
    {
        var features = MechanicsAssistant.main;
        hasLeftMap = false;
        SUBoosterBase.ClearBag();
        yield return features.quests.ServiceRoutine(Quests.ProcessType.BeforeCutscene);
        yield return PresentRewardsRoutine();

        PlayableActivator.TryRestorePlayable();
        yield return SceneRoutine();
        if (IsLocationStarted && !hasLeftMap)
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

        yield return features.quests.ServiceRoutine(Quests.ProcessType.AfterCutscene);
        yield return PresentRewardsRoutine();
        LocationsAssistant.main.TrySilentDownloadNextLocation();

        yield return features.appUpdates.ServiceRoutine();
        yield return features.spinWheel.ServiceRoutine();
        yield return features.gameEvents.ServiceRoutine();
        yield return features.offers.ServiceRoutine();
        yield return features.freeDailyLot.ServiceRoutine();
        yield return features.tvBonus.ServiceRoutine();
        yield return features.mood.ServiceRoutine();
        yield return features.dailyReward.ServiceRoutine();
        yield return features.rateTheGame.ServiceRoutine();
        yield return SupportMessagePopup.ServiceRoutine();
        yield return NotificationsPopup.ServiceRoutine();
        yield return features.boostersTimeout.ServiceRoutine();
        yield return features.episodeRaces.ServiceRoutine();
        yield return features.kelvoDesk.ServiceRoutine();
        yield return PresentRewardsRoutine();
    }

    IEnumerator SceneRoutine()
    {
        while (PlayableActivator.IsAnyActive || PlayableActivator.IsAnyStarting)
            yield return null;
        hasLeftMap = UIAssistant.main.GetCurrentPage() != PageType.LevelList;
    }
}
