namespace Lirra.Game;

/// <summary>
/// Walks a figure along a way. Each stretch of the way names the element of animation that goes it, and the animation says how
/// fast: she makes one whole step after the other, so that her feet stay where they stand and she arrives with the last one.
/// </summary>
public sealed partial class CharacterNavigation : Component
{
    /// <summary>Where she looks when she stands: a drawn figure looks right or left, so she stays as she came.</summary>
    public enum TurnType { None = 0, Camera = 1, BackToCenter = 2 }

    /// <summary>How a stretch of the way is gone.</summary>
    public sealed class AnimationElement
    {
        /// <summary>The way's traverse type, and the tag of the state in which she goes.</summary>
        public string name = "";

        public string stateTrigger = "";

        /// <summary>True as long as she goes on so; empty for a single movement, such as a leap.</summary>
        public string stateBool = "";

        /// <summary>A single movement leads straight to the stretch's end, not along the way.</summary>
        public bool rootMotion;

        /// <summary>In which part of a single movement she comes forward.</summary>
        [MinMax(0, 1)] public Vector2 rangeOfCorrection = new(0, 1);

        public bool IsLoop => stateBool != "";
    }

    public sealed class WaypointChangedEvent : News<int>;

    /// <summary>The ground is seen from above, she from her side: a step up the map covers less of it.</summary>
    const float Foreshortening = 0.6f;

    /// <summary>Share of a step that may lead back before she turns round.</summary>
    const float Back = 0.2f;

    const float Near = 1e-3f;

    public TurnType turnType;

    /// <summary>Trigger of the hop by which she turns round where she stands.</summary>
    public string turn = "turn";

    public AnimationElement[] animationElements = [];
    public NavLineAgent navLineAgent = null!;
    public SkeletonView figure = null!;

    /// <summary>Set by the holder.</summary>
    [NotAuthored] public Camera? mainCamera;

    /// <summary>Tells the nearest waypoint at each border between two stretches, and where she stops.</summary>
    [NotAuthored] public readonly WaypointChangedEvent onWaypointChanged = new();

    readonly List<StateMachine> machines = [];
    AnimationElement? _element;
    Routine? walk;
    TrackEntry? entry;
    float from, to;
    bool isAnnounced;
    float? stop;
    int steps;

    public bool IsMoving => walk is { HasEnded: false };

    NavLinePath? Path => navLineAgent.navLinePath.OrNone();

    public float GetWaypoint() => navLineAgent.waypoint;
    public int GetWaypointsNumber() => navLineAgent.GetWaypointsNumber();
    public string GetGroundType() => Path?.GetGroundType(navLineAgent.waypoint) ?? "";

    /// <summary>Whether she is at a place of the way, counted in waypoints. Put there, she stands a little beside it: the path rounds.</summary>
    public bool IsInTarget(float waypoint)
        => Path is { } path && MathF.Abs(path.GetPathDistanceFromPosition(waypoint) - navLineAgent.GetCurrentDistance()) <= navLineAgent.stoppingDistance + 10 * Near;

    public AnimationElement? GetAnimationElement(string name) => Array.Find(animationElements, element => element.name == name);

    protected override void OnCreate() => Object.GetAllBelow(machines, inactive: true);

    /// <summary>Takes over the states and ways of another object's machines, track by track.</summary>
    public void TakeStates(GameObject from)
    {
        foreach (var other in from.GetAllBelow<StateMachine>(inactive: true))
            if (machines.Find(machine => machine.track == other.track) is { } own)
                (own.states, own.ways) = (other.states, other.ways);
    }

    protected override void OnEnable()
    {
        (navLineAgent.updatePosition, navLineAgent.updateRotation) = (false, false);
        figure.Skeleton.IsLed = true;
        figure.Skeleton.Land();
    }

    protected override void OnStart()
    {
        foreach (var machine in machines)
            machine.Speed = navLineAgent.speed;
    }

    protected override void Step()
    {
        if (!IsMoving)
            Stand();
    }

    /// <summary>She stays at her place of the way, also where something carries that away.</summary>
    void Stand()
    {
        var before = Object.Position;
        navLineAgent.UpdatePosition();
        if (Object.Position != before)
            figure.Skeleton.Land();
    }

    /// <summary>Puts her there at once.</summary>
    public void SpawnTo(float waypoint)
    {
        StopMoving();
        navLineAgent.waypoint = waypoint;
        navLineAgent.SetDestination(waypoint);
        figure.Skeleton.Land();
    }

    /// <summary>Walks there; who walks already goes on to the new place with the next step.</summary>
    public void MoveTo(float waypoint)
    {
        navLineAgent.SetDestination(waypoint);
        if (!IsMoving)
            walk = StartRoutine(MovingRoutine());
    }

    public void StopMoving()
    {
        if (!IsMoving)
            return;
        walk!.Stop();
        Leave();
        foreach (var machine in machines)
            if (machine.IsActiveAndEnabled)
                machine.Play(machine.states[0].name);
    }

    void Leave()
    {
        if (_element != null)
            SetTraverseAnimationValue(_element, false);
        _element = null;
    }

    public void SetTraverseAnimationValue(AnimationElement element, bool on)
    {
        if (on && element.stateTrigger != "")
            SetTrigger(element.stateTrigger);
        if (element.stateBool != "")
            foreach (var machine in machines)
                machine.SetBool(element.stateBool, on);
    }

    void SetTrigger(string name)
    {
        foreach (var machine in machines)
            machine.SetTrigger(name);
    }

    bool HasTag(string tag)
    {
        foreach (var machine in machines)
            if (machine.HasTag(tag))
                return true;
        return false;
    }

    IEnumerator MovingRoutine()
    {
        var isStepping = false;
        if (IsBehind(navLineAgent.IsMovingForward))
            yield return TurnRoutine();
        while (true)
        {
            if (isStepping && figure.State.Current(0) == entry && figure.Skeleton.Steps == steps)
                Advance();
            else
            {
                if (isStepping)
                    Arrive();
                isStepping = false;
                if (MathF.Abs(navLineAgent.GetTargetDistance() - navLineAgent.currentDistance) <= navLineAgent.stoppingDistance + Near)
                    break;
                if (Stretch(navLineAgent.waypoint, out var end) is not { } element)
                {
                    Leave();
                    Stand();
                    yield return null;
                    continue;
                }
                if (_element != element)
                {
                    Leave();
                    SetTraverseAnimationValue(_element = element, true);
                }
                if (!element.IsLoop)
                {
                    yield return LeapRoutine(element, end);
                    _element = null;
                    continue;
                }
                if (isStepping = HasTag(element.name))
                {
                    BeginStep(end);
                    Go(from + (to - from) * figure.Skeleton.StepShare);
                }
            }
            yield return null;
        }
        Leave();
        onWaypointChanged.Invoke((int)MathF.Round(navLineAgent.waypoint));
    }

    /// <summary>The next stretch that is gone in one way, or none where she has to wait.</summary>
    /// <param name="end">where it ends or she stops, in waypoints</param>
    AnimationElement? Stretch(float waypoint, out float end)
    {
        end = waypoint;
        var (path, isForward, target) = (Path, navLineAgent.destination > waypoint, navLineAgent.destination);
        var (way, here) = (isForward ? 1 : -1, (int)MathF.Round(waypoint));
        if (path == null || MathF.Abs(waypoint - here) < 0.01f && !path.GetSemaphore(here))
            return null;
        var edge = isForward ? (int)MathF.Floor(waypoint + 0.001f) : (int)MathF.Ceiling(waypoint - 0.001f) - 1;
        var type = path.GetTraversType(edge);
        if (type == "" || GetAnimationElement(type) is not { } element)
            return null;
        do
        {
            end = isForward ? edge + 1 : edge;
            edge += way;
        }
        while (element.IsLoop && (target - end) * way > 0 && path.GetTraversType(edge) == type && path.GetSemaphore((int)end));
        if ((target - end) * way < 0)
            end = target;
        return element;
    }

    /// <summary>Whole steps, all of one length, lead to the end of the stretch; this is the next of them.</summary>
    void BeginStep(float end)
    {
        var path = Path!;
        from = navLineAgent.currentDistance;
        var goal = path.GetPathDistanceFromPosition(end);
        var (left, way) = (MathF.Abs(goal - from), MathF.Sign(goal - from));
        var drawn = figure.Skeleton.StepLength * MathF.Abs(figure.Object.WorldScale.X);
        var here = path.EvaluatePosition(navLineAgent.waypoint);
        var ahead = At(from + way * MathF.Min(drawn, left)) - here;
        var length = ahead.Length();
        var look = length > 0 ? drawn / new Vector2(ahead.X / length, ahead.Y / length / Foreshortening).Length() : drawn;
        var count = MathF.Max(1, MathF.Round(left / MathF.Max(look, Near)));
        (to, stop) = count == 1 ? (goal, (float?)end) : (from + way * left / count, null);
        var there = At(to);
        if (IsBack(there - here))
            figure.FlipX = !figure.FlipX;
        (entry, steps, isAnnounced) = (figure.State.Current(0), figure.Skeleton.Steps, false);
        figure.Skeleton.Step(new(here.X, here.Y), new(there.X, there.Y));
    }

    /// <summary>In the last step in this way: the machine leaves it, or goes over to the next, where the feet pass each other again.</summary>
    void Announce(float end)
    {
        Leave();
        if (end != navLineAgent.destination && Stretch(end, out _) is { IsLoop: true } next)
            SetTraverseAnimationValue(_element = next, true);
    }

    Vector3 At(float distance) => Path!.EvaluatePosition(Path.GetPathPositionFromDistance(distance));

    bool IsBack(Vector3 way) => way.X * (figure.FlipX ? -1 : 1) < -Back * way.Length();

    bool IsBehind(bool isForward)
    {
        if (Path == null || IsInTarget(navLineAgent.destination))
            return false;
        var here = navLineAgent.GetCurrentDistance();
        return IsBack(At(here + (isForward ? 0.2f : -0.2f)) - At(here));
    }

    void Advance()
    {
        if (!isAnnounced && stop is { } end)
            Announce(end);
        isAnnounced = true;
        Go(from + (to - from) * figure.Skeleton.StepShare);
    }

    void Arrive()
    {
        Go(to);
        // Tables between distance and place round a little; she stands exactly at the point.
        if (stop is { } place)
            navLineAgent.waypoint = place;
    }

    void Go(float distance)
    {
        var before = navLineAgent.waypoint;
        navLineAgent.currentDistance = distance;
        var now = navLineAgent.waypoint;
        if (MathF.Floor(before + Near) != MathF.Floor(now + Near))
            onWaypointChanged.Invoke((int)MathF.Round(now));
    }

    /// <summary>A single movement, made as long as its stretch.</summary>
    IEnumerator LeapRoutine(AnimationElement element, float end)
    {
        var path = Path!;
        path.InvalidateDistanceCache();                 // what carries the way may have moved it
        navLineAgent.UpdateDestination();
        yield return Until(element.stateTrigger != "" ? element.stateTrigger : element.name);
        var (start, goal) = (navLineAgent.currentDistance, path.GetPathDistanceFromPosition(end));
        var (first, last) = (Object.Position, path.EvaluatePosition(end));
        var whole = figure.Skeleton.WayAhead.X + figure.Skeleton.Way.X;
        for (var way = 0f; HasTag(element.name);)
        {
            var time = figure.State.Current(0) is { } one ? one.AnimationTime / MathF.Max(Near, one.Duration) : 1;
            if (time >= element.rangeOfCorrection.X && time <= element.rangeOfCorrection.Y)
                way += figure.Skeleton.Way.X;
            var share = whole > 0 ? Math.Clamp(way / whole, 0, 1) : time;
            if (element.rootMotion)
                Object.Position = Vector3.Lerp(first, last with { Z = last.Y }, share);
            else
                navLineAgent.currentDistance = start + (goal - start) * share;
            yield return null;
        }
        navLineAgent.currentDistance = goal;
        onWaypointChanged.Invoke((int)MathF.Round(navLineAgent.waypoint));
    }

    IEnumerator TurnRoutine()
    {
        SetTrigger(turn);
        yield return Until("Turn");
        var (turned, isOver) = (0f, false);
        while (HasTag("Turn"))
        {
            turned += MathF.Abs(figure.Skeleton.Way.Z);
            if (turned >= 90 && !isOver)
            {
                isOver = true;
                figure.FlipX = !figure.FlipX;
            }
            yield return null;
        }
        if (!isOver)
            figure.FlipX = !figure.FlipX;
    }
}
