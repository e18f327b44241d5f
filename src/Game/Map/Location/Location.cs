namespace Lirra.Game;

/// <summary>
/// The root of a location's scene: its level buttons, what the player touches on the map, and the way to the current level.
/// It is off while a level is played.
/// </summary>
public sealed partial class Location : Component
{
    static Location? current;

    /// <summary>The loaded location, null when there is none.</summary>
    public static Location? main => current.OrNone();

    /// <summary>There is one, and no level is played.</summary>
    public static bool IsShown => main is { Object.IsActiveInTree: true };

    /// <summary>Of all objects that a place's camera sees.</summary>
    public const int MapLayer = 1;

    /// <summary>Sees the map. Cameras below it see more of it.</summary>
    public Camera mainCamera = null!;

    /// <summary>Who shows somebody on the map: on a round world the heroine has a camera of her own.</summary>
    public static Camera? CameraOf(GameObject? person) => person?.Get<CharacterNavigation>()?.mainCamera ?? main?.mainCamera;

    /// <summary>Stands behind the board in the location's levels.</summary>
    public Sprite? background;

    LevelButton2D[] _levelButtons = [];
    List<LevelProfile> _levels = [];

    static UserProfile Profile => ProfileAssistant.main.local_profile;
    static int CurrentLevel => (int)Profile.CurrentLevel;

    protected override void OnCreate()
    {
        current = this;
        InputEnabled = true;
        _LastCurrentLevel = Profile.CurrentLevel;
        _levels = LocationsAssistant.main.GetLocationInfo(Object.Root.Scene?.Name ?? "")?.profiles ?? [];
        foreach (var places in Object.Root.GetAllBelow<LevelButtons>())
            places.Build(_levels);
        _levelButtons = [.. Object.Root.GetAllBelow<LevelButton2D>().OrderBy(button => button.LevelNumber)];
    }

    protected override void OnEnable()
    {
        UIAssistant.onShowPage += OnShowPage;
        PlaceAtLevel();
    }

    void PlaceAtLevel()
    {
        if (HasPlayer())
        {
            LevelProfileUtils.SetCurrent(CurrentLevel - (_hasWinPopup ? 1 : 0));
            if (LevelProfileUtils.Current is { } level)
                PutPlayerAt(FindLocationButton(level.levelNumber));
        }
        _hasWinPopup = false;
    }

    protected override void OnDisable() => UIAssistant.onShowPage -= OnShowPage;

    protected override void OnStart()
    {
        UpdateMap();
        if (LocationsAssistant.main.GetCurrentLocationName() is var name && !LocationsAssistant.main.IsLocationOpened(name))
            LocationsAssistant.main.MarkLocationOpened(name);
        PutPlayerAt(FindLocationButton(CurrentLevel));
        ServiceAssistant.main.IsLocationStarted = true;
        EventsAssistant.main.Event.LocationStarted.Invoke();
        if (!PlayableActivator.IsAnyActive)
            StartRoutine(ShowMap());
    }

    /// <summary>It doesn't ask for the page while another moves: Escape would take that back, and nothing else leads out of the loading page.</summary>
    static IEnumerator ShowMap()
    {
        while (CPanel.uiAnimation > 0)
            yield return null;
        UIAssistant.main.ShowPage(PageType.LevelList);
    }

    void OnShowPage(PageType page)
    {
        if (page == PageType.LevelList)
            UpdateMap();
    }

    /// <summary>Shows on all buttons what the player has reached.</summary>
    public void UpdateMap()
    {
        foreach (var button in _levelButtons)
            button.UpdateButton();
    }

    public LevelButton2D? FindLocationButton(int levelNumber) => Array.Find(_levelButtons, button => button.LevelNumber == levelNumber);

    /// <summary>Also when the map has no place for it yet: it can still be played.</summary>
    public bool IsOwnLevel(int levelNumber) => FindLocationButton(levelNumber) != null || _levels.Exists(level => level.levelNumber == levelNumber);

    /// <summary>The heroine stands here, too, when she can't go on to the next location.</summary>
    public bool HasPlayer() => IsOwnLevel(CurrentLevel) || !LocationsAssistant.main.IsNextLocationOpenedAndEnabled();

    /// <summary>At the last button when her level is elsewhere.</summary>
    void PutPlayerAt(LevelButton2D? button)
    {
        if ((button ?? _levelButtons.LastOrDefault()) is { } place && !PlayableActivator.IsAnyActive && PlayerController.main is { } heroine)
            heroine.SpawnOnWaypoint(place.waypoint, scrollCamera: !heroine.IsInCloseUp);
    }

    public void SpawnPlayerOnLevelPoint(int levelNumber)
    {
        if (FindLocationButton(levelNumber) is { } button)
            PlayerController.main?.SpawnOnWaypoint(button.waypoint, scrollCamera: true);
    }

    /// <summary>Takes the player to the current level, wherever it is.</summary>
    public void PlayNext()
    {
        var level = CurrentLevel;
        if (IsOwnLevel(level))
        {
            LevelProfileUtils.SetCurrent(level);
            UIAssistant.main.ShowPage(PageType.LevelStartPopup);
        }
        else if (LocationsAssistant.main.FindLocationByLevel(level) is { enabled: true } location)
            LocationsAssistant.main.LoadLocation(location.locationName);
        else
            UIAssistant.main.ShowPage(PageType.WaitForUpdatesPopup);
    }

    /// <summary>Walks the heroine to the current level once the map is free.</summary>
    public IEnumerator PlayerWalkToNextWaypoint()
    {
        if (PlayerController.main is not { Object.IsActiveInTree: true } player || FindLocationButton(CurrentLevel) is not { } button)
            yield break;
        while (player.worldController is { IsInputEnabled: false })
            yield return null;
        if (player.Exists() && player.Object.IsActiveInTree && !player.IsAtWaypoint(button.waypoint))
            player.MoveToWaypoint(button.waypoint, animate: true, scrollCamera: true);
    }
}
