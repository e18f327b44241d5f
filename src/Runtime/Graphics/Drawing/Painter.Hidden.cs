namespace Lirra.Runtime;

// What lies below something opaque isn't drawn: on a map the ground hides half of the sky and of all hills.
public sealed partial class Painter
{
    /// <summary>Pixels that it must save: each part of the screen has calls of its own.</summary>
    const long WorthHiding = 40_000;

    /// <summary>The pixels that each piece covers for certain.</summary>
    Area[] solids = new Area[256];

    /// <summary>The first piece is the curtain, and hides all that lies below.</summary>
    internal bool IsClosed => pieceCount > 0 && pieces[0].Owner == Screen.Curtain && vertices[0].Color.IsOpaque && PlaceOf(0) == Whole;

    /// <summary>Where the last piece is opaque. Only for upright pictures that are shown as they are.</summary>
    void NoteSolid(in Brush brush, Vector2 low, Vector2 high, Vector2 from, Vector2 to)
    {
        ref readonly var place = ref brush.ToWorld;
        if (!brush.Color.IsOpaque || next.Values != null || next.Clip != null || next.Stencil != Stencil.None || !next.Material.Shader.IsPlain || next.Material.Color.A < 1
            || owner?.CornerTint != null || place.M12 != 0 || place.M21 != 0
            || ToScreen.M12 != 0 || ToScreen.M21 != 0 || ToScreen.M14 != 0 || ToScreen.M24 != 0 || ToScreen.M34 != 0)
            return;
        var (first, last) = ((brush.Raster.Solid.Low - from) / (to - from), (brush.Raster.Solid.High - from) / (to - from));
        var (start, end) = (Vector2.Clamp(Vector2.Min(first, last), Vector2.Zero, Vector2.One), Vector2.Clamp(Vector2.Max(first, last), Vector2.Zero, Vector2.One));
        var (a, b) = (ToPixel(Vector3.Transform(new(low + (high - low) * start, 0), place)), ToPixel(Vector3.Transform(new(low + (high - low) * end, 0), place)));
        // A pixel less on each side: it may wait there where it was.
        (a, b) = (Vector2.Clamp(Vector2.Min(a, b) + Vector2.One, Vector2.Zero, size), Vector2.Clamp(Vector2.Max(a, b) - Vector2.One, Vector2.Zero, size));
        var solid = new Area((int)MathF.Ceiling(a.X), (int)MathF.Ceiling(a.Y), (int)MathF.Floor(b.X), (int)MathF.Floor(b.Y));
        if (solid.Size > solids[pieceCount - 1].Size)
            solids[pieceCount - 1] = solid;
    }

    /// <summary>Adds the calls that draw what is seen in an area.</summary>
    /// <param name="background">painted first; none leaves what is there</param>
    /// <param name="drawn">the pieces that are drawn</param>
    internal void Select(Area area, Color? background, Range drawn, Selection selection, bool withHidden)
    {
        var (first, end) = (drawn.Start.Value, drawn.End.IsFromEnd ? pieceCount : drawn.End.Value);
        if (withHidden || FindCover(area, first, end) is not (var cover, var top))
        {
            Select(area, background, first, end, selection);
            return;
        }
        Select(cover, null, top, end, selection);
        Area[] others =
        [
            area with { Bottom = cover.Top }, area with { Top = cover.Bottom },
            new(area.Left, cover.Bottom, cover.Left, cover.Top), new(cover.Right, cover.Bottom, area.Right, cover.Top),
        ];
        foreach (var other in others)
            if (!other.IsEmpty)
                Select(other, background, drawn, selection, withHidden: false);
    }

    /// <param name="first">what lies below this piece is hidden there</param>
    void Select(Area area, Color? background, int first, int end, Selection selection)
    {
        selection.Parts.Add((area, background));
        for (var i = 0; i < end; i++)
        {
            ref readonly var batch = ref batches[pieces[i].Batch];
            // Masks are felt further up, even where they are not seen. All that was collected lies somewhere on the screen.
            if ((i >= first || batch.Material.Shader.IsMask) && (area == Whole && batch.Clip == null || PlaceOf(i).Meets(area)))
                selection.Add(pieces[i].Batch, IndicesOf(i));
        }
    }

    /// <summary>The part of an area in which a piece hides the most, and that piece.</summary>
    (Area Cover, int Piece)? FindCover(Area area, int first, int end)
    {
        var (best, most) = (default((Area, int)?), WorthHiding);
        if (area.Size < WorthHiding)
            return null;
        for (var i = first + 1; i < end; i++)
        {
            var cover = solids[i].And(area);
            if (cover.Size < WorthHiding / 8)
                continue;
            var hidden = 0L;
            for (var below = first; below < i; below++)
                hidden += PlaceOf(below).And(cover).Size;
            if (hidden > most)
                (best, most) = ((cover, i), hidden);
        }
        return best;
    }
}
