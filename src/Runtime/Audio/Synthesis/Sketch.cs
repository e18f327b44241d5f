using System.Runtime.InteropServices;

namespace Lirra.Runtime.Synthesis;

/// <summary>One note in the making. The same sketch serves note after note, so that the processor finds its memory close by.</summary>
sealed class Sketch(int rate)
{
    static readonly Vector<float> Places = Vector.CreateSequence(0f, 1f);

    float[] left = [], right = [];
    int length;

    public int Rate => rate;
    public Span<float> Left => left.AsSpan(0, length);
    public Span<float> Right => right.AsSpan(0, length);

    /// <summary>Forgets the last note and makes room for the next.</summary>
    public void Begin(int samples)
    {
        length = Channel.Check(samples, rate);
        if (left.Length < length)
            (left, right) = (new float[length], new float[length]);
        Left.Clear();
        Right.Clear();
    }

    /// <summary>Adds a block whose loudness moves evenly from one value to the next.</summary>
    public void Add(ReadOnlySpan<float> block, int at, double from, double to, (float Left, float Right) place)
    {
        var rise = (float)((to - from) / block.Length);
        var loudness = new Vector<float>((float)from) + Places * rise;
        var stride = new Vector<float>(rise * Vector<float>.Count);
        var source = MemoryMarshal.Cast<float, Vector<float>>(block);
        var toLeft = MemoryMarshal.Cast<float, Vector<float>>(left.AsSpan(at, block.Length));
        var toRight = MemoryMarshal.Cast<float, Vector<float>>(right.AsSpan(at, block.Length));
        for (var i = 0; i < source.Length; i++, loudness += stride)
        {
            var samples = source[i] * loudness;
            toLeft[i] += samples * place.Left;
            toRight[i] += samples * place.Right;
        }
    }
}
