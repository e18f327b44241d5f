namespace Lirra.Tests.Pieces;

public class TreasureTests : PieceTest
{
    static int2[] Cells(params string[] rows)
        => [.. from y in Enumerable.Range(0, rows.Length) from x in Enumerable.Range(0, rows[0].Length) where rows[^(y + 1)][x] == '#' select new int2(x + 2, y + 3)];

    static IEnumerable<int2> Covered(Treasures.TreasurePosition treasure)
        => from x in Enumerable.Range(treasure.p0.x, treasure.p1.x - treasure.p0.x + 1)
           from y in Enumerable.Range(treasure.p0.y, treasure.p1.y - treasure.p0.y + 1)
           select new int2(x, y);

    public static TheoryData<Treasures.Kind, int, string[]> Areas => new()
    {
        { Treasures.Kind.TreasureSmall, 1, ["##", "#."] },
        { Treasures.Kind.TreasureSmall, 4, ["###", "###", "###"] },
        { Treasures.Kind.TreasureSmall, 3, ["##.", "...", "##.", "..#", "..#"] },
        { Treasures.Kind.TreasureAverage, 2, ["####", "####", "####", "####"] },
        { Treasures.Kind.TreasureAverage, 0, ["######", "#....."] },
        { Treasures.Kind.TreasureAverage, 4, ["######", "######", "######", "######", "######", "######"] },
        { Treasures.Kind.TreasureLarge, 2, ["######", "######", "######", "######", "######", "######"] },
    };

    [Theory]
    [MemberData(nameof(Areas))]
    public void AsManyAsFitAreFoundAndScrambledWithoutEverOverlapping(Treasures.Kind kind, int most, string[] rows)
    {
        var cells = Cells(rows);
        var group = new LevelProfile.TreasuresGroup { kind = kind, slots = [.. cells] };
        var packing = Treasures.FindTreasureMax(group);
        Assert.Equal(most, packing.Count);
        for (var seed = 0; seed < 50; seed++)
        {
            Dice.Seed(seed);
            var mixed = Treasures.TreasureMixer.Create(kind, cells)!.MixTreasure(most, packing, 40, 10);
            Assert.Equal(most, mixed.Length);
            List<int2> covered = [.. mixed.SelectMany(Covered)];
            Assert.Equal(covered.Count, covered.Distinct().Count());
            Assert.Subset(cells.ToHashSet(), covered.ToHashSet());
        }
    }

    [Fact]
    public void TheLastBushRevealsATreasureAndTheLastTreasureClearsTheBushes()
    {
        Play(["rgbrg", "gbbbr", "bgrgb"], """
            , "legend": { "b": { "holder": { "contents": [ { "name": "Bush", "level": 0 } ] }, "chipData": { "type": "SimpleChip", "color": 2 } } },
            "groupsHolder": [ { "treasures": [ { "kind": "TreasureSmall", "count": 1, "slots": [ "1x1", "2x1" ], "maxTreasures": [ { "p0": "1x1", "p1": "2x1" } ] } ] } ]
            """);
        Session.State = SessionAssistant.SessionState.Interaction;
        Settle();
        var treasure = Assert.Single(Treasure.all);
        Assert.True(treasure.Covers(new(1, 1)) && treasure.Covers(new(2, 1)));

        Hit(1, 1);
        Frames(60);
        Assert.False(treasure.destroying);
        Hit(2, 1);
        Frames(20);
        Assert.True(treasure.destroying);
        Frames(180);
        Assert.Empty(Treasure.all);
        Assert.Equal(0, Treasure.animatingCount);
        Assert.Equal(0, Targets.main.GetFlyingCount(FieldTarget.Treasure));
        Assert.DoesNotContain(Slot.all.Values, slot => slot.holder.GetContent<Bush>() != null);
    }
}
