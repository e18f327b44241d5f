namespace Lirra.Game;

/// <summary>Where a pack of levels came from.</summary>
public enum AsyncLoadType { Network = 0, Cache = 1 }

/// <summary>Is told how the loading of a pack goes.</summary>
public interface IAsyncLoaderHandler
{
    /// <param name="progress">0 to 1</param>
    void AsyncLoaderProgress(float progress);

    /// <param name="bundle">the opened pack, which is now the handler's to close; null when there is none to be had</param>
    void AsyncLoaderFinished(string bundleName, Bundle? bundle, AsyncLoadType loadType);
}
