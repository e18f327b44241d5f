using System.Diagnostics;
using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using SDL;

namespace Lirra.Runtime;

/// <summary>What SDL leaves undone for a window under X11. Elsewhere nothing happens.</summary>
static unsafe partial class X11Window
{
    const string Library = "libX11.so.6";

    /// <summary>Seconds.</summary>
    const double LongestGrab = 2, LongestEcho = .5;

    static (int Width, int Height) size;
    static long takenSince;

    /// <summary>
    /// Another program has kept the keyboard for itself for some time. A locked screen does, and SDL doesn't call that losing the focus. Nor
    /// is it, where it takes a moment: a key for the volume does the same.
    /// </summary>
    public static bool IsKeyboardTaken => takenSince != 0 && Stopwatch.GetElapsedTime(takenSince).TotalSeconds > LongestGrab;

    public static void WatchKeyboard(SDL_Window* window)
    {
        if (Find(window, out _, out _))
            SDL3.SDL_SetX11EventHook(&Note, 0);
    }

    /// <summary>
    /// A locked screen takes the mouse, too, but for what was on its way. Where it still comes somebody plays, and the keyboard serves
    /// something else meanwhile: some move the pointer by it, or hold a key to talk.
    /// </summary>
    public static void NotePointer()
    {
        if (takenSince != 0 && Stopwatch.GetElapsedTime(takenSince).TotalSeconds > LongestEcho)
            takenSince = 0;
    }

    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    static SDLBool Note(nint _, nint happened)
    {
        const int FocusIn = 9, FocusOut = 10, Configured = 22, ByGrab = 1, WhileGrabbed = 3;

        var (type, mode) = (*(int*)happened, *(int*)((nint*)happened + 5));     // of an XFocusChangeEvent
        if (type is FocusIn or FocusOut)
            takenSince = (type, mode) is (FocusOut, ByGrab) or (FocusIn, WhileGrabbed) ? Stopwatch.GetTimestamp() : 0;
        else if (type == Configured && takenSince != 0 && !IsKeyboardTaken)
            takenSince = Stopwatch.GetTimestamp();              // the player moves the window or pulls at its edge
        return true;
    }

    /// <summary>Fills what is new of a window that grows, until its next picture is there: else it is white. The last one stays beside it.</summary>
    public static void SetBackground(SDL_Window* window, Color color)
    {
        const int BackPixel = 1 << 1, BitGravity = 1 << 4, NorthWest = 1;

        if (!Find(window, out var display, out var id))
            return;
        var attributes = stackalloc nint[14];                   // an XSetWindowAttributes
        attributes[1] = (nint)0xFF << 24 | (nint)(color.R * 255) << 16 | (nint)(color.G * 255) << 8 | (nint)(color.B * 255);
        attributes[4] = NorthWest;
        XChangeWindowAttributes(display, id, BackPixel | BitGravity, attributes);
    }

    /// <summary>
    /// The window has just got another size, of which the game hears before its next frame. Where no card draws, the driver has thrown
    /// away what was shown, and the changes alone would stand on black.
    /// </summary>
    /// <param name="width">the new size</param>
    /// <param name="height">the new size</param>
    public static bool IsAboutToTell(SDL_Window* window, out int width, out int height)
    {
        (width, height) = size;
        if (!Find(window, out var display, out var id))
            return false;
        nint root;
        int x, y, border, depth;
        fixed (int* newWidth = &width, newHeight = &height)
            XGetGeometry(display, id, &root, &x, &y, newWidth, newHeight, &border, &depth);
        var hasChanged = (width, height) != size;
        size = (width, height);
        return hasChanged && size != (Screen.Width, Screen.Height);
    }

    /// <summary>Asks for the front as a taskbar does: programs themselves are mostly refused.</summary>
    public static void AskToFront(SDL_Window* window)
    {
        const int ClientMessage = 33, Taskbar = 2, ToManager = 3 << 19;

        if (!Find(window, out var display, out var id))
            return;
        var message = stackalloc nint[24];                      // an XClientMessageEvent
        (message[0], message[4], message[5], message[6], message[7]) = (ClientMessage, id, XInternAtom(display, "_NET_ACTIVE_WINDOW", 0), 32, Taskbar);
        XSendEvent(display, XDefaultRootWindow(display), 0, ToManager, message);
        XFlush(display);
    }

    static bool Find(SDL_Window* window, out nint display, out nint id)
    {
        var properties = SDL3.SDL_GetWindowProperties(window);
        display = SDL3.SDL_GetPointerProperty(properties, SDL3.SDL_PROP_WINDOW_X11_DISPLAY_POINTER, 0);
        id = (nint)SDL3.SDL_GetNumberProperty(properties, SDL3.SDL_PROP_WINDOW_X11_WINDOW_NUMBER, 0);
        return display != 0;
    }

    [LibraryImport(Library)]
    private static partial int XChangeWindowAttributes(nint display, nint window, nint which, nint* attributes);

    [LibraryImport(Library)]
    private static partial int XGetGeometry(nint display, nint window, nint* root, int* x, int* y, int* width, int* height, int* border, int* depth);

    [LibraryImport(Library, StringMarshalling = StringMarshalling.Utf8)]
    private static partial nint XInternAtom(nint display, string name, int onlyIfExists);

    [LibraryImport(Library)]
    private static partial nint XDefaultRootWindow(nint display);

    [LibraryImport(Library)]
    private static partial int XSendEvent(nint display, nint window, int propagate, nint mask, nint* message);

    [LibraryImport(Library)]
    private static partial int XFlush(nint display);
}
