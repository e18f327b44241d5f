using System.Globalization;

namespace Lirra.Game;

/// <summary>
/// The page that covers the screen while something loads, and until the player has accepted the terms of use. It loads nothing
/// itself: whoever does shows it and tells the progress.
/// </summary>
public sealed class GameLoader : Component
{
    public enum LoaderType { Clear = 0, Location = 1, Match3 = 2, TermsOfUse = 3 }

    /// <summary>Seconds for which the page waits, when it is to go, until what lies behind it has been drawn.</summary>
    const float Patience = 3;

    /// <summary>Seconds in which the empty page lets through what lies behind it.</summary>
    const float LightenTime = .2f;

    static GameLoader? current;
    static LoaderType s_loaderType = LoaderType.Location;

    /// <summary>Whose chapter is shown; null for the current location.</summary>
    static LocationsAssistant.LocationItem? s_locationInfo;

    public GameObject? clouds, logo, loader, matchHints, termsOfUse, supportId, chapterInfo;
    public Label? supportIdText, chapterNameText, chapterNumberText;

    /// <summary>Where the chapter stands before a level, and otherwise.</summary>
    public GameObject? chapterInfoM3, chapterInfoLoc;

    /// <summary>{0} is the number.</summary>
    public LocalizedString chapterNumberLocalization;

    public Slider? slider;

    /// <summary>The bar never shows less.</summary>
    public float minValue;

    /// <summary>As dark as the window of a won level makes the map.</summary>
    public Graphic? shade;

    public LocalizedString[] hints = [];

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
            UIAssistant.main.ShowPage(PageType.Loading, immediate: Location.main == null);       // at the start the window's cover looks the same
        if (layout == LoaderType.TermsOfUse)
            main?.Get<ClipPlayer>()?.Play("LoadingWelcome");
    }

    /// <param name="progress">0 to 1</param>
    public static void UpdateProgress(float progress)
    {
        if (main?.slider is { } bar)
            bar.Value = MathF.Max(progress, main.minValue);
    }

    public static void SetLocationInfo(LocationsAssistant.LocationItem? entry) => s_locationInfo = entry;

    Image? cover;

    protected override void OnCreate()
    {
        Screen.Curtain = cover = Get<Image>();
        if (Get<CPanel>() is { } panel)
            panel.OnBeginHide += () => StartRoutine(HoldUntilReady(panel));
    }

    protected override void OnEnable()
    {
        current = this;
        Refresh();
    }

    /// <summary>Pictures that are seen for the first time take a moment: the player is not to see them pop up one by one.</summary>
    static IEnumerator HoldUntilReady(CPanel panel)
    {
        panel.currentAnimationSpeed = 0;
        yield return WaitForPictures();
        Window.Tidy(isBrief: true);
        if (!Screen.IsComplete)
            yield return null;                  // the clip is not to count the time that took
        panel.currentAnimationSpeed = 1;
    }

    /// <summary>Until all that is to be seen has been drawn, but not for long.</summary>
    public static IEnumerator WaitForPictures()
    {
        yield return null;
        for (var waited = 0f; !Screen.IsComplete && waited < Patience; waited += Clock.UnscaledDelta)
            yield return null;
    }

    /// <summary>The page stays and keeps the player from touching anything, but nobody looks at an empty screen.</summary>
    /// <param name="isDimmed">a window comes next that dims what lies behind it</param>
    public void LetThrough(bool isDimmed) => StartRoutine(Lighten(isDimmed));

    IEnumerator Lighten(bool isDimmed)
    {
        shade?.Object.IsActive = isDimmed;
        shade?.Alpha = 0;
        yield return WaitForPictures();
        for (var left = 1f; left > 0; left -= Clock.Delta / LightenTime)
        {
            cover?.Color = cover.Color.WithAlpha(left);
            shade?.Alpha = 1 - left;
            yield return null;
        }
        cover?.Color = cover.Color.WithAlpha(0);
        shade?.Alpha = 1;
    }

    protected override void OnDisable() => s_locationInfo = null;

    void Refresh()
    {
        var layout = s_loaderType;
        cover?.Color = cover.Color.WithAlpha(1);
        Show(shade?.Object, false);
        Show(clouds, layout != LoaderType.Clear);
        Show(logo, layout is LoaderType.Location or LoaderType.TermsOfUse);
        Show(loader, layout == LoaderType.Location);
        Show(matchHints, layout == LoaderType.Match3);
        Show(termsOfUse, layout == LoaderType.TermsOfUse);
        Show(supportId, false);
        Show(chapterInfo, false);
        if (layout is LoaderType.Location or LoaderType.Match3)
            RefreshChapterInfo();
        if (layout == LoaderType.Location)
        {
            RefreshSupportId();
            StartJumpingChips();
            PickHint();
        }
        if (slider != null)
            slider.Value = minValue;
    }

    static void Show(GameObject? area, bool visible)
    {
        if (area != null)
            area.IsActive = visible;
    }

    public void RefreshChapterInfo() => StartRoutine(ShowChapter());

    IEnumerator ShowChapter()
    {
        // While a location loads no other is current; its entry has been set before.
        LocationsAssistant.LocationItem? location;
        while ((location = s_locationInfo ??= LocationsAssistant.main?.GetCurrentLocationInfo()) == null)
            yield return null;
        if (chapterInfo == null || s_loaderType is not (LoaderType.Location or LoaderType.Match3))
            yield break;
        chapterInfo.IsActive = true;
        PlaceChapter();
        var number = LocationsAssistant.main!.locations.IndexOf(location) + 1;
        chapterNumberText?.Text = chapterNumberLocalization.Format(number.ToString(CultureInfo.InvariantCulture));
        chapterNameText?.Text = LocalizationAssistant.main[location.displayName];
    }

    void PlaceChapter()
    {
        if ((s_loaderType == LoaderType.Match3 ? chapterInfoM3 : chapterInfoLoc) is { } place)
            chapterInfo!.Position = place.Position;
    }

    // The place moves when the screen is turned.
    protected override void LateStep()
    {
        if (chapterInfo is { IsActive: true })
            PlaceChapter();
    }

    void RefreshSupportId()
    {
        Show(supportId, KelvoDesk.IsLoggedIn);
        if (KelvoDesk.IsLoggedIn)
            supportIdText?.Text = KelvoDesk.SupportId;
    }

    /// <summary>The pieces jump out of step.</summary>
    void StartJumpingChips()
    {
        foreach (var chip in loader?.GetAllBelow<ClipPlayer>() ?? [])
        {
            chip.Play("JumpingChip");
            chip.SetTime("JumpingChip", Dice.Range(0, chip.Length("JumpingChip")));
        }
    }

    void PickHint() => loader?.GetBelow<Label>()?.Text = hints.Length > 0 ? hints.GetRandom().GetLocalizedString() : "";

    public void OnButtonTermsOfUse() => ServiceAssistant.main.ShowTermsOfUse();

    public void OnButtonAccept() => IsTermsOfUseAccepted = true;
}
