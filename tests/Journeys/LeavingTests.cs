/*
 * Checks that leaving a level puts things back: ten rounds go from the map into level 1 and out
 * again through the windows, and a level that cannot be built leads back by way of a warning.
 * MakeMove lets the bot play one move in some of the rounds, and Describe turns what is in the
 * scenes into a text by which rounds can be compared.
 */
using Lirra.Tests.Play;

namespace Lirra.Tests.Journeys;

/// <summary>Levels are started and left again and again, without a move and with one.</summary>
public class LeavingTests : GameTest
{
    [Fact]
    public void TenLevelsStartedAndLeftLeaveNothingBehind()
    {
        StartOnMap();
        var left = new List<string>();
        for (var round = 0; round < 10; round++)
        {
            Profile["life"] = 5;
            LocationsAssistant.main.LoadLevel(1);
            WaitUntil(() => Bot.CanAct, "the level can be played");
            // Even rounds leave without a move, which costs no heart; odd ones move first, must
            // give up through three windows and go from 5 hearts to 4.
            var isPlayed = round % 2 == 1;
            if (isPlayed)
                MakeMove();
            Tap("FieldSettings/Corner/Gear");
            Frames(15);
            Tap("FieldSettings/Corner/Quit");
            if (isPlayed)
            {
                WaitForPage(PageType.GiveUp);
                Tap("GiveUp/Frame/Leave");
                WaitForPage(PageType.BrokenHeart);
                Tap("BrokenHeart");
                WaitForPage(PageType.YouLose);
                Tap("YouLose/Frame/CloseButton");
            }
            WaitForMap();
            Frames(60);
            Assert.Equal(isPlayed ? 4 : 5, Profile["life"]);
            left.Add(Describe());
        }
        // Rounds 1 and 9 both had a move, so like is compared with like; anything that piles up
        // round by round would change a count.
        Assert.Equal(left[1], left[^1]);
    }

    [Fact]
    public void ALevelThatCannotBeBuiltCostsNoHeartAndLeadsBackToTheMap()
    {
        StartOnMap();
        using (var errors = new ExpectedErrors())
        {
            LevelProfileUtils.SetCustomCurrent(LevelFile.Read("""
                { "fields": [ { "plan": [ "..", ".a" ], "legend": { "a": { "holder": { "contents": [ { "name": "Sugar" } ] } } } } ] }
                """, "damaged"));
            LocationsAssistant.main.LoadLevel(0);
            WaitForPage(PageType.WarningPopup);
            Assert.Contains("Template 'Sugar' has no content of slots", Assert.Single(errors.Lines));
        }
        Assert.Equal(5, Profile["life"]);
        Tap("WarningPopup/Button");
        WaitForMap();
        LocationsAssistant.main.LoadLevel(1);
        WaitUntil(() => Bot.CanAct, "another level can be played");
    }

    static void MakeMove()
    {
        var bot = new Bot();
        // An act of the bot need not complete a move, so it goes on until the count of moves has
        // changed.
        for (var moves = SessionAssistant.main.MovesCount; SessionAssistant.main.MovesCount == moves;)
        {
            Assert.True(bot.Act());
            Frames(1);
        }
        WaitUntil(() => Bot.CanAct, "the board rests");
    }

    /// <summary>Everything in the world by name and number.</summary>
    static string Describe()
    {
        // Sorted by name, so equal worlds give equal texts whatever order the objects are met in.
        var counts = new SortedDictionary<string, int>();
        foreach (var scene in Scenes.Loaded.Append(Scenes.Survivors))
            foreach (var root in scene.Roots)
                Count(root);
        return string.Join("\n", counts.Select(count => $"{count.Value} {count.Key}")) + $"\n{Chip.busyList.Count} busy pieces, {Targets.main.GetFlyingCount()} flights";

        void Count(GameObject at)
        {
            counts[at.Name] = counts.GetValueOrDefault(at.Name) + 1;
            foreach (var child in at.Children)
                Count(child);
        }
    }
}
