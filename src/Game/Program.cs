/*
 * Reads the command line and runs the game in one of its forms: in a window, as a trial of a level
 * or scene, or without a window to save a picture or film. Main first lets Options.Read judge the
 * arguments, then settles where the player's files lie and whether another Lirra holds the place,
 * and only then starts anything. Each form reaches Start, which loads the first scene. Expected
 * failures end as a message and an exit code.
 */
using System.Globalization;

namespace Lirra.Game;

public static class Program
{
    const string Usage = """
        Lirra [--level NAME] [--picture FILE [--size 720x1280] [--seconds 2]]
        Lirra --scene NAME [--film FILE] [--size 720x1280]
          --level     plays that level at once, as a player who has come that far: its number, a part of its file's name, or a path
          --scene     plays that scene of the story, and reads it anew whenever an authored file is saved
          --film      no window: saves four stills of each of the scene's shots side by side and ends
          --picture   no window: plays for the given time, saves the picture of that moment and ends
          --version   tells the version
        """;

    /// <summary>Pixels. Not every graphics card draws a larger picture.</summary>
    const int LargestSide = 8192;

    /// <summary>The loading page's.</summary>
    static readonly Color titleColor = new(42 / 255f, 31 / 255f, 78 / 255f);

    /// <summary>
    /// Returns 0 when the work is done or a running Lirra comes forward, 1 when the game can't run,
    /// and 2 for arguments that make no sense.
    /// </summary>
    public static int Main(string[] arguments)
    {
        // Matches only a single argument; "--help" beside others goes to Options.Read, which
        // refuses it.
        if (arguments is ["--help" or "-h" or "--version"])
        {
            Console.WriteLine(arguments[0] == "--version" ? $"Lirra {Device.Version}" : Usage);
            return 0;
        }
        if (Options.Read(arguments) is not { } options)
        {
            var answer = $"Not understood: {string.Join(' ', arguments)}\n\n{Usage}";
            Console.Error.WriteLine(answer);
            Tell(answer, arguments);
            return 2;
        }
        // A level or scene on trial gets a folder of its own before anything else asks for
        // Folders.Data. That is also why it needn't be the only Lirra: it doesn't share the
        // player's files. A plain "--picture" does use them and has to take the place.
        using var trial = options.Level == null && options.Scene == null ? null : new Guest();
        if (trial == null && !OnlyWindow.TryTakePlace(out var hasAnswered))
        {
            var answer = hasAnswered ? "Lirra is open already: its window comes forward."
                : $"Lirra is open already, but doesn't answer. End it first: here, or on another computer that keeps its game in {Folders.Data}.";
            Console.Error.WriteLine(answer);
            if (!hasAnswered)
                Tell(answer, arguments);
            // A window that comes forward satisfies who wanted to play, but not who asked for a
            // picture: none was made, so that is a 1.
            return hasAnswered && options.Picture == null ? 0 : 1;
        }
        using var log = trial == null && options.Picture == null ? new LogFile(Path.Combine(Folders.Data, "log.txt")) : null;
        try
        {
            Device.CheckLibraries();
            if (options.Scene != null)
            {
                PlayScene(options);
                return 0;
            }
            // Looked up before the window opens, so that a failure here is told without one.
            var level = options.Level == null ? null : LevelTrial.Find(options.Level);
            if (options.Picture == null)
                Window.Run("Lirra", icon: "board/chip-pink", cover: "interface/pages/loading", titleColor, () =>
                {
                    WarmUp.Begin(typeof(Program).Assembly, typeof(WarmUp).Assembly);
                    Task.Run(static () => LevelFile.Read(Assets.Text("levels/secrets/garden.json"), ""));   // the first one takes a hundred times as long
                    Task.Run(static () => OwnFolder.Current);               // clears what a program that was killed has left
                    SoundOutput.Open();
                    Start(level);
                    _ = UserProfileUtils.WriteProfileToMemory(new());       // the first save takes long, and would come with the first win
                });
            else
                SavePicture(options, level);
            SoundOutput.Close();
            return 0;
        }
        catch (Exception error) when (error.GetBaseException() is NoScreenException or AssetException or LevelException or DirectoryNotFoundException or DllNotFoundException)
        {
            Log.Error(error.GetBaseException().Message);
            OnlyWindow.GiveUp();                                // who tries again meanwhile reads the same
            Tell(error.GetBaseException().Message, arguments);
            return 1;
        }
    }

    /// <summary>Says why there is no game in a window, too, to who started it without a terminal.</summary>
    static void Tell(string message, string[] arguments)
    {
        // A redirected error stream is the sign that nobody reads a terminal. The raw arguments
        // are searched because this is also called when Options.Read gave null.
        if (Console.IsErrorRedirected && !arguments.Any(static one => one is "--picture" or "--film"))
            Window.Tell("Lirra", message);
    }

    sealed class Options
    {
        public string? Level, Picture, Scene, Film;
        public float Seconds = 2;

        /// <returns>null when they can't be understood</returns>
        public static Options? Read(string[] arguments)
        {
            var options = new Options();
            // Takes names and values in pairs. A last name without a value is never reached here,
            // so the returns below test for an even count: "--level 3 --film" has three arguments
            // and gives null.
            for (var i = 0; i + 1 < arguments.Length; i += 2)
                switch (arguments[i])
                {
                    case "--level":
                        options.Level = arguments[i + 1];
                        break;
                    case "--scene":
                        options.Scene = arguments[i + 1];
                        break;
                    case "--film":
                        options.Film = arguments[i + 1];
                        break;
                    case "--picture":
                        options.Picture = arguments[i + 1];
                        break;
                    // Takes effect at once, not through a field. "720x1280" passes; "720", "0x100"
                    // and "9000x100" fail the guard and fall through to the refusal.
                    case "--size" when arguments[i + 1].Split('x') is [var width, var height] && int.TryParse(width, out var w) && int.TryParse(height, out var h)
                        && w is > 0 and <= LargestSide && h is > 0 and <= LargestSide:
                        Screen.Set(w, h);
                        break;
                    case "--seconds" when float.TryParse(arguments[i + 1], CultureInfo.InvariantCulture, out options.Seconds):
                        break;
                    default:
                        return null;
                }
            // A scene goes with neither a level nor a picture.
            if (options.Scene != null)
                return arguments.Length % 2 == 0 && options is { Level: null, Picture: null } ? options : null;
            // Without a scene there is no film, and size or seconds need a picture. No arguments
            // at all pass: that is the usual game.
            return arguments.Length % 2 == 0 && options.Film == null && (options.Picture != null || !arguments.Any(static one => one is "--size" or "--seconds")) ? options : null;
        }
    }

    /// <summary>The player's files lie in a folder that goes with the program.</summary>
    sealed class Guest : IDisposable
    {
        /// <summary>
        /// Field initializers run before the constructor's body, so the folder exists when
        /// Folders.Data is pointed at it.
        /// </summary>
        readonly string folder = Directory.CreateTempSubdirectory("lirra-").FullName;

        public Guest() => Folders.Data = folder;

        /// <summary>
        /// Called by the using in Main on each way out, after the game has ended; what was played
        /// on trial goes with the folder.
        /// </summary>
        public void Dispose() => Directory.Delete(folder, recursive: true);
    }

    static void PlayScene(Options options)
    {
        SceneTrial.Check(options.Scene!);
        // A film starts the game without window or sound. In a window the same start has to wait
        // for the callback, and Watch is added.
        if (options.Film != null)
        {
            Start();
            SceneTrial.Begin(options.Scene!);
            SceneTrial.Film(options.Film);
        }
        else
            Window.Run("Lirra", icon: "board/chip-pink", cover: "interface/pages/loading", titleColor, () =>
            {
                SoundOutput.Open();
                Start();
                SceneTrial.Begin(options.Scene!);
                SceneTrial.Watch();
            });
        SceneTrial.End();
        SoundOutput.Close();
    }

    static void SavePicture(Options options, LevelProfile? level)
    {
        // Seconds of game time, not of the clock on the wall.
        const float LongestWay = 60;

        Start(level);
        // Runs frames of fixed length until the level has begun, and goes on to the picture after
        // 60 seconds even if it hasn't. Without a level there is nothing to wait for.
        for (var left = LongestWay; level != null && !LevelTrial.HasBegun && left > 0; left -= 1f / Clock.TargetRate)
            Frame.Run(1f / Clock.TargetRate);
        // Counted only from here, so the way to the level doesn't use up the asked time. At a rate
        // of 60, 2 seconds are about 120 frames; with 0 none are added.
        for (var left = options.Seconds; left > 0; left -= 1f / Clock.TargetRate)
            Frame.Run(1f / Clock.TargetRate);
        Offscreen.Save(options.Picture!);
        Frame.Quit();
    }

    /// <summary>The game begins; everything else follows from the start-up scene.</summary>
    /// <param name="level">played at once</param>
    internal static void Start(LevelProfile? level = null)
    {
        // The order matters: the component classes are made known before the scene is loaded, and
        // a level begins only once that scene is there.
        ComponentClasses.Include(typeof(Program).Assembly);
        Assets.LoadScene("Init");
        DebugPanel.OpenIfWanted();
        if (level != null)
            LevelTrial.Begin(level);
    }
}
