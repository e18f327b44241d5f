using System.Runtime.InteropServices;

namespace Lirra.Runtime;

// Somebody always breathes and something always sways. Of what moves only the triangles that do are drawn anew; and as long as nobody can
// see it, they wait.
public sealed partial class Painter
{
    /// <summary>Pixels, and shares of a colour, by which a corner may be off for a moment.</summary>
    const float UnseenWay = 0.6f, UnseenShade = 0.02f;

    /// <summary>
    /// The same for every other picture where the processor draws. So things that creep, each at its own pace, are drawn anew in the same
    /// pictures, and what overlaps only once.
    /// </summary>
    const float UnseenWayBetween = 1;

    /// <summary>Pictures in a row that a piece may wait. What has come to rest lies exactly where it belongs.</summary>
    const int LongestWait = 10;

    /// <summary>Pieces of more triangles are taken as a whole, and so are those of fewer pixels.</summary>
    const int MostTriangles = 600, LeastPixels = 64 * 64;

    /// <summary>For how many pictures each piece has been waiting.</summary>
    byte[] waits = new byte[256];

    /// <summary>Corners that have hardly moved stay where they were.</summary>
    /// <returns>whether now all look as before</returns>
    bool Wait(int piece, Painter before, int old)
    {
        var isFlat = ToScreen.M14 == 0 && ToScreen.M24 == 0 && ToScreen.M34 == 0;
        if (!isFlat || SpriteSheets.IsExact || before.waits[old] == LongestWait)
            return false;
        var now = vertices.AsSpan(pieces[piece].FirstVertex..EndVertex(piece));
        var then = before.CornersOf(old);
        var way = Card.IsSoftware && SpriteSheets.Frame % 2 == 1 ? UnseenWayBetween : UnseenWay;
        var (areAll, isAny) = (true, false);
        for (var i = 0; i < now.Length; i++)
        {
            if (IsNear(now[i], then[i], way))
                (now[i], isAny) = (then[i], true);
            else
                areAll = false;
        }
        waits[piece] = (byte)(isAny ? before.waits[old] + 1 : 0);
        return areAll;
    }

    /// <param name="most">pixels to each side</param>
    bool IsNear(in Vertex one, in Vertex other, float most)
    {
        var way = Vector3.TransformNormal(one.Position - other.Position, ToScreen);
        return MathF.Abs(way.X) * size.X < 2 * most && MathF.Abs(way.Y) * size.Y < 2 * most
            && one.Uv == other.Uv && one.Spot == other.Spot && one.Edge == other.Edge && one.Color.IsNear(other.Color, UnseenShade);
    }

    /// <summary>Where a piece is seen: sparks all over the screen leave most of it as it is.</summary>
    void AddTo(Region region, int piece)
    {
        var triangles = IndicesOf(piece);
        var place = PlaceOf(piece);
        if (triangles.Length <= 6 || triangles.Length > 3 * MostTriangles || place.Size < LeastPixels)
            region.Add(place);
        else
            for (var i = 0; i < triangles.Length; i += 3)
                region.Add(Measure([vertices[triangles[i]], vertices[triangles[i + 1]], vertices[triangles[i + 2]]]).And(place));
    }

    /// <summary>Where a piece looks different from the one it was.</summary>
    void AddMoved(Region region, int piece, Painter before, int old)
    {
        var triangles = IndicesOf(piece);
        if (triangles.Length <= 6 || triangles.Length > 3 * MostTriangles)
        {
            region.Add(PlaceOf(piece));
            region.Add(before.PlaceOf(old));
            return;
        }
        var clip = AreaOf(batches[pieces[piece].Batch].Clip);
        var shift = before.pieces[old].FirstVertex - pieces[piece].FirstVertex;
        for (var i = 0; i < triangles.Length; i += 3)
        {
            var (a, b, c) = (triangles[i], triangles[i + 1], triangles[i + 2]);
            if (!HasMoved(a) && !HasMoved(b) && !HasMoved(c))
                continue;
            region.Add(Measure([vertices[a], vertices[b], vertices[c]]).And(clip));
            region.Add(Measure([before.vertices[a + shift], before.vertices[b + shift], before.vertices[c + shift]]).And(clip));
        }

        bool HasMoved(int corner) => !MemoryMarshal.AsBytes(vertices.AsSpan(corner, 1)).SequenceEqual(MemoryMarshal.AsBytes(before.vertices.AsSpan(corner + shift, 1)));
    }
}
