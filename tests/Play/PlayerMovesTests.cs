/*
 * Plays touches into the running game and checks which pieces move, what bursts and how many moves
 * it costs. A test usually lays a fixed board with Lay, which waits until the bot could act, then
 * injects a press, a move and a release through Swipe, Drag or Tap, and lets frames pass so that
 * the game can respond. Read turns the board back into the letters of the plans for comparison.
 * Several tests interrupt a swap or a touch halfway, so the number of frames between steps
 * matters. Listeners, filters and the controller switch are shared with the game, and the tests
 * put them back when done.
 */
namespace Lirra.Tests.Play;

/// <summary>What the player's finger does to the board, and what it costs.</summary>
public class PlayerMovesTests : LevelTest
{
    /// <summary>
    /// Ends at the limit, so that a caller appends the number. The 99 pink pieces are more than
    /// these small boards hold, which keeps a test from winning by accident.
    /// </summary>
    const string Wanted = """ "targets": "Chip", "targetsCount": [ { "name": "SimpleChipPink", "count": 99 } ], "limit": """;

    /// <summary>Starts a board without a source of new pieces, so that it stays as drawn.</summary>
    static void Lay(string rows, int limit = 9)
    {
        // The rows are split at the bars, and the limit completes the fragment: with 9 it ends in
        // "limit": 9.
        Start(Draw(rows.Split('|'), Wanted + limit));
        Until(() => Bot.CanAct);
    }

    /// <summary>
    /// Goes through the camera, so touches land on the slot wherever the board is shown on the
    /// screen.
    /// </summary>
    static Vector2 PixelOf(int x, int y) => ControlAssistant.main.controlCamera!.ToScreen(Slot.GetSlot(new int2(x, y))!.Object.Position);

    /// <summary>
    /// A frame passes after each step, so that the game sees press, move and release one after
    /// another instead of all at once.
    /// </summary>
    static void Drag(Vector2 from, Vector2 way)
    {
        Injected.Press(from);
        Frames(1);
        Injected.Move(from + way);
        Frames(1);
        Injected.Release();
        Frames(1);
    }

    static void Swipe(int x, int y, Side side)
    {
        // The distance between two neighbours in pixels. A swipe covers .8 of it, clearly more
        // than the half slot that HalfASlotsWayIsASwipe asks for, and the frames afterwards let
        // swap and burst finish.
        var slot = PixelOf(1, 0) - PixelOf(0, 0);
        Drag(PixelOf(x, y), new Vector2(Utils.SideOffsetX(side), Utils.SideOffsetY(side)) * slot.X * .8f);
        Frames(60);
    }

    /// <summary>The board as the plans are written.</summary>
    static string Read()
    {
        // Rows are read from the top down, as plans are written. A space is no slot, "_" an empty
        // one and "*" a special piece, which is tested before the colour so that its colour
        // doesn't show.
        var field = FieldAssistant.main.currentField!;
        return string.Join('|', Enumerable.Range(0, field.height).Reverse().Select(y => string.Concat(Enumerable.Range(0, field.width).Select(x =>
            Slot.GetSlot(new int2(x, y)) is not { } slot ? ' ' : slot.chip is not { } chip ? '_' : chip.IsBooster() ? '*' : "rgbypk"[chip.id]))));
    }

    /// <summary>
    /// In the first case the red at (1, 2) changes places with the green below it, the top row
    /// becomes "gggb", and the three greens burst for 9 points. With four, the special piece stays
    /// at x = 1, where the green came in.
    /// </summary>
    [Theory]
    [InlineData("grgb|bgby|yyrb", 1, 2, Side.Bottom, "___b|brby|yyrb", 1, 9)]                   // three in a row
    [InlineData("grgg|bgby|yyrb", 1, 2, Side.Bottom, "_*__|brby|yyrb", 1, 20)]                  // four: a special piece stays
    [InlineData("grgb|bgby|yyrb", 0, 2, Side.Right, "grgb|bgby|yyrb", 0, 0)]                    // no match: back
    [InlineData("grgb|bgby|yyrb", 0, 2, Side.Top, "grgb|bgby|yyrb", 0, 0)]                      // nothing there
    [InlineData("yy_y", 3, 0, Side.Left, "____", 1, 9)]                     // into an empty slot
    public void ASwapThatMatchesStaysAndCostsAMove(string rows, int x, int y, Side side, string expected, int moves, int score)
    {
        Lay(rows);
        Swipe(x, y, side);
        // MovesCount runs down from the limit of 9 while CurrentMoveNumber runs up, so a swap that
        // is undone must leave both untouched.
        Assert.Equal((expected, 9 - moves, moves, score), (Read(), Session.MovesCount, Session.CurrentMoveNumber, Session.score));
    }

    /// <summary>The piece that it is swapped with makes a match, and another of the colour falls past the search for them.</summary>
    [Fact]
    public void AColorBombForgetsNoneThatFalls()
    {
        // The bomb takes the place of the p at (3, 1). Swiped left, it trades places with a red,
        // which then completes "rrr" at x = 3 to 5, while the red at (3, 2) hangs above the gap
        // that this leaves.
        Lay("yggybyg|rbbrgrb|gyrprrb|rgrybby");
        FieldAssistant.main.currentField!.AddPowerup(new(3, 1), "ColorBomb");
        Frames(20);
        Swipe(3, 1, Side.Left);
        Until(static () => Bot.CanAct);
        Assert.DoesNotContain('r', Read());
    }

    static void Tap(int x, int y)
    {
        Injected.Click(PixelOf(x, y));
        Frames(3);
    }

    [Theory]
    [InlineData("CreatureMouse")]
    [InlineData("CreatureFish")]
    [InlineData("CreatureJelly")]
    [InlineData("CreatureMoth")]
    public void WhoCrossesTheWaterLeavesThePiecesToTheFinger(string name)
    {
        Lay("grgb|bgby|yyrb");
        var creature = Assets.Copy<DynamicObject>(name);
        creature.Initialize(DynamicObjectsGroup.ObjectArea.Boundary, scale: 1, relativeY: 0, forward: true);
        // Puts the creature right over the piece that is swiped next. Should it catch the touch,
        // the match below wouldn't happen.
        creature.Object.Position = Slot.GetSlot(new int2(1, 2))!.Object.Position;
        Swipe(1, 2, Side.Bottom);
        Assert.Equal("___b|brby|yyrb", Read());
    }

    /// <summary>Whoever swipes doesn't aim: what lies over a piece's rim leaves it the rest.</summary>
    [Theory]
    [InlineData("lane/075-coffee-grinder")]             // portals
    [InlineData("stand/319-black-hole")]                // upright ones
    [InlineData("dome/235-cookie-jar")]                 // hats
    public void APieceIsGrippedFarFromItsMiddleToo(string level)
    {
        Start(LevelFile.Load(Path.Combine(Assets.Root, "levels", $"{level}.json")));
        Until(static () => Bot.CanAct);
        var camera = ControlAssistant.main.controlCamera!;
        // A third of a slot from the middle is well inside the piece's own slot, whose edge lies
        // at half.
        var reach = ProjectParameters.main.slot_offset * .34f;
        ControlAssistant.main.SetSwapOnly(true);             // a tap would set pieces off
        // Four directions with parts 1, .75, .5 and .25 of the reach make 16 presses for each
        // visible slot that holds a piece.
        foreach (var slot in Slot.all.Values.Where(static slot => slot is { visible: true, chip: not null }))
            foreach (var way in new Vector3[] { new(reach, 0, 0), new(-reach, 0, 0), new(0, reach, 0), new(0, -reach, 0) })
                for (var part = 1f; part > 0; part -= .25f)
                {
                    Injected.Press(camera.ToScreen(slot.Object.Position + way * part));
                    Frames(1);
                    // Both ways of asking must name the same slot: the one held by the press and
                    // the one found under the touch.
                    Assert.Equal((slot, slot), (ControlAssistant.main.GetPressingSlot(), ControlAssistant.main.GetSlotFromTouch()));
                    Injected.Release();
                    Frames(1);
                }
    }

    /// <summary>For a gesture of its own, or because it was the palm.</summary>
    [Fact]
    public void ATouchThatTheSystemTakesBackIsNoTap()
    {
        Lay("grgb|bgby|yyrb");
        FieldAssistant.main.currentField!.AddPowerup(new(1, 1), "SimpleBomb");
        Frames(20);
        // The first tap only chooses the bomb, so another one would set it off. The cancelled
        // touch between them must not count as that tap, which the unchanged 9 moves show, and it
        // must not clear the choice either, as the last tap still costs a move.
        Tap(1, 1);
        Injected.Touch(5, TouchPhase.Began, PixelOf(1, 1));
        Frames(3);
        Injected.Touch(5, TouchPhase.Canceled, PixelOf(1, 1));
        Frames(30);
        Assert.Equal((9, "grgb|b*by|yyrb"), (Session.MovesCount, Read()));
        Tap(1, 1);
        Assert.Equal(8, Session.MovesCount);
    }

    [Fact]
    public void ASecondTapOnANeighbourSwapsToo()
    {
        // The result is the same as that of the swipe down from (1, 2), so tapping and swiping
        // lead to the same swap.
        Lay("grgb|bgby|yyrb");
        Tap(0, 0);
        Tap(1, 2);          // no neighbour: only another choice
        Tap(1, 1);
        Frames(60);
        Assert.Equal(("___b|brby|yyrb", 8), (Read(), Session.MovesCount));
    }

    /// <summary>The next tap beside the mark would swap a piece that nobody has chosen.</summary>
    [Fact]
    public void NothingStaysMarkedWhenTheBoardIsMixedOrTheCatCalled()
    {
        Lay("grgb|bgby|yyrb");
        Tap(1, 2);
        Assert.NotNull(Slot.slotSelected);
        // Forced, as this board has moves left and would give no reason to mix.
        Session.StartRoutine(Session.Shuffle(force: true));
        Until(static () => Bot.CanAct);
        Assert.Null(Slot.slotSelected);
        Tap(1, 2);
        // Stands for calling the cat: control is taken from the player. It is given back at the
        // end, so that the switch doesn't stay off for whatever runs next.
        IBoosterLogic.TurnController(false);
        Assert.Null(Slot.slotSelected);
        IBoosterLogic.TurnController(true);
    }

    /// <summary>
    /// The bomb lies in the upper left corner. Left therefore points at the wall, and down swaps it
    /// with a blue that matches nothing there.
    /// </summary>
    [Theory]
    [InlineData("tapped twice")]
    [InlineData("swiped against the wall")]
    [InlineData("swapped without a match")]
    public void ASpecialPieceGoesOffWhen(string moved)
    {
        Lay("grgbg|bgbyb|yyrbg|gbygr");
        FieldAssistant.main.currentField!.AddPowerup(new(0, 3), "SimpleBomb");
        Frames(30);
        if (moved == "tapped twice")
        {
            Tap(0, 3);
            // Choosing the bomb is free; the move is paid when it goes off.
            Assert.Equal(9, Session.MovesCount);
            Tap(0, 3);
        }
        else
            Swipe(0, 3, moved == "swapped without a match" ? Side.Bottom : Side.Left);
        Until(() => Session.CanIWait());
        Assert.Equal(8, Session.MovesCount);
        Assert.DoesNotContain('*', Read());
        // Of 20 slots, at least 4 must be empty, so more than the bomb itself has gone, and at
        // most 16, so the board isn't swept clean.
        Assert.InRange(Read().Count(static letter => letter == '_'), 4, 16);
    }

    /// <summary>Who swipes while the river still flows means the piece that is seen under the finger, and gets it as soon as it has arrived.</summary>
    [Theory]
    [InlineData(1)]
    [InlineData(6)]
    [InlineData(9)]
    [InlineData(13)]
    public void ASwipeWhileTheRiverFlowsMovesThePieceUnderTheFinger(int frames)
    {
        // The river runs to the right through all five slots of the middle row, y = 1.
        Start(LevelFile.Read($$"""
            { "levelID": "test", {{Wanted}} 9, "fields": [ { "colorCount": 5, "plan": [ "grgby", "bgbyr", "yyrbg" ], "groupsHolder": [ { "rivers": [ { "slots": [
              {{string.Join(", ", Enumerable.Range(0, 5).Select(static x => $$"""{ "coord": "{{x}}x1", "direction": "Right" }"""))}} ] } ] } ] } ] }
            """, "test"));
        Until(static () => Bot.CanAct);
        Frames(60);
        // Raising the swap event sets the river going without a real move. The wait for a busy
        // piece makes the given frames count from the start of the flow.
        Session.swapEvent++;
        Until(static () => Slot.GetSlot(new int2(2, 1))!.chip!.busy);
        Frames(frames);
        var at = Slot.GetSlot(new int2(2, 1))!.Object.Position;
        // While pieces drift, the slot's own piece may not be the one shown at its middle, so the
        // nearest one by position is taken as the one the player sees.
        var seen = Slot.all.Values.Select(static slot => slot.chip!).MinBy(chip => Vector3.Distance(chip.Object.Position, at));
        var moved = new List<Chip?>();
        // Events without a side are left out. A swap that comes while interaction is off or the
        // piece is busy is noted as null, so the final check asks for exactly one swap, with the
        // seen piece at rest.
        Action<Slot?, Side> note = (slot, side) => moved.AddRange(side == Side.Null ? [] : [Session.interaction && slot?.chip is { busy: false } piece ? piece : null]);
        ControlAssistant.swap += note;
        Swipe(2, 1, Side.Top);
        ControlAssistant.swap -= note;
        Assert.Equal([seen], moved);
    }

    /// <summary>Mixing doesn't help where nothing can be moved at all.</summary>
    [Theory]
    [InlineData("vvv|fff|fff")]
    [InlineData("vvv|ccc|ccc")]
    [InlineData("vvv|csc|ccc")]
    [InlineData("v  |.cc|ccc")]
    public void ABoardThatFoamOrFogHasShutOpensAgain(string rows)
    {
        // Each bar becomes the end of one string and the start of the next, so "vvv|fff|fff" fills
        // the plan with three rows.
        Start(LevelFile.Read($$"""
            { "levelID": "test", {{Wanted}} 9, "fields": [ { "colorCount": 5, "plan": [ "{{rows.Replace("|", "\", \"")}}" ], "legend": {
              "f": { "holder": { "contents": [ { "name": "FogComplex", "level": 1 } ] }, "chipData": { "type": "SimpleChip", "color": -1 } },
              "c": { "holder": { "contents": [ { "name": "Cocoa" } ] } }, "s": { "chipData": { "type": "Sugar" } } } } ] }
            """, "test"));
        Until(static () => Bot.CanAct);
        // Makes sure that the board really starts shut; otherwise the wait below would prove
        // nothing.
        Assert.False(Session.IsThereAnyMoves());
        Until(static () => Bot.CanAct && Session.IsThereAnyMoves(), 30);
    }

    [Fact]
    public void APieceWhoseSwapIsBrokenOffRestsInItsSlot()
    {
        Lay("grgb|bgby|yyrb");
        var (moved, other) = (Slot.GetSlot(new int2(1, 2))!.chip!, Slot.GetSlot(new int2(1, 1))!.chip!);
        // Noted before the swap, to be compared once the piece is back at rest.
        var order = moved.GetBelow<SpriteView>()!.Order;
        Drag(PixelOf(1, 2), PixelOf(1, 1) - PixelOf(1, 2));
        Assert.True(Session.swaping);
        // The partner is taken out of its slot and destroyed while both are on their way. The
        // piece left over must still come to rest in its slot, with its scale and drawing order as
        // before and no longer busy.
        other.ParentRemove();
        other.Object.DestroyNow();
        Frames(60);
        Assert.Equal((false, Vector3.Zero, Vector3.One, order), (moved.busy, moved.Object.LocalPosition, moved.gfx.LocalScale, moved.GetBelow<SpriteView>()!.Order));
    }

    /// <summary>The cat can be called with one finger still on the board.</summary>
    [Fact]
    public void APieceUnderTheFingerStandsStraightAgainWhenTheBoardIsTaken()
    {
        Lay("grgb|bgby|yyrb");
        var picture = Slot.GetSlot(new int2(1, 1))!.chip!.gfx;
        Injected.Press(PixelOf(1, 1));
        Frames(1);
        // A small tug that shifts the picture but is not released, so the finger is still down
        // when control is taken away.
        Injected.Move(PixelOf(1, 1) + new Vector2(9, 0));
        Frames(3);
        Assert.NotEqual(Vector3.Zero, picture.LocalPosition);
        IBoosterLogic.TurnController(false);
        Frames(9);
        Assert.Equal(Vector3.Zero, picture.LocalPosition);
        Injected.Release();
        Frames(1);
        IBoosterLogic.TurnController(true);
        Frames(1);
        // The press from before must not come back to life when control returns.
        Assert.Null(ControlAssistant.main.GetPressingSlot());
    }

    /// <summary>A mix with a piece that goes off already would never end.</summary>
    [Fact]
    public void ASpecialPieceThatIsHitWhileItIsSwappedGoesOffAlone()
    {
        Lay("grgbg|bgbyb|yyrbg|gbygr");
        var field = FieldAssistant.main.currentField!;
        // Neighbours in the top row, so that dragging one onto the other starts a mix of two
        // special pieces.
        var (moved, other) = (field.AddPowerup(new(0, 3), "ColorBomb")!, field.AddPowerup(new(1, 3), "ColorBomb")!);
        Frames(30);
        Drag(PixelOf(0, 3), PixelOf(1, 3) - PixelOf(0, 3));
        Assert.True(Session.swaping);
        // Hit in the middle of the swap, the first bomb goes off by itself. The second must
        // remain, idle, and no move is charged.
        moved.DestroyChip(Solution.NextId(), "", "");
        Until(() => Session.CanIWait(), 8);
        Assert.Equal((true, false, 9), (moved.IsGone, other.IsGone || other.busy, Session.MovesCount));
    }

    [Fact]
    public void ABoardThatStillComesIntoViewCantBeTouched()
    {
        Start(Draw(["grgb", "bgby", "yyrb"], Wanted + "9"));
        // The state already says Interaction while the camera still moves, so the state alone
        // can't decide whether touches count.
        Until(() => GameCamera.main.IsAnimating && Session.State == SessionAssistant.SessionState.Interaction);
        Swipe(1, 2, Side.Bottom);
        Until(() => Bot.CanAct);
        Assert.Equal(("grgb|bgby|yyrb", 9), (Read(), Session.MovesCount));
    }

    /// <summary>Its roses fall one after another, long after the last move.</summary>
    [Fact]
    public void ABedThatGoesWithTheLastMoveWins()
    {
        Start(LevelFile.Read("""
            { "levelID": "test", "targets": "RoseBush", "limit": 9, "fields": [ { "colorCount": 5, "plan": [ "grgb", "bgby", "yyrb" ],
              "groupsHolder": [ { "rosesBush": [ { "level": 5, "slots": [ "0x0", "1x0" ] } ] } ] } ] }
            """, "test"));
        Until(() => Bot.CanAct);
        // With no moves left, the bed alone decides between winning and the offer of more moves.
        // It has level 5 and gets five hits.
        Session.MovesCount = 0;
        for (var hits = 0; hits < 5; hits++)
            Slot.GetSlot(0, 0)!.Crush(Solution.NextId(), "", "");
        // Waits for either outcome, so that a loss fails at the next line and not by running out
        // of time.
        Until(() => Session.reachedTheTarget || UIAssistant.main.IsPageVisible(PageType.NoMoreMoves));
        Assert.True(Session.reachedTheTarget);
    }

    [Fact]
    public void WithoutMovesThePlayerCantAct()
    {
        // The same swipe matches in other tests, so here the missing moves are the reason that
        // nothing happens.
        Lay("grgb|bgby|yyrb");
        Session.MovesCount = 0;
        Swipe(1, 2, Side.Bottom);
        Assert.Equal("grgb|bgby|yyrb", Read());
    }

    /// <summary>
    /// The way is measured in slots. The longer part picks the side, so (-.6, .3) is left, and when
    /// both are equal the vertical one wins.
    /// </summary>
    [Theory]
    [InlineData(.4f, 0, Side.Null)]         // still on the slot: a tap
    [InlineData(.6f, 0, Side.Right)]
    [InlineData(-.6f, .3f, Side.Left)]
    [InlineData(.5f, .5f, Side.Top)]        // exactly between two sides
    [InlineData(.2f, -.7f, Side.Bottom)]
    public void HalfASlotsWayIsASwipe(float x, float y, Side expected)
    {
        Lay("grgb|bgby|yyrb");
        var heard = new List<(int2?, Side)>();
        Action<Slot?, Side> listener = (slot, side) => heard.Add((slot?.coord, side));
        ControlAssistant.swap += listener;
        try
        {
            Drag(PixelOf(1, 1), new Vector2(x, y) * (PixelOf(1, 0) - PixelOf(0, 0)).X);
            Assert.Equal((new int2(1, 1), expected), heard[0]);

            heard.Clear();
            // With the filter on (0, 0) alone, the same drag from (1, 1) may still be reported,
            // but without a slot.
            ControlAssistant.main.AddFilter([Slot.GetSlot(new int2(0, 0))!]);
            Drag(PixelOf(1, 1), new Vector2(x, y) * (PixelOf(1, 0) - PixelOf(0, 0)).X);
            Assert.All(heard, static one => Assert.Null(one.Item1));
        }
        finally
        {
            // Done in finally, because a failed check would otherwise leave the listener and the
            // filter in place for later tests.
            ControlAssistant.swap -= listener;
            ControlAssistant.main.ResetFilter();
        }
    }
}
