using System.Diagnostics;

namespace Lirra.Tests.Play;

/// <summary>
/// The bot plays the levels that the game comes with. The long form prints how many games of each level it wins:
/// <code>GAMES=50 LEVEL=07 tests/bin/Debug/net10.0/Lirra.Tests -method "*.WinsByLevel"</code>
/// </summary>
public class PlayedLevelsTests : LevelTest
{
    static string? Variable(string name) => Environment.GetEnvironmentVariable(name);

    static IEnumerable<string> Levels => Assets.Files("levels", "*.json").Where(path => Path.GetFileName(path).Contains(Variable("LEVEL") ?? ""));

    /// <summary>Until the level is over, or more moves are offered, or the bot has made enough of them.</summary>
    /// <returns>whether it was won</returns>
    static bool Play(string file, Bot bot, int moves = 1000)
    {
        UIAssistant.main.HidePage(PageType.NoMoreMoves, immediate: true);
        Start(LevelFile.Load(file));
        Until(() => Bot.CanAct);
        while (Session.State != SessionAssistant.SessionState.Finished && !UIAssistant.main.IsPageVisible(PageType.NoMoreMoves) && bot.Moves < moves)
        {
            Assert.True(bot.Act(), $"{Path.GetFileName(file)}: nothing to do after {bot.Moves} moves, {Session.State}, {UIAssistant.main.HistoryToString()}");
            Frames(1);
        }
        return Session.reachedTheTarget;
    }

    [Fact]
    public void EveryLevelCanBePlayed()
    {
        foreach (var file in Levels)
            Play(file, new(), moves: 8);
    }

    [Fact, Trait("Length", "Long")]
    public void WinsByLevel()
    {
        var games = int.Parse(Variable("GAMES") ?? "50");
        Console.WriteLine($"{"level",-28}{"limit",6}{"moves",7}{"wins",7}{"ms",6}");
        foreach (var file in Levels)
        {
            var (wins, moves, clock) = (0, 0, Stopwatch.StartNew());
            for (var game = 0; game < games; game++)
            {
                var bot = new Bot();
                wins += Play(file, bot) ? 1 : 0;
                moves += bot.Moves;
            }
            var level = LevelProfileUtils.Current!;
            Console.WriteLine($"{Path.GetFileNameWithoutExtension(file),-28}{level.limit,6}{(float)moves / games,7:F1}{(float)wins / games,7:P0}{clock.ElapsedMilliseconds / games,6}");
        }
    }
}
