namespace Lirra.Game;

/// <summary>
/// Draws a stand with its spiral from straight pictures, which it bends. Each half turn on the near side is a band, the lowest first:
/// the wall, the columns over its seams, the path on the floor, and the plate's edge.
/// </summary>
public sealed class SpiralView : Renderer
{
    sealed class Band(Sprite picture, Mesh mesh)
    {
        public readonly Sprite Picture = picture;
        public readonly Mesh Mesh = mesh;
    }

    /// <summary>Lengths along the path between two corners.</summary>
    const float CornerStep = 37.5f;

    const float WallHeight = 460, ColumnWidth = 400, RimDrop = 86;

    /// <summary>Half turns below and above the view that a screen can show.</summary>
    const int Below = 1, Above = 5;

    public Spiral spiral = null!;

    /// <summary>The wall of each tier, from the lowest up.</summary>
    public List<Sprite> tiers = [];

    public Sprite column = null!, ribbon = null!, rim = null!;

    readonly List<Band> bands = [];
    readonly List<Vector3> positions = [];
    readonly List<Vector2> uvs = [];
    readonly List<Color> colors = [];
    readonly List<int> indices = [];
    float view = float.NaN;
    int used;

    public override Bounds LocalBounds => Bounds.Around(default, new(100, 100, 0));

    protected override void LateStep()
    {
        if (spiral.View == view)
            return;
        view = spiral.View;
        used = 0;
        for (var turn = -Below; turn <= Above; turn++)
            AddHalfTurn(turn);
        bands.RemoveRange(used, bands.Count - used);
    }

    protected override void Draw(Painter painter)
    {
        foreach (var band in bands)
            painter.Draw(band.Mesh, band.Picture, Object.ToWorld, Shade);
    }

    void AddHalfTurn(int turn)
    {
        var middle = view + turn * spiral.turn;
        var (low, high) = (MathF.Max(middle - spiral.turn / 4, spiral.from), MathF.Min(middle + spiral.turn / 4, spiral.to));
        if (low >= high)
            return;
        // Pictures are as long as a turn: where one ends within the half turn, the next begins.
        var (first, last) = ((int)MathF.Floor(low / spiral.turn), (int)MathF.Floor(high / spiral.turn));
        for (var tier = first; tier <= last; tier++)
            AddPart(tiers[Math.Clamp(tier, 0, tiers.Count - 1)], turn, tier, low, high, WallTop, static (_, _) => (0, 0));
        for (var seam = first; seam <= last + 1; seam++)
            Add(column, turn, seam * spiral.turn - ColumnWidth / 2, ColumnWidth, low, high, static (spiral, along) => WallTop(spiral, along) with { Lane = 0.02f }, static (_, _) => (0.02f, 0));
        for (var tier = first; tier <= last; tier++)
            AddPart(ribbon, turn, tier, low, high, static (_, _) => (0, 0), static (_, _) => (1, 0));
        for (var tier = first; tier <= last; tier++)
            AddPart(rim, turn, tier, low, high, static (_, _) => (1, 4), static (_, _) => (1, -RimDrop));
    }

    void AddPart(Sprite picture, int turn, int tier, float low, float high, Edge top, Edge bottom)
        => Add(picture, turn, tier * spiral.turn, spiral.turn, low, high, top, bottom);

    /// <summary>An edge of a picture at a place along the path: its lane, and its height above the floor.</summary>
    delegate (float Lane, float Up) Edge(Spiral spiral, float along);

    /// <summary>The topmost wall ends under the lid.</summary>
    static (float Lane, float Up) WallTop(Spiral spiral, float along)
    {
        var size = MathF.Pow(spiral.shrink, (along - spiral.to) / spiral.turn);
        return (0, Math.Clamp(spiral.rise * (size - 1) / (1 - spiral.shrink) / size + 40 / size, 0, WallHeight));
    }

    /// <param name="start">where the picture begins, and how long it is laid</param>
    void Add(Sprite picture, int turn, float start, float length, float low, float high, Edge top, Edge bottom)
    {
        (low, high) = (MathF.Max(low, start), MathF.Min(high, start + length));
        if (low >= high)
            return;
        positions.Clear();
        uvs.Clear();
        colors.Clear();
        indices.Clear();
        // A flat triangle first: it says how large the picture is, whatever the view, so that it isn't drawn anew at each turn.
        var size = MathF.Pow(spiral.shrink, Math.Max(turn, 0)) * length / Spiral.Unit;
        for (var i = 0; i < 2; i++)
            AddCorner(new(i * size, 0, 0), new(i, 0), Color.White);
        indices.AddRange([0, 1, 0]);
        var count = Math.Max(1, (int)MathF.Ceiling((high - low) / CornerStep));
        for (var i = 0; i <= count; i++)
        {
            var along = low + (high - low) * i / count;
            var shade = ShadeAt(along - view);
            var (u, upper, lower) = ((along - start) / length, top(spiral, along), bottom(spiral, along));
            // What stands under the lid is cut off at its top, not squeezed.
            var v = upper.Lane == lower.Lane && lower.Up == 0 ? upper.Up / WallHeight : 1;
            AddCorner(new(spiral.See(along - view, upper.Lane, upper.Up).Place, 0), new(u, v), shade);
            AddCorner(new(spiral.See(along - view, lower.Lane, lower.Up).Place, 0), new(u, 0), shade);
            if (i > 0)
            {
                var corner = positions.Count - 4;
                indices.AddRange([corner, corner + 1, corner + 2, corner + 1, corner + 3, corner + 2]);
            }
        }
        if (used == bands.Count || bands[used].Picture != picture)
            bands.Insert(used, new(picture, new() { Name = picture.Name }));
        bands[used++].Mesh.Set([.. positions], [.. uvs], [.. colors], [.. indices]);
    }

    void AddCorner(Vector3 position, Vector2 uv, Color color)
    {
        positions.Add(position);
        uvs.Add(uv);
        colors.Add(color);
    }

    /// <summary>Light falls from the left in front; what is far away is darker, and shadows are violet.</summary>
    Color ShadeAt(float ahead)
    {
        var (sin, near) = MathF.SinCos(MathF.Tau * ahead / spiral.turn);
        var side = MathF.Atan2(sin, near);
        var light = 1 - MathF.Pow(MathF.Max(0, side + 0.2f), 1.6f) * 0.2f - MathF.Max(0, -side - 0.9f) * 0.22f;
        var far = 1 - 0.1f * Math.Clamp((MathF.Abs(ahead) - 1000) / 2600, 0, 1);
        return new(MathF.Pow(light, 1.25f) * far, MathF.Pow(light, 1.6f) * far, MathF.Pow(light, 0.7f), 1);
    }
}
