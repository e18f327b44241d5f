using KelvoDeskSDK.API;
using KelvoDeskSDK.Components;
using KelvoDeskSDK.Database;
using KelvoDeskSDK.Other;
using KelvoDeskSDK.Packages;
using KelvoDeskSDK.Platform;
using KelvoDeskSDK.Web;

namespace KelvoDeskSDK;

/// <summary>
/// The client of a game server. It keeps the player signed in while the program has the focus, and hands over the progress and the
/// save when it loses it.
/// </summary>
public static partial class KelvoDesk
{
    /// <summary>Parts of the server that a login switches on.</summary>
    [Flags]
    public enum Components
    {
        Dashboard = 1,
        Assembly = 2,
        Analytics = 4,
        Assets = 8,
        GameEvents = 16,
        Storage = 64,
        Messaging = 128,
        User = 256,
        Database = 512,
        AbTesting = 1024,
    }

    static KelvoDesk() => Forget();

    public static bool IsInitialized { get; private set; }
    public static string ApplicationId { get; private set; } = "";
    public static KelvoProgression Progression { get; private set; } = null!;

    /// <summary>The server's flags, from the last login.</summary>
    public static ulong ComponentsMask { get; internal set; }

    /// <summary>Set, like the platform's facts, by <see cref="SdkInitializer"/>.</summary>
    public static AbstractDatabase? Database { get; internal set; }

    public static KelvoPlatformInfo PlatformInfo { get; internal set; } = null!;

    public static KelvoApiFactory? ApiFactory { get; private set; }
    public static GenericPackageFactory? GenericFactory { get; private set; }

    // All of them are there once the client is initialised, but for the last.
    public static PlayerComponent? Player { get; private set; }
    public static AssetBundlesComponent? Assets { get; private set; }
    public static GameEventsComponent? GameEvents { get; private set; }
    public static StorageComponent? Storage { get; private set; }
    public static MessagingComponent? Messaging { get; private set; }
    public static ABTestingComponent? ABTesting { get; private set; }
    public static AppUpdatesComponent? AppUpdates { get; private set; }
    public static SupportComponent? Support { get; private set; }
    public static TokenAPIComponent? TokenAPI { get; private set; }

    /// <summary>By which the player's questions are answered; empty without an account.</summary>
    public static string SupportId => Database?.SupportId ?? "";

    public static string Host
    {
        get => ApiFactory?.Host ?? "";
        set => ApiFactory!.Host = value;
    }

    public static int Port
    {
        get => ApiFactory?.Port ?? 0;
        set => ApiFactory!.Port = value;
    }

    public static bool IsRegistered => Database is { SupportId: not "", Password: not "" };

    /// <summary>Whether any of them is switched on.</summary>
    public static bool IsComponentsEnabled(Components components) => (ComponentsMask & (ulong)(long)components) != 0;

    /// <summary>Once, when <see cref="SdkInitializer"/> is there.</summary>
    /// <param name="host">with its scheme: "https://play.example"</param>
    public static void Initialize(string host, int port, string applicationId)
    {
        if (IsInitialized)
            return;
        ApplicationId = applicationId;
        PlatformWrapper.Initialize();
        ApiFactory = new(host, port);
        Player = new(ApiFactory.Player, ApiFactory.External);
        Assets = new(ApiFactory.Assets);
        GameEvents = new();
        Storage = new(ApiFactory.Storage);
        Messaging = new();
        ABTesting = new(ApiFactory.ABTesting);
        AppUpdates = new();
        Support = new();
        GenericFactory = new(GameEvents, Messaging, ABTesting, AppUpdates);
        IsInitialized = true;
        PerformSignIn();
    }

    /// <summary>For those who publish files.</summary>
    public static void InitializeTokenAPI(string host, int port, string webToken)
    {
        TokenAPI = new(host, port, webToken);
        HttpWebRequest.Current = new EngineHttpWebRequest();
    }

    public static void ReleaseTokenAPI() => TokenAPI = null;

    /// <summary>As before the start: the scene has gone in which the client lived.</summary>
    internal static void Forget()
    {
        (IsInitialized, IsLoggedIn, SignInErrors, ApplicationId, ComponentsMask) = (false, false, 0, "", 0);
        (OnLoggedInEvent, OnLoggedOutEvent) = (static () => { }, static () => { });
        (Progression, PlatformInfo, Database, ApiFactory, GenericFactory) = (new(), new(), null, null, null);
        (Player, Assets, GameEvents, Storage, Messaging, ABTesting, AppUpdates, Support, TokenAPI) = (null, null, null, null, null, null, null, null, null);
        (_isSigningIn, _isSigningOut, _isFocus, wasForbidden) = (false, false, true, false);
    }
}
