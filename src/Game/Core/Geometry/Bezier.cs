namespace Lirra.Game;

/// <summary>Curves with one control point.</summary>
public static class Bezier
{
    public static float Curve(float from, float control, float to, float t) => (1 - t) * (1 - t) * from + 2 * (1 - t) * t * control + t * t * to;

    public static Vector3 Curve(Vector3 from, Vector3 control, Vector3 to, float t) => (1 - t) * (1 - t) * from + 2 * (1 - t) * t * control + t * t * to;

    /// <summary>The control point with which the curve bulges as far from the straight line as the given point lies.</summary>
    public static Vector3 Control(Vector3 from, Vector3 to, Vector3 curve)
    {
        var way = Vector3.Normalize(to - from);
        var foot = from + way * Vector3.Dot(way, curve - from);
        return foot + 2 * (curve - foot);
    }
}
