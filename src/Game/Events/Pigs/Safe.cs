namespace Lirra.Game;

/// <summary>Savings that fill while the player plays, and are opened by a purchase. What is in them is kept in the profile.</summary>
public abstract class Safe(SafeParameters parameters)
{
    public enum State { Inactive = 0, Active = 1 }

    protected readonly SafeParameters parameters = parameters;

    public abstract SafeType Type { get; }

    protected UserProfile.SafeData Data => ProfileAssistant.main.local_profile.GetSafeData(Type);

    protected SafeLevel Settings => parameters.levels[Math.Clamp(Data.lvlIdx, 0, LevelCount - 1)];

    /// <summary>The first is 1.</summary>
    public int CurrentLevel => Data.lvlIdx + 1;

    public int LevelCount => parameters.levels.Count;
    public List<UserProfile.SafeData.SafeItem> CurrentContent => Data.content;
    public string GetIAPid() => Settings.iapId;
    public GameObject? GetSidebarPrefab() => Settings.sidebarPrefab;
    public GameObject? GetMainPrefab() => Settings.mainPrefab;

    /// <summary>Null for a level that doesn't exist.</summary>
    public GameObject? GetMainPrefab(int level) => HasLevel(level) ? parameters.levels[level - 1].mainPrefab : null;

    public bool HasLevel(int level) => level >= 1 && level <= LevelCount;
    public bool IsMaxLevel() => CurrentLevel == LevelCount;

    public long GetResourceCount(Inventory item) => CurrentContent.Find(one => one.id == item.ToString())?.count ?? 0;
    public SafeLevelContent? GetContentData(Inventory item) => Settings.content.Find(one => one.itemId == item.ToString());
    public long GetAvailableSpaceFor(Inventory item) => (GetContentData(item)?.capacity ?? 0) - GetResourceCount(item);
    public bool IsFullOf(Inventory item) => GetAvailableSpaceFor(item) <= 0;
    public bool IsFull() => Settings.content.TrueForAll(one => CurrentContent.Exists(held => held.id == one.itemId && held.count >= one.capacity));

    /// <summary>The player's profile may be another one than before.</summary>
    public virtual void Load() { }

    /// <summary>Nobody asks it any more.</summary>
    public virtual void Forget() { }

    public virtual void OnCondition(ConditionType condition) { }

    public abstract void TryPurchase();

    /// <summary>Takes its share of what a won level has paid so far, before that is saved: the game may end before anybody sees it.</summary>
    public abstract void Fill(LevelReward reward);

    /// <summary>Takes what is left of its share, and shows what it has of it.</summary>
    public abstract IEnumerator Process(Safes.ProcessType processType);

    /// <summary>Goes on to the next level; after the last the first comes again. Both are empty.</summary>
    protected void GoOn()
    {
        Data.lvlIdx = IsMaxLevel() ? 0 : Data.lvlIdx + 1;
        Data.content = [];
    }
}
