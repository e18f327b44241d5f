namespace Lirra.Game;

/// <summary>
/// Knows all locations in the order of the story and gives their levels their numbers: level 1 is the first of the first
/// location, and the count runs on through all of them, also those that are switched off. Numbers are never saved.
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

    static UserProfile Profile => ProfileAssistant.main.local_profile;

    IEnumerable<LevelProfile> Levels => locations.SelectMany(location => location.profiles);

    /// <summary>Numbers all levels anew.</summary>
    public void InvalidateLevels()
    {
        _levelsInfo.Clear();
        var number = 1;
        foreach (var location in locations)
        {
            location.NumberFrom(number);
            for (var index = 0; index < location.LevelCount; index++)
                _levelsInfo.Add(number++, new(location, index));
        }
    }

    // Levels

    public LevelProfile? GetLevelByNumber(int levelNumber)
    {
        _ = FindLocationByLevel(levelNumber)?.profiles;         // reading them leaves a damaged one out, and the numbers behind it move up
        return _levelsInfo.GetValueOrDefault(levelNumber).profile;
    }

    /// <summary>Looks first among the levels that have been read.</summary>
    public LevelProfile? GetProfile(string levelID) => locations.OrderBy(static location => !location.IsRead)
        .Select(location => location.profiles.Find(level => level.levelID == levelID)).FirstOrDefault(static level => level != null);

    public LevelProfile? GetLevel(string levelID) => GetProfile(levelID);
    public LevelProfile? FindNextLevel(string levelID) => Levels.SkipWhile(level => level.levelID != levelID).ElementAtOrDefault(1);
    public LevelProfile? GetCurrentLevel(int offset) => GetLevelByNumber((int)Profile.CurrentLevel + offset);
    public LevelProfile? GetFirstLevel() => locations.FirstOrDefault()?.profiles.FirstOrDefault();
    public LevelProfile? GetLastLevel() => locations.LastOrDefault()?.profiles.LastOrDefault();

    // Locations

    public LocationItem? GetLocationInfo(string locationName) => locations.Find(location => location.locationName == locationName);

    /// <summary>The loaded location's name, empty when there is none.</summary>
    public string GetCurrentLocationName()
    {
        foreach (var scene in Scenes.Loaded)
            if (scene.IsLoaded && scene.Name is not ("Init" or "Dummy"))
                return scene.Name;
        return "";
    }

    public LocationItem? GetCurrentLocationInfo() => GetLocationInfo(GetCurrentLocationName());

    public LocationItem? FindLocationByLevel(int levelNumber) => locations.Find(location => location.Holds(levelNumber));
    public LocationItem? GetLocationByLevel(int level) => FindLocationByLevel(level);

    /// <summary>The location of the player's current level; null behind the last one, and from an empty location on.</summary>
    public LocationItem? GetLastLocationInfo()
    {
        var levels = 0;
        foreach (var location in locations)
        {
            if (location.LevelCount == 0)
                return null;
            levels += location.LevelCount;
            if (levels >= Profile.CurrentLevel)
                return location;
        }
        return null;
    }

    public bool IsLocationLoaded(string locationName) => Scenes.Find(locationName) is { IsLoaded: true };

    public bool IsLocationOpened(string locationName) => locations.FirstOrDefault()?.locationName == locationName || Profile.GetLocation(locationName).opened;

    public void MarkLocationOpened(string locationName)
    {
        var record = Profile.GetLocation(locationName);
        if (record.opened)
            return;
        record.opened = true;
        OnLocationOpened(locationName);
    }

    LocationItem? NextLocation
    {
        get
        {
            var name = GetCurrentLocationName();
            var index = locations.FindIndex(location => location.locationName == name);
            return index >= 0 ? locations.ElementAtOrDefault(index + 1) : null;
        }
    }

    public bool IsNextLocationOpenedAndEnabled() => NextLocation is { enabled: true } next && IsLocationOpened(next.locationName);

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

        /// <summary>Of its levels' files, below assets/levels.</summary>
        public string levels = "";

        /// <summary>What it wants mended.</summary>
        public List<Quests.QuestParameters> quests = [];

        /// <summary>Its place in the story.</summary>
        public int Number;

        List<LevelProfile>? _profiles;
        int? _files;

        /// <summary>Its levels in their order. They are read when somebody first asks for one: most places are far away.</summary>
        public List<LevelProfile> profiles
        {
            get
            {
                if (_profiles == null)
                {
                    _profiles = levels == "" ? [] : LevelFile.LoadFolder(levels);
                    main.OrNone()?.InvalidateLevels();
                }
                return _profiles;
            }
            set => _profiles = value;
        }

        public bool IsRead => _profiles != null;

        /// <summary>Reads none of them.</summary>
        public int LevelCount => _profiles?.Count ?? (_files ??= levels == "" ? 0 : LevelFile.Count(levels));

        /// <summary>Of its first level.</summary>
        public int FirstNumber { get; private set; }

        public bool Holds(int levelNumber) => levelNumber >= FirstNumber && levelNumber < FirstNumber + LevelCount;

        internal void NumberFrom(int number)
        {
            FirstNumber = number;
            foreach (var level in _profiles ?? [])
            {
                level.levelNumber = number++;
                level.LevelType = LevelProfile.Type.Regular;
            }
        }
    }

    /// <summary>Where a number's level is.</summary>
    public readonly record struct LevelInfo(LocationItem? location, int index)
    {
        public LevelProfile? profile => location?.profiles.ElementAtOrDefault(index);
        public string locationName => location?.locationName ?? "";
    }
}
