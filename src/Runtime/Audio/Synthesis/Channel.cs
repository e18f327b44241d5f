using System.Runtime.InteropServices;

namespace Lirra.Runtime.Synthesis;

/// <summary>
/// One side of a sound while it is worked out. A tune has millions of samples that are needed for a moment only, so they don't wait
/// for the collector: who made them gives them free.
/// </summary>
sealed unsafe class Channel : IDisposable
{
    float* samples;

    /// <summary>Seconds. A text that asks for more is a mistake, or means harm.</summary>
    const int Longest = 600;

    /// <summary>Silence.</summary>
    public Channel(int length, int rate)
    {
        Length = Check(length, rate);
        samples = (float*)NativeMemory.AllocZeroed((nuint)length, sizeof(float));
    }

    public Channel(ReadOnlySpan<float> from, int rate) : this(from.Length, rate) => from.CopyTo(this);

    public int Length { get; }

    /// <returns>the length, if it is a sensible one</returns>
    public static int Check(int length, int rate)
        => length >= 0 && length <= Longest * rate ? length : throw new FormatException($"nothing may sound longer than {Longest} seconds");

    public ref float this[int index] => ref AsSpan()[index];

    public Span<float> AsSpan(int start = 0) => new Span<float>(samples, Length)[start..];

    public static implicit operator Span<float>(Channel channel) => channel.AsSpan();
    public static implicit operator ReadOnlySpan<float>(Channel channel) => channel.AsSpan();

    public void Dispose()
    {
        NativeMemory.Free(samples);
        samples = null;
    }
}
