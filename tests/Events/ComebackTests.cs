/*
 * Plays through what awaits a player who returns after hours or days: the parcel, an event that
 * has not been begun, and the daily television offer. The game's clock is replaced by the field
 * `now`, and a test moves it while the game is closed, between StartAnew and Start, or between two
 * calls of ScheduleService. What the player gets is read from the profile and compared with the
 * counters on the map.
 */
namespace Lirra.Tests.Events;

public class ComebackTests : EventJourney
{
    DateTime now = new(2026, 5, 4, 10, 0, 0);

    /// <summary>
    /// The clock is a function that reads the field anew at each call, so adding to `now` is enough
    /// to let time pass. The uptime stays at zero.
    /// </summary>
    public ComebackTests() => (DeviceClock.Source, DeviceClock.Uptime) = (() => now, () => TimeSpan.Zero);

    public override void Dispose()
    {
        // The clock's sources are static. They are given back only after the base has cleaned up,
        // and must be, or the next test would run on this one's time.
        base.Dispose();
        (DeviceClock.Source, DeviceClock.Uptime) = (null, null);
    }

    /// <summary>
    /// The number on the map's counter, which may lag behind the profile. The counter is also found
    /// while the map is hidden behind a window.
    /// </summary>
    static long MovesShown => LevelListUI.main!.Object.GetAllBelow<BonusMovesCounter>(inactive: true)[0].GetModifiedCount();

    /// <summary>
    /// The steps lie at 3 days (72 hours) and 7 days (168 hours), and the exact hour already
    /// counts: 71.9 hours bring nothing, 72 bring 30 minutes.
    /// </summary>
    [Theory]
    [InlineData(71.9, 0)]                                       // hours away, minutes of endless hearts
    [InlineData(72, 30)]
    [InlineData(167.9, 30)]
    [InlineData(168, 60)]
    [InlineData(5000, 120)]
    public void WhoComesBackFindsAParcel(double hours, int minutes)
    {
        StartAtLevel(6);
        Profile["unlimited_lifes"] = TimeSpan.FromMinutes(10).Ticks;    // long over by then
        Frame.IsFocused = false;
        StartAnew();
        now += TimeSpan.FromHours(hours);
        Preferences.SetInt("TermsOfUse", 1);
        Start();
        Assert.Equal(minutes, Math.Round(Profile["unlimited_lifes"] / (double)TimeSpan.TicksPerMinute));
        if (minutes > 0)
        {
            WaitForPage(PageType.BonusesPopup);
            Frames(100);
            Assert.Equal(0, MovesShown);                        // they are still in the parcel
            TakePictures("parcel");
            // The middle of a 720 by 1280 screen. The first tap opens the parcel, the second puts
            // its window away.
            Tap(new Vector2(360, 640));
            Frames(130);
            TakePictures("parcel-open");
            Tap(new Vector2(360, 640));
        }
        WaitForMap();
        Frames(60);
        Assert.Equal(Profile["bonus_moves"], MovesShown);
        Frame.IsFocused = false;
        // No time passes before this second start. Another parcel would cover the map, and
        // WaitForMap would not succeed.
        StartAnew();
        Start();
        WaitForMap();                                           // and only once
    }

    /// <summary>Its time begins when the player does.</summary>
    [Fact]
    public void WhatTheyHaveNotBegunStillWaits()
    {
        StartAtLevel(47);
        WinLevels(1);                                           // Ruffo asks for help, and the game is closed
        Frame.IsFocused = false;
        Assert.DoesNotContain("dressup", Preferences.GetText("notif"));      // nothing is about to end
        StartAnew();
        now += TimeSpan.FromDays(30);
        Start();
        var ruffo = MechanicsAssistant.main.gameEvents.GetEventLogic(GameEventType.RabbitDressUp)!;
        // Thirty days have gone by, and the event still has its whole active length, since its
        // time has not begun to run.
        Assert.Equal((ActivityState.Active, ruffo.Parameters.active), (ruffo.Parameters.State, ruffo.Parameters.Duration));
    }

    /// <summary>Versions before this one saved an end for it all the same.</summary>
    [Fact]
    public void WhatTheyHaveNotBegunWaitsAfterAnUpdateToo()
    {
        StartAtLevel(47);
        WinLevels(1);
        var ruffo = MechanicsAssistant.main.gameEvents.GetEventLogic(GameEventType.RabbitDressUp)!;
        // Writes into the profile an end 21 days away, although the player has not begun.
        MechanicsAssistant.main.activity.ActivityData(ruffo).duration = ProfileAssistant.SyncTime.AddDays(21).Ticks;
        StartAnew();
        Start();
        // The first start sees that end while it still lies ahead. The next one comes 30 days
        // later, nine days past it, and the event must still be Active.
        StartAnew();
        now += TimeSpan.FromDays(30);
        Start();
        Assert.Equal(ActivityState.Active, MechanicsAssistant.main.gameEvents.GetEventLogic(GameEventType.RabbitDressUp)!.Parameters.State);
    }

    [Theory]
    [InlineData(true, 60)]
    [InlineData(false, 0)]
    public void TelevisionOnceADay(bool watches, int gold)
    {
        StartAtLevel(41);
        ForbidRaces();
        for (var i = 0; i < 2; i++)
        {
            now += TimeSpan.FromDays(1);
            // The daily gift and the wheel are put 20 hours off, so that neither is due when the
            // service looks for something to show.
            Profile.NextDailyReward = now.AddHours(20);
            Profile.SpinWheel.nextSpin = Profile.NextDailyReward.Ticks;
            var before = Profile["gold"];
            ServiceAssistant.main.ScheduleService();
            WaitForPage(PageType.TvBonusPopup);
            TakeStrip("television", 10, 6);
            TakePictures("television");
            Tap(watches ? "TvBonusPopup/Frame/Watch/Offer" : "TvBonusPopup/CloseButton");
            WaitUntil(() => Page == PageType.LevelList, "the television is off");
            WaitForMap();
            Frames(60);
            Assert.Equal(gold, Profile["gold"] - before);
            // Each counter on the map agrees with the profile again, so nothing that was won is
            // still missing from the display.
            Assert.All(LevelListUI.main!.Object.GetAllBelow<InventoryItemCounter>(), counter => Assert.Equal(0, counter.GetDiff()));
            // On the same day the service is asked once more and has to leave the map as it is.
            ServiceAssistant.main.ScheduleService();
            WaitForMap();
        }
    }
}
