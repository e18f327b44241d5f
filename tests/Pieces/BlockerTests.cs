/*
 * Checks how blocks, ice, roots and empty blocks take hits, what they do to the piece in their
 * slot, and what the session counts. The tests lay a small board, mostly keep the content or chip
 * in a variable before the hit, let frames run and then ask that object, since its slot may have
 * let go of it by then. Hits fall on the slot itself through Hit and Crush, or come from a
 * neighbour through CrushAround.
 */
namespace Lirra.Tests.Pieces;

public class BlockerTests : PieceTest
{
    static T Content<T>(int x, int y) where T : ISlotContent => Slot.GetSlot(x, y)!.holder.GetContent<T>()!;

    [Fact]
    public void ABlockOpensByHitsBesideItAndFreesItsSlot()
    {
        Lay("rgb", "g#g", "rgb");
        Assert.Equal("FakeChip", At(1, 1).chipType);
        // The block starts at level 1, so it takes one hit to reach 0 and another to open. A new
        // id in each pass makes them two solutions.
        for (var hits = 0; hits < 2; hits++)
        {
            Slot.GetSlot(1, 2)!.CrushAround(Solution.NextId(), matching: true);
            Frames(20);
        }
        Settle();
        Frames(60);
        Assert.True(Slot.GetSlot(1, 1)!.holder.GetContents().Count == 0);
        Assert.Equal(1, Session.blockCountDone.Value);
        Assert.Equal("rgb".Length, Slot.all.Values.Count(slot => slot.y == 0 && slot.chip is { chipType: "SimpleChip" }));
    }

    [Fact]
    public void WhatSleptInABlockIsAtItsTargetWithinThreeSeconds()
    {
        Lay("r#r", "rgb");
        LevelProfileUtils.Current!.targets = FieldTarget.Block;
        var icon = ShowTargets().FindTargetBarItem(FieldTarget.Block, "")!.iconImage!.Object;
        icon.Position = new(1, 4, 90);   // the interface stands far from the board
        var block = Content<Block>(1, 1);
        Hit(1, 1);
        Hit(1, 1);
        Frames(30);
        Assert.Equal(1, Targets.main.GetFlyingCount());
        var nearest = float.PositiveInfinity;
        // The distance is read before each step, because the block is gone once it has arrived.
        // With the 30 frames above, 60 more make three seconds at 30 frames a second.
        for (var frame = 0; frame < 60 && block.Exists(); frame++)
        {
            nearest = MathF.Min(nearest, Vector2.Distance(new(block.Object.Position.X, block.Object.Position.Y), new(icon.Position.X, icon.Position.Y)));
            Frames(1);
        }
        Assert.False(block.Exists());
        Assert.InRange(nearest, 0, 0.01f);
        Assert.Equal(0, Targets.main.GetFlyingCount());
    }

    [Fact]
    public void OneSolutionTakesOneLevelOffOneLayer()
    {
        Lay("rib");
        // The ice starts at level 1. Both calls carry the same id and count as one hit, so it
        // stops at 0.
        var (ice, chip, solution) = (Content<Ice>(1, 0), At(1, 0), Solution.NextId());
        Slot.GetSlot(1, 0)!.Crush(solution, "", "");
        Slot.GetSlot(1, 0)!.Crush(solution, "", "");
        Frames(30);
        Assert.Equal(0, ice.level);
        Assert.False(chip.Exists());
    }

    [Fact]
    public void RootsPinAPieceThatStillMatchesAndOutlivesTheMatch()
    {
        Lay("rnr", "g g");
        var (chip, slot) = (At(1, 1), Slot.GetSlot(1, 1)!);
        Assert.True(chip.IsMatchable(true));
        Assert.True(slot.holder.IsBlocked(withDestroying: false));
        Hit(1, 1);
        Frames(30);
        Assert.True(chip.Exists());
        // Roots that are still being destroyed would count here, so they must have left the holder
        // altogether.
        Assert.False(slot.holder.IsBlocked(withDestroying: true));
        Assert.Equal(1, Session.branchCountDone.Value);
    }

    [Fact]
    public void AnEmptyBlockStays()
    {
        Lay("rxr");
        Hit(1, 0);
        Slot.GetSlot(0, 0)!.CrushAround(Solution.NextId(), matching: true);
        Frames(30);
        Assert.NotNull(Content<EmptyBlock>(1, 0));
        Assert.Null(Slot.GetSlot(1, 0)!.chip);
    }

    [Fact]
    public void ABoardThatIsTakenAwayCountsNothing()
    {
        Lay("#in", "rgb");
        Board.RemoveField();
        Frames(2);
        Assert.Equal((0, 0, 0), (Session.blockCountDone.Value, Session.iceCountDone.Value, Session.branchCountDone.Value));
    }
}
