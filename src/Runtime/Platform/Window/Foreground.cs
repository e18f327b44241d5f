using System.Runtime.InteropServices;
using SDL;

namespace Lirra.Runtime;

/// <summary>Brings a window to the front when the player has asked for it elsewhere. By itself no desktop lets it come.</summary>
static unsafe partial class Foreground
{
    const string X11 = "libX11.so.6";

    public static void Take(SDL_Window* window)
    {
        var state = SDL3.SDL_GetWindowFlags(window);
        if (SDL3.SDL_GetCurrentVideoDriver() == "wayland")
        {
            if (state.HasFlag(SDL_WindowFlags.SDL_WINDOW_INPUT_FOCUS))
                return;
            SDL3.SDL_HideWindow(window);                        // there only a new one comes to the front
            SDL3.SDL_ShowWindow(window);
            return;
        }
        if (state.HasFlag(SDL_WindowFlags.SDL_WINDOW_MINIMIZED))
            SDL3.SDL_RestoreWindow(window);                     // one that fills the screen would shrink
        SDL3.SDL_RaiseWindow(window);
        var properties = SDL3.SDL_GetWindowProperties(window);
        var display = SDL3.SDL_GetPointerProperty(properties, SDL3.SDL_PROP_WINDOW_X11_DISPLAY_POINTER, 0);
        if (display != 0)
            AskAsTaskbar(display, (nint)SDL3.SDL_GetNumberProperty(properties, SDL3.SDL_PROP_WINDOW_X11_WINDOW_NUMBER, 0));
    }

    /// <summary>Windows lets only that program take it which the player has just started, or which that one allows to.</summary>
    public static void Offer()
    {
        const int Everybody = -1;

        if (OperatingSystem.IsWindows())
            AllowSetForegroundWindow(Everybody);
    }

    static void AskAsTaskbar(nint display, nint window)
    {
        const int ClientMessage = 33, Taskbar = 2, ToManager = 3 << 19;

        var message = stackalloc nint[24];                      // an XClientMessageEvent
        (message[0], message[4], message[5], message[6], message[7]) = (ClientMessage, window, XInternAtom(display, "_NET_ACTIVE_WINDOW", 0), 32, Taskbar);
        XSendEvent(display, XDefaultRootWindow(display), 0, ToManager, message);
        XFlush(display);
    }

    [LibraryImport("user32")]
    private static partial int AllowSetForegroundWindow(int process);

    [LibraryImport(X11, StringMarshalling = StringMarshalling.Utf8)]
    private static partial nint XInternAtom(nint display, string name, int onlyIfExists);

    [LibraryImport(X11)]
    private static partial nint XDefaultRootWindow(nint display);

    [LibraryImport(X11)]
    private static partial int XSendEvent(nint display, nint window, int propagate, nint mask, nint* message);

    [LibraryImport(X11)]
    private static partial int XFlush(nint display);
}
