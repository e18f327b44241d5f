using KelvoDeskSDK.Web;

namespace KelvoDeskSDK.API;

/// <summary>Fetches files that came after the build.</summary>
public sealed class KelvoAssets(KelvoApiFactory apiFactory, string api) : KelvoBaseApi(apiFactory, api)
{
    /// <summary>Calls back while the file comes, and once when it is there or can't be had. Until it is whole an earlier file stays.</summary>
    public void Download(string assetId, string destinationPath, PlatformType platformType, string version, string? localPath, Action<ResponseAssetDownload>? responseHandler)
        => HttpWebRequest.Current?.SendWebRequest(new()
        {
            Uri = Api + "/download",
            Method = HttpMethod.Get,
            Content = new UrlContentBuilder().AddParameter("assetId", assetId).AddParameter("platform", platformType.ToString()).AddParameter("version", version).Build(),
            Auth = GetBasicAuth(),
            Handler = new FileHandler(destinationPath, handler => responseHandler?.Invoke(new()
            {
                Code = handler.IsSuccess ? ResponseCode.Ok : ResponseCode.HttpError,
                IsDone = handler.IsDone,
                Progress = handler.Progress,
                Filename = destinationPath,
            })),
        });
}
