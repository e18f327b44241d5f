using KelvoDeskSDK.Database;
using KelvoDeskSDK.Platform;
using KelvoDeskSDK.Web;

namespace KelvoDeskSDK;

/// <summary>The client's place in the scene: its routines run here, and it ends with this object.</summary>
public sealed class SdkInitializer : Component
{
    public static SdkInitializer? Instance { get; private set; }

    public static void AttachToHost(GameObject host) => host.Add<SdkInitializer>();

    protected override void OnCreate()
    {
        KelvoDesk.Forget();                             // a program without this object may have told of its focus
        Instance = this;
        HttpWebRequest.Current = new EngineHttpWebRequest();
        KelvoDesk.PlatformInfo = new()
        {
            BundleId = AppDomain.CurrentDomain.FriendlyName,
            IsDevelopment = true,
            Platform = GetPlatformType(),
            DeviceId = Device.Id,
            DeviceModel = Device.Model,
            DeviceName = Environment.MachineName,
            Locale = PlatformWrapper.GetTwoLettersLocaleCode(),
            Country = PlatformWrapper.GetTwoLettersCountryCode(),
            AppVersion = Device.Version,
            SystemVersion = Device.System,
            Referrer = PlatformWrapper.GetInstallReferrer(),
            LocalCachePath = Folders.Cache,
        };
        KelvoDesk.Database = new PrefsDatabase();
        KelvoDesk.Database.Load();
    }

    protected override void OnDestroy()
    {
        Instance = null;
        KelvoDesk.Forget();
    }

    public static PlatformType GetPlatformType() => Device.Platform switch
    {
        "windows" => PlatformType.Windows,
        "macos" => PlatformType.MacOS,
        "linux" => PlatformType.Linux,
        "android" => PlatformType.Android,
        "ios" => PlatformType.iOS,
        _ => PlatformType.Unknown,
    };

    /// <param name="interval">seconds of game time</param>
    public void Schedule(float interval, Action completeHandler) => StartRoutine(ScheduleRoutine(interval, completeHandler));

    static IEnumerator ScheduleRoutine(float interval, Action completeHandler)
    {
        yield return Wait.Seconds(interval);
        completeHandler();
    }
}

public static class KelvoScheduler
{
    /// <param name="interval">seconds of game time</param>
    public static void Schedule(float interval, Action completeHandler) => SdkInitializer.Instance?.Schedule(interval, completeHandler);
}
