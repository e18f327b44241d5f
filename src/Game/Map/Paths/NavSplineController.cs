namespace Lirra.Game;

/// <summary>Puts its object on a flight path and turns it along the way.</summary>
public sealed class NavSplineController : Component
{
    /// <summary>Whether <see cref="path"/> counts waypoints or world units.</summary>
    public enum PathMode { Waypoint = 0, Distance = 1 }

    public NavSplinePath? navSplinePath;
    public bool followDirection;
    public float turnSpeed = 1;

    /// <summary>Degrees from the object's top to its front.</summary>
    public float angleOffset;

    PathMode _pathMode;
    float _path;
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

    /// <summary>How far along the path the object is.</summary>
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
    public float MaxPos => !navSplinePath.Exists() ? 0 : pathMode == PathMode.Distance ? navSplinePath.PathLength : navSplinePath.MaxPos;

    public Vector3 EvaluatePosition(float pos) => navSplinePath!.EvaluatePosition(pos);

    void UpdatePosition()
    {
        if (!Enabled || !navSplinePath.Exists() || navSplinePath.waypoints.Count < 2)
            return;
        _lastPosition = Object.Position;
        Object.Position = EvaluatePosition(pathMode == PathMode.Distance ? navSplinePath.GetPathPositionFromDistance(path) : path);
    }

    void UpdateRotation()
    {
        var way = Object.Position - _lastPosition;
        if (!Enabled || !navSplinePath.Exists() || way.LengthSquared() < 1e-10f)
            return;
        var angle = MathF.Atan2(-way.X, way.Y) * 180 / MathF.PI + angleOffset;
        Object.LocalRotation = Quaternion.Slerp(Object.LocalRotation, Angles.ToRotation(new(0, 0, angle)), Math.Clamp(Clock.Delta * turnSpeed, 0, 1));
    }
}
