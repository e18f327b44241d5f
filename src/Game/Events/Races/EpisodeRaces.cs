namespace Lirra.Game;

/// <summary>
/// Races with cakes on trays: each begins with the first win of its first level. State, rivals and times are kept in the profile, so a
/// race goes on after a restart, and its prize is paid once.
/// </summary>
public sealed partial class EpisodeRaces : IMechanic, IService
{
    public enum RaceState
    {
        /// <summary>Not begun.</summary>
        Idle = 0,

        Active = 1,

        /// <summary>Over; the prize waits.</summary>
        Reward = 2,

        /// <summary>Over for good, or missed.</summary>
        Finished = 3,
    }

    public enum ParticipantType { Bot = 0, Player = 1 }

    /// <summary>When the list opens by itself while a race runs.</summary>
    public enum OpenWindowType { Never = 0, PerLevel = 1, PerStage = 2 }

    public const string PLAYER_ID = "PLAYER";

    public List<RaceSettings> episodes = [];

    /// <summary>The widget beside the map, and the finish on it.</summary>
    public GameObject? sidebarPrefab, finishSign;

    /// <summary>The widget shows from this many won levels on.</summary>
    public int availableAfter;

    public OpenWindowType openRaceWindow = OpenWindowType.PerLevel;

    readonly OrderedDictionary<string, RaceEntity> _races = [];

    static long WonLevels => ProfileAssistant.main.local_profile.CurrentLevel - 1;

    public override void Awake() => Initialize();

    public override void Start()
    {
        EventsAssistant.main?.Event.LevelUnlocked.Add(OnLevelComplete);
        EventsAssistant.main?.Event.LocationStarted.Add(OnLocationStarted);
    }

    public override void Reload()
    {
        RemoveWidget();
        foreach (var race in _races.Values)
            race.DestroyFinishSign();
        _raceQueue.Clear();
        _races.Clear();
        Initialize();
    }

    void Initialize()
    {
        foreach (var settings in episodes)
        {
            if (!settings.enabled)
                continue;
            var race = new RaceEntity(settings);
            _races.Add(settings.Guid, race);
            Restore(race);
        }
        TryAddSidebarWidget(GetActive());
    }

    void Restore(RaceEntity race)
    {
        switch (race.State)
        {
            case RaceState.Idle when race.settings.startLevel < WonLevels:
                race.State = RaceState.Finished;
                break;
            case RaceState.Idle when race.settings.startLevel == WonLevels:
                // No level was played since the start: what its record knows counts, in whole seconds.
                BeginRace(race, LocationsAssistant.main?.GetLevelByNumber(race.settings.startLevel)?.LevelItemData().timeSpentAll * TimeSpan.TicksPerSecond ?? 0);
                break;
            case RaceState.Active:
                LoadParticipantsData(race);
                CreateFinishSign(race);
                break;
            case RaceState.Reward:
                LoadParticipantsData(race);
                EnqueueRaceView(race);
                break;
        }
    }

    public void OnLevelComplete()
    {
        var time = SessionAssistant.main?.GetCurrentSessionTime() ?? 0;
        foreach (var race in _races.Values)
            if (race.State == RaceState.Idle && race.settings.startLevel == WonLevels)
                BeginRace(race, time);
            else if (race.State == RaceState.Active)
                AdvanceRace(race, time);
        if (!_sidebarItem.Exists())                             // this may have been the level that it waited for
            TryAddSidebarWidget(GetActive());
    }

    void BeginRace(RaceEntity race, long time)
    {
        race.State = RaceState.Active;
        race.RaceProfile.participantsData = [new(PLAYER_ID, ParticipantType.Player)];
        LoadPlayer(race);
        TryAddSidebarWidget(race);
        if (race.settings.useBots)
            foreach (var bot in race.settings.botsRaceData)
            {
                var rival = new ParticipantInfo(bot.botId, ParticipantType.Bot) { avatarPrefab = bot.avatarPrefab, levelsTime = bot.DrawLevelsTime() };
                race.RaceProfile.participantsData.Add(new(bot.botId, ParticipantType.Bot) { timeData = [.. rival.levelsTime] });
                race.AddParticipant(rival);
            }
        EnqueueRaceView(race);
        RecordFinishedLevelTime(race, time);
        CreateFinishSign(race);
    }

    void AdvanceRace(RaceEntity race, long time)
    {
        RecordFinishedLevelTime(race, time);
        if (race.CanBeFinished())
        {
            race.State = RaceState.Reward;
            EnqueueRaceView(race);
            if (FindNextRace() == null)
                RemoveWidget();
        }
        else if (openRaceWindow == OpenWindowType.PerLevel || openRaceWindow == OpenWindowType.PerStage && race.Progress % race.settings.stageDuration == 0)
            EnqueueRaceView(race);
    }

    static void RecordFinishedLevelTime(RaceEntity race, long time)
    {
        race.RecordLevelTime(time);
        race.Refresh();
    }

    static void LoadPlayer(RaceEntity race)
    {
        var player = new ParticipantInfo(PLAYER_ID, ParticipantType.Player) { avatarPrefab = race.settings.playerAvatar };
        player.LoadTimeData(race.RaceProfile.PlayerData.timeData);
        race.AddParticipant(player);
    }

    /// <summary>A rival whom the settings no longer know has left the race.</summary>
    static void LoadParticipantsData(RaceEntity race)
    {
        LoadPlayer(race);
        foreach (var stored in race.RaceProfile.OpponentsData)
            if (race.settings.botsRaceData.Find(bot => bot.botId == stored.id) is { } bot)
            {
                var rival = new ParticipantInfo(bot.botId, ParticipantType.Bot) { avatarPrefab = bot.avatarPrefab };
                rival.LoadTimeData(stored.timeData);
                race.AddParticipant(rival);
            }
        race.Refresh();
    }

    // Looking around

    public RaceEntity? GetActive() => _races.Values.FirstOrDefault(race => race.State == RaceState.Active);

    /// <summary>A race runs, or its prize waits.</summary>
    public bool IsAnyActive() => _races.Values.Any(race => race.State is RaceState.Active or RaceState.Reward);

    public RaceEntity? FindNextRace() => _races.Values.Where(race => race.State == RaceState.Idle).MinBy(race => race.settings.startLevel);

    public RaceReward? GetRaceReward(string raceId, int place) => _races.GetValueOrDefault(raceId)?.settings.GetReward(place);

    // The end

    /// <summary>Pays the player's place, once.</summary>
    public void CompleteRace(string raceId)
    {
        if (_races.GetValueOrDefault(raceId) is not { State: not RaceState.Finished } race)
            return;
        race.State = RaceState.Finished;
        _sidebarItem.OrNone()?.SetDefaultView();
        RewardPlayer(race.GetReward());
        ProfileAssistant.main.Save();
    }

    /// <summary>The counters show it when its icons have landed.</summary>
    public void RewardPlayer(RaceReward? reward)
    {
        if (reward is not { HasReward: true })
            return;
        ServiceAssistant.main.PushReward(new(reward.reward) { presentInWindow = false, SourceType = "race_complete" }, forcePresent: false);
        DropTarget.ReserveCounterFor(reward.reward);
    }
}
