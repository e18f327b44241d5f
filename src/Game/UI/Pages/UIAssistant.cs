namespace Lirra.Game;

/// <summary>
/// Shows and hides everything outside the board. A page is a set of panels: showing it makes exactly these visible, save for
/// those that it leaves alone, and the history of pages tells which is current and where "back" leads.
/// </summary>
public sealed partial class UIAssistant : AssistantSingleton<UIAssistant>
{
    const int HistoryLimit = 100;

    public static event Action onScreenResize = static () => { };
    public static event Action<PageType> onShowPage = static _ => { };

    /// <summary>Below these objects lie all panels.</summary>
    public List<GameObject> UImodules = [];

    public List<Page> pages = [];

    /// <summary>A page asked for while a panel moves is shown afterwards; else the request is dropped.</summary>
    public bool waitAnimations;

    Vector2 screenSize;
    readonly List<PageType> _waitingPages = [];
    readonly List<PageType> _history = [];
    List<CPanel>? _panels;

    /// <summary>Where the last way back leads.</summary>
    PageType _returning;

    /// <summary>While false no page is shown. (The component itself stays enabled.)</summary>
    public new bool Enabled { get; set; } = true;

    static Vector2 ScreenNow => new(Screen.Width, Screen.Height);

    protected override void OnCreate() => screenSize = ScreenNow;

    protected override void OnEnable()
    {
        if (GetDefaultPage() is { } page)
            ShowPage(page, immediate: true);
    }

    protected override void Step()
    {
        if (screenSize == ScreenNow)
            return;
        screenSize = ScreenNow;
        LayOutAnew();
        onScreenResize();
    }

    /// <summary>Whoever hears of the new size may measure: everything has its new place already.</summary>
    void LayOutAnew()
    {
        foreach (var root in UImodules)
            foreach (var element in root.GetAllBelow<ScreenOrientationUI>())
                element.ForceRefresh();
        Canvas.UpdateAll();
    }

    // Asking

    /// <summary>All panels, in the order of their names.</summary>
    public IReadOnlyList<CPanel> Panels => _panels is { Count: > 0 } ? _panels : _panels = FindPanels();

    List<CPanel> FindPanels()
    {
        var found = new List<CPanel>();
        foreach (var root in UImodules)
            root.GetAllBelow(found, inactive: true);
        return [.. found.OrderBy(panel => panel.Object.Name, StringComparer.Ordinal)];
    }

    /// <summary>The page in front, None before the first.</summary>
    public PageType GetCurrentPage() => _history.Count > 0 ? _history[^1] : PageType.None;

    /// <summary>Where "back" leads, None from the first page.</summary>
    public PageType GetPreviousPage() => _history.Count > 1 ? _history[^2] : PageType.None;

    public bool IsPageActive(PageType pageType) => _history.Count > 0 && _history[^1] == pageType;

    /// <summary>Whether the page's own panel can be seen, current or not.</summary>
    public bool IsPageVisible(PageType pageType)
        => Find(pageType)?.panels.Exists(panel => panel.Exists() && panel.Object.Name == pageType.ToString() && panel.IsVisible()) == true;

    /// <summary>Whether the page was asked for while panels move, and comes after them.</summary>
    public bool IsPageWaiting(PageType pageType) => _waitingPages.Contains(pageType);

    public bool IsAnyPageWaiting => _waitingPages.Count > 0;

    /// <summary>Whether the player still has to do with the page: it is there, is about to come, or comes back when what lies over it goes.</summary>
    public bool IsPageOpen(PageType pageType)
    {
        if (IsPageWaiting(pageType) || IsPageVisible(pageType))
            return true;
        for (var i = _history.Count - 1; i >= 0; i--)
            if (_history[i] == pageType)
                return true;
            else if (Find(_history[i])?.place == PanelPlace.Screen)
                return false;
        return false;
    }

    /// <summary>Whether the current page can be left by a tap beside it.</summary>
    public bool IsAnswerNeeded => Find(GetCurrentPage()) is { must_be_answered: true };

    /// <summary>The same for any of several, without asking the page table.</summary>
    public bool IsPanelVisible(params PageType[] pageTypes)
    {
        foreach (var type in pageTypes)
            if (GetPanel(type)?.IsVisible() == true)
                return true;
        return false;
    }

    public CPanel? GetPanel(PageType pageType) => GetPanel(pageType.ToString());

    CPanel? GetPanel(string name)
    {
        foreach (var panel in Panels)
            if (panel.Exists() && panel.Object.Name == name)
                return panel;
        return null;
    }

    /// <summary>The component of a page's panels themselves, not of what lies below them.</summary>
    public T? GetPageComponent<T>(PageType pageType) where T : class
    {
        foreach (var panel in Find(pageType)?.panels ?? [])
            if (panel.Exists() && panel.Get<T>() is { } found)
                return found;
        return null;
    }

    public Page? GetDefaultPage() => pages.Find(page => page.default_page);

    public string HistoryToString() => string.Join(", ", _history);

    Page? Find(PageType pageType) => pages.Find(page => page.type == pageType);

    // Showing

    public void ShowPage(PageType pageType, bool immediate = false)
    {
        if (Find(pageType) is { } page)
            ShowPage(page, immediate);
    }

    /// <param name="immediate">panels jump to their end state, and nothing is waited for</param>
    public void ShowPage(Page page, bool immediate)
    {
        if (!CanShow(page, immediate))
            return;
        if (MustWait(page, immediate))
        {
            StartRoutine(WaitAnimationRoutine(page, immediate));
            return;
        }
        var isNew = !IsPageActive(page.type);
        if (isNew && !page.ignore_history)
            Remember(page);
        SwitchPanels(page, immediate);
        if (isNew && page.soundtrack != "-" && AudioAssistant.main.Exists() && page.soundtrack != AudioAssistant.main.currentTrack)
            AudioAssistant.main.PlayMusic(page.soundtrack);
        onShowPage(page.type);
        if (isNew && MechanicsAssistant.main.Exists())
            MechanicsAssistant.main.tutorial.SendEvent(TutorialEvents.WindowAppeared, page.type.ToString());
    }

    static bool MustWait(Page page, bool immediate) => CPanel.uiAnimation > 0 && !immediate && !page.ignore_history;

    bool CanShow(Page page, bool immediate) => Enabled && (waitAnimations || !MustWait(page, immediate));

    /// <summary>Comes before the panels switch: groups of moving elements ask which page it is that takes over.</summary>
    void Remember(Page page)
    {
        // What was there before something loaded is gone, and nobody goes back to the loading itself.
        if (page.place == PanelPlace.Screen)
            _history.RemoveRange(0, _history.LastIndexOf(PageType.Loading) + 1);
        _history.Add(page.type);
        if (_history.Count > HistoryLimit)
            _history.RemoveAt(0);
        if (MechanicsAssistant.main.Exists())
            MechanicsAssistant.main.analytics.SetCustomCrashValue("UI", HistoryToString());
    }

    void SwitchPanels(Page page, bool immediate)
    {
        HearOne(page);
        foreach (var panel in Panels)
            if (!panel.Exists())
                continue;
            else if (page.panels.Contains(panel))
                panel.SetVisible(true, immediate);
            else if (!page.ignoring_panels.Contains(panel))
                panel.SetVisible(false, immediate);
    }

    /// <summary>The window that goes and the one that comes would sound at once: only the second does.</summary>
    void HearOne(Page page)
    {
        if (!AudioAssistant.main.Exists() || !page.panels.Exists(static panel => panel.Exists() && panel.sfxShow != "" && !panel.IsVisible()))
            return;
        foreach (var panel in Panels)
            if (panel.Exists() && panel is { sfxHide: not "", IsHiding: false } && panel.IsVisible()
                && !page.panels.Contains(panel) && !page.ignoring_panels.Contains(panel))
                AudioAssistant.main.Skip(panel.sfxHide);
    }

    IEnumerator WaitAnimationRoutine(Page page, bool immediate)
    {
        if (_waitingPages.Contains(page.type))
            yield break;
        _waitingPages.Add(page.type);
        while (CPanel.uiAnimation > 0)
            yield return null;
        if (!_waitingPages.Remove(page.type))
            yield break;
        if (_returning == page.type)
            _returning = PageType.None;                         // whoever asks for it again may be called off
        ShowPage(page, immediate);
    }

    // Leaving

    /// <summary>Hides a page's panels and takes it out of the history. What lies below is not shown again.</summary>
    public void HidePage(PageType pageType, bool immediate = false)
    {
        if (_waitingPages.Remove(pageType) || Find(pageType) is not { } page)
            return;
        if (_history.LastIndexOf(pageType) is var at and >= 0)
            _history.RemoveAt(at);
        foreach (var panel in page.panels)
            panel.OrNone()?.SetVisible(false, immediate);
    }

    public void HideAll()
    {
        foreach (var panel in Panels)
            panel.OrNone()?.SetVisible(false, immediate: false);
    }

    public bool HasPreviousPage => _history.Count > 1;

    /// <summary>Goes back by some pages; pages that still wait for their turn are the first to go.</summary>
    public void ShowPreviousPage(int depth = 1)
    {
        if (IsPageWaiting(_returning))                          // a second tap would only call off what the first has asked for
            return;
        for (; depth >= 1 && _waitingPages.Count > 0; depth--)
            _waitingPages.RemoveAt(0);
        if (depth >= 1)
            GoBack(depth);
    }

    /// <summary>Closes this page and no other, also when one lies over it or waits to come.</summary>
    public void Leave(PageType pageType)
    {
        if (IsPageActive(pageType))
            GoBack(1);
        else
            HidePage(pageType);
    }

    void GoBack(int depth)
    {
        if (_history.Count < depth + 1)
            return;
        if (Find(_history[^(depth + 1)]) is not { } target || !CanShow(target, immediate: false))
            return;     // else the history would tell of another page than the screen
        _history.RemoveRange(_history.Count - depth - 1, depth + 1);
        ShowPage(target, immediate: false);
        _returning = IsPageWaiting(target.type) ? target.type : PageType.None;
    }

    public void SetPanelVisible(string panel_name, bool visible, bool immediate) => GetPanel(panel_name)?.SetVisible(visible, immediate);

    public void CleanHistory() => _history.Clear();
}
