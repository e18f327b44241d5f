namespace Lirra.Game;

/// <summary>Puts its object somewhere on a way, such as a platform on its rope, and turns it along if asked.</summary>
public sealed class NavLineController : Component
{
    /// <summary>Whether <see cref="path"/> counts waypoints or world units.</summary>
    public enum PathMode { Waypoint = 0, Distance = 1 }

    [Flags]
    public enum Axis { Off = 0, X = 1, Y = 2, Z = 4 }

    public sealed class WaypointchangedEvent : News<int>;

    /// <summary>Degrees a second.</summary>
    const float TurnSpeed = 300;

    public NavLinePath? navLinePath;
    public bool followDirection;

    /// <summary>Angles that stay as they are.</summary>
    public Axis axisesLocked;

    [NotAuthored] public readonly WaypointchangedEvent waypointChanged = new();

    PathMode _pathMode;
    float _path;
    int _currentEdge;
    Vector3 _lastPosition;

    [Authored]
    public PathMode pathMode
    {
        get => _pathMode;
        set
        {
            if (_pathMode == value)
                return;
            _pathMode = value;
            UpdatePosition();
            UpdateRotation();
        }
    }

    [Authored]
    public float path
    {
        get => _path;
        set
        {
            if (_path == value)
                return;
            _path = value;
            UpdatePosition();
            if (followDirection)
                UpdateRotation();
        }
    }

    public float MinPos => 0;
    public float MaxPos => !navLinePath.Exists() ? 0 : pathMode == PathMode.Distance ? navLinePath.PathLength : navLinePath.MaxPos;

    public Vector3 EvaluatePosition(float value) => navLinePath!.EvaluatePosition(ToWaypoint(value));
    public float GetCurrentWaypoint() => ToWaypoint(path);
    public float GetCurrentDistance() => pathMode == PathMode.Distance ? path : navLinePath!.GetPathDistanceFromPosition(path);

    float ToWaypoint(float value) => pathMode == PathMode.Distance && navLinePath.Exists() ? navLinePath.GetPathPositionFromDistance(value) : value;

    protected override void OnStart() => UpdatePosition();

    void UpdatePosition()
    {
        if (Object == null || !Enabled || !navLinePath.Exists() || navLinePath.waypoints.Count < 2)
            return;
        _lastPosition = Object.Position;
        var place = GetCurrentWaypoint();
        Object.Position = navLinePath.EvaluatePosition(place);
        navLinePath.GetBoundingIndices(place, out var edge, out _);
        if (edge == _currentEdge)
            return;
        _currentEdge = edge;
        waypointChanged.Invoke(edge);
    }

    void UpdateRotation()
    {
        if (Object == null || !Enabled || !navLinePath.Exists() || axisesLocked.HasFlag(Axis.Z))
            return;
        var way = Object.Position - _lastPosition;
        if (way.LengthSquared() < 1e-10f)
            return;
        var most = TurnSpeed * Clock.Delta;
        Object.Angle += Math.Clamp(Angles.Difference(Object.Angle, MathF.Atan2(way.Y, way.X) * 180 / MathF.PI), -most, most);
    }
}
