using KelvoDeskSDK.Web;

namespace KelvoDeskSDK.API;

/// <summary>Puts files on the server, for those who publish.</summary>
public sealed class KelvoToken
{
    /// <summary>Holds the frame until it is done.</summary>
    public void Upload(string url, string webToken, string filePathName, string assetId, PlatformType platformType, string version, Action<ResponseAssetUpload>? responseHandler)
        => HttpWebRequest.Current?.SendWebRequest(new()
        {
            Uri = url + "/assets/upload",
            Method = HttpMethod.Post,
            Async = false,
            Auth = new TokenAuth(webToken),
            Content = new MultipartContentBuilder()
                .AddSection(new RequestContent.FormDataPart { Name = "assetId", Value = assetId })
                .AddSection(new RequestContent.FormDataPart { Name = "platform", Value = platformType.ToString() })
                .AddSection(new RequestContent.FormDataPart { Name = "version", Value = version })
                .AddSection(new RequestContent.FormFilePart
                {
                    Name = "file",
                    Data = File.ReadAllBytes(filePathName),
                    Filename = Path.GetFileName(filePathName),
                    ContentType = "application/octet-stream",
                })
                .Build(),
            Handler = new MemoryBufferHandler(handler => responseHandler?.Invoke(new()
            {
                Code = handler.IsSuccess ? ResponseCode.Ok : ResponseCode.HttpError,
                IsDone = handler.IsDone,
                Progress = handler.Progress,
            })),
        });
}
