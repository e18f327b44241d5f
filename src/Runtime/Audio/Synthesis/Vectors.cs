/*
 * Mixes, blends and scales runs of float samples in vectors as wide as the processor offers. Each
 * method casts its spans to vectors, which leaves out the samples that don't fill a whole one, and
 * a second loop does those singly. With 8 floats to a vector, 19 samples make 2 vectors and leave
 * samples 16 to 18. The first span sets the count, so the others must be at least as long; a
 * shorter one throws, perhaps after part of the output was written.
 */
using System.Runtime.InteropServices;

namespace Lirra.Runtime.Synthesis;

/// <summary>Arithmetic on runs of samples, several at a time.</summary>
static class Vectors
{
    /// <summary>to += from * gain</summary>
    public static void Add(ReadOnlySpan<float> from, float gain, Span<float> to)
    {
        var source = MemoryMarshal.Cast<float, Vector<float>>(from);
        var target = MemoryMarshal.Cast<float, Vector<float>>(to);
        for (var i = 0; i < source.Length; i++)
            target[i] += source[i] * gain;
        for (var i = source.Length * Vector<float>.Count; i < from.Length; i++)
            to[i] += from[i] * gain;
    }

    /// <summary>to += (a + b) * gain</summary>
    public static void AddBoth(ReadOnlySpan<float> a, ReadOnlySpan<float> b, float gain, Span<float> to)
    {
        var first = MemoryMarshal.Cast<float, Vector<float>>(a);
        var second = MemoryMarshal.Cast<float, Vector<float>>(b);
        var target = MemoryMarshal.Cast<float, Vector<float>>(to);
        for (var i = 0; i < first.Length; i++)
            target[i] += (first[i] + second[i]) * gain;
        for (var i = first.Length * Vector<float>.Count; i < a.Length; i++)
            to[i] += (a[i] + b[i]) * gain;
    }

    /// <summary>to = a + b * gain</summary>
    public static void Blend(ReadOnlySpan<float> a, ReadOnlySpan<float> b, float gain, Span<float> to)
    {
        var first = MemoryMarshal.Cast<float, Vector<float>>(a);
        var second = MemoryMarshal.Cast<float, Vector<float>>(b);
        var target = MemoryMarshal.Cast<float, Vector<float>>(to);
        // Each place is read before it is written, so the output may be an input itself; one that
        // overlaps at another offset could overwrite samples not yet read.
        for (var i = 0; i < first.Length; i++)
            target[i] = first[i] + second[i] * gain;
        for (var i = first.Length * Vector<float>.Count; i < a.Length; i++)
            to[i] = a[i] + b[i] * gain;
    }

    public static void Scale(Span<float> samples, float gain)
    {
        var vectors = MemoryMarshal.Cast<float, Vector<float>>(samples);
        foreach (ref var vector in vectors)
            vector *= gain;
        foreach (ref var sample in samples[(vectors.Length * Vector<float>.Count)..])
            sample *= gain;
    }
}
