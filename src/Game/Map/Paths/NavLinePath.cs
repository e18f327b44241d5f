namespace Lirra.Game;

/// <summary>A way to walk on. Each point says how the stretch behind it is gone, on what ground, and whether one may pass.</summary>
public sealed class NavLinePath : NavPath
{
    public sealed class WayEventCallback : News<string>;

    public sealed class Waypoint
    {
        /// <summary>In the path's own frame.</summary>
        public Vector3 position;

        /// <summary>The line leaves towards position + tangent and arrives from position − tangent. Not written: smoothly from neighbour to neighbour.</summary>
        public Vector3? tangent;

        /// <summary>Name of the animation element that goes the stretch from here; not written: as before.</summary>
        public string? traverseType;

        /// <summary>For footsteps; not written: as before.</summary>
        public string? groundType;

        /// <summary>False holds who walks here.</summary>
        public bool semaphore = true;
    }

    /// <summary>A spot that tells its name to whoever listens, once each time that somebody comes by.</summary>
    public sealed class WayEvent
    {
        public string name = "";
        public float waypoint;

        /// <summary>How far to both sides it reaches, in waypoints.</summary>
        public float space;

        public bool Holds(float position) => position >= waypoint - space && position < waypoint + space;
    }

    public List<Waypoint> waypoints = [];
    public List<WayEvent> wayEvents = [];

    readonly WayEventCallback _eventListeners = new();
    float _lastWaypoint = -1;
    int settled;

    protected override int PointCount => waypoints.Count;

    public void AddListener(Action<string> listener) => _eventListeners.Add(listener);
    public void RemoveListener(Action<string> listener) => _eventListeners.Remove(listener);

    /// <returns>the position within the path, with the waypoints around it</returns>
    public float GetBoundingIndices(float pos, out int indexA, out int indexB)
    {
        var p = NormalizePos(pos);
        Bounds(p, out indexA, out indexB);
        return p;
    }

    public override Vector3 EvaluatePosition(float pos)
    {
        if (waypoints.Count == 0)
            return Object.Position;
        var p = GetBoundingIndices(pos, out var a, out var b);
        Settle();
        var (from, to) = (waypoints[a], waypoints[b]);
        return Object.ToWorldPoint(a == b ? from.position
            : SplineHelpers.Bezier3(p - a, from.position, from.position + from.tangent!.Value, to.position - to.tangent!.Value, to.position));
    }

    public string GetTraversType(float waypoint) => At(waypoint)?.traverseType ?? "";

    /// <summary>Empty beyond the path.</summary>
    public string GetGroundType(float waypoint) => waypoint >= 0 && waypoint < waypoints.Count ? At(waypoint)?.groundType ?? "" : "";

    public void SetSemaphore(int waypoint, bool pass) => waypoints[waypoint].semaphore = pass;
    public bool GetSemaphore(int waypoint) => waypoints[waypoint].semaphore;

    /// <summary>Whoever walks tells where.</summary>
    public void UpdateEvents(float waypoint)
    {
        foreach (var one in wayEvents)
            if (one.Holds(waypoint) && !one.Holds(_lastWaypoint))
                _eventListeners.Invoke(one.name);
        _lastWaypoint = waypoint;
    }

    Waypoint? At(float waypoint)
    {
        Settle();
        return waypoints.Count == 0 ? null : waypoints[Math.Clamp((int)MathF.Floor(waypoint), 0, waypoints.Count - 1)];
    }

    /// <summary>Fills in what was not written.</summary>
    void Settle()
    {
        if (settled == waypoints.Count)
            return;
        settled = waypoints.Count;
        for (var i = 0; i < waypoints.Count; i++)
        {
            var point = waypoints[i];
            point.traverseType ??= i > 0 ? waypoints[i - 1].traverseType : "";
            point.groundType ??= i > 0 ? waypoints[i - 1].groundType : "";
            point.tangent ??= Smooth(waypoints[Math.Max(i - 1, 0)].position, point.position, waypoints[Math.Min(i + 1, waypoints.Count - 1)].position);
        }
    }

    static Vector3 Smooth(Vector3 before, Vector3 at, Vector3 after)
    {
        var along = after - before;
        var (back, ahead) = (Vector3.Distance(before, at), Vector3.Distance(at, after));
        var reach = back == 0 ? ahead : ahead == 0 ? back : MathF.Min(back, ahead);
        return along == Vector3.Zero ? along : Vector3.Normalize(along) * (reach / 3);
    }
}
