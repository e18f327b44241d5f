namespace Lirra.Game;

public sealed class ActivityParameters
{
    /// <summary>One of its own for each activity.</summary>
    public string id = "";

    /// <summary>Started by the server, not by a condition.</summary>
    public bool serverControl;

    /// <summary>Seconds of each phase.</summary>
    public float announce, active, finishing;

    /// <summary>Whether the active phase counts down from its start.</summary>
    public bool autoStartTimer = true;

    public ActivityState State { get; set; }

    /// <summary>Seconds left in the current state.</summary>
    public float Duration { get; set; }

    public bool IsTimerActive { get; set; } = true;
}
