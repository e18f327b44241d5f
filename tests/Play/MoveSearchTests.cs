/*
 * Checks the search for possible moves and the mixing of the board that relies on the same rules.
 * Small boards are laid from letters, then MatchAnalizator.FindMoves or the session is asked, and
 * the answer is compared with swaps worked out by hand. Coordinates count from the lower left, so
 * the last row of a plan is y = 0. Other tests make sure that the search puts back what it tries
 * out, and that mixing keeps the pieces and ends even when it can't succeed.
 */
using Lirra.Tests.Board;

namespace Lirra.Tests.Play;

public class MoveSearchTests : BoardTest
{
    /// <summary>
    /// Sorted as text, so that the tests don't depend on the order in which the search finds the
    /// moves.
    /// </summary>
    static string[] Moves() => [.. MatchAnalizator.FindMoves(false, true).Select(move => $"{move.from}>{move.to} {move.solution!.count}").Order()];

    /// <summary>
    /// In the second board, blue from (0, 0) goes right to make "gbbb", and the green at (2, 1)
    /// goes right to make "rrrg": two moves of three pieces.
    /// </summary>
    [Theory]
    [InlineData("rgrb|brgb", "(1, 0)>(1, 1) 3")]                // up into the gap
    [InlineData("rrgr|bgbb", "(0, 0)>(1, 0) 3;(2, 1)>(3, 1) 3")]
    [InlineData("rgbr|gbrg", "")]
    [InlineData("rr_r", "(3, 0)>(2, 0) 3")]                     // into an empty slot
    public void ListsEverySwapThatMatches(string rows, string expected)
    {
        Play(rows.Split('|'));
        Assert.Equal(expected.Split(';', StringSplitOptions.RemoveEmptyEntries).Order(), Moves());
        Assert.Equal(expected != "", SessionAssistant.main.IsThereAnyMoves());
    }

    [Fact]
    public void ASwapThatMatchesOnBothSidesIsWorthBoth()
    {
        Play(["rrgr", "ggrg"]);
        // The swap is looked up from its lower slot, so the solution is that of the red piece
        // arriving above.
        var move = MatchAnalizator.FindMoves(false, true).Find(move => move.from == new int2(2, 0) && move.to == new int2(2, 1))!;
        // Four red above and four green below.
        Assert.Equal(4, move.solution!.count);
        Assert.Equal(2 * move.solution.potential, move.potencial);
    }

    [Fact]
    public void SearchingLeavesTheBoardAsItWas()
    {
        Play(["rgrb", "brgb", "gbry"]);
        // ToArray takes the picture now. A lazy query would run only at the comparison and show
        // the board after the search on both sides.
        var before = Slot.all.Values.Select(slot => (slot.chip, slot.chip!.Object.Parent, slot.chip.Object.LocalPosition)).ToArray();
        // A mark from an earlier swap, set to see that the search leaves it alone or restores it.
        At(1, 1).swapInfo.swapFrom = Slot.GetSlot(0, 0);
        MatchAnalizator.FindMoves(false, true);
        Assert.Equal(before, Slot.all.Values.Select(slot => (slot.chip, slot.chip!.Object.Parent, slot.chip.Object.LocalPosition)));
        Assert.All(Slot.all.Values, slot => Assert.Same(slot, slot.chip!.slot));
        Assert.Same(Slot.GetSlot(0, 0), At(1, 1).swapInfo.swapFrom);
    }

    [Fact]
    public void TheBestMoveEarnsTheBestSpecialPiece()
    {
        // Three green could be had at the lower left, but four red at the top.
        Play(["rrgr", "bgrb", "gbgb"]);
        var best = SessionAssistant.main.GetBestMove()!;
        Assert.Equal((new int2(2, 1), new int2(2, 2)), (best.from, best.to));
    }

    [Fact]
    public void AReshuffledBoardHasMovesAndNoMatches()
    {
        for (var seed = 0; seed < 20; seed++)
        {
            // Seeding comes before the board is laid, so a seed that fails can be run again.
            Dice.Seed(seed);
            Play([".........", "....  ...", ".........", ".........", "........."]);
            var colours = Slot.all.Values.Select(slot => slot.chip!.id).Order().ToArray();
            var moved = Session.Reshuffle();
            Assert.Empty(MatchAnalizator.FindSolutions());
            Assert.True(Session.IsThereAnyMoves());
            // Sorted colours are compared, because mixing may change where pieces lie but not
            // which there are.
            Assert.Equal(colours, Slot.all.Values.Select(slot => slot.chip!.id).Order());
            Assert.All(Slot.all.Values, slot => Assert.Same(slot.Object, slot.chip!.Object.Parent));
            Assert.NotEmpty(moved);
        }
    }

    [Fact]
    public void ABoardOfOneColourGivesUpReshuffling()
    {
        // No order of six equal pieces is free of matches, so the mix has to stop by itself and
        // leave the board as it was.
        Play(["rrr", "rrr"]);
        Session.Reshuffle();
        Assert.Equal("rrr\nrrr", Picture());
    }
}
