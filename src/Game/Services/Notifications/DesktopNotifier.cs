/*
 * Starts a command-line program of the system for each message: notify-send or systemd-run on
 * Linux, osascript on macOS, PowerShell on Windows. Show is for a reminder that is due now,
 * TakeOver sets timers in the system for later ones, and Forget removes them again. These three
 * pick the program and its arguments; Run starts it and doesn't wait. No list of what was handed
 * over is kept: Forget finds it by a shared unit name or toast group.
 */
using System.ComponentModel;
using System.Diagnostics;
using System.Globalization;

namespace Lirra.Game;

/// <summary>
/// Speaks through the programs that the system has for it. Linux and Windows also keep messages whose time comes when the game is
/// closed. Where there is no such program nothing is shown.
/// </summary>
public sealed class DesktopNotifier : Notifier
{
    /// <summary>
    /// TakeOver adds the reminder's id to it and Forget stops the timers that begin with it, so
    /// both must use the same text.
    /// </summary>
    const string Unit = "lirra-reminder";

    // The texts come as environment variables, so that nothing in them can be taken for a command.
    const string MacScript = "display notification (system attribute \"REMINDER_TEXT\") with title (system attribute \"REMINDER_TITLE\")";

    /// <summary>
    /// The variables choose among three uses: REMINDER_FORGET clears the schedule and exits,
    /// REMINDER_SECONDS schedules, and without either the toast shows at once. Toasts go out under
    /// PowerShell's app id, so the group 'lirra' tells which ones Forget may remove.
    /// </summary>
    const string WindowsScript = """
        $ErrorActionPreference = 'Stop'
        $null = [Windows.UI.Notifications.ToastNotificationManager, Windows.UI.Notifications, ContentType = WindowsRuntime]
        $app = '{1AC14E77-02E7-4E5D-B744-2EB1AE5198B7}\WindowsPowerShell\v1.0\powershell.exe'
        $notifier = [Windows.UI.Notifications.ToastNotificationManager]::CreateToastNotifier($app)
        if ($env:REMINDER_FORGET) {
            foreach ($toast in $notifier.GetScheduledToastNotifications()) { if ($toast.Group -eq 'lirra') { $notifier.RemoveFromSchedule($toast) } }
            exit
        }
        $xml = [Windows.UI.Notifications.ToastNotificationManager]::GetTemplateContent([Windows.UI.Notifications.ToastTemplateType]::ToastText02)
        $lines = $xml.GetElementsByTagName('text')
        $null = $lines.Item(0).AppendChild($xml.CreateTextNode($env:REMINDER_TITLE))
        $null = $lines.Item(1).AppendChild($xml.CreateTextNode($env:REMINDER_TEXT))
        if ($env:REMINDER_SECONDS) {
            $toast = New-Object Windows.UI.Notifications.ScheduledToastNotification($xml, [DateTimeOffset]::Now.AddSeconds([int]$env:REMINDER_SECONDS))
            $toast.Group = 'lirra'
            $notifier.AddToSchedule($toast)
        } else {
            $notifier.Show((New-Object Windows.UI.Notifications.ToastNotification($xml)))
        }
        """;

    public override void Show(Reminder reminder)
    {
        // After "--" notify-send reads no more options, so a title that begins with a dash stays
        // text.
        if (OperatingSystem.IsLinux())
            Run("notify-send", ["--app-name=Lirra", "--", reminder.Title, reminder.Text]);
        else if (OperatingSystem.IsMacOS())
            Run("osascript", ["-e", MacScript], Words(reminder));
        else if (OperatingSystem.IsWindows())
            Run("powershell.exe", ["-NoProfile", "-NonInteractive", "-Command", WindowsScript], Words(reminder));
    }

    public override void TakeOver(IReadOnlyList<Reminder> reminders)
    {
        foreach (var reminder in reminders)
        {
            // Whole seconds without separators, for systemd and the script's [int] to read. What
            // is overdue still comes: -20 becomes "1", 90.4 becomes "90".
            var seconds = Math.Max(1, (reminder.At - DeviceClock.Now).TotalSeconds).ToString("0", CultureInfo.InvariantCulture);
            if (OperatingSystem.IsLinux())
                Run("systemd-run", ["--user", "--quiet", "--collect", $"--unit={Unit}-{reminder.Id}", $"--on-active={seconds}",
                    "notify-send", "--app-name=Lirra", "--", reminder.Title, reminder.Text]);
            else if (OperatingSystem.IsWindows())
                Run("powershell.exe", ["-NoProfile", "-NonInteractive", "-Command", WindowsScript], [.. Words(reminder), ("REMINDER_SECONDS", seconds)]);
        }
    }

    public override void Forget()
    {
        // Stopping the timer is enough, as the message is sent only when it runs out.
        if (OperatingSystem.IsLinux())
            Run("systemctl", ["--user", "stop", $"{Unit}-*.timer"]);
        else if (OperatingSystem.IsWindows())
            Run("powershell.exe", ["-NoProfile", "-NonInteractive", "-Command", WindowsScript], [("REMINDER_FORGET", "1")]);
    }

    /// <summary>
    /// These names must match the ones that MacScript and WindowsScript read.
    /// </summary>
    static (string, string)[] Words(Reminder reminder) => [("REMINDER_TITLE", reminder.Title), ("REMINDER_TEXT", reminder.Text)];

    static void Run(string program, string[] arguments, params (string Name, string Value)[] environment)
    {
        // Without the shell, variables can be set for the child alone and its output kept off the
        // game's console.
        var start = new ProcessStartInfo(program, arguments) { UseShellExecute = false, CreateNoWindow = true, RedirectStandardError = true, RedirectStandardOutput = true };
        foreach (var (name, value) in environment)
            start.Environment[name] = value;
        try
        {
            // Dispose lets go of the handle; the program runs on.
            Process.Start(start)?.Dispose();
        }
        catch (Win32Exception)
        {
            // This system has no such program.
        }
    }
}
