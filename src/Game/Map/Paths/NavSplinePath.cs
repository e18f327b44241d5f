namespace Lirra.Game;

/// <summary>A smooth flight through bare points.</summary>
public sealed class NavSplinePath : NavPath
{
    public List<Waypoint> waypoints = [];

    /// <summary>Straight pieces from one point to the next.</summary>
    public int stepsPerCurve = 3;

    public float tension;

    List<Vector3>? _spline;

    public sealed class Waypoint
    {
        /// <summary>In the path's own frame.</summary>
        public Vector3 position;
    }

    protected override int PointCount => waypoints.Count;

    public void ResampleSpline() => _spline = SplineHelpers.GenerateSpline([.. waypoints.Select(waypoint => waypoint.position)], stepsPerCurve, tension);

    /// <summary>Points that were added or moved are not seen before.</summary>
    public void InvalidateSpline() => _spline = null;

    public override Vector3 EvaluatePosition(float pos)
    {
        if (_spline == null)
            ResampleSpline();
        if (_spline!.Count == 0)
            return Object.Position;
        var step = NormalizePos(pos) * stepsPerCurve;
        Bounds(step, out var a, out var b);
        return Object.ToWorldPoint(a == b ? _spline[a] : Vector3.Lerp(_spline[a], _spline[b], step - a));
    }
}
