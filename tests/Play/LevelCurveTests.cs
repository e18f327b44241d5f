using System.Globalization;

namespace Lirra.Tests.Play;

/// <summary>
/// For whoever makes levels; <c>tools/levels.sh 21-64</c> runs it on all cores. A careful bot takes the best move each time, a careless
/// one overlooks it in half of them. Both play without a limit that matters, so one run tells the wins for every limit.
/// </summary>
public class LevelCurveTests : LevelTest
{
    const int Never = int.MaxValue, Plenty = 70, PlentyOfTime = 400;

    /// <summary>Frames for which one who plays against the clock looks at the board before a move.</summary>
    const int LookTime = 75;

    /// <summary>Moves for which a slot may stay empty before it counts as dry.</summary>
    const int Patience = 5;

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

    /// <param name="Needed">the least limit of moves or seconds that would have done; <see cref="Never"/> when it didn't come</param>
    /// <param name="Choice">legal moves at the start</param>
    /// <param name="Mixed">how often the board was mixed anew within the level's own limit</param>
    /// <param name="Dry">most slots at once that no piece had reached for <see cref="Patience"/> moves</param>
    readonly record struct Game(int Needed, int Choice, int Mixed, int Dry);

    static Game Play(string file, float care)
    {
        var level = LevelFile.Load(file);
        var (isTimed, limit) = (level.limitation == Limitation.Time, level.limit);
        level.limit = isTimed ? PlentyOfTime : Plenty;
        Begin(level);
        var choice = MatchAnalizator.FindMoves(onlyFirst: false, allChipsStates: false).Count;
        var (bot, least, moves) = (isTimed ? new Bot(care, LookTime) : new Bot(care), Plenty, 0);
        var (mixed, isMixing, dry) = (0, false, 0);
        Dictionary<Slot, int> emptyFor = [];
        while (!Session.targetRoutineIsOver && !UIAssistant.main.IsPageVisible(PageType.NoMoreMoves))      // a duel can be lost before
        {
            if (!bot.Act())
                throw new InvalidOperationException($"{Path.GetFileName(file)}: nothing to do after {bot.Moves} moves");
            Frames(1);
            least = Math.Min(least, Session.MovesCount);        // tea bags give some back
            if ((isTimed ? PlentyOfTime - Session.timeLeft : Plenty - least) > limit)
                continue;
            var wasMixing = isMixing;
            isMixing = UIAssistant.main.IsPageVisible(PageType.TapeReshuffle);
            mixed += isMixing && !wasMixing ? 1 : 0;
            if (bot.Moves == moves)
                continue;
            moves = bot.Moves;
            foreach (var slot in Slot.all.Values)
                emptyFor[slot] = slot.visible && slot.IsEmpty() ? emptyFor.GetValueOrDefault(slot) + 1 : 0;
            dry = Math.Max(dry, Slot.all.Values.Count(slot => emptyFor[slot] >= Patience));
        }
        return new(!Session.reachedTheTarget ? Never : isTimed ? (int)MathF.Ceiling(PlentyOfTime - Session.timeLeft) : Plenty - least, choice, mixed, dry);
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
        List<Game> all = [];
        foreach (var care in (float[])[1, .5f])
        {
            Game[] played = [.. Enumerable.Range(0, games).Select(_ => Play(file, care))];
            all.AddRange(played);
            int[] needed = [.. played.Select(static game => game.Needed).Order()];
            var atShares = shares.Select(share => needed[(games * share - 1) / 100]).Select(static count => count == Never ? "-" : $"{count}");
            line += $"  | {100 * needed.Count(count => count <= limit) / games,3} %  {string.Concat(atShares.Select(static count => $"{count,4}"))}";
        }
        var (choice, mixed, dry) = (all.Average(static game => game.Choice), all.Average(static game => game.Mixed), all.Average(static game => game.Dry));
        return line + FormattableString.Invariant($"  | {choice,4:F1} {mixed:F1} {dry:F0}");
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
