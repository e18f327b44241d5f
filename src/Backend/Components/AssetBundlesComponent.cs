/*
 * Passes downloads on to KelvoAssets and fills in what the caller leaves out.
 */
using KelvoDeskSDK.API;

namespace KelvoDeskSDK.Components;

public sealed class AssetBundlesComponent(KelvoAssets api) : BaseComponent
{
    /// <summary>For who downloads to keep in mind; nothing here reads it.</summary>
    public string LocalPath { get; set; } = KelvoDesk.PlatformInfo.LocalCachePath;

    /// <summary>
    /// Asks for the files that fit the running version of the game. The next overload adds the
    /// running platform, and the last takes both from the caller, so it can fetch for another
    /// platform too.
    /// </summary>
    public void Download(string assetId, string destinationPath, Action<ResponseAssetDownload> responseHandler)
        => Download(assetId, destinationPath, KelvoDesk.PlatformInfo.AppVersion, responseHandler);

    public void Download(string assetId, string destinationPath, string version, Action<ResponseAssetDownload> responseHandler)
        => Download(assetId, destinationPath, KelvoDesk.PlatformInfo.Platform, version, responseHandler);

    public void Download(string assetId, string destinationPath, PlatformType platformType, string version, Action<ResponseAssetDownload> responseHandler)
        => api.Download(assetId, destinationPath, platformType, version, null, responseHandler);
}
