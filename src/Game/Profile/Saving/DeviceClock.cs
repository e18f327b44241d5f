namespace Lirra.Game;

/// <summary>The device's own time, which the player may change, the time since its start, which nobody can, and which device it is.</summary>
static class DeviceClock
{
    /// <summary>Set by tests, like the two below.</summary>
    internal static Func<DateTime>? Source;
    internal static Func<TimeSpan>? Uptime;
    internal static string? Device;

    public static DateTime Now => Source?.Invoke() ?? DateTime.UtcNow + Zone;

    /// <summary>That of the first start. Neither summer time nor a journey is time that has passed.</summary>
    static TimeSpan Zone
    {
        get
        {
            const string key = "Zone";
            if (!Preferences.Has(key))
                Preferences.SetInt(key, (int)DateTimeOffset.Now.Offset.TotalMinutes);
            return TimeSpan.FromMinutes(Preferences.GetInt(key));
        }
    }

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
