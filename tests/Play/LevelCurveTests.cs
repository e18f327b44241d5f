using System.Globalization;

namespace Lirra.Tests.Play;

/// <summary>
/// For whoever makes levels; <c>tools/levels.sh 21-64</c> runs it on all cores. A careful bot takes the best move each time, a careless
/// one overlooks it in half of them. Both play without a limit that matters, so one run tells the wins for every limit.
/// </summary>
public class LevelCurveTests : LevelTest
{
    const int Never = int.MaxValue, Plenty = 70, PlentyOfTime = 400;

    static readonly int[] shares = [10, 50, 70, 80, 90, 97];

    static string Variable(string name, string usual) => Environment.GetEnvironmentVariable(name) ?? usual;

    /// <summary>LEVELS names numbers and ranges (21,30-34), PART=2/8 takes every eighth of them from the second on.</summary>
    static IEnumerable<string> Levels
    {
        get
        {
            int[][] ranges = [.. Variable("LEVELS", "1-999").Split(',').Select(static range => range.Split('-').Select(int.Parse).ToArray())];
            int[] part = [.. Variable("PART", "1/1").Split('/').Select(int.Parse)];
            return Assets.Files("levels", "*.json")
                .Where(path => int.TryParse(Path.GetFileName(path).Split('-')[0], out var number) && ranges.Any(range => number >= range[0] && number <= range[^1]))
                .OrderBy(Path.GetFileName, StringComparer.Ordinal)
                .Where((_, i) => i % part[1] == part[0] - 1);
        }
    }

    static void Begin(LevelProfile level)
    {
        UIAssistant.main.HidePage(PageType.NoMoreMoves, immediate: true);
        Start(level);
        Until(() => Bot.CanAct);
    }

    /// <returns>the least limit of moves or seconds that would have done; <see cref="Never"/> when it didn't come</returns>
    static int Play(string file, float care)
    {
        var level = LevelFile.Load(file);
        var isTimed = level.limitation == Limitation.Time;
        level.limit = isTimed ? PlentyOfTime : Plenty;
        Begin(level);
        var (bot, least) = (new Bot(care), Plenty);
        while (!Session.targetRoutineIsOver && !UIAssistant.main.IsPageVisible(PageType.NoMoreMoves))      // a duel can be lost before
        {
            if (!bot.Act())
                throw new InvalidOperationException($"{Path.GetFileName(file)}: nothing to do after {bot.Moves} moves");
            Frames(1);
            least = Math.Min(least, Session.MovesCount);        // tea bags give some back
        }
        return !Session.reachedTheTarget ? Never : isTimed ? (int)MathF.Ceiling(PlentyOfTime - Session.timeLeft) : Plenty - least;
    }

    [Fact(Explicit = true)]
    public void Curve()
    {
        var games = int.Parse(Variable("GAMES", "40"), CultureInfo.InvariantCulture);
        foreach (var file in Levels)
            try
            {
                Console.WriteLine(Measure(file, games));
            }
            catch (Exception error) when (error is InvalidOperationException or LevelException)
            {
                Console.WriteLine($"{Path.GetFileNameWithoutExtension(file),-28} | {error.Message}");
            }
    }

    static string Measure(string file, int games)
    {
        var limit = LevelFile.Load(file).limit;
        var line = $"{Path.GetFileNameWithoutExtension(file),-28}{limit,4}";
        foreach (var care in (float[])[1, .5f])
        {
            int[] needed = [.. Enumerable.Range(0, games).Select(_ => Play(file, care)).Order()];
            var atShares = shares.Select(share => needed[(games * share - 1) / 100]).Select(static count => count == Never ? "-" : $"{count}");
            line += $"  | {100 * needed.Count(count => count <= limit) / games,3} %  {string.Concat(atShares.Select(static count => $"{count,4}"))}";
        }
        return line;
    }

    /// <summary>How each board opens, into FOLDER.</summary>
    [Fact(Explicit = true)]
    public void Pictures()
    {
        Screen.Set(720, 900);
        foreach (var file in Levels)
        {
            Begin(LevelFile.Load(file));
            Frames(20);
            Offscreen.Save(Path.Combine(Variable("FOLDER", "."), Path.GetFileNameWithoutExtension(file) + ".png"));
        }
    }
}
