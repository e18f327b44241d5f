/*
 * Lays tiny boards from rows of letters and checks mechanics one by one: rivers, foam, fog, rose
 * beds, lanterns, cups and jars. Lay joins the plan with the shared legend and optional groups,
 * opens the session for moves and lets the board settle. Tests then raise Session.swapEvent, the
 * number of moves made, or hit slots directly, run frames and count what is left. A hit is known
 * by its id from Solution.NextId, so the same id means the same match.
 */
using Lirra.Tests.Board;

namespace Lirra.Tests.Mechanics;

/// <summary>What spreads, flows and fills, on boards without refill.</summary>
public class MechanicTests : BoardTest
{
    const string Legend = """
        , "legend": {
            "c": { "holder": { "contents": [ { "name": "Cocoa" } ] } },
            "p": { "holder": { "contents": [ { "name": "CocoaGenerator" } ] } },
            "f": { "holder": { "contents": [ { "name": "FogComplex" } ] }, "chipData": { "type": "SimpleChip", "color": 0 } },
            "u": { "chipData": { "type": "CoffeeCup" } },
            "j": { "holder": { "contents": [ { "name": "ButtonsBank", "level": 2 } ] } },
            "t": { "teleport": "1x0", "chipData": { "type": "SimpleChip", "color": 0 } } }
        """;

    /// <summary>
    /// Content that is already being destroyed is left out, so the count is right before its
    /// animation ends.
    /// </summary>
    static int Count<T>() where T : class => Slot.all.Values.Count(slot => slot.holder.Have<T>(withDestroying: false));

    void Lay(string[] plan, string groups = "")
    {
        // Legend and groups each begin with a comma because they are appended to the JSON that the
        // plan yields.
        Play(plan, Legend + (groups == "" ? "" : $$""", "groupsHolder": [ { {{groups}} } ]"""));
        Session.State = SessionAssistant.SessionState.Interaction;
        Settle();
    }

    static string River(params string[] slots)
        => $$"""  "rivers": [ { "slots": [ {{string.Join(", ", slots.Select(coord => $$"""{ "coord": "{{coord}}", "direction": "Right" }"""))}} ] } ] """;

    [Fact]
    public void TheRiverCarriesItsLoadOneSlotHoweverManyMovesCameBeforeItsRest()
    {
        Lay(["rgb"], River("0x0", "1x0", "2x0"));
        // Three moves at once may still shift the load by one slot only: "rgb" becomes "brg", the
        // last piece coming in again at the front.
        Session.swapEvent += 3;
        Frames(120);
        Assert.Equal("brg", Picture());
        Assert.All(Slot.all.Values, slot => Assert.Equal(0.8f, slot.chip!.Object.LocalScale.X, 0.001f));
        Session.swapEvent++;
        Frames(120);
        Assert.Equal("gbr", Picture());
    }

    [Fact]
    public void FloatsCanBeSeen()
    {
        var line = Content.GetItem<Bobbers>("Bobbers")!;
        line.SetLength(3);
        Assert.True(line.Object.GetBelow<SpriteView>()!.Size is { X: > 2, Y: > 0.1f });
    }

    /// <summary>Whoever is quick may begin a move in the very moment in which the river wants to flow.</summary>
    [Fact]
    public void NoPieceIsLostWhenThePlayerIsAsQuickAsTheRiver()
    {
        Lay(["gbr", "rgb"], River("0x0", "1x0", "2x0"));
        // Shifts the swipe frame by frame from 0 to 19 after the move, so that it meets the river
        // before, during and after its start.
        for (var delay = 0; delay < 20; delay++)
        {
            Session.swapEvent++;
            Frames(delay);
            Session.SwipeByPlayer(Slot.GetSlot(0, 0)!, Side.Right, false, false);
            Frames(120);
            Assert.All(Slot.all.Values, slot => Assert.True(slot.chip is { busy: false }, $"{slot.coord}, {delay} frames after the last move: {slot.chip}"));
        }
    }

    [Fact]
    public void APieceThatAWhirlLaysOnTheRiverHasTheRiversSize()
    {
        Lay(["t_"], River("1x0"));
        Assert.Equal(0.8f, At(1, 0).Object.LocalScale.X, 0.001f);
    }

    [Fact]
    public void FoamSwallowsANeighbourAfterEachMoveThatHitNone()
    {
        Lay([" r ", "rcr", " r "]);
        Session.SetCountOfEachTargetCount("SimpleChipRed", 9);
        Assert.Equal((1, 1), (Count<Cocoa>(), Session.cocoaCountTotal));
        Session.swapEvent = 1;
        // The second call belongs to the same move and must not spread again, so the foam grows
        // from 1 to 2 and not to 3.
        Cocoa.AfterSwap(1);
        Cocoa.AfterSwap(1);
        Frames(20);
        Assert.Equal((2, 2, 2), (Count<Cocoa>(), Session.cocoaCountTotal, Session.cocoaAndCoffeeCountTotal));
        // One of the four red pieces was swallowed, yet the target still asks for 9: foam takes
        // pieces without counting them.
        Assert.Equal((3, 9), (Slot.all.Values.Count(static slot => slot.chip?.id == 0), Session.GetCountOfEachTargetCount("SimpleChipRed")));

        Session.swapEvent = 2;
        // The foam is hit within move 2, so it loses a piece and must not spread after that move.
        Slot.GetSlot(1, 1)!.Crush(Solution.NextId(), "", "");
        Cocoa.AfterSwap(2);
        Frames(5);
        Assert.Equal((1, 1), (Count<Cocoa>(), Session.cocoaCountDone.Value));
    }

    [Fact]
    public void APotLooksUpWhenFoamComesOutBesideIt()
    {
        Lay(["rgb", "bpr", "rgb"]);
        var pot = Slot.GetSlot(1, 1)!.holder.GetContent<Cocoa>()!;
        Session.swapEvent = 1;
        Cocoa.AfterSwap(1);
        Frames(2);
        // The pot counts as foam itself, so 2 means the pot and one new piece beside it.
        Assert.Equal((2, "motion"), (Count<Cocoa>(), pot.generatorAnimation!.Skeleton.State.Current(0)!.Name));
    }

    [Fact]
    public void DeepFogThickensAndSpreadsInTurn()
    {
        Lay(["rgb", "bfr", "rgb"]);
        // The turn between thickening and spreading is kept in static fields, which outlive a
        // board.
        FogComplex.ResetStaticVars();
        var seen = new List<(int, int)>();
        for (var move = 1; move <= 3; move++)
        {
            Session.swapEvent = move;
            FogComplex.AfterSwap(move);
            var fogs = Slot.all.Values.Select(slot => slot.holder.GetContent<FogComplex>()).OfType<FogComplex>().ToList();
            seen.Add((fogs.Count, fogs.Sum(fog => fog.level)));
        }
        // Move 2 adds a fog of level 0, so the sum stays 1; move 3 adds a level but no fog.
        Assert.Equal([(1, 1), (2, 1), (2, 2)], seen);      // fogs, and how thick all are together
    }

    /// <summary>The bed takes the place of the pieces that the plan has there, and no target counts them.</summary>
    [Fact]
    public void ARoseBedLosesOneRoseAMatchHoweverLongItsEdge()
    {
        // Set before the board is laid, so that red pieces making room for the bed would show as a
        // smaller number.
        Session.SetCountOfEachTargetCount("SimpleChipRed", 9);
        Lay(["gbgb", "brrg", "grrb", "bgbg"], """ "rosesBush": [ { "level": 2, "slots": [ "1x1", "2x1", "1x2", "2x2" ] } ] """);
        // Sixteen slots less the four of the bed leave 12 pieces.
        Assert.Equal((12, 9), (Field.folder!.GetAllBelow<SimpleChip>().Count, Session.GetCountOfEachTargetCount("SimpleChipRed")));
        for (var hits = 1; hits <= 2; hits++)
        {
            Assert.Equal(4, Count<RoseBushSlot>());
            var match = Solution.NextId();
            // Both slots touch the bed with one id, which makes them one match: a bed of level 2
            // needs two rounds to go.
            Slot.GetSlot(1, 3)!.CrushAround(match, matching: true);
            Slot.GetSlot(2, 3)!.CrushAround(match, matching: true);
            Frames(150);
        }
        Assert.Equal((0, 1), (Count<RoseBushSlot>(), Session.roseBushCountDone.Value));
    }

    [Fact]
    public void ASparkLightsTheLanternToWhichItFlewAlsoWhenAnotherOvertakesIt()
    {
        Lay(["rgb", "gbr"], """ "lanterns": [ { "lanternsCount": 1, "slots": [ "0x0" ] }, { "lanternsCount": 1, "slots": [ "2x0" ] } ] """);
        var night = Field.folder!.Get<NightLantern>()!;
        var first = night.FindCurrentTarget()!;
        // Announces a spark on its way, so the next search passes over this lantern; with both
        // spoken for, none is left.
        night.PreHit();
        var second = night.FindCurrentTarget()!;
        night.PreHit();
        Assert.Null(night.FindCurrentTarget());
        // The second spark lands first and must light its own lantern, while the first still waits
        // for its spark.
        night.Hit(second);
        Assert.Equal((1, 0), (first.Get<Lantern>()!.needSparksCount, second.Get<Lantern>()!.needSparksCount));
    }

    [Fact]
    public void OnlyTheCoffeeBreaksACup()
    {
        Lay(["rug"]);
        Slot.GetSlot(1, 0)!.Crush(Solution.NextId(), "", "");
        Frames(60);
        Assert.Equal("CoffeeCup", At(1, 0).chipType);
    }

    [Fact]
    public void TheThirdHitOfAJarThrowsThreeButtons()
    {
        Lay(["rgbyr", "gbjrg", "rgbyr"]);
        for (var hits = 1; hits <= 3; hits++)
        {
            // A new id each round makes three separate hits on the jar below, which starts at
            // level 2.
            Slot.GetSlot(2, 2)!.CrushAround(Solution.NextId(), matching: true);
            Frames(hits < 3 ? 60 : 300);
            Assert.Equal(hits < 3 ? 0 : 3, Slot.all.Values.Count(slot => slot.chip?.logic is ButtonChip));
        }
        // Having thrown its buttons, the jar is back at level 2 and no longer busy, ready to be
        // filled again.
        Assert.Equal((2, false), (Slot.GetSlot(2, 1)!.holder.GetContent<ButtonsBank>()!.level, ButtonsBank.IsBusy()));
    }
}
