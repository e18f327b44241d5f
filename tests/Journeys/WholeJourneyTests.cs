/*
 * Plays the game from one level to another with Traveller, on a clock that the test moves itself.
 * Travel brings the profile to the first level, then steps player, frame and clock together until
 * the last level is won and the map is back. A level that takes too long fails with a picture and
 * the state of the game.
 */
using System.Diagnostics;
using System.Globalization;

namespace Lirra.Tests.Journeys;

/// <summary>
/// The whole way with everything on: scenes, lessons, gifts, races, places. <c>FROM=21 TO=64 dotnet run -c Release --project tests --
/// -explicit only -method "*FromTheFirstLevelToTheLast"</c> plays a part of it.
/// </summary>
public class WholeJourneyTests : GameTest
{
    /// <summary>
    /// A variable that is missing or isn't a number gives the usual value.
    /// </summary>
    static long Number(string variable, long usual) => long.TryParse(Environment.GetEnvironmentVariable(variable), out var number) ? number : usual;

    /// <summary>What a level may take, lost tries and all windows between them included.</summary>
    const int PatienceInMinutes = 60;

    [Fact(Explicit = true)]
    public void FromTheFirstLevelToTheLast() => Travel(Number("FROM", 1), Number("TO", 999), isTold: true);

    [Fact, Trait("Length", "Long")]
    public void TheFirstDays() => Travel(1, 9, isTold: false);

    static void Travel(long from, long to, bool isTold)
    {
        var now = new DateTime(2026, 5, 4, 10, 0, 0);
        // The lambda captures the variable, so adding to now below moves the game's clock.
        DeviceClock.Source = () => now;
        HasEvents = true;
        try
        {
            Dice.Seed((int)Number("SEED", 7));
            Start();
            if (from > 1)
            {
                // The level is saved and the game started anew, so that it loads as a returning
                // player's would.
                Profile.CurrentLevel = from;
                ProfileAssistant.main.Save();
                StartAnew();
                Start();
            }
            var last = Math.Min(to, LocationsAssistant.main.GetLastLevel()!.levelNumber);
            var player = new Traveller();
            while (Profile.CurrentLevel <= last || !Traveller.IsOnMap)
            {
                var (level, tries) = (Profile.CurrentLevel, player.Tries);
                var watch = Stopwatch.StartNew();
                var frames = 0;
                // After the last level the number no longer matters, and the loop ends once the
                // map is reached.
                for (; Profile.CurrentLevel == level && (level <= last || !Traveller.IsOnMap); frames++)
                {
                    // 60 minutes at 30 frames a second are 108,000 frames.
                    if (frames > PatienceInMinutes * 60 * 30)
                    {
                        TakePicture("stuck");
                        Assert.Fail($"stuck at level {level} after {player.Tries - tries} tries: page {Page}, "
                            + $"history {UIAssistant.main.HistoryToString()}, {CPanel.uiAnimation} panels move, busy {ServiceAssistant.main.IsServiceBusy()}, "
                            + $"lesson {Game.Tutorial.IsActive()}, scene {PlayableActivator.IsAnyActive}\n{player.Story}");
                    }
                    player.Act();
                    Frames(1);
                    now += TimeSpan.FromSeconds(1 / 30f);
                    // Without lives every frame counts as a further minute, so a wait of half an
                    // hour takes about 30 frames.
                    if (Profile["life"] == 0)
                        now += TimeSpan.FromMinutes(1);         // comes back later
                }
                if (isTold)
                    Console.WriteLine(string.Create(CultureInfo.InvariantCulture,
                        $"level {level}: {player.Tries - tries} tries, {frames / 1800f:0.0} min, {watch.Elapsed.TotalSeconds:0.0} s, {Profile["gold"]} gold"));
            }
        }
        finally
        {
            // The clock is static and would otherwise stay frozen for later tests.
            DeviceClock.Source = null;
        }
    }
}
