using System.Runtime.InteropServices;
using System.Text;
using SDL;

namespace Lirra.Runtime;

/// <summary>A window of the system, seen or hidden, that can be drawn into.</summary>
sealed unsafe class GraphicsContext : IDisposable
{
    readonly SDL_GLContextState* context;

    /// <summary>Threads that draw where there is no graphics card. With more of them most pictures take longer to hand out than to draw.</summary>
    const int MostDrawers = 3;

    static GraphicsContext()
    {
        FreedMemory.Limit();
        // Whoever has set it knows better.
        if (OperatingSystem.IsLinux() && NativeLibrary.TryLoad("libc.so.6", out var library) && NativeLibrary.TryGetExport(library, "setenv", out var function))
            fixed (byte* name = "LP_NUM_THREADS\0"u8, value = Encoding.ASCII.GetBytes($"{Math.Min(MostDrawers, Environment.ProcessorCount)}\0"))
                ((delegate* unmanaged<byte*, byte*, int, int>)function)(name, value, 0);
    }

    /// <summary>A thread that has drawn calls the driver when it ends, which may be long after the last window has closed. So that one is never unloaded.</summary>
    static void KeepDriver()
    {
        if (!OperatingSystem.IsLinux())
            return;
        NativeLibrary.TryLoad("libEGL.so.1", out _);
        NativeLibrary.TryLoad("libGL.so.1", out _);
    }

    public SDL_Window* Window { get; }

    public GraphicsContext(string title, int width, int height, bool isVisible)
    {
        if (!SDL3.SDL_InitSubSystem(SDL_InitFlags.SDL_INIT_VIDEO))
            throw new NoScreenException(isVisible
                ? $"There is no screen to open a window on ({SDL3.SDL_GetError()}): start the game in a desktop session."
                : $"Pictures can't be drawn here ({SDL3.SDL_GetError()}). {NoScreenException.WhatToInstall}");
        Set(SDL_GLAttr.SDL_GL_CONTEXT_MAJOR_VERSION, 3);
        Set(SDL_GLAttr.SDL_GL_CONTEXT_MINOR_VERSION, 3);
        Set(SDL_GLAttr.SDL_GL_CONTEXT_PROFILE_MASK, (int)SDL_GLProfile.SDL_GL_CONTEXT_PROFILE_CORE);
        Set(SDL_GLAttr.SDL_GL_CONTEXT_FLAGS, (int)SDL_GLContextFlag.SDL_GL_CONTEXT_FORWARD_COMPATIBLE_FLAG);
        Set(SDL_GLAttr.SDL_GL_DOUBLEBUFFER, 1);
        Set(SDL_GLAttr.SDL_GL_DEPTH_SIZE, 24);
        Set(SDL_GLAttr.SDL_GL_STENCIL_SIZE, 8);
        Window = SDL3.SDL_CreateWindow(title, width, height, SDL_WindowFlags.SDL_WINDOW_OPENGL | (isVisible
            ? SDL_WindowFlags.SDL_WINDOW_RESIZABLE | SDL_WindowFlags.SDL_WINDOW_HIGH_PIXEL_DENSITY
            : SDL_WindowFlags.SDL_WINDOW_HIDDEN));
        if (Window != null)
            context = SDL3.SDL_GL_CreateContext(Window);
        KeepDriver();
        // Windows without a maker's driver gives one of an old version instead of none: it lacks the newer calls.
        if (context == null || SDL3.SDL_GL_GetProcAddress("glVertexAttribDivisor") == 0)
        {
            var reason = SDL3.SDL_GetError();
            SDL3.SDL_GL_DestroyContext(context);
            if (Window != null)
                SDL3.SDL_DestroyWindow(Window);
            SDL3.SDL_QuitSubSystem(SDL_InitFlags.SDL_INIT_VIDEO);
            throw new NoScreenException($"No graphics driver with OpenGL 3.3 was found ({reason}). {NoScreenException.WhatToInstall}");
        }
        Card.Open(name => SDL3.SDL_GL_GetProcAddress(name));

        static void Set(SDL_GLAttr attribute, int value) => SDL3.SDL_GL_SetAttribute(attribute, value);
    }

    /// <summary>Drawing calls of this thread go here from now on.</summary>
    public void Take() => SDL3.SDL_GL_MakeCurrent(Window, context);

    /// <summary>Lets another thread take it.</summary>
    public void Leave() => SDL3.SDL_GL_MakeCurrent(Window, null);

    public void Show() => SDL3.SDL_GL_SwapWindow(Window);

    /// <summary>
    /// The next picture begins with what was shown last. Cards change between several buffers; a driver without one copies its only
    /// one to the screen, and there it would take most of a quiet frame's time to bring over what has not changed.
    /// </summary>
    public bool KeepsPicture { get; private set; }

    /// <summary>Fills the window for the first time, and finds out whether it keeps its picture.</summary>
    public void Begin(Color color)
    {
        X11Window.SetBackground(Window, color);
        // Two colours that nobody can tell apart.
        Card.Fill(color with { B = color.B + (color.B < 0.5f ? 2 : -2) / 255f });
        Show();
        Card.Fill(color);
        var filled = Card.ReadCorner();
        Show();
        KeepsPicture = Card.IsSoftware && Card.ReadCorner() == filled;
    }

    public void Dispose()
    {
        Card.Close();
        SDL3.SDL_GL_DestroyContext(context);
        SDL3.SDL_DestroyWindow(Window);
        SDL3.SDL_QuitSubSystem(SDL_InitFlags.SDL_INIT_VIDEO);
    }
}

/// <summary>Nothing can be shown on this machine; the message says what to do.</summary>
public sealed class NoScreenException(string message) : Exception(message)
{
    internal static string WhatToInstall => OperatingSystem.IsLinux()
        ? "Install one, on Debian and Ubuntu with: apt install libgl1 libegl1 libgl1-mesa-dri"
        : "Install the graphics driver of this computer's maker.";
}
