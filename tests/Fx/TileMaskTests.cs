/*
 * Builds fog areas from small maps of text and checks the mesh made of them: its quads, their
 * pictures, colours and alpha. Area copies the FogMask asset, sets its size, marks the slots and
 * lets a frame pass, because SetMask alone builds no mesh. The tests then read tilesInfo, which
 * holds a record for each quad, and the mesh itself.
 */
namespace Lirra.Tests.Fx;

public class TileMaskTests : WorldTest
{
    static MaskSlicerRenderer Area(int width, int height)
    {
        var item = Assets.Copy("FogMask");
        item.Get<MaskSlicer>()!.fieldSize = new(width, height);
        return item.Get<MaskSlicerRenderer>()!;
    }

    /// <summary>Rows from the top; # belongs to the area.</summary>
    static MaskSlicerRenderer Area(params string[] rows)
    {
        var area = Area(rows[0].Length, rows.Length);
        // The text counts rows from the top, the mask from the bottom: in "##", "#." the first row
        // becomes y = 1 and the gap is slot (1, 0).
        for (var y = 0; y < rows.Length; y++)
            for (var x = 0; x < rows[y].Length; x++)
                area.SetMask(x, rows.Length - 1 - y, rows[y][x] == '#');
        Frames(1);
        return area;
    }

    [Fact]
    public void ASingleSlotIsPutTogetherFromItsFourCorners()
    {
        var area = Area("#");
        // A slot without neighbours gets four quads, each with a single bit in its mask; the order
        // is part of the check.
        Assert.Equal([2, 1, 4, 8], area.tilesInfo.Select(tile => tile.mask));
        Assert.All(area.tilesInfo, tile => Assert.Equal(int2.zero, tile.coord1));
        var bounds = area.meshRenderer.Mesh!.Bounds;
        Assert.Equal(.7111111f, bounds.Size.X, .0001f);
        Assert.Equal(Vector3.Zero, bounds.Center);
    }

    [Theory]
    [InlineData("##/##")]
    [InlineData("##/#.")]
    [InlineData(".#/##")]
    [InlineData("#./.#")]
    [InlineData("###/#.#/###")]
    [InlineData(".#..#/####./..###")]
    public void EveryQuadShowsItsQuarterOfASlotOnce(string rows)
    {
        var area = Area(rows.Split('/'));
        var slot = .7111111f;
        var places = new HashSet<(int, int)>();
        foreach (var tile in area.tilesInfo)
        {
            // The place in half slots: a quad at x = .3555 gives 1. No two quads may share a
            // quarter.
            var quarter = ((int)MathF.Round(tile.rect.X / slot * 2), (int)MathF.Round(tile.rect.Y / slot * 2));
            Assert.True(places.Add(quarter), $"{quarter} is covered twice");
            Assert.Equal(slot / 2, tile.rect.Width, .0001f);
            // The sheet's pieces are 128 wide, 32 apart, and show a quarter where the corner's picture has it.
            var (u, v) = (tile.uv.X * 640 % 160 - 16, (1 - tile.uv.Y - tile.uv.Height) * 640 % 160 - 16);
            // A quad at an even column shows the right half of its piece, one at an odd column the
            // left half. Below zero this holds too, since -1 % 2 is -1 and so not 0.
            Assert.Equal((quarter.Item1 % 2 == 0 ? 64 : 0, quarter.Item2 % 2 == 0 ? 0 : 64), ((int)MathF.Round(u), (int)MathF.Round(v)));
        }
    }

    [Fact]
    public void TheQuadInTheEmptyCornerBelongsToBothNeighbours()
    {
        var area = Area("##", "#.");
        area.UpdateCellColor(0, 0, new(1, 0, 0));
        area.UpdateCellColor(1, 1, new(0, 1, 0));
        var corner = area.tilesInfo.Single(tile => tile.coord2 != null);
        Assert.True(corner.InCoord(0, 0) && corner.InCoord(1, 1) && !corner.InCoord(1, 0));
        // Both slots colour the shared quad, and the later call wins: green over red.
        Assert.Equal(new Color(0, 1, 0), area.meshRenderer.Mesh!.Colors[corner.vertOffset]);
    }

    [Fact]
    public void ManyChangesBuildTheMeshOnceAndAnotherSizeEmptiesIt()
    {
        // Nothing is marked yet, so there is no mesh even after a frame.
        var area = Area(3, 3);
        Frames(1);
        var builds = 0;
        area.maskSlicer.OnGeometryChanged += () => builds++;
        for (var i = 0; i < 9; i++)
            area.SetMask(i % 3, i / 3, true);
        Assert.Null(area.meshRenderer.Mesh);
        Frames(3);
        Assert.Equal(1, builds);
        // Setting the same size again keeps the mask; only a different size clears it.
        area.maskSlicer.fieldSize = new(3, 3);
        Assert.True(area.maskSlicer.IsTileVisible(2, 2));
        area.maskSlicer.fieldSize = new(2, 2);
        Assert.False(area.maskSlicer.IsTileVisible(0, 0));
    }

    [Fact]
    public void ItFadesOutAwayFromItsAnchor()
    {
        var area = Area("###", "###", "###");
        area.animationAnchor = default;
        area.alphaAnimation = .5f;
        var mesh = area.meshRenderer.Mesh!;
        // The smallest sum of X and Y is the lower left corner of the mesh, the largest the upper
        // right one.
        var sums = mesh.Positions.ToArray().Select(corner => corner.X + corner.Y).ToList();
        // Half way through, the corner next to the anchor is still opaque while the far one is
        // gone.
        Assert.Equal((1f, 0f), (mesh.Colors[sums.IndexOf(sums.Min())].A, MathF.Round(mesh.Colors[sums.IndexOf(sums.Max())].A, 4)));
        area.alphaAnimation = 1;
        Assert.All(mesh.Colors.ToArray(), color => Assert.Equal(1, color.A));
    }
}
