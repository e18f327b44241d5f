/*
 * Plays small levels written as JSON, and checks where the camera puts a field, when play leaves
 * one field for the next, and what of a board is still seen or heard. A test starts a level, waits
 * with Until for a state, lets some frames pass and then reads the live slots and cameras; a few
 * only ask GameCamera to reckon with a field that isn't played. Plans are written top row first,
 * while slots count from the lowest row, y = 0. The screen is shared state, so tests that resize
 * it end by setting 720 x 1280 again.
 */
namespace Lirra.Tests.Play;

/// <summary>How the board is framed, and how the window over a large one travels.</summary>
public class BoardCameraTests : LevelTest
{
    /// <summary>
    /// Nine columns by ten rows. The corners (0, 0) and (8, 9) are written out in the test below,
    /// so a new size must be changed there too.
    /// </summary>
    static readonly string[] Largest = [.. Enumerable.Repeat(".........", 10)];

    /// <summary>
    /// A fragment without outer braces, to be pasted between other members of a level. Its 99
    /// pieces in 9 moves keep the target out of the way while the framing is looked at.
    /// </summary>
    const string Wanted = """ "targets": "Chip", "limit": 9, "targetsCount": [ { "name": "SimpleChipRed", "count": 99 } ] """;

    /// <summary>A spoonful of jelly in its lowest row.</summary>
    const string JellyField = """ "colorCount": 5, "plan": [ "vvvv", "rgby", "byrg", "rgby", "byjg" ], "legend": { "j": { "holder": { "contents": [ { "name": "Jelly" } ] }, "chipData": { "type": "SimpleChip", "color": 0 } } } """;

    /// <summary>The same field comes again beside the first.</summary>
    static void StartTwice(string target, string field)
    {
        // With two dollar signs only doubled braces are filled in; single ones are JSON. The field
        // text must close all that it opens, because the brace after it ends the field.
        Start(LevelFile.Read($$"""{ "levelID": "test", "targets": "{{target}}", "fields": [ { {{field}} }, { {{field}}, "offset": { "x": 12, "y": 0 } } ] }""", "test"));
        Until(static () => Bot.CanAct);
    }

    [Fact]
    public void TheLargestBoardFitsIntoItsPlaceOnEveryScreen()
    {
        // Wanted goes into the level beside the plan, so that there is a target to play for.
        Start(Draw(Largest, Wanted));
        Until(() => Bot.CanAct);
        foreach (var (width, height) in new[] { (720, 1280), (1080, 2400), (768, 1024), (1280, 720), (1024, 768), (2400, 1080) })
        {
            Screen.Set(width, height);
            // The new size is laid out in the frames that follow, so the area and the slots are
            // read only after them.
            Frames(3);
            var area = FieldArea.main.GetWorldBounds();
            // Slot positions are centres. Half a slot added at either end gives the outer edges:
            // eight steps and two halves make nine slots across.
            var half = ProjectParameters.main.slot_offset / 2;
            var (low, high) = (Slot.GetSlot(new int2(0, 0))!.Object.Position - new Vector3(half), Slot.GetSlot(new int2(8, 9))!.Object.Position + new Vector3(half));
            // The hundredth allows for rounding where the board just touches the edge of its area.
            Assert.True(low.X >= area.Min.X - .01f && low.Y >= area.Min.Y - .01f && high.X <= area.Max.X + .01f && high.Y <= area.Max.Y + .01f,
                $"{width}x{height}: {low} to {high} in {area}");
            Assert.True(Vector2.Distance(new((low.X + high.X) / 2, (low.Y + high.Y) / 2), new(area.Center.X, area.Center.Y)) < .01f, $"{width}x{height}: not in the middle");
            // Only the tighter direction can be filled, as the board keeps its proportions; one
            // side over nine tenths is therefore enough.
            Assert.True((high - low).X > .9f * area.Size.X || (high - low).Y > .9f * area.Size.Y, $"{width}x{height}: smaller than it could be");
        }
        Screen.Set(720, 1280);
    }

    [Fact]
    public void SixTargetsHaveRoomOnEveryScreen()
    {
        // Names the targets after the first six chip types, so the level follows that list when it
        // changes.
        var targets = string.Join(", ", Chip.chipTypes.Take(6).Select(static color => $$"""{ "name": "SimpleChip{{color}}", "count": 9 }"""));
        Start(Draw(["rgbrgb", "gbrgby", "rgbygb"], $$""" "targets": "Chip", "limit": 9, "targetsCount": [ {{targets}} ] """));
        Until(() => Bot.CanAct);
        foreach (var (width, height) in new[] { (720, 1280), (1280, 720), (768, 1024), (1024, 768) })
        {
            Screen.Set(width, height);
            Frames(3);
            // Looked up again for each screen, after the layout has had its frames.
            var items = TargetPanel.main.Object.GetAllBelow<ChipTargetItem>();
            Assert.Equal(6, items.Count);
            // One array serves all items: WorldCorners overwrites it, and the corners are checked
            // before the next item is measured.
            var corners = new Vector3[4];
            foreach (var item in items)
            {
                item.Object.Box!.WorldCorners(corners);
                // The pattern "is var at" matches whatever comes; it is there to name the pixel
                // for the comparisons and for the message.
                Assert.All(corners, corner => Assert.True(Camera.Main!.ToScreen(corner) is var at && at.X >= 0 && at.Y >= 0 && at.X <= width && at.Y <= height,
                    $"{width}x{height}: {item.Object.Name} at {at}"));
            }
        }
        Screen.Set(720, 1280);
    }

    /// <summary>A burst leaves holes, and it takes a moment until something falls into them.</summary>
    [Fact]
    public void PlayGoesOnToTheNextFieldWhenEverythingHasFallen()
    {
        // The hits come 0 to 3 frames after the board is ready, each time on a fresh level, so
        // that the check doesn't hang on one lucky frame.
        for (var delay = 0; delay < 4; delay++)
        {
            StartTwice("Jelly", JellyField);
            // Taken now because both are compared after play has moved on, when currentField no
            // longer means the first.
            var (first, second) = (FieldAssistant.main.fields[0], FieldAssistant.main.fields[1]);
            Frames(delay);
            // Slot (2, 0) is the j in "byjg". Each hit has its own solution id, and the loop's
            // last part lets a frame pass after it.
            for (var hit = 0; hit < 2; hit++, Frames(1))
                Slot.GetSlot(new int2(2, 0))!.Crush(Solution.NextId(), "", "");
            Until(() => FieldAssistant.main.currentField == second);
            // Looked at in the very frame in which play moves on: each slot must hold a piece that
            // isn't being destroyed and lies exactly at its slot, not on its way there.
            Assert.All(first.slots.Values, static slot => Assert.True(slot.chip is { destroying: false } chip && chip.Object.LocalPosition == Vector3.Zero));
        }
    }

    /// <summary>A crate opens while the board rests; its guest takes off later, in any moment.</summary>
    [Fact]
    public void TheNextFieldWaitsForWhatTakesOffLast()
    {
        const string Field = """ "colorCount": 5, "plan": [ "vvvv", "rgby", "byrg", "rgby", "byCg" ], "legend": { "C": { "holder": { "contents": [ { "name": "Block" } ] } } } """;
        // Twenty starts, with the flight beginning 0 to 19 frames after the hit.
        for (var moment = 0; moment < 20; moment++)
        {
            StartTwice("Block", Field);
            Slot.GetSlot(new int2(2, 0))!.Crush(Solution.NextId(), "", "");
            Frames(moment);
            // Read after the wait, so the comparison below covers just the three frames of the
            // flight.
            var field = FieldAssistant.main.currentField;
            // The flight lasts until it is disposed at the end of the round, thus past the
            // assertion. Without the variable nothing would be in the air while the frames pass.
            using var flight = Targets.main.BeginFlight(FieldTarget.Block);
            Frames(3);
            Assert.True(FieldAssistant.main.currentField == field, $"play went on {moment} frames after the hit, below a flying guest");
        }
    }

    /// <summary>The cat opens a crate without moving a piece: the board rests while the guest wakes.</summary>
    [Fact]
    public void TheNextFieldWaitsUntilTheGuestOfTheLastCrateIsAwake()
    {
        StartTwice("Block", """ "colorCount": 5, "plan": [ "vvvv", "rgby", "byrg", "rgby", "byCg" ], "legend": { "C": { "holder": { "contents": [ { "name": "Block" } ] } } } """);
        // The crate is fetched before the hit, while its slot still holds it; afterwards this
        // reference is the way to ask whether it is gone.
        var (field, crate) = (FieldAssistant.main.currentField, Slot.GetSlot(new int2(2, 0))!.holder.GetContent<Block>());
        crate!.slot!.Crush(Solution.NextId(), "", "");
        // Waits for any change of field and then looks at once, so a crate that outlives the
        // change is caught.
        Until(() => FieldAssistant.main.currentField != field);
        Assert.False(crate.Exists());
    }

    /// <summary>In each moment of the flight to it.</summary>
    [Fact]
    public void TheNextFieldIsSeenWheneverTheWindowTurns()
    {
        // The turn comes 0 to 19 frames after the second field has become the current one.
        for (var moment = 0; moment < 20; moment++)
        {
            // The round before ended in landscape, so the start must be upright again for the turn
            // to be a turn.
            Screen.Set(720, 1280);
            StartTwice("Jelly", JellyField);
            for (var hit = 0; hit < 2; hit++, Frames(1))
                Slot.GetSlot(new int2(2, 0))!.Crush(Solution.NextId(), "", "");
            Until(() => FieldAssistant.main.currentField == FieldAssistant.main.fields[1]);
            Frames(moment);
            Screen.Set(1280, 720);
            // Time for the flight to end and the new framing to settle; only the place of rest
            // counts.
            Frames(60);
            // The second field is current by now, so this is a slot of that one. Viewport
            // coordinates run from 0 to 1 across the view, whatever the screen's size.
            var seen = ControlAssistant.main.controlCamera!.ToViewport(Slot.GetSlot(new int2(2, 2))!.Object.Position);
            Assert.True(seen is { X: > 0 and < 1, Y: > 0 and < 1 }, $"turned after {moment} frames, its middle is at {seen}");
        }
        Screen.Set(720, 1280);
    }

    /// <summary>
    /// The fields lie 12 slots apart, and a screen of 2560 x 720 is wide enough to bring the
    /// neighbour into the picture. One field must be seen before the switch and only the other
    /// after it.
    /// </summary>
    [Fact]
    public void AVeryWideWindowShowsNoOtherField()
    {
        // Set before the start, so that the first framing is already made for the wide screen.
        Screen.Set(2560, 720);
        StartTwice("Jelly", JellyField);
        var (first, second) = (FieldAssistant.main.fields[0], FieldAssistant.main.fields[1]);
        Assert.Equal((true, false), (IsSeen(first), IsSeen(second)));
        for (var hit = 0; hit < 2; hit++, Frames(1))
            Slot.GetSlot(new int2(2, 0))!.Crush(Solution.NextId(), "", "");
        // First the beginning and then the end of the switch: waiting only for the end would be
        // over at once, before the flight has begun.
        Until(static () => FieldAssistant.main.switching);
        Until(static () => !FieldAssistant.main.switching);
        Assert.Equal((false, true), (IsSeen(first), IsSeen(second)));
        Screen.Set(720, 1280);

        // A slot counts as seen when it has some opacity and its centre lies inside the view. A
        // field can thus be unseen in two ways: out of the picture, or in it but fully
        // transparent.
        static bool IsSeen(Field field) => field.slots.Values.Any(static slot => slot.Object.PoseTint.A > 0
            && ControlAssistant.main.controlCamera!.ToViewport(slot.Object.Position) is { X: > 0 and < 1, Y: > 0 and < 1 });
    }

    /// <summary>There is a lantern beside the buttons.</summary>
    [Fact]
    public void AFieldThatIsNotSeenIsNotHeardEither()
    {
        Screen.Set(2560, 720);
        Start(LevelFile.Load(LevelTrial.FilesOf("380").First()));
        Until(static () => Bot.CanAct);
        // Belongs to the second field, which isn't being played yet.
        var lantern = FieldAssistant.main.fields[1].folder!.GetBelow<Lantern>()!;
        SoundOutput.Mix(new float[2 * Ceiling.Block]);          // somebody listens
        // The click goes to the pixel where the lantern would be drawn, though its field isn't
        // shown there.
        Injected.Click(ControlAssistant.main.controlCamera!.ToScreen(lantern.Object.Position));
        Frames(2);
        // Only voices of the lantern's touch are ruled out; other sounds may be playing.
        Assert.DoesNotContain(SoundOutput.Voices, static voice => voice.Clip.Name.StartsWith("LanternTouch", StringComparison.Ordinal));
        Screen.Set(720, 1280);
    }

    /// <summary>The pot gives foam after the move that has cleared all else.</summary>
    [Fact]
    public void WhatGrowsWithTheLastMoveIsNotLeftBehind()
    {
        // The legend is left open here: Foam adds the entry for P and the brace that closes it.
        const string Field = """ "colorCount": 5, "plan": [ "rgbyrg", "byrgby", "rgbygr", "Pygjrb" ], "legend": { "j": { "holder": { "contents": [ { "name": "Jelly" } ] }, "chipData": { "type": "SimpleChip", "color": 0 } } """;
        static string Foam(string name) => $$""" , "P": { "holder": { "contents": [ { "name": "{{name}}" } ] } } } """;
        // The two fields differ in P alone: a generator in the first, plain foam in the second.
        Start(LevelFile.Read($$"""{ "levelID": "test", "targets": "Jelly, Cocoa", "limit": 9, "fields": [ { {{Field + Foam("CocoaGenerator")}} }, { {{Field + Foam("Cocoa")}}, "offset": { "x": 12, "y": 0 } } ] }""", "test"));
        Until(static () => Bot.CanAct);
        var first = FieldAssistant.main.currentField!;
        // Swaps the r at (5, 1) with the b below it. The lowest row then ends in j, r, r, and as
        // the piece in the jelly has the colour of r, these three match and clear the jelly.
        Session.SwipeByPlayer(Slot.GetSlot(new int2(5, 1)), Side.Bottom, onlyForMatching: false, byAI: false);
        // The need for the next field must be seen to arise before its end is awaited, or the
        // second wait would pass at once.
        Until(static () => Session.needNextField);
        Until(static () => !Session.needNextField && Session.CanIWait());
        // Two outcomes are right: play stays on the first field, or it has moved on and no foam
        // but the generator itself is there.
        Assert.True(FieldAssistant.main.currentField == first || !first.slots.Values.Any(static slot => slot.holder.GetContent<Cocoa>() is { generator: false }));
    }

    [Fact]
    public void ALevelLeftOnTheWayToItsNextFieldCanBePlayedAgain()
    {
        // The first field has no pink piece, so that the view flies on at once.
        const string Level = """
            { "levelID": "test", "targets": "Chip", "limit": 9, "targetsCount": [ { "name": "SimpleChipPink", "count": 9 } ], "fields": [
              { "colorCount": 5, "plan": [ "grgb", "bgby" ] }, { "colorCount": 5, "offset": { "x": 12, "y": 0 }, "plan": [ "kykb", "bkby" ] } ] }
            """;
        Start(LevelFile.Read(Level, "test"));
        Until(() => FieldAssistant.main.switching);
        // Leaves in the middle of the flight, when the switch is begun but not done.
        Session.Quit();
        // The fields are cleared in later frames. Sixty more then let anything still running from
        // the flight show itself before the new start.
        Until(() => FieldAssistant.main.fields.Count == 0);
        Frames(60);

        Start(LevelFile.Read(Level, "test"));
        // The second try must get all the way: both fields there, the switch over, the second one
        // current and open to a move.
        Until(() => FieldAssistant.main is { fields.Count: 2, switching: false } board && board.currentField == board.fields[1] && Bot.CanAct);
    }

    /// <summary>
    /// Runs the hiding routine by itself and checks after 40 frames that the slots have shrunk to
    /// nothing, within a thousandth.
    /// </summary>
    [Fact]
    public void NothingOfASlotIsLeftWhenTheBoardHasGone()
    {
        Start(Draw(["rgbrgb", "gbrgby"], Wanted));
        Until(static () => Bot.CanAct);
        GameCamera.main.StartRoutine(GameCamera.main.HideFieldRoutine());
        Frames(40);
        Assert.All(Slot.all.Values, static slot => Assert.Equal(0, slot.Object.LocalScale.X, .001f));
    }

    /// <summary>The board is taken away a moment later: what is still seen then vanishes at once.</summary>
    [Fact]
    public void WhatLiesOverSeveralSlotsComesAndGoesWithTheBoard()
    {
        // The bush lies over the four slots that are dots in the plan, columns 3 and 4 of the two
        // lowest rows; the foam takes column 5 beside it.
        Start(LevelFile.Read($$"""
            { "levelID": "test", {{Wanted}}, "fields": [ { "colorCount": 5, "plan": [ "rgbyrg", "byrgby", "rgb..c", "kyg..c" ],
              "legend": { "c": { "holder": { "contents": [ { "name": "Cocoa" } ] } } },
              "groupsHolder": [ { "rosesBush": [ { "level": 3, "slots": [ "3x0", "4x0", "3x1", "4x1" ] } ] } ] } ] }
            """, "test"));
        // Catches the first frame in which the field can be seen. The bush must still have no size
        // then, or it would stand there before its slots.
        Until(static () => FieldAssistant.main.currentField?.folder.Exists() == true && GameCamera.main.IsFieldVisible);
        var field = FieldAssistant.main.currentField!;
        var bed = field.folder!.GetBelow<RoseBushArea>()!;
        Assert.Equal(0, bed.Object.LocalScale.X);
        Until(static () => Bot.CanAct);
        Assert.Equal(1, bed.Object.LocalScale.X, .001f);
        GameCamera.main.HideFields();
        // Slot (2, 1) is a plain one beside the bush and serves as the clock: when it has all but
        // vanished, the layers over several slots may keep a fifth of their opacity at most.
        Until(() => field.slots[new(2, 1)].Object.LocalScale.X < .01f);
        Assert.All(field.Slicers, static area => Assert.InRange(area.Object.PoseTint.A, 0, .2f));
        Frames(10);
        Assert.Equal(0, bed.Object.LocalScale.X, .001f);
        Assert.All(field.Slicers, static area => Assert.Equal(0, area.Object.PoseTint.A));
    }

    /// <summary>
    /// Builds a field without starting a level. Its window is 8 by 9, so the origin can go no
    /// further than (width - 8, height - 9).
    /// </summary>
    static Field Large(int width, int height, FieldSide side) => new(LevelFile.Read($$"""
        { "levelID": "test", {{Wanted}}, "fields": [
          { "width": {{width}}, "height": {{height}}, "viewport_width": 8, "viewport_height": 9, "camera_origin": "{{side}}", "slots": [] } ] }
        """, "test"), 0);

    /// <summary>
    /// The start is centred along the side that is named: for Top with 12 x 18 it is x = (12 - 8) /
    /// 2 = 2 and y = 18 - 9 = 9. Steps are a window long and cut short at the border, as 0, 9, 16
    /// for a height of 25. The last place comes twice because the way from the end leads nowhere
    /// else.
    /// </summary>
    [Theory]
    [InlineData(FieldSide.Top, 12, 18, "(2, 9) (2, 0) (2, 0)")]
    [InlineData(FieldSide.Bottom, 8, 25, "(0, 0) (0, 9) (0, 16) (0, 16)")]
    [InlineData(FieldSide.Left, 20, 9, "(0, 0) (8, 0) (12, 0) (12, 0)")]
    [InlineData(FieldSide.TopRight, 16, 18, "(8, 9) (8, 0) (0, 0) (0, 9) (0, 0) (0, 0)")]      // column by column
    public void AClearedWindowMovesOnFromTheSideOfTheStart(FieldSide side, int width, int height, string expected)
    {
        var field = Large(width, height, side);
        var at = GameCamera.main.GetOriginOffset(field, side);
        var way = new List<int2> { at };
        // The number of brackets tells how many places are expected. One trajectory may add
        // several, and the comparison of the whole text shows any surplus.
        while (way.Count < expected.Count(static letter => letter == '('))
        {
            way.AddRange(GameCamera.main.GetTrajectory(field, at));
            at = way[^1];
        }
        Assert.Equal(expected, string.Join(' ', way));
    }

    /// <summary>
    /// No window size is given, and the expected origin reckons with 9 by 9: 12 x 5 ends at (3, 0)
    /// and 5 x 14 at (0, 5).
    /// </summary>
    [Theory]
    [InlineData(12, 5)]
    [InlineData(5, 14)]
    public void AFieldThatIsLargeOneWayOnlyIsShownAndPlayed(int width, int height)
    {
        // Each row starts two letters further on in the repeated pattern. The furthest cut, 2 * 13
        // + 5 = 31, stays within its 45 letters.
        var level = Draw([.. Enumerable.Range(0, height).Select(y => string.Concat(Enumerable.Repeat("rrgby", 9)).Substring(2 * y, width))], Wanted);
        level.fields[0].camera_origin = FieldSide.BottomLeft;
        Start(level);
        Until(() => Bot.CanAct);
        Frames(200);            // nothing to clear here, so the window goes to the end
        Assert.Equal((new int2(Math.Max(0, width - 9), Math.Max(0, height - 9)), true), (GameCamera.main.OriginCoord, Bot.CanAct));
    }

    /// <summary>It grows small for that, round the middle of its window.</summary>
    [Fact]
    public void ALargeFieldIsMixedWhereItIsSeen()
    {
        // The starts go 0, 2, 4, 1, 3 and round again, so five letters always fit into the
        // fifteen.
        var level = Draw([.. Enumerable.Range(0, 14).Select(static y => "rrgbyrrgbyrrgby".Substring(2 * y % 5, 5))], Wanted);
        level.fields[0].camera_origin = FieldSide.Bottom;
        Start(level);
        Until(static () => Bot.CanAct);
        Frames(200);
        // Measured after the window has had 200 frames to travel, since its own way would
        // otherwise count as a shift.
        var middle = Middle();
        Session.StartRoutine(Session.Shuffle(force: true));
        // Looks while the field is shrunk, as before and after the mixing the middle would agree
        // anyway.
        Until(static () => Slot.GetSlot(int2.zero)!.Object.WorldScale.X < .7f);
        Assert.Equal(0, Vector3.Distance(middle, Middle()), .05f);

        // The mean place of the slots that are visible at the time of the call.
        static Vector3 Middle()
        {
            var seen = Slot.all.Values.Where(static slot => slot.visible).Select(static slot => slot.Object.Position).ToList();
            return seen.Aggregate(static (sum, place) => sum + place) / seen.Count;
        }
    }

    /// <summary>Plates hang over the board's frame: the window's edge doesn't cut them, so they go when their slot is not in it.</summary>
    [Fact]
    public void TheExitsOfALargeBoardAreSeenWithTheirSlotsOnly()
    {
        // Index 0 is the top row, so 1 and 13 put exits at y = 12 and y = 0, and 7 puts the sugar
        // at y = 6. They are too far apart for one window to show both.
        var rows = string.Join(", ", Enumerable.Range(0, 14).Select(y => y switch { 1 or 13 => "\"e.r.g\"", 7 => "\".s.g.\"", _ => y % 2 == 0 ? "\"rgbyr\"" : "\"byrgb\"" }));
        Start(LevelFile.Read($$"""
            { "levelID": "test", "targets": "Sugar", "limit": 9, "targetsCount": [ { "name": "Sugar", "count": 1 } ],
              "fields": [ { "colorCount": 5, "camera_origin": "Bottom", "plan": [ {{rows}} ],
              "legend": { "s": { "chipData": { "type": "Sugar" } }, "e": { "drop_slot_id": "Sugar", "chipData": { "type": "SimpleChip", "color": 4 } } } } ] }
            """, "test"));
        Until(() => Bot.CanAct);
        Frames(30);
        var exits = Slot.all.Values.Where(static slot => slot.dropSlot != null).ToList();
        Assert.Equal([true, false], exits.Select(static slot => slot.visible));
        foreach (var slot in exits)
        {
            var plate = slot.dropSlot!.Object.GetBelow<SpriteView>()!;
            // With the comparison Always the stencil cuts nothing off the plate, so its opacity
            // alone must hide it.
            Assert.Equal((slot.visible ? 1 : 0, Comparison.Always), (plate.Alpha, plate.Material.Stencil.Comparison));
        }
    }

    /// <summary>A piece may come to rest on a field that play has just left for a smaller one.</summary>
    [Fact]
    public void ALandingOnTheFieldBeforeIsNoMatchOnThisOne()
    {
        Start(LevelFile.Read("""
            { "levelID": "test", "targets": "Chip", "limit": 9, "targetsCount": [ { "name": "SimpleChipPink", "count": 9 } ], "fields": [
              { "colorCount": 5, "plan": [ "grgbrgb", "bgbygbr", "grgbrgb" ] }, { "colorCount": 5, "offset": { "x": 12, "y": 0 }, "plan": [ "kykb", "bkby" ] } ] }
            """, "test"));
        // The first field has no pink piece, so play may fly on without ever letting anybody act;
        // either sign will do.
        Until(() => Bot.CanAct || FieldAssistant.main.switching);
        // Column 6 and row 2 exist in the first field of 7 x 3, but not in the second of 4 x 2.
        var late = Slot.fields[0][new(6, 2)].chip!;
        Until(() => FieldAssistant.main.currentField == FieldAssistant.main.fields[1]);
        // Reports the landing when the smaller field is current. There is no assertion: the test
        // fails if this or the next five frames throw.
        Session.OnChipHitted(late);
        Frames(5);
    }

    /// <summary>The view starts at the exits, and goes on at once to follow the sugar.</summary>
    [Fact]
    public void ABoosterLandsWhereItStaysInView()
    {
        Start(LevelFile.Read("""
            { "levelID": "test", "targets": "Sugar", "limit": 9, "targetsCount": [ { "name": "Sugar", "count": 1 } ], "fields": [ { "colorCount": 5,
              "viewport_height": 6, "camera_origin": "Bottom", "plan": [ "vvvv", "rgby", "byrg", "rgby", "byrg", "rsby", "byrg", "rgby", "byrg", "rgby", "oooo" ],
              "legend": { "s": { "chipData": { "type": "Sugar" } }, "o": { "drop_slot_id": "Sugar", "chipData": { "type": "SimpleChip", "color": -1 } } } } ] }
            """, "test"));
        // Bot.CanAct would ask for more than is needed here; the places must be picked while the
        // window is still at its start.
        Until(static () => Session.CanIWait() && Session.State == SessionAssistant.SessionState.Interaction);
        // Fifty picks without a frame between them, so all are made from the same origin.
        var (start, places) = (GameCamera.main.OriginCoord, Enumerable.Range(0, 50).Select(static _ => Field.FindCoordForPowerup()!.Value).ToList());
        Frames(60);
        // Makes sure that the window did travel, without which the check below would prove
        // nothing.
        Assert.NotEqual(start, GameCamera.main.OriginCoord);
        Assert.All(places, static place => Assert.True(Slot.GetSlot(place)!.visible));
    }

    /// <summary>
    /// A field of 10 x 30 leaves the origin x from 0 to 2 and y from 0 to 21, so (-3, 40) is drawn
    /// in on both axes.
    /// </summary>
    [Fact]
    public void AWindowStaysInTheField() => Assert.Equal(new int2(0, 21), GameCamera.main.GetCorrectOriginForField(new(-3, 40), Large(10, 30, FieldSide.Top)));
}
