namespace Lirra.Game;

public sealed partial class ServiceAssistant
{
    /// <summary>Start of the game's page in the stores' programs, and on the web. The game's id follows.</summary>
    public string iosStoreApp = "", iosStorePage = "", androidStorePage = "";

    /// <summary>The game's name in the Android store.</summary>
    public string androidPackage = "";

    public string privacyPolicyPage = "";

    /// <summary>The game's page in its platform's store, empty where there is none.</summary>
    /// <param name="platform">as <see cref="Device.Platform"/> names it</param>
    /// <param name="native">opens the store's own program</param>
    public static string GetAppLink(string platform, bool native) => platform switch
    {
        "ios" => (native ? main.iosStoreApp : main.iosStorePage) + ProjectParameters.main.ios_AppID,
        "android" => (native ? "market://details?id=" : main.androidStorePage) + main.androidPackage,
        _ => "",
    };

    /// <summary>Leads from here to where the game is updated and rated. Without one there are no buttons for it.</summary>
    public static string AppLink => GetAppLink(Device.Platform, native: true);

    /// <summary>Leaves the game.</summary>
    public void Quit() => Window.Close();

    public void ShowTermsOfUse() => Device.OpenLink(privacyPolicyPage);
}
