/*
 * Checks how matches around one slot are found and rated. A test lays a small board from rows of
 * letters with Play, hands a slot to MatchAnalizator, and Describe turns the Solution into text
 * such as "3/3 5 SimpleBomb", so that one string compares shape, size and reward. The last test
 * needs no board: it covers the numbering of solutions and the equality of Pair.
 */
using Lirra.Tests.Board;

namespace Lirra.Tests.Play;

public class MatchTests : BoardTest
{
    /// <summary>What the match at a place looks like: length of its lines, pieces, and the special piece it earns.</summary>
    static string Describe(Solution? found) => found == null
        ? "-"
        : $"{(found.q ? "square" : $"{found.count_H}/{found.count_V}")} {found.count} {found.GetCombinations()?.chip}".TrimEnd();

    /// <summary>
    /// The two numbers are the horizontal and the vertical line, then comes the total. In the T,
    /// three across and three down make 5, not 6, because the crossing piece counts once.
    /// </summary>
    [Theory]
    [InlineData("rrrg", 0, "3/0 3")]
    [InlineData("rrgr", 0, "-")]
    [InlineData("rrrr", 1, "4/0 4 CrossBomb")]
    [InlineData("rrrrr", 2, "5/0 5 ColorBomb")]
    [InlineData("rrrg|rgbb|rbgg", 0, "3/3 5 SimpleBomb")]       // an L, seen from its corner
    [InlineData("rrrg|rgbb|rbgg", 1, "3/0 3")]                  // and from one of its ends
    [InlineData("grrr|ggrb|bbrg", 2, "3/3 5 SimpleBomb")]       // a T
    [InlineData("brrr|ggbr|gbgb", 2, "3/0 3")]                  // one more above or below is no line
    public void LinesAreFoundFromEachOfTheirPieces(string rows, int x, string expected)
    {
        Play(rows.Split('|'));
        // The rows are written from the top down, so height - 1 is the first one, and x picks the
        // piece in it.
        Assert.Equal(expected, Describe(MatchAnalizator.MatchAnaliz(Slot.GetSlot(x, Field.height - 1)!)));
    }

    [Theory]
    [InlineData("rrg|rrb", "square 4 Ladybird")]
    [InlineData("rrg|rrr", "square 5 Ladybird")]                // the fifth bursts with it
    [InlineData("rrr|rrr", "square 6 Ladybird")]                // two squares share the piece in the middle
    [InlineData("rrg|rgr", "-")]
    public void SquaresTakeTheirNeighboursAlong(string rows, string expected)
    {
        Play(rows.Split('|'));
        // In two rows of three, (1, 1) is the middle of the upper row, the one piece there that
        // can belong to a left and a right square at once.
        Assert.Equal(expected, Describe(MatchAnalizator.MatchSquareAnaliz(Slot.GetSlot(1, 1)!)));
    }

    [Fact]
    public void WhatMovesOrCantMatchEndsALineAndALandingWaitsForIt()
    {
        // The busy fourth piece cuts the line of four to three. FindFallSolutions doesn't settle
        // for those three: it returns nothing and reports that it waits.
        Play(["rrrrg"]);
        At(3, 0).busy = true;
        Assert.Equal("3/0 3", Describe(MatchAnalizator.MatchAnaliz(Slot.GetSlot(0, 0)!)));
        Assert.Empty(MatchAnalizator.FindFallSolutions(Slot.GetSlot(0, 0)!, out var waiting));
        Assert.True(waiting);

        At(3, 0).busy = false;
        Assert.NotEmpty(MatchAnalizator.FindFallSolutions(Slot.GetSlot(0, 0)!, out waiting));
        Assert.False(waiting);

        // Without the third slot only two red ones are left side by side, which is no match.
        Slot.GetSlot(2, 0)!.RemoveProperty(Slot.Property.Matchable);
        Assert.Null(MatchAnalizator.MatchAnaliz(Slot.GetSlot(0, 0)!));
    }

    [Fact]
    public void APieceOfAllColoursTakesTheBetterOneAndKeepsItsOwn()
    {
        // With the piece at 2, red makes a line of three and blue one of four, so blue, colour 2,
        // has to win.
        Play(["rr.bbb"]);
        At(2, 0).id = Chip.universalColorId;
        var found = MatchAnalizator.MatchAnaliz(Slot.GetSlot(2, 0)!)!;
        Assert.Equal((2, 4), (found.chipColorId, found.count));
        Assert.Equal(Chip.universalColorId, At(2, 0).id);
    }

    [Fact]
    public void TheBoardsMatchesAreListedFromEachSlot()
    {
        Play(["rrrb", "gbgb"]);
        // One line of three gives three entries, one for each slot in it, not one for the match.
        Assert.Equal(3, MatchAnalizator.FindSolutions().Count);
    }

    [Fact]
    public void NumbersOfMatchesOnlyGrow()
    {
        var first = Solution.NextId();
        // The tuple is evaluated from left to right, so MaxId is read after NextId has raised it.
        // Pairs that are equal in either order must also share a hash code, or lookups by hash
        // would miss them.
        Assert.Equal((first + 1, first + 1), (Solution.NextId(), Solution.MaxId));
        Assert.Equal(new Pair("A", "B"), new Pair("B", "A"));
        Assert.Equal(new Pair("A", "B").GetHashCode(), new Pair("B", "A").GetHashCode());
    }
}
