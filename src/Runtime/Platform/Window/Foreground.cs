using System.Runtime.InteropServices;
using SDL;

namespace Lirra.Runtime;

/// <summary>Brings a window to the front when the player has asked for it elsewhere. By itself no desktop lets it come.</summary>
static unsafe partial class Foreground
{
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
        X11Window.AskToFront(window);
    }

    /// <summary>Windows lets only that program take it which the player has just started, or which that one allows to.</summary>
    public static void Offer()
    {
        const int Everybody = -1;

        if (OperatingSystem.IsWindows())
            AllowSetForegroundWindow(Everybody);
    }

    [LibraryImport("user32")]
    private static partial int AllowSetForegroundWindow(int process);
}
