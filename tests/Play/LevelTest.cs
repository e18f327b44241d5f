/*
 * Sets up the game for tests that play a level, and clears it away afterwards. The constructor
 * points the data folder to a temporary one, forgets preferences and seeds the dice before it
 * loads the first scene, so that the game starts up with these. A test then makes a level with
 * Draw or loads one, hands it to Start, and lets frames pass with Until, as nothing moves on
 * without them.
 */
namespace Lirra.Tests.Play;

/// <summary>The whole game without its window, with a new player in a folder of its own, playing one level.</summary>
public abstract class LevelTest : WorldTest
{
    readonly string folder = Directory.CreateTempSubdirectory("lirra-").FullName;

    protected LevelTest()
    {
        Folders.Data = folder;
        Preferences.Forget();
        Dice.Seed(1);
        Assets.LoadScene("Init");
        Frames(2);
        Pupil.KnowAll();
    }

    protected static SessionAssistant Session => SessionAssistant.main;
    protected static UserProfile Player => ProfileAssistant.main.local_profile;

    /// <param name="more">further members of the level file</param>
    protected static LevelProfile Draw(string[] plan, string more) => LevelFile.Read(
        $$"""{ "levelID": "test", {{more}}, "fields": [ { "colorCount": 5, "plan": [{{string.Join(", ", plan.Select(row => $"\"{row}\""))}}] } ] }""", "test");

    protected static void Start(LevelProfile level)
    {
        // Level and number have to be set before StartLevel, which takes no level of its own.
        level.levelNumber = 1;
        LevelProfileUtils.SetCustomCurrent(level);
        FieldAssistant.main.StartLevel();
    }

    /// <summary>Frames until it is so.</summary>
    protected static int Until(Func<bool> condition, float seconds = 20)
    {
        // The condition is asked before each frame, so 0 means that it was true already. At a Rate
        // of 30 the usual 20 seconds are 600 frames.
        for (var frame = 0; frame < seconds * Rate; frame++)
        {
            if (condition())
                return frame;
            Frames(1);
        }
        Assert.Fail($"Still not so after {seconds} s. State {Session.State}, pages {UIAssistant.main.HistoryToString()}");
        return 0;
    }

    public override void Dispose()
    {
        base.Dispose();
        Board.BoardTest.ForgetBoard();
        Preferences.Forget();
        Directory.Delete(folder, recursive: true);
        GC.SuppressFinalize(this);
    }
}
