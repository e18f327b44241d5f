using System.Runtime.InteropServices;

namespace Lirra.Runtime;

/// <summary>What of a camera's picture is drawn now: for each area the triangles that are seen there, in calls of the graphics card.</summary>
sealed class Selection
{
    public readonly record struct Call(int Part, int Batch, int FirstIndex, int Count);

    readonly List<int> indices = [];
    readonly List<Call> calls = [];

    public ReadOnlySpan<int> Indices => CollectionsMarshal.AsSpan(indices);
    public ReadOnlySpan<Call> Calls => CollectionsMarshal.AsSpan(calls);

    /// <summary>Each with the colour that is painted first; none leaves what is there.</summary>
    public List<(Area Area, Color? Background)> Parts { get; } = [];

    public void Clear()
    {
        indices.Clear();
        calls.Clear();
        Parts.Clear();
    }

    /// <summary>
    /// Brings calls that look alike together. The parts don't overlap, so only the order within each counts; and to change how it draws
    /// costs a driver without a graphics card more than many small triangles do.
    /// </summary>
    public void Close() => calls.Sort(static (a, b) => a.Batch != b.Batch ? a.Batch.CompareTo(b.Batch) : a.Part.CompareTo(b.Part));

    /// <summary>Goes on with the last part.</summary>
    public void Add(int batch, ReadOnlySpan<int> triangles)
    {
        var part = Parts.Count - 1;
        if (calls.Count > 0 && calls[^1] is var last && last.Batch == batch && last.Part == part)
            calls[^1] = last with { Count = last.Count + triangles.Length };
        else
            calls.Add(new(part, batch, indices.Count, triangles.Length));
        indices.AddRange(triangles);
    }
}
