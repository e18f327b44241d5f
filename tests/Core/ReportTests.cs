/*
 * Checks what the game reports of itself, with a service that keeps records and tracked events in
 * lists instead of sending them. Begin puts that service in, starts the game and returns the
 * analytics object, whose calls then end up in those lists. One test uses PracticeReports instead,
 * which writes lines into a file. Time comes from the now field, and focus changes mark the parts
 * of a session.
 */
using System.Text;
using System.Text.Json;

namespace Lirra.Tests.Core;

/// <summary>What the game reports of itself.</summary>
public class ReportTests : Profile.ProfileTest
{
    sealed class Listening : ReportService
    {
        public readonly List<JsonElement> Records = [];
        public readonly List<string> Tracked = [];

        public override void PutRecord(string stream, string partitionKey, byte[] record)
        {
            Assert.Equal("partitionKey", partitionKey);
            // Parsing here makes a record that isn't valid JSON fail at once.
            Records.Add(JsonDocument.Parse(record).RootElement);
        }

        public override void Track(string eventName, params (string Key, string Value)[] parameters) => Tracked.Add($"{eventName} {string.Join(", ", parameters)}");
        public override void RecordException(Exception exception) { }
    }

    readonly Listening told = new();

    Analytics Begin()
    {
        // The service has to be in place before the game starts, or the launch event would be
        // missed.
        Analytics.Service = told;
        StartGame();
        new GameObject("Host").Add<MechanicsAssistant>();
        return MechanicsAssistant.main.analytics;
    }

    /// <summary>
    /// All records so far as "event value" pairs in the order sent, so that one comparison covers
    /// both content and order.
    /// </summary>
    string Events => string.Join(", ", told.Records.Select(record => record.GetProperty("data")).Select(data => $"{data.GetProperty("event_id")} {data.GetProperty("value")}"));

    [Fact]
    public void ASessionIsToldFromItsBeginningToItsEnd()
    {
        var zone = TimeSpan.FromHours(9);
        DeviceClock.Source = () => new(now, zone);
        var begin = new DateTimeOffset(now, zone).ToUnixTimeSeconds();
        Begin();
        // Parts of a second are cut off: 30.7 is told as 30. The return comes at 130.7 and is told
        // as begin + 130.
        now = now.AddSeconds(30.7);
        Frame.IsFocused = false;
        now = now.AddSeconds(100);
        Frame.IsFocused = true;
        now = now.AddSeconds(5);
        // The duration counts only the 5 seconds since the return, but the orientation time runs
        // on through the pause: 100 + 5 = 105.
        Frame.IsFocused = false;
        Assert.Equal($"game_session:first_launch_app {begin}, game_session:duration 30, game_session:suspend_app {begin + 30}, screen_orientation_portrait 30, "
            + $"game_session:resume_app {begin + 130}, game_session:duration 5, game_session:suspend_app {begin + 135}, screen_orientation_portrait 105", Events);
    }

    [Fact]
    public void ARecordHasItsKeysAndWhoPlays()
    {
        var analytics = Begin();
        Profile["gold"] = 70;
        analytics.SendResourceEvent(Analytics.FlowType.Sink, "gold", 5, "shop", "hat");
        // The start sends records of its own, so the one asked for is the last.
        var record = told.Records[^1];
        // The names are compared as one string, so their order counts as well.
        Assert.Equal(
            "app_version data is_production locale session_id timestamp user operating_system battery_status battery_level device_model device_type device_id platform_id "
            + "total_spent level_id level_name level_version loc_id tests", string.Join(' ', record.EnumerateObject().Select(key => key.Name)));
        Assert.Equal(("this device", "desktop", 1),
            (record.GetProperty("device_id").GetString(), record.GetProperty("device_type").GetString(), record.GetProperty("level_version").GetInt32()));
        // Raw text is compared to hold the order of the keys, the lower-case flow type and the
        // amount as a number without quotes.
        Assert.Equal("""{"flow_type":"sink","currency":"gold","amount":5,"item_type":"shop","item_id":"hat","category":"resource"}""", record.GetProperty("data").GetRawText());
    }

    [Fact]
    public void OnlyMilestonesAreTold()
    {
        var analytics = Begin();
        // Each milestone is followed by a level that is none: 2 is told and 3 is not, 394 is told
        // and 395 is not.
        foreach (var level in new[] { 2, 3, 394, 395 })
            analytics.SendAppsFlyerLevelAchieved(level);
        Assert.Equal(["af_level_achieved_2 (af_level, 2)", "af_level_achieved_394 (af_level, 394)"], told.Tracked);
    }

    /// <summary>
    /// On android 1040 is the smallest width here that makes a tablet and 1039 is still a phone. On
    /// linux even a tiny screen is a desktop.
    /// </summary>
    [Theory]
    [InlineData("linux", 100, 100, "desktop")]
    [InlineData("android", 1040, 0, "tablet")]
    [InlineData("android", 1039, 0, "mobile")]
    public void TheKindOfDeviceGoesByItsScreen(string platform, int width, int height, string kind)
        => Assert.Equal(kind, Analytics.GetDeviceTypeName(platform, new(width, height), 160));

    /// <summary>The file is for the player's own eyes, and names nobody.</summary>
    [Fact]
    public void PracticeWritesLinesIntoAFile()
    {
        Analytics.Service = new PracticeReports();
        var file = Path.Combine(Folders.Data, "events.jsonl");
        File.WriteAllText(file, "");                            // of a version that let everybody read it
        StartGame();
        new GameObject("Host").Add<MechanicsAssistant>();
        MechanicsAssistant.main.analytics.SendDesignEvent("tea", "hot");
        // The lines may reach the file some time after the call, so it is read again up to 500
        // times, 5 ms apart.
        for (var left = 500; File.ReadAllLines(file).Length < 2; left--)
        {
            Assert.True(left > 0, "nothing is written");
            Thread.Sleep(5);
        }
        // The first line comes from the start of the game, the second from the event sent above.
        var record = JsonDocument.Parse(File.ReadAllLines(file, Encoding.UTF8)[1]).RootElement;
        // The file existed with default rights, so the service must have narrowed them to the
        // owner. Windows has no such file modes, and the check is skipped there before they are
        // read.
        Assert.True(OperatingSystem.IsWindows() || File.GetUnixFileMode(file) == (UnixFileMode.UserRead | UnixFileMode.UserWrite));
        Assert.Equal(("hot", "", ""),
            (record.GetProperty("data").GetProperty("value").GetString(), record.GetProperty("device_id").GetString(),
                record.GetProperty("user").GetProperty("user_id").GetString()));
    }
}
