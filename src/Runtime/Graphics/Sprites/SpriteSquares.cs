namespace Lirra.Runtime;

// A landscape seen from close by would be hundreds of megabytes, and little of it is in view: only squares that are seen are drawn
// that finely. Where they are missing the whole picture shows, as coarse as it was.
public sealed partial class Sprite
{
    /// <summary>
    /// Pixels of the whole picture, in screens: from which on it is drawn in squares, of the one that stands behind them, and of the
    /// largest where squares can't be, on meshes and under shaders that need all of it.
    /// </summary>
    const float NearScreens = 4, FarScreens = 2, MostScreens = 14;

    /// <summary>Pixels of the longer side in squares. One without a limit, in a place that came after the build, would take all memory.</summary>
    const float LongestSide = 64 * 1024;

    /// <summary>By density and place in the whole picture; null while it is being drawn.</summary>
    readonly Dictionary<(float Density, Area Place), Raster?> squares = [];

    /// <summary>Shown like this it is too large to be drawn as a whole.</summary>
    internal bool IsNear(float density) => density * Detail > DensityFor(NearScreens);

    float DensityFor(float screens) => MathF.Sqrt(screens * Screen.Width * Screen.Height / (Drawn.X * Drawn.Y));

    /// <summary>Squares are drawn in powers of √2: a camera that comes nearer for a minute needs few of them.</summary>
    /// <param name="steps">how much finer</param>
    internal float SquareDensity(float density, int steps = 0)
        => MathF.Min(LongestSide / MathF.Max(Drawn.X, Drawn.Y),
            SpriteSheets.IsExact ? density * Detail : MathF.Pow(2, (MathF.Round(2 * MathF.Log2(density * Detail)) + steps) / 2));

    /// <param name="place">pixels of the whole picture at this density, from its lower left corner</param>
    internal Raster? FindSquare(float density, Area place)
    {
        if (squares.GetValueOrDefault((density, place)) is not { } raster)
            return null;
        raster.LastUsed = SpriteSheets.Now;
        return raster;
    }

    internal void RequestSquare(float density, Area place)
    {
        if (squares.TryAdd((density, place), null))
            SpriteSheets.Request(this, density, isWhole: true, place);
    }

    void ForgetSquare(Raster raster)
    {
        foreach (var (key, square) in squares)
            if (ReferenceEquals(square, raster))
            {
                squares.Remove(key);
                return;
            }
    }
}
