namespace Lirra.Runtime;

// The sprite's pixels. They are drawn on worker threads for the density at which the screen shows them; until then the nearest
// that exist are stretched.
public sealed partial class Sprite
{
    // Frames for which a density must be asked for without a change until the sprite is drawn in just that one.
    const int SteadyFrames = 8;
    const int MostRasters = 8;

    /// <summary>Seconds after which another may take a raster's place.</summary>
    const float Needed = 2;

    /// <summary>Stretched or shrunk by more than this it is drawn anew even while it grows or shrinks.</summary>
    const float MostStretched = 1.25f, MostShrunk = 2;

    readonly List<Raster> rasters = [];
    float wish;
    int wishSince, wishLast, pending;

    internal IReadOnlyList<Raster> Rasters => rasters;

    /// <param name="density">pixels on the screen for one unit of the file</param>
    /// <param name="isWhole">the picture's empty rim is needed too</param>
    /// <param name="isBehindSquares">finer ones are drawn wherever they are there</param>
    /// <returns>null while there is nothing to show yet</returns>
    internal Raster? Find(float density, bool isWhole, bool isBehindSquares = false)
    {
        density = MathF.Min(MathF.Min(density * Detail, SpriteSheets.MostPixels / MathF.Max(Drawn.X, Drawn.Y)), DensityFor(isBehindSquares ? FarScreens : MostScreens));
        Raster? best = null;
        var bestCost = float.MaxValue;
        foreach (var raster in rasters)
        {
            if (isWhole && !raster.IsWhole)
                continue;
            var ratio = raster.Density / density;
            var cost = ratio >= 0.99f ? ratio : 2 / ratio;
            if (cost < bestCost)
                (best, bestCost) = (raster, cost);
        }
        var now = SpriteSheets.Frame;
        if (best == null)
        {
            if (pending == 0)
                Request(SpriteSheets.IsExact ? density : MathF.Max(density, SpriteSheets.UsualDensity * Detail), isWhole);
            return null;
        }
        best.LastUsed = SpriteSheets.Now;
        if (bestCost is >= 0.99f and < 1.01f || pending > 0 || isBehindSquares && best.Density > density)
            return best;
        if (SpriteSheets.IsExact)
        {
            Request(density, isWhole);
            return best;
        }
        if (MathF.Abs(density / wish - 1) < 0.0005f && wishLast >= now - 1)
        {
            wishLast = now;
            if (now - wishSince >= SteadyFrames && (HasRoom || IsPoor(best, density)))
                Request(density, isWhole);
        }
        else if (wishLast < now - 1)
            (wish, wishSince, wishLast) = (density, now, now);
        else if (IsPoor(best, density))
            Request(MathF.Max(density, MathF.Min(NextStep(density), DensityFor(NearScreens))), isWhole);
        return best;
    }

    static bool IsPoor(Raster raster, float density) => density > raster.Density * MostStretched || density < raster.Density / MostShrunk;

    /// <summary>
    /// False when all are in use. Twenty glow-worms, each of its own size, would otherwise drive out each other's for as long as they glow.
    /// </summary>
    bool HasRoom => rasters.Count < MostRasters || rasters.Exists(static raster => raster.LastUsed < SpriteSheets.Now - Needed);

    /// <summary>Powers of √2: a camera that comes nearer for a minute needs few of them.</summary>
    static float NextStep(float density) => MathF.Pow(2, MathF.Ceiling(2 * MathF.Log2(density)) / 2);

    void Request(float density, bool isWhole)
    {
        pending++;
        SpriteSheets.Request(this, density, isWhole);
    }

    /// <summary>It can't be drawn: it is not asked for again, and nothing waits for it.</summary>
    internal bool IsBroken { get; set; }

    /// <summary>Takes finished pixels.</summary>
    internal void Receive(Raster raster, Area part)
    {
        if (!part.IsEmpty)
        {
            squares[(raster.Density, part)] = raster;
            return;
        }
        pending--;
        if (rasters.Count == MostRasters)
            rasters.Remove(rasters.MinBy(old => old.LastUsed)!);
        rasters.Add(raster);
    }

    /// <summary>What was asked for doesn't come.</summary>
    internal void Forget(float density, Area part)
    {
        if (part.IsEmpty)
            pending--;
        else
            squares.Remove((density, part));
    }

    internal void Forget(Raster raster)
    {
        if (!rasters.Remove(raster))
            ForgetSquare(raster);
    }

    internal void Replace(Raster raster, Raster by)
    {
        if (rasters.IndexOf(raster) is >= 0 and var at)
            rasters[at] = by;
    }

    /// <summary>Another of its rasters has taken this one's place.</summary>
    internal bool HasNewer(Raster than)
    {
        foreach (var raster in rasters)
            if (raster.LastUsed > than.LastUsed)
                return true;
        return false;
    }
}
