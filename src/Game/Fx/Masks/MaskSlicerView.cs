using System.Runtime.CompilerServices;

namespace Lirra.Game;

/// <summary>Draws an area's outline as a mesh, anew whenever the area changes.</summary>
public abstract class MaskSlicerView : Component
{
    public MaskSlicer maskSlicer = null!;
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

    public void UpdateMeshImmediate()
    {
        if (!maskSlicer.Exists())
            return;
        meshRenderer.Sprite = maskSlicer.sprite;
        meshRenderer.Mesh = maskSlicer.sprite != null && maskSlicer.fieldSize != int2.zero ? BuildMesh() : null;
    }

    protected abstract Mesh? BuildMesh();

    /// <summary>One quad a tile: its place in the area, and its part of the sheet.</summary>
    /// <remarks>Thousands of them, mostly once: so it is compiled well at once, like all that builds or recolours them.</remarks>
    [MethodImpl(MethodImplOptions.AggressiveOptimization)]
    protected Mesh? BuildMesh(IReadOnlyList<(Rect Place, Rect Uv)> tiles)
    {
        if (tiles.Count == 0)
            return null;
        var shift = maskSlicer.pivot * maskSlicer.AreaSize;
        var positions = new Vector3[tiles.Count * 4];
        var uvs = new Vector2[positions.Length];
        var indices = new int[tiles.Count * 6];
        for (var k = 0; k < tiles.Count; k++)
        {
            var v = 4 * k;
            var (low, high) = (tiles[k].Place.Min - shift, tiles[k].Place.Max - shift);
            (positions[v], positions[v + 1], positions[v + 2], positions[v + 3]) = (new(low, 0), new(high.X, low.Y, 0), new(low.X, high.Y, 0), new(high, 0));
            (low, high) = (tiles[k].Uv.Min, tiles[k].Uv.Max);
            (uvs[v], uvs[v + 1], uvs[v + 2], uvs[v + 3]) = (low, new(high.X, low.Y), new(low.X, high.Y), high);
            ((ReadOnlySpan<int>)[v, v + 2, v + 1, v + 1, v + 2, v + 3]).CopyTo(indices.AsSpan(6 * k));
        }
        var mesh = new Mesh { Name = "SlicerMesh" };
        mesh.Set(positions, uvs, [], indices);
        return mesh;
    }
}
