namespace KelvoDeskSDK;

/// <summary>What the server is told of the device and the program.</summary>
public sealed class KelvoPlatformInfo
{
    public string BundleId { get; init; } = "";

    /// <summary>Not installed from a store.</summary>
    public bool IsDevelopment { get; init; }

    public PlatformType Platform { get; init; }
    public string DeviceId { get; init; } = "";
    public string DeviceModel { get; init; } = "";
    public string DeviceName { get; init; } = "";

    /// <summary>Two letters: "en".</summary>
    public string Locale { get; init; } = "";

    /// <summary>Two letters: "GB".</summary>
    public string Country { get; init; } = "";

    public string AppVersion { get; init; } = "";
    public string SystemVersion { get; init; } = "";

    /// <summary>For advertising. Computers have none.</summary>
    public string Idfa { get; set; } = "";

    /// <summary>Who sent the player to the store.</summary>
    public string Referrer { get; init; } = "";

    public string LocalCachePath { get; init; } = "";
}
