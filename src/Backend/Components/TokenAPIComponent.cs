using KelvoDeskSDK.API;

namespace KelvoDeskSDK.Components;

/// <summary>Publishes files. It has a server and a token of its own.</summary>
public sealed class TokenAPIComponent(string host, int port, string webToken) : BaseComponent
{
    readonly KelvoToken api = new();

    public string Host { get; } = host;
    public int Port { get; } = port;
    public string WebToken { get; } = webToken;

    public void AssetUpload(string filePathName, string assetId, PlatformType platformType, string version, Action<ResponseAssetUpload>? responseHandler)
        => api.Upload($"{Host}:{Port}{KelvoApiFactory.API_TOKEN}", WebToken, filePathName, assetId, platformType, version, responseHandler);
}
