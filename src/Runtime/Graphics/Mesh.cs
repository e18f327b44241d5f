/*
 * Holds a mesh as four arrays, with the number of positions as the measure for the rest: uvs and
 * colours must be empty or match it, and indices must point into it. Positions therefore have to
 * be set before the others, which is the order Set follows. The setters copy what they are given
 * through Take, and the box is worked out only when positions change.
 */
namespace Lirra.Runtime;

/// <summary>Triangles made at run time. Corners lie in the object's own space; uv (0, 0) is the picture's lower left corner.</summary>
public sealed class Mesh
{
    Vector3[] positions = [];
    Vector2[] uvs = [];
    Color[] colors = [];
    int[] indices = [];

    public string Name { get; set; } = "";

    public ReadOnlySpan<Vector3> Positions => positions;

    /// <summary>Empty, or one a corner.</summary>
    public ReadOnlySpan<Vector2> Uvs => uvs;

    /// <summary>Empty (all white), or one a corner.</summary>
    public ReadOnlySpan<Color> Colors => colors;

    /// <summary>Three corners a triangle; both sides are seen.</summary>
    public ReadOnlySpan<int> Indices => indices;

    public Bounds Bounds { get; private set; }

    /// <summary>How long a picture's width is on the mesh, judged by its first triangle.</summary>
    internal float LengthPerUv
    {
        // Takes the longer of the two edges at the first corner, in uvs and in space separately.
        // With edges of 0.5 in uv and 2 in space the result is 4. It is 0 without uvs or
        // triangles, or when the uvs of those corners coincide, which avoids dividing by zero.
        get
        {
            if (uvs.Length == 0 || indices.Length == 0)
                return 0;
            var (a, b, c) = (indices[0], indices[1], indices[2]);
            var part = MathF.Max(Vector2.Distance(uvs[a], uvs[b]), Vector2.Distance(uvs[a], uvs[c]));
            var length = MathF.Max(Vector3.Distance(positions[a], positions[b]), Vector3.Distance(positions[a], positions[c]));
            return part > 0 ? length / part : 0;
        }
    }

    public void Set(ReadOnlySpan<Vector3> positions, ReadOnlySpan<Vector2> uvs, ReadOnlySpan<Color> colors, ReadOnlySpan<int> indices)
    {
        // Emptying first keeps old uvs, colours or indices from standing beside new positions if a
        // later check throws.
        Clear();
        SetPositions(positions);
        SetUvs(uvs);
        SetColors(colors);
        SetIndices(indices);
    }

    public void SetPositions(ReadOnlySpan<Vector3> values)
    {
        Take(ref positions, values);
        if (values.Length == 0)
        {
            Bounds = default;
            return;
        }
        // Starts from a real corner, since starting from zero would stretch the box to the origin.
        Vector3 low = values[0], high = values[0];
        foreach (var value in values)
        {
            low = Vector3.Min(low, value);
            high = Vector3.Max(high, value);
        }
        Bounds = new(low, high);
    }

    public void SetUvs(ReadOnlySpan<Vector2> values) => Take(ref uvs, Matching(values.Length, "uvs") ? values : []);

    public void SetColors(ReadOnlySpan<Color> values) => Take(ref colors, Matching(values.Length, "colours") ? values : []);

    public void SetIndices(ReadOnlySpan<int> values)
    {
        // All checks come before Take, so refused indices leave the old ones in place. The cast to
        // uint catches negative numbers too: -1 becomes 4294967295, beyond any length.
        foreach (var index in values)
            if ((uint)index >= (uint)positions.Length)
                throw new ArgumentOutOfRangeException(nameof(values), $"Mesh '{Name}' has no corner {index}: it has {positions.Length}");
        if (values.Length % 3 != 0)
            throw new ArgumentException($"Mesh '{Name}' needs three corners a triangle, not {values.Length} in all", nameof(values));
        Take(ref indices, values);
    }

    public void Clear()
    {
        positions = [];
        uvs = [];
        colors = [];
        indices = [];
        Bounds = default;
    }

    /// <summary>
    /// True for one value a corner, false for none, which empties the array; any other length
    /// throws before anything is stored.
    /// </summary>
    bool Matching(int length, string what) => length == 0 || length == positions.Length ? length > 0
        : throw new ArgumentException($"Mesh '{Name}' has {positions.Length} corners, but got {length} {what}");

    static void Take<T>(ref T[] own, ReadOnlySpan<T> values)
    {
        // An array of equal length is overwritten in place, so spans handed out earlier show the
        // new values; with another length they keep the old ones.
        if (own.Length != values.Length)
            own = new T[values.Length];
        values.CopyTo(own);
    }
}
