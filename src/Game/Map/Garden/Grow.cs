namespace Lirra.Game;

/// <summary>
/// Lirra's garden: a win may bring a seed, which is planted, grows while the player does something else, and is opened by a touch. One
/// plant after another.
/// </summary>
public sealed class Grow : IMechanic
{
    const string WidgetId = "growable";

    public static event Action<Growable> OnGrowableStateChanged = static _ => { };

    public GrowthParameters parameters = new();

    /// <summary>By the ids of their beds, in the garden's order.</summary>
    readonly OrderedDictionary<string, Growable> growables = [];

    readonly List<string> seedsList = [];
    bool isGrowRoutine;

    /// <summary>Up to when the plants have grown.</summary>
    DateTime last;

    static LevelListUI? Map => LevelListUI.main;

    public override void Start()
    {
        ConditionUtils.Subscribe(OnCondition);
        Reload();
    }

    public override void Reload()
    {
        growables.Clear();
        seedsList.Clear();
        if (!ProfileAssistant.main.Exists())
            return;
        last = ProfileAssistant.SyncTime;
        for (var i = 0; i < parameters.growthSlots.Count; i++)
        {
            var slot = parameters.growthSlots[i];
            var growable = new Growable(i, slot);
            growable.OnStateChanged += OnSlotStateChanged;
            growables.Add(slot.guid, growable);
            if (slot.growableSource is { } seed && !seedsList.Contains(seed.itemId))
                seedsList.Add(seed.itemId);
        }
        foreach (var slot in growables.Values.ToArray())
            OnSlotStateChanged(slot.SlotId, slot.GetState);
        StartCoroutine(SidebarRoutine());
        EnsureGrowRoutine();
    }

    void OnCondition(ConditionType type)
    {
        if (IsActive)
            StartCoroutine(SidebarRoutine());
    }

    public bool IsActive => parameters.enabled && ConditionUtils.IsCondition(parameters.activateCondition);

    /// <summary>Nothing was ever planted.</summary>
    public bool IsTutorial => growables.Values.All(growable => growable.GetState == GrowState.Idle);

    public List<Growable> FindGrowables() => [.. growables.Values];

    /// <summary>The one that is to be planted, grows or waits; null behind the last, and before the garden opens.</summary>
    public Growable? FindCurrentGrowable() => IsActive ? growables.Values.FirstOrDefault(growable => growable.GetState != GrowState.Complete) : null;

    public List<string> GetAvailableSeedsList() => seedsList;

    /// <summary>The seed that the level just won for the first time brings: the next one, while its bed is empty and the player has none.</summary>
    public Reward FindGrowSeeds()
    {
        if (LevelProfileUtils.Current is { LevelType: LevelProfile.Type.Regular }
            && FindCurrentGrowable() is { GetState: GrowState.Idle, GetSlotParameters.growableSource: { } seed }
            && ProfileAssistant.main.local_profile[seed.itemId] == 0)
            return Reward.FromKeyValue(seed.itemId, 1);
        return new();
    }

    void OnSlotStateChanged(string slotId, GrowState state)
    {
        var growable = growables[slotId];
        OnGrowableStateChanged(growable);
        if (growable.Index == 0 && state != GrowState.Idle)
            StartCoroutine(SidebarRoutine());
        EnsureGrowRoutine();
    }

    void EnsureGrowRoutine()
    {
        if (!isGrowRoutine)
            StartCoroutine(GrowRoutine());
    }

    /// <summary>Goes by the game's clock, which runs on while nobody looks. A clock that is set back takes nothing away.</summary>
    IEnumerator GrowRoutine()
    {
        isGrowRoutine = true;
        last = ProfileAssistant.SyncTime;
        for (var isGrowing = true; isGrowing;)
        {
            yield return Wait.Seconds(1);
            var now = ProfileAssistant.SyncTime;
            var elapsed = (float)Math.Max(0, (now - last).TotalSeconds);
            if (now < last)
                foreach (var growable in growables.Values)
                    growable.FollowClock();
            last = now;
            isGrowing = false;
            foreach (var growable in growables.Values.ToArray())
                isGrowing |= growable.Tick(elapsed);
        }
        isGrowRoutine = false;
    }

    /// <summary>The first planting brings the sign beside the map. Whoever closed the game with the first seed still in the bag finds it, too.</summary>
    IEnumerator SidebarRoutine()
    {
        while (Map == null)
            yield return null;
        if (!IsActive || IsTutorial && FindCurrentGrowable() is not { CanBePlanted: true })
            Map.RemoveSidebarLeftItem(WidgetId);
        else if (!Map.HasSidebarLeftItem(WidgetId) && parameters.sidebarPrefab is { } prefab)
            Map.AddSidebarLeftItem(WidgetId, prefab.Copy().Get<SidebarElement>()!);
    }
}
