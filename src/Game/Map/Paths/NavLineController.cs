/*
 * Ties the base controller to a NavLinePath. Setting path or pathMode in the base places the
 * object and calls OnMoved, which reports a change of edge; Turn then swings the angle towards the
 * step just made.
 */
namespace Lirra.Game;

/// <summary>Moves its object along a way of the map, such as a platform on its rope.</summary>
public sealed class NavLineController : NavPathController
{
    [Flags]
    public enum Axis { Off = 0, X = 1, Y = 2, Z = 4 }

    public sealed class WaypointchangedEvent : News<int>;

    /// <summary>Degrees a second.</summary>
    const float TurnSpeed = 300;

    public NavLinePath? navLinePath;

    /// <summary>Angles that stay as they are.</summary>
    public Axis axisesLocked;

    [NotAuthored] public readonly WaypointchangedEvent waypointChanged = new();

    int _currentEdge;

    protected override NavPath? Way => navLinePath;

    public Vector3 EvaluatePosition(float value) => navLinePath!.EvaluatePosition(ToWaypoint(value));
    public float GetCurrentWaypoint() => ToWaypoint(path);
    public float GetCurrentDistance() => pathMode == PathMode.Distance ? path : navLinePath!.GetPathDistanceFromPosition(path);

    /// <summary>
    /// The path setter skips an unchanged value, so an object left at 0 gets its place from this
    /// call.
    /// </summary>
    protected override void OnStart() => UpdatePosition();

    protected override void OnMoved(float waypoint)
    {
        navLinePath!.GetBoundingIndices(waypoint, out var edge, out _);
        // Position 2.4 has edge 2, told once until the edge changes. The field starts at 0, so a
        // first placement on edge 0 is silent.
        if (edge == _currentEdge)
            return;
        _currentEdge = edge;
        waypointChanged.Invoke(edge);
    }

    protected override void Turn(Vector3 way)
    {
        if (axisesLocked.HasFlag(Axis.Z))
            return;
        // A frame of 0.02 s allows 6 degrees either way.
        var most = TurnSpeed * Clock.Delta;
        Object.Angle += Math.Clamp(Angles.Difference(Object.Angle, Angles.Of(way.X, way.Y)), -most, most);
    }
}
