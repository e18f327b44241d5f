namespace Lirra.Tests.Board;

public class SlotTests : BoardTest
{
    /// <summary>A square of four slots; a wall is named by the slot and the side on which it stands.</summary>
    [Theory]
    [InlineData("", "TopRight Top Right")]
    [InlineData("0x0 Top", "TopRight Right")]
    [InlineData("0x0 Top, 0x0 Right", "")]                      // a corner around the slot
    [InlineData("1x1 Bottom, 1x1 Left", "Top Right")]           // a corner around the other one
    [InlineData("0x0 Top, 1x1 Bottom", "Right")]                // a wall through the corner where they meet
    [InlineData("0x0 Right, 1x1 Left", "Top")]
    [InlineData("0x0 Top, 1x1 Left", "TopRight Right")]         // the wall's two ends leave a gap
    public void WallsCloseSidesAndOnlyInPairsADiagonal(string walls, string open)
    {
        Play(["..", ".."]);
        foreach (var wall in walls.Split(", ", StringSplitOptions.RemoveEmptyEntries))
            AddWall(int2.Parse(wall.Split(' ')[0]), Enum.Parse<Side>(wall.Split(' ')[1]), 0);
        var corner = Slot.GetSlot(0, 0)!;
        Assert.Equal(open, string.Join(' ', new[] { Side.TopRight, Side.Top, Side.Right }.Where(side => corner.partitions.IsWayExist(side, false))));
        Assert.False(corner.partitions.IsWayExist(Side.Left, false));
    }

    static Partition AddWall(int2 coord, Side side, int level)
    {
        var (slot, near) = (Slot.GetSlot(coord)!, Slot.GetSlot(coord + side)!);
        var wall = Assets.Copy<Partition>("Partition", slot.Object);
        wall.level = level;
        slot.partitions.Add(side, wall);
        near.partitions.Add(Utils.MirrorSide(side), wall);
        return wall;
    }

    [Fact]
    public void AWallTakesItsHitsAndThenLetsPiecesThrough()
    {
        Play(["r", "_"], ", \"partitions_horizontal\": { \"keys\": [ \"0x1\" ], \"values\": [ 2 ] }");
        var (above, below) = (Slot.GetSlot(0, 1)!, Slot.GetSlot(0, 0)!);
        var looks = new List<Sprite?>();
        for (var left = 3; left > 0; left--)
        {
            Settle();
            Assert.Equal((left, true), (below.partitions.GetPartitionLevel(Side.Top), above.chip != null));
            looks.Add(above.partitions[Side.Bottom]!.Object.Child("Picture")!.Get<SpriteView>()!.Sprite);
            var solution = Solution.NextId();
            above.partitions.Crush(solution);
            below.partitions.Crush(solution);       // the same hit from the other side counts once
        }
        Assert.False(below.partitions.HasPartition(Side.Top, withDestroying: false));
        Frames(90);
        Settle();
        Assert.Equal((null, true, 3), (above.chip, below.chip != null, looks.Distinct().Count()));
        Assert.Equal(1, Session.partitionCountDone.Value);
    }

    /// <summary>Each hit is another solution; what it leaves is written from the outermost layer inwards.</summary>
    [Fact]
    public void HitsGoThroughTheLayersOfASlotOneByOne()
    {
        Play(["n."], """, "legend": { "n": { "holder": { "contents": [ { "name": "Jelly" }, { "name": "Branch", "level": 1 } ] }, "chipData": { "type": "SimpleChip" } } }""");
        var slot = Slot.GetSlot(0, 0)!;
        var piece = slot.chip!;
        List<string> states = [Describe()];
        for (var hit = 0; hit < 3; hit++)
        {
            var solution = Solution.NextId();
            slot.Crush(solution, "", "");
            slot.Crush(solution, "", "");
            Frames(60);
            states.Add(Describe());
        }
        Assert.Equal(["Branch1 Jelly0, gravity off", "Branch0 Jelly0, gravity off", "Jelly0, gravity on", ", gravity on"], states);
        Assert.False(piece.Exists());

        string Describe() => string.Join(' ', slot.holder.GetContents().Select(content => content.Object.Name + content.level))
            + (slot.slotGravity.enabled ? ", gravity on" : ", gravity off");
    }

    /// <summary>Pieces leave the left column by its lowest slot and come out on top of the right one.</summary>
    [Fact]
    public void ATeleportFillsWhatLiesBelowItsExit()
    {
        Play(["r _", "g _", "t _"], """, "legend": { "t": { "chipData": { "type": "SimpleChip", "color": 2 }, "teleport": "2x2" } }""");
        Assert.Equal("r _\ng _\nb _", Picture());
        Settle();
        Assert.Equal("_ r\n_ g\n_ b", Picture());

        // Nothing goes in until the exit is free.
        Play(["r _", "g _", "t b"], """, "legend": { "t": { "chipData": { "type": "SimpleChip", "color": 2 }, "teleport": "2x0" } }""");
        Settle();
        Assert.Equal("r _\ng _\nb b", Picture());
        Slot.GetSlot(2, 0)!.Crush(Solution.NextId(), "", "");
        Settle();
        Assert.Equal("_ _\nr _\ng b", Picture());
    }

    [Fact]
    public void PortalsGlowWhileTheyAreInSight()
    {
        Play(["r _", "g _", "t _"], """, "legend": { "t": { "chipData": { "type": "SimpleChip", "color": 2 }, "teleport": "2x2" } }""");
        foreach (var slot in new[] { Slot.GetSlot(0, 0)!, Slot.GetSlot(2, 2)! })
        {
            int Light()
            {
                Frames(2);
                return slot.GetBelow<TeleportView>()!.idle!.Particles.Length;
            }
            Assert.True(Light() > 0);
            slot.view.Hide();
            Assert.Equal(0, Light());
            slot.view.Show();
            Assert.True(Light() > 0);
        }
    }

    /// <summary>A hole under a ledge is filled from the side, but not while something above it will fall in.</summary>
    [Theory]
    [InlineData("rx|g_", "__|gr")]
    [InlineData("gr|b_", "g_|br")]
    [InlineData("xr|_b|_g", "__|_b|rg")]
    [InlineData("vv|gb|r_|r_", "")]
    public void PiecesSlideOnlyIntoHolesThatNothingElseFills(string before, string after)
    {
        Play(before.Split('|'), """, "legend": { "x": { "holder": { "contents": [ { "name": "EmptyBlock" } ] } } }""");
        Settle();
        if (after != "")
            Assert.Equal(after.Replace('|', '\n'), Picture());
        else
            Assert.DoesNotContain('_', Picture());
    }

    /// <summary>
    /// A new piece comes out from under the board's edge, and bursts unseen when it is hit there. One that flies off on its way in
    /// is whole again, and so is the last one of a generator that goes.
    /// </summary>
    [Theory]
    [InlineData(false, false)]
    [InlineData(true, false)]
    [InlineData(false, true)]
    public void NewPiecesAreSeenOnlyPastTheEdge(bool isHit, bool isLast)
    {
        Play(["v", "_"]);
        var slot = Slot.GetSlot(0, 0)!;
        while (slot.chip == null)
            Frames(1);
        var piece = slot.chip;
        var picture = piece.gfx.Get<SpriteView>()!;
        var edge = slot.Object.Position.Y + ProjectParameters.main.slot_offset / 2;
        Assert.True(piece.Object.Position.Y > edge);
        Assert.Equal(edge, picture.Clip?.Max.Y);
        if (isLast)
            slot.generator!.Destroy();
        if (isHit)
        {
            piece.destroying = true;
            Frames(1);
            Assert.Equal(edge, picture.Clip?.Max.Y);
            piece.ParentRemove();
        }
        else
            Settle();
        Frames(1);
        Assert.Null(picture.Clip);
    }
}
