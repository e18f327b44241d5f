namespace Lirra.Runtime;

/// <summary>
/// Plays a scene that is written as text:
/// <code>
/// &lt;Director space="Map"&gt;
///   &lt;shots frames="90"&gt;
///     &lt;Animation at="Lirra" place="560,846" plays="look, idle"/&gt;
///     &lt;Audio from="40" plays="LidRings"/&gt;
///   &lt;/shots&gt;
/// &lt;/Director&gt;
/// </code>
/// A child that is written as off is on stage only while a clip of its own runs. Switching the director off stops it, so it
/// stands before the components that listen to it: its clips let go first.
/// </summary>
[AnimationStage(AnimationStage.Timelines)]
public sealed class Director : Component
{
    /// <summary>Frames add up to a little less than what is written: what is due within this time is due now.</summary>
    const float Slack = 1e-4f;

    public List<Shot> shots = [];

    /// <summary>Object in whose frame places are written; without it the one that carries the director.</summary>
    public string space = "";

    public bool loop, playOnEnable;

    readonly Dictionary<string, Entity> bindings = [];

    /// <summary>All clips, by their beginnings.</summary>
    TimelineClip[]? clips;

    /// <summary>Who is on stage only while there is something to do.</summary>
    readonly List<GameObject> actors = [];

    GameObject? frame;
    float time, length;
    float? jump;
    int play;
    bool isNew, isStopping;

    public event Action<Director>? Played, Stopped;

    public bool IsPlaying { get; private set; }

    /// <summary>The clips pass through what lies between two moments of the scene, so nobody should hear it.</summary>
    public bool IsJumping { get; private set; }

    /// <summary>Seconds.</summary>
    public float Length
    {
        get
        {
            Prepare();
            return length;
        }
    }

    /// <summary>
    /// Seconds since the beginning. Set while it plays, it shows with the next animations, and no clip between is left out.
    /// Set otherwise, the moment shows at once and nobody is told.
    /// </summary>
    public float Time
    {
        get => jump ?? time;
        set
        {
            var to = Math.Clamp(value, 0, Length);
            if (IsPlaying)
                jump = to;
            if (IsPlaying || isStopping)
                return;
            Open();
            (time, IsJumping) = (to, true);
            Show();
            Close(isOver: false);
        }
    }

    /// <summary>What clips mean by a name, before all other ways to find it.</summary>
    public void Bind(string name, Entity? to)
    {
        if (to.Exists())
            bindings[name] = to;
        else
            bindings.Remove(name);
    }

    public Entity? Find(string name)
        => name == "" ? Object
        : bindings.TryGetValue(name, out var bound) && bound.Exists() ? bound
        : Object.Child(name) ?? GameObject.Find(name);

    static GameObject? FindNearest(string name, Vector3 place)
    {
        GameObject? nearest = null;
        foreach (var one in World.NameIndex.All(name))
            if (nearest == null || Vector3.DistanceSquared(one.Position, place) < Vector3.DistanceSquared(nearest.Position, place))
                nearest = one;
        return nearest;
    }

    /// <summary>Whether any clip is about that name.</summary>
    public bool Uses(string name)
    {
        Prepare();
        return Array.Exists(clips!, clip => clip.at == name);
    }

    /// <summary>A place as it is written, in the world. What stands lower is nearer.</summary>
    /// <param name="depth">the height that counts for this instead</param>
    public Vector3 ToWorld(Vector2 place, float? depth = null)
    {
        var at = frame.OrNone() ?? Object;
        var world = at.ToWorldPoint(new(place, 0));
        return space == "" ? world : world with { Z = depth is { } height ? at.ToWorldPoint(new(place.X, height, 0)).Y : world.Y };
    }

    /// <summary>Plays from the start; nothing while it plays or is off.</summary>
    public void Play()
    {
        if (IsPlaying || isStopping || !IsActiveAndEnabled)
            return;
        // Of two that move one thing the one that began later wins.
        World.Animations[(int)AnimationStage.Timelines].Remove(this);
        World.Animations[(int)AnimationStage.Timelines].Add(this);
        var round = ++play;
        IsPlaying = true;
        (time, jump, isNew, IsJumping) = (0, null, true, false);
        Played?.Invoke(this);
        if (IsPlaying && play == round)
            Open();
    }

    /// <summary>Ends the scene where it is. When it returns, every clip has let go and all listeners know.</summary>
    public void Stop()
    {
        if (!IsPlaying)
            return;
        IsPlaying = false;
        isStopping = true;
        Close(isOver: true);
        isStopping = false;
        Stopped?.Invoke(this);
    }

    protected override void OnEnable()
    {
        if (playOnEnable)
            Play();
    }

    protected override void OnDisable() => Stop();

    protected override void Animate()
    {
        if (!IsPlaying)
            return;
        if (jump is { } to)
            (time, jump, IsJumping) = (to, null, true);
        else if (!isNew)
            time += Clock.Delta;
        isNew = false;
        var round = play;
        Show();
        if (!IsPlaying || play != round)
            return;
        IsJumping = false;
        if (time < length - Slack || jump != null)
            return;
        if (!loop)
        {
            Stop();
            return;
        }
        time = length > 0 ? time % length : 0;
        foreach (var clip in clips!)
            Leave(clip, ClipStage.Waiting, cut: false);
    }

    void Prepare()
    {
        if (clips != null)
            return;
        var begin = 0f;
        foreach (var shot in shots)
        {
            var frames = shot.frames > 0 ? shot.frames : shot.clips.Select(clip => clip.until ?? clip.from).DefaultIfEmpty(0).Max();
            foreach (var clip in shot.clips)
            {
                clip.Director = this;
                clip.Start = (begin + clip.from) * Keys.Frame;
                clip.Finish = MathF.Max(clip.Start, (begin + (clip.until ?? frames)) * Keys.Frame);
            }
            begin += frames;
        }
        length = begin * Keys.Frame;
        clips = [.. shots.SelectMany(shot => shot.clips).OrderBy(clip => clip.Start)];
        foreach (var clip in clips)
            clip.Finish = MathF.Min(clip.Finish, MathF.Max(length, clip.Start));
    }

    void Open()
    {
        Prepare();
        frame = space != "" ? Find(space) switch { GameObject found => found, Component found => found.Object, _ => null } : null;
        if (space != "" && frame == null)
            Log.Error($"{this} finds no object '{space}' for its places");
        foreach (var clip in clips!)
        {
            clip.Stage = ClipStage.Waiting;
            clip.IsHeld = false;
            clip.Bound = clip.IsAlone ? Object : clip.near is { } place ? FindNearest(clip.at, ToWorld(place)) : Find(clip.at);
            if (clip.Bound == null)
                Log.Error($"{this} finds no '{clip.at}' for {clip.GetType().Name}");
            else if (clip.Target is { IsActive: false } target && target != Object && target.IsWithin(Object) && !actors.Contains(target))
                actors.Add(target);
        }
        var round = play;
        foreach (var clip in clips)
            if (clip.Bound != null && play == round)
                Call(clip, static clip => clip.CallOpen());
    }

    /// <summary>Brings all clips to the present time: first those that are over, then the others by their beginnings.</summary>
    void Show()
    {
        var (all, round) = (clips!, play);
        var now = time + Slack;
        for (var i = 0; i < all.Length && play == round; i++)
        {
            var clip = all[i];
            if (clip.Start > now)
                Leave(clip, ClipStage.Waiting, cut: true);
            else if (clip.Stage == ClipStage.Over && clip.Finish > now)
                clip.Stage = ClipStage.Waiting;
            else if (clip.Stage == ClipStage.On && clip.Finish <= now && !clip.IsHeld)
                Finish(clip);
        }
        for (var i = 0; i < all.Length && play == round && all[i].Start <= now; i++)
        {
            var clip = all[i];
            if (clip.Bound == null || clip.Stage == ClipStage.Over)
                continue;
            clip.IsHeld &= clip.Finish <= now;
            if (clip.Stage == ClipStage.Waiting)
            {
                clip.Stage = ClipStage.On;
                clip.Time = MathF.Min(time, clip.Finish) - clip.Start;
                if (clip.GoesOn)
                    Release(clip);
                Enter(clip);
                Call(clip, static clip => clip.CallBegin());
                if (play == round && clip.Stage == ClipStage.On && clip.Finish <= now)
                    Finish(clip);
                else if (play == round && clip.Stage == ClipStage.On)
                    Move(clip);
            }
            else
                Move(clip);
        }
        for (var i = 0; i < actors.Count && play == round; i++)
            if (actors[i] is { IsGone: false, IsActive: true } actor && !IsBusy(actor))
                actor.IsActive = false;
    }

    void Move(TimelineClip clip)
    {
        clip.Time = MathF.Max(0, MathF.Min(time, clip.Finish) - clip.Start);
        Call(clip, static clip => clip.CallStep());
    }

    void Finish(TimelineClip clip)
    {
        clip.Time = clip.Length;
        var round = play;
        Call(clip, static clip => clip.CallStep());
        if (play != round || clip.Stage != ClipStage.On)
            return;
        if (clip.GoesOn)
            clip.IsHeld = true;
        else
            Leave(clip, ClipStage.Over, cut: false);
    }

    /// <summary>The next of its class takes over from a clip that goes on at its last moment.</summary>
    void Release(TimelineClip next)
    {
        foreach (var clip in clips!)
            if (clip != next && clip.IsHeld && clip.GetType() == next.GetType())
                Leave(clip, ClipStage.Over, cut: false);
    }

    void Leave(TimelineClip clip, ClipStage to, bool cut)
    {
        var wasOn = clip.Stage == ClipStage.On;
        clip.Stage = to;
        if (wasOn)
            Call(clip, cut && !clip.IsHeld ? static clip => clip.CallEnd(true) : static clip => clip.CallEnd(false));
        clip.IsHeld = false;
    }

    void Enter(TimelineClip clip)
    {
        if (clip.Target is not { IsActive: false } target || !actors.Contains(target))
            return;
        target.Pose = Pose.Rest;
        target.IsActive = true;
    }

    bool IsBusy(GameObject actor)
    {
        foreach (var clip in clips!)
            if (clip.Stage == ClipStage.On && clip.Target == actor)
                return true;
        return false;
    }

    /// <summary>From the last clip to the first, each ends if it is on and puts back what it changed.</summary>
    /// <param name="isOver">the stage is cleared too; a single moment that is shown stays on it</param>
    void Close(bool isOver)
    {
        play++;
        var all = clips ?? [];
        for (var i = all.Length - 1; i >= 0; i--)
        {
            var clip = all[i];
            if (clip.Bound == null)
                continue;
            Leave(clip, ClipStage.Over, cut: true);
            Call(clip, static clip => clip.CallClose());
        }
        if (isOver)
            foreach (var actor in actors)
                if (actor.Exists())
                    actor.IsActive = false;
        (jump, IsJumping) = (null, false);
    }

    void Call(TimelineClip clip, Action<TimelineClip> step)
    {
        try
        {
            step(clip);
        }
        catch (Exception error)
        {
            Log.Error(this, error);
        }
    }
}
