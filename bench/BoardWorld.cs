/*
 * Sets up a game world for the board benchmarks and puts fields into it. Open has to run first,
 * because Build reaches the board and the session through their static main. Draw only writes a
 * level as text and lets LevelFile read it; Build makes that level the current one and runs the
 * frame in which its fields come to be.
 */
namespace Lirra.Bench;

/// <summary>A world with the managers that a board needs.</summary>
static class BoardWorld
{
    public static void Open()
    {
        ComponentClasses.Include(typeof(SessionAssistant).Assembly);
        Log.Console = LogLevel.Error;
        Dice.Seed(1);
        new GameObject("Project").Add<ProjectParameters>();
        new GameObject("Content").Add<Content>();
        new GameObject("Audio").Add<AudioAssistant>();
        new GameObject("Camera").Add<GameCamera>();
        new GameObject("Effects").Add<AnimationAssistant>();
        new GameObject("Control").Add<ControlAssistant>();
        _ = new MechanicsAssistant();
        Assets.Copy<SessionAssistant>("Session").combinations.Clear();
        new GameObject("Board").Add<FieldAssistant>();
    }

    /// <summary>Fields of plain pieces, fed at the top.</summary>
    public static LevelProfile Draw(int size, int fields)
    {
        // A plan has one row more than size: for 3 it is "vvv" and then "..." three times.
        var rows = Enumerable.Repeat('"' + new string('.', size) + '"', size).Prepend('"' + new string('v', size) + '"');
        var field = $$"""{ "viewport_width": 24, "viewport_height": 24, "plan": [{{string.Join(',', rows)}}] }""";
        return LevelFile.Read($$"""{ "levelID": "bench", "targets": "Chip", "fields": [{{string.Join(',', Enumerable.Repeat(field, fields))}}] }""", "bench");
    }

    public static void Build(LevelProfile level)
    {
        LevelProfileUtils.Current = level;
        var board = FieldAssistant.main;
        board.StartRoutine(board.CreateField());
        // The frame gives the routine of CreateField its turn. Below, currentField is taken as
        // set, so this can't move down.
        Frame.Run(1f / 30);
        SessionAssistant.main.isPlaying = true;
        board.currentField!.SetActive(true);
    }
}
