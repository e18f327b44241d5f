namespace Lirra.Game;

/// <summary>The device's own time, which the player may change, and the time since its start, which nobody can.</summary>
static class DeviceClock
{
    /// <summary>Tests set their own.</summary>
    internal static Func<DateTime>? Source;
    internal static Func<TimeSpan>? Uptime;
    internal static string DeviceId = "";

    public static DateTime Now => Source?.Invoke() ?? DateTime.Now;

    /// <returns>false when the device doesn't tell</returns>
    public static bool GetUptime(out TimeSpan uptime)
    {
        uptime = Uptime?.Invoke() ?? TimeSpan.FromMilliseconds(Environment.TickCount64);
        return uptime > TimeSpan.Zero;
    }
}
