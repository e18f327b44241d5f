using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;

namespace Lirra.Game;

/// <summary>Draws an area as one mesh, of which single slots can be recoloured; it fades in and out from a point.</summary>
public sealed class MaskSlicerRenderer : MaskSlicerView
{
    /// <summary>One quad of the mesh and the slots that it belongs to.</summary>
    public record struct TileInfo(Rect rect, Rect uv, int mask, int2 coord1, int2? coord2, int vertOffset)
    {
        public readonly bool InCoord(int x, int y) => coord1 == new int2(x, y) || coord2 == new int2(x, y);
    }

    /// <summary>Where three slots are filled, the quad in the empty one belongs to two neighbours; counted back from the last.</summary>
    public sealed record Split(int o1, int o2, int o3);

    /// <param name="indexOffset">for each piece the slot of its lower left quad, as seen from the corner</param>
    public sealed record SliceLayout(int2[] indexOffset, Split? inner = null);

    static readonly SliceLayout[] s_slices =
    [
        new([]),
        new([new(-1, 0)]),
        new([new(0, 0)]),
        new([new(-1, 0)]),
        new([new(0, -1)]),
        new([new(-1, 0), new(0, -1)]),
        new([new(0, -1)]),
        new([new(-1, -1)], new(3, 1, 2)),
        new([new(-1, -1)]),
        new([new(-1, -1)]),
        new([new(-1, -1), new(0, 0)]),
        new([new(-1, -1)], new(2, 0, 3)),
        new([new(-1, -1)]),
        new([new(-1, -1)], new(0, 1, 2)),
        new([new(-1, -1)], new(1, 0, 3)),
        new([new(-1, -1)]),
    ];

    /// <summary>For the mesh that is being built.</summary>
    static readonly List<(Rect Place, Rect Uv)> quads = [];

    readonly List<TileInfo> _tilesInfo = [];
    float _alphaAnimation = 1;
    Vector2 _animationAnchor = new(0.5f);
    Color[] colors = [];

    public IReadOnlyList<TileInfo> tilesInfo => _tilesInfo;

    /// <summary>0 nothing is seen, 0.5 it fades out away from the anchor, 1 all is seen.</summary>
    public float alphaAnimation
    {
        get => _alphaAnimation;
        set
        {
            if (_alphaAnimation == value)
                return;
            _alphaAnimation = value;
            UpdateVertexColors();
        }
    }

    /// <summary>From where it appears, as shares of the area.</summary>
    public Vector2 animationAnchor
    {
        get => _animationAnchor;
        set
        {
            if (_animationAnchor == value)
                return;
            _animationAnchor = value;
            UpdateVertexColors();
        }
    }

    public void Clear() => maskSlicer.Clear();

    /// <summary>The mesh follows with the next frame.</summary>
    public void SetMask(int x, int y, bool value) => maskSlicer.SetTile(x, y, value);

    /// <summary>Until the area changes.</summary>
    public void UpdateCellColor(int x, int y, Color color)
    {
        if (meshRenderer.Mesh is not { } mesh)
            return;
        foreach (var tile in _tilesInfo)
            if (tile.InCoord(x, y))
                colors.AsSpan(tile.vertOffset, 4).Fill(color);
        mesh.SetColors(colors);
    }

    /// <summary>Lets a slot that has just joined the area come up softly, within so many seconds.</summary>
    public void FadeIn(int x, int y, float duration) => StartRoutine(FadeInRoutine(x, y, duration));

    IEnumerator FadeInRoutine(int x, int y, float duration)
    {
        for (var t = 0f; t < duration; t += Clock.Delta)
        {
            UpdateCellColor(x, y, Color.White.WithAlpha(t / duration));
            yield return null;
        }
        UpdateCellColor(x, y, Color.White);
    }

    [MethodImpl(MethodImplOptions.AggressiveOptimization)]
    void UpdateVertexColors()
    {
        if (meshRenderer.Mesh is not { } mesh)
            return;
        var size = maskSlicer.AreaSize;
        var point = size * (_animationAnchor - new Vector2(0.5f));
        var reach = (size * Vector2.Max(_animationAnchor, Vector2.One - _animationAnchor)).Length();
        for (var i = 0; i < colors.Length; i++)
        {
            var corner = mesh.Positions[i];
            var distance = Vector2.Distance(point, new(corner.X, corner.Y));
            colors[i].A = Math.Clamp(2 * _alphaAnimation - distance / reach, 0, 1);
        }
        mesh.SetColors(colors);
    }

    [MethodImpl(MethodImplOptions.AggressiveOptimization)]
    protected override Mesh? BuildMesh()
    {
        CreateTilesList();
        var tiles = CollectionsMarshal.AsSpan(_tilesInfo);
        for (var k = 0; k < tiles.Length; k++)
            tiles[k].vertOffset = 4 * k;
        colors = new Color[tiles.Length * 4];
        Array.Fill(colors, Color.White);
        quads.Clear();
        foreach (ref readonly var tile in tiles)
            quads.Add((tile.rect, tile.uv));
        var mesh = BuildMesh(quads);
        mesh?.SetColors(colors);
        return mesh;
    }

    [MethodImpl(MethodImplOptions.AggressiveOptimization)]
    void CreateTilesList()
    {
        _tilesInfo.Clear();
        var slicer = maskSlicer;
        for (var i = 0; i <= slicer.fieldSize.y; i++)
            for (var j = 0; j <= slicer.fieldSize.x; j++)
                if (slicer.CornerAt(j, i) is > 0 and var index)
                    AddCorner(slicer, index, j, i);
    }

    [MethodImpl(MethodImplOptions.AggressiveOptimization)]
    void AddCorner(MaskSlicer slicer, int index, int j, int i)
    {
        var (pieces, layout) = (slicer.maskTiles[index], s_slices[index]);
        for (var k = 0; k < pieces.rects.Count; k++)
        {
            AddPiece(slicer, pieces.rects[k], pieces.offsets[k], layout.indexOffset[k], pieces.rects.Count == 1 ? index : 0, j, i);
            if (layout.inner is not { } inner)
                continue;
            var last = _tilesInfo.Count - 1;
            _tilesInfo[last - inner.o1] = _tilesInfo[last - inner.o1] with { coord1 = _tilesInfo[last - inner.o2].coord1, coord2 = _tilesInfo[last - inner.o3].coord1 };
        }
    }

    /// <summary>Cuts a piece into quads that lie in one slot each.</summary>
    [MethodImpl(MethodImplOptions.AggressiveOptimization)]
    void AddPiece(MaskSlicer slicer, Vector4 r, Vector2 offset, int2 d, int mask, int j, int i)
    {
        var (sheet, tile, s) = (slicer.sprite!.Pixels, slicer.tileSizePx, slicer.tileScale);
        var (width, height) = (r.Z, r.W);
        var (cols, rows) = ((int)(width / tile.X) + 1, (int)(height / tile.Y) + 1);
        var (stepX, stepY) = ((int)(tile.X / cols), (int)(tile.Y / rows));
        for (var w = 0; w < rows; w++)
            for (var c = 0; c < cols; c++)
                _tilesInfo.Add(new(
                    new((offset.X / tile.X + j - slicer.borderSize.X) * s + s * c / cols, (offset.Y / tile.Y + i - slicer.borderSize.Y) * s + s * w / rows,
                        width / tile.X * s / cols, height / tile.Y * s / rows),
                    new((r.X + c * stepX) / sheet.X, (sheet.Y - (r.Y + height / rows + (rows - 1 - w) * stepY)) / sheet.Y,
                        width / sheet.X / cols, height / sheet.Y / rows),
                    mask, new(j + d.x + c, i + d.y + w), null, 0));
    }
}
