namespace Lirra.Game;

/// <summary>Messages that the system shows while the player does something else. None comes while the game is in front.</summary>
public static class LocalNotifications
{
    const string Key = "NotificationsDisabled";

    static readonly Lock busy = new();
    static readonly List<Reminder> waiting = [];
    static Timer? alarm;

    /// <summary>Null for none. Another can be put in its place before the game starts.</summary>
    public static Notifier? Notifier { get; set; } = new DesktopNotifier();

    /// <summary>The player's choice.</summary>
    public static bool IsEnabled
    {
        get => Preferences.GetInt(Key) == 0;
        set => Preferences.SetInt(Key, value ? 0 : 1);
    }

    /// <summary>Whether the system lets the game show any.</summary>
    public static bool AreNotificationsEnabled() => Notifier is not { IsAllowed: false };

    public static void NavigateToAppSettings() => Notifier?.OpenSettings();

    /// <summary>The message whose touch started the game, if any.</summary>
    public static string GetLaunchActionId() => Notifier?.LaunchedBy ?? "";

    public static void SendNotification(string id, TimeSpan delay, string title, string message) => SendRepeatingNotification(id, delay, TimeSpan.Zero, title, message);

    /// <summary>One of the same id gives way. Nothing happens when the player wants none.</summary>
    /// <param name="timeout">from one time to the next</param>
    public static void SendRepeatingNotification(string id, TimeSpan delay, TimeSpan timeout, string title, string message)
    {
        if (!IsEnabled || Notifier == null)
            return;
        lock (busy)
        {
            waiting.RemoveAll(other => other.Id == id);
            waiting.Add(new(id, DeviceClock.Now + delay, timeout, title, message));
            SetAlarm();
        }
    }

    public static void CancelNotification(string id)
    {
        lock (busy)
            waiting.RemoveAll(reminder => reminder.Id == id);
    }

    /// <summary>The player is here: what was still to come doesn't.</summary>
    /// <param name="wasClosed">the system may have taken some over</param>
    public static void ClearNotifications(bool wasClosed = false)
    {
        lock (busy)
        {
            waiting.Clear();
            SetAlarm();
        }
        if (wasClosed)
            Notifier?.Forget();
    }

    /// <summary>The game ends. A system that can takes over what is due later.</summary>
    public static void HandOver()
    {
        Reminder[] left;
        lock (busy)
            left = [.. waiting];
        ClearNotifications();
        if (left.Length > 0)
            Notifier?.TakeOver(left);
    }

    /// <summary>The game stands still meanwhile, so the time is watched beside it.</summary>
    static void SetAlarm()
    {
        alarm?.Dispose();
        alarm = waiting.Count == 0 ? null : new(static _ => ShowDue(), null, WaitFor(waiting.Min(reminder => reminder.At)), Timeout.InfiniteTimeSpan);
    }

    /// <summary>A timer can't wait for weeks, and the computer may sleep: it looks again every hour.</summary>
    static TimeSpan WaitFor(DateTimeOffset time) => TimeSpan.FromSeconds(Math.Clamp((time - DeviceClock.Now).TotalSeconds, 0.01, 3600));

    internal static void ShowDue()
    {
        List<Reminder> due;
        lock (busy)
        {
            due = waiting.FindAll(reminder => reminder.At <= DeviceClock.Now);
            waiting.RemoveAll(due.Contains);
            foreach (var reminder in due)
                if (reminder.Repeat > TimeSpan.Zero)
                    waiting.Add(reminder with { At = reminder.At + reminder.Repeat * ((DeviceClock.Now - reminder.At).Ticks / reminder.Repeat.Ticks + 1) });
            SetAlarm();
        }
        foreach (var reminder in due)
            Notifier?.Show(reminder);
    }
}
