/*
 * Writes a stereo sound as an uncompressed PCM file: a 44-byte header sized from the sample count,
 * then interleaved frames.
 */
using Lirra.Runtime.Synthesis;

namespace Lirra.Sounds;

/// <summary>16-bit WAV files, to listen to.</summary>
static class WaveFile
{
    public static void Write(string file, Samples sound)
    {
        using var writer = new BinaryWriter(File.Create(file));
        // Each frame is two 16-bit channels, hence 4 bytes.
        var bytes = sound.Length * 4;
        writer.Write("RIFF"u8);
        // Counts what follows this field: 4 for WAVE, 24 for the format chunk, 8 for the data
        // header.
        writer.Write(36 + bytes);
        writer.Write("WAVEfmt "u8);
        writer.Write(16);
        writer.Write((short)1);
        writer.Write((short)2);
        writer.Write(sound.Rate);
        writer.Write(sound.Rate * 4);
        writer.Write((short)4);
        writer.Write((short)16);
        writer.Write("data"u8);
        writer.Write(bytes);
        for (var i = 0; i < sound.Length; i++)
        {
            writer.Write(Whole(sound.Left[i]));
            writer.Write(Whole(sound.Right[i]));
        }
    }

    /// <summary>
    /// Clamping first keeps the cast from overflowing: 1.5 gives 32767, -1 gives -32767.
    /// </summary>
    static short Whole(float sample) => (short)Math.Round(Math.Clamp(sample, -1, 1) * short.MaxValue);
}
