namespace Lirra.Game;

/// <summary>The server's schedule uses the same numbers.</summary>
public enum ConditionType { None = 0, LevelFinished = 1, CutsceneFinished = 2 }

public enum PayerType { None = 0, NonPayer = 1, Payer = 2 }

/// <summary>What has to be the case for a feature to start. <see cref="ConditionUtils"/> tells whether it is.</summary>
public sealed class Condition
{
    public ConditionType type;

    /// <summary>The level's number, or the scene's id.</summary>
    public string parameter = "";

    /// <summary>The opposite of the two above.</summary>
    public bool not;

    /// <summary>Only for those who have paid, or never have.</summary>
    public PayerType payerType;

    /// <summary>Only for players with this variant of a test.</summary>
    public string testId = "", testVariant = "";
}
