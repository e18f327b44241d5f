using System.Runtime.InteropServices;
using SkiaSharp;

namespace Lirra.Runtime;

/// <summary>The pixels of a drawn frame.</summary>
public sealed partial class Picture
{
    readonly byte[] pixels;

    /// <param name="pixels">red, green, blue, opacity; the lowest row first</param>
    internal Picture(int width, int height, byte[] pixels) => (Width, Height, this.pixels) = (width, height, pixels);

    public int Width { get; }
    public int Height { get; }

    /// <summary>The colour of a pixel, counted from the lower left corner.</summary>
    public Color this[int x, int y]
    {
        get
        {
            var at = (y * Width + x) * 4;
            return new(pixels[at] / 255f, pixels[at + 1] / 255f, pixels[at + 2] / 255f);
        }
    }

    /// <summary>Pixels that are not the same; all of them when the sizes differ.</summary>
    internal int Differences(Picture other)
    {
        if (other.Width != Width || other.Height != Height)
            return Width * Height;
        var mine = MemoryMarshal.Cast<byte, int>(pixels);
        var others = MemoryMarshal.Cast<byte, int>(other.pixels);
        if (mine.SequenceEqual(others))
            return 0;
        var count = 0;
        for (var i = 0; i < mine.Length; i++)
            if (mine[i] != others[i])
                count++;
        return count;
    }

    public unsafe void Save(string path)
    {
        fixed (byte* at = Turn(pixels, Width * 4))
        {
            using var image = SKImage.FromPixels(new SKImageInfo(Width, Height, SKColorType.Rgba8888, SKAlphaType.Opaque), (nint)at);
            using var data = image.Encode(SKEncodedImageFormat.Png, 90);
            Directory.CreateDirectory(Path.GetDirectoryName(Path.GetFullPath(path))!);
            using var file = File.Create(path);
            data.SaveTo(file);
        }
    }

    /// <summary>The rows in opposite order.</summary>
    internal static byte[] Turn(ReadOnlySpan<byte> pixels, int row)
    {
        var turned = new byte[pixels.Length];
        for (var at = 0; at < pixels.Length; at += row)
            pixels.Slice(at, row).CopyTo(turned.AsSpan(pixels.Length - row - at));
        return turned;
    }
}
