/*
 * Computes smooth curves from points without keeping state: Bezier3 gives one place on a single
 * cubic piece, GenerateSpline a list of places along a whole line.
 */
namespace Lirra.Game;

public static class SplineHelpers
{
    public static Vector3 Bezier3(float t, Vector3 p0, Vector3 p1, Vector3 p2, Vector3 p3)
    {
        t = Math.Clamp(t, 0, 1);
        var u = 1 - t;
        return u * u * u * p0 + 3 * u * u * t * p1 + 3 * u * t * t * p2 + t * t * t * p3;
    }

    /// <summary>A smooth line through the points; empty for fewer than two.</summary>
    /// <param name="tension">0 makes straight lines, higher values wider bends</param>
    public static List<Vector3> GenerateSpline(IReadOnlyList<Vector3> points, int stepsPerCurve, float tension)
    {
        var line = new List<Vector3>();
        var s = tension / 2;
        for (var i = 0; i < points.Count - 1; i++)
        {
            var isLast = i == points.Count - 2;
            // At both ends the end point itself stands in for the missing neighbour.
            var (p0, p1, p2, p3) = (points[Math.Max(i - 1, 0)], points[i], points[i + 1], points[isLast ? i + 1 : i + 2]);
            // Each stretch leaves its end to the next one's start, and the last adds its own: 4
            // points at 3 steps give 3 + 3 + 4 = 10.
            for (var k = 0; k < stepsPerCurve + (isLast ? 1 : 0); k++)
            {
                var t = k / (float)stepsPerCurve;
                var (t2, t3) = (t * t, t * t * t);
                // With s = 0 just p1 and p2 count, unevenly spaced: t = 1/3 lies 7/27 of the way.
                line.Add((-s * t3 + 2 * s * t2 - s * t) * p0 + ((2 - s) * t3 + (s - 3) * t2 + 1) * p1
                    + ((s - 2) * t3 + (3 - 2 * s) * t2 + s * t) * p2 + (s * t3 - s * t2) * p3);
            }
        }
        return line;
    }
}
