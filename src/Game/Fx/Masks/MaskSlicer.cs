namespace Lirra.Game;

/// <summary>
/// Which slots belong to an area (fog, foam, night, the river), and the pieces from which its outline is put together. Meshes
/// are built by those that listen to it, once a frame however much has changed.
/// </summary>
public sealed class MaskSlicer : Component
{
    /// <summary>The pieces for one way in which the slots around a grid corner are filled.</summary>
    public sealed class MaskTile
    {
        /// <summary>Left, top, width and height in the sheet; y points down.</summary>
        public List<Vector4> rects = [];

        /// <summary>For each: its lower left corner as seen from the grid corner, y up.</summary>
        public List<Vector2> offsets = [];
    }

    /// <summary>Ways to fill the four slots around a corner: above left counts 1, above right 2, below right 4, below left 8.</summary>
    public static readonly int TilesAmount = 16;

    public MaskTile[] maskTiles = [];
    Sprite? _sprite;
    int2 _fieldSize = new(9, 9);
    Vector2 _pivot = new(0.5f), _tileSizePx = new(100), _borderSize;
    float _tileScale = 1;
    bool _inverse, _dirty;
    bool[,]? maskMap;

    public event Action OnGeometryChanged = static () => { };

    /// <summary>The sheet that holds the pieces.</summary>
    [Authored]
    public Sprite? sprite
    {
        get => _sprite;
        set => Set(ref _sprite, value);
    }

    /// <summary>Slots across and up. Another size empties all.</summary>
    [Authored]
    public int2 fieldSize
    {
        get => _fieldSize;
        set
        {
            if (_fieldSize == value)
                return;
            Set(ref _fieldSize, value);
            Clear();
        }
    }

    /// <summary>The point of the area on the object's place, as shares of its size.</summary>
    [Authored]
    public Vector2 pivot
    {
        get => _pivot;
        set => Set(ref _pivot, value);
    }

    /// <summary>Size of a slot in the sheet.</summary>
    [Authored]
    public Vector2 tileSizePx
    {
        get => _tileSizePx;
        set => Set(ref _tileSizePx, value);
    }

    /// <summary>Size of a slot in the world.</summary>
    [Authored]
    public float tileScale
    {
        get => _tileScale;
        set => Set(ref _tileScale, value);
    }

    /// <summary>Slots of margin on either side.</summary>
    [Authored]
    public Vector2 borderSize
    {
        get => _borderSize;
        set => Set(ref _borderSize, value);
    }

    /// <summary>What is not set belongs to the area, and the other way round.</summary>
    [Authored]
    public bool inverse
    {
        get => _inverse;
        set => Set(ref _inverse, value);
    }

    /// <summary>What is drawn, with its margins, in world units.</summary>
    internal Vector2 AreaSize => (2 * _borderSize + new Vector2(_fieldSize.x, _fieldSize.y)) * _tileScale;

    void Set<T>(ref T field, T value)
    {
        if (EqualityComparer<T>.Default.Equals(field, value))
            return;
        field = value;
        _dirty = true;
    }

    public void SetDirty() => _dirty = true;

    /// <summary>Empties all slots; shows with the next change.</summary>
    public void Clear() => maskMap = new bool[_fieldSize.x, _fieldSize.y];

    /// <summary>Nothing outside the field is ever visible.</summary>
    public bool IsTileVisible(int x, int y)
        => x >= 0 && y >= 0 && maskMap != null && x < _fieldSize.x && y < _fieldSize.y && maskMap[x, y] != _inverse;

    internal void SetTile(int x, int y, bool value)
    {
        maskMap ??= new bool[_fieldSize.x, _fieldSize.y];
        if (x < 0 || y < 0 || x >= maskMap.GetLength(0) || y >= maskMap.GetLength(1))
            throw new ArgumentOutOfRangeException(nameof(x), $"{this} has {_fieldSize.x} x {_fieldSize.y} slots, but ({x}, {y}) was set");
        maskMap[x, y] = value;
        _dirty = true;
    }

    /// <summary>How the slots around the lower left corner of a slot are filled, 0 to 15.</summary>
    public int CornerAt(int x, int y)
        => (IsTileVisible(x - 1, y) ? 1 : 0) | (IsTileVisible(x, y) ? 2 : 0) | (IsTileVisible(x, y - 1) ? 4 : 0) | (IsTileVisible(x - 1, y - 1) ? 8 : 0);

    protected override void OnEnable()
    {
        Clear();
        _dirty = false;
    }

    protected override void Step()
    {
        if (!_dirty)
            return;
        OnGeometryChanged();
        _dirty = false;
    }
}
