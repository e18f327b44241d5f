/*
 * Exercises the counting of level targets and the flight of collected pieces to their icons. The
 * constructor lays fifteen red pieces in one row and puts a target bar on a canvas; some tests
 * then load a board of their own or work on a separate Targets. The flight tests read the shared
 * counters in Targets.main, which must come back down when a flight ends or is cut off.
 */
namespace Lirra.Tests.Board;

public class TargetTests : BoardTest
{
    readonly ChipTargetBar bar;

    public TargetTests()
    {
        Play(Draw(["rrrrrrrrrrrrrrr"], ""));
        var canvas = new GameObject("Canvas");
        canvas.Add<Box>();
        canvas.Add<Canvas>().Camera = Camera.Main;
        bar = Assets.Copy<ChipTargetBar>("AllTargets", canvas);
        bar.mainBar = true;
        bar.Refresh();
        Frames(2);
    }

    /// <summary>Pieces that are collected together leave one after another, and the level waits for the last.</summary>
    [Fact]
    public void CollectedPiecesFlyOneByOneIntoTheirIcon()
    {
        var pieces = Slot.all.Values.Select(slot => slot.chip!).ToList();
        var starts = pieces.Select(piece => piece.Object.Position).ToList();
        foreach (var piece in pieces)
        {
            piece.destroying = true;
            piece.ParentRemove();
            bar.ChipToTargetBar(piece, FieldTarget.Chip, randomize: false);
        }
        // A piece counts as flying from the moment its flight is ordered, even while it still
        // waits for its turn.
        Assert.Equal((15, 15), (Targets.main.GetFlyingCount("SimpleChipRed"), Targets.main.GetFlyingCount()));

        // Holds the first frame in which a piece has moved or vanished, 0 meaning not yet. Piece 4
        // is expected in frames 12 to 15, piece 14 in 30 to 33, as the delay stops growing at
        // piece 10.
        var left = new int[15];
        for (var frame = 1; frame <= 60; frame++)
        {
            Frames(1);
            for (var i = 0; i < 15; i++)
                if (left[i] == 0 && (!pieces[i].Exists() || pieces[i].Object.Position != starts[i]))
                    left[i] = frame;
        }
        // A tenth of a second apart, but nobody waits longer than one.
        for (var i = 0; i < 15; i++)
            Assert.InRange(left[i], Math.Min(i, 10) * 3, Math.Min(i, 10) * 3 + 3);
        Assert.All(pieces, piece => Assert.False(piece.Exists()));
        Assert.Equal(0, Targets.main.GetFlyingCount());
    }

    /// <summary>Nothing in the air may keep a level from ending, or count in the next one.</summary>
    [Theory]
    [InlineData(false, 0)]
    [InlineData(true, 1)]
    public void AFlightThatIsCutOffGivesItsCountBack(bool isNextLevel, int expected)
    {
        var piece = At(0, 0);
        piece.StartRoutine(bar.GameObjectToTargetBarRoutine(piece.Object, FieldTarget.Chip, randomize: false));
        Frames(5);
        Assert.Equal(1, Targets.main.GetFlyingCount());
        if (isNextLevel)
        {
            // The reset clears the count while the old flight is still open, and the new level
            // gets one of its own. Cutting off the old flight must not take that one away, so 1
            // remains.
            Targets.main.Reset();
            Targets.main.ChangeFlyingCount("SimpleChipRed", 1);
        }
        piece.Object.Destroy();
        Frames(2);
        Assert.Equal(expected, Targets.main.GetFlyingCount());
    }

    [Fact]
    public void JellyCountsAlsoAfterADuel()
    {
        Play(["j.."], """, "legend": { "j": { "holder": { "contents": [ { "name": "Jelly", "level": 1 } ] } } }""");
        var jelly = Targets.main.Done(FieldTarget.Jelly);
        // Both sides claim a slot without jelly, which must leave the count at 0.
        Jam.JamIt(Slot.GetSlot(2, 0), Jam.Opponent);
        Jam.JamIt(Slot.GetSlot(2, 0), Jam.Player);
        Frames(2);
        Assert.Equal(0, jelly.Value);
        Slot.GetSlot(0, 0)!.holder.GetContent<Jelly>()!.Object.Destroy();
        Frames(2);
        Assert.Equal(1, jelly.Value);
    }

    [Fact]
    public void TargetsAreOpenUntilReachedAndMayOpenAgain()
    {
        var targets = new Targets();
        targets.Initializate(FieldTarget.Chip | FieldTarget.Block);
        Assert.False(targets.IsTargetActive(FieldTarget.None));
        targets.TargetReached(FieldTarget.Chip);
        // A mask is active only while all its targets are open, so reaching Chip closes the pair
        // too. A reopened target goes to the end of the list.
        Assert.False(targets.IsTargetActive(FieldTarget.Chip | FieldTarget.Block));
        targets.TargetUnreached(FieldTarget.Chip);
        Assert.Equal([FieldTarget.Block, FieldTarget.Chip], targets.activeTagets);
    }

    /// <summary>Nothing of it lies on the board, but a hat will bring some: the field is not done.</summary>
    [Theory]
    [InlineData("WaterDrop", FieldTarget.WaterDrop, 5)]
    [InlineData("Sugar", FieldTarget.Sugar, 1)]
    [InlineData("Cookie", FieldTarget.Chip, 0)]
    public void AHatKeepsItsFieldOpen(string piece, FieldTarget target, int portion)
    {
        // The place in the list selects the kind: for 5 there are five zeros and then 0.1.
        var items = string.Join(", ", Enumerable.Repeat("0", portion).Append("0.1"));
        var level = LevelFile.Read($$"""
            { "levelID": "hat", "targets": "{{target}}", "targetsCount": [ { "name": "{{piece}}", "count": 2 } ], "fields": [ { "colorCount": 6, "plan": [ "h.e" ], "legend": {
              "h": { "generator": { "type": "Hat", "hat": { "portions": { "items": [ {{items}} ] } } } }, "e": { "drop_slot_id": "Sugar" } } } ] }
            """, "hat");
        Play(level);
        Targets.main.Initializate(level.targets);
        Targets.main.pieces[piece] = new(2);
        Assert.False(Session.NoTargetsOnField());
    }
}
