namespace Lirra.Game;

/// <summary>One race: over which levels, against whom, and for what.</summary>
public sealed class RaceSettings
{
    public bool enabled = true;

    /// <summary>The race begins when this level is won for the first time.</summary>
    public int startLevel;

    /// <summary>Here stands the finish: the race is won on the levels before it.</summary>
    public int finishLevel;

    /// <summary>Place of the finish beside the level's button.</summary>
    public Vector2 finishSignOffset;

    /// <summary>The race's own look of the widget beside the map.</summary>
    public GameObject? customSidebarWidget;

    /// <summary>Levels of a stage.</summary>
    public int stageDuration = 1;

    /// <summary>With the player.</summary>
    public int participantsCount = 5;

    public GameObject? playerAvatar;
    public bool useBots = true;
    public List<BotRaceData> botsRaceData = [];

    [Authored] string _guid = "";

    public List<RaceReward> rewards = [];

    /// <summary>Names the race in the player's profile.</summary>
    public string Guid => _guid != "" ? _guid : _guid = System.Guid.NewGuid().ToString("N")[..8];

    /// <summary>Levels to win.</summary>
    public int Duration => finishLevel - startLevel;

    public RaceReward? GetReward(int place) => rewards.Find(reward => reward.place == place);
}

public sealed class RaceReward
{
    /// <summary>The first is 1.</summary>
    public int place;

    public Reward reward = new();

    /// <summary>Shows it in the list, with this text.</summary>
    public GameObject? prefabUi;

    public string rewardText = "";

    public bool HasReward => !RewardUtils.IsEmpty(reward);
}

/// <summary>A rival. She doesn't play: how long she takes is drawn when the race begins.</summary>
public sealed class BotRaceData
{
    public string botId = "";
    public GameObject? avatarPrefab;

    /// <summary>One for each level of the race.</summary>
    public List<BotLevelData> levelsData = [];

    public List<long> DrawLevelsTime() => [.. levelsData.Select(level => (long)Dice.Range((float)level.completeTimeMin, level.completeTimeMax))];
}

public sealed class BotLevelData
{
    public int levelNumber;

    /// <summary>Ticks.</summary>
    public long completeTimeMin, completeTimeMax;
}
