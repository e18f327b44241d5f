namespace Lirra.Runtime;

/// <summary>One play of an animation on a track.</summary>
public sealed class TrackEntry
{
    /// <summary>Frames add up to a little less than a whole length: what is due within this time is due now.</summary>
    internal const float Slack = 1e-4f;

    readonly SkeletonState state;
    float time;

    /// <summary>Until when events and ends have been told.</summary>
    float told = -1;

    internal TrackEntry(SkeletonState state, SkeletonAnimation animation, int track, bool loop)
        => (this.state, Animation, Track, Loop) = (state, animation, track, loop);

    public SkeletonAnimation Animation { get; }
    public string Name => Animation.Name;
    public int Track { get; }
    public bool Loop { get; set; }

    /// <summary>Seconds of one round.</summary>
    public float Duration => Animation.Duration;

    /// <summary>Seconds since the start, growing on while it loops. Events that are jumped over by setting it are not told.</summary>
    public float Time
    {
        get => time;
        set => (time, told) = (value, value > 0 ? value - Slack : -1);
    }

    /// <summary>Seconds within the animation.</summary>
    public float AnimationTime => Loop && Duration > 0 ? time % Duration : MathF.Min(time, Duration);

    public float TimeScale { get; set; } = 1;

    /// <summary>It has been played to its end at least once.</summary>
    public bool IsComplete => time >= Duration - Slack;

    /// <summary>What follows on the track.</summary>
    public TrackEntry? Next { get; internal set; }

    internal float Delay;
    internal bool HasStarted;

    /// <summary>Seconds in which it takes over from what was shown; none: those of the figure.</summary>
    public float? Mix { get; set; }

    /// <summary>How much of the take-over from the pose before is over, 0 to 1.</summary>
    internal float MixedTime;

    internal float EndOfRound => Duration <= 0 ? time : Loop ? MathF.Floor(time / Duration + 1) * Duration : MathF.Max(time, Duration);

    /// <summary>Once when it starts; for an entry that starts inside the call that makes it, listeners come too late.</summary>
    public event Action? Started;

    /// <summary>At the end of each round.</summary>
    public event Action? Completed;

    /// <summary>Once, when it leaves the track.</summary>
    public event Action? Ended;

    public event Action<SkeletonEvent>? Event;

    internal void RaiseStarted() => Started?.Invoke();
    internal void RaiseEnded() => Ended?.Invoke();

    /// <summary>Lets another clock lead it, with <see cref="TimeScale"/> 0: the events between are told, but not on the way back.</summary>
    public void Follow(float to)
    {
        MixedTime += Clock.Delta;
        if (to >= time)
            Pass(to - time);
        else
            Time = to;
    }

    internal void Advance(float seconds)
    {
        MixedTime += seconds;
        Pass(seconds);
    }

    void Pass(float seconds)
    {
        var from = told;
        time += seconds;
        var now = told = time + Slack;
        if (Duration <= 0)
        {
            if (from < 0)
            {
                Tell(-1, 0);
                Complete();
            }
            return;
        }
        var first = Loop && from > 0 ? (int)(from / Duration) : 0;
        var last = Loop ? (int)(now / Duration) : 0;
        for (var round = first; round <= last && state.Current(Track) == this; round++)
        {
            var start = round * Duration;
            Tell(round == first && from >= 0 ? MathF.Max(0, from - start) : -1, MathF.Min(now - start, Duration));
            if (now - start >= Duration && from - start < Duration && state.Current(Track) == this)
                Complete();
        }
    }

    void Tell(float after, float until)
    {
        foreach (var one in Animation.Events)
            if (one.Time > after && one.Time <= until)
            {
                state.Raise(this, one);
                Event?.Invoke(one);
                if (state.Current(Track) != this)
                    return;
            }
    }

    void Complete()
    {
        state.RaiseCompleted(this);
        Completed?.Invoke();
    }

    public override string ToString() => Name;
}
