/*
 * Checks that a running game takes over progress that was saved to its profile file while its
 * window had no focus. For each of three levels, Traveller plays for a random while, Wanderer
 * leaves the game in some arbitrary state, and a profile with that level is written during the
 * loss of focus. One frame after focus returns the new level and gold must be there, and the right
 * map must follow within a limit.
 */
namespace Lirra.Tests.Journeys;

/// <summary>The game is open twice, and the player changes the window at any moment: in a level, in a window, in the middle of a scene.</summary>
public class TwoWindowsTests : GameTest
{
    readonly Func<string, bool> opener = Device.LinkOpener;

    [Theory]
    [MemberData(nameof(Seeds), 2)]
    public void WhatWasWonInTheOtherWindowIsHereToo(int seed)
    {
        HasEvents = true;
        StartOnMap();
        var (player, wanderer, random) = (new Traveller(), new Wanderer(seed), new Random(seed));
        // Wanderer presses whatever it finds, so links are answered here without opening anything.
        Device.LinkOpener = static _ => true;
        foreach (var level in new[] { 12, 60, 130 })
        {
            for (var frames = random.Next(30 * 60); frames > 0; frames--)
                GoOn(player);
            wanderer.Wander(random.Next(20));
            Frame.IsFocused = false;
            PlayElsewhere(level);
            Frame.IsFocused = true;
            Frames(1);
            var (gold, place) = (Profile["gold"], LocationsAssistant.main.GetLocationByLevel(level)!.locationName);
            Assert.Equal((level, level * 100), (Profile.CurrentLevel, gold));
            // 36,000 frames, which is 20 minutes of play at 30 frames a second.
            for (var left = 30 * 60 * 20; !Traveller.IsOnMap || Location.main!.Object.Name != place; left--)
            {
                Assert.True(left > 0, $"the map of {place} doesn't come: page {Page}, {UIAssistant.main.HistoryToString()}, {CPanel.uiAnimation} panels move\n"
                    + $"{wanderer.Story}\n{player.Story}");
                GoOn(player);
            }
            // The player kept playing while the map was awaited, so a few levels may have been won
            // since.
            Assert.InRange(Profile.CurrentLevel, level, level + 3);
        }
    }

    static void GoOn(Traveller player)
    {
        // Refilled before every step, so lost levels can't leave the player without lives.
        Profile["life"] = 5;
        player.Act();
        Frames(1);
    }

    static void PlayElsewhere(int level)
    {
        var there = UserProfileUtils.ReadProfileFromDevice();
        there.SessionId++;
        (there.CurrentLevel, there["gold"]) = (level, level * 100);
        File.WriteAllBytes(Path.Combine(Folders.Data, "data.0"), UserProfileUtils.WriteProfileToMemory(there));
    }

    public override void Dispose()
    {
        Device.LinkOpener = opener;
        base.Dispose();
    }
}
