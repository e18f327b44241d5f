/*
 * Gives the tests of special pieces a board, a way to hit a slot and a picture of what has gone.
 * Lay comes first: it plays the plan and remembers the piece in each slot. Hit then crushes a slot
 * as a solution of its own, and Gone compares the remembered pieces with those that still exist,
 * to be checked against a map drawn with Rows.
 */
using Lirra.Tests.Board;

namespace Lirra.Tests.Pieces;

/// <summary>A board without refill on which special pieces are set off, and what they took with them.</summary>
public abstract class PieceTest : BoardTest
{
    /// <summary>
    /// The pieces by the slot in which they lay when the board had settled, not where they are now.
    /// </summary>
    readonly Dictionary<int2, Chip> before = [];

    /// <summary>
    /// The stack is static and would carry targets over from the test before.
    /// </summary>
    protected PieceTest() => Ladybird.targetStack.Clear();

    /// <summary>
    /// It starts with a comma because it continues the JSON of the field behind the plan; more
    /// members can be appended to it in the same way.
    /// </summary>
    protected const string Legend = """
        , "legend": {
            "S": { "chipData": { "type": "SimpleBomb" } }, "C": { "chipData": { "type": "CrossBomb" } }, "H": { "chipData": { "type": "HLineBomb" } },
            "V": { "chipData": { "type": "VLineBomb" } }, "A": { "chipData": { "type": "ColorBomb" } }, "L": { "chipData": { "type": "Ladybird" } },
            "#": { "holder": { "contents": [ { "name": "Block", "level": 1 } ] } },
            "i": { "holder": { "contents": [ { "name": "Ice", "level": 1 } ] }, "chipData": { "type": "SimpleChip", "color": 0 } },
            "M": { "chipData": { "type": "MoveChip", "color": 0 } },
            "n": { "holder": { "contents": [ { "name": "Branch", "level": 0 } ] }, "chipData": { "type": "SimpleChip", "color": 0 } },
            "x": { "holder": { "contents": [ { "name": "EmptyBlock" } ] } }
          }
        """;

    protected void Lay(params string[] plan)
    {
        Play(plan, Legend);
        Session.State = SessionAssistant.SessionState.Interaction;
        Settle();
        // The FakeChip in a block's slot is left out, so Gone shows a dot there even if the block
        // has opened.
        foreach (var slot in Slot.all.Values)
            if (slot.chip is { chipType: not "FakeChip" } chip)
                before[slot.coord] = chip;
    }

    /// <summary>Shows all targets, for things that fly to them.</summary>
    protected static ChipTargetBar ShowTargets()
    {
        var canvas = new GameObject("Canvas");
        canvas.Add<Box>();
        canvas.Add<Canvas>().Camera = Camera.Main;
        var bar = Assets.Copy<ChipTargetBar>("AllTargets", canvas);
        bar.mainBar = true;
        bar.Refresh();
        return bar;
    }

    protected void Hit(int x, int y) => Slot.GetSlot(x, y)!.Crush(Solution.NextId(), "", "");

    /// <summary>The first board with a * for each piece that has gone since, the top row first.</summary>
    protected string Gone()
    {
        // Row 0 is the lowest, hence the reversal. A dot stands for a piece that still exists,
        // wherever it has fallen, and also for a slot without a remembered piece.
        var rows = Enumerable.Range(0, Field.height).Reverse()
            .Select(y => string.Concat(Enumerable.Range(0, Field.width).Select(x => before.TryGetValue(new(x, y), out var chip) && !chip.Exists() ? '*' : '.')));
        return string.Join("\n", rows);
    }

    protected static string Rows(params string[] rows) => string.Join("\n", rows);
}
