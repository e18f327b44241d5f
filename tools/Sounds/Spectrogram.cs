/*
 * Draws the spectrum of a sound over time and writes it as a PNG without an image library. Write
 * first measures the whole picture in decibels, because the brightest point must be known before
 * any colour can be chosen. It then fills the raw rows, compresses them and puts them into the
 * file with Chunk. Frequency is the single source of the vertical scale, for the measurement and
 * for the octave lines alike.
 */
using System.Buffers.Binary;
using System.IO.Compression;

using Lirra.Runtime.Synthesis;

namespace Lirra.Sounds;

/// <summary>A spectrogram as a PNG: time to the right, 40 Hz to 16 kHz upwards with a line at every octave of A, 80 dB from dark to bright.</summary>
static class Spectrogram
{
    const int Height = 480;
    const double Lowest = 40, Highest = 16000;

    public static void Write(string file, Samples sound)
    {
        // 400 columns a second within limits: 2 s give 800, anything below 0.75 s gives 300,
        // anything above 4.5 s gives 1800.
        var width = Math.Clamp((int)(sound.Seconds * 400), 300, 1800);
        // A longer window separates frequencies better but blurs time, which short sounds can
        // afford least.
        var size = sound.Seconds > 10 ? 8192 : sound.Seconds > 1 ? 4096 : 2048;
        var levels = new double[width, Height];
        var top = double.MinValue;
        for (var x = 0; x < width; x++)
        {
            // The window is centred on the time of its column, so it reaches beyond the sound at
            // both ends, where Spectrum counts silence.
            var spectrum = new Spectrum(sound, (int)((double)x * sound.Length / width) - size / 2, size);
            for (var y = 0; y < Height; y++)
            {
                // Low rows are narrower than a line of the spectrum: the lowest spans 0.5 Hz,
                // while 44100 / 2048 is 21.5 Hz. Widening the range to one line keeps them from
                // coming out empty.
                double from = Frequency(y), to = Frequency(y + 1), least = (double)sound.Rate / size;
                levels[x, y] = 10 * Math.Log10(spectrum.Between(from, Math.Max(to, from + least)) + 1e-15);
                top = Math.Max(top, levels[x, y]);
            }
        }

        // A PNG row starts with a byte for its filter, hence the 1 +. It stays 0, which means no
        // filter.
        var rows = new byte[Height * (1 + width * 3)];
        for (var y = 0; y < Height; y++)
            for (var x = 0; x < width; x++)
            {
                // The loudest point becomes 1, 40 dB below it 0.5, and 80 dB or more below it 0.
                var level = Math.Clamp((levels[x, y] - top + 80) / 80, 0, 1);
                if (IsOctaveLine(y))
                    level = Math.Max(level, 0.18);
                // PNG counts rows from the top and y counts from the lowest frequency, so the rows
                // are turned over.
                var at = (Height - 1 - y) * (1 + width * 3) + 1 + x * 3;
                // Red sets in first, at a level of about 0.09, and green at about 0.47. Blue is
                // strongest in the middle and returns above 0.8, which brings the top close to
                // white.
                rows[at] = (byte)(255 * Math.Clamp(level * 1.7 - 0.15, 0, 1));
                rows[at + 1] = (byte)(255 * Math.Clamp(level * 1.9 - 0.9, 0, 1));
                rows[at + 2] = (byte)(255 * Math.Clamp(0.12 + (level < 0.5 ? level : 1 - level) * 0.9 + Math.Max(0, level - 0.8) * 4, 0, 1));
            }

        using var stream = File.Create(file);
        stream.Write([0x89, (byte)'P', (byte)'N', (byte)'G', 13, 10, 26, 10]);
        // Width and height, then 8 bits a channel and colour type 2, RGB. The last three bytes
        // stay 0: the standard compression and filtering, not interlaced.
        var header = new byte[13];
        BinaryPrimitives.WriteInt32BigEndian(header, width);
        BinaryPrimitives.WriteInt32BigEndian(header.AsSpan(4), Height);
        (header[8], header[9]) = (8, 2);
        Chunk(stream, "IHDR"u8, header);
        using var packed = new MemoryStream();
        // Closed before the bytes are taken, since only closing writes the end of the compressed
        // data and its checksum.
        using (var zip = new ZLibStream(packed, CompressionLevel.Optimal, leaveOpen: true))
            zip.Write(rows);
        Chunk(stream, "IDAT"u8, packed.ToArray());
        Chunk(stream, "IEND"u8, []);
    }

    static double Frequency(int y) => Lowest * Math.Pow(Highest / Lowest, (double)y / Height);

    /// <summary>
    /// True where the row's lower and upper edge lie in different octaves counted from 55 Hz, which
    /// happens once for each A.
    /// </summary>
    static bool IsOctaveLine(int y) => Math.Floor(Math.Log2(Frequency(y) / 55)) != Math.Floor(Math.Log2(Frequency(y + 1) / 55));

    static void Chunk(Stream stream, ReadOnlySpan<byte> name, byte[] data)
    {
        byte[] content = [.. name, .. data];
        // The CRC-32 of PNG, bit by bit: it covers name and data but not the length, starts with
        // all bits set and is inverted at the end.
        var check = uint.MaxValue;
        foreach (var value in content)
        {
            check ^= value;
            for (var bit = 0; bit < 8; bit++)
                check = (check & 1) != 0 ? check >> 1 ^ 0xEDB88320 : check >> 1;
        }
        Span<byte> number = stackalloc byte[4];
        BinaryPrimitives.WriteInt32BigEndian(number, data.Length);
        stream.Write(number);
        stream.Write(content);
        BinaryPrimitives.WriteUInt32BigEndian(number, ~check);
        stream.Write(number);
    }
}
