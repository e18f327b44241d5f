namespace Lirra.Tests.Play;

/// <summary>
/// The bot plays the levels that the game comes with. On demand it prints how many games of each it wins, of all levels or of
/// those that LEVEL names, by number or a part of the name:
/// <code>LEVEL=07 GAMES=200 dotnet run -c Release --project tests -- -explicit only -method "*.WinsByLevel"</code>
/// </summary>
public class PlayedLevelsTests : LevelTest
{
    static string? Variable(string name) => Environment.GetEnvironmentVariable(name);

    static IEnumerable<string> Levels => LevelTrial.FilesOf(Variable("LEVEL") ?? "");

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
            Assert.True(bot.Moves > 0 || Session.matchCount == 0, $"{Path.GetFileName(file)}: pieces match before the first move");
            if (Session.State == SessionAssistant.SessionState.BonusMatching)
                Session.SkipAnimation();        // after a quick win it lasts longer than the bot's patience
            Frames(1);
        }
        return Session.reachedTheTarget;
    }

    static int CountObjects() => Scenes.Loaded.Sum(static scene => scene.Roots.Sum(Count));

    static int Count(GameObject top) => 1 + top.Children.Sum(Count);

    [Fact]
    public void EveryLevelCanBePlayedAndLeavesNothingBehind()
    {
        var levels = Levels.ToList();
        Play(levels[0], new(), moves: 0);
        var objects = CountObjects();
        foreach (var file in levels)
            Play(file, new(), moves: 8);
        ProfileAssistant.main.local_profile["unlimited_colorbomb"] = 0;     // a secret level has paid a time of them, and the next level has one
        Play(levels[0], new(), moves: 0);
        Assert.Equal(objects, CountObjects());
    }

    /// <summary>Two players: one takes the best move each time, the other overlooks it in half of them.</summary>
    [Fact(Explicit = true)]
    public void WinsByLevel()
    {
        var games = int.Parse(Variable("GAMES") ?? "50");
        Assert.True(Levels.Any(), $"no file in assets/levels is named '{Variable("LEVEL")}'");
        Console.WriteLine($"{"level",-28}{"limit",6}{"wins",7}{"moves",7}{"wins",9}{"moves",7}");
        foreach (var file in Levels)
            Console.WriteLine($"{Path.GetFileNameWithoutExtension(file),-28}{LevelFile.Load(file).limit,6}{Measure(file, 1, games)}  {Measure(file, .5f, games)}");
    }

    static string Measure(string file, float care, int games)
    {
        var (wins, moves) = (0, 0);
        for (var game = 0; game < games; game++)
        {
            var bot = new Bot(care);
            wins += Play(file, bot) ? 1 : 0;
            moves += bot.Moves;
        }
        return $"{(float)wins / games,7:P0}{(float)moves / games,7:F1}";
    }
}
