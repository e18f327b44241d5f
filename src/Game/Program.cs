using System.Globalization;

namespace Lirra.Game;

public static class Program
{
    const string Usage = """
        Lirra [--picture FILE [--size 720x1280] [--seconds 2]]
          --picture   no window: plays for the given time, saves the picture of that moment and ends
        """;

    public static int Main(string[] arguments)
    {
        try
        {
            if (arguments.Length == 0)
            {
                Window.Run("Lirra", icon: "board/chip-pink", static () =>
                {
                    SoundOutput.Open();
                    Start();
                });
                SoundOutput.Close();
            }
            else if (!SavePicture(arguments))
            {
                Console.Error.WriteLine(Usage);
                return 2;
            }
            return 0;
        }
        catch (Exception error) when (error is NoScreenException or AssetException or DirectoryNotFoundException)
        {
            Console.Error.WriteLine(error.Message);
            return 1;
        }
    }

    static bool SavePicture(string[] arguments)
    {
        string? file = null;
        var seconds = 2f;
        for (var i = 0; i + 1 < arguments.Length; i += 2)
            switch (arguments[i])
            {
                case "--picture":
                    file = arguments[i + 1];
                    break;
                case "--size" when arguments[i + 1].Split('x') is [var width, var height] && int.TryParse(width, out var w) && int.TryParse(height, out var h):
                    Screen.Set(w, h);
                    break;
                case "--seconds" when float.TryParse(arguments[i + 1], CultureInfo.InvariantCulture, out seconds):
                    break;
                default:
                    return false;
            }
        if (file == null || arguments.Length % 2 != 0)
            return false;
        Start();
        for (var left = seconds; left > 0; left -= 1f / Clock.TargetRate)
            Frame.Run(1f / Clock.TargetRate);
        Offscreen.Save(file);
        Frame.Quit();
        return true;
    }

    /// <summary>The game begins; everything else follows from the start-up scene.</summary>
    internal static void Start()
    {
        ComponentClasses.Include(typeof(Program).Assembly);
        Assets.LoadScene("Init");
    }
}
