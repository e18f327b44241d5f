/*
 * Opens a pack of levels from the cache, or downloads it into the cache first and opens it then.
 * Both ways run as coroutines and end by calling AsyncLoaderFinished, with null for a pack that
 * can't be had. Downloads share the list of running names with the scenes; opening from the cache
 * doesn't enter it.
 */
namespace Lirra.Game;

// Packs of levels, which replace the definitions of the build.
public sealed partial class AsyncLoader
{
    public bool HasBundleInCache(string bundleName) => BundleCache.HasPack(bundleName);

    /// <returns>false when there is none in the cache; the handler is told nothing then</returns>
    public bool LoadAssetBundleFromCache(string bundleName, IAsyncLoaderHandler handler)
    {
        if (!HasBundleInCache(bundleName))
            return false;
        StartCoroutine(OpenPack(bundleName, handler));
        return true;
    }

    IEnumerator OpenPack(string bundleName, IAsyncLoaderHandler handler)
    {
        var opening = new BundleOpening(bundleName, BundleCache.FileOf(bundleName));
        while (!opening.IsDone)
        {
            handler.AsyncLoaderProgress(opening.Progress);
            yield return null;
        }
        handler.AsyncLoaderFinished(bundleName, opening.Finish(), AsyncLoadType.Cache);
    }

    /// <returns>false when it is being downloaded already</returns>
    public bool DownloadAssetBundle(string bundleName, IAsyncLoaderHandler handler)
    {
        if (!BeginDownloadAsset(bundleName))
            return false;
        StartCoroutine(DownloadPack(bundleName, handler));
        return true;
    }

    IEnumerator DownloadPack(string bundleName, IAsyncLoaderHandler handler)
    {
        Bundle? bundle = null;
        // A name that can't be a folder skips the fetching, but is still taken off the list and
        // reaches the handler with null.
        if (BundleCache.IsName(bundleName))
        {
            var file = BundleCache.FileOf(bundleName);
            var fetching = new Fetching();
            yield return Fetch(bundleName, file, BundleCache.IsPack, handler.AsyncLoaderProgress, fetching);
            if (fetching.Succeeded)
            {
                var opening = new BundleOpening(bundleName, file);
                while (!opening.IsDone)
                    yield return null;
                bundle = opening.Finish();
            }
        }
        // Comes before the handler is told, so that within its callback the name is free and can
        // be asked for again.
        FinishDownloadAsset(bundleName);
        handler.AsyncLoaderFinished(bundleName, bundle, AsyncLoadType.Network);
    }
}
