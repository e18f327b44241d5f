namespace Lirra.Game;

// What the map shows of a race: its widget, its finish, and its windows when the map is at rest.
public sealed partial class EpisodeRaces
{
    const string WidgetId = "EpisodeRace", LockTag = "episode_races";

    /// <summary>Races with something to show. One may wait several times.</summary>
    readonly List<RaceEntity> _raceQueue = [];

    EpisodeRaceSidebarElement? _sidebarItem;

    public void EnqueueRaceView(RaceEntity race) => _raceQueue.Add(race);

    // The widget

    /// <param name="race">the one that runs, or null while the next is waited for</param>
    public void TryAddSidebarWidget(RaceEntity? race)
    {
        if (race == null && FindNextRace() == null || WonLevels < availableAfter)
            return;
        if (_sidebarItem.Exists())
            SetSidebarWidget(race);
        else
            StartCoroutine(AddSidebarWidget(race));
    }

    IEnumerator AddSidebarWidget(RaceEntity? race)
    {
        while (LevelListUI.main == null)
            yield return null;
        if (sidebarPrefab != null && !_sidebarItem.Exists())    // two races may begin while there is no map
        {
            _sidebarItem = sidebarPrefab.Copy().Get<EpisodeRaceSidebarElement>()!;
            LevelListUI.main.AddSidebarLeftItem(WidgetId, _sidebarItem);
        }
        if (race != null)
            SetSidebarWidget(race);
    }

    void SetSidebarWidget(RaceEntity? race)
    {
        if (!_sidebarItem.Exists())
            return;
        if (race == null)
            _sidebarItem.SetDefaultView();
        else if (race.settings.customSidebarWidget is { } own)
            _sidebarItem.SetCustomView(own);
    }

    void RemoveWidget()
    {
        if (_sidebarItem.Exists())
            LevelListUI.main?.RemoveSidebarLeftItem(WidgetId);
        _sidebarItem = null;
    }

    // The finish

    /// <summary>The map was built anew: the player has been elsewhere, or has taken over another game.</summary>
    void OnLocationStarted()
    {
        foreach (var race in _races.Values)
            if (race.State == RaceState.Active)
                CreateFinishSign(race);
    }

    void CreateFinishSign(RaceEntity race) => StartCoroutine(FinishSignRoutine(race));

    static IEnumerator FinishSignRoutine(RaceEntity race)
    {
        while (Location.main == null)
            yield return null;
        if (race.State == RaceState.Active && Location.main.FindLocationButton(race.settings.finishLevel) is { } button)
            race.SpawnFinishSign(button.Object);
    }

    // The windows

    /// <summary>The list of the race that runs comes first, then the ends.</summary>
    public IEnumerator ServiceRoutine()
    {
        _raceQueue.Sort((one, other) => one.State.CompareTo(other.State));
        while (_raceQueue.Count > 0)
        {
            // The list is no page, and would lie below.
            while (CPanel.uiAnimation > 0 || UIAssistant.main.GetCurrentPage() != PageType.LevelList || RacePopup.SidebarWindow is { Object.IsActiveInTree: false })
                if (!Location.IsShown)
                    yield break;
                else
                    yield return null;
            var race = _raceQueue[0];
            if (race.State == RaceState.Active)
                yield return ActiveWindowRoutine();
            else if (race.State == RaceState.Reward)
                yield return ResultWindowRoutine(race);
            _raceQueue.RemoveAll(waiting => waiting == race);   // it has said all that there was
        }
    }

    static IEnumerator ActiveWindowRoutine()
    {
        if (RacePopup.SidebarWindow is not { } window)
            yield break;
        window.Open();
        while (window.IsOpen || CPanel.uiAnimation > 0)
            yield return null;
    }

    static IEnumerator ResultWindowRoutine(RaceEntity race)
    {
        var map = ServiceAssistant.main;
        map.SetSharedUIInputState(false, LockTag);
        map.SetSharedWorldInputState(false, LockTag);
        race.DestroyFinishSign();
        yield return Wait.Seconds(0.3f);
        map.SetSharedUIInputState(true, LockTag);
        map.SetSharedWorldInputState(true, LockTag);
        RaceCompletePopup.Show(race, race.GetPlace(PLAYER_ID));
        yield return Windows.Closed(PageType.RaceCompletePopup);
    }
}
