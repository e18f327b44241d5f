using SDL;

namespace Lirra.Runtime;

/// <summary>Draws the world as it now stands without showing it, in the size of <see cref="Screen"/>: for tests and pictures.</summary>
public static unsafe partial class Offscreen
{
    // Long enough to draw a whole screen's pictures for the first time on a slow machine.
    static readonly TimeSpan patience = TimeSpan.FromSeconds(60);

    static readonly Lock drawing = new();
    static GraphicsContext? context;

    /// <summary>Saves the current frame as a PNG.</summary>
    public static void Save(string path) => Take().Save(path);

    public static Picture Take() => Run(Draw);

    /// <summary>The picture in which only what has changed since the last one was drawn, and the same drawn as a whole.</summary>
    internal static (Picture Grown, Picture Whole) Compare() => Run(static () =>
    {
        Drawing.Draw(patience);
        var grown = Drawing.Read();
        Drawing.PaintWhole();
        return (grown, Drawing.Read());
    });

    /// <summary>Lets the graphics card read a shader; throws a sentence with file and line when it can't.</summary>
    internal static void Check(Shader shader) => Run(() =>
    {
        Card.Check(shader);
        return true;
    });

    /// <summary>Each call may come from another thread, but only one at a time has the graphics card.</summary>
    internal static T Run<T>(Func<T> work)
    {
        lock (drawing)
        {
            if (Window.IsOpen)
                return work();
            context ??= Open();
            context.Take();
            try
            {
                return work();
            }
            finally
            {
                context.Leave();
            }
        }
    }

    /// <summary>Gives the graphics card free for a window.</summary>
    internal static void Close()
    {
        lock (drawing)
        {
            context?.Take();
            context?.Dispose();
            context = null;
        }
    }

    /// <summary>Works on servers too, and no window flashes up.</summary>
    internal static void ChooseDriver()
    {
        if (OperatingSystem.IsLinux() && Environment.GetEnvironmentVariable("SDL_VIDEO_DRIVER") == null)
            SDL3.SDL_SetHint(SDL3.SDL_HINT_VIDEO_DRIVER, "offscreen");
    }

    static GraphicsContext Open()
    {
        if (isWatched)
            return OpenWindow();
        ChooseDriver();
        return new("", 64, 64, isVisible: false);
    }

    static Picture Draw()
    {
        SpriteSheets.IsExact = true;
        Drawing.Renew();
        Drawing.Draw(patience);
        SpriteSheets.IsExact = false;
        Drawing.Renew();
        return Drawing.Read();
    }
}
