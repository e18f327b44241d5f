using com.kelvo.gameserver.protobuf;
using Google.Protobuf;
using KelvoDeskSDK.Web;

namespace KelvoDeskSDK.API;

/// <summary>A group of calls under one path. Each calls its caller back, whatever comes from the server.</summary>
public abstract class KelvoBaseApi(KelvoApiFactory apiFactory, string api)
{
    protected readonly string _api = api;

    protected KelvoApiFactory ApiFactory { get; } = apiFactory;

    public string Api => ApiFactory.Url(_api);

    protected static BasicAuth GetBasicAuth() => new(KelvoDesk.Database?.SupportId ?? "", KelvoDesk.Database?.Password ?? "");

    protected void Post(string path, IMessage request, Auth? auth, Action<MemoryBufferHandler> responseEvent) => HttpWebRequest.Current?.SendWebRequest(new()
    {
        Uri = Api + path,
        Method = HttpMethod.Post,
        Content = new BinaryContentBuilder().SetData(request.ToByteArray()).Build(),
        Auth = auth,
        Handler = new MemoryBufferHandler(responseEvent),
    });

    /// <summary>A call of a signed-in player, whose answer is read as far as it can be.</summary>
    protected void Call<T>(string path, IMessage request, MessageParser<T> parser, Func<T, ApiResponseObject?> status, Action<ResponseCode, T?> answered)
        where T : class, IMessage<T>
        => Post(path, request, GetBasicAuth(), handler =>
        {
            var (code, reply) = (ResponseCode.HttpError, (T?)null);
            if (handler.IsSuccess)
            {
                reply = TryParse(handler.Buffer, parser);
                code = reply != null && status(reply) is { } told ? Response.FromStatusCode(told.StatusCode) : ResponseCode.ParseError;
            }
            answered(code, reply);
        });

    /// <summary>Null when the bytes are no such message.</summary>
    protected static T? TryParse<T>(byte[] bytes, MessageParser<T> parser) where T : class, IMessage<T>
    {
        try
        {
            return parser.ParseFrom(bytes);
        }
        catch (InvalidProtocolBufferException error)
        {
            Log.Warning($"{typeof(T).Name}: {error.Message}");
            return null;
        }
    }
}
