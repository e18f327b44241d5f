namespace Lirra.Tests.Play;

/// <summary>What it is worth to hit some slots of a board.</summary>
public class PotentialTests : LevelTest
{
    /// <summary>A row of pieces: J with jelly, B behind a block, I in ice, the others plain.</summary>
    static void Lay(string row, string targets, int limit = 9) => Start(LevelFile.Read($$"""
        { "levelID": "test", "limit": {{limit}}, "targets": "{{targets}}", "targetsCount": [ { "name": "SimpleChipRed", "count": 1 } ],
          "fields": [ { "colorCount": 5, "plan": [ "{{row}}", "ggbgg", "bbgbb" ], "partitions_vertical": { "keys": [ "1x2", "2x2" ], "values": [ 0, 0 ] },
            "legend": { "J": { "holder": { "contents": [ { "name": "Jelly" } ] }, "chipData": { "type": "SimpleChip", "color": 1 } },
                        "B": { "holder": { "contents": [ { "name": "Block" } ] } },
                        "I": { "holder": { "contents": [ { "name": "Ice" } ] }, "chipData": { "type": "SimpleChip", "color": 0 } } } } ] }
        """, "test"));

    // Each piece is 1 (also what stands in for one behind a block), each wall 1, a blocker 10, one beside the hit 1, and a step
    // towards a target 200.
    [Theory]
    [InlineData("gybgy", "Jelly", "34", 2)]
    [InlineData("JJbgJ", "Jelly", "34", 1 + 1 + 200)]
    [InlineData("gybgy", "Jelly", "012", 3 + 2)]
    [InlineData("gybgy", "Partition", "012", 3 + 2 + 2 * 200 / 4)]
    [InlineData("gybBy", "Jelly", "4", 1 + 1)]
    [InlineData("gybBy", "Block", "34", 2 + 10 + 200)]
    [InlineData("gybgr", "Chip", "34", 2 + 200)]                    // one red is wanted
    [InlineData("gybIy", "Ice", "34", 2 + 200)]                      // what is in ice can still match
    public void AHitIsWorthWhatItDoesForTheLevel(string row, string targets, string columns, int expected)
    {
        Lay(row, targets);
        Until(() => Session.State == SessionAssistant.SessionState.Starting);
        Assert.Equal(expected, Potential.GetFromArea([.. columns.Select(column => Slot.GetSlot(new int2(column - '0', 2))!)]));
    }

    [Theory]
    [InlineData("ColorBomb", 20, 700)]
    [InlineData("SimpleBomb", 8, 200)]
    [InlineData("SimpleBomb", 5, 50)]           // hardly time to use it
    public void ASpecialPieceIsWorthLessNearTheEnd(string kind, int moves, int expected)
    {
        Lay("gybgy", "Chip", moves);
        Until(() => Session.State == SessionAssistant.SessionState.Starting);
        Assert.Equal(expected, Potential.GetFromCombination(Session.combinations.Find(one => one.chip == kind)));
    }
}
