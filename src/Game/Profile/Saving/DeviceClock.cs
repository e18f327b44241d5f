namespace Lirra.Game;

/// <summary>The device's own time, which the player may change, the time since its start, which nobody can, and which device it is.</summary>
static class DeviceClock
{
    /// <summary>Set by tests, like the two below.</summary>
    internal static Func<DateTimeOffset>? Source;
    internal static Func<TimeSpan>? Uptime;
    internal static string? Device;

    /// <summary>The moment, and what the clock on the wall shows where the player is now.</summary>
    public static DateTimeOffset Now => Source?.Invoke() ?? DateTimeOffset.Now;

    /// <returns>false when the device doesn't tell</returns>
    public static bool GetSystemUptime(out TimeSpan uptime)
    {
        if (Uptime == null)
            return MobileInfo.GetSystemUptime(out uptime);
        uptime = Uptime();
        return uptime > TimeSpan.Zero;
    }

    public static string DeviceId => Device ??= Runtime.Device.Id;
}
