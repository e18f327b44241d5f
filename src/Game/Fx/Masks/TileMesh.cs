/*
 * Turns a list of tiles into one mesh of quads, in arrays made anew at each call; tile k fills
 * corners 4k to 4k + 3 and indices 6k to 6k + 5.
 */
namespace Lirra.Game;

static class TileMesh
{
    /// <summary>One quad a tile: its place, and its part of the sheet.</summary>
    /// <param name="shift">taken from all places</param>
    public static Mesh? Build(IReadOnlyList<(Rect Place, Rect Uv)> tiles, Vector2 shift)
    {
        if (tiles.Count == 0)
            return null;
        var positions = new Vector3[tiles.Count * 4];
        var uvs = new Vector2[positions.Length];
        var indices = new int[tiles.Count * 6];
        for (var k = 0; k < tiles.Count; k++)
        {
            // Corners go low-left, low-right, high-left, high-right, and both triangles share the
            // edge between the middle two: tile 2 has v = 8 and the indices 8, 10, 9, 9, 10, 11
            // from place 12 on.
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
