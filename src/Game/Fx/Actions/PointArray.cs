namespace Lirra.Game.CC;

/// <summary>The points that a spline goes through.</summary>
public sealed class PointArray
{
    readonly List<Vector3> _controlPoints = [];

    public static PointArray FromPoints(IEnumerable<Vector3> points)
    {
        var array = new PointArray();
        array._controlPoints.AddRange(points);
        return array;
    }

    public int Count => _controlPoints.Count;

    public PointArray Clone() => FromPoints(_controlPoints);

    /// <summary>A copy in the other order.</summary>
    public PointArray Reverse() => FromPoints(Enumerable.Reverse(_controlPoints));

    /// <summary>Beyond the ends the end points stand in.</summary>
    public Vector3 GetControlPointAtIndex(int idx) => _controlPoints[Math.Clamp(idx, 0, Count - 1)];

    public void InsertControlPoint(Vector3 controlPoint, int idx) => _controlPoints.Insert(idx, controlPoint);
    public void ReplaceControlPoint(Vector3 controlPoint, int idx) => _controlPoints[idx] = controlPoint;
    public void RemoveControlPointAtIndex(int idx) => _controlPoints.RemoveAt(idx);
}
