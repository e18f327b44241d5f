namespace Lirra.Runtime;

/// <summary>
/// Goes from state to state by named values and triggers; a state plays a clip or an animation of the figure on the same object.
/// <code>
/// &lt;StateMachine&gt;
///   &lt;states name="Idle" plays="idle" loop="true" tags="calm"&gt;&lt;ways to="Walk" when="speed>0.1"/&gt;&lt;/states&gt;
///   &lt;states name="Walk" plays="walk" loop="true"&gt;&lt;ways to="Idle" when="speed&lt;0.1" after="1"/&gt;&lt;/states&gt;
///   &lt;ways to="Hit" when="onHit"/&gt;                                     from any state
/// &lt;/StateMachine&gt;
/// </code>
/// </summary>
[AnimationStage(AnimationStage.StateMachines)]
public sealed class StateMachine : Component
{
    public sealed class State
    {
        public string name = "";
        public string plays = "";
        public bool loop;

        /// <summary>Length in seconds where nothing is played.</summary>
        public float seconds = 1;

        public float speed = 1;
        public List<string> tags = [];
        public List<Way> ways = [];
    }

    /// <summary>Where to go, on what conditions; all of them must hold.</summary>
    public sealed class Way
    {
        public string to = "";

        /// <summary>"onHit; speed>0.1; mood=2; !tired".</summary>
        public string when = "";

        /// <summary>Not before so many rounds of the state.</summary>
        public float after;

        /// <summary>Only where the feet pass each other, at half and whole rounds; the next walk goes on from there.</summary>
        public bool inStep;
    }

    /// <summary>The first is the start.</summary>
    public List<State> states = [];

    public List<Way> ways = [];

    /// <summary>Of the figure: a second machine on a higher track waves while the first one walks.</summary>
    public int track;

    readonly Dictionary<string, float> values = [];
    readonly HashSet<string> triggers = [];
    readonly List<IStateBehaviour> behaviours = [];
    State? current;
    TrackEntry? entry;
    float time, before;

    /// <summary>Of its time and of what its states play.</summary>
    public float Speed { get; set; } = 1;

    /// <summary>Frames add up to a little less than half a round.</summary>
    const float Slack = 1e-3f;

    /// <summary>Name of the state, empty before the first frame.</summary>
    public string Current => current?.name ?? "";

    /// <summary>Rounds of the state played so far: 0.5 is its middle, 1 its end.</summary>
    public float NormalizedTime => current == null ? 0
        : IsLed ? entry!.Time / MathF.Max(1e-4f, entry.Duration) : time / MathF.Max(1e-4f, Length(current));

    /// <summary>The figure's own time counts where it plays the state.</summary>
    bool IsLed => entry != null && Get<ISkeletonView>() is { IsValid: true } figure && figure.State.Current(track) == entry;

    public event Action<string>? Entered, Left;

    public bool HasTag(string tag) => current?.tags.Contains(tag) == true;

    public void SetNumber(string name, float value) => values[name] = value;
    public void SetBool(string name, bool value) => SetNumber(name, value ? 1 : 0);

    /// <summary>Set until a way has used it.</summary>
    public void SetTrigger(string name) => triggers.Add(name);
    public void ResetTrigger(string name) => triggers.Remove(name);

    public bool Has(string state) => Find(state) != null;

    State? Find(string name)
    {
        foreach (var state in states)
            if (state.name == name)
                return state;
        return null;
    }

    /// <summary>Goes to a state at once.</summary>
    public void Play(string state)
        => Enter(Find(state) ?? throw new KeyNotFoundException($"{this} has no state '{state}'"));

    protected override void OnEnable()
    {
        behaviours.Clear();
        Object.GetAllBelow(behaviours, inactive: true);
        behaviours.RemoveAll(behaviour => behaviour is Component component && component.Object != Object);
        current = null;
    }

    protected override void Animate()
    {
        if (states.Count == 0)
            return;
        if (current == null)
        {
            foreach (var behaviour in behaviours)
                if (behaviour.State == "")
                    behaviour.OnEnter(this);
            Enter(states[0]);
        }
        else
        {
            time += Clock.Delta * Speed * current.speed;
            Pace(current);
        }
        foreach (var behaviour in behaviours)
            if (behaviour.State == current!.name)
                behaviour.OnUpdate(this);
        if (Next(current!.ways) is { } way || (way = Next(ways)) != null && way.to != current.name)
            Follow(way);
        before = NormalizedTime;
    }

    void Follow(Way way)
    {
        // Half a round later the other foot is ahead: what walks on begins there.
        var share = way.inStep ? NormalizedTime * 2 % 2 / 2 : 0;
        Play(way.to);
        if (share > 0 && IsLed && entry!.Animation.IsRound)
            entry.Time = share * entry.Duration;
    }

    void Pace(State state)
    {
        if (IsLed)
            entry!.TimeScale = Speed * state.speed;
        else if (state.plays != "" && Get<ClipPlayer>() is { } player)
            player.SetSpeed(state.plays, Speed * state.speed);
    }

    protected override void OnDisable()
    {
        Leave();
        foreach (var behaviour in behaviours)
            if (behaviour.State == "")
                behaviour.OnLeave(this);
    }

    void Enter(State state)
    {
        Leave();
        (current, time, entry, before) = (state, 0, null, 0);
        if (Get<ISkeletonView>() is { IsValid: true } figure && (figure.Skeleton.Data.FindAnimation(state.plays) != null || state.plays == "" && track > 0))
            if (state.plays == "")
                figure.State.Clear(track);
            else
                entry = figure.State.Set(track, state.plays, state.loop);
        else if (state.plays != "")
            Get<ClipPlayer>()?.Play(state.plays);
        Pace(state);
        Entered?.Invoke(state.name);
        foreach (var behaviour in behaviours)
            if (behaviour.State == state.name)
                behaviour.OnEnter(this);
    }

    void Leave()
    {
        if (current is not { } left)
            return;
        current = null;
        Left?.Invoke(left.name);
        foreach (var behaviour in behaviours)
            if (behaviour.State == left.name)
                behaviour.OnLeave(this);
    }

    float Length(State state)
    {
        if (state.plays == "")
            return state.seconds;
        return Get<ISkeletonView>() is { IsValid: true } figure && figure.Skeleton.Data.FindAnimation(state.plays) is { } animation
            ? animation.Duration : Get<ClipPlayer>()?.Length(state.plays) ?? state.seconds;
    }

    Way? Next(List<Way> ways)
    {
        foreach (var way in ways)
            if (NormalizedTime >= way.after && (!way.inStep || (int)(NormalizedTime * 2 + Slack) > (int)(before * 2 + Slack)) && Holds(way.when))
            {
                foreach (var condition in way.when.Split(';', StringSplitOptions.TrimEntries))
                    triggers.Remove(condition);
                return way;
            }
        return null;
    }

    bool Holds(ReadOnlySpan<char> conditions)
    {
        foreach (var range in conditions.Split(';'))
        {
            var condition = conditions[range].Trim();
            if (condition.Length == 0)
                continue;
            var mark = condition.IndexOfAny('<', '>', '=');
            if (mark > 0)
            {
                var value = values.GetAlternateLookup<ReadOnlySpan<char>>().TryGetValue(condition[..mark].TrimEnd(), out var found) ? found : 0;
                var other = float.Parse(condition[(mark + 1)..], System.Globalization.CultureInfo.InvariantCulture);
                if (condition[mark] switch { '<' => value >= other, '>' => value <= other, _ => value != other })
                    return false;
            }
            else if (condition[0] == '!' ? IsSet(condition[1..]) : !IsSet(condition))
                return false;
        }
        return true;
    }

    bool IsSet(ReadOnlySpan<char> name) => triggers.GetAlternateLookup<ReadOnlySpan<char>>().Contains(name)
        || values.GetAlternateLookup<ReadOnlySpan<char>>().TryGetValue(name, out var value) && value != 0;
}

/// <summary>A component beside a <see cref="StateMachine"/> that hears of one of its states, or of the whole machine.</summary>
public interface IStateBehaviour
{
    /// <summary>Name of the state; empty: the machine itself.</summary>
    string State { get; }

    void OnEnter(StateMachine machine) { }
    void OnUpdate(StateMachine machine) { }
    void OnLeave(StateMachine machine) { }
}
