namespace Lirra.Game;

// Before a level and at its start.
public sealed partial class SessionAssistant
{
    /// <summary>Makes everything ready for a new level.</summary>
    public static void Reset() => throw new NotImplementedException();

    /// <summary>Starts play on the fields that have been built.</summary>
    public void StartSession(FieldTarget sessionTypes, Limitation limitationType) => throw new NotImplementedException();

    /// <summary>Time since the level's start, in ticks of 100 nanoseconds.</summary>
    public long GetCurrentSessionTime() => 0;
}
