/*
 * Checks that an offer of 18 hours loses just the time that has passed, both while the game waits
 * without focus and when its save is taken up on a device in another time zone. Begin activates
 * the offer and saves, the test moves the clock or the profile, and CheckHoursLeft reads what
 * remains.
 */
namespace Lirra.Tests.Journeys;

/// <summary>The time of an event passes once, whichever way another save takes the place of the player's.</summary>
public class EventTimeTests : GameTest
{
    DateTimeOffset now = new(2026, 5, 4, 10, 0, 0, TimeSpan.Zero);

    public EventTimeTests() => DeviceClock.Source = () => now + TimeSpan.FromSeconds(Clock.NowExact);

    static IActivity Offer => MechanicsAssistant.main.activity.FindActivity("offer_first_day")!;

    static void Begin()
    {
        StartOnMap();
        Profile.CurrentLevel = 60;
        MechanicsAssistant.main.activity.SetState(Offer, ActivityState.Active);
        ProfileAssistant.main.Save();
    }

    static void CheckHoursLeft(int hours)
    {
        Frames(90);
        // Duration is in seconds; rounding to hours swallows the few that the 90 frames take.
        Assert.Equal((ActivityState.Active, hours), (Offer.Parameters.State, (int)MathF.Round(Offer.Parameters.Duration / 3600)));
    }

    [Fact]
    public void WhileTheGameWaits()
    {
        Begin();
        CheckHoursLeft(18);
        Frame.IsFocused = false;
        now += TimeSpan.FromHours(10);
        Frame.IsFocused = true;
        CheckHoursLeft(8);
    }

    [Theory]
    [InlineData(13)]
    [InlineData(-5)]
    public void OnAnotherDeviceThatBeganElsewhere(int zone)
    {
        // Changes the zone but not the moment: 10:00 at zero is 23:00 at +13, and still the same
        // 18 hours must be left.
        now = now.ToOffset(TimeSpan.FromHours(zone));
        Begin();
        var save = UserProfileUtils.WriteProfileToMemory(Profile);
        StartAnew();
        // Leaves the device without a save, so the offer can only come from the one in memory.
        Directory.Delete(Folders.Data, recursive: true);
        now = now.ToOffset(TimeSpan.Zero);
        StartOnMap();
        ProfileAssistant.main.ContinueWith(UserProfileUtils.ReadProfileFromMemory(save)!);
        CheckHoursLeft(18);
    }

    public override void Dispose()
    {
        DeviceClock.Source = null;
        base.Dispose();
    }
}
