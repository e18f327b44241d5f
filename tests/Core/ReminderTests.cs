/*
 * Checks when reminders are planned, shown, handed to the system and dropped. The constructor puts
 * in a notifier that records its calls and a clock that reads the field now, so a test moves time
 * by assigning that field. Losing focus makes the plan and regaining it clears the plan; ShowDue
 * then shows what has fallen due. The quiet hours and the question about permission are checked
 * through their assistants.
 */
namespace Lirra.Tests.Core;

/// <summary>Reminders of the system, for a player who has left the window.</summary>
public class ReminderTests : Journeys.GameTest
{
    sealed class Listening : Notifier
    {
        public readonly List<Reminder> Shown = [], TakenOver = [];
        public int Forgotten;
        public bool IsBlocked;

        public override bool IsAllowed => !IsBlocked;

        public override void Show(Reminder reminder)
        {
            lock (Shown)
                Shown.Add(reminder);
        }

        public override void TakeOver(IReadOnlyList<Reminder> reminders) => TakenOver.AddRange(reminders);
        public override void Forget() => Forgotten++;
    }

    readonly Listening system = new();
    DateTimeOffset now = new(2026, 5, 4, 12, 0, 0, TimeSpan.Zero);

    public ReminderTests()
    {
        LocalNotifications.Notifier = system;
        // The lambda reads the field at every call, so later changes of now take effect at once.
        DeviceClock.Source = () => now;
    }

    /// <summary>
    /// The stored plan as text, empty when nothing is planned.
    /// </summary>
    static string Planned => Preferences.GetText("notif");

    [Fact]
    public void TheyComeWhenDueAndNeverWhileThePlayerIsHere()
    {
        StartOnMap();
        Profile["life"] = 3;
        Profile.NextLifeTime = Profile.SyncTime.AddMinutes(10);
        Frame.IsFocused = false;
        Assert.Contains("lifes", Planned);
        // The reminder falls due between 39 and 41 minutes after leaving: first nothing may come,
        // then exactly one.
        now = now.AddMinutes(39);
        LocalNotifications.ShowDue();
        Assert.Empty(system.Shown);
        now = now.AddMinutes(2);
        LocalNotifications.ShowDue();
        Assert.Equal("lifes", Assert.Single(system.Shown).Id);
        Assert.Equal(new LocalizedString("notify_lifes").GetLocalizedString(), system.Shown[0].Text);

        Frame.IsFocused = true;
        Assert.Equal("", Planned);
        now = now.AddDays(30);
        LocalNotifications.ShowDue();
        Assert.Single(system.Shown);
    }

    [Fact]
    public void AfterADeepSleepARepeatedOneComesOnce()
    {
        LocalNotifications.SendRepeatingNotification("tea", TimeSpan.FromHours(1), TimeSpan.FromHours(24), "Tea", "is ready");
        // After 168 hours, the times at 1, 25 and so on up to 145 hours have passed. Seven were
        // missed but one is shown, and further looks add nothing.
        now = now.AddDays(7);
        for (var look = 0; look < 3; look++)
            LocalNotifications.ShowDue();
        Assert.Single(system.Shown);
        // The next time is at 169 hours, and the clock now stands at 170.
        now = now.AddHours(2);
        LocalNotifications.ShowDue();
        Assert.Equal(2, system.Shown.Count);
    }

    [Fact]
    public void WhatIsLeftAtTheEndGoesToTheSystemAndIsForgottenAtTheNextStart()
    {
        StartOnMap();
        Frame.IsFocused = false;
        StartAnew();
        Assert.Equal(["days", "week"], system.TakenOver.Select(reminder => reminder.Id));
        Start();
        Assert.Equal(1, system.Forgotten);

        LocalNotifications.IsEnabled = false;
        Frame.IsFocused = false;
        StartAnew();
        // With reminders switched off nothing more is handed over, so the count stays at the two
        // from before.
        Assert.Equal(2, system.TakenOver.Count);
    }

    /// <summary>
    /// A time inside the quiet hours moves to the hour at which they end and keeps its minutes:
    /// 23:40 becomes 8:40, and 7:59 becomes 8:59. The first hour is quiet and the last is not. The
    /// same hour twice means no quiet time.
    /// </summary>
    [Theory]
    [InlineData(22, 8, 21, 59, 21, 59)]
    [InlineData(22, 8, 22, 0, 8, 0)]
    [InlineData(22, 8, 23, 40, 8, 40)]
    [InlineData(22, 8, 7, 59, 8, 59)]
    [InlineData(0, 8, 3, 15, 8, 15)]
    [InlineData(9, 9, 9, 30, 9, 30)]
    public void QuietHoursAreKept(int from, int until, int hour, int minute, int laterHour, int laterMinute)
    {
        StartOnMap();
        var planner = NotificationsAssistant.main;
        (planner.limitation, planner.minHour, planner.maxHour) = (true, from, until);
        now = new(2026, 5, 4, 0, 0, 0, TimeSpan.FromHours(9));  // the player has travelled
        // Now is midnight, so the delay points at the given hour and minute of the next day.
        Assert.True(planner.ChargeNotification(new() { identifier = "x", hoursDelay = 24 + hour + minute / 60f }, out var delay));
        // The delay is counted in float hours and can fall a little short of the full minute. One
        // second more keeps 8:40 from reading as 8:39.
        var due = (now + delay).AddSeconds(1);
        Assert.Equal((laterHour, laterMinute), (due.Hour, due.Minute));
        Assert.InRange(delay.TotalHours, 24 + hour, 24 + hour + 24.6);
    }

    [Theory]
    [InlineData(720, 1280)]
    [InlineData(1280, 720)]
    public void WhereTheSystemKeepsThemBackThePlayerIsAskedOnce(int width, int height)
    {
        Screen.Set(width, height);
        system.IsBlocked = true;
        StartOnMap();
        Profile.CurrentLevel = ProjectParameters.main.notificationWindowActivationLevel;
        ServiceAssistant.main.ScheduleService();
        WaitForPage(PageType.NotificationsPopup);
        Frames(90);
        TakePicture("may-ulla-ring");
        Tap("NotificationsPopup/Answers/Later");
        WaitForMap();
        ServiceAssistant.main.ScheduleService();
        // Leaves time for a second popup to appear, if there were one.
        Frames(60);
        Assert.Equal(PageType.LevelList, Page);
    }

    public override void Dispose()
    {
        base.Dispose();
        // The clock source is static, so later tests would otherwise go on reading this one's
        // time.
        DeviceClock.Source = null;
    }
}
