namespace Lirra.Game;

/// <summary>Fetches locations and level packs from the game's server.</summary>
public sealed class AssetBundlesComponent
{
    public string LocalPath { get; set; } = "";

    /// <summary>Reports to the handler while it runs and once at its end.</summary>
    public void Download(string assetId, string destinationPath, Action<ResponseAssetDownload> handler)
        => handler(new(IsDone: true, Progress: 0, destinationPath, ResponseAssetDownload.Failed));
}

/// <param name="Progress">0 to 1</param>
/// <param name="Code">0, or 5 when it failed</param>
public readonly record struct ResponseAssetDownload(bool IsDone, float Progress, string Filename, int Code)
{
    public const int Failed = 5;
}
