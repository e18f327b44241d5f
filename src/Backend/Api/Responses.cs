using com.kelvo.gameserver.protobuf;

namespace KelvoDeskSDK
{
    public class Response
    {
        public ResponseCode Code { get; init; }

        public static ResponseCode FromStatusCode(StatusCode statusCode) => (ResponseCode)statusCode;
    }

    public sealed class ResponseAssetUpload : Response
    {
        public bool IsDone { get; init; }
        public float Progress { get; init; }
    }

    /// <summary>The code counts once it is done.</summary>
    public sealed class ResponseAssetDownload : Response
    {
        public bool IsDone { get; init; }
        public float Progress { get; init; }
        public string Filename { get; init; } = "";
    }

    public sealed class ResponseExternalSet : Response
    {
        /// <summary>What the server keeps under the account; null when that is nothing.</summary>
        public byte[]? StorageData { get; init; }

        /// <summary>By which the server knows that save.</summary>
        public string StorageKey { get; init; } = "";
    }

    public sealed class ResponseExternalRemove : Response;

    public sealed class ResponseABTestingStart : Response;

    public sealed class ResponsePlayerSetTags : Response;

    public sealed class ResponsePlayerRemoveTags : Response;

    public sealed class ResponseArticlesList : Response;
}

namespace KelvoDeskSDK.API
{
    public sealed class StorageResponse : Response
    {
        /// <summary>Null when there is none.</summary>
        public byte[]? Data { get; init; }
    }
}
