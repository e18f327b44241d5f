using System.Diagnostics;
using System.Net.Sockets;
using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using System.Text.RegularExpressions;
using Microsoft.Win32;
using SDL;

namespace Lirra.Runtime;

/// <summary>The game's window and the loop that runs its frames.</summary>
public static unsafe class Window
{
    // How long the game goes on for the answers of running transfers once its window has closed. Who opens it again right away
    // must not meet the old one.
    const double LongestGoodbye = 4;

    /// <summary>Milliseconds without a frame, once the desktop has gone.</summary>
    const int LongestStandstill = 4000;

    /// <summary>Seconds.</summary>
    const double LongestWayToFocus = 0.3;

    /// <summary>Seconds for which a resized window is drawn also without focus: pictures for its new size take a moment.</summary>
    const double SharpeningTime = 1.5;

    /// <summary>Seconds of play after which the next calm moment serves to give back freed memory.</summary>
    const double TidyAfter = 20;

    /// <summary>Seconds without events, at most, while another thread looks for sound devices: a sound server that hangs may hold it for half a minute.</summary>
    const double LongestDeafness = 0.2;

    static GraphicsContext? context;
    static readonly Pace pace = new();
    static long lastFrame, due, sharpUntil, lastTidied, deafSince;
    static volatile bool isClosing;
    static bool needsPicture, isInFrame, isTouched;

    public static bool IsOpen => context != null;

    /// <summary>Ends the game as the window's close button does.</summary>
    public static void Close() => isClosing = true;

    /// <summary>
    /// Gives back memory that loading has left behind. It takes as long as some frames, so it is for moments in which nothing moves that
    /// the player looks at.
    /// </summary>
    /// <param name="isBrief">the player waits: what takes longest comes in the next calm moment, beside the frames</param>
    public static void Tidy(bool isBrief = false)
    {
        if (!IsOpen)
            return;
        lastTidied = isBrief ? Now - (long)(TidyAfter * 1e9) : Now;
        Screen.IsComplete = false;              // until the next frame has been drawn
        SpriteSheets.Tidy();
        Card.LetGo();
        SpriteSheets.MakeRoom();
        if (isBrief)
            return;
        GC.Collect(GC.MaxGeneration, GCCollectionMode.Aggressive, blocking: true, compacting: true);
        FreedMemory.GiveBack();
    }

    /// <summary>Shows an error in a small window of the system, if there is a way to. Waits until it is closed.</summary>
    public static void Tell(string title, string text)
    {
        // Without this library SDL's own box crashes. The desktop's, which it would prefer, needs it too.
        if (OperatingSystem.IsLinux() && !NativeLibrary.TryLoad("libXrandr.so.2", out _))
            return;
        if (OperatingSystem.IsLinux())      // the others break lines themselves
            text = Regex.Replace(text, "(.{1,64})(?: |\n|$)", "$1\n").TrimEnd();
        try
        {
            SDL3.SDL_ShowSimpleMessageBox(SDL_MessageBoxFlags.SDL_MESSAGEBOX_ERROR, title, text, null);
        }
        catch (DllNotFoundException)
        {
            // Even what shows it is missing.
        }
    }

    /// <summary>Opens the window and runs frames until it is closed.</summary>
    /// <param name="icon">the sprite that stands for the window in the system's lists</param>
    /// <param name="cover">the sprite that covers the window until the first frame is drawn</param>
    /// <param name="background">fills the window until there is a cover</param>
    /// <param name="start">makes the first objects; errors in it end the game</param>
    public static void Run(string title, string icon, string cover, Color background, Action start)
    {
        FreedMemory.Limit();
        Offscreen.Close();
        isClosing = false;
        using var endings = new Endings();
        SDL3.SDL_SetAppMetadata(title, null!, null!);
        // Fingers come as such, not as a mouse too.
        SDL3.SDL_SetHint(SDL3.SDL_HINT_TOUCH_MOUSE_EVENTS, "0");
        var (width, height) = FirstSize();
        var picture = Task.Run(() => DrawCover(Assets.Sprite(cover), width, height));       // meanwhile the driver gets ready
        using (context = new(title, width, height, isVisible: true))
        {
            SDL3.SDL_SetWindowMinimumSize(context.Window, 320, 320);
            SDL3.SDL_GL_SetSwapInterval(1);
            if (SDL3.SDL_GetCurrentVideoDriver() == "wayland" && Environment.GetEnvironmentVariable("WAYLAND_SOCKET") == null)
                Task.Factory.StartNew(EndWithDesktop, TaskCreationOptions.LongRunning);
            SDL3.SDL_AddEventWatch(&WhileResizing, 0);
            X11Window.WatchKeyboard(context.Window);
            Measure();
            context.Begin(background);
            using (var pixels = picture.GetAwaiter().GetResult())
                Card.Cover(pixels, Screen.Width, Screen.Height);
            context.Show();
            Drawing.IsShown = true;
            try
            {
                Frame.IsFocused = WaitForFocus();
                start();
                due = lastFrame = Now;
                RunFrame();
                SetIcon(Assets.Sprite(icon));
                OnlyWindow.Open();
                while (!isClosing)
                {
                    Listen();
                    if (!isClosing && OnlyWindow.IsCalled())
                        Foreground.Take(context.Window);
                    RunFrame();
                    Rest();
                }
                SayGoodbye();
            }
            finally
            {
                Drawing.IsShown = false;
                SDL3.SDL_RemoveEventWatch(&WhileResizing, 0);
            }
        }
        context = null;
    }

    /// <summary>
    /// When a Wayland desktop has gone, SDL may wait for it without end, and nothing but this ends the program any more. What tells is a
    /// connection of its own, on which nobody says anything until the desktop ends. Where none can be made, nothing is watched.
    /// </summary>
    static void EndWithDesktop()
    {
        using var desktop = new Socket(AddressFamily.Unix, SocketType.Stream, ProtocolType.Unspecified);
        desktop.Connect(new UnixDomainSocketEndPoint(Path.Combine(Environment.GetEnvironmentVariable("XDG_RUNTIME_DIR") ?? "/",
            Environment.GetEnvironmentVariable("WAYLAND_DISPLAY") ?? "wayland-0")));
        desktop.Receive(new byte[1]);
        for (long seen = -1; IsOpen; Thread.Sleep(LongestStandstill))
        {
            if (seen == Volatile.Read(ref lastFrame))
                Process.GetCurrentProcess().Kill();
            seen = Volatile.Read(ref lastFrame);
        }
    }

    static SpritePixels DrawCover(Sprite sprite, int width, int height)
        => SpriteCache.Get(sprite, MathF.Max(width / sprite.Drawn.X, height / sprite.Drawn.Y), isWhole: true);

    static void SetIcon(Sprite sprite)
    {
        if (OperatingSystem.IsMacOS())
            return;                     // the app's own is larger
        using var pixels = SpriteCache.Get(sprite, 64 / MathF.Max(sprite.Drawn.X, sprite.Drawn.Y), isWhole: true);
        fixed (byte* at = pixels.Pixels)
        {
            var surface = SDL3.SDL_CreateSurfaceFrom(pixels.Width, pixels.Height, SDL_PixelFormat.SDL_PIXELFORMAT_ABGR8888, (nint)at, pixels.Width * 4);
            SDL3.SDL_SetWindowIcon(context!.Window, surface);
            SDL3.SDL_DestroySurface(surface);
        }
    }

    /// <summary>The system gives it a moment after the window is there; to one that opens behind others, not at all.</summary>
    static bool WaitForFocus()
    {
        var end = Now + (long)(LongestWayToFocus * 1e9);
        while (!HasFocus && Now < end)
        {
            SDL3.SDL_Delay(5);
            SDL3.SDL_PumpEvents();
        }
        return HasFocus;
    }

    static bool HasFocus => SDL3.SDL_GetWindowFlags(context!.Window).HasFlag(SDL_WindowFlags.SDL_WINDOW_INPUT_FOCUS);

    static long Now => (long)SDL3.SDL_GetTicksNS();

    static (int Width, int Height) FirstSize()
    {
        // The design's own shape, as high as the desktop allows.
        SDL_Rect desktop = default;
        var height = SDL3.SDL_InitSubSystem(SDL_InitFlags.SDL_INIT_VIDEO) && SDL3.SDL_GetDisplayUsableBounds(SDL3.SDL_GetPrimaryDisplay(), &desktop)
            ? Math.Min(1280, desktop.h * 9 / 10) : 1280;
        return (height * 9 / 16, height);
    }

    static void Listen()
    {
        SDL_Event happened;
        isTouched = false;
        while (Hear(&happened))
        {
            isTouched = true;
            switch (happened.Type)
            {
                case SDL_EventType.SDL_EVENT_QUIT or SDL_EventType.SDL_EVENT_WINDOW_CLOSE_REQUESTED:
                    isClosing = true;
                    break;
                case SDL_EventType.SDL_EVENT_WINDOW_FOCUS_GAINED:
                    Frame.IsFocused = true;
                    break;
                case SDL_EventType.SDL_EVENT_WINDOW_FOCUS_LOST:
                    Frame.IsFocused = false;
                    break;
                case SDL_EventType.SDL_EVENT_MOUSE_MOTION or SDL_EventType.SDL_EVENT_MOUSE_BUTTON_DOWN or SDL_EventType.SDL_EVENT_FINGER_DOWN:
                    X11Window.NotePointer();
                    break;
                case SDL_EventType.SDL_EVENT_WINDOW_EXPOSED:
                    needsPicture = true;
                    break;
                case SDL_EventType.SDL_EVENT_WINDOW_PIXEL_SIZE_CHANGED or SDL_EventType.SDL_EVENT_WINDOW_SAFE_AREA_CHANGED
                    or SDL_EventType.SDL_EVENT_WINDOW_DISPLAY_SCALE_CHANGED:
                    Measure();
                    break;
            }
            WindowInput.Take(context!.Window, happened);
        }
        if (!isClosing && HasFocus)
            Frame.IsFocused = !X11Window.IsKeyboardTaken;
        WindowInput.Update(context!.Window);
    }

    /// <summary>Takes the next thing that the system tells, and waits that long for it.</summary>
    static bool Hear(SDL_Event* happened, int milliseconds = 0)
    {
        var isFree = SoundOutput.Search.TryEnter();
        if (isFree)
            deafSince = 0;
        else if (deafSince == 0)
            deafSince = Now;
        try
        {
            if (isFree || Now - deafSince > LongestDeafness * 1e9)
                return SDL3.SDL_WaitEventTimeout(happened, milliseconds);
        }
        finally
        {
            if (isFree)
                SoundOutput.Search.Exit();
        }
        SDL3.SDL_Delay((uint)milliseconds);
        return false;
    }

    static void Measure()
    {
        int width, height, points;
        SDL_Rect safe;
        SDL3.SDL_GetWindowSizeInPixels(context!.Window, &width, &height);
        SDL3.SDL_GetWindowSize(context.Window, &points, null);
        if (width <= 0 || height <= 0)
            return;
        var scale = points > 0 ? (float)width / points : 1;
        Vector4? area = SDL3.SDL_GetWindowSafeArea(context.Window, &safe) && safe is { w: > 0, h: > 0 }
            ? new(safe.x * scale, height - (safe.y + safe.h) * scale, safe.w * scale, safe.h * scale) : null;
        Screen.Set(width, height, area, SDL3.SDL_GetWindowDisplayScale(context.Window) * 96);
        needsPicture = true;
        sharpUntil = Now + (long)(SharpeningTime * 1e9);
    }

    static void RunFrame()
    {
        if (isInFrame)
            return;
        isInFrame = true;
        var now = Now;
        var seconds = (now - lastFrame) / 1e9f;
        lastFrame = now;
        // Without focus nothing moves, so the picture stays until the system asks for it.
        Drawing.IsShown = Frame.IsFocused || needsPicture || now < sharpUntil;
        Frame.Run(seconds);
        var onlyChanges = context!.KeepsPicture && !needsPicture;
        if (Drawing.HasChanged || needsPicture)
        {
            Drawing.Show(Screen.Width, Screen.Height, onlyChanges);
            if (onlyChanges && X11Window.IsAboutToTell(context.Window, out var width, out var height))
                Drawing.Show(width, height);
            context.Show();
        }
        pace.Note(seconds, Drawing.Movement, isTouched);
        needsPicture = false;
        isInFrame = false;
    }

    /// <summary>Sleeps until the next frame is due. A late one does not push back those after it.</summary>
    static void Rest()
    {
        var now = Now;
        var next = pace.Next(Clock.TargetRate, (now - lastFrame) / 1e9);
        // Each frame brings nearer what the player waits for, but drawing pictures on other threads comes first.
        if (Drawing.IsShown && !Screen.IsComplete)
            next = SpriteSheets.IsBusy ? 1.0 / Clock.TargetRate : 0;
        due += (long)(1e9 * next);
        if (pace.IsCalm && now - lastTidied > TidyAfter * 1e9)
        {
            lastTidied = now;
            ThreadPool.QueueUserWorkItem(static _ =>
            {
                GC.Collect(GC.MaxGeneration, GCCollectionMode.Forced, blocking: false);
                FreedMemory.GiveBack();
            });
        }
        if (due > now && pace.IsCalm)
        {
            // Whoever touches something doesn't wait, and gets all frames from now on.
            if (Hear(null, (int)((due - now) / 1_000_000)))
                due = Now;
        }
        else if (due > now)
            SDL3.SDL_DelayPrecise((ulong)(due - now));
        else
            due = now;
    }

    /// <summary>Some systems hold the loop while the window's edge is dragged; the frames then come from here.</summary>
    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    static SDLBool WhileResizing(nint _, SDL_Event* happened)
    {
        if (happened->Type == SDL_EventType.SDL_EVENT_WINDOW_EXPOSED && happened->window.data1 == 1 && context != null && !isInFrame)
        {
            Measure();
            RunFrame();
        }
        return true;
    }

    static void SayGoodbye()
    {
        OnlyWindow.Close();
        SDL3.SDL_HideWindow(context!.Window);
        Frame.IsFocused = false;
        var end = Now + (long)(LongestGoodbye * 1e9);
        while (Now < end && Transfer.UnderWay > 0)
        {
            Listen();
            RunFrame();
            Rest();
        }
        Frame.Quit();
    }

    /// <summary>Being told to end by the system or from a terminal is like closing the window: nothing is lost.</summary>
    sealed class Endings : IDisposable
    {
        readonly PosixSignalRegistration[] signals =
            [.. new[] { PosixSignal.SIGTERM, PosixSignal.SIGINT, PosixSignal.SIGHUP }.Select(signal => PosixSignalRegistration.Create(signal, Answer))];

        readonly ManualResetEventSlim hasEnded = new();

        public Endings()
        {
            if (OperatingSystem.IsWindows())
                SystemEvents.SessionEnded += AnswerSignOut;
        }

        /// <summary>Comes on a thread of its own. Windows ends the program as soon as this returns, or after five seconds.</summary>
        void AnswerSignOut(object? sender, SessionEndedEventArgs _)
        {
            Close();
            hasEnded.Wait();
        }

        static void Answer(PosixSignalContext signal)
        {
            signal.Cancel = true;
            Close();
        }

        public void Dispose()
        {
            hasEnded.Set();
            if (OperatingSystem.IsWindows())
                SystemEvents.SessionEnded -= AnswerSignOut;
            foreach (var signal in signals)
                signal.Dispose();
        }
    }
}
