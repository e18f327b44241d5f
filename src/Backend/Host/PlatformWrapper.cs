namespace KelvoDeskSDK.Platform;

/// <summary>What a platform can bring along: help pages of its own, and who sent the player to its store.</summary>
public abstract class KelvoDeskPlugin
{
    /// <param name="credentials">the value of the header "Authorization"</param>
    public abstract void Initialize(string host, int port, string credentials);

    public abstract void ShowHelpCenter();
    public abstract void ShowArticle(string articleId);

    public virtual string InstallReferrer => "";
}

/// <summary>The way to the platform's plug-in. Computers have none; the client does without.</summary>
public static class PlatformWrapper
{
    static KelvoDeskPlugin? kelvodeskObj;

    /// <summary>Makes the platform's plug-in, where there is one.</summary>
    public static Func<KelvoDeskPlugin?> Plugin { get; set; } = static () => null;

    public static void Initialize() => kelvodeskObj = Plugin();

    public static void KelvoDeskInitialize(string host, int port, string credentials) => kelvodeskObj?.Initialize(host, port, credentials);
    public static void ShowHelpCenter() => kelvodeskObj?.ShowHelpCenter();
    public static void ShowArticle(string articleId) => kelvodeskObj?.ShowArticle(articleId);

    public static string GetVersion() => Device.Version;
    public static string GetBuildNumber() => Device.BuildNumber;
    public static string GetTwoLettersLocaleCode() => Device.Language;
    public static string GetTwoLettersCountryCode() => Device.Country;
    public static string GetInstallReferrer() => Plugin()?.InstallReferrer ?? "";
}
