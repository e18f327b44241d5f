namespace Lirra.Game;

/// <summary>How an event of the game is held against an activity's condition.</summary>
public enum ConditionCheckMode
{
    /// <summary>Whatever happened, the condition has to hold.</summary>
    Indifferent = 0,

    /// <summary>Something of the condition's kind happened, and it holds.</summary>
    StrictType = 1,

    /// <summary>The very thing happened that the condition names.</summary>
    StrictAll = 2,
}

public sealed class ActivityParameters
{
    /// <summary>One of its own for each activity; the server knows it by this, too.</summary>
    public string id = "";

    /// <summary>The server's schedule has the word on condition and lengths.</summary>
    public bool serverControl;

    public Condition startCondition = new();
    public ConditionCheckMode conditionCheckMode;

    /// <summary>Seconds of each phase.</summary>
    public float announce, active, finishing;

    /// <summary>Whether the active phase counts down from its start.</summary>
    public bool autoStartTimer = true;

    double left;

    public ActivityState State { get; set; }

    /// <summary>Seconds left in the current state.</summary>
    public float Duration { get => (float)left; set => left = value; }

    public bool IsTimerActive { get; set; } = true;

    /// <summary>Weeks are too many seconds for a single-precision number to count them one by one.</summary>
    internal void Pass(TimeSpan time) => left = Math.Max(0, left - time.TotalSeconds);
}
