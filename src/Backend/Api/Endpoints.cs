/*
 * Turns the game's requests to the player, external, storage, articles and A/B testing paths into
 * protobuf messages and hands them to Call of KelvoBaseApi. Call adds the credentials, reads the
 * answer and gives back a code with the reply, or with null when there is none to read. Each
 * method here wraps these in its own response type. A caller that wants no answer passes null as
 * its handler.
 */
using com.kelvo.gameserver.protobuf;

namespace KelvoDeskSDK.API;

/// <summary>Marks the player for the server.</summary>
public sealed class KelvoPlayer(KelvoApiFactory apiFactory, string api) : KelvoBaseApi(apiFactory, api)
{
    /// <summary>
    /// The braces add the array's items to the message's own list. An empty array sends a request
    /// without tags; null throws before anything is sent.
    /// </summary>
    public void SetTags(string[] tags, Action<ResponsePlayerSetTags>? responseHandler) => Call("/settags", new PlayerSetTagsRequest { Tags = { tags } },
        PlayerSetTagsResponse.Parser, static reply => reply.Response, (code, _) => responseHandler?.Invoke(new() { Code = code }));

    public void RemoveTags(string[] tags, Action<ResponsePlayerRemoveTags>? responseHandler) => Call("/removetags", new PlayerRemoveTagsRequest { Tags = { tags } },
        PlayerRemoveTagsResponse.Parser, static reply => reply.Response, (code, _) => responseHandler?.Invoke(new() { Code = code }));
}

/// <summary>Ties the player to accounts of other services.</summary>
public sealed class KelvoExternal(KelvoApiFactory apiFactory, string api) : KelvoBaseApi(apiFactory, api)
{
    /// <summary>
    /// Sends the total progress along. The reply is handed on even when the server's code is an
    /// error, so look at Code before using StorageData. After a failed connection StorageData is
    /// null and StorageKey "".
    /// </summary>
    public void Set(string accountName, string accountValue, Action<ResponseExternalSet>? responseHandler)
        => Call("/set", new ExternalAccountSetRequest { AccountName = accountName, AccountValue = accountValue, Progress = KelvoDesk.Progression.TotalProgress },
            ExternalAccountSetResponse.Parser, static reply => reply.Response,
            (code, reply) => responseHandler?.Invoke(new()
            {
                Code = code,
                StorageData = reply?.StoragePackage?.Data.ToByteArray(),
                StorageKey = reply?.StoragePackage?.Key ?? "",
            }));

    /// <summary>The server listens for this at "/add".</summary>
    public void Remove(string accountName, Action<ResponseExternalRemove>? responseHandler) => Call("/add", new ExternalAccountRemoveRequest { AccountName = accountName },
        ExternalAccountRemoveResponse.Parser, static reply => reply.Response, (code, _) => responseHandler?.Invoke(new() { Code = code }));
}

/// <summary>
/// Fetches the save that belongs to a support id.
/// </summary>
public sealed class KelvoStorage(KelvoApiFactory apiFactory, string api) : KelvoBaseApi(apiFactory, api)
{
    /// <summary>
    /// The id asked for goes into the message, while the credentials are still those of this
    /// device, so the two may differ. A package with no bytes in it gives an empty array, and only
    /// an absent one gives null.
    /// </summary>
    public void Get(string supportId, Action<StorageResponse>? responseHandler) => Call("/get", new StorageGetRequest { SupportId = supportId },
        StorageGetResponse.Parser, static reply => reply.Response,
        (code, reply) => responseHandler?.Invoke(new() { Code = code, Data = reply?.StoragePackage?.Data.ToByteArray() }));
}

public sealed class KelvoArticles(KelvoApiFactory apiFactory, string api) : KelvoBaseApi(apiFactory, api)
{
    public void GetList(string locale, Action<ResponseArticlesList>? responseHandler) => Call("/list", new ArticlesListRequest { Locale = locale },
        ArticlesListResponse.Parser, static reply => reply.Response, (code, _) => responseHandler?.Invoke(new() { Code = code }));
}

/// <summary>
/// Joins the player to a test. The answer tells just how the call went; the variants in
/// ABTestingComponent change only when its Parse gets a package.
/// </summary>
public sealed class KelvoABTesting(KelvoApiFactory apiFactory, string api) : KelvoBaseApi(apiFactory, api)
{
    public void Start(string testId, Action<ResponseABTestingStart>? responseHandler) => Call("/start", new ABTestingStartRequest { TestId = testId },
        ABTestingStartResponse.Parser, static reply => reply.Response, (code, _) => responseHandler?.Invoke(new() { Code = code }));
}
