/*
 * Turns one number, path, into a place on whatever way the subclass supplies. The setters store
 * the value, then UpdatePosition converts it to waypoints, moves the object and calls OnMoved.
 * UpdateRotation comes after, since it compares the new place with the one UpdatePosition saved,
 * and passes the difference to Turn.
 */
namespace Lirra.Game;

/// <summary>Puts its object somewhere on a path, and turns it along if asked.</summary>
public abstract class NavPathController : Component
{
    /// <summary>Whether <see cref="path"/> counts waypoints or world units.</summary>
    public enum PathMode { Waypoint = 0, Distance = 1 }

    public bool followDirection;

    PathMode _pathMode;
    float _path;
    Vector3 _lastPosition;

    protected abstract NavPath? Way { get; }

    [Authored]
    public PathMode pathMode
    {
        get => _pathMode;
        set
        {
            if (_pathMode == value)
                return;
            // The number is kept, not converted: 3 stops meaning waypoint 3 and means 3 world
            // units.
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
    public float MaxPos => !Way.Exists() ? 0 : pathMode == PathMode.Distance ? Way.PathLength : Way.MaxPos;

    protected float ToWaypoint(float value) => pathMode == PathMode.Distance && Way.Exists() ? Way.GetPathPositionFromDistance(value) : value;

    protected void UpdatePosition()
    {
        // A way with fewer than two points moves nothing. A value set while disabled stays stored
        // without placing the object.
        if (Object == null || !Enabled || !Way.Exists() || Way.MaxPos == 0)
            return;
        _lastPosition = Object.Position;
        var place = ToWaypoint(path);
        Object.Position = Way.EvaluatePosition(place);
        OnMoved(place);
    }

    protected virtual void OnMoved(float waypoint) { }

    void UpdateRotation()
    {
        if (Object == null || !Enabled || !Way.Exists())
            return;
        var way = Object.Position - _lastPosition;
        // Squared length: a step under 0.00001 units gives no usable direction, so the angle
        // stays.
        if (way.LengthSquared() >= 1e-10f)
            Turn(way);
    }

    protected abstract void Turn(Vector3 way);
}
