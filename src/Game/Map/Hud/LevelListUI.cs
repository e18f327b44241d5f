namespace Lirra.Game;

/// <summary>
/// What lies over the map: lives, settings, the button to play or to find the heroine, and the bars into which features put
/// their widgets.
/// </summary>
public sealed class LevelListUI : Component
{
    public enum SidebarSide
    {
        Left = 0,
        Right = 1,
        BottomRight = 2,
    }

    static LevelListUI? current;

    /// <summary>Null while there is no map.</summary>
    public static LevelListUI? main => current.OrNone();

    /// <summary>Every child of a bar is a widget.</summary>
    public GameObject sideBarLeft = null!, sideBarRight = null!, sidebarBottomRight = null!;

    public GameObject? freeLotIconHolder;

    /// <summary>One of the two is shown: the second while the heroine is out of sight.</summary>
    public DynamicElementUI playButton = null!, searchButton = null!;

    /// <summary>The corner in which the heroine celebrates where a map ends.</summary>
    public FadeGroup way = null!, news = null!;

    readonly Dictionary<string, SidebarElement> _sideBarLeftItems = [], _sideBarRightItems = [], _sideBarBottomRightItems = [];
    bool _isTouchesEnabled = true, _isSearchVisible;

    protected override void OnCreate()
    {
        current = this;
        PlayerVisibility.OnVisiblityChanged += OnVisiblityChanged;
        UIAssistant.onShowPage += ManagePlaySearchButtons;
        searchButton.SetMode(DynamicElementUI.Mode.Offset, immediate: true, delay: 0);
    }

    protected override void OnDestroy()
    {
        PlayerVisibility.OnVisiblityChanged -= OnVisiblityChanged;
        UIAssistant.onShowPage -= ManagePlaySearchButtons;
    }

    protected override void OnEnable()
    {
        UpdateSidebarLeft();
        NamePlayButton();
        EventsAssistant.main.Event.InventoryChanged.Add(OnInventoryChanged);
    }

    protected override void OnDisable() => EventsAssistant.main?.Event.InventoryChanged.Remove(OnInventoryChanged);

    /// <summary>Whether the buttons over the map react.</summary>
    public bool TouchesEnabled
    {
        get => _isTouchesEnabled;
        set
        {
            if (_isTouchesEnabled == value)
                return;
            _isTouchesEnabled = value;
            foreach (var control in Object.GetAllBelow<Selectable>())
                control.Lock(!value);
        }
    }

    /// <summary>Empties the corner at the bottom right at once, or fills it again.</summary>
    public void ShowCorner(bool shown)
    {
        foreach (var group in new[] { way, news })
        {
            CC.Action.StopAllActions(group.Object);
            if (shown)
                CC.Action.Run(group.Object, new CC.UIFadeIn(.3f));
            else
                group.Alpha = 0;
        }
    }

    // Widgets

    (GameObject Bar, Dictionary<string, SidebarElement> Items) Side(SidebarSide side) => side switch
    {
        SidebarSide.Left => (sideBarLeft, _sideBarLeftItems),
        SidebarSide.Right => (sideBarRight, _sideBarRightItems),
        _ => (sidebarBottomRight, _sideBarBottomRightItems),
    };

    /// <summary>Places the widget by its priority. An id that is there already keeps its widget; the given one stays the caller's.</summary>
    public void AddSidebarItem(SidebarSide side, string id, SidebarElement sidebarElement)
    {
        var (bar, items) = Side(side);
        if (!items.TryAdd(id, sidebarElement))
            return;
        var place = bar.Children.ToList().FindIndex(child => child.Get<SidebarElement>() is { } other && other.priority < sidebarElement.priority);
        sidebarElement.Object.SetParent(bar, keepWorld: false);
        if (place >= 0)
            sidebarElement.Object.SiblingIndex = place;
    }

    public void RemoveSidebarItem(SidebarSide side, string id)
    {
        if (Side(side).Items.Remove(id, out var widget))
            widget.OrNone()?.Object.Destroy();
    }

    public void AddSidebarLeftItem(string id, SidebarElement sidebarElement) => AddSidebarItem(SidebarSide.Left, id, sidebarElement);
    public void AddSidebarRightItem(string id, SidebarElement sidebarElement) => AddSidebarItem(SidebarSide.Right, id, sidebarElement);
    public void RemoveSidebarLeftItem(string id) => RemoveSidebarItem(SidebarSide.Left, id);
    public void RemoveSidebarRightItem(string id) => RemoveSidebarItem(SidebarSide.Right, id);
    public bool HasSidebarLeftItem(string id) => _sideBarLeftItems.ContainsKey(id);
    public bool HasSidebarRightItem(string id) => _sideBarRightItems.ContainsKey(id);
    public T? GetSidebarLeftItem<T>(string id) where T : class => _sideBarLeftItems.GetValueOrDefault(id)?.Get<T>();
    public T? GetSidebarRightItem<T>(string id) where T : class => _sideBarRightItems.GetValueOrDefault(id)?.Get<T>();

    /// <summary>The widgets of items whose time runs.</summary>
    void UpdateSidebarLeft()
    {
        var profile = ProfileAssistant.main.local_profile;
        foreach (var item in Content.GetPrefabList<InventoryObject>())
            if (item is not { sidebarPrefab: not null, unlimited: true } || profile.CurrentLevel < item.sidebarLevelNumber)
                continue;
            else if (profile[item.itemId] <= 0)
                RemoveSidebarLeftItem(item.itemId);
            else if (!HasSidebarLeftItem(item.itemId))
                AddWidget(item);
    }

    void OnInventoryChanged(string itemName, long count)
    {
        if (count <= 0)
            RemoveSidebarLeftItem(itemName);
        else if (!HasSidebarLeftItem(itemName) && InventoryObject.Find(itemName) is { sidebarPrefab: not null } item)
            AddWidget(item);
    }

    void AddWidget(InventoryObject item) => AddSidebarLeftItem(item.itemId, item.sidebarPrefab!.Object.Copy().Get<SidebarElement>()!);

    public void OnFreeLotAvailable(GameObject iconPrefab) => iconPrefab.Copy(freeLotIconHolder);

    public void OnFreeLotTaken()
    {
        freeLotIconHolder?.DestroyChilds();
    }

    // Buttons

    /// <summary>With the next level, as long as there is one.</summary>
    void NamePlayButton()
    {
        var text = playButton.Object.GetBelow<DinaLabel>(inactive: true)!;
        text.key = LocationsAssistant.main.IsWaitForUpdates() ? "updates_title" : "map_level";
        text.UpdateLabel();
    }

    public void Play() => Location.main?.PlayNext();

    public void OnFindPlayer()
    {
        if (PlayerController.main is { } player)
            player.FindThePlayer(1);
        else
            LocationsAssistant.main.LoadLastScene(force: false);
    }

    public void OnLifesClick() => UIAssistant.main.ShowPage(PageType.NotEnoughLifes);
    public void OnSettingsClick() => UIAssistant.main.ShowPage(PageType.SettingsPopup);

    /// <summary>Out of sight counts only on the map itself: elsewhere she leaves with everything.</summary>
    void OnVisiblityChanged(bool visible)
    {
        if (visible || UIAssistant.main?.IsPageActive(PageType.LevelList) == true)
            ShowSearchPlayer(!visible);
    }

    /// <summary>After a page has come, the next change of sight counts from here. What changed under a window counts now.</summary>
    void ManagePlaySearchButtons(PageType page)
    {
        _isSearchVisible = !PlayerVisibility.IsVisible;
        if (page == PageType.LevelList && Object.IsActiveInTree)
            StartRoutine(LookForHeroine());
    }

    /// <summary>Whether she can be seen is known when the map has been drawn.</summary>
    IEnumerator LookForHeroine()
    {
        yield return null;
        yield return null;
        if (UIAssistant.main.IsPageActive(PageType.LevelList) && PlayerController.main.Exists())
        {
            _isSearchVisible = PlayerVisibility.IsVisible;
            ShowSearchPlayer(!PlayerVisibility.IsVisible);
        }
    }

    /// <summary>The one slides away, then the other comes; flying items aim at the one that stays.</summary>
    public void ShowSearchPlayer(bool show)
    {
        if (show == _isSearchVisible)
            return;
        _isSearchVisible = show;
        var (leaving, coming) = show ? (playButton, searchButton) : (searchButton, playButton);
        leaving.SetMode(DynamicElementUI.Mode.Offset, immediate: false, delay: 0);
        coming.SetMode(DynamicElementUI.Mode.Auto, immediate: false, delay: leaving.animationLength);
        leaving.Get<DropTarget>()?.priority = 0;
        coming.Get<DropTarget>()?.priority = 1;
    }
}
