/*
 * Checks level files and the boards built from them. Some tests run over the levels that the game
 * ships with: they must load, fill up again after being cleared, and have the slots that their
 * guides name. Others read small levels written here as JSON, to see that reading and writing keep
 * their content and that a faulty level is refused with its reason. Those that need a living board
 * go through Play of BoardTest and drive it by frames, while the rest use LevelFile, LevelTrial or
 * LevelGrade directly.
 */
namespace Lirra.Tests.Board;

public class LevelTests : BoardTest
{
    [Fact]
    public void EveryLevelOfTheGameCanBePlayed()
    {
        // Without the check for an empty list, a wrong folder would let the test pass with nothing
        // loaded.
        var paths = Assets.Files("levels", "*.json").ToList();
        Assert.NotEmpty(paths);
        Assert.Empty(paths.Select(Fault).OfType<string>());

        // Only a LevelException becomes a line in the list of faults, so that one run names all
        // refused levels; any other exception ends the test at once. Levels that load give null,
        // which OfType drops.
        static string? Fault(string path)
        {
            try
            {
                LevelFile.Load(path);
                return null;
            }
            catch (LevelException error)
            {
                return error.Message;
            }
        }
    }

    /// <summary>
    /// A number is matched with or without leading zeros, as "8" finds garden-08, and a name may be
    /// the level's own or a part of its id, as "harbour" finds secret-harbour. A null in the second
    /// place means that the search must throw.
    /// </summary>
    [Theory]
    [InlineData("95", "lane-095")]
    [InlineData("8", "garden-08")]
    [InlineData("Hourglass", "garden-05")]
    [InlineData("harbour", "secret-harbour")]
    [InlineData("0", null)]
    public void ALevelToTryIsFoundByItsNumberOrName(string asked, string? found)
    {
        if (found == null)
            Assert.Throws<LevelException>(() => LevelTrial.Find(asked));
        else
            Assert.Equal(found, LevelTrial.Find(asked).levelID);
    }

    /// <summary>Nothing else on the board tells it.</summary>
    [Fact]
    public void ABreezeShowsWherePiecesFallAnotherWay()
        => Assert.Empty(Assets.Files("levels", "*.json").Select(LevelFile.Load)
            .Where(static level => !level.gravityAnimation && level.Slots.Any(static slot => slot.gravity != Side.Bottom)).Select(static level => level.levelID));

    /// <summary>Once everything that can be cleared has gone, no slot stays empty for good.</summary>
    [Fact]
    public void EveryBoardOfTheGameFillsUpAgain()
    {
        // Holes are gathered over all levels and fields and reported together, each with its
        // level, field and slot, instead of stopping at the first.
        var holes = new List<string>();
        foreach (var path in Assets.Files("levels", "*.json"))
        {
            var level = Play(LevelFile.Load(path));
            for (var i = 0; i < level.fields.Count; i++)
            {
                // Play builds the level with its first field alive; the others are reached only
                // through SwitchField and need SetActive as well. Each field is cleared and
                // refilled on its own.
                Board.SwitchField(i);
                Field.SetActive(true);
                foreach (var slot in Slot.all.Values)
                {
                    if (slot.Properties == Slot.SCHEME_NIGHT)       // its lamp burns
                    {
                        slot.Properties = Slot.SCHEME_DEFAULT;
                        slot.SetActive(true);
                    }
                    // The list is copied by ToList because Remove changes the holder while the
                    // loop runs. Contents that aren't destroyable stay, so slots they close are
                    // judged as they would be at the end of a real game.
                    foreach (var content in slot.holder.GetContents().Where(content => content.destroyable).ToList())
                    {
                        slot.holder.Remove(content);
                        content.Object.Destroy();
                    }
                    foreach (var partition in slot.partitions.GetPartitions().ToList())
                        partition.Object.Destroy();
                    slot.chip?.Object.Destroy();
                }
                Frames(1);
                // What falls may match, and then more has to fall.
                for (var rounds = 0; rounds < 20 && Slot.all.Values.Any(slot => slot.IsEmpty()); rounds++)
                {
                    Frames(20);
                    Settle();
                }
                // IsEmpty decides what a hole is, the same question that the loop above waits on,
                // so a slot is listed only if it was still open when the rounds ran out.
                holes.AddRange(Slot.all.Values.Where(slot => slot.IsEmpty()).Select(slot => $"{level.name}, field {i}, {slot.coord}"));
            }
        }
        Assert.True(holes.Count == 0, string.Join("\n", holes));
    }

    /// <summary>
    /// The spark lies in the middle of a board of three by three, where it touches every line
    /// through the centre. With only three colours, matches by chance would be likely if the board
    /// were filled without regard to it.
    /// </summary>
    [Fact]
    public void ASparkMatchesNothingBeforeTheFirstMove()
    {
        const string Sparks = """
            { "levelID": "sparks", "targets": "Endless", "fields": [
                { "colorCount": 3, "plan": [ "...", ".s.", "..." ], "legend": { "s": { "chipData": { "type": "Spark" } } } } ] }
            """;
        // The dice are seeded once for the test and not again by Play, so the ten boards can
        // differ from each other and still come out the same in each run.
        for (var board = 0; board < 10; board++)
        {
            Play(LevelFile.Read(Sparks, "sparks"));
            Assert.Empty(MatchAnalizator.FindSolutions());
        }
    }

    /// <summary>The first levels explain themselves on certain slots; in some a hand shows a swap of the first two.</summary>
    [Theory]
    [InlineData("01", "2x4 2x3", true)]
    [InlineData("02", "0x1 0x2 8x1 8x2 1x0 3x0 5x0 7x0 4x0 4x1", false)]
    [InlineData("06", "4x8 4x7 3x7 5x7", true)]
    [InlineData("07", "4x4", false)]
    [InlineData("10", "1x7 5x7 3x5", false)]
    [InlineData("11", "0x8 8x8", false)]
    [InlineData("15", "4x5 3x5", true)]
    public void TheBoardsOfTheFirstLevelsHaveWhatTheirGuidesPointAt(string number, string slots, bool isSwap)
    {
        // Single demands exactly one file in the garden folder whose name begins with the number;
        // a second one with the same prefix fails the test here.
        Play(LevelFile.Load(Assets.Files("levels/garden", number + "*.json").Single()));
        List<int2> coords = [.. slots.Split(' ').Select(int2.Parse)];
        Assert.All(coords, coord => Assert.NotNull(Slot.GetSlot(coord)));
        // The swap may be listed from either end, so both directions are compared. For level 06
        // the move must join 4x8 and 4x7, while 3x7 and 5x7 need only be slots.
        if (isSwap)
            Assert.Contains(MatchAnalizator.FindMoves(onlyFirst: false, allChipsStates: true),
                move => (move.from, move.to) == (coords[0], coords[1]) || (move.to, move.from) == (coords[0], coords[1]));
    }

    /// <summary>
    /// Some entries are here because they are easily lost on the way: Sugar stands twice in one
    /// interval, the second lantern group is an empty object, and so is the second field. The test
    /// below expects both Sugars and both lantern groups back.
    /// </summary>
    const string Everything = """
        {
          "levelID": "everything", "version": 2, "targets": "Chip, Block", "targetsCount": [ { "name": "Cookie", "count": 4 } ], "hardLevel": 1,
          "levelRewards": [ { "name": "life", "count": 2 }, { "name": "unlimited_lifes", "count": 30, "time": true, "timeUnit": "Minutes" } ],
          "fields": [
            { "width": 2, "height": 3, "offset": { "x": 1.5, "y": 0 },
              "slots": [
                { "position": "0x0", "gravity": "Left", "holder": { "contents": [ { "name": "Block", "level": 2 } ] } },
                { "position": "1x2", "teleport": "0x0", "chipData": { "type": "SimpleChip", "color": -1 },
                  "generator": { "type": "Hat", "hat": { "portions": { "items": [ 0.25, 0.5 ] } } } } ],
              "partitions_vertical": { "keys": [ "1x1" ], "values": [ 2 ] },
              "generatedChips": [ { "objectType": "Cookie", "defaultValue": 5, "rules": [ { "min": 0, "max": 4, "value": 10 } ] } ],
              "generatedChipsInOrder": { "intervals": [ { "_xMax": 5, "countGenerated": "Some", "items": [ "Sugar", "Sugar" ] } ], "startPoint": "OnLevelStart" },
              "groupsHolder": [ { "rivers": [ { "slots": [ { "coord": "1x2", "direction": "Left" } ] } ], "lanterns": [ { "lanternsCount": 1 }, { } ] } ] },
            { } ]
        }
        """;

    /// <summary>
    /// The level is read, written, read and written again, and the two texts must be equal. That
    /// alone would not show a value lost in the first reading, since it would be missing from both
    /// texts, so single values are then compared with what Everything says.
    /// </summary>
    [Fact]
    public void ALevelFileKeepsWhatItSaysAndLeavesOutWhatGoesWithoutSaying()
    {
        var level = LevelFile.Read(Everything, "everything");
        var text = LevelFile.Write(level);
        var again = LevelFile.Read(text, "everything");
        Assert.Equal(text, LevelFile.Write(again));

        Assert.Equal(2, again.schemeVersion);
        Assert.Equal(LevelProfile.Difficult.Hard, again.hardLevel);
        // The reward's count of 30 is an amount of time here, because the entry sets time and
        // gives Minutes as its unit.
        Assert.Equal(TimeSpan.FromMinutes(30), again.levelRewards[1].GetTimeSpan());
        var field = again.fields[0];
        Assert.Equal(2, field.slots[0].holder.Item("Block")!.level);
        Assert.Equal((new int2(0, 0), -1), (field.slots[1].teleport, field.slots[1].chipData.color));
        Assert.Equal(0.5f, field.slots[1].generator.hat.portions.FindPortions()[1].portion);
        Assert.Equal(2, field.partitions_vertical[new(1, 1)]);
        Assert.Equal([ObjectTypeOnField.Sugar, ObjectTypeOnField.Sugar], field.generatedChipsInOrder.intervals[0].items);
        // Groups come back sorted by kind and not in the order of the text: Everything names the
        // river before the lanterns, yet both LanternGroups precede the RiverGroup.
        Assert.Equal(["LanternGroup", "LanternGroup", "RiverGroup"], field.groups.Select(group => group.groupType.ToString()));
        // Neither name occurs in Everything, so the level holds just their defaults, and the
        // writer must not spell those out.
        Assert.DoesNotContain("ai_difficult", text);
        Assert.DoesNotContain("viewport_width", text);
    }

    /// <summary>
    /// Each row gives one member of a level, with single quotes for double ones, and a part of the
    /// reason expected for it. The member is put into an otherwise sound level, so the row's fault
    /// should be the only one. A new rule for levels needs a row here whose fault breaks no other
    /// rule, as the message must contain that row's reason.
    /// </summary>
    [Theory]
    [InlineData("'limit': 0", "its limit is 0: at least 1")]
    [InlineData("'targets': 'Jelly'", "its target Jelly has nothing to clear")]
    [InlineData("'targets': 'None'", "it has no targets")]
    [InlineData("'targets': 'Chip'", "its target Chip needs an entry in targetsCount")]
    [InlineData("'fields': [ { 'width': 25, 'plan': [ '.' ] } ]", "the plan's width is 1, but the field's is 25")]
    [InlineData("'fields': [ { 'plan': [ '...........................' ] } ]", "field 0: its size is 27 x 1: 1 to 24 each way")]
    [InlineData("'fields': [ { 'plan': [ '.?' ] } ]", "the plan's letter '?' in column 1, row 0 is not in the legend")]
    [InlineData("'fields': [ { 'slots': [ { 'position': '9x0' } ] } ]", "field 0: slot (9, 0): it lies outside the field of 9 x 9")]
    [InlineData("'fields': [ { 'plan': [ 'a' ], 'legend': { 'a': { 'holder': { 'contents': [ { 'name': 'Blok' } ] } } } } ]",
        "field 0: slot (0, 0): there is no content named 'Blok'")]
    [InlineData("'fields': [ { 'plan': [ 'a' ], 'legend': { 'a': { 'holder': { 'contents': [ { 'name': 'Sugar' } ] } } } } ]",
        "field 0: slot (0, 0): there is no content named 'Sugar'")]
    [InlineData("'fields': [ { 'colorCount': 1, 'plan': [ '...' ] } ]", "field 0: its colorCount is 1: 2 to 6")]
    [InlineData("'fields': [ { 'plan': [ 'a' ], 'legend': { 'a': { 'chipData': { 'type': 'SimpleChop' } } } } ]", "field 0: slot (0, 0): there is no piece named 'SimpleChop'")]
    [InlineData("'fields': [ { 'plan': [ '.', 'a' ], 'legend': { 'a': { 'teleport': '0x1' } } } ]", "field 0: pieces that fall from (0, 0) come back to it")]
    [InlineData("'fields': [ { 'plan': [ '.', 'a' ], 'legend': { 'a': { 'generator': { 'type': 'Hat' } } } } ]",
        "field 0: slot (0, 0): its hat stands on another slot, which nobody could touch")]
    [InlineData("'fields': [ { 'plan': [ '.' ], 'groupsHolder': [ { 'thimbles': [ { 'boxesCount': 2, 'slots': [ '0x0' ] } ] } ] } ]",
        "field 0: a group of 1 slots can't have 2 thimbles with 0 prizes")]
    [InlineData("'fields': [ { 'plan': [ '.' ], 'generatedChips': [ { 'objectType': 'Block' } ] } ]", "field 0: its generators can't make a piece 'Block'")]
    [InlineData("'fields': [ { 'slots': null } ]", "slots")]
    [InlineData("'fields': [ 5 ]", "each of its fields is an object")]
    [InlineData("'fields': [ { 'plan': [ '..' ], 'groupsHolder': [ { 'treasures': [ { 'count': 1, 'slots': [ '0x0', '1x0' ], "
        + "'maxTreasures': [ { 'p0': '0x0', 'p1': '1x0' }, { 'p0': '0x0', 'p1': '1x0' } ] } ] } ] } ]",
        "field 0: the maxTreasures of a group overlap, leave its slots, or aren't as large as a TreasureSmall")]
    [InlineData("'fields': [ { 'plan': [ '..............' ] } ]", "field 0: it is larger than its window of 9 x 1 and needs a camera_origin, or anchors to follow")]
    [InlineData("'fields': [ { 'viewport_width': 14, 'plan': [ '..............' ] } ]", "field 0: its window is 14 x 1: at most 9 x 10")]
    [InlineData("'fields': [ { 'plan': [ '..' ] }, { 'plan': [ '..' ] } ]", "field 1: it lies on top of field 0: give it another offset")]
    [InlineData("'fields': [ { 'plan': [ 'a' ], 'legend': { 'a': { 'holder': { 'contents': [ { 'name': 'Ice' }, { 'name': 'CoffeeGenerator' } ] } } } } ]",
        "field 0: slot (0, 0): Ice and CoffeeGenerator can't lie in one slot")]
    [InlineData("'fields': [ { 'plan': [ 'a.' ], 'legend': { 'a': { 'holder': { 'contents': [ { 'name': 'FogSimple' } ] } } }, "
        + "'groupsHolder': [ { 'rivers': [ { 'slots': [ { 'coord': '0x0', 'direction': 'Right' } ] } ] } ] } ]",
        "field 0: slot (0, 0): FogSimple can't lie in the river")]
    [InlineData("'fields': [ { 'plan': [ '.' ], 'groupsHolder': [ { 'rosesBush': [ { 'level': 1, 'slots': [ '0x0' ] }, { 'level': 1, 'slots': [ '0x0' ] } ] } ] } ]",
        "field 0: slot (0, 0): RoseBushSlot and RoseBushSlot can't lie in one slot")]
    [InlineData("'targetsCount': [ { 'name': 'Cookie', 'count': 2 } ]", "it wants 2 Cookie, and has 0")]
    [InlineData("'targetsCount': [ { 'name': 'SimpleChipRed', 'count': 4 } ]", "it wants 4 SimpleChipRed, and has 3")]
    [InlineData("'targets': 'Duel'", "its target Duel needs a duelWinJamsCount")]
    [InlineData("'fields': [ { 'plan': [ 'vv ', 'af.' ], 'legend': { 'a': { 'holder': { 'contents': [ { 'name': 'Coffee' } ] } }, "
        + "'f': { 'holder': { 'contents': [ { 'name': 'FogComplex', 'level': 1 } ] } } } } ]",
        "field 0: foam or thick fog closes every slot into which new pieces come")]
    [InlineData("'targets': 'Jam'", "its target Jam needs a slot with Jam A, from which it spreads")]
    [InlineData("'moves': 20", "moves")]
    public void AnImpossibleLevelIsRefusedWithItsReasonAndTheOthersStayPlayable(string fault, string reason)
    {
        var folder = Directory.CreateTempSubdirectory("lirra-");
        try
        {
            const string Sound = "\"targets\": \"Endless\", \"fields\": [ { \"plan\": [ \"...\" ] } ]";
            // Only the fault is converted. The reasons keep their apostrophes, as in "can't",
            // since they are compared with the message as it stands.
            fault = fault.Replace('\'', '"');
            // The name keeps its quotes, and this matters for the next step: "targets" with its
            // closing quote doesn't match "targetsCount", so a fault in one leaves the other in
            // place.
            var name = fault[..fault.IndexOf(':')];
            // A member that the fault brings along is dropped from the sound level, so that it
            // doesn't stand there twice. For 'targets': 'Jelly' only the fields remain, for
            // 'limit': 0 both members do. The split stops at two parts, which keeps commas inside
            // the fields from cutting them up.
            var rest = string.Join(", ", Sound.Split(", ", 2).Where(member => !member.StartsWith(name, StringComparison.Ordinal)));
            File.WriteAllText(Path.Combine(folder.FullName, "1.json"), $"{{ \"levelID\": \"broken\", {fault}, {rest} }}");
            File.WriteAllText(Path.Combine(folder.FullName, "2.json"), $"{{ \"levelID\": \"sound\", {Sound} }}");
            // The collector has to be in place before LoadFolder runs, as the refusal is reported
            // as an error line and not thrown.
            using var errors = new ExpectedErrors();
            Assert.Equal(["sound"], LevelFile.LoadFolder(folder.FullName).Select(level => level.levelID));
            // One broken file must give exactly one line, which begins its message with the file's
            // name, so that whoever edits the level knows where to look.
            var line = Assert.Single(errors.Lines);
            Assert.Contains("1.json: ", line);
            Assert.Contains(reason, line);
        }
        finally
        {
            // This runs after a failed assertion too, so no folder is left behind for any row.
            folder.Delete(recursive: true);
        }
    }

    /// <summary>
    /// The value -1 stands for no grade found. No losses and no bought moves give grade 0, whose
    /// two conditions must both hold; one loss or one bought move breaks it. Three losses reach
    /// grade 1, even with a bought move.
    /// </summary>
    [Theory]
    [InlineData(0, 0, 0)]
    [InlineData(1, 0, -1)]
    [InlineData(0, 1, -1)]
    [InlineData(3, 1, 1)]
    public void AWinIsGradedByItsLossesAndBoughtMoves(int losses, int boughtMoves, int grade)
    {
        // The parameters are texts, and "many" is no number: the last row shows that such a
        // condition, turned round by not, doesn't keep grade 1 from being found.
        var grades = new LevelGrade
        {
            grades =
            [
                new() { id = 0, checkType = LevelGrade.Grade.CheckType.All, losses = new() { isActive = true, parameter = "0", strictMatch = true },
                    boughtMoves = new() { isActive = true, parameter = "1", not = true } },
                new() { id = 1, losses = new() { isActive = true, parameter = "3" }, movesLeft = new() { isActive = true, parameter = "many", not = true } },
            ],
        };
        Assert.Equal(grade, grades.FindGrade(new() { loses = losses, boughtMoves = boughtMoves })?.id ?? -1);
    }
}
