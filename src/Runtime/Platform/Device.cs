using System.Globalization;
using System.Reflection;
using System.Runtime.InteropServices;
using System.Security.Cryptography;
using System.Text;
using SDL;

namespace Lirra.Runtime;

public enum Network
{
    None,

    /// <summary>Cable or wireless: big files may come over it.</summary>
    Local,

    /// <summary>Paid for by its use.</summary>
    Carrier,
}

/// <summary>Facts about the machine and the program.</summary>
public static class Device
{
    static Assembly? Program => Assembly.GetEntryAssembly();

    /// <summary>
    /// Another one for each device and user, chosen at the first start. The machine's name is mixed in, since players copy their
    /// files to new machines.
    /// </summary>
    public static string Id
    {
        get
        {
            if (!Preferences.Has(IdKey))
            {
                Preferences.SetText(IdKey, Guid.NewGuid().ToString());
                Preferences.Save();
            }
            return Convert.ToHexStringLower(SHA256.HashData(Encoding.UTF8.GetBytes(Preferences.GetText(IdKey) + Environment.MachineName)))[..32];
        }
    }

    const string IdKey = "DeviceId";

    /// <summary>The program's version, "1.4".</summary>
    public static string Version { get; set; } = Program?.GetName().Version is { } version ? version.ToString(Math.Clamp(version.Build > 0 ? 3 : 2, 2, 3)) : "1.0";

    public static string BuildNumber => (Program?.GetName().Version?.Revision ?? 0).ToString(CultureInfo.InvariantCulture);

    /// <summary>"windows", "macos", "linux", "android", "ios" or nothing.</summary>
    public static string Platform { get; internal set; } =
        OperatingSystem.IsAndroid() ? "android" : OperatingSystem.IsIOS() ? "ios"
        : OperatingSystem.IsWindows() ? "windows" : OperatingSystem.IsMacOS() ? "macos" : OperatingSystem.IsLinux() ? "linux" : "";

    public static string System => RuntimeInformation.OSDescription;

    /// <summary>What kind of machine it is, "computer (x64)".</summary>
    public static string Model => $"computer ({RuntimeInformation.OSArchitecture.ToString().ToLowerInvariant()})";

    /// <summary>"Unknown", "Charging", "Discharging", "NotCharging" or "Full", and percent; -1 when there is no battery.</summary>
    public static unsafe (string Status, int Percent) Battery
    {
        get
        {
            int seconds = 0, percent = -1;
            var status = SDL3.SDL_GetPowerInfo(&seconds, &percent) switch
            {
                SDL_PowerState.SDL_POWERSTATE_ON_BATTERY => "Discharging",
                SDL_PowerState.SDL_POWERSTATE_NO_BATTERY => "NotCharging",
                SDL_PowerState.SDL_POWERSTATE_CHARGING => "Charging",
                SDL_PowerState.SDL_POWERSTATE_CHARGED => "Full",
                _ => "Unknown",
            };
            return (status, percent);
        }
    }

    /// <summary>The language and country that the player set up, as two letters: "en", "GB".</summary>
    public static string Language => Locale[..2];

    public static string Country => Locale is [_, _, '_' or '-', var a, var b, ..] ? $"{a}{b}" : "";

    static string Locale { get; } = FindLocale();

    /// <summary>The network through which the device reaches others now.</summary>
    public static Network Network => NetworkOverride ?? (global::System.Net.NetworkInformation.NetworkInterface.GetIsNetworkAvailable() ? Network.Local : Network.None);

    /// <summary>For tests, and to try the game without one.</summary>
    public static Network? NetworkOverride { get; set; }

    static unsafe string FindLocale()
    {
        foreach (var name in new[] { "LC_ALL", "LC_MESSAGES", "LANG" })
            if (Environment.GetEnvironmentVariable(name) is { Length: >= 2 } value && char.IsAsciiLetterLower(value[0]) && char.IsAsciiLetterLower(value[1]))
                return value;
        // Windows and macOS say it elsewhere; .NET doesn't tell, since it runs without cultures.
        using var preferred = SDL3.SDL_GetPreferredLocales();
        return preferred is { Count: > 0 } && Text(preferred[0].language) is { Length: 2 } language ? $"{language}-{Text(preferred[0].country)}" : "en";

        static string? Text(byte* text) => Marshal.PtrToStringUTF8((nint)text);
    }

    /// <summary>Without this one .NET ends the program on the spot, and says so only in a terminal.</summary>
    /// <exception cref="DllNotFoundException">tells what to install</exception>
    public static void CheckLibraries()
    {
        if (OperatingSystem.IsLinux() && !new[] { "libssl.so.3", "libssl.so.1.1", "libssl.so" }.Any(static name => NativeLibrary.TryLoad(name, out _)))
            throw new DllNotFoundException("The library OpenSSL is missing. Install it, on Debian and Ubuntu with: apt install openssl");
    }

    /// <summary>The screen dims and locks as the player set the device up to.</summary>
    public static void FollowSleepSetting() => SDL3.SDL_EnableScreenSaver();

    /// <summary>The screen stays bright although nobody touches it.</summary>
    public static void StayAwake() => SDL3.SDL_DisableScreenSaver();

    /// <summary>Whether the screen turns with the device; else it stays as it is. Windows on a desk don't mind.</summary>
    public static void AllowRotation(bool allowed)
        => SDL3.SDL_SetHint("SDL_ORIENTATIONS", allowed ? "Portrait PortraitUpsideDown LandscapeLeft LandscapeRight" : "");

    /// <summary>How <see cref="OpenLink"/> shows a page; tests put their own in its place.</summary>
    public static Func<string, bool> LinkOpener { get; set; } = address => SDL3.SDL_OpenURL(address);

    /// <summary>Shows a web page in the player's browser, or else leaves its address in the log.</summary>
    /// <returns>false when there is no way to show it, or the address is not one of the web</returns>
    public static bool OpenLink(string address)
    {
        if (Uri.TryCreate(address, UriKind.Absolute, out var uri) && uri.Scheme is "https" or "http" or "mailto" && LinkOpener(address))
            return true;
        Log.Warning($"No program here opens {address}");
        return false;
    }
}
