/*
 * Tests the daily gift: which of seven drawers is open, what it pays, when the next one is due and
 * how a video doubles it. Time stands still in `now` until a test moves it, and Look moves it and
 * then asks the service to show what is due. Gifts are taken by real taps on the window and
 * checked both in the profile and on the map's counters. DeviceClock is static, so Dispose has to
 * give it back.
 */
namespace Lirra.Tests.Events;

public class DailyGiftTests : EventJourney
{
    static readonly TimeSpan day = TimeSpan.FromDays(1);

    DateTime now = new(2026, 5, 4, 10, 0, 0);

    public DailyGiftTests() => (DeviceClock.Source, DeviceClock.Uptime) = (() => now, () => TimeSpan.Zero);

    public override void Dispose()
    {
        base.Dispose();
        (DeviceClock.Source, DeviceClock.Uptime) = (null, null);
    }

    static DailyReward Daily => MechanicsAssistant.main.dailyReward;

    /// <summary>
    /// The clock must move first, because ScheduleService decides by the time at the moment of the
    /// call.
    /// </summary>
    void Look(TimeSpan later)
    {
        now += later;
        ServiceAssistant.main.ScheduleService();
    }

    [Theory]
    [InlineData(720, 1280)]
    [InlineData(1280, 720)]
    public void AWeekOfDrawers(int width, int height)
    {
        Screen.Set(width, height);
        StartAtLevel(9);
        // The earliest date there is, so the first gift is due without moving the clock.
        Profile.NextDailyReward = default;
        // Eight days for seven drawers: the last round shows that the eighth day opens drawer 0
        // again.
        for (var i = 0; i < 8; i++)
        {
            var (gold, bombs) = (Profile["gold"], Profile["bomb"]);
            Look(i == 0 ? default : day);
            WaitForPage(PageType.DailyBonus);
            Assert.Equal(i % 7, Daily.step);
            if (i is 0 or 6)
                TakePicture($"daily-{i + 1}-closed");
            Frames(125);
            if (i is 0 or 2 or 6)
                TakePicture($"daily-{i + 1}");
            Tap("DailyBonus/Take");
            // A second click in the same place straight after the first must not take the gift
            // twice.
            Injected.Click(Pointer.Position);                   // an eager player
            WaitForMap();
            Frames(60);
            // The step in the profile keeps counting and is 8 after the last round, while the
            // drawer is its remainder by 7. Bombs lie in the second, fifth and seventh drawers.
            Assert.Equal((i + 1, i % 7 is 1 or 4 or 6 ? 1 : 0), (Profile.DailyRewardStep, Profile["bomb"] - bombs));
            Assert.All(LevelListUI.main!.Object.GetAllBelow<InventoryItemCounter>(), counter => Assert.Equal(0, counter.GetDiff()));
            // The days cancel out, so this sets the clock back by ten seconds, and no second gift
            // may appear. The ten seconds are added again below, so that the next round comes
            // exactly one day later.
            Look(day - TimeSpan.FromSeconds(10) - day);
            WaitForMap();
            now += TimeSpan.FromSeconds(10);
        }
    }

    /// <summary>For a video the drawer gives everything twice; who declines, or goes, has it once.</summary>
    [Theory]
    [InlineData("Frame/Video/Offer", 300)]
    [InlineData("Frame/No", 150)]
    [InlineData("Frame/CloseButton", 150)]
    [InlineData("", 150)]                                       // something else closes the window
    public void AVideoDoublesTheGift(string answer, int gold)
    {
        StartAtLevel(22);
        Profile.NextDailyReward = default;
        var before = Profile["gold"];
        Look(default);
        WaitForPage(PageType.DailyBonus);
        Frames(125);
        Tap("DailyBonus/Take");
        WaitForPage(PageType.DoubleRewardVideo);
        TakePicture("daily-double");
        // An empty answer presses nothing, and the window is closed from outside. The gift must be
        // paid on this way too.
        if (answer == "")
            UIAssistant.main.ShowPreviousPage();
        else
            Tap(answer);
        if (answer == "Frame/No")
        {
            Tap("Video/Offer");                                 // too late: it would bring nothing
            // Also looks among hidden objects, so a video that was only prepared would be found.
            Assert.Null(SceneUtils.FindObject("PracticeVideo", includeInactive: true));
        }
        // Only a watched video brings the window of thanks, which has to be taken before the map
        // comes back.
        if (gold > 150)
        {
            WaitForPage(PageType.VideoWatchedThanksPopup);
            Tap("VideoWatchedThanksPopup/Frame/Take");
        }
        WaitForMap();
        Frames(60);
        Assert.All(LevelListUI.main!.Object.GetAllBelow<InventoryItemCounter>(), counter => Assert.Equal(0, counter.GetDiff()));
        Assert.Equal(gold, Profile["gold"] - before);
        Assert.True(LevelListUI.main.Object.IsActiveInTree);
    }

    /// <summary>
    /// One second too early nothing comes and the row stays at drawer 3. Up to 24 hours late it
    /// goes on, and one second more sends it back to drawer 0.
    /// </summary>
    [Theory]
    [InlineData(-1, 0, false, 3)]                               // seconds after the next gift is due; whether it comes, and which drawer
    [InlineData(0, 0, true, 3)]
    [InlineData(0, 24, true, 3)]
    [InlineData(1, 24, true, 0)]
    public void TheRowHoldsForADay(int seconds, int hours, bool isDue, int step)
    {
        StartOnMap();
        Profile.CurrentLevel = 8;
        (Profile.DailyRewardStep, Profile.NextDailyReward) = (3, now);
        now += new TimeSpan(hours, 0, seconds);
        // The order matters: TryShowDailyReward runs first, and the step is read after it.
        Assert.Equal((isDue, step), (Daily.TryShowDailyReward(), Daily.step));
    }

    [Fact]
    public void NobodyWaitsLongerThanADayAfterTheClockWasSetBack()
    {
        StartOnMap();
        Profile.CurrentLevel = 30;
        // Forty days ahead is what remains in the profile when the clock was far in the future and
        // is then put right. The gift, the free lot and the wheel each have such a date.
        Profile.NextDailyReward = now + 40 * day;
        Profile.NextFreeLot = now + 40 * day;
        Profile.SpinWheel.nextSpin = (now + 40 * day).Ticks;
        // All three say no at first but have to be ready one day later, although the saved dates
        // are then still 39 days off.
        Assert.Equal((false, false, false), Due());
        now += day;
        Assert.Equal((true, true, true), Due());

        static (bool, bool, bool) Due()
            => (Daily.TryShowDailyReward(), MechanicsAssistant.main.spinWheel.IsAvailable(), MechanicsAssistant.main.freeDailyLot.IsAvailable());
    }
}
