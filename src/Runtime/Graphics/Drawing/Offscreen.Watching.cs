using SDL;

namespace Lirra.Runtime;

// A test can be watched: each of its frames is then shown, and lasts as long as in the game.
public static unsafe partial class Offscreen
{
    static readonly TimeSpan shortPatience = TimeSpan.FromMilliseconds(300);

    static bool isWatched;
    static Vector2 shown;
    static long due;

    /// <summary>Brings the world as it now stands into a window and waits until the next frame is due. Closing the window ends the program.</summary>
    public static void Show()
    {
        if (!isWatched)
        {
            Close();
            isWatched = true;
        }
        Run(static () =>
        {
            Listen();
            Bring();
            return true;
        });
        Rest();
    }

    static GraphicsContext OpenWindow()
    {
        SDL3.SDL_ResetHint(SDL3.SDL_HINT_VIDEO_DRIVER);
        var (width, height) = WindowSize();
        return new("Lirra", width, height, isVisible: true);
    }

    /// <summary>As large as the picture, or as the desktop allows.</summary>
    static (int Width, int Height) WindowSize()
    {
        shown = new(Screen.Width, Screen.Height);
        SDL_Rect desktop = default;
        var scale = SDL3.SDL_InitSubSystem(SDL_InitFlags.SDL_INIT_VIDEO) && SDL3.SDL_GetDisplayUsableBounds(SDL3.SDL_GetPrimaryDisplay(), &desktop)
            ? MathF.Min(1, .9f * MathF.Min(desktop.w / shown.X, desktop.h / shown.Y)) : 1;
        return ((int)(shown.X * scale), (int)(shown.Y * scale));
    }

    static void Listen()
    {
        SDL_Event happened;
        while (SDL3.SDL_PollEvent(&happened))
            if (happened.Type is SDL_EventType.SDL_EVENT_QUIT or SDL_EventType.SDL_EVENT_WINDOW_CLOSE_REQUESTED)
                Environment.Exit(0);
        if (shown == new Vector2(Screen.Width, Screen.Height))
            return;
        var (width, height) = WindowSize();
        SDL3.SDL_SetWindowSize(context!.Window, width, height);
    }

    static void Bring()
    {
        Drawing.Draw(shortPatience);
        int width, height;
        SDL3.SDL_GetWindowSizeInPixels(context!.Window, &width, &height);
        Drawing.Show(width, height);
        context.Show();
    }

    static void Rest()
    {
        due = Math.Max(due + 1000 / Math.Max(1, Clock.TargetRate), Environment.TickCount64);
        if (due > Environment.TickCount64)
            Thread.Sleep((int)(due - Environment.TickCount64));
    }
}
