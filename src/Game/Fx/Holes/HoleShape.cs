namespace Lirra.Game;

/// <summary>
/// The mesh of a darkened rectangle with a soft elliptic hole: an inner ring that is clear, an outer one that is dark, and
/// triangles from there to the four corners.
/// </summary>
static class HoleShape
{
    /// <param name="plane">what is darkened</param>
    /// <param name="radius">full width and height of the hole; no more than the plane's</param>
    /// <param name="fuzziness">width of the soft band outside of it</param>
    public static (Vector3[] Positions, Color[] Colors, int[] Indices) Build(Rect plane, Vector2 radius, int segments, float fuzziness, Color color)
    {
        var n = Math.Max(0, segments);
        var size = Vector2.Min(radius, plane.Size);
        var positions = new Vector3[2 * n + 4];
        var colors = new Color[positions.Length];
        var indices = new int[9 * n + 12];
        Array.Fill(colors, color);
        for (var k = 0; k < n; k++)
        {
            var (sin, cos) = MathF.SinCos(k * (6.2831855f / n));
            var way = new Vector2(cos, sin) * size;
            var inner = way / 2;
            var outer = inner + (way == Vector2.Zero ? way : Vector2.Normalize(way)) * fuzziness;
            positions[k] = new(inner, 0);
            positions[n + k] = new(outer, 0);
            colors[k] = color.WithAlpha(0);
            var j = (k + 1) % n;
            ((ReadOnlySpan<int>)[k, j, n + j, k, n + j, n + k]).CopyTo(indices.AsSpan(6 * k));
        }
        SetCorners(positions, plane);
        var quadrant = -1;
        for (var k = 0; k < n; k++)
        {
            var q = 4 * k / n;
            ((ReadOnlySpan<int>)[n + k, n + (k + 1) % n, 2 * n + q]).CopyTo(indices.AsSpan(6 * n + 12 + 3 * k));
            if (q != quadrant)
                ((ReadOnlySpan<int>)[2 * n + q, 2 * n + (q + 3) % 4, n + k]).CopyTo(indices.AsSpan(6 * n + 3 * q));
            quadrant = q;
        }
        return (positions, colors, indices);
    }

    /// <summary>Upper right, upper left, lower left, lower right.</summary>
    public static void SetCorners(Vector3[] positions, Rect plane)
        => (positions[^4], positions[^3], positions[^2], positions[^1])
            = (new(plane.Max, 0), new(plane.X, plane.Max.Y, 0), new(plane.Min, 0), new(plane.Max.X, plane.Y, 0));

    /// <summary>Where a rectangle's middle lies in the world.</summary>
    public static Vector3 CenterOf(Box box)
    {
        Span<Vector3> corners = stackalloc Vector3[4];
        box.WorldCorners(corners);
        return new((corners[1].X + corners[2].X) / 2, (corners[0].Y + corners[1].Y) / 2, 0);
    }

    /// <summary>A picture's size in the units of the holes' settings.</summary>
    public static Vector2 SizeOf(Renderer renderer) => SizeOf(renderer.Bounds);

    public static Vector2 SizeOf(Bounds bounds) => new Vector2(bounds.Size.X, bounds.Size.Y) * 100;
}
