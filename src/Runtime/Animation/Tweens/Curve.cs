/*
 * Evaluates a piecewise cubic Hermite curve whose slopes are computed once, in the constructor.
 * Parse turns text into points and goes through that same constructor, so its order check covers
 * parsed curves too. Evaluate then only reads the two arrays, which run in parallel: slopes[i]
 * belongs to points[i].
 */
using System.Globalization;

namespace Lirra.Runtime;

/// <summary>A smooth line through authored points, written "0,0 .3,.12 1,1": it never rises above or falls below its points.</summary>
public sealed class Curve
{
    public static readonly Curve Linear = new((0, 0), (1, 1));

    readonly (float Time, float Value)[] points;
    readonly float[] slopes;

    public Curve(params (float Time, float Value)[] points)
    {
        if (points.Length == 0)
            throw new ArgumentException("a curve needs a point", nameof(points));
        for (var i = 1; i < points.Length; i++)
            if (points[i].Time <= points[i - 1].Time)
                throw new ArgumentException($"a curve's points go from left to right, but {points[i].Time} follows {points[i - 1].Time}", nameof(points));
        // Kept without a copy, so a caller must not change the array afterwards: the slopes would
        // no longer match.
        this.points = points;
        slopes = Slopes(points);
    }

    public static Curve Parse(string text)
    {
        var points = text.Split(' ', StringSplitOptions.RemoveEmptyEntries).Select(point => point.Split(',')).ToArray();
        if (points.Length == 0 || Array.Exists(points, point => point.Length != 2))
            throw new FormatException($"'{text}' is not a curve: write time,value pairs with blanks between");
        return new([.. points.Select(point => (float.Parse(point[0], CultureInfo.InvariantCulture), float.Parse(point[1], CultureInfo.InvariantCulture)))]);
    }

    public float Evaluate(float time)
    {
        if (time <= points[0].Time)
            return points[0].Value;
        for (var i = 1; i < points.Length; i++)
            if (time < points[i].Time)
            {
                var ((x0, y0), (x1, y1)) = (points[i - 1], points[i]);
                var width = x1 - x0;
                var t = (time - x0) / width;
                var (t2, t3) = (t * t, t * t * t);
                // Slopes are per unit of time, so width scales them to the stretch's own 0..1
                // range.
                return (2 * t3 - 3 * t2 + 1) * y0 + (t3 - 2 * t2 + t) * width * slopes[i - 1] + (3 * t2 - 2 * t3) * y1 + (t3 - t2) * width * slopes[i];
            }
        return points[^1].Value;
    }

    /// <summary>Slopes at the points, limited so that no stretch overshoots.</summary>
    static float[] Slopes((float Time, float Value)[] points)
    {
        var slopes = new float[points.Length];
        if (points.Length == 1)
            return slopes;
        float Between(int i) => (points[i + 1].Value - points[i].Value) / (points[i + 1].Time - points[i].Time);
        slopes[0] = Between(0);
        slopes[^1] = Between(points.Length - 2);
        for (var i = 1; i < points.Length - 1; i++)
        {
            var (a, b) = (Between(i - 1), Between(i));
            // Harmonic mean: neighbours of 1 and 3 give 1.5, nearer the flatter one. At a peak, a
            // valley or beside a level stretch the product is not positive and the slope is 0,
            // which also keeps a + b from being zero.
            slopes[i] = a * b <= 0 ? 0 : 2 * a * b / (a + b);
        }
        return slopes;
    }
}
