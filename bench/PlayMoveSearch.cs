/*
 * Measures the searches that a level makes on a full board: moves, matches and the reshuffle.
 * Prepare builds one field of Size x Size in five colours, sets its target and shuffles it once;
 * the benchmarks then work on that same board through the static managers. They return counts or a
 * bool, so that the work can't be dropped as unused.
 */
using BenchmarkDotNet.Attributes;

namespace Lirra.Bench;

/// <summary>What runs between two frames of a level: the full search has 0.3 ms on a board of 9, 3 ms on one of 24; a reshuffle a frame.</summary>
public class PlayMoveSearch
{
    [Params(9, 24)]
    public int Size;

    [GlobalSetup]
    public void Prepare()
    {
        ComponentClasses.Include(typeof(SessionAssistant).Assembly);
        // A fixed seed, so that runs can be compared.
        Dice.Seed(1);
        new GameObject("Project").Add<ProjectParameters>();
        new GameObject("Content").Add<Content>();
        new GameObject("Camera").Add<GameCamera>();
        Assets.Copy<SessionAssistant>("Session");
        var board = new GameObject("Board").Add<FieldAssistant>();
        var row = '"' + new string('.', Size) + '"';
        var plan = string.Join(',', Enumerable.Repeat(row, Size));
        // CreateField gets no level handed over, so the current one is set before its routine
        // starts.
        LevelProfileUtils.Current = LevelFile.Read($$"""{ "levelID": "bench", "targets": "Chip", "fields": [ { "colorCount": 5, "plan": [{{plan}}] } ] }""", "bench");
        board.StartRoutine(board.CreateField());
        Frame.Run(1f / 30);
        Targets.main.Initializate(FieldTarget.Chip);
        SessionAssistant.main.SetCountOfEachTargetCount("SimpleChipRed", 30);
        // One shuffle ahead of the measuring, after the target and its count of 30 are set.
        SessionAssistant.main.Reshuffle();
    }

    [Benchmark]
    public int Search() => MatchAnalizator.FindMoves(onlyFirst: false, allChipsStates: true).Count;

    [Benchmark]
    public bool IsThereAnyMove() => SessionAssistant.main.IsThereAnyMoves();

    [Benchmark]
    public int Matches() => MatchAnalizator.FindSolutions().Count;

    [Benchmark]
    public int Reshuffle() => SessionAssistant.main.Reshuffle().Count;
}
