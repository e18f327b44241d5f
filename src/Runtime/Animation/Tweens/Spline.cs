namespace Lirra.Runtime;

/// <summary>A line through points that can be walked at an even pace.</summary>
public sealed class Spline
{
    readonly Vector3[] points;
    readonly Vector3[] samples;
    readonly float[] lengths;
    readonly int steps;

    /// <param name="stepsPerSegment">straight pieces between two points by which the length is measured</param>
    public Spline(ReadOnlySpan<Vector3> points, int stepsPerSegment = 10)
    {
        if (points.Length == 0)
            throw new ArgumentException("a spline needs a point", nameof(points));
        this.points = points.ToArray();
        steps = stepsPerSegment;
        samples = new Vector3[(points.Length - 1) * steps + 1];
        lengths = new float[samples.Length];
        for (var i = 0; i < samples.Length; i++)
        {
            samples[i] = At((float)i / Math.Max(1, samples.Length - 1));
            if (i > 0)
                lengths[i] = lengths[i - 1] + Vector3.Distance(samples[i - 1], samples[i]);
        }
    }

    public float Length => lengths[^1];

    /// <summary>The point at a share of the segments, each counting the same; 0 is the first point, 1 the last.</summary>
    public Vector3 At(float t)
    {
        if (points.Length == 1)
            return points[0];
        var along = Math.Clamp(t, 0, 1) * (points.Length - 1);
        var segment = Math.Min((int)along, points.Length - 2);
        var u = along - segment;
        var (p0, p1, p2, p3) = (Point(segment - 1), points[segment], points[segment + 1], Point(segment + 2));
        // Far points pull less than they would by their distance: the line neither turns back nor makes loops.
        var (a, b, c) = (Root(p0, p1), Root(p1, p2), Root(p2, p3));
        if (b == 0)
            return p1;
        var (m1, m2) = ((p2 - p1) / b, (p2 - p1) / b);
        if (a > 0)
            m1 += (p1 - p0) / a - (p2 - p0) / (a + b);
        if (c > 0)
            m2 += (p3 - p2) / c - (p3 - p1) / (b + c);
        (m1, m2) = (m1 * b, m2 * b);
        var (u2, u3) = (u * u, u * u * u);
        return (2 * u3 - 3 * u2 + 1) * p1 + (u3 - 2 * u2 + u) * m1 + (3 * u2 - 2 * u3) * p2 + (u3 - u2) * m2;

        static float Root(Vector3 from, Vector3 to) => MathF.Sqrt(Vector3.Distance(from, to));
    }

    /// <summary>The point at a share of the whole length.</summary>
    public Vector3 AtLength(float share)
    {
        var distance = Math.Clamp(share, 0, 1) * Length;
        var i = Array.BinarySearch(lengths, distance);
        i = i < 0 ? ~i : i;
        if (i == 0)
            return samples[0];
        var step = lengths[i] - lengths[i - 1];
        return Vector3.Lerp(samples[i - 1], samples[i], step == 0 ? 0 : (distance - lengths[i - 1]) / step);
    }

    /// <summary>The way it leads at a share of the whole length.</summary>
    public Vector3 DirectionAt(float share)
    {
        var way = AtLength(MathF.Min(1, share + 0.005f)) - AtLength(MathF.Max(0, share - 0.005f));
        return way == Vector3.Zero ? Vector3.UnitX : Vector3.Normalize(way);
    }

    // Beyond the ends the line goes on straight.
    Vector3 Point(int index)
        => index < 0 ? 2 * points[0] - points[1] : index >= points.Length ? 2 * points[^1] - points[^2] : points[index];
}
