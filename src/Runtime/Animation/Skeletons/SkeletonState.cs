namespace Lirra.Runtime;

/// <summary>
/// What a figure plays, on numbered tracks; higher ones lie over lower ones. All notices come inside the call that causes
/// them: the start of an animation inside <see cref="Set"/>, events and completion inside <see cref="Update"/>.
/// </summary>
public sealed class SkeletonState(SkeletonData data)
{
    readonly List<TrackEntry?> tracks = [];

    public SkeletonData Data => data;

    /// <summary>Seconds in which a new animation takes over from what was shown.</summary>
    public float Mix { get; set; } = 3 * Keys.Frame;

    public event Action<TrackEntry>? Started, Completed, Ended;
    public event Action<TrackEntry, SkeletonEvent>? Event;

    internal int TrackCount => tracks.Count;

    public TrackEntry? Current(int track) => track < tracks.Count ? tracks[track] : null;

    /// <summary>Plays an animation at once in place of all that the track holds.</summary>
    /// <exception cref="KeyNotFoundException">the figure has no such animation</exception>
    public TrackEntry Set(int track, string name, bool loop = false)
    {
        var entry = new TrackEntry(this, Find(name), track, loop);
        Begin(entry);
        return entry;
    }

    /// <summary>Queues an animation behind the last of the track; on an empty one it starts at once.</summary>
    /// <param name="delay">seconds after the start of the one before; 0 or less: counted from that one's end</param>
    public TrackEntry Add(int track, string name, bool loop = false, float delay = 0)
    {
        var entry = new TrackEntry(this, Find(name), track, loop);
        if (Current(track) is not { } last)
        {
            Begin(entry);
            return entry;
        }
        while (last.Next != null)
            last = last.Next;
        last.Next = entry;
        entry.Delay = delay > 0 ? delay : MathF.Max(0, last.EndOfRound + delay);
        return entry;
    }

    /// <summary>Empties all tracks; the figure keeps its pose.</summary>
    public void Clear()
    {
        for (var track = 0; track < tracks.Count; track++)
            Clear(track);
    }

    public void Clear(int track)
    {
        if (Current(track) is not { } entry)
            return;
        tracks[track] = null;
        End(entry);
    }

    public void Update(float seconds)
    {
        for (var track = 0; track < tracks.Count; track++)
        {
            var left = seconds;
            while (tracks[track] is { } entry)
            {
                var step = left * entry.TimeScale;
                var untilNext = entry.Next == null ? float.PositiveInfinity : MathF.Max(0, entry.Next.Delay - entry.Time - TrackEntry.Slack);
                entry.Advance(MathF.Min(step, untilNext));
                // A listener may have chosen something else meanwhile: that starts with the next update.
                if (tracks[track] != entry)
                    break;
                if (step < untilNext || entry.Next is not { } next)
                    break;
                if (entry.TimeScale > 0)
                    left -= untilNext / entry.TimeScale;
                Begin(next);
                if (tracks[track] != next)
                    break;
            }
        }
    }

    SkeletonAnimation Find(string name) => data.FindAnimation(name)
        ?? throw new KeyNotFoundException($"Skeleton '{data.Name}' has no animation '{name}': it has {string.Join(", ", data.Animations)}");

    void Begin(TrackEntry entry)
    {
        while (tracks.Count <= entry.Track)
            tracks.Add(null);
        var before = tracks[entry.Track];
        tracks[entry.Track] = entry;
        // Out of an empty track an animation begins at once as it is.
        if (before == null)
            entry.MixedTime = float.PositiveInfinity;
        else
            End(before);
        // Who hears of the end may choose something else: that plays, and this one never began.
        if (tracks[entry.Track] != entry)
            return;
        entry.HasStarted = true;
        Started?.Invoke(entry);
        entry.RaiseStarted();
    }

    void End(TrackEntry entry)
    {
        if (!entry.HasStarted)
            return;
        Ended?.Invoke(entry);
        entry.RaiseEnded();
    }

    internal void Raise(TrackEntry entry, SkeletonEvent what) => Event?.Invoke(entry, what);
    internal void RaiseCompleted(TrackEntry entry) => Completed?.Invoke(entry);
}
