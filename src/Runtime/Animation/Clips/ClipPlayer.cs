namespace Lirra.Runtime;

/// <summary>
/// Plays clips on the object that carries it and on those below. A name that it has no clip for does nothing and is not
/// playing. Several clips may play at once: where they move the same value, the one that came last wins.
/// </summary>
[AnimationStage(AnimationStage.Clips)]
public sealed class ClipPlayer : Component
{
    /// <summary>A clip under the name by which this player knows it, written "Awake=AwakeSpecial" or just "Awake".</summary>
    public sealed record Entry(string Name, MotionClip Clip)
    {
        internal static Entry Parse(string text)
        {
            var equals = text.IndexOf('=');
            var clip = text[(equals + 1)..].Trim();
            return new(equals < 0 ? clip : text[..equals].Trim(), MotionClip.Find(clip));
        }
    }

    /// <summary>Frames add up to a little less than a clip's length: it ends all the same.</summary>
    internal const float Slack = 1e-4f;

    sealed class Playing(string name, MotionClip clip, BoundClip bound)
    {
        public readonly string Name = name;
        public readonly MotionClip Clip = clip;
        public readonly BoundClip Bound = bound;
        public float Time, Weight = 1, Rise, Speed = 1;
        public bool IsNew = true;
        public int NextCall;
    }

    /// <summary>What it can play.</summary>
    public List<Entry> clips = [];

    /// <summary>The clip that <see cref="Play()"/> means; without it the first of <see cref="clips"/>.</summary>
    public string clip = "";

    /// <summary>Plays the default clip whenever the player is enabled.</summary>
    public bool playOnEnable;

    /// <summary>What the clips' own tracks move; without it the object that carries the player.</summary>
    public GameObject? target;

    /// <summary>Goes on while the game's time stands still.</summary>
    public bool ignoreTimeScale;

    readonly List<Playing> playing = [];
    readonly Dictionary<MotionClip, BoundClip> bound = [];
    readonly List<PoseMix> mixes = [];

    /// <summary>Of all its clips; 1 as authored, below 0 backwards.</summary>
    public float Speed { get; set; } = 1;

    /// <summary>Any clip plays. False in the frame in which the last one has ended.</summary>
    public bool IsPlaying => playing.Count > 0 && IsAwake;

    bool IsAwake => Enabled && !IsGone && Object.IsActiveInTree;

    string DefaultName => clip != "" ? clip : clips.Count > 0 ? clips[0].Name : "";

    public bool Has(string name) => FindClip(name) != null;

    public bool IsPlayingClip(string name) => FindPlaying(name) != null && IsAwake;

    public void AddClip(MotionClip clip, string? name = null)
    {
        name ??= clip.Name;
        clips.RemoveAll(entry => entry.Name == name);
        clips.Add(new(name, clip));
    }

    /// <summary>Plays the default clip from its start.</summary>
    public bool Play() => Play(DefaultName);

    /// <summary>Plays a clip from its start and ends all others; what it does not move goes back to rest.</summary>
    /// <returns>whether there is such a clip and it plays now</returns>
    public bool Play(string name)
    {
        if (FindClip(name) is not { } found || !IsAwake)
            return false;
        playing.Clear();
        foreach (var mix in mixes)
            mix.Release();
        playing.Add(Begin(name, found));
        return true;
    }

    /// <summary>Lets a clip join those that play, over so many seconds. One that plays already goes on where it is.</summary>
    public bool Blend(string name, float seconds = 0)
    {
        if (FindClip(name) is not { } found || !IsAwake)
            return false;
        if (FindPlaying(name) is { } already)
        {
            if (seconds <= 0)
                already.Weight = 1;
            return true;
        }
        if (playing.Count == 0)
            foreach (var mix in mixes)
                mix.Release();
        var one = Begin(name, found);
        (one.Weight, one.Rise) = seconds > 0 ? (0, 1 / seconds) : (1, 0);
        playing.Add(one);
        return true;
    }

    Playing Begin(string name, MotionClip clip)
    {
        var one = new Playing(name, clip, Bind(clip));
        one.Bound.Begin();
        return one;
    }

    public bool Blend() => Blend(DefaultName);

    /// <summary>Ends all clips; everything stays as they left it.</summary>
    public void Stop() => playing.Clear();

    public void Stop(string name) => playing.RemoveAll(one => one.Name == name);

    /// <summary>Back to the start; shows with the next frame or <see cref="Sample()"/>.</summary>
    public void Rewind()
    {
        foreach (var one in playing)
            (one.Time, one.NextCall) = (0, 0);
    }

    public void Rewind(string name) => SetTime(name, 0);

    public float Length(string name) => FindClip(name)?.Length ?? 0;

    /// <summary>Seconds since the start of a clip that plays; goes on growing while it loops.</summary>
    public float Time(string name) => FindPlaying(name)?.Time ?? 0;

    public void SetTime(string name, float seconds)
    {
        if (FindPlaying(name) is { } one)
            (one.Time, one.NextCall, one.IsNew) = (seconds, CallsBefore(one.Clip, seconds), true);
    }

    /// <summary>Of one clip that plays, beside the speed of all.</summary>
    public void SetSpeed(string name, float speed)
    {
        if (FindPlaying(name) is { } one)
            one.Speed = speed;
    }

    /// <summary>Shows what plays at its present time, now.</summary>
    public void Sample() => Show(1);

    /// <summary>Shows one moment of a clip, now and without playing it.</summary>
    public void Sample(string name, float seconds)
    {
        if (FindClip(name) is not { } found)
            return;
        var others = playing.ToArray();
        playing.Clear();
        playing.Add(new(name, found, Bind(found)) { Time = seconds });
        Show(1);
        playing.Clear();
        playing.AddRange(others);
    }

    protected override void OnEnable()
    {
        if (playOnEnable)
            Play();
    }

    protected override void OnDisable()
    {
        // What is switched off in the middle of a clip is found at rest again, without what the clip would have taken away.
        if (playing.Exists(static one => one.Clip.Loops || one.Time < one.Clip.Length - Slack))
            foreach (var mix in mixes)
                mix.Rest();
        foreach (var one in playing)
            one.Bound.Finish();
        playing.Clear();
    }

    protected override void Animate()
    {
        if (playing.Count == 0 && !mixes.Exists(mix => mix.IsReturning))
            return;
        var delta = (ignoreTimeScale ? Clock.UnscaledDelta : Clock.Delta) * Speed;
        foreach (var one in playing)
        {
            // The first frame shows the first keys.
            if (!one.IsNew)
                one.Time += delta * one.Speed;
            one.IsNew = false;
            if (one.Rise > 0)
                one.Weight = MathF.Min(1, one.Weight + one.Rise * MathF.Abs(delta));
        }
        Show(MathF.Abs(delta) / PoseMix.ReturnTime);
        RunCalls();
        playing.RemoveAll(static one => !one.Clip.Loops && (one.Time >= one.Clip.Length - Slack || one.Time < 0));
    }

    void Show(float returned)
    {
        foreach (var mix in mixes)
            mix.Begin(returned);
        // A clip may switch off its own player, which ends them all.
        for (var i = 0; i < playing.Count; i++)
            playing[i].Bound.Apply(LocalTime(playing[i]), playing[i].Weight);
        if (playing.Count == 0 && !IsAwake)
            return;
        foreach (var mix in mixes)
            mix.End();
    }

    static float LocalTime(Playing one)
    {
        if (!one.Clip.Loops || one.Clip.Length <= 0)
            return one.Time < one.Clip.Length - Slack ? one.Time : one.Clip.Length;         // what it drives stays just so
        var rest = one.Time % one.Clip.Length;
        return rest < 0 ? rest + one.Clip.Length : rest;
    }

    void RunCalls()
    {
        for (var i = 0; i < playing.Count; i++)
        {
            var one = playing[i];
            var calls = one.Clip.Calls;
            while (calls.Length > 0 && one.Clip.Length > 0)
            {
                var round = one.NextCall / calls.Length;
                var next = calls[one.NextCall % calls.Length];
                if (round > 0 && !one.Clip.Loops || round * one.Clip.Length + next.Time > one.Time)
                    break;
                one.NextCall++;
                one.Bound.Call(next);
                if (i >= playing.Count || playing[i] != one)
                    break;
            }
        }
    }

    static int CallsBefore(MotionClip clip, float seconds)
    {
        if (clip.Calls.Length == 0 || clip.Length <= 0)
            return 0;
        var rounds = clip.Loops ? (int)(seconds / clip.Length) : 0;
        return rounds * clip.Calls.Length + clip.Calls.Count(call => call.Time < seconds - rounds * clip.Length);
    }

    MotionClip? FindClip(string name)
    {
        foreach (var entry in clips)
            if (entry.Name == name)
                return entry.Clip;
        return null;
    }

    Playing? FindPlaying(string name)
    {
        foreach (var one in playing)
            if (one.Name == name)
                return one;
        return null;
    }

    BoundClip Bind(MotionClip clip)
    {
        if (bound.TryGetValue(clip, out var found) && found.IsWhole)
            return found;
        return bound[clip] = new(clip, Object, target.Exists() ? target : Object, MixOf);
    }

    PoseMix MixOf(GameObject target)
    {
        foreach (var mix in mixes)
            if (mix.Target == target)
                return mix;
        var made = new PoseMix(target);
        mixes.Add(made);
        return made;
    }
}
