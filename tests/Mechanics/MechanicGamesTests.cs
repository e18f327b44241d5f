/*
 * Runs each board of the JSON file beside this source as a theory case and lets the bot play until
 * the session finishes or the page for no more moves appears. The environment can raise the number
 * of games and name a folder for pictures. Losing is no failure; wins are only counted and
 * printed.
 */
using System.Runtime.CompilerServices;
using System.Text.Json;
using Lirra.Tests.Play;

namespace Lirra.Tests.Mechanics;

/// <summary>Every mechanic on a small board, played by the bot to the end: no error, and never a board that doesn't rest.</summary>
public class MechanicGamesTests : LevelTest
{
    static readonly Dictionary<string, JsonElement> boards = JsonSerializer.Deserialize<Dictionary<string, JsonElement>>(File.ReadAllText(Path.Combine(Here(), "boards.json")))!;

    /// <summary>
    /// The compiler fills in the path of this source, so the boards are read from the source folder
    /// and need no copying.
    /// </summary>
    static string Here([CallerFilePath] string file = "") => Path.GetDirectoryName(file)!;

    public static TheoryData<string> Names => [.. boards.Keys];

    [Theory]
    [MemberData(nameof(Names))]
    public void IsPlayedToItsEnd(string name)
    {
        var games = int.Parse(Environment.GetEnvironmentVariable("GAMES") ?? "2");
        var pictures = Environment.GetEnvironmentVariable("PICTURES");
        var wins = 0;
        for (var game = 0; game < games; game++)
        {
            // Left open by the game before, this page would end the loop below at once.
            UIAssistant.main.HidePage(PageType.NoMoreMoves, immediate: true);
            Start(LevelFile.Read(boards[name].GetRawText(), name));
            Until(() => Bot.CanAct);
            // Even games get 1 and odd ones 0.5, so the default of two games covers both.
            var bot = new Bot(game % 2 == 0 ? 1 : .5f);
            var frame = 0;
            while (Session.State != SessionAssistant.SessionState.Finished && !UIAssistant.main.IsPageVisible(PageType.NoMoreMoves))
            {
                // The counter rises only in the first game and with a picture folder set.
                if (pictures != null && game == 0 && frame++ is 0 or 80 or 200 or 320)
                    Offscreen.Save(Path.Combine(pictures, $"{name.Replace(' ', '-')}-{frame:000}.png"));
                // A bot that finds nothing to do for too long means a board that never rests.
                Assert.True(bot.Act(), $"nothing to do after {bot.Moves} moves, {Session.State}, {UIAssistant.main.HistoryToString()}");
                Frames(1);
            }
            wins += Session.reachedTheTarget ? 1 : 0;
        }
        if (pictures != null || games > 2)
            Console.WriteLine($"{name}: {wins} of {games}");
    }
}
