/*
 * Collects sprites, meshes and letters as corners, triangle indices and batches, a batch being a
 * run of indices drawn in one state. Begin(Camera) starts a picture, Begin(Renderer) sets the
 * state for what that renderer draws next. A draw finds its raster, cuts its pieces, then calls
 * Use to pick the batch, Reserve to make room, and writes its corners last; that order must hold,
 * since Reserve counts into the batch that Use chose. Use also opens the pieces by which two
 * pictures are compared and hidden parts found. The arrays outlive a picture; only the counts go
 * back to zero.
 */
namespace Lirra.Runtime;

/// <summary>What renderers draw with. It collects neighbours that look alike into one call of the graphics card.</summary>
public sealed partial class Painter
{
    // More repeats than any screen shows; a mistaken size must not stop the game.
    const int MostTiles = 20_000;

    /// <summary>
    /// Only the first vertexCount, indexCount and batchCount entries are valid; what lies beyond
    /// them may be left from earlier pictures.
    /// </summary>
    Vertex[] vertices = new Vertex[4096];
    int[] indices = new int[6144];
    Batch[] batches = new Batch[64];
    int vertexCount, indexCount, batchCount;
    /// <summary>
    /// The state for whatever is drawn next. Begin fills it, Use adds the page and the first index.
    /// </summary>
    Batch next;
    /// <summary>
    /// When set, it takes the place of whichever sprite is handed to Draw.
    /// </summary>
    Texture? picture;
    /// <summary>
    /// Size, background and globals are noted when the picture begins, because NoteChanges compares
    /// them with those of the picture before: one difference and the whole screen counts as
    /// changed.
    /// </summary>
    Vector2 size;
    Color? background;
    int globals;

    /// <summary>The camera that is being drawn.</summary>
    public Camera Camera { get; private set; } = null!;

    /// <summary>
    /// These spans look into the present arrays. Reserve may replace an array by a larger one, so
    /// fetch them after the last draw.
    /// </summary>
    internal ReadOnlySpan<Vertex> Vertices => vertices.AsSpan(0, vertexCount);
    internal ReadOnlySpan<int> Indices => indices.AsSpan(0, indexCount);
    internal ReadOnlySpan<Batch> Batches => batches.AsSpan(0, batchCount);

    /// <summary>Something is a mask or is cut by one.</summary>
    internal bool UsesStencil { get; private set; }

    /// <summary>Pictures that were asked for but are not drawn yet.</summary>
    internal int Missing { get; private set; }

    /// <summary>From the world to the screen as it stood when the drawing began.</summary>
    internal Matrix4x4 ToScreen { get; private set; }

    internal void Begin(Camera camera)
    {
        Camera = camera;
        // Vectors are multiplied from the left, so the camera's matrix comes first and the
        // projection second.
        ToScreen = camera.ToCamera * camera.Projection;
        (size, background, globals) = (new(Screen.Width, Screen.Height), camera.Background, Material.Globals.Version);
        vertexCount = indexCount = batchCount = pieceCount = Missing = 0;
        UsesStencil = false;
    }

    /// <summary>
    /// Opens no batch and no piece yet. Use does so at the first thing really drawn, so a renderer
    /// that draws nothing leaves no trace in the lists.
    /// </summary>
    internal void Begin(Renderer renderer)
    {
        (owner, isOwnerNew) = (renderer, true);
        var material = renderer.Material;
        // A material with a comparison of its own keeps its stencil whatever the mask interaction
        // says. Otherwise reference 0 is compared by Less for Inside and by Equal for the other
        // interaction. Time stays 0 for a shader that doesn't move, so the clock alone makes no
        // two batches differ.
        next = new()
        {
            Material = material, Values = renderer.OwnValues, Clip = renderer.Clip,
            Version = material.Version + (renderer.OwnValues?.Version ?? 0), Time = material.Shader.Moves ? material.Shader.Time : 0,
            Stencil = renderer.MaskInteraction == MaskInteraction.None || material.Stencil.Comparison != Comparison.Always ? material.Stencil
                : material.Stencil with { Reference = 0, Comparison = renderer.MaskInteraction == MaskInteraction.Inside ? Comparison.Less : Comparison.Equal },
        };
        // Comes after the mask interaction, so a renderer's own values win over it.
        if (renderer.OwnValues is { } values)
            next.Stencil = Override(next.Stencil, values);
        // The renderer's own texture goes before the material's. With neither this is null, and
        // the sprite given to Draw is used.
        picture = next.Values?.GetTexture(Material.TextureId) ?? material.Texture;
    }

    /// <summary>
    /// No real screen has size zero, so NoteChanges finds a difference when it next compares with
    /// this picture, and has all of it drawn.
    /// </summary>
    internal void Forget() => size = default;

    /// <summary>Gives the corners drawn since the first one other colours.</summary>
    internal void Tint(int first, GameObject of, Func<Vector2, Color> tint)
    {
        // Corners are tinted after they were written, so this reaches from the first one to the
        // last drawn so far. Colours are multiplied: a second call tints again.
        foreach (ref var corner in vertices.AsSpan(first, vertexCount - first))
        {
            // Corners are stored in world space, but the tint is asked for a place in the object's
            // own space.
            var at = of.ToLocal(corner.Position);
            corner.Color = corner.Color.Times(tint(new(at.X, at.Y)));
        }
    }

    /// <summary>For drawing a texture through a material, without camera or renderer.</summary>
    internal void Begin(Texture texture, Material material)
    {
        // Camera, ToScreen and size keep their values. With no batch left, the first Use opens
        // both a batch and a piece, though isOwnerNew isn't set here.
        vertexCount = indexCount = batchCount = pieceCount = Missing = 0;
        owner = null;
        next = new() { Material = material, Stencil = Stencil.None };
        picture = texture;
    }

    /// <summary>
    /// Replaces only the parts for which a value was set. The floats lose their fraction: 2.9
    /// becomes 2.
    /// </summary>
    static Stencil Override(Stencil stencil, MaterialValues values)
    {
        if (values.Has(Material.StencilId)) stencil = stencil with { Reference = (int)values.GetFloat(Material.StencilId) };
        if (values.Has(Material.ComparisonId)) stencil = stencil with { Comparison = (Comparison)(int)values.GetFloat(Material.ComparisonId) };
        if (values.Has(Material.ReadMaskId)) stencil = stencil with { ReadMask = (int)values.GetFloat(Material.ReadMaskId) };
        if (values.Has(Material.ColorMaskId)) stencil = stencil with { ColorMask = (int)values.GetFloat(Material.ColorMaskId) };
        return stencil;
    }

    /// <summary>The whole sprite with its pivot at the matrix's origin, in world units.</summary>
    public void Draw(Sprite sprite, in Matrix4x4 toWorld, Color color, bool additive = false)
        => Draw(sprite, toWorld, new SpriteShape(-sprite.Pivot * sprite.Size, sprite.Size), color, additive);

    public void Draw(Sprite sprite, in Matrix4x4 toWorld, in SpriteShape shape, Color color, bool additive = false)
    {
        sprite = picture?.Sprite ?? sprite;
        var isWhole = shape.Mode != SpriteMode.Simple || next.Material.Shader.NeedsWhole;
        // Length of one file pixel in the object's space: a sprite of 100 pixels drawn 2 units
        // wide gives 0.02. A negative size counts like a positive one.
        var perUnit = shape.Mode != SpriteMode.Simple ? new(shape.Unit) : Vector2.Abs(shape.Size) / sprite.Pixels;
        var density = DensityOf(toWorld, perUnit);
        var isInSquares = picture == null && !isWhole && sprite.IsNear(density);
        // Without a raster nothing is added. Find has then counted it as missing, unless the
        // sprite is broken or has no size on the screen.
        if ((picture?.Raster ?? Find(sprite, density, isWhole, isInSquares)) is not { } raster)
            return;
        if (shape.Mode == SpriteMode.Simple)
        {
            var wide = sprite.Overhang == Vector4.Zero ? shape : WithOverhang(shape, sprite);
            var whole = new Brush(toWorld, new(color, additive), raster, wide);
            // With squares, this raster only fills the places whose square isn't there yet.
            if (isInSquares)
                DrawSquares(whole, sprite, density);
            else
                Add(whole, wide.Low, wide.Low + wide.Size, Vector2.Zero, Vector2.One);
            return;
        }
        var brush = new Brush(toWorld, new(color, additive), raster, shape);
        if (shape.Mode == SpriteMode.Sliced)
            DrawSlices(brush, sprite);
        else
            DrawTiles(brush, sprite);
    }

    /// <summary>
    /// Widens the shape by what the picture has beyond its edges: X left, Y top, Z right, W bottom.
    /// Add mirrors a flipped shape about its own middle, so the right overhang then lies on the
    /// left and the sides are swapped here. At 0.02 units per pixel, X = 10 and Z = 5 move the left
    /// edge by 0.2, or by 0.1 when flipped.
    /// </summary>
    static SpriteShape WithOverhang(in SpriteShape shape, Sprite sprite)
    {
        var over = sprite.Overhang;
        var unit = shape.Size / sprite.Pixels;
        return shape with { Low = shape.Low - new Vector2(shape.FlipX ? over.Z : over.X, shape.FlipY ? over.Y : over.W) * unit, Size = sprite.Drawn * unit };
    }

    /// <summary>Triangles; their uvs run over the sprite from its lower left corner. Without a sprite they show their colours.</summary>
    public void Draw(Mesh mesh, Sprite? sprite, in Matrix4x4 toWorld, Color color, bool additive = false)
    {
        var positions = mesh.Positions;
        var uvs = mesh.Uvs;
        var colors = mesh.Colors;
        // Leaves before Use, so an empty mesh opens neither batch nor piece.
        if (mesh.Indices.Length == 0)
            return;
        var raster = picture?.Raster;
        sprite = picture?.Sprite ?? sprite;
        if (raster == null && sprite != null)
        {
            raster = Find(sprite, DensityOf(toWorld, new(mesh.LengthPerUv / sprite.Pixels.X)), isWhole: true);
            if (raster == null)
                return;
        }
        // Without a raster, low and size below are zero, so all corners read the same point of the
        // white page and only their colours show.
        Use(raster?.Page ?? Card.White);
        Reserve(positions.Length, mesh.Indices.Length);
        var low = raster?.UvLow ?? default;
        var size = raster?.UvHigh - raster?.UvLow ?? default;
        var whole = new PackedColor(color, additive);
        for (var i = 0; i < positions.Length; i++)
        {
            var uv = uvs.Length > 0 ? uvs[i] : default;
            // Uv is the place on the page, Spot the place within the sprite. For a raster from
            // 0.25 to 0.75 on the page, a uv of 0.5 lands at 0.5, one of 1 at 0.75.
            vertices[vertexCount + i] = new()
            {
                Position = Vector3.Transform(positions[i], toWorld), Uv = low + uv * size, Spot = new((Half)uv.X, (Half)uv.Y),
                Color = colors.Length > 0 ? new(colors[i] * color, additive) : whole,
            };
        }
        // A mesh counts its corners from 0, the list from the picture's first. So vertexCount may
        // grow only after this loop.
        foreach (var index in mesh.Indices)
            indices[indexCount++] = vertexCount + index;
        vertexCount += positions.Length;
    }

    /// <param name="edge">distance from the centre line at which the ink ends, in font units</param>
    internal void Draw(LetterPicture picture, in Matrix4x4 toWorld, float edge, PackedColor color)
    {
        Use(LetterSheet.Page);
        Reserve(4, 6);
        AddQuad(toWorld, picture.Low, picture.Low + picture.Size, picture.UvLow, picture.UvHigh, Vector2.Zero, Vector2.One, color, edge);
    }

    /// <summary>Pixels on the screen for one unit of a picture's file.</summary>
    /// <param name="perUnit">the unit's length in the object's space</param>
    float DensityOf(in Matrix4x4 toWorld, Vector2 perUnit)
    {
        // The length of a matrix row is the scale along that axis, whatever the rotation.
        var x = new Vector3(toWorld.M11, toWorld.M12, toWorld.M13).Length() * perUnit.X;
        var y = new Vector3(toWorld.M21, toWorld.M22, toWorld.M23).Length() * perUnit.Y;
        // The larger axis decides, so a stretched picture is sharp enough in both. Scale 2, 0.02
        // units per pixel and 100 screen pixels per unit give 4.
        return MathF.Max(x, y) * Camera.PixelsPerUnit(toWorld.Translation);
    }

    /// <summary>The picture as sharp as the screen shows it.</summary>
    Raster? Find(Sprite sprite, float density, bool isWhole, bool isBehindSquares = false)
    {
        // What has no size is not seen, and no picture can be drawn for it.
        if (!(density > 0))
            return null;
        var raster = sprite.Find(density, isWhole, isBehindSquares);
        // A broken sprite isn't counted, or it would raise Missing in each picture that shows it.
        if (raster == null && !sprite.IsBroken)
            Missing++;
        return raster;
    }

    /// <summary>
    /// Holds matrix and shape by reference, so a brush may not outlive the variables it was made
    /// from.
    /// </summary>
    readonly ref struct Brush(in Matrix4x4 toWorld, PackedColor color, Raster raster, in SpriteShape shape)
    {
        public readonly ref readonly Matrix4x4 ToWorld = ref toWorld;
        public readonly PackedColor Color = color;
        public readonly Raster Raster = raster;
        public readonly ref readonly SpriteShape Shape = ref shape;
    }

    /// <summary>
    /// Cuts the sprite into three columns and three rows. Borders are in file pixels: X left, Y
    /// top, Z right, W bottom; x and y are the units per pixel by which they are scaled.
    /// </summary>
    void DrawSlices(in Brush brush, Sprite sprite)
    {
        ref readonly var shape = ref brush.Shape;
        var (pixels, borders) = (sprite.Pixels, sprite.Slices);
        // A direction without borders is scaled as a whole, and the other one's borders with it.
        var x = borders.Y + borders.W == 0 ? shape.Size.Y / pixels.Y : shape.Unit;
        var y = borders.X + borders.Z == 0 ? shape.Size.X / pixels.X : shape.Unit;
        // Borders that don't fit shrink together. With 10 pixels on each side at 0.1 they need 2
        // units; if the shape is 1 wide, x becomes 0.05 and the middle column vanishes. The tiny
        // minimum keeps a direction without borders from dividing by zero.
        x *= MathF.Min(1, shape.Size.X / MathF.Max((borders.X + borders.Z) * x, 1e-6f));
        y *= MathF.Min(1, shape.Size.Y / MathF.Max((borders.Y + borders.W) * y, 1e-6f));
        var (low, high) = (shape.Low, shape.Low + shape.Size);
        if (sprite.Overhang != Vector4.Zero)
        {
            var over = sprite.Overhang;
            var unit = new Vector2(borders.X + borders.Z == 0 ? shape.Size.X / pixels.X : x, borders.Y + borders.W == 0 ? shape.Size.Y / pixels.Y : y);
            low -= new Vector2(over.X, over.W) * unit;
            high += new Vector2(over.Z, over.Y) * unit;
            // The box has grown by the overhang, so the borders grow by as much and the inner cuts
            // stay where they were. A direction without borders keeps zero, and is still scaled as
            // a whole.
            borders += new Vector4(borders.X + borders.Z == 0 ? 0 : over.X, borders.Y + borders.W == 0 ? 0 : over.Y,
                borders.X + borders.Z == 0 ? 0 : over.Z, borders.Y + borders.W == 0 ? 0 : over.W);
            pixels = sprite.Drawn;
        }
        ReadOnlySpan<float> columns = [low.X, low.X + borders.X * x, high.X - borders.Z * x, high.X];
        ReadOnlySpan<float> rows = [low.Y, low.Y + borders.W * y, high.Y - borders.Y * y, high.Y];
        // The same cuts as shares of the picture: a left border of 8 pixels out of 32 ends at
        // 0.25.
        ReadOnlySpan<float> fromColumns = [0, borders.X / pixels.X, 1 - borders.Z / pixels.X, 1];
        ReadOnlySpan<float> fromRows = [0, borders.W / pixels.Y, 1 - borders.Y / pixels.Y, 1];
        // Cells without width or height, as where a border is 0, are dropped by Add.
        for (var row = 0; row < 3; row++)
            for (var column = 0; column < 3; column++)
                Add(brush, new(columns[column], rows[row]), new(columns[column + 1], rows[row + 1]),
                    new(fromColumns[column], fromRows[row]), new(fromColumns[column + 1], fromRows[row + 1]));
    }

    void DrawTiles(in Brush brush, Sprite sprite)
    {
        ref readonly var shape = ref brush.Shape;
        var tile = sprite.Pixels * shape.Unit;
        // A started tile counts as one, but 0.001 forgives rounding: 2.5 gives 3 tiles, 3.0004
        // gives 3 and not 4.
        var (columns, rows) = (MathF.Ceiling(shape.Size.X / tile.X - 0.001f), MathF.Ceiling(shape.Size.Y / tile.Y - 0.001f));
        // Written as a negation so that NaN, from a tile and a shape both of size zero, ends here
        // as well.
        if (!(columns * rows <= MostTiles))
            return;
        for (var row = 0; row < rows; row++)
            for (var column = 0; column < columns; column++)
            {
                var low = new Vector2(column, row) * tile;
                // The last tile of a row or column may be cut. If half of it fits, its share of
                // the picture ends at 0.5.
                var size = Vector2.Min(tile, shape.Size - low);
                Add(brush, shape.Low + low, shape.Low + low + size, Vector2.Zero, size / tile);
            }
    }

    /// <summary>One upright piece of a picture: cut to what is filled and to where the picture has anything, then added.</summary>
    /// <param name="from">lower left corner of the part of the picture, 0 to 1</param>
    void Add(in Brush brush, Vector2 low, Vector2 high, Vector2 from, Vector2 to)
    {
        ref readonly var shape = ref brush.Shape;
        var raster = brush.Raster;
        // Mirrors the piece's place about the shape's middle and swaps its ends: in a shape from 0
        // to 4, a piece at 0 to 1 goes to 3 to 4. This comes before the filling, which therefore
        // counts from the side seen on the screen.
        if (shape.FlipX)
            (low.X, high.X, from.X, to.X) = (2 * shape.Low.X + shape.Size.X - high.X, 2 * shape.Low.X + shape.Size.X - low.X, to.X, from.X);
        if (shape.FlipY)
            (low.Y, high.Y, from.Y, to.Y) = (2 * shape.Low.Y + shape.Size.Y - high.Y, 2 * shape.Low.Y + shape.Size.Y - low.Y, to.Y, from.Y);
        if (shape.Fill < 1)
        {
            var (first, last) = (shape.Low, shape.Low + shape.Size);
            switch (shape.From)
            {
                case FillFrom.Left: last.X = first.X + shape.Size.X * shape.Fill; break;
                case FillFrom.Right: first.X = last.X - shape.Size.X * shape.Fill; break;
                case FillFrom.Bottom: last.Y = first.Y + shape.Size.Y * shape.Fill; break;
                case FillFrom.Top: first.Y = last.Y - shape.Size.Y * shape.Fill; break;
            }
            // A piece wholly outside the filled part comes back with its high below its low, and
            // is dropped further down.
            Cut(ref low, ref high, ref from, ref to, first, last);
        }
        if (!raster.IsWhole)
            CutToInk(ref low, ref high, ref from, ref to, raster);
        // Tested before Use, so that what is cut away entirely opens no batch or piece.
        if (!(high.X > low.X && high.Y > low.Y))
            return;
        Use(raster.Page);
        Reserve(4, 6);
        AddQuad(brush.ToWorld, low, high, raster.ToUv(from), raster.ToUv(to), from, to, brush.Color, 0);
        // Must follow Use, since the solid area is noted for the piece opened last.
        if (raster.Solid.High != default)
            NoteSolid(brush, low, high, from, to);
    }

    /// <summary>
    /// Keeps what lies between first and last, and shortens the picture's part in proportion: a
    /// piece from 0 to 4 that shows 0 to 1, cut at 1, shows 0 to 0.25.
    /// </summary>
    static void Cut(ref Vector2 low, ref Vector2 high, ref Vector2 from, ref Vector2 to, Vector2 first, Vector2 last)
    {
        var size = high - low;
        // An empty piece would divide by zero. It stays as it is, and Add drops it.
        if (!(size.X > 0 && size.Y > 0))
            return;
        var newLow = Vector2.Max(low, first);
        var newHigh = Vector2.Min(high, last);
        (from, to) = (from + (to - from) * (newLow - low) / size, from + (to - from) * (newHigh - low) / size);
        (low, high) = (newLow, newHigh);
    }

    /// <summary>
    /// Leaves out the empty rim of a picture. With ink from 0.25 to 0.75, a piece 4 wide that shows
    /// the whole picture shrinks to the part from 1 to 3.
    /// </summary>
    static void CutToInk(ref Vector2 low, ref Vector2 high, ref Vector2 from, ref Vector2 to, Raster raster)
    {
        var span = to - from;
        if (span.X == 0 || span.Y == 0)
            return;
        // Where the ink's corners lie in this piece; flipped pieces run backwards.
        var first = (raster.InkLow - from) / span;
        var last = (raster.InkHigh - from) / span;
        // Min and Max put the ends of flipped pieces in order. If the ink lies wholly outside this
        // piece, both ends are clamped to the same value and nothing is left to draw.
        var (start, end) = (Vector2.Clamp(Vector2.Min(first, last), Vector2.Zero, Vector2.One), Vector2.Clamp(Vector2.Max(first, last), Vector2.Zero, Vector2.One));
        var size = high - low;
        (low, high) = (low + size * start, low + size * end);
        (from, to) = (from + span * start, from + span * end);
    }

    /// <summary>
    /// Works out the four corners from the matrix's rows, as if each point with z = 0 had been
    /// transformed. Room must have been reserved.
    /// </summary>
    void AddQuad(in Matrix4x4 toWorld, Vector2 low, Vector2 high, Vector2 uvLow, Vector2 uvHigh, Vector2 from, Vector2 to, PackedColor color, float edge)
    {
        Half fromX = (Half)from.X, fromY = (Half)from.Y, toX = (Half)to.X, toY = (Half)to.Y;
        var x = new Vector3(toWorld.M11, toWorld.M12, toWorld.M13);
        var y = new Vector3(toWorld.M21, toWorld.M22, toWorld.M23);
        var (left, right) = (toWorld.Translation + x * low.X, toWorld.Translation + x * high.X);
        // Without the translation, which left and right already carry; it must be added only once.
        var (bottom, top) = (y * low.Y, y * high.Y);
        var corner = vertexCount;
        var at = vertices.AsSpan(corner, 4);
        at[0] = new() { Position = left + bottom, Uv = uvLow, Color = color, Spot = new(fromX, fromY), Edge = edge };
        at[1] = new() { Position = right + bottom, Uv = new(uvHigh.X, uvLow.Y), Color = color, Spot = new(toX, fromY), Edge = edge };
        at[2] = new() { Position = left + top, Uv = new(uvLow.X, uvHigh.Y), Color = color, Spot = new(fromX, toY), Edge = edge };
        at[3] = new() { Position = right + top, Uv = uvHigh, Color = color, Spot = new(toX, toY), Edge = edge };
        var index = indices.AsSpan(indexCount, 6);
        // Corners run lower left, lower right, upper left, upper right. Both triangles share the
        // diagonal from 1 to 2 and turn the same way, clockwise with y upwards.
        index[0] = corner;
        index[1] = corner + 2;
        index[2] = corner + 1;
        index[3] = corner + 1;
        index[4] = corner + 2;
        index[5] = corner + 3;
        vertexCount += 4;
        indexCount += 6;
    }

    /// <summary>Goes on with the last call if it may, else begins a new one.</summary>
    void Use(Page page)
    {
        next.Page = page;
        if (batchCount > 0 && batches[batchCount - 1].Takes(next))
        {
            // Another renderer may share the batch but gets a piece of its own, so that changes
            // can be told apart by owner.
            if (isOwnerNew)
                AddPiece();
            return;
        }
        if (batchCount == batches.Length)
            Array.Resize(ref batches, batchCount * 2);
        next.FirstIndex = indexCount;
        batches[batchCount++] = next;
        UsesStencil |= IsMasked(batchCount - 1);
        // A new batch opens a piece even for the same owner, so a piece never spans two batches.
        // AddPiece reads the counts as the piece's start, so it has to run after the batch is
        // stored and before corners are written.
        AddPiece();
    }

    /// <summary>
    /// Grows to double or to what is needed, whichever is more: 4096 full corners and 10000 more
    /// make 14096. Spans taken earlier still point to the old array.
    /// </summary>
    void Reserve(int moreVertices, int moreIndices)
    {
        if (vertexCount + moreVertices > vertices.Length)
            Array.Resize(ref vertices, Math.Max(vertices.Length * 2, vertexCount + moreVertices));
        if (indexCount + moreIndices > indices.Length)
            Array.Resize(ref indices, Math.Max(indices.Length * 2, indexCount + moreIndices));
        // Counts the indices before they are written, so the caller must add exactly as many as it
        // reserved.
        batches[batchCount - 1].IndexCount += moreIndices;
    }
}
