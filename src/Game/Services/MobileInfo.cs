namespace Lirra.Game;

/// <summary>What the game asks of the device it runs on.</summary>
public static class MobileInfo
{
    /// <summary>What computers tell stands still while they sleep, so it is no measure of time passed.</summary>
    /// <returns>false when the device doesn't tell</returns>
    public static bool GetSystemUptime(out TimeSpan uptime)
    {
        uptime = default;
        return false;
    }

    public static string GetVersion() => Device.Version;
    public static string GetBuildNumber() => Device.BuildNumber;

    /// <summary>"en"</summary>
    public static string GetTwoLettersLocaleCode() => Device.Language;

    public static string GetTwoLettersCountryCode() => Device.Country;

    public static string GetClipboard() => Clipboard.Text;
    public static void SetClipboard(string text) => Clipboard.Text = text;

    /// <summary>Who sent the player to the store; empty where there is none.</summary>
    public static string GetInstallReferrer() => KelvoDeskSDK.Platform.PlatformWrapper.GetInstallReferrer();

    /// <summary>Whether the device lets the screen turn.</summary>
    public static bool IsOrientationEnabled() => true;
}
