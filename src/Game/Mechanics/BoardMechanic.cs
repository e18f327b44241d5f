namespace Lirra.Game;

/// <summary>What a mechanic does in a level beside what its contents and pieces do themselves. Each hook may be left out.</summary>
public sealed class BoardMechanic(string name)
{
    public string Name => name;

    /// <summary>Clears the statics that a level leaves behind.</summary>
    public Action? Reset { get; init; }

    /// <summary>Something of it still moves: the board is not at rest.</summary>
    public Func<bool>? IsBusy { get; init; }

    /// <summary>By this <see cref="IsBusy"/> can be left out of the question; most can't be.</summary>
    public SessionAssistant.WaitCondition BusyAs { get; init; }

    /// <summary>Answers a move that took effect, once the board rests. Gets the move's number.</summary>
    public Action<int>? AfterSwap { get; init; }

    /// <summary>Runs as long as the level.</summary>
    public Func<IEnumerator>? Routine { get; init; }

    /// <summary>Builds its part of a field whose slots are filled and linked.</summary>
    public Action<Field, LevelProfile.FieldSettings>? Build { get; init; }

    /// <summary>A sentence about what the mechanic can't do in such a level; null if all is well.</summary>
    public Func<LevelProfile, LevelProfile.FieldSettings, string?>? FindFault { get; init; }
}
