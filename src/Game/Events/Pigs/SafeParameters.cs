namespace Lirra.Game;

public enum SafeType { None = 0, PiggyBank = 1 }

public sealed class SafeParameters
{
    public bool enabled = true;
    public SafeType type;

    /// <summary>The first is bought first, and makes room for the next.</summary>
    public List<SafeLevel> levels = [];

    public Condition startCondition = new();
    public PiggyBankData specificData = new();
}

public sealed class SafeLevel
{
    public int level;

    /// <summary>The product that opens it.</summary>
    public string iapId = "";

    /// <summary>The widget beside the map, and how it looks in windows.</summary>
    public GameObject? sidebarPrefab, mainPrefab;

    public List<SafeLevelContent> content = [];
}

public sealed class SafeLevelContent
{
    public string itemId = "";

    /// <summary>From this much on it can be bought.</summary>
    public int lowerBound;

    /// <summary>It holds no more.</summary>
    public int capacity;
}

public sealed class PiggyBankData
{
    /// <summary>Comes on top with the last pig.</summary>
    public Reward completeReward = new();
}
