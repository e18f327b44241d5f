/*
 * Checks how a ladybird chooses its target and what it does on arrival. Most tests build a
 * Ladybird.SearchingTarget for a ladybird on the board and ask it directly, without a flight; the
 * others hit the ladybird and let it fly. Targets.main must be initialized with the level's
 * targets before a search for them. Ladybird.targetStack holds the slots already chosen, so
 * repeated draws clear it in between.
 */
namespace Lirra.Tests.Pieces;

public class LadybirdTests : PieceTest
{
    const int Draws = 200;

    /// <summary>Where a ladybird in the lower left corner would fly, and how often.</summary>
    Dictionary<int2, int> FindTargets(FieldTarget targets, string wanted = "")
    {
        // Block, ice, roots, bomb and blue piece occur once each, at 4x4, 1x3, 2x1, 3x3 and 1x2,
        // so a search for one of them has a single right answer.
        Lay("rrgr#", "gigSr", "rbrgr", "grnrg", "Lgrrx");
        Targets.main.Initializate(targets);
        Session.countOfEachTargetCount.Clear();
        if (wanted != "")
            Session.SetCountOfEachTargetCount(wanted, 5);
        At(0, 0).busy = true;   // as when it takes off
        var searching = new Ladybird.SearchingTarget((Ladybird)At(0, 0).logic);
        var found = new Dictionary<int2, int>();
        for (var i = 0; i < Draws; i++)
        {
            var coord = searching.FindTarget()!.coord;
            found[coord] = found.GetValueOrDefault(coord) + 1;
            // Without this, a slot chosen in one draw would still be taken in the next, and the
            // draws wouldn't be independent.
            Ladybird.targetStack.Clear();
        }
        return found;
    }

    [Theory]
    [InlineData(FieldTarget.Block, "", 4, 4)]
    [InlineData(FieldTarget.Ice, "", 1, 3)]
    [InlineData(FieldTarget.Branch, "", 2, 1)]
    [InlineData(FieldTarget.Chip, "SimpleChipBlue", 1, 2)]
    [InlineData(FieldTarget.AllBoosters, "", 3, 3)]
    public void ItFliesToWhatTheLevelAsksFor(FieldTarget target, string wanted, int x, int y)
        => Assert.Equal([new int2(x, y)], FindTargets(target, wanted).Keys);

    [Fact]
    public void ALevelsTargetsHaveTheSameChance()
    {
        var found = FindTargets(FieldTarget.Block | FieldTarget.Chip, "SimpleChipRed");
        // One block stands against eleven plain red pieces. If every slot had the same chance, the
        // block would get about 17 of 200 draws; with equal chances for the two targets it gets
        // about 100, and 70 to 130 pass.
        Assert.InRange(found[new(4, 4)], Draws * 0.35f, Draws * 0.65f);
    }

    [Fact]
    public void WithoutATargetItSparesFreeBombs() => Assert.DoesNotContain(new int2(3, 3), FindTargets(FieldTarget.Endless).Keys);

    /// <summary>A hit on a slot without a piece, or on a covered one, doesn't reach the walls around it.</summary>
    [Theory]
    [InlineData("_")]
    [InlineData("x")]
    public void ItHitsAWallFromWhereItCan(string below)
    {
        // The wall runs below 0x2. The slot on its other side, 0x1, is missing or covered, which
        // leaves 0x2.
        Play(["g b", $"{below} g", "L r"], Legend + """, "partitions_horizontal": { "keys": [ "0x2" ], "values": [ 0 ] }""");
        Targets.main.Initializate(FieldTarget.Partition);
        for (var i = 0; i < 20; i++, Ladybird.targetStack.Clear())
            Assert.Equal(new int2(0, 2), new Ladybird.SearchingTarget((Ladybird)At(0, 0).logic).FindTarget()!.coord);
    }

    [Fact]
    public void TheBombThatItCarriesSpreadsItsJamToo()
    {
        Lay("rgbrg", "gbrgb", "brLrg", "rgbrg", "gbrgb");
        Jam.JamIt(Slot.GetSlot(2, 2), Jam.Player);
        ((Ladybird)At(2, 2).logic).seed = "CrossBomb";
        Hit(2, 2);
        Settle(3000);
        var jammed = Slot.all.Values.Where(static slot => slot.jam != null).ToList();
        // The carried bomb goes off wherever the ladybird lands, so any full row or column of five
        // will do.
        Assert.Contains(Enumerable.Range(0, 5), line => jammed.Count(slot => slot.x == line) == 5 || jammed.Count(slot => slot.y == line) == 5);
    }

    /// <summary>What it came for has gone when it arrives: it goes on to the next, and hits something in any case.</summary>
    [Fact]
    public void ItLooksAgainWhenItsTargetHasGone()
    {
        Lay("#rgrgrg#", "rgrgrgrg", "gLgrgrgr");
        Targets.main.Initializate(FieldTarget.Block);
        Hit(1, 0);
        Frames(24);
        // The only ladybird has chosen one of the two blocks by now and is on its way.
        var first = Assert.Single(Ladybird.targetStack);
        first.holder.GetContent<Block>()!.Object.Destroy();
        // Blocks that are being destroyed don't count here, and the first slot is left out, so
        // exactly one remains.
        var second = Slot.all.Values.Single(slot => slot.holder.Have<Block>(withDestroying: false) && slot != first).holder.GetContent<Block>()!;
        Settle();
        Frames(60);
        Assert.True(!second.Exists() || second.level == 0);
        Assert.Empty(Ladybird.targetStack);
    }
}
