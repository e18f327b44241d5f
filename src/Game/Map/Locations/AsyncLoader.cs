namespace Lirra.Game;

/// <summary>
/// Brings the scenes of locations: from the build, from the cache or by download. Packs of levels come the same way. Everything
/// that takes time runs beside the frames, so that the loading page moves.
/// </summary>
public sealed partial class AsyncLoader : IMechanic
{
    public enum AssetSource
    {
        /// <summary>The game's own server.</summary>
        KelvoDesk = 0,

        /// <summary>Plain files at a web address.</summary>
        AmazonS3 = 1,
    }

    /// <summary>Where the plain files lie; may hold {version} and {platform}.</summary>
    public string amazonS3Uri = "";

    /// <summary>Which is asked first.</summary>
    public AssetSource assetsSourcePriority;

    /// <summary>The most downloaded locations and packs that are kept.</summary>
    public int assetBundlesCacheLimit = 10;

    /// <summary>0 to 1, of the load or download that runs.</summary>
    public event Action<float> OnLoadProgress = static _ => { };

    /// <summary>A scene is there, or a download ahead of time.</summary>
    public event Action OnLoadComplete = static () => { };

    /// <summary>With the scene's name and the id that its download was given.</summary>
    public event Action<string, int> OnLoadFailed = static (_, _) => { };

    readonly List<string> _downloadingList = [];

    /// <summary>The shown location's, when it is not part of the build.</summary>
    Bundle? _currentAssetBundle;

    /// <summary>The one that is to come.</summary>
    Bundle? _nextAssetBundle;

    /// <summary>The location that was asked for last, until it is there or can't be had.</summary>
    string? _wantedScene;

    /// <summary>A location is on its way into the game.</summary>
    public bool IsLoading { get; private set; }

    public bool IsDownloading => _downloadingList.Count > 0;

    public bool HasSceneInCache(string scene) => Assets.HasScene(scene) || BundleCache.HasScene(scene);

    public string ParseAssetBundleUri(string pattern) => pattern.Replace("{version}", Device.Version).Replace("{platform}", Device.Platform);

    /// <summary>The shown location stays until the other is ready to take its place. Of several asked for at once the last one comes.</summary>
    public void LoadSceneAsync(string scene)
    {
        _wantedScene = scene;
        if (!IsLoading)
            StartCoroutine(LoadSceneRoutine());
    }

    /// <summary>Fetches a location ahead of time; the shown one stays as it is.</summary>
    /// <param name="operation">comes back with a failure</param>
    public void DownloadSceneAsync(string scene, int operation) => StartCoroutine(DownloadAhead(scene, operation));

    IEnumerator LoadSceneRoutine()
    {
        IsLoading = true;
        try
        {
            while (_wantedScene is { } scene)
            {
                yield return PrepareScene(scene);
                if (scene != _wantedScene)
                    continue;
                _wantedScene = null;
                yield return ReplaceScene(scene);
            }
        }
        finally
        {
            IsLoading = false;
        }
    }

    IEnumerator ReplaceScene(string scene)
    {
        // One scene is always loaded, also between two locations.
        var dummy = Scenes.Find("Dummy") ?? Scenes.Create("Dummy");
        if (Assets.HasScene(scene) || _nextAssetBundle != null)
        {
            yield return UnloadShownScene();
            if (_nextAssetBundle != _currentAssetBundle)
                UnloadAssetBundle();
            (_currentAssetBundle, _nextAssetBundle) = (_nextAssetBundle, null);
            yield return ShowScene(scene);
        }
        else
            OnLoadFailed(scene, 0);
        if (dummy.IsLoaded && Scenes.Loaded.Count > 1)
            Scenes.Unload(dummy);
    }

    /// <summary>Fetches and opens what the build doesn't have.</summary>
    IEnumerator PrepareScene(string scene)
    {
        if (_nextAssetBundle != _currentAssetBundle)
            _nextAssetBundle?.Dispose();
        _nextAssetBundle = _currentAssetBundle?.Name == scene ? _currentAssetBundle : null;
        if (Assets.HasScene(scene) || _nextAssetBundle != null)
            yield break;
        yield return OpenScene(scene);
        if (_nextAssetBundle != null)
            yield break;
        yield return Download(scene);
        yield return OpenScene(scene);
    }

    static IEnumerator UnloadShownScene()
    {
        if (Scenes.Loaded.FirstOrDefault(scene => scene.Name is not ("Init" or "Dummy")) is not { } shown)
            yield break;
        Scenes.Unload(shown);
        yield return null;
        Window.Tidy();                          // the next one is as large
    }

    public void UnloadAssetBundle()
    {
        _currentAssetBundle?.Dispose();
        _currentAssetBundle = null;
    }

    IEnumerator OpenScene(string scene)
    {
        if (!BundleCache.HasScene(scene))
            yield break;
        var opening = new BundleOpening(scene, BundleCache.SceneFile(scene));
        while (!opening.IsDone)
        {
            OnLoadProgress(opening.Progress);
            yield return null;
        }
        _nextAssetBundle = opening.Finish();
        try
        {
            if (_nextAssetBundle != null)
                Assets.CheckScene(scene);
        }
        catch (AssetException error)
        {
            NoteDamage(scene, error);
            _nextAssetBundle!.Dispose();
            _nextAssetBundle = null;
        }
    }

    static void NoteDamage(string scene, AssetException error)
    {
        Log.Error($"The location '{scene}' is damaged: {error.Message}");
        BundleCache.Forget(scene);              // the next try is to fetch it anew
    }

    IEnumerator ShowScene(string scene)
    {
        OnLoadProgress(0);
        yield return null;
        try
        {
            Assets.LoadScene(scene);
        }
        catch (AssetException error)
        {
            NoteDamage(scene, error);
            UnloadAssetBundle();
            OnLoadFailed(scene, 0);
            yield break;
        }
        foreach (var other in Scenes.Loaded.Where(other => other.Name != scene).ToArray())
            Scenes.Unload(other);
        OnLoadProgress(1);
        OnLoadComplete();
    }

    // Downloads

    IEnumerator DownloadAhead(string scene, int operation)
    {
        var isOwn = !_downloadingList.Contains(scene);
        yield return Download(scene);
        if (HasSceneInCache(scene))
            OnLoadComplete();
        else if (isOwn)
            OnLoadFailed(scene, operation);
    }

    /// <summary>Puts the location into the cache, if any source has it. Waits for a download of it that is under way.</summary>
    IEnumerator Download(string scene)
    {
        if (!BeginDownloadAsset(scene))
        {
            while (_downloadingList.Contains(scene))
                yield return null;
            yield break;
        }
        if (BundleCache.IsName(scene))
        {
            var file = BundleCache.SceneFile(scene);
            BundleCache.Prune(assetBundlesCacheLimit, file);
            yield return Fetch(scene.ToLowerInvariant(), file, BundleCache.IsScene, progress => OnLoadProgress(progress), new());
        }
        FinishDownloadAsset(scene);
    }

    /// <returns>false when it is under way already</returns>
    public bool BeginDownloadAsset(string name)
    {
        if (_downloadingList.Contains(name))
            return false;
        _downloadingList.Add(name);
        return true;
    }

    public void FinishDownloadAsset(string name) => _downloadingList.Remove(name);

    /// <summary>
    /// Asks one source after the other. What comes is written aside and checked; only then does it take the place of the earlier
    /// file and of those of earlier versions.
    /// </summary>
    IEnumerator Fetch(string asset, string file, Func<string, bool> isGood, Action<float> progress, Fetching result)
    {
        var aside = Path.Combine(OwnFolder.Current, Path.ChangeExtension(Path.GetFileName(file), ".temp"));
        AssetSource[] sources = assetsSourcePriority == AssetSource.KelvoDesk ? [AssetSource.KelvoDesk, AssetSource.AmazonS3] : [AssetSource.AmazonS3, AssetSource.KelvoDesk];
        foreach (var source in sources)
        {
            yield return source == AssetSource.KelvoDesk ? FetchFromServer(asset, aside, progress) : FetchFromAddress(asset, aside, progress);
            if (result.Succeeded = File.Exists(aside) && BundleCache.Replace(file, aside, isGood))
                yield break;
        }
    }

    sealed class Fetching
    {
        public bool Succeeded;
    }

    IEnumerator FetchFromServer(string asset, string aside, Action<float> progress)
    {
        Log.Info("AsyncLoader: KelvoDesk load begin");
        for (var patience = 5f; MechanicsAssistant.main.kelvoDesk.IsConnecting && patience > 0; patience -= Clock.RealDelta)
            yield return null;
        if (KelvoDesk.Assets is not { } assets)
            yield break;
        ResponseAssetDownload? answer = null;
        assets.LocalPath = Path.Combine(BundleCache.Root, asset);
        assets.Download(asset, aside, news => answer = news);
        while (answer is not { IsDone: true })
        {
            progress(answer?.Progress ?? 0);
            yield return null;
        }
    }

    IEnumerator FetchFromAddress(string asset, string aside, Action<float> progress)
    {
        Log.Info("AsyncLoader: Amazon S3 load begin");
        var address = ParseAssetBundleUri(amazonS3Uri);
        if (address == "")
            yield break;
        var transfer = new Transfer(address + Uri.EscapeDataString(asset) + ".assetbundle", aside);
        while (!transfer.IsDone)
        {
            progress(transfer.Progress);
            yield return null;
        }
        if (!transfer.Succeeded)
            Log.Warning($"Amazon S3 error code: {transfer.Code} ({transfer.Error})");
    }
}
