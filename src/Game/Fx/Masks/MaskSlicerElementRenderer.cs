namespace Lirra.Game;

/// <summary>Draws the outline around a single slot of an area, without cutting or recolouring it.</summary>
public sealed class MaskSlicerElementRenderer : MaskSlicerView
{
    /// <summary>The slot whose four corners are drawn.</summary>
    public int2 maskMapOrigin;

    protected override void OnStart() => UpdateMeshImmediate();

    /// <summary>The pieces at the four corners of a slot; empty corners add none.</summary>
    public List<MaskSlicer.MaskTile> FindMaskTiles(int x, int y)
    {
        var found = new List<MaskSlicer.MaskTile>();
        for (var column = x; column <= x + 1; column++)
            for (var row = y; row <= y + 1; row++)
                if (maskSlicer.CornerAt(column, row) is > 0 and var index)
                    found.Add(maskSlicer.maskTiles[index]);
        return found;
    }

    protected override Mesh? BuildMesh()
    {
        var slicer = maskSlicer;
        var tiles = new List<(Rect, Rect)>();
        var (sheet, tile, s, border) = (slicer.sprite!.Pixels, slicer.tileSizePx, slicer.tileScale, slicer.borderSize);
        for (var i = maskMapOrigin.y; i <= maskMapOrigin.y + 1; i++)
            for (var e = maskMapOrigin.x; e <= maskMapOrigin.x + 1; e++)
                if (slicer.CornerAt(e, i) is > 0 and var index)
                {
                    var (r, offset) = (slicer.maskTiles[index].rects[0], slicer.maskTiles[index].offsets[0]);
                    tiles.Add((
                        new((offset.X / tile.X + e + 1 - border.X) * s, (offset.Y / tile.Y + i - border.Y) * s, r.Z / tile.X * s, r.W / tile.Y * s),
                        new(r.X / sheet.X, (sheet.Y - (r.W + r.Y)) / sheet.Y, r.Z / sheet.X, r.W / sheet.Y)));
                }
        return BuildMesh(tiles);
    }
}
