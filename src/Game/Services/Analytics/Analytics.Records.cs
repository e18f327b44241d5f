/*
 * Builds the outer part of a record in two stages. `CreateBaseEvent` gathers what is taken as
 * fixed for the run, when `InitializeRecords` has opened the service; `CreateEvent` copies that
 * and adds what can change between records, such as time, battery and level. `GetAwsInventory`
 * supplies the player's holdings to the data classes that carry them.
 */
namespace Lirra.Game;

// What every record tells of the device and the player.
public sealed partial class Analytics
{
    /// <summary>Inches across the screen.</summary>
    const double SmallestTablet = 6.5;

    /// <summary>
    /// `namesDevice` comes from the service's `TakesIds`; when false, the device id stays empty.
    /// </summary>
    AWSEvent CreateBaseEvent(bool namesDevice) => new()
    {
        app_version = MobileInfo.GetVersion(),
        locale = MobileInfo.GetTwoLettersLocaleCode(),
        session_id = Profile.SessionId,
        operating_system = Device.System,
        device_model = Device.Model,
        device_type = GetDeviceTypeName(Device.Platform, new(Screen.Width, Screen.Height), Screen.Dpi),
        device_id = namesDevice ? DeviceClock.DeviceId : "",
        platform_id = GetPlatformId(Device.Platform),
    };

    AWSEvent CreateEvent(AWSEvent.IBaseData data)
    {
        // Without a base an empty record is used: `StartLevelEvent` comes here even when nothing
        // is recorded, and the level's counters still need an object to live in.
        var record = _baseAwsEvent?.Copy() ?? new();
        var level = LevelProfileUtils.Current;
        record.data = data;
        record.user = new() { user_id = Service is { TakesIds: true } ? KelvoDesk.SupportId : "" };
        // The time of creation, not of sending: a level's finish record keeps the moment its level
        // began.
        record.timestamp = Now;
        (record.battery_status, record.battery_level) = Device.Battery;
        record.total_spent = Profile.PurchaseAmount;
        record.level_id = (int)Profile.CurrentLevel;
        record.level_name = level?.name ?? "";
        record.level_version = level?.levelVersion ?? 1;
        record.loc_id = LocationsAssistant.main?.GetCurrentLocationName() ?? "";
        record.tests = [.. MechanicsAssistant.main.abTesting.FindAllActiveTags()];
        return record;
    }

    /// <summary>
    /// Pixels over dpi give inches, and the length is the diagonal: 1200 by 1920 at 240 dpi is 5 by
    /// 8 inches, about 9.4, so "tablet".
    /// </summary>
    internal static string GetDeviceTypeName(string platform, Vector2 screen, float dpi)
        => platform is not ("android" or "ios") ? "desktop" : (screen / dpi).Length() >= SmallestTablet ? "tablet" : "mobile";

    static string GetPlatformId(string platform) => platform switch
    {
        "macos" or "ios" => "apple",
        "windows" => "microsoft",
        "android" => "google",
        "linux" => "linux",
        _ => "unknown",
    };

    /// <param name="goldDifference">on top of what the player has</param>
    static AWSEvent.Inventory GetAwsInventory(long goldDifference)
    {
        var profile = Profile;
        // An "unlimited_" entry counts as active while it is above 0; what is left of it isn't
        // reported.
        return new()
        {
            cur_gold = profile["gold"] + goldDifference,
            is_unlim_life = profile["unlimited_lifes"] > 0,
            is_unlim_bomb = profile["unlimited_bomb"] > 0,
            is_unlim_doublepetard = profile["unlimited_doublebird"] > 0,
            is_unlim_colorbomb = profile["unlimited_colorbomb"] > 0,
            cur_life = (int)profile["life"],
            cur_cheshire = (int)profile["cheshire"],
            cur_bomb = (int)profile["bomb"],
            cur_doublepetard = (int)profile["doublebird"],
            cur_colorbomb = (int)profile["colorbomb"],
            cur_mood = MechanicsAssistant.main.mood.Level,
            cur_event_rabbit = MechanicsAssistant.main.gameEvents.GetEventLogic(GameEventType.RabbitDressUp)?.CurrentStage.stageIdx ?? -1,
        };
    }
}
