/*
 * Checks treasures from the packing of an area to their arrival at the target icon. The first test
 * works on bare cells with Treasures.FindTreasureMax and TreasureMixer; those after it play the
 * board of PlayHedges, where hits remove bushes, an uncovered treasure flies to its icon, and only
 * then the count changes. Treasure.all, Treasure.animatingCount and the flying count of
 * Targets.main are followed together, since a treasure passes from one to the next. The last ones
 * deal with level data alone: a check for places without a bush, and a printout of packings.
 */
namespace Lirra.Tests.Pieces;

public class TreasureTests : PieceTest
{
    /// <summary>
    /// The drawing has its top row first, so rows are read from the end. The area is moved by 2 and
    /// 3: "##" above "#." gives 2x3, 2x4 and 3x4, and results can't lean on a corner at 0x0.
    /// </summary>
    static int2[] Cells(params string[] rows)
        => [.. from y in Enumerable.Range(0, rows.Length) from x in Enumerable.Range(0, rows[0].Length) where rows[^(y + 1)][x] == '#' select new int2(x + 2, y + 3)];

    /// <summary>
    /// The kind, the greatest number that fits, and the area. A small treasure takes two cells, so
    /// four fit into three by three with one cell left over.
    /// </summary>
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
        // Mixing is random, so 50 seeds are tried on the same packing. Every result must keep the
        // full number, cover no cell twice and stay inside the area.
        for (var seed = 0; seed < 50; seed++)
        {
            Dice.Seed(seed);
            var mixed = Treasures.TreasureMixer.Create(kind, cells)!.MixTreasure(most, packing, 40, 10);
            Assert.Equal(most, mixed.Length);
            List<int2> covered = [.. mixed.SelectMany(treasure => treasure.Cells)];
            Assert.Equal(covered.Count, covered.Distinct().Count());
            Assert.Subset(cells.ToHashSet(), covered.ToHashSet());
        }
    }

    /// <summary>Three hedges with a ladybird below; the outer ones hide a treasure each.</summary>
    void PlayHedges()
    {
        // X stands for the column, 0 or 4. Each group has two cells and one treasure that fills
        // both, so its place is certain.
        const string Group = """{ "kind": "TreasureSmall", "count": 1, "slots": [ "Xx1", "Xx2" ], "maxTreasures": [ { "p0": "Xx1", "p1": "Xx2" } ] }""";
        Play(LevelFile.Read($$"""
            { "levelID": "test", "targets": "Treasure", "fields": [ { "plan": [ "bgrgb", "brbrb", "grLrg" ],
                "legend": { "b": { "holder": { "contents": [ { "name": "Bush", "level": 0 } ] }, "chipData": { "type": "SimpleChip", "color": 2 } },
                  "L": { "chipData": { "type": "Ladybird" } } },
                "groupsHolder": [ { "treasures": [ {{Group.Replace('X', '0')}}, {{Group.Replace('X', '4')}} ] } ] } ] }
            """, "test"));
        Session.State = SessionAssistant.SessionState.Interaction;
        Targets.main.Initializate(FieldTarget.Treasure);
        Settle();
    }

    /// <summary>
    /// Five at the start: two in each outer hedge and one at 2x1 that hides nothing.
    /// </summary>
    static int CountBushes() => Slot.all.Values.Count(static slot => slot.holder.GetContent<Bush>() != null);

    [Fact]
    public void TheLastBushUncoversATreasureWhichCountsWhenItHasReachedItsIcon()
    {
        PlayHedges();
        var left = ShowTargets().FindTargetBarItem(FieldTarget.Treasure, "")!.countText!;
        Hit(0, 1);
        Frames(60);
        // The treasure also lies under the bush at 0x2, so one hit isn't enough to uncover it.
        Assert.False(Treasure.all.Exists(treasure => treasure.destroying));

        Hit(0, 2);
        Frames(20);
        Assert.Single(Treasure.all, treasure => treasure.destroying);
        // Treasure.all drops from 2 to 1 on arrival. Until then the treasure is counted exactly
        // once, as animating or as flying, with no gap between them, and the icon still shows 2.
        for (var i = 0; i < 200 && Treasure.all.Count == 2; i++)
        {
            Assert.Equal((1, "2"), (Treasure.animatingCount + Targets.main.GetFlyingCount(FieldTarget.Treasure), left.Text));
            Frames(1);
        }
        // Two of the five bushes were hit, so three are left while another treasure is wanted.
        Assert.Equal((0, "1", 3), (Treasure.animatingCount + Targets.main.GetFlyingCount(FieldTarget.Treasure), left.Text, CountBushes()));
    }

    [Fact]
    public void TheLastTreasuresClearTheBushesEvenWhenTheyArriveTogether()
    {
        PlayHedges();
        foreach (var (x, y) in new[] { (0, 1), (0, 2), (4, 1), (4, 2) })
            Hit(x, y);
        Frames(20);
        // The four hits leave the middle bush, which is never hit; it has to go when the last
        // treasure arrives.
        Assert.Equal(1, CountBushes());
        Frames(200);
        Assert.Equal((0, 0), (Treasure.all.Count, CountBushes()));
    }

    [Fact]
    public void TreasuresOfABoardThatIsTakenAwayAreNotFound()
    {
        PlayHedges();
        ShowTargets();
        List<string> counted = [];
        UIWords.main.AttachListener(UIWords.Keys.TreasuresCount, counted.Add);
        Hit(0, 1);
        Hit(0, 2);
        Frames(40);
        // Makes sure that the treasure really is under way when the board goes, or the empty list
        // below would prove nothing.
        Assert.Equal(1, Targets.main.GetFlyingCount(FieldTarget.Treasure));
        Board.RemoveField();
        Frames(200);
        Assert.Empty(counted);
        Assert.Equal((0, 0), (Treasure.all.Count, Treasure.animatingCount));
    }

    [Fact]
    public void LadybirdsLookForBushesThatHideATreasure()
    {
        PlayHedges();
        At(2, 0).busy = true;   // as when it takes off
        var searching = new Ladybird.SearchingTarget((Ladybird)At(2, 0).logic);
        // The bush at 2x1 hides nothing and must be missing. Sorting by x * 9 + y makes the order
        // of the search irrelevant: the keys are 1, 2, 37 and 38.
        Assert.Equal([new(0, 1), new(0, 2), new(4, 1), new(4, 2)], searching.FindTargets().Select(slot => slot.coord).OrderBy(coord => coord.x * 9 + coord.y));
    }

    /// <summary>
    /// A treasure covers 0x0 and 1x0, or 1x0 and 2x0. Bushes at both ends touch either place, but
    /// with the first bush alone the second place has none.
    /// </summary>
    [Theory]
    [InlineData("b.b", null)]
    [InlineData("b..", "its target Treasure may lie where no bush is, and would never be found")]
    public void ATargetNeedsABushWhereverItMayLie(string plan, string? fault)
        => Assert.Equal(fault, LevelCheck.FindFault(LevelFile.Read($$"""
            { "levelID": "test", "targets": "Treasure", "fields": [ { "plan": [ "{{plan}}" ], "legend": { "b": { "holder": { "contents": [ { "name": "Bush" } ] } } },
                "groupsHolder": [ { "treasures": [ { "count": 1, "slots": [ "0x0", "1x0", "2x0" ], "maxTreasures": [ { "p0": "0x0", "p1": "1x0" } ] } ] } ] } ] }
            """, "test")));

    /// <summary>Prints where treasures can lie side by side, for the level's file: LEVEL=17 … -explicit only -method "*.PlacesForTreasures"</summary>
    [Fact(Explicit = true)]
    public void PlacesForTreasures()
    {
        // Each place is printed in the form that maxTreasures has in a level's file, so the line
        // can be pasted there.
        foreach (var path in LevelTrial.FilesOf(Environment.GetEnvironmentVariable("LEVEL") ?? ""))
            foreach (var field in LevelFile.Read(File.ReadAllText(path), path).fields)
                foreach (var group in field.GetGroups<LevelProfile.TreasuresGroup>())
                    Console.WriteLine($"{Path.GetFileName(path)}, {group.kind}: " + string.Join(", ",
                        Treasures.FindTreasureMax(group).Select(place => $$"""{ "p0": "{{place.p0.x}}x{{place.p0.y}}", "p1": "{{place.p1.x}}x{{place.p1.y}}" }""")));
    }
}
