namespace Lirra.Runtime;

/// <summary>One named movement of a figure, with the events that the game waits for.</summary>
public sealed class SkeletonAnimation
{
    internal SkeletonAnimation(string name, float duration, SkeletonEvent[] events, PartTrack[] tracks, PartPose[] start, (float, int, bool)[] shows)
        => (Name, Duration, Events, Tracks, Start, Shows) = (name, duration, events, tracks, start, shows);

    public string Name { get; }

    /// <summary>Seconds.</summary>
    public float Duration { get; }

    /// <summary>In the order of their times.</summary>
    public SkeletonEvent[] Events { get; }

    internal PartTrack[] Tracks { get; }

    /// <summary>It carries the figure on, step by step.</summary>
    public bool Carries => Root != null && Feet.Length > 0;

    /// <summary>How a round carries the figure; none for what is played on the spot.</summary>
    internal RootTrack? Root { get; init; }

    /// <summary>Of each sole, when it is in the air; empty where the pose says it.</summary>
    internal FootTrack[] Feet { get; init; } = [];

    /// <summary>The pose that the tracks add to.</summary>
    internal PartPose[] Start { get; }

    /// <summary>At which times which parts come into their row's place or leave it.</summary>
    internal (float Time, int Part, bool IsShown)[] Shows { get; }

    /// <summary>It ends as it begins, so that it can go on round after round.</summary>
    public bool IsRound => isRound ??= FindRound();

    bool? isRound;

    bool FindRound()
    {
        foreach (var track in Tracks)
            foreach (var keys in track.Values)
                if (keys != null && MathF.Abs(keys.At(0) - keys.At(Duration)) > 0.05f + 0.02f * MathF.Abs(keys.At(0)))
                    return false;
        return true;
    }

    /// <summary>Seconds of the first event of that name, 0 without one.</summary>
    public float TimeOf(string eventName)
    {
        foreach (var one in Events)
            if (one.Name == eventName)
                return one.Time;
        return 0;
    }

    public override string ToString() => Name;
}

/// <param name="Time">seconds from the animation's start</param>
/// <param name="Text">what the author wants to tell with it</param>
public sealed record SkeletonEvent(string Name, float Time, string Text = "");

/// <summary>Keys of one part, by <see cref="PoseValue"/>; brightness has none.</summary>
sealed record PartTrack(int Part, Keys?[] Values);
