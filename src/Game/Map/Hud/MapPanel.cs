namespace Lirra.Game;

/// <summary>A card in the list of places: shows more of itself while it is in the middle.</summary>
public interface IVFXHolder
{
    void ShowEffects();
    void HideEffects();
}

/// <summary>The list of places: a card for each that is published, and one for what comes. It opens at the place that is loaded.</summary>
public sealed class MapPanel : Component
{
    /// <summary>Seconds without a turn after which the fingers make a new stroke, and seconds in which a stroke comes to its speed.</summary>
    const float Rest = .15f, Start = .25f;

    /// <summary>Seconds over which the wheel's speed is taken.</summary>
    const float Moment = .05f;

    public ScrollCarousel scrollCarousel = null!;

    /// <summary>A place's card, and the last one.</summary>
    public MapPanelItem prefab = null!;
    public ComingSoon comingSoonPrefab = null!;

    /// <summary>Everything that the panel lays out.</summary>
    public Box body = null!;
    public DynamicLayoutGroup dynamicLayoutGroup = null!;

    readonly Dictionary<LocationsAssistant.LocationItem, MapPanelItem> _panelItems = [];
    readonly List<IVFXHolder> vfxHolders = [];
    int _lastPage = -1;
    Vector2 _screenSize;

    /// <summary>When the wheel last turned, and when it last turned a card.</summary>
    double _lastTurn, _lastCard;

    /// <summary>What the wheel has turned in the last moment, and the least of it since the stroke came to its speed.</summary>
    float _speed, _slowest;

    /// <summary>It is a touchpad's.</summary>
    bool _isStroke;

    static LocationsAssistant Places => LocationsAssistant.main;
    static Vector2 ScreenSize => new(Screen.Width, Screen.Height);

    GameObject Cards => scrollCarousel.content!.Object;

    protected override void OnCreate()
    {
        _screenSize = ScreenSize;
        foreach (var location in Places.locations)
            if (location.enabled)
                vfxHolders.Add(_panelItems[location] = prefab.Object.Copy(Cards).Get<MapPanelItem>()!);
        Places.OnLocationOpened += OnLocationOpened;
        vfxHolders.Add(comingSoonPrefab.Object.Copy(Cards).Get<ComingSoon>()!);
    }

    protected override void OnDestroy() => Places?.OnLocationOpened -= OnLocationOpened;

    protected override void OnEnable()
    {
        scrollCarousel.onLayoutStillEvent += RefreshVFX;
        UIAssistant.onScreenResize += Refresh;
        foreach (var (location, card) in _panelItems)
            card.SetLocationInfo(location);
        if (_screenSize != ScreenSize)
            RebuildAllImmediate();
        ShowLoadedPlace();
    }

    protected override void OnDisable()
    {
        scrollCarousel.onLayoutStillEvent -= RefreshVFX;
        UIAssistant.onScreenResize -= Refresh;
        _screenSize = ScreenSize;
    }

    /// <summary>Presses beside the cards are still heard while the list goes.</summary>
    public void Close()
    {
        if (UIAssistant.main.IsPageActive(PageType.SideBarWindow))
            UIAssistant.main.ShowPreviousPage();
    }

    /// <summary>
    /// The wheel turns the cards one by one. A touchpad tells of one stroke in many parts, and of more while it glides out: together they turn one.
    /// Whoever doesn't wait for its end makes it much faster again, and turns the next.
    /// </summary>
    protected override void Step()
    {
        var turn = MathF.Abs(Pointer.Wheel.X) > MathF.Abs(Pointer.Wheel.Y) ? -Pointer.Wheel.X : Pointer.Wheel.Y;
        var now = Clock.UnscaledNow;
        _speed = _speed * MathF.Exp(-Clock.UnscaledDelta / Moment) + MathF.Abs(turn);
        _slowest = now - _lastCard < Start ? _speed : MathF.Min(_slowest, _speed);
        if (turn == 0)
            return;
        var goesOn = now - _lastTurn < Rest && _speed < 3 * _slowest + .3f;
        _lastTurn = now;
        _isStroke = turn % 1 != 0 || goesOn && _isStroke;
        if (goesOn && _isStroke)
            return;
        _lastCard = now;
        if (turn < 0)
            scrollCarousel.NextPage();
        else
            scrollCarousel.PreviousPage();
    }

    /// <summary>After the screen has taken another shape.</summary>
    public void Refresh() => StartRoutine(RefreshRoutine());

    IEnumerator RefreshRoutine()
    {
        yield return Wait.EndOfFrame;
        RebuildAllImmediate();
        ShowLoadedPlace();
    }

    void ShowLoadedPlace()
    {
        EnsureVisible(Places.GetCurrentLocationName());
        RefreshCarouselDirection();
    }

    public void EnsureVisible(string locationName)
    {
        var cards = Cards.Children;
        for (var i = 0; i < cards.Count; i++)
            if (cards[i].Get<MapPanelItem>()?.locationName == locationName)
            {
                scrollCarousel.SetPageNumber(i);
                return;
            }
    }

    public void RefreshCarouselDirection()
        => scrollCarousel.SetDirection(Screen.IsLandscape ? ScrollCarousel.Direction.Vertical : ScrollCarousel.Direction.Horizontal);

    public void RebuildAllImmediate()
    {
        foreach (var element in dynamicLayoutGroup.Object.GetAllBelow<ScreenOrientationUI>(inactive: true))
            element.ForceRefresh();
        Layout.RebuildNow(body);
    }

    public void OnLocationOpened(string locationName)
    {
        foreach (var card in _panelItems.Values)
            if (card.locationName == locationName)
                card.UpdateLockState();
    }

    /// <summary>The carousel has come to rest.</summary>
    public void RefreshVFX()
    {
        var page = scrollCarousel.GetPageNumber();
        if (page == _lastPage)
            return;
        _lastPage = page;
        for (var i = 0; i < vfxHolders.Count; i++)
            if (i == page)
                vfxHolders[i].ShowEffects();
            else
                vfxHolders[i].HideEffects();
    }
}
