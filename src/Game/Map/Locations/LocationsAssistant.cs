namespace Lirra.Game;

/// <summary>
/// Knows all locations in the order of the story and gives their levels their numbers: level 1 is the first of the first
/// location, and the count runs on through all of them. Numbers are never saved.
/// </summary>
public sealed partial class LocationsAssistant : AssistantSingleton<LocationsAssistant>
{
    public List<LocationItem> locations = [];

    /// <summary>The card after the last location.</summary>
    public Sprite? comingSoonPreview;
    public string comingSoonName = "";

    /// <summary>With the location's name, at its first opening.</summary>
    public event Action<string> OnLocationOpened = static _ => { };

    readonly Dictionary<int, LevelInfo> _levelsInfo = [];

    public LevelProfile? GetLevelByNumber(int levelNumber) => _levelsInfo.GetValueOrDefault(levelNumber).profile;
    public LevelProfile? GetProfile(string levelID) => null;

    public LocationItem? GetLocationInfo(string locationName) => locations.Find(location => location.locationName == locationName);

    /// <summary>The loaded location's name, empty when there is none.</summary>
    public string GetCurrentLocationName()
        => Scenes.Loaded.FirstOrDefault(scene => scene.IsLoaded && scene.Name is not ("Init" or "Dummy"))?.Name ?? "";

    public LocationItem? GetCurrentLocationInfo() => GetLocationInfo(GetCurrentLocationName());

    /// <summary>Starts a level from the map. Without a life the player sees why it doesn't start.</summary>
    /// <param name="levelNumber">0 or less for the level that is current already</param>
    public void LoadLevel(int levelNumber) { }

    public void LoadLocation(string locationName) { }

    /// <param name="force">also when the player's location is the one that is loaded</param>
    public void LoadLastScene(bool force) { }

    /// <summary>All published levels are played.</summary>
    public bool IsWaitForUpdates() => false;

    public void TrySilentDownloadNextLocation() { }

    public sealed class LocationItem
    {
        /// <summary>Of its scene; the key of the location everywhere.</summary>
        public string locationName = "";

        /// <summary>Text key of its title.</summary>
        public string displayName = "";

        public Sprite? preview;

        /// <summary>Seconds without a move until a hint shows in its levels.</summary>
        public float matchHintDelay = 4;

        /// <summary>A location that is off has its levels numbered but can't be entered.</summary>
        public bool enabled = true;

        public List<LevelProfile> profiles = [];
        public int Number;
    }

    public readonly record struct LevelInfo(LevelProfile profile, string locationName);
}
