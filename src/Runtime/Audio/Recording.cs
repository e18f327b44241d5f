using System.Runtime.InteropServices;

namespace Lirra.Runtime;

/// <summary>
/// Finished samples, left and right in turn. Those of a tune are twenty megabytes: here they go back to the system with the last who
/// plays or keeps them, while the collector would hold their place for minutes.
/// </summary>
public sealed unsafe class Recording(int length)
{
    short* samples = (short*)NativeMemory.AllocZeroed((nuint)length, sizeof(short));

    ~Recording() => NativeMemory.Free(samples);

    public int Length { get; private set; } = length;

    /// <summary>Only for as long as somebody holds the recording.</summary>
    public Span<short> Samples => new(samples, Length);

    /// <summary>Cuts off the end.</summary>
    internal void Shorten(int length)
    {
        samples = (short*)NativeMemory.Realloc(samples, (nuint)length * sizeof(short));
        Length = length;
    }
}
