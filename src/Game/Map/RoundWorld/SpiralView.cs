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

    /// <summary>World units in which a cut edge goes over into what lies behind: about a pixel.</summary>
    const float Feather = 0.012f;

    /// <summary>The first two corners only tell a size.</summary>
    const int FirstCorner = 2, CornersOfColumn = 4;

    const float WallHeight = 460, ColumnWidth = 400, RimDrop = 86;

    /// <summary>So far forward from the side the floor's outline is seen against what lies behind.</summary>
    const int ColumnsOfSide = 14;

    /// <summary>Half turns below and above the view that a screen can show.</summary>
    const int Below = 1, Above = 5;

    public Spiral spiral = null!;

    /// <summary>The wall of each tier, from the lowest up.</summary>
    public List<Sprite> tiers = [];

    public Sprite column = null!, ribbon = null!, rim = null!;

    /// <summary>Where a place along the path is drawn, and of what part of the picture.</summary>
    readonly record struct Column(Vector2 Upper, Vector2 Lower, float U, float V, Color Shade);

    readonly List<Band> bands = [];
    readonly List<Column> columns = [];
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
            Add(column, turn, seam * spiral.turn - ColumnWidth / 2, ColumnWidth, low, high,
                static (spiral, along) => WallTop(spiral, along) with { Lane = 0.02f }, static (_, _) => (0.02f, 0));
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
        columns.Clear();
        var count = Math.Max(1, (int)MathF.Ceiling((high - low) / CornerStep));
        var isFloor = top(spiral, low).Up == 0 && bottom(spiral, low).Up == 0;
        for (var i = 0; i <= count; i++)
        {
            var along = low + (high - low) * i / count;
            var (upper, lower) = (top(spiral, along), bottom(spiral, along));
            // What stands under the lid is cut off at its top, not squeezed.
            var v = upper.Lane == lower.Lane && lower.Up == 0 ? upper.Up / WallHeight : 1;
            columns.Add(new(spiral.See(along - view, upper.Lane, upper.Up).Place, spiral.See(along - view, lower.Lane, lower.Up).Place,
                (along - start) / length, v, ShadeAt(along - view)));
        }
        var inside = columns[(count + 1) / 2];                  // at the side, neighbours lie upon each other
        // The floor's outline there is made of many columns' ends.
        for (var i = isFloor ? Math.Min(count, ColumnsOfSide) : 0; i >= 0; i--)
        {
            AddColumn(i, default, 1);
            AddColumn(i, Beyond(columns[i], inside), 0);
        }
        for (var i = 0; i <= count; i++)
            AddColumn(i, default, 1);
        AddColumn(count, Beyond(columns[^1], count > 1 ? inside : columns[0]), 0);
        if (used == bands.Count || bands[used].Picture != picture)
            bands.Insert(used, new(picture, new() { Name = picture.Name }));
        bands[used++].Mesh.Set([.. positions], [.. uvs], [.. colors], [.. indices]);
    }

    /// <summary>Its upper and its lower corner, and beyond each one that can't be seen: so the cut picture has a soft edge.</summary>
    void AddColumn(int i, Vector2 moved, float alpha)
    {
        var column = columns[i];
        var (before, after) = (columns[Math.Max(i - 1, 0)], columns[Math.Min(i + 1, columns.Count - 1)]);
        var (shade, unseen) = (column.Shade with { A = alpha }, column.Shade with { A = 0 });
        AddCorner(new(column.Upper + moved + Across(before.Upper, after.Upper), 0), new(column.U, column.V), unseen);
        AddCorner(new(column.Upper + moved, 0), new(column.U, column.V), shade);
        AddCorner(new(column.Lower + moved, 0), new(column.U, 0), shade);
        AddCorner(new(column.Lower + moved - Across(before.Lower, after.Lower), 0), new(column.U, 0), unseen);
        var corner = positions.Count - 2 * CornersOfColumn;
        if (corner < FirstCorner)
            return;
        for (var row = corner; row < corner + CornersOfColumn - 1; row++)
            indices.AddRange([row, row + 1, row + CornersOfColumn, row + 1, row + CornersOfColumn + 1, row + CornersOfColumn]);
    }

    /// <summary>A feather's width away from a cut end, seen from a column inside.</summary>
    static Vector2 Beyond(Column end, Column inside)
    {
        var away = Across(end.Upper, end.Lower);
        return Vector2.Dot(away, end.Upper + end.Lower - inside.Upper - inside.Lower) < 0 ? -away : away;
    }

    /// <summary>A feather's width to the left of the way from one place to another.</summary>
    static Vector2 Across(Vector2 from, Vector2 to) => to == from ? default : Vector2.Normalize(new(from.Y - to.Y, to.X - from.X)) * Feather;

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
