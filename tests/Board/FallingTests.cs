namespace Lirra.Tests.Board;

/// <summary>What is known about the way of pieces before they fall.</summary>
public class FallingTests : BoardTest
{
    /// <summary>Pieces come in at the top left. Written are the slots of each way, then those to clear, then how much a hit there removes.</summary>
    [Theory]
    [InlineData("r|g|_", "", "02 01 00", "02 01", "02 01", 2)]
    [InlineData("r|g|_", "0x1", "02 01 00", "02 01 00", "02 01", 2)]            // a wall ends what can be cleared, not what counts
    [InlineData("r |x_|__", "", "02 11 10", "02", "02", 1)]                      // past what never goes away
    [InlineData("r |_ |bg", "", "02 01 00", "02 00", "", 1)]
    [InlineData("_t|__|__", "", "02 01 00", "", "", 0)]
    public void TheWayOfNewPiecesAndWhatStandsInIt(string plan, string walls, string way, string toClear, string hit, int removed)
    {
        var keys = string.Join(", ", walls.Split(' ', StringSplitOptions.RemoveEmptyEntries).Select(wall => $"\"{wall}\""));
        Play(plan.Split('|'), $$"""
            , "legend": { "x": { "holder": { "contents": [ { "name": "EmptyBlock" } ] } }, "t": { "teleport": "0x0" } }
            , "partitions_horizontal": { "keys": [ {{keys}} ], "values": [ {{(keys == "" ? "" : 1)}} ] }
            """);
        var path = new FallingPath(Slot.GetSlot(0, 2)!);
        var route = Assert.Single(path.routes);
        Assert.Equal(way, Names(route.allSlots));
        Assert.Equal(toClear, Names(path.availableSlots));
        List<Slot> area = [.. hit.Split(' ', StringSplitOptions.RemoveEmptyEntries).Select(name => Slot.GetSlot(name[0] - '0', name[1] - '0')!)];
        Assert.Equal(removed, route.GetPathLength(area));
    }

    /// <summary>The board's own events may come later than the piece: what it had before it in its old slot says nothing any more.</summary>
    [Fact]
    public void APieceInAnotherSlotHasAnotherWay()
    {
        Play(["r_", "gb"]);
        var path = new FallingPath(At(0, 1));
        Assert.Equal("01 00", Names(path.availableSlots));
        Slot.GetSlot(1, 1)!.chip = At(0, 1);
        Assert.Equal("11 10", Names(Assert.Single(path.routes).allSlots));
        Assert.Equal("11 10", Names(path.availableSlots));
    }

    static string Names(List<Slot> slots) => string.Join(' ', slots.Select(slot => $"{slot.x}{slot.y}"));

    /// <summary>The breeze gets to each slot a tenth of a second after the one above, and leaves every piece as it was.</summary>
    [Fact]
    public void ABreezeRunsDownTheBoardFromItsGenerators()
    {
        var level = Draw(["vv", "rg", "gr", "rg", "gr"]);
        level.gravityAnimation = true;
        Play(level);
        Frames(3);
        GravityAnimation.StartAnimation();
        var began = new SortedDictionary<int, int>();
        for (var frame = 1; frame < 60; frame++)
        {
            Frames(1);
            foreach (var slot in Slot.all.Values)
                if (slot.chip!.gfx.LocalPosition.Y < 0)
                    began.TryAdd(slot.y * 2 + slot.x, frame);
        }
        Assert.Equal([3, 3, 2, 2, 1, 1, 0, 0], began.Values.Select(frame => MathF.Round((frame - began[7]) / 3f)));
        Assert.All(Slot.all.Values, slot => Assert.Equal((Vector3.Zero, 0), (slot.chip!.gfx.LocalPosition, slot.chip.gfx.Angle)));
    }

    /// <summary>Rounding can bring a piece into its slot's middle a step too early.</summary>
    [Fact]
    public void APieceThatIsThereByAHairStillLands()
    {
        Play(["rgb", "gbr"]);
        Settle();
        var piece = At(1, 1);
        var order = piece.GetBelow<SpriteView>()!.Order;
        piece.Object.LocalPosition = new(0, .5f, 0);
        Frames(3);
        Assert.NotEqual(order, piece.GetBelow<SpriteView>()!.Order);
        piece.Object.LocalPosition = Vector3.Zero;
        Frames(2);
        Assert.Equal((order, false), (piece.GetBelow<SpriteView>()!.Order, piece.busy));
        Assert.Contains(Enum.GetNames<Side>(), side => piece.IsPlaying("Hit" + side));
    }
}
