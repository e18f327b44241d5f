namespace Lirra.Game;

// The way to a location and into its levels.
public sealed partial class LocationsAssistant : IAsyncLoaderHandler
{
    /// <summary>Marks downloads that nobody waits for.</summary>
    const int SILENT_OPERATION_ID = 8;

    /// <summary>A pack that replaces levels of the build; empty for none.</summary>
    public string levelsPakBundleName = "";

    string _previousLocationName = "";

    static AsyncLoader Loader => MechanicsAssistant.main.asyncLoader;

    protected override void OnCreate()
    {
        InvalidateLevels();
        if (levelsPakBundleName != "")
            Loader.DownloadAssetBundle(levelsPakBundleName, this);
    }

    protected override void OnStart()
    {
        Loader.OnLoadProgress += GameLoader.UpdateProgress;
        Loader.OnLoadComplete += OnLoadComplete;
        Loader.OnLoadFailed += OnLoadFailed;
        if (Scenes.Loaded.Count <= 1)                           // the start-up scene alone: no location is there yet
            LoadLastScene(force: true);
    }

    protected override void OnDestroy() => UIAssistant.main?.HideAll();

    /// <summary>Shows the location of the player's progress.</summary>
    /// <param name="force">also when it is the one that is loaded</param>
    public void LoadLastScene(bool force) => StartRoutine(LoadLastSceneRoutine(force));

    public IEnumerator LoadLastSceneRoutine(bool force)
    {
        yield return ProfileAssistant.main.TellOfLostSaves();
        if (!GameLoader.IsTermsOfUseAccepted)
        {
            GameLoader.ShowLoader(GameLoader.LoaderType.TermsOfUse);
            yield return GameLoader.WaitForPictures();  // to make the tune takes processors that draw them
            AudioAssistant.main.PlayMusic("Menu");      // a garden that is seen is heard: it goes on over the map
            while (!GameLoader.IsTermsOfUseAccepted)
                yield return null;
        }
        var scene = GetLastScene();
        if (scene != null && (force || scene != GetCurrentLocationName()))
            yield return LoadSceneAsyncRoutine(scene);
    }

    /// <summary>The location with the current level; behind the last level, the last that can be entered.</summary>
    public string? GetLastScene()
    {
        var level = (int)Profile.CurrentLevel;
        var location = locations.Find(location => location.enabled && location.Holds(level))
            ?? locations.FindLast(location => location.enabled) ?? locations.LastOrDefault();
        return location?.locationName;
    }

    public void LoadLocation(string locationName)
    {
        _previousLocationName = GetCurrentLocationName();
        LoadSceneAsync(locationName);
    }

    public void LoadSceneAsync(string scene) => StartRoutine(LoadSceneAsyncRoutine(scene));

    public void LoadPreviousLocation()
    {
        if (_previousLocationName != "")
            LoadLocation(_previousLocationName);
    }

    IEnumerator LoadSceneAsyncRoutine(string scene)
    {
        if (GetLocationInfo(scene) is not { enabled: true } location)
        {
            UIAssistant.main.ShowPage(PageType.WaitForUpdatesPopup);
            yield break;
        }
        while (CPanel.uiAnimation > 0)                          // a page that has to wait is taken back by whoever closes a window
            yield return null;
        GameLoader.SetLocationInfo(location);
        GameLoader.ShowLoader(GameLoader.LoaderType.Location);
        while (CPanel.uiAnimation > 0)
            yield return null;
        UIAssistant.main.HidePage(PageType.LevelList);
        Loader.LoadSceneAsync(scene);
    }

    void OnLoadComplete() => MechanicsAssistant.main.analytics.SetCustomCrashValue("Location", GetCurrentLocationName());

    /// <summary>Back to the place that is there, or to the last one before it that the device has; from there the player may try again.</summary>
    void OnLoadFailed(string scene, int opId)
    {
        if (opId != SILENT_OPERATION_ID)
            StartRoutine(LoadFailedRoutine(scene));
    }

    IEnumerator LoadFailedRoutine(string scene)
    {
        if (Location.main != null)
            UIAssistant.main.ShowPage(PageType.LevelList);
        else if (FindPlaceBefore(scene) is { } other)
        {
            Loader.LoadSceneAsync(other);
            while (Loader.IsLoading)
                yield return null;
        }
        while (CPanel.uiAnimation > 0)
            yield return null;
        var message = Device.Network == Network.None ? WarningPopup.Message.NoInternetConnection : WarningPopup.Message.NoServerConnection;
        WarningPopup.Show(message, () => LoadSceneAsync(scene), isOnlyForButton: Location.main != null);
    }

    string? FindPlaceBefore(string scene)
        => locations.TakeWhile(location => location.locationName != scene)
            .LastOrDefault(location => location.enabled && Loader.HasSceneInCache(location.locationName))?.locationName;

    /// <summary>Fetches the next location ahead of time, over a network that costs nothing.</summary>
    public void TrySilentDownloadNextLocation()
    {
        if (Device.Network == Network.Local && !Loader.IsDownloading && NextLocation is { enabled: true } next && !Loader.HasSceneInCache(next.locationName))
            Loader.DownloadSceneAsync(next.locationName, SILENT_OPERATION_ID);
    }

    /// <summary>All published levels are played.</summary>
    public bool IsWaitForUpdates() => !locations.Exists(location => location.enabled && location.Holds((int)Profile.CurrentLevel));

    /// <summary>Starts a level from the map. Without a life the player sees why it doesn't start.</summary>
    /// <param name="levelNumber">0 or less for the level that is current already</param>
    public void LoadLevel(int levelNumber)
    {
        if (CPanel.uiAnimation > 0)
            return;
        if (levelNumber >= 1)
            LevelProfileUtils.SetCurrent(levelNumber);
        if (LevelProfileUtils.Current is not { } level)
            return;
        var isRegular = level.LevelType == LevelProfile.Type.Regular;
        if (isRegular && Profile["life"] <= 0)
        {
            UIAssistant.main.ShowPage(PageType.NotEnoughLifes);
            return;
        }
        FieldBackground.background = level.LevelType == LevelProfile.Type.Secret ? MechanicsAssistant.main.secrets.secretBachground : Location.main?.background;
        SoundSource.main?.BindFieldMusic(level);
        FieldAssistant.main.StartLevel();
    }

    // Packs of levels

    public void AsyncLoaderProgress(float progress) { }

    public void AsyncLoaderFinished(string bundleName, Bundle? bundle, AsyncLoadType loadType)
    {
        if (bundle == null)
        {
            if (loadType == AsyncLoadType.Network)
                Loader.LoadAssetBundleFromCache(bundleName, this);
            return;
        }
        if (bundleName == levelsPakBundleName)
            ReplaceLevelsFromBundle(bundle);
        bundle.Dispose();
    }

    void ReplaceLevelsFromBundle(Bundle bundle)
    {
        foreach (var path in Directory.EnumerateFiles(bundle.Folder, "*.json", SearchOption.AllDirectories).Order(StringComparer.Ordinal))
            try
            {
                ReplaceProfile(LevelFile.Load(path));
            }
            catch (LevelException error)
            {
                Log.Error(error.Message);
            }
        InvalidateLevels();
    }

    /// <summary>A level takes the place of the one whose file has the same name; others are dropped.</summary>
    internal void ReplaceProfile(LevelProfile newProfile)
    {
        foreach (var location in locations)
            if (location.profiles.FindIndex(level => level.name == newProfile.name) is var index and >= 0)
            {
                location.profiles[index] = newProfile;
                return;
            }
    }
}
