namespace Lirra.Game;

/// <summary>
/// What one player has: the saved state. Never keep the profile or one of its records over a frame: regaining the focus
/// replaces all of them. Ask <see cref="ProfileAssistant.local_profile"/> again.
/// </summary>
public sealed partial class UserProfile
{
    long systemUptime;
    long timeBias;
    string deviceId = "";
    long lastSave;
    long lastSyncTime;
    string name = "";
    long sessionId;
    string guid = "";
    string appVersion = "";
    readonly ProtectedLong currentLevel = new();
    long nextTvBonus;
    long nextLifeTime;
    long nextDailyReward;
    long nextFreeLot;
    int dailyRewardStep;
    List<InventoryItemData> inventory = [];
    List<LevelItemData> levels = [];
    List<LocationItemData> locations = [];
    List<QuestItemData> quests = [];
    List<ActivityData> activities = [];
    List<int> dailySpans = [];
    List<NodeLong> nodeLong = [];
    List<NodeString> nodeString = [];
    List<NodeDouble> nodeDouble = [];
    List<MessageData> messages = [];
    List<string> tutorial = [];
    string ratedAppVersion = "";
    long lastPurchaseDate;
    int purchaseIndex;
    float purchaseAmount;
    string? playableScheduled;
    AppUpdatesData appUpdatesData = new();
    BonusMovesData bonusMovesData = new();
    bool likeTheGameRewardReceived;
    bool connectedFB;
    PlayerData player = new();
    readonly ProtectedInt mood = new();
    int moodPopupCount;
    List<GrowableData> growables = [];
    List<ABTestData> abTests = [];
    List<SecretData> secrets = [];
    List<GameEventData> gameEvents = [];
    List<EpisodeRaceData> episodeRaces = [];
    SpinWheelData spinWheel = new();
    List<SafeData> safesData = [];

    // The live state; the lists above that it shadows are filled when the profile is saved.
    readonly Dictionary<string, InventoryItemData> _inventoryDict = [];
    readonly List<InventoryItemData> _timers = [];
    readonly Dictionary<string, LevelItemData> _levelsDict = [];
    readonly Dictionary<string, LocationItemData> _locationsDict = [];
    readonly Dictionary<string, long> _nodeLong = [];
    readonly Dictionary<string, string> _nodeString = [];
    readonly Dictionary<string, double> _nodeDouble = [];

    // Clock and identity

    /// <summary>What the game clock is ahead of the device's.</summary>
    public TimeSpan TimeBias { get; set; }

    /// <summary>The game clock.</summary>
    public DateTime SyncTime => DeviceTime + TimeBias;

    /// <summary>The device's clock in the zone in which the player began. Neither summer time nor a journey is time that has passed.</summary>
    DateTime DeviceTime => DeviceClock.Now.UtcDateTime.AddTicks(GetLong(ZoneKey, 0));

    public DateTime LastSyncTime
    {
        get => lastSyncTime != 0 ? new(lastSyncTime) : SyncTime;
        set => lastSyncTime = value.Ticks;
    }

    public DateTime LastSave
    {
        get => new(lastSave);
        set => lastSave = value.Ticks;
    }

    public string Name => name;

    /// <summary>Names the saved state: every save has a new one.</summary>
    public string Guid => guid;

    public string AppVersion { get => appVersion; set => appVersion = value; }
    public string RatedAppVersion { get => ratedAppVersion; set => ratedAppVersion = value; }
    public string? PlayableScheduled { get => playableScheduled; set => playableScheduled = value; }
    public long SessionId { get => sessionId; set => sessionId = value; }

    /// <summary>The newest level that can be played.</summary>
    public long CurrentLevel
    {
        get => currentLevel.Value;
        set
        {
            currentLevel.Value = value;
            MechanicsAssistant.main?.analytics.SetCustomCrashValue("Current Level", value.ToString());
        }
    }

    public int Mood { get => mood.Value; set => mood.Value = value; }
    public int MoodPopupCount { get => moodPopupCount; set => moodPopupCount = value; }
    public int DailyRewardStep { get => dailyRewardStep; set => dailyRewardStep = value; }
    public int PurchaseIndex { get => purchaseIndex; set => purchaseIndex = value; }
    public float PurchaseAmount { get => purchaseAmount; set => purchaseAmount = value; }
    public bool LikeTheGameRewardReceived { get => likeTheGameRewardReceived; set => likeTheGameRewardReceived = value; }
    public bool ConnectedFbAccount => connectedFB;
    public void OnFBConnected() => connectedFB = true;

    public bool IsPayableUser
    {
        get => lastPurchaseDate > 0;
        set => lastPurchaseDate = value ? DeviceClock.Now.Ticks : 0;
    }

    public DateTime NextLifeTime { get => new(nextLifeTime); set => nextLifeTime = value.Ticks; }
    public DateTime NextDailyReward { get => new(nextDailyReward); set => nextDailyReward = value.Ticks; }
    public DateTime NextFreeLot { get => new(nextFreeLot); set => nextFreeLot = value.Ticks; }
    public DateTime NextTvBonus { get => new(nextTvBonus); set => nextTvBonus = value.Ticks; }

    // Items

    /// <summary>
    /// How much the player has of an item. Setting keeps it between 0 and the item's cap, counts what was spent, and tells
    /// the item's listeners inside the call, also when nothing changed.
    /// </summary>
    public long this[string id]
    {
        // A time that ended while the game was closed stands below 0 until the next second: nothing may be added to that.
        get => _inventoryDict.TryGetValue(id, out var item) ? Math.Max(item.Count, 0) : 0;
        set
        {
            var item = GetInventory(id);
            if (value < item.Count)
                item.Sink += item.Count - value;
            var kept = Math.Max(value, 0);
            if (item.MaxValue != 0)
                kept = Math.Min(kept, item.MaxValue);
            item.PrevCount = item.Count;
            item.Count = kept;
            EventsAssistant.main?.OnInventoryChanged(id, kept);
        }
    }

    public long this[Inventory item]
    {
        get => this[item.ToString()];
        set => this[item.ToString()] = value;
    }

    /// <summary>The item's record, made from its definition when the player never had any.</summary>
    public InventoryItemData GetInventory(string id)
    {
        if (_inventoryDict.TryGetValue(id, out var item))
            return item;
        var definition = InventoryObject.Find(id);
        return _inventoryDict[id] = new() { Name = id, IsTimer = definition?.unlimited ?? false, MaxValue = definition?.maxCapacity ?? 0 };
    }

    public Dictionary<string, InventoryItemData> GetInventory() => _inventoryDict;
    public void RemoveInventory(string id) => _inventoryDict.Remove(id);

    /// <summary>The items as last saved.</summary>
    public List<InventoryItemData> Inventory => inventory;

    /// <summary>Lets this much time pass for all timed items; a negative time gives them more.</summary>
    public void OnInventoryTimer(long ticks)
    {
        _timers.Clear();                                        // a listener may bring new items into the table
        foreach (var item in _inventoryDict.Values)
            if (item.IsTimer)
                _timers.Add(item);
        foreach (var item in _timers)
            if (Math.Max(item.Count - ticks, 0) is var left && left != item.Count)
                this[item.Name] = left;
    }

    // Records of the features: found, or made and kept

    public LevelItemData GetLevel(string levelId)
        => _levelsDict.TryGetValue(levelId, out var found) ? found : _levelsDict[levelId] = new() { levelId = levelId };

    public LocationItemData GetLocation(string locationId)
        => _locationsDict.TryGetValue(locationId, out var found) ? found : _locationsDict[locationId] = new() { name = locationId };

    public GameEventData GetGameEventData(string eventId) => Find(gameEvents, data => data.guid == eventId, () => new() { guid = eventId });
    public QuestItemData GetQuestData(string questId) => Find(quests, data => data.questId == questId, () => new() { questId = questId });
    public ActivityData GetActivity(string activityId) => Find(activities, data => data.id == activityId, () => new() { id = activityId });
    public EpisodeRaceData GetEpisodeRaceData(string episodeId) => Find(episodeRaces, data => data.raceId == episodeId, () => new() { raceId = episodeId });
    public SecretData GetSecretData(string secretId) => Find(secrets, data => data.id == secretId, () => new() { id = secretId });
    public SafeData GetSafeData(SafeType safeType) => Find(safesData, data => data.type == safeType, () => new() { type = safeType });

    static T Find<T>(List<T> list, Predicate<T> isIt, Func<T> make)
    {
        var at = list.FindIndex(isIt);
        if (at >= 0)
            return list[at];
        var made = make();
        list.Add(made);
        return made;
    }

    public List<GrowableData> GetGrowableData() => growables;
    public List<ABTestData> GetABTestingData() => abTests;
    public List<MessageData> Messages => messages;
    public PlayerData Player => player;
    public SpinWheelData SpinWheel => spinWheel;
    public AppUpdatesData GetUpdatesData() => appUpdatesData;

    public BonusMovesData BonusMoves { get => bonusMovesData; set => bonusMovesData = value; }

    public void ResetBonusMoves()
    {
        bonusMovesData = new() { levelNumber = -1 };
        bonusMovesData.MovesCount = 0;
    }

    public List<int> DailySpans => dailySpans;
    public void ResetDailySpans() => dailySpans.Clear();

    public void SetDailySpan(int step, int span)
    {
        while (dailySpans.Count < step)
            dailySpans.Add(span);
        if (step < dailySpans.Count)
            dailySpans[step] = span;
        else
            dailySpans.Add(span);
    }

    public bool IsTutorialDone(string id) => tutorial.Contains(id);

    public void SetTutorialDone(string id)
    {
        if (!IsTutorialDone(id))
            tutorial.Add(id);
    }

    /// <summary>
    /// How far the player is and what is theirs, the same text for the same garden. What time brings and takes, like hearts, makes no
    /// difference.
    /// </summary>
    public string DescribeGarden() => string.Join(' ',
        _inventoryDict.Values.Where(static item => item is { IsTimer: false, Count: > 0, Name: not "life" }).Select(static item => $"{item.Name}:{item.Count}")
            .Concat(growables.Select(static plant => $"{plant.slotId}:{plant.state}"))
            .Concat(secrets.Where(static secret => secret.found).Select(static secret => secret.id))
            .Order(StringComparer.Ordinal).Prepend($"{CurrentLevel}"));

    // Named values

    public long GetLong(string name, long def) => _nodeLong.GetValueOrDefault(name, def);
    public string GetString(string name, string def) => _nodeString.GetValueOrDefault(name, def);
    public double GetDouble(string name, double def) => _nodeDouble.GetValueOrDefault(name, def);
    public void SetLong(string name, long value) => _nodeLong[name] = value;
    public void SetString(string name, string value) => _nodeString[name] = value;
    public void SetDouble(string name, double value) => _nodeDouble[name] = value;

    public override string ToString()
        => $"Name: {Name}, Current level: {CurrentLevel}, Last save: {LastSave:G}, Next life time: {NextLifeTime:d}, Daily reward: {NextDailyReward:d}";
}
