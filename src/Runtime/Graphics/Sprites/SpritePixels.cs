using SkiaSharp;
using Svg.Skia;

namespace Lirra.Runtime;

/// <summary>Pixels of a vector picture, four bytes each (red, green, blue, opacity; multiplied with the opacity), the top row first.</summary>
/// <param name="InkLow">part of the picture that the pixels show, 0 to 1 from the lower left corner</param>
sealed record SpritePixels(int Width, int Height, byte[] Pixels, Vector2 InkLow, Vector2 InkHigh)
{
    /// <summary>An empty rim is cut off when that saves at least this share.</summary>
    const float WorthCutting = 0.25f;

    /// <param name="isWhole">keep an empty rim</param>
    public static unsafe SpritePixels Make(Sprite sprite, float density, bool isWhole)
    {
        var units = sprite.Drawn;
        var (width, height) = (Math.Max(1, (int)MathF.Round(units.X * density)), Math.Max(1, (int)MathF.Round(units.Y * density)));
        var pixels = new byte[width * height * 4];
        using var svg = new SKSvg();
        using var picture = svg.Load(sprite.Path) ?? throw new AssetException(Assets.ShownAs(sprite.Path), 1, "this is no readable SVG");
        fixed (byte* at = pixels)
        {
            using var surface = SKSurface.Create(new SKImageInfo(width, height, SKColorType.Rgba8888, SKAlphaType.Premul), (nint)at, width * 4);
            var box = picture.CullRect;
            surface.Canvas.Scale(width / units.X, height / units.Y);
            surface.Canvas.Translate(sprite.Overhang.X - box.Left, sprite.Overhang.Y - box.Top);
            surface.Canvas.DrawPicture(picture);
            surface.Canvas.Flush();
        }
        var whole = new SpritePixels(width, height, pixels, Vector2.Zero, Vector2.One);
        return isWhole ? whole : whole.WithoutRim();
    }

    SpritePixels WithoutRim()
    {
        int left = Width, right = 0, top = Height, bottom = 0;
        for (var y = 0; y < Height; y++)
        {
            var row = Pixels.AsSpan(y * Width * 4, Width * 4);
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
        var pixels = new byte[width * height * 4];
        for (var y = 0; y < height; y++)
            Pixels.AsSpan(((top + y) * Width + left) * 4, width * 4).CopyTo(pixels.AsSpan(y * width * 4));
        return new(width, height, pixels, new((float)left / Width, 1 - (float)bottom / Height), new((float)right / Width, 1 - (float)top / Height));
    }
}
