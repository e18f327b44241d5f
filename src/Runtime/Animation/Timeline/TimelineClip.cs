namespace Lirra.Runtime;

/// <summary>
/// Something that happens in a scene. Times are written in frames from the beginning of its shot; what has no end lasts as
/// long as the shot. A class overrides the calls it needs; <see cref="Director"/> says when they come.
/// </summary>
public abstract class TimelineClip : IOwnedRecord
{
    /// <summary>Who it is about: a name that was bound, a child of the director by its path, or any active object. None: the director's own.</summary>
    public string at = "";

    /// <summary>Of several active objects of that name the one nearest to this place.</summary>
    public Vector2? near;

    /// <summary>Frames from the shot's beginning.</summary>
    public float from;

    public float? until;

    /// <summary>Frames in which the weight rises and falls.</summary>
    public float fadeIn, fadeOut;

    internal float Start, Finish;
    internal Entity? Bound;
    internal ClipStage Stage;
    internal bool IsHeld;

    public Director Director { get; internal set; } = null!;

    /// <summary>Whom <see cref="at"/> names.</summary>
    public GameObject? Target => Bound switch { GameObject found => found.OrNone(), Component { IsGone: false } found => found.Object.OrNone(), _ => null };

    /// <summary>Seconds since it began.</summary>
    public float Time { get; internal set; }

    /// <summary>Seconds.</summary>
    public float Length => Finish - Start;

    /// <summary>How much of it is over, 0 to 1.</summary>
    public float Share => Length > 0 ? Math.Clamp(Time / Length, 0, 1) : 1;

    /// <summary>Below 1 only where it fades.</summary>
    public float Weight
    {
        get
        {
            if (IsHeld)
                return 1;
            var weight = fadeIn > 0 ? Math.Clamp(Time / (fadeIn * Keys.Frame), 0, 1) : 1;
            return fadeOut > 0 ? MathF.Min(weight, Math.Clamp((Length - Time) / (fadeOut * Keys.Frame), 0, 1)) : weight;
        }
    }

    /// <summary>The scene jumped past its beginning: a sound would come too late.</summary>
    protected bool IsMissed => Director.IsJumping && Director.Time - Start > 2 * Keys.Frame;

    /// <summary>The component that was bound, or the first of that class on the target.</summary>
    public T? Get<T>() where T : class => Bound is T found && !Bound.IsGone ? found : Target?.Get<T>();

    /// <summary>Needs no object: <see cref="at"/> says something else, or nothing.</summary>
    protected virtual bool IsAboutNobody => false;

    /// <summary>After its end it goes on at its last moment, until the next of its class begins.</summary>
    protected virtual bool Holds => false;

    /// <summary>The scene begins and names are bound: resolve texts, change what holds all through the scene.</summary>
    protected virtual void Open() { }

    /// <summary>Its first frame.</summary>
    protected virtual void Begin() { }

    /// <summary>Every frame, and always at its very last moment.</summary>
    protected virtual void Step() { }

    /// <param name="cut">the scene ended, or went back, in the middle of it: no closing animation</param>
    protected virtual void End(bool cut) { }

    /// <summary>The scene is over, however: put back what <see cref="Open"/> changed.</summary>
    protected virtual void Close() { }

    // The director calls the steps through these, so that classes override them as plain protected methods.
    internal bool IsAlone => IsAboutNobody;
    internal bool GoesOn => Holds;
    internal void CallOpen() => Open();
    internal void CallBegin() => Begin();
    internal void CallStep() => Step();
    internal void CallEnd(bool cut) => End(cut);
    internal void CallClose() => Close();
}

enum ClipStage { Waiting, On, Over }

/// <summary>A stretch of a scene, usually what the camera shows without a cut. Written as "shots", one after the other.</summary>
public sealed class Shot : IOwnedRecord
{
    /// <summary>Without it the shot lasts as long as what happens in it.</summary>
    public float frames;

    /// <summary>Written as elements named after their classes.</summary>
    public List<TimelineClip> clips = [];
}
