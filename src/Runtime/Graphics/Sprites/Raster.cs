namespace Lirra.Runtime;

/// <summary>A sprite's pixels at one density, on a texture page.</summary>
sealed class Raster(Page page, float density, Vector2 uvLow, Vector2 uvHigh, Vector2 inkLow, Vector2 inkHigh)
{
    public Page Page => page;

    /// <summary>Pixels for one unit of the picture's file.</summary>
    public float Density => density;

    /// <summary>The page's place of the lower left corner of the ink, and of the upper right one.</summary>
    public Vector2 UvLow => uvLow;

    public Vector2 UvHigh => uvHigh;

    /// <summary>The part of the picture that has anything to show, 0 to 1 from the lower left corner.</summary>
    public Vector2 InkLow => inkLow;

    public Vector2 InkHigh => inkHigh;

    /// <summary>The empty rim was kept.</summary>
    public bool IsWhole { get; } = inkLow == Vector2.Zero && inkHigh == Vector2.One;

    /// <summary>An opaque part of the picture, as large as one was found, 0 to 1 from its lower left corner; empty for small pictures.</summary>
    public (Vector2 Low, Vector2 High) Solid { get; init; }

    /// <summary>The moment of <see cref="SpriteSheets.Now"/>.</summary>
    public double LastUsed;

    /// <summary>Its place on the page in pixels, without the rim.</summary>
    public Area Area
    {
        get
        {
            var size = new Vector2(page.Width, page.Height);
            var (a, b) = (uvLow * size, uvHigh * size);
            return new((int)MathF.Round(a.X), (int)MathF.Round(b.Y), (int)MathF.Round(b.X), (int)MathF.Round(a.Y));
        }
    }

    /// <summary>The same pixels on another page.</summary>
    public Raster On(Page other, Area area)
    {
        var size = new Vector2(other.Width, other.Height);
        return new(other, density, new Vector2(area.Left, area.Top) / size, new Vector2(area.Right, area.Bottom) / size, inkLow, inkHigh) { LastUsed = LastUsed, Solid = Solid };
    }

    public Vector2 ToUv(Vector2 spot) => uvLow + (spot - inkLow) / (inkHigh - inkLow) * (uvHigh - uvLow);
}
