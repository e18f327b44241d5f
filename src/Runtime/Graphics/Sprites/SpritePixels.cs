using System.Runtime.InteropServices;
using SkiaSharp;
using Svg.Skia;

namespace Lirra.Runtime;

/// <summary>
/// Pixels of a vector picture, four bytes each (red, green, blue, opacity; multiplied with the opacity), the top row first. They are
/// many and needed for a moment only, so they don't wait for the collector.
/// </summary>
sealed unsafe class SpritePixels : IDisposable
{
    /// <summary>An empty rim is cut off when that saves at least this share.</summary>
    const float WorthCutting = 0.25f;

    byte* pixels;

    public int Width { get; }
    public int Height { get; }

    /// <summary>The part of the picture that the pixels show, 0 to 1 from the lower left corner.</summary>
    public Vector2 InkLow { get; }

    public Vector2 InkHigh { get; }

    public SpritePixels(int width, int height, Vector2 inkLow, Vector2 inkHigh)
    {
        (Width, Height, InkLow, InkHigh) = (width, height, inkLow, inkHigh);
        pixels = (byte*)NativeMemory.AllocZeroed((nuint)width * (nuint)height, 4);
    }

    ~SpritePixels() => Free();

    /// <summary>An opaque part, in shares of the whole picture like the ink; empty until it was looked for.</summary>
    public (Vector2 Low, Vector2 High) Solid { get; private set; }

    public Span<byte> Pixels => new(pixels, Width * Height * 4);

    public ReadOnlySpan<byte> Row(int y) => Pixels.Slice(y * Width * 4, Width * 4);

    public void Dispose()
    {
        Free();
        GC.SuppressFinalize(this);
    }

    void Free()
    {
        NativeMemory.Free(pixels);
        pixels = null;
    }

    /// <summary>Width and height of the whole picture.</summary>
    public static (int Width, int Height) SizeOf(Sprite sprite, float density)
        => (Math.Max(1, (int)MathF.Round(sprite.Drawn.X * density)), Math.Max(1, (int)MathF.Round(sprite.Drawn.Y * density)));

    /// <param name="isWhole">keep an empty rim</param>
    /// <param name="part">pixels from the lower left corner; none are all</param>
    public static SpritePixels Make(Sprite sprite, float density, bool isWhole, Area part = default)
    {
        var units = sprite.Drawn;
        var (width, height) = SizeOf(sprite, density);
        var all = new Area(0, 0, width, height);
        // A pixel more on each side, so that two parts meet without a seam.
        part = part.IsEmpty ? all : new Area(part.Left - 1, part.Bottom - 1, part.Right + 1, part.Top + 1).And(all);
        var size = new Vector2(width, height);
        var pixels = new SpritePixels(part.Width, part.Height, new Vector2(part.Left, part.Bottom) / size, new Vector2(part.Right, part.Top) / size);
        using var svg = new SKSvg();
        using var picture = svg.Load(sprite.Path) ?? throw new AssetException(Assets.ShownAs(sprite.Path), 1, "this is no readable SVG");
        using (var surface = SKSurface.Create(new SKImageInfo(part.Width, part.Height, SKColorType.Rgba8888, SKAlphaType.Premul), (nint)pixels.pixels, part.Width * 4))
        {
            var box = picture.CullRect;
            surface.Canvas.Translate(-part.Left, part.Top - height);
            surface.Canvas.Scale(width / units.X, height / units.Y);
            surface.Canvas.Translate(sprite.Overhang.X - box.Left, sprite.Overhang.Y - box.Top);
            surface.Canvas.DrawPicture(picture);
            surface.Canvas.Flush();
        }
        return isWhole ? pixels : pixels.WithoutRim();
    }

    /// <summary>Looks for the largest opaque rectangle of a large picture, square by square.</summary>
    public void FindSolid()
    {
        const int Square = 16, Large = 400;

        if (Width < Large || Height < Large)
            return;
        var (columns, rows) = (Width / Square, Height / Square);
        var heights = new int[columns];             // opaque squares in a row above each place of this row
        var (best, left, right, top, bottom) = (0, 0, 0, 0, 0);
        for (var row = 0; row < rows; row++)
        {
            for (var column = 0; column < columns; column++)
                heights[column] = IsSolid(column * Square, row * Square, Square) ? heights[column] + 1 : 0;
            for (var column = 0; column < columns; column++)
            {
                if (column > 0 && heights[column - 1] == heights[column])
                    continue;                       // seen already from further left
                var height = heights[column];
                for (var end = column; end < columns && heights[end] > 0; end++)
                {
                    height = Math.Min(height, heights[end]);
                    if (height * (end - column + 1) > best)
                        (best, left, right, top, bottom) = (height * (end - column + 1), column, end + 1, row + 1 - height, row + 1);
                }
            }
        }
        // Half a pixel beyond the edge colours mix already.
        var (size, ink) = (new Vector2(Width, Height), InkHigh - InkLow);
        if (best > 0)
            Solid = (InkLow + new Vector2(left * Square + 1, Height - bottom * Square + 1) / size * ink,
                InkLow + new Vector2(right * Square - 1, Height - top * Square - 1) / size * ink);
    }

    bool IsSolid(int left, int top, int side)
    {
        const uint Opacity = 0xFF000000;

        var all = Opacity;
        for (var y = top; y < top + side; y++)
            foreach (var pixel in MemoryMarshal.Cast<byte, uint>(Row(y)).Slice(left, side))
                all &= pixel;
        return all == Opacity;
    }

    /// <summary>Takes the place of this one.</summary>
    SpritePixels WithoutRim()
    {
        int left = Width, right = 0, top = Height, bottom = 0;
        for (var y = 0; y < Height; y++)
        {
            var row = Row(y);
            var first = row.IndexOfAnyExcept((byte)0);
            if (first < 0)
                continue;
            left = Math.Min(left, first / 4);
            right = Math.Max(right, row.LastIndexOfAnyExcept((byte)0) / 4 + 1);
            top = Math.Min(top, y);
            bottom = y + 1;
        }
        if (right <= left)
            (left, right, top, bottom) = (0, 1, 0, 1);
        var (width, height) = (right - left, bottom - top);
        if (width * height > Width * Height * (1 - WorthCutting))
            return this;
        var cut = new SpritePixels(width, height, new((float)left / Width, 1 - (float)bottom / Height), new((float)right / Width, 1 - (float)top / Height));
        for (var y = 0; y < height; y++)
            Row(top + y).Slice(left * 4, width * 4).CopyTo(cut.Pixels[(y * width * 4)..]);
        Dispose();
        return cut;
    }
}
