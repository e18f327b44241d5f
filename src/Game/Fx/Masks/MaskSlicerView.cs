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
    protected Mesh? BuildMesh(IEnumerable<(Rect Place, Rect Uv)> tiles)
    {
        positions.Clear();
        uvs.Clear();
        indices.Clear();
        var shift = maskSlicer.pivot * maskSlicer.AreaSize;
        foreach (var (place, uv) in tiles)
        {
            var v = positions.Count;
            var (low, high) = (place.Min - shift, place.Max - shift);
            positions.AddRange([new(low, 0), new(high.X, low.Y, 0), new(low.X, high.Y, 0), new(high, 0)]);
            uvs.AddRange([uv.Min, new(uv.Max.X, uv.Min.Y), new(uv.Min.X, uv.Max.Y), uv.Max]);
            indices.AddRange([v, v + 2, v + 1, v + 1, v + 2, v + 3]);
        }
        if (positions.Count == 0)
            return null;
        var mesh = new Mesh { Name = "SlicerMesh" };
        mesh.Set(CollectionsMarshal.AsSpan(positions), CollectionsMarshal.AsSpan(uvs), [], CollectionsMarshal.AsSpan(indices));
        return mesh;
    }
}
