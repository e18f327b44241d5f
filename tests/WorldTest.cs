[assembly: Xunit.v3.Parallelization(Mode = Xunit.Sdk.ParallelMode.None)]

namespace Lirra.Tests;

/// <summary>
/// A test in an empty world with a virtual clock of 30 frames a second (see <see cref="Rate"/>) and no saved files of the player. An unexpected error in
/// the log fails it.
/// </summary>
public abstract class WorldTest : IDisposable
{
    /// <summary>With the environment variable WATCH set, tests play in a window at the game's own pace.</summary>
    static readonly bool isWatched = Environment.GetEnvironmentVariable("WATCH") != null;

    readonly List<string> errors = [], expected = [];
    readonly string files = Path.Combine(Path.GetTempPath(), "lirra-tests", Guid.NewGuid().ToString("N"));

    /// <summary>Frames a second. The game itself runs at twice as many where it can: nothing that is felt may depend on them.</summary>
    protected static int Rate { get; set; }

    protected WorldTest()
    {
        Rate = 30;
        Screen.Set(720, 1280);
        StartAnew();
        Folders.Data = Path.Combine(files, "data");
        Folders.Cache = Path.Combine(files, "cache");
        ComponentClasses.Include(typeof(Program).Assembly);
        ComponentClasses.Include(typeof(WorldTest).Assembly);
        KelvoDeskProcessor.OtherServer = ("", 0);
        (Analytics.Service, LocalNotifications.Notifier) = (null, null);
        Log.Console = LogLevel.Error;
        Log.Written += Note;
    }

    /// <summary>Random players: as many as the environment variable SEEDS says.</summary>
    public static TheoryData<int> Seeds(int usual)
        => [.. Enumerable.Range(1, int.TryParse(Environment.GetEnvironmentVariable("SEEDS"), out var count) ? count : usual)];

    protected static void Frames(int count)
    {
        for (var i = 0; i < count; i++)
        {
            Frame.Run(1f / Rate);
            if (isWatched)
                Offscreen.Show();
        }
    }

    /// <summary>As when the program is closed and started again: what is not in the player's files is gone.</summary>
    protected static void StartAnew()
    {
        Frame.Quit();
        Preferences.Forget();
        SoundOutput.Close();
        Mixer.musicVolume = Mixer.sfxVolume = 0;
        Assets.CloseBundles();
    }

    void Note(LogLevel level, string line)
    {
        if (level == LogLevel.Error)
            (ExpectedErrors.AreExpected ? expected : errors).Add(line);
    }

    /// <summary>Other threads draw the pictures that were asked for, in real time: gives them as long as that.</summary>
    protected static void FinishPictures(TimeSpan longest)
    {
        if (SpriteSheets.IsBusy)
            Offscreen.Run(() =>
            {
                SpriteSheets.Finish(longest);
                return true;
            });
    }

    public virtual void Dispose()
    {
        Frame.Quit();
        FinishPictures(TimeSpan.FromMinutes(1));                // or they would still put some into the folder that goes next
        Log.Written -= Note;
        if (Directory.Exists(files))
            Directory.Delete(files, recursive: true);
        GC.SuppressFinalize(this);
        if (TestContext.Current.TestState?.Result == TestResult.Failed)
            expected.ForEach(TestContext.Current.TestOutputHelper!.WriteLine);
        Assert.Empty(errors);
    }
}

/// <summary>Collects the errors logged while it lives; a test that provokes them looks at them here. They are only printed when it fails.</summary>
public sealed class ExpectedErrors : IDisposable
{
    public static bool AreExpected { get; private set; }

    public List<string> Lines { get; } = [];

    public ExpectedErrors()
    {
        AreExpected = true;
        Log.Console = LogLevel.Error + 1;
        Log.Written += Note;
    }

    void Note(LogLevel level, string line)
    {
        if (level == LogLevel.Error)
            Lines.Add(line);
    }

    public void Dispose()
    {
        AreExpected = false;
        Log.Console = LogLevel.Error;
        Log.Written -= Note;
    }
}
