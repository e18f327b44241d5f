using System.Security.Cryptography;
using System.Text;

namespace Lirra.Game;

/// <summary>The device's own time, which the player may change, the time since its start, which nobody can, and which device it is.</summary>
static class DeviceClock
{
    const string Key = "DeviceId";

    /// <summary>Set by tests, like the two below.</summary>
    internal static Func<DateTime>? Source;
    internal static Func<TimeSpan>? Uptime;
    internal static string? Device;

    public static DateTime Now => Source?.Invoke() ?? DateTime.Now;

    /// <returns>false when the device doesn't tell</returns>
    public static bool GetSystemUptime(out TimeSpan uptime)
    {
        if (Uptime == null)
            return MobileInfo.GetSystemUptime(out uptime);
        uptime = Uptime();
        return uptime > TimeSpan.Zero;
    }

    /// <summary>Chosen at the first start. The machine's name is mixed in, since players copy their files to new machines.</summary>
    public static string DeviceId => Device ??= Identify();

    static string Identify()
    {
        if (!Preferences.Has(Key))
        {
            Preferences.SetText(Key, Guid.NewGuid().ToString());
            Preferences.Save();
        }
        return Convert.ToHexStringLower(SHA256.HashData(Encoding.UTF8.GetBytes(Preferences.GetText(Key) + Environment.MachineName)))[..32];
    }
}
