namespace Lirra.Game;

/// <summary>The page that covers the screen while something loads, and until the player has accepted the terms of use.</summary>
public sealed partial class GameLoader : Component
{
    public enum LoaderType { Clear = 0, Location = 1, Match3 = 2, TermsOfUse = 3 }

    static GameLoader? current;
    static LoaderType s_loaderType = LoaderType.Location;

    /// <summary>Whose chapter is shown; null for the current location.</summary>
    static LocationsAssistant.LocationItem? s_locationInfo;

    /// <summary>Null until the page has been shown.</summary>
    public static GameLoader? main => current.OrNone();

    public static bool IsTermsOfUseAccepted
    {
        get => Preferences.GetInt("TermsOfUse") != 0;
        set
        {
            Preferences.SetInt("TermsOfUse", value ? 1 : 0);
            Preferences.Save();
        }
    }

    /// <summary>Shows the page, or changes it when it is on top already.</summary>
    public static void ShowLoader(LoaderType layout)
    {
        s_loaderType = layout;
        if (UIAssistant.main.IsPageActive(PageType.Loading))
            main?.Refresh();
        else
            UIAssistant.main.ShowPage(PageType.Loading);
    }

    protected override void OnEnable()
    {
        current = this;
        Refresh();
    }

    protected override void OnDisable() => s_locationInfo = null;

    /// <param name="progress">0 to 1</param>
    public static void UpdateProgress(float progress) { }

    public static void SetLocationInfo(LocationsAssistant.LocationItem? entry) => s_locationInfo = entry;

    void Refresh() { }
}
