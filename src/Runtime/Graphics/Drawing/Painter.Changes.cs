using System.Runtime.InteropServices;

namespace Lirra.Runtime;

// Where a picture differs from the one before. It is told piece by piece: what one renderer draws with one page of pictures.
// What has neither changed nor changed places in the order looks the same wherever nothing else that changed lies over or under it.
public sealed partial class Painter
{
    /// <summary>With more changes than this the whole picture is drawn: to look at each would take longer.</summary>
    const int MostChanges = 2000;

    /// <summary>Of the screen's height squared. How quick something smaller is, a bubble or a spark, nobody can tell.</summary>
    const float SmallArea = 0.0005f;

    /// <summary>Nobody's eyes follow a bubble as they follow a fish.</summary>
    const float SparkShare = 0.25f;

    /// <summary>Heights of the screen that no spark flies from one picture to the next.</summary>
    const float LongestWay = 0.03f;

    readonly record struct Piece(Renderer? Owner, int Batch, int FirstVertex, int FirstIndex);

    Piece[] pieces = new Piece[256];
    int pieceCount;
    Renderer? owner;
    bool isOwnerNew;

    /// <summary>Where each piece is seen; "default" while nobody has asked.</summary>
    Area[] places = new Area[256];

    /// <summary>For each piece the same one of the picture before, or -1.</summary>
    int[] same = new int[256];

    /// <summary>It also looks the same.</summary>
    bool[] isStill = new bool[256];

    Area Whole => new(0, 0, (int)size.X, (int)size.Y);

    void AddPiece()
    {
        if (pieceCount == pieces.Length)
        {
            Array.Resize(ref pieces, pieceCount * 2);
            Array.Resize(ref places, pieceCount * 2);
            Array.Resize(ref same, pieceCount * 2);
            Array.Resize(ref solids, pieceCount * 2);
            Array.Resize(ref isStill, pieceCount * 2);
            Array.Resize(ref waits, pieceCount * 2);
            Array.Resize(ref unrest, pieceCount * 2);
        }
        places[pieceCount] = solids[pieceCount] = default;
        (waits[pieceCount], unrest[pieceCount]) = (0, 0);
        pieces[pieceCount++] = new(owner, batchCount - 1, vertexCount, indexCount);
        isOwnerNew = false;
    }

    /// <summary>How far the quickest piece has moved since the picture before, in heights of the screen.</summary>
    internal float Movement { get; private set; }

    /// <summary>Notes where this picture looks different, pixel by pixel.</summary>
    /// <param name="ground">gets what of it belongs to the ground</param>
    internal void NoteChanges(Painter before, Region region, Region? ground)
    {
        (Movement, GroundPieces) = (0, 0);
        if (ToScreen != before.ToScreen || size != before.size || background != before.background || globals != before.globals)
            region.AddAll();
        if (region.IsWhole)
        {
            Movement = 1;                           // the camera's
            return;
        }
        if (FindSame(before) is not { } isOrdered)
        {
            region.AddAll();
            Movement = 1;
            return;
        }
        if (!isOrdered)
            KeepLongestOrder();
        if (ground != null)
            KeepGround(before);
        var (changes, old) = (0, 0);
        for (var i = 0; i < pieceCount && changes < MostChanges; i++)
            if (same[i] < 0)
            {
                AddTo(region, i);
                if (i < GroundPieces)
                    AddTo(ground!, i);
                changes++;
            }
            else
            {
                for (; old < same[i]; old++)
                    Leave();
                if (isStill[i])
                    places[i] = before.places[old];
                else
                {
                    AddMoved(region, i, before, old);
                    if (i < GroundPieces)
                        AddMoved(ground!, i, before, old);
                }
                old++;
            }
        while (old < before.pieceCount && changes < MostChanges)
        {
            Leave();
            old++;
        }
        if (changes >= MostChanges)
        {
            region.AddAll();
            GroundPieces = 0;
        }

        void Leave()
        {
            before.AddTo(region, old);
            if (old < before.GroundPieces)
                before.AddTo(ground!, old);
            changes++;
        }
    }

    /// <returns>whether all that are the same also stand in the same order; null when too many have moved</returns>
    bool? FindSame(Painter before)
    {
        var moved = 0;
        var (shift, last, isIndexed, isOrdered) = (0, -1, false, true);
        var states = (Now: -1, Before: -1, AreSame: false);
        for (var i = 0; i < pieceCount; i++)
        {
            var piece = pieces[i];
            same[i] = -1;
            var old = i + shift;
            if (old >= before.pieceCount || before.pieces[old].Owner != piece.Owner)
            {
                if (i > 0 && pieces[i - 1].Owner == piece.Owner)
                    continue;                       // it has more pieces than before
                if (!isIndexed)
                    before.Index();
                isIndexed = true;
                old = piece.Owner!.FirstPiece;
                if (old >= before.pieceCount || before.pieces[old].Owner != piece.Owner)
                    continue;
                shift = old - i;
            }
            var oldBatch = before.pieces[old].Batch;
            if (states.Now != piece.Batch || states.Before != oldBatch)
                states = (piece.Batch, oldBatch, batches[piece.Batch].LooksLike(before.batches[oldBatch]));
            if (!states.AreSame || !HasSameTriangles(i, before, old))
            {
                NoteUnrest(i, before, old, hasChanged: true);
                continue;
            }
            isStill[i] = HasSameCorners(i, before, old) || Wait(i, before, old);
            if (!isStill[i])
            {
                if (PlaceOf(i).Size > size.Y * size.Y * SmallArea)
                    NoteMovement(i, before.CornersOf(old));
                if (++moved == MostChanges)
                    return null;
            }
            same[i] = old;
            isOrdered &= old > last;
            last = old;
        }
        return isOrdered;
    }

    void Index()
    {
        for (var i = pieceCount - 1; i >= 0; i--)
            pieces[i].Owner!.FirstPiece = i;
    }

    bool HasSameCorners(int piece, Painter before, int old)
        => MemoryMarshal.AsBytes(CornersOf(piece)).SequenceEqual(MemoryMarshal.AsBytes(before.CornersOf(old)));

    bool HasSameTriangles(int piece, Painter before, int old)
    {
        if (CornersOf(piece).Length != before.CornersOf(old).Length)
            return false;
        var now = IndicesOf(piece);
        var then = before.IndicesOf(old);
        if (now.Length != then.Length)
            return false;
        var shift = pieces[piece].FirstVertex - before.pieces[old].FirstVertex;
        if (shift == 0)
            return now.SequenceEqual(then);
        for (var i = 0; i < now.Length; i++)
            if (now[i] != then[i] + shift)
                return false;
        return true;
    }

    /// <summary>Of many corners the mean counts. When one spark goes out, others take its place in the list: those have not moved.</summary>
    void NoteMovement(int piece, ReadOnlySpan<Vertex> then)
    {
        var now = CornersOf(piece);
        if (now[0].Uv != then[0].Uv && now[^1].Uv != then[^1].Uv)
            return;                                 // another picture, a wing that beats
        var isSpark = pieces[piece].Owner is ParticleView;
        var (sum, perUnit) = (0f, MathF.Abs(ToScreen.M22) / 2);
        for (var i = 0; i < now.Length; i++)
        {
            var far = (MathF.Abs(now[i].Position.X - then[i].Position.X) + MathF.Abs(now[i].Position.Y - then[i].Position.Y)) * perUnit;
            sum += !isSpark ? far : far < LongestWay ? far * SparkShare : 0;
        }
        // Some of the way may be from pictures for which it waited.
        Movement = MathF.Max(Movement, sum / now.Length - 2 * UnseenWayBetween / size.Y);
    }

    /// <summary>What changed places counts as changed: the longest row of pieces that kept their order is what stays.</summary>
    void KeepLongestOrder()
    {
        // The last piece of the best row of each length, and for each piece the one before it in its row.
        var ends = new List<int>();
        var previous = new int[pieceCount];
        for (var i = 0; i < pieceCount; i++)
        {
            if (same[i] < 0)
                continue;
            var (low, high) = (0, ends.Count);
            while (low < high)
            {
                var middle = (low + high) / 2;
                if (same[ends[middle]] < same[i])
                    low = middle + 1;
                else
                    high = middle;
            }
            previous[i] = low > 0 ? ends[low - 1] : -1;
            if (low == ends.Count)
                ends.Add(i);
            else
                ends[low] = i;
        }
        var kept = ends.Count > 0 ? ends[^1] : -1;
        for (var i = pieceCount - 1; i >= 0; i--)
            if (i == kept)
                kept = previous[i];
            else
                same[i] = -1;
    }

    int EndVertex(int piece) => piece + 1 < pieceCount ? pieces[piece + 1].FirstVertex : vertexCount;
    int EndIndex(int piece) => piece + 1 < pieceCount ? pieces[piece + 1].FirstIndex : indexCount;
    ReadOnlySpan<Vertex> CornersOf(int piece) => vertices.AsSpan(pieces[piece].FirstVertex..EndVertex(piece));
    ReadOnlySpan<int> IndicesOf(int piece) => indices.AsSpan(pieces[piece].FirstIndex..EndIndex(piece));

    /// <summary>The pixels that a piece may touch.</summary>
    Area PlaceOf(int piece)
    {
        if (places[piece] == default)
            places[piece] = Measure(CornersOf(piece)).And(AreaOf(batches[pieces[piece].Batch].Clip));
        return places[piece];
    }

    Area Measure(ReadOnlySpan<Vertex> corners)
    {
        // Half a pixel may be added by rounding, so one more on each side is sure to hold all.
        const int margin = 1;

        var (low, high) = (new Vector2(float.MaxValue), new Vector2(float.MinValue));
        foreach (ref readonly var corner in corners)
        {
            var seen = Vector4.Transform(corner.Position, ToScreen);
            if (seen.W < 1e-4f)
                return Whole;                       // beside or behind a perspective camera
            var at = new Vector2(seen.X, seen.Y) / seen.W;
            (low, high) = (Vector2.Min(low, at), Vector2.Max(high, at));
        }
        low = Vector2.Clamp((low + Vector2.One) / 2 * size, -Vector2.One, size + Vector2.One);
        high = Vector2.Clamp((high + Vector2.One) / 2 * size, -Vector2.One, size + Vector2.One);
        return new((int)MathF.Floor(low.X) - margin, (int)MathF.Floor(low.Y) - margin, (int)MathF.Ceiling(high.X) + margin, (int)MathF.Ceiling(high.Y) + margin);
    }

    /// <summary>The pixels inside a box of the world; all without one.</summary>
    internal Area AreaOf(Bounds? clip)
    {
        if (clip is not { } box)
            return Whole;
        // Two areas that don't meet leave a box turned inside out: nothing is seen through it.
        if (box.Min.X >= box.Max.X || box.Min.Y >= box.Max.Y)
            return new(1, 1, 0, 0);
        var (a, b) = (ToPixel(box.Min), ToPixel(box.Max));
        var (low, high) = (Vector2.Clamp(Vector2.Min(a, b), Vector2.Zero, size), Vector2.Clamp(Vector2.Max(a, b), Vector2.Zero, size));
        return new((int)MathF.Round(low.X), (int)MathF.Round(low.Y), (int)MathF.Round(high.X), (int)MathF.Round(high.Y));
    }

    Vector2 ToPixel(Vector3 world)
    {
        var seen = Vector4.Transform(new Vector4(world, 1), ToScreen);
        return (new Vector2(seen.X, seen.Y) / (seen.W == 0 ? 1 : seen.W) / 2 + new Vector2(0.5f)) * size;
    }
}
