namespace Lirra.Game;

/// <summary>Draws the outline around a single slot of an area, without cutting or recolouring it.</summary>
public sealed class MaskSlicerElementRenderer : Component
{
    static readonly int2[] sides = [new(0, 0), new(1, 0), new(1, -1), new(0, -1)];

    public MaskSlicer? maskSlicer;

    /// <summary>The slot whose four corners are drawn.</summary>
    public int2 maskMapOrigin;

    Color _tintColor = Color.White;
    MeshView? _meshRenderer;

    public MeshView meshRenderer => _meshRenderer ??= Get<MeshView>() ?? Object.Add<MeshView>();

    public Material material => meshRenderer.Material;

    [Authored]
    public Color tintColor
    {
        get => _tintColor;
        set
        {
            _tintColor = value;
            if (_meshRenderer != null)
                _meshRenderer.Color = value;
        }
    }

    protected override void OnEnable()
    {
        meshRenderer.Color = _tintColor;
        if (maskSlicer.Exists())
            maskSlicer.OnGeometryChanged += UpdateMeshImmediate;
    }

    protected override void OnDisable()
    {
        if (maskSlicer is { } slicer)
            slicer.OnGeometryChanged -= UpdateMeshImmediate;
    }

    protected override void OnStart() => UpdateMeshImmediate();

    int CornerAt(int x, int y)
    {
        var index = 0;
        for (var k = 0; k < sides.Length; k++)
            if (maskSlicer!.IsTileVisible(x + sides[k].x - 1, y + sides[k].y))
                index |= 1 << k;
        return index;
    }

    /// <summary>The pieces at the four corners of a slot; empty corners add none.</summary>
    public List<MaskSlicer.MaskTile> FindMaskTiles(int x, int y)
    {
        var found = new List<MaskSlicer.MaskTile>();
        for (var column = x; column <= x + 1; column++)
            for (var row = y; row <= y + 1; row++)
                if (CornerAt(column, row) is > 0 and var index)
                    found.Add(maskSlicer!.maskTiles[index]);
        return found;
    }

    public void UpdateMeshImmediate()
    {
        if (!maskSlicer.Exists())
            return;
        meshRenderer.Sprite = maskSlicer.sprite;
        meshRenderer.Mesh = maskSlicer.sprite != null && maskSlicer.fieldSize != int2.zero ? BuildMesh(maskSlicer) : null;
    }

    Mesh? BuildMesh(MaskSlicer slicer)
    {
        var tiles = new List<(Rect, Rect)>();
        var (sheet, tile, s, border) = (slicer.sprite!.Pixels, slicer.tileSizePx, slicer.tileScale, slicer.borderSize);
        for (var i = maskMapOrigin.y; i <= maskMapOrigin.y + 1; i++)
            for (var e = maskMapOrigin.x; e <= maskMapOrigin.x + 1; e++)
                if (CornerAt(e, i) is > 0 and var index)
                {
                    var (r, offset) = (slicer.maskTiles[index].rects[0], slicer.maskTiles[index].offsets[0]);
                    tiles.Add((
                        new((offset.X / tile.X + e + 1 - border.X) * s, (offset.Y / tile.Y + i - border.Y) * s, r.Z / tile.X * s, r.W / tile.Y * s),
                        new(r.X / sheet.X, (sheet.Y - (r.W + r.Y)) / sheet.Y, r.Z / sheet.X, r.W / sheet.Y)));
                }
        return TileMesh.Build(tiles, slicer.AreaSize * slicer.pivot);
    }
}
