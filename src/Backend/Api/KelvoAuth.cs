/*
 * Registers a device, signs it in and signs it out, each with one protobuf message to the server.
 * Registration brings the credentials that Login and Logout send in their header, so it comes
 * first on a new device. All answers pass through CommonCheckResponse, which sorts out failures
 * and leaves a good reply to a method such as TakeCredentials or TakeLogin. These write into the
 * static KelvoDesk: its database, component mask, packages and storage.
 */
using com.kelvo.gameserver.protobuf;
using Google.Protobuf;
using KelvoDeskSDK.Components;
using KelvoDeskSDK.Web;

namespace KelvoDeskSDK.API;

/// <summary>Registers the device, signs in and out.</summary>
public sealed class KelvoAuth(KelvoApiFactory apiFactory, string api) : KelvoBaseApi(apiFactory, api)
{
    public enum AuthStatus
    {
        Success = 0,
        CennectionFault = 1,

        /// <summary>The server doesn't know these credentials.</summary>
        Forbidden = 2,

        ProtoParsingFault = 3,
        WrongMimeType = 4,
        ServerFault = 5,
    }

    /// <summary>Letters. Credentials go into a header with each call, and the id onto the screen.</summary>
    const int LongestCredential = 128;

    /// <summary>
    /// Goes out without credentials, as this call is the one that gets them.
    /// </summary>
    public void Registration(Action<AuthStatus> responseHandler)
    {
        var info = KelvoDesk.PlatformInfo;
        var request = new RegistrationRequest
        {
            Identifier = info.DeviceId,
            Developer = info.IsDevelopment,
            Appversion = info.AppVersion,
            SupportId = KelvoDesk.SupportId,
            Platform = KelvoUtils.GetProtobufPlatform(info.Platform),
        };
        Post("/registration", request, null, handler => responseHandler(CommonCheckResponse(handler, RegistrationResponse.Parser, reply => reply.Response, TakeCredentials)));
    }

    /// <summary>
    /// Checks both values before it writes either, so the database never gets half a pair from a
    /// bad reply.
    /// </summary>
    static AuthStatus TakeCredentials(RegistrationResponse reply)
    {
        if (!IsCredential(reply.SupportId) || !IsCredential(reply.Password))
            return AuthStatus.ProtoParsingFault;
        var database = KelvoDesk.Database!;
        (database.SupportId, database.Password) = (reply.SupportId, reply.Password);
        database.Save();
        return AuthStatus.Success;
    }

    /// <summary>
    /// 1 to 128 letters pass; an empty text, 129 letters or a line break don't.
    /// </summary>
    static bool IsCredential(string text) => text.Length is > 0 and <= LongestCredential && !text.Any(char.IsControl);

    public void Login(Action<AuthStatus> responseHandler)
    {
        var info = KelvoDesk.PlatformInfo;
        // TimeOffset counts minutes with their sign, summer time included: 330 for UTC+5:30, -180
        // for UTC-3.
        var request = new LoginRequest
        {
            Platform = KelvoUtils.GetProtobufPlatform(info.Platform),
            DeviceId = info.DeviceId,
            DeviceName = info.DeviceName,
            DeviceModel = info.DeviceModel,
            SystemVersion = info.SystemVersion,
            Locale = info.Locale,
            Country = info.Country,
            AppIdentifier = KelvoDesk.ApplicationId,
            AppVersion = info.AppVersion,
            Progress = KelvoDesk.Progression.TotalProgress,
            Idfa = info.Idfa,
            Referrer = info.Referrer,
            TimeOffset = (int)DateTimeOffset.Now.Offset.TotalMinutes,
        };
        Post("/login", request, GetBasicAuth(), handler => responseHandler(CommonCheckResponse(handler, LoginResponse.Parser, reply => reply.Response, TakeLogin)));
    }

    /// <summary>
    /// Runs in order: mask, packages, save. If the packages throw, the mask is already set, the
    /// save isn't handed on, and the login ends as ProtoParsingFault.
    /// </summary>
    static AuthStatus TakeLogin(LoginResponse reply)
    {
        KelvoDesk.ComponentsMask = reply.Components;
        if (reply.GenericPackage is { } package)
            KelvoDesk.GenericFactory!.ParsePackages(package);
        // An empty save is passed over, so it can't reach the storage in place of a real one.
        if (reply.StoragePackage is { Data.IsEmpty: false } save)
            KelvoDesk.Storage!.OnStorageData(StorageComponent.SourceType.Remote, save.Key, save.Data.ToByteArray());
        return AuthStatus.Success;
    }

    /// <summary>Takes the progress along, and the save when this device has written one.</summary>
    public void Logout(Action<AuthStatus> responseHandler)
    {
        var request = new LogoutRequest { Progress = KelvoDesk.Progression.TotalProgress };
        // Fills the message's own collection in place.
        KelvoDesk.Progression.BuildLogoutProgression(request.Progression);
        if (KelvoDesk.Storage is { Type: StorageComponent.SourceType.Local } save && save.GetStorageData() is { Length: > 0 } data)
            request.StoragePackage = new() { Data = ByteString.CopyFrom(data) };
        Post("/logout", request, GetBasicAuth(),
            handler => responseHandler(CommonCheckResponse(handler, LogoutResponse.Parser, reply => reply.Response, static _ => AuthStatus.Success)));
    }

    /// <param name="take">what a good answer brings; its word is the last</param>
    static AuthStatus CommonCheckResponse<T>(MemoryBufferHandler handler, MessageParser<T> parser, Func<T, ApiResponseObject?> status, Func<T, AuthStatus> take)
        where T : class, IMessage<T>
    {
        // Asked before IsSuccess, which would report a refusal as a connection fault. Callers can
        // tell from Forbidden that the credentials are at fault and not the network.
        if (handler.StatusCode == 401)
            return AuthStatus.Forbidden;
        if (!handler.IsSuccess)
            return AuthStatus.CennectionFault;
        // The type is compared as a whole. A web page sent with a good status, as some networks do
        // for their sign-in, stops here and isn't parsed.
        if (handler.ContentType != KelvoUtils.MIMETYPE_PROTOBUF)
            return AuthStatus.WrongMimeType;
        // A body of zero bytes parses as an empty message. It has no Response, so it ends here
        // too.
        if (TryParse(handler.Buffer, parser) is not { } reply || status(reply) is not { } told)
            return AuthStatus.ProtoParsingFault;
        // The call got through, but the server declined it; which of its codes it gave is lost to
        // the caller.
        if (told.StatusCode != StatusCode.Ok)
            return AuthStatus.ServerFault;
        try
        {
            return take(reply);
        }
        catch (Exception error)                         // the cycle of signing in waits for a word, whatever happens
        {
            Log.Error($"{typeof(T).Name} can't be taken: {error.Message}");
            return AuthStatus.ProtoParsingFault;
        }
    }
}
