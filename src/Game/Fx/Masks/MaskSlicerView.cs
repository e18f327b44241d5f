using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;

namespace Lirra.Game;

/// <summary>Draws an area's outline as a mesh, anew whenever the area changes.</summary>
public abstract class MaskSlicerView : Component
{
    // For the mesh that is being built. Thousands of corners in new memory each time would take longer than all the rest.
    static readonly List<Vector3> positions = [];
    static readonly List<Vector2> uvs = [];
    static readonly List<int> indices = [];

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
    /// <remarks>Thousands of them, but seldom: so it is compiled well from the start.</remarks>
    [MethodImpl(MethodImplOptions.AggressiveOptimization)]
    protected Mesh? BuildMesh(List<(Rect Place, Rect Uv)> tiles)
    {
        if (tiles.Count == 0)
            return null;
        var shift = maskSlicer.pivot * maskSlicer.AreaSize;
        var places = Room(positions, tiles.Count * 4);
        var parts = Room(uvs, tiles.Count * 4);
        var corners = Room(indices, tiles.Count * 6);
        var v = 0;
        foreach (ref readonly var tile in CollectionsMarshal.AsSpan(tiles))
        {
            var (low, high) = (tile.Place.Min - shift, tile.Place.Max - shift);
            (places[v], places[v + 1], places[v + 2], places[v + 3]) = (new(low, 0), new(high.X, low.Y, 0), new(low.X, high.Y, 0), new(high, 0));
            (low, high) = (tile.Uv.Min, tile.Uv.Max);
            (parts[v], parts[v + 1], parts[v + 2], parts[v + 3]) = (low, new(high.X, low.Y), new(low.X, high.Y), high);
            var first = v / 4 * 6;
            (corners[first], corners[first + 1], corners[first + 2], corners[first + 3], corners[first + 4], corners[first + 5]) = (v, v + 2, v + 1, v + 1, v + 2, v + 3);
            v += 4;
        }
        var mesh = new Mesh { Name = "SlicerMesh" };
        mesh.Set(places, parts, [], corners);
        return mesh;
    }

    static Span<T> Room<T>(List<T> list, int count)
    {
        CollectionsMarshal.SetCount(list, count);
        return CollectionsMarshal.AsSpan(list);
    }
}
