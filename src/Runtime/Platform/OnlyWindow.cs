using System.Diagnostics;

namespace Lirra.Runtime;

/// <summary>
/// The program is open once for each player's folder: whoever starts it again calls the open window to the front. The system lets go of
/// the place however the program ends.
/// </summary>
public static class OnlyWindow
{
    /// <summary>For a window that is just opening or closing, and for one that is there. On a slow machine its first frames take seconds.</summary>
    static readonly TimeSpan longestWay = TimeSpan.FromSeconds(15), longestAnswer = TimeSpan.FromSeconds(4);

    static readonly TimeSpan pause = TimeSpan.FromSeconds(0.2);

    static FileStream? place;
    static long lastLook;

    /// <summary>It hangs out while the window listens. Whoever calls turns it into the call, and hanging it out again is the answer.</summary>
    static string Sign => Path.Combine(Folders.Data, "data.open");

    /// <summary>Where there is neither, the window is just opening, or closes: also one that has been called.</summary>
    static string Call => Path.Combine(Folders.Data, "data.call");

    /// <summary>Where nothing can be written or locked, everybody may start.</summary>
    /// <param name="hasAnswered">the open window comes; else it stands still, or is on another computer that shares the folder</param>
    public static bool TryTakePlace(out bool hasAnswered)
    {
        hasAnswered = false;
        var (hasCalled, since) = (false, Stopwatch.GetTimestamp());
        while (IsTaken())
        {
            hasAnswered = hasCalled && File.Exists(Sign);
            if (hasAnswered)
                return false;
            Foreground.Offer();                                 // to whoever hears the call
            var isCalled = File.Exists(Call) || TryChange(static () => File.Move(Sign, Call, overwrite: true));
            if (isCalled != hasCalled)
                (hasCalled, since) = (isCalled, Stopwatch.GetTimestamp());
            else if (Stopwatch.GetElapsedTime(since) > (hasCalled ? longestAnswer : longestWay))
            {
                TryChange(HangOut);                             // else the next start would take it for a window that is just opening
                return false;
            }
            Thread.Sleep(20);
        }
        TryChange(TakeDown);                                    // one that was killed has left it
        return true;
    }

    /// <summary>Versions before this one take the same file for each save: one that is still open can't write over what is won here.</summary>
    static bool IsTaken()
    {
        try
        {
            Directory.CreateDirectory(Folders.Data);
            place = new(Path.Combine(Folders.Data, "data.lock"), FileMode.OpenOrCreate, FileAccess.ReadWrite, FileShare.None);
            return false;
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            return error.HResult is unchecked((int)0x80070020) or 11 or 35;     // what Windows, Linux and macOS say of a locked file
        }
    }

    /// <summary>There will be no window. Whoever ends gives up the place anyway.</summary>
    public static void GiveUp() => place?.Dispose();

    /// <summary>The window is there, and listens.</summary>
    internal static void Open()
    {
        if (place != null)
            TryChange(HangOut);
    }

    /// <summary>Somebody has called since the last look.</summary>
    internal static bool IsCalled()
    {
        if (place == null || Stopwatch.GetElapsedTime(lastLook) < pause)
            return false;
        lastLook = Stopwatch.GetTimestamp();
        return !File.Exists(Sign) && TryChange(HangOut);
    }

    /// <summary>The window closes: whoever comes now waits until it has gone.</summary>
    internal static void Close()
    {
        if (place != null)
            TryChange(TakeDown);
    }

    static void HangOut()
    {
        File.Delete(Call);
        File.WriteAllBytes(Sign, []);
    }

    static void TakeDown()
    {
        File.Delete(Sign);
        File.Delete(Call);
    }

    static bool TryChange(Action change)
    {
        try
        {
            change();
            return true;
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            return false;
        }
    }
}
