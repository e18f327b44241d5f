/*
 * Sets off bombs, rockets, color bombs and ladybirds, alone or mixed in pairs, and checks what
 * they take, when they do it and whether the board comes to rest. Most tests lay a board, start a
 * blast with Hit or a mix, and either compare the map from Gone with a drawn one or watch the
 * state frame by frame. Coordinates count from the lower left, while plans and maps are written
 * with the top row first. Ladybird.targetStack and the flying counts are shared state that has to
 * be empty again at the end.
 */
namespace Lirra.Tests.Pieces;

public class BombTests : PieceTest
{
    [Fact]
    public void ASimpleBombTakesASquareWithoutItsCorners()
    {
        Lay("rgbrgbr", "gbrgbrg", "brgbrgb", "rgbSgbr", "gbrgbrg", "brgbrgb", "rgbrgbr");
        Hit(3, 3);
        Settle();
        // The blast covers five by five slots less the four corners, 21 pieces with the bomb
        // itself. Gone goes by where pieces lay at the start, so later falls don't blur the shape.
        Assert.Equal(Rows(".......", "..***..", ".*****.", ".*****.", ".*****.", "..***..", "......."), Gone());
    }

    [Fact]
    public void ARocketPassesHolesAndOpensBlockersOnItsWay()
    {
        Lay("rgbrgbrg", "r H#gb r", "rgbrgbrg");
        var block = Slot.GetSlot(3, 1)!.holder.GetContent<Block>()!;
        Hit(2, 1);
        Settle();
        // The dots at 1 and 6 are holes. The one at 3 is the block, whose FakeChip isn't recorded;
        // its level falls from 1 to 0 instead.
        Assert.Equal(Rows("........", "*.*.**.*", "........"), Gone());
        Assert.Equal(0, block.level);
    }

    [Fact]
    public void AColorBombTakesTheColorThatTheBoardHasMostOf()
    {
        Lay("rgryr", "kbAgb", "yrprg");
        Hit(2, 1);
        Settle();
        // Red leads with five pieces against three green ones. The sixth star is the bomb.
        Assert.Equal(Rows("*.*.*", "..*..", ".*.*."), Gone());
    }

    [Fact]
    public void BombsInABlastGoOffToo()
    {
        Lay("rgbrgbrgb", "gbrgbrgbr", "brHbrgbVg", "rgbrgbrgb", "gbrgbrgbr");
        Hit(2, 2);
        Settle();
        // The rocket's row has nine slots and includes the upright rocket at 7, which adds its
        // column of five: 9 + 5 - 1 = 13 stars.
        Assert.Equal(Rows(".......*.", ".......*.", "*********", ".......*.", ".......*."), Gone());
    }

    /// <summary>The rockets have passed, but the ladybird that they met last has yet to take off.</summary>
    [Fact]
    public void TheBoardIsNotAtRestWhileSomethingThatABlastHasSetOffStillWorks()
    {
        Lay("rgVSgbL", "gbyrgby", "rgbyrgb", "gbyrgby", "rgbyrgb");
        var bird = At(6, 4);
        Session.MixChips(At(2, 4), At(3, 4));
        while (bird.Exists() && Ladybird.flyingCount == 0)
        {
            Frames(1);
            // While the ladybird is marked as destroying but hasn't taken off, the session must
            // not report that the board can wait.
            Assert.True(!bird.destroying || !Session.CanIWait());
        }
    }

    /// <summary>A rocket runs along a row in which another lies.</summary>
    [Theory]
    [InlineData("0x1", 7)]      // under the first: the second hands its jam on
    [InlineData("4x1", 3)]      // under the second alone
    [InlineData("0x0", 1)]
    public void SpecialPiecesSpreadTheJamOnWhichTheyGoOff(string start, int expected)
    {
        // The rockets lie at 0x1 and 4x1. Jam under the first covers its row of five, and the
        // second takes it along its column of three: 5 + 3 - 1 = 7. Jam under the second fills
        // just that column, and under the plain piece at 0x0 it stays where it is.
        Lay("rgbrg", "HbrgV", "gbrgb");
        Jam.JamIt(Slot.all[int2.Parse(start)], Jam.Player);
        Hit(0, 1);
        Settle();
        Assert.Equal(expected, Slot.all.Values.Count(static slot => slot.jam != null));
    }

    [Fact]
    public void WhatAColorBombTakesBurstsInItsOwnWay()
    {
        Lay("rgryr", "kbAgb", "yrprg");
        GameCamera.main.IsFieldVisible = true;
        Hit(2, 1);
        // Names are gathered in each frame because a burst may be gone a moment later. A red piece
        // that burst in the common way would add a second name.
        var bursts = new HashSet<string>();
        for (var frame = 0; frame < 150; frame++, Frames(1))
            bursts.UnionWith(Scenes.Current.Roots.Select(static item => item.Name).Where(static name => name.EndsWith("MatchRed")));
        Assert.Equal(["ColorBombMatchRed"], bursts);
    }

    [Theory]
    [InlineData("SS", "SimpleMix")]
    [InlineData("CS", "CrossSimpleMix")]
    [InlineData("CC", "LineMix")]
    [InlineData("AA", "ColorBombMix")]
    [InlineData("AS", "ColorMix")]
    [InlineData("AC", "ColorMix")]
    [InlineData("AL", "ColorMix")]
    [InlineData("LS", "LadybirdsMix")]
    [InlineData("LC", "LadybirdsMix")]
    [InlineData("LL", "LadybirdsMix")]
    public void EveryMixPlaysOutAndLeavesTheBoardAtRest(string pair, string method)
    {
        Lay("rgbrgbrgb", "gbrgbrgbr", "brgbrgbrg", "rgbrgbrgb", $"gbrg{pair}gbr", "brgbrgbrg", "rgbrgbrgb", "gbrgbrgbr", "brgbrgbrg");
        var (main, other) = (At(4, 4), At(5, 4));
        main.swapInfo.isChipMain = true;
        // Both pieces get one solution id, and the main one is marked, by hand, as the mix is
        // started here without a swap.
        main.belongsToSolutionId = other.belongsToSolutionId = Solution.NextId();
        var mix = SessionAssistant.Mix.FindMix(main.chipType, other.chipType)!;
        // The main piece must be the first of the pair that was found, for it is the one that
        // receives the method, with the other as its argument.
        Assert.Equal((method, main.chipType), (mix.function, mix.pair.a));
        main.Object.Send(method, other);
        Settle(3000);
        Frames(60);
        Assert.False(main.Exists());
        Assert.False(other.Exists());
        Assert.Empty(Ladybird.targetStack);
        var gone = Gone().Count(letter => letter == '*');
        // The board has 9 x 9 = 81 pieces. Two color bombs must take them all, any other mix at
        // least seven.
        Assert.InRange(gone, method == "ColorBombMix" ? 81 : 7, 81);
        Assert.DoesNotContain(Slot.all.Values, slot => slot.chip is { busy: true } or { destroying: true });
    }

    /// <summary>Two pieces begin to circle from where they are, whichever way they lie.</summary>
    [Theory]
    [InlineData("SS")]
    [InlineData("CS")]
    [InlineData("SC")]
    [InlineData("AA")]
    [InlineData("LS")]
    [InlineData("CC")]
    public void NothingJumpsWhenTwoPiecesMix(string pair)
    {
        foreach (var isUpright in new[] { false, true })
        {
            // The pair stands in column 2 at heights 2 and 1, or lies in row 1 at columns 2 and 3.
            Lay("rgbrg", "gbrgb", isUpright ? $"br{pair[0]}rg" : "brgrg", isUpright ? $"rg{pair[1]}gb" : $"rg{pair}b", "gbrbr");
            var (a, b) = isUpright ? (At(2, 2), At(2, 1)) : (At(2, 1), At(3, 1));
            a.swapInfo.isChipMain = true;
            var (atA, atB) = (a.Object.Position, b.Object.Position);
            Session.MixChips(a, b);
            // A single frame is enough: a piece that is put at a wrong starting place shows it at
            // once as a leap beyond 0.4.
            Frames(1);
            Assert.InRange(Vector3.Distance(a.Object.Position, atA), 0, .4f);
            Assert.InRange(Vector3.Distance(b.Object.Position, atB), 0, .4f);
        }
    }

    [Fact]
    public void PiecesBurnOneByOneAsTheMissilesArrive()
    {
        Lay("rrgrrgrrg", "grrbrrgrr", "rrgrAbrrg", "grrgrrbrr");
        Hit(4, 1);
        // One count for each frame, so that the differences between neighbours tell how many more
        // pieces caught fire in a step. The board has 23 red pieces; if they burned all together,
        // one difference would far exceed 3.
        var burning = new List<int>();
        for (var frame = 0; frame < 60; frame++, Frames(1))
            burning.Add(Slot.all.Values.Count(static slot => slot.chip?.IsPlaying("Fire") == true));
        Assert.True(burning.Max() > 15);
        Assert.InRange(burning.Zip(burning.Skip(1), static (before, now) => now - before).Max(), 1, 3);
        Settle();
    }

    /// <summary>Its flight lasts longer than the bomb that set it off.</summary>
    [Fact]
    public void AMovePieceThatAMixTurnsIntoABombIsCollected()
    {
        Lay("gSAgbM", "rgrbrg");
        LevelProfileUtils.Current!.targets = FieldTarget.MoveChip;
        ShowTargets();
        Session.moveChipCountTotal = 1;
        var (move, bomb) = (At(5, 1), At(2, 1));
        // ColorMix is called directly on the bomb's logic, so the solution id has to be given
        // first.
        bomb.belongsToSolutionId = Solution.NextId();
        ((ColorBomb)bomb.logic).ColorMix(At(1, 1));
        Settle();
        Assert.False(move.Exists());
        Assert.Equal((1, 0), (Session.moveChipCountDone.Value, Targets.main.GetFlyingCount()));
    }

    /// <summary>A bomb turns only where and when the player can see it coming, and never two as one.</summary>
    [Fact]
    public void ARotatingBombKeepsItsLineWhileItIsHeld()
    {
        Lay("rCgCb", "gbrgb");
        var (held, free) = ((CrossBomb)At(1, 1).logic, (CrossBomb)At(3, 1).logic);
        Frames(2);
        // The state and the sides must agree: a bomb in state true points to the top, one in state
        // false doesn't.
        Assert.All(new[] { held, free }, bomb => Assert.Equal(bomb.rotationState, bomb.sides.Contains(Side.Top)));
        var (state, turns) = (held.rotationState, 0);
        held.needPause = true;
        // The free bomb is the measure: it must turn four to eight times in these 400 frames while
        // the held one doesn't turn once.
        for (var frame = 0; frame < 400; frame++)
        {
            var before = free.rotationState;
            Frames(1);
            turns += free.rotationState != before ? 1 : 0;
            Assert.Equal(state, held.rotationState);
            Assert.Equal(free.rotationState, free.sides.Contains(Side.Top));
        }
        Assert.InRange(turns, 4, 8);
        held.needPause = false;
        // Once released, the bomb may take up to 90 frames to turn; the loop ends earlier if it
        // does.
        for (var frame = 0; frame < 90 && held.rotationState == state; frame++)
            Frames(1);
        Assert.NotEqual(state, held.rotationState);
    }

    [Fact]
    public void LadybirdsFromAnySlotFindDifferentTargets()
    {
        Lay("rgbrgbrgb", "gLrgbrgLr", "brgbrgbrg", "rgbrgbrgb", "gbrgbrgbr", "brgbLgbrg");
        foreach (var (x, y) in new[] { (1, 4), (7, 4), (4, 0) })
            Hit(x, y);
        // Collects targets over all frames, since the ladybirds needn't hold theirs at the same
        // time. Within a frame, no slot may be on the stack twice.
        var most = new HashSet<Slot>();
        for (var i = 0; i < 90; i++)
        {
            Frames(1);
            Assert.Equal(Ladybird.targetStack.Count, Ladybird.targetStack.Distinct().Count());
            most.UnionWith(Ladybird.targetStack);
        }
        Assert.True(most.Count >= 3, $"{most.Count} targets");
        Settle();
        Assert.Empty(Ladybird.targetStack);
    }
}
