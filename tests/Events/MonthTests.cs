using Lirra.Tests.Journeys;

namespace Lirra.Tests.Events;

/// <summary>A month in the life of a player who looks in once a day, wins two levels and takes what is given.</summary>
public class MonthTests : EventJourney
{
    DateTime now = new(2026, 5, 4, 10, 0, 0);

    public MonthTests() => (DeviceClock.Source, DeviceClock.Uptime) = (() => now, () => TimeSpan.Zero);

    public override void Dispose()
    {
        base.Dispose();
        (DeviceClock.Source, DeviceClock.Uptime) = (null, null);
    }

    /// <summary>What such a player presses, the dearest first; a window without any of it has a cross, or wants a tap anywhere.</summary>
    static readonly string[] wishes = ["Take", "Collect", "Turn", "GiveUp/Frame/Leave", "Stay", "Leave", "Go", "Choose", "Watch/Offer", "Yes", "CloseButton", "Close", "Button"];

    /// <returns>the windows on the way, until the map has been calm for a second</returns>
    static List<string> AnswerAll()
    {
        var windows = new List<string>();
        for (int calm = 0, frames = 0; calm < 30; frames++)
        {
            Assert.True(frames < 3000, $"no end after {string.Join(", ", windows)}");
            Frames(1);
            var hasRace = Page == PageType.LevelList && RacePopup.SidebarWindow is { IsOpen: true };
            var isWatching = SceneUtils.FindObject("PracticeVideo", includeInactive: false) != null;
            calm = ServiceAssistant.main.IsServiceBusy() || CPanel.uiAnimation > 0 || isWatching ? 0 : calm + 1;
            if (Page == PageType.LevelList && !hasRace)
                continue;
            var window = hasRace ? "Race" : Page.ToString();
            if (windows.Count == 0 || windows[^1] != window)
                windows.Add(window);
            if (frames % 15 > 0 || CPanel.uiAnimation > 0 || isWatching)
                continue;
            if (hasRace)
                Tap("Race/Body/Frame/CloseButton");
            else
                Answer();
        }
        return windows;
    }

    static void Answer()
    {
        Canvas.UpdateAll();
        if (SceneUtils.FindObject("PracticeNetworkPopup/Frame/CloseButton", includeInactive: false) != null)
        {
            Tap("PracticeNetworkPopup/Frame/CloseButton");
            return;
        }
        if (Page == PageType.Field)                             // a level? The day is for gifts
        {
            if (SceneUtils.FindObject("FieldSettings/Corner/Quit", includeInactive: false) == null)
                Tap("FieldSettings/Corner/Gear");
            else
                Tap("FieldSettings/Corner/Quit");
            return;
        }
        var buttons = UIAssistant.main.GetPanel(Page)?.Object.GetAllBelow<Button>().Where(one => one.Interactable).ToList() ?? [];
        var chosen = wishes.Select(wish => buttons.Find(one => one.Object.Path.EndsWith('/' + wish))).FirstOrDefault(one => one != null);
        Injected.Click(chosen is null ? new(Screen.Width / 2f, Screen.Height / 2f) : Camera.Main!.ToScreen(chosen.Object.Position));
    }

    void ComeBack(TimeSpan after)
    {
        Frame.IsFocused = false;
        StartAnew();
        now += after;
        Start();
    }

    static void WinTwo()
    {
        WinLevels(2);
        ServiceAssistant.main.ScheduleService();
    }

    [Fact]
    public void NothingIsMissedAndNothingComesTwice()
    {
        StartAtLevel(25);
        var all = new List<string>();
        for (var day = 0; day < 30; day++)
        {
            if (day % 3 > 0)
                ComeBack(TimeSpan.FromDays(1));
            else
            {
                now += TimeSpan.FromDays(1);
                ServiceAssistant.main.ScheduleService();
            }
            var windows = AnswerAll();
            Assert.Single(windows, "SpinWheelPopup");
            Assert.Single(windows, "DailyBonus");
            Assert.Equal(day + 1, Profile.DailyRewardStep);
            WinTwo();
            windows.AddRange(AnswerAll());
            Assert.Equal(Profile.CurrentLevel > 40, windows.Contains("TvBonusPopup"));
            all.AddRange(windows.Where(window => window is not ("None" or "BonusesPopup")));
            Assert.Equal(windows.Count(window => window is not ("None" or "BonusesPopup")), windows.Except(["None", "BonusesPopup"]).Count());
        }
        Assert.Equal((3, 5), (all.Count(window => window == "RaceCompletePopup"), all.Count(window => window == "RabbitDressUpPopup")));
        Assert.All(LevelListUI.main!.Object.GetAllBelow<InventoryItemCounter>(), counter => Assert.Equal(0, counter.GetDiff()));

        ComeBack(TimeSpan.FromHours(1));                        // what the last gifts gave of a booster's time is over
        AnswerAll();
        ComeBack(TimeSpan.FromDays(10));
        Assert.Equal(["Loading", "BonusesPopup", "SpinWheelPopup", "RabbitDressUpPopup", "TvBonusPopup", "DailyBonus", "DoubleRewardVideo"], AnswerAll().Except(["None"]));
        ComeBack(TimeSpan.FromMinutes(5));                      // later a booster's time may run out, if the wheel gave one
        Assert.Equal(["Loading", "RabbitDressUpPopup"], AnswerAll());  // says goodbye for two days
    }

    /// <summary>The program is closed while Ruffo still waits for an answer.</summary>
    [Fact]
    public void RuffosThreeWeeksBeginWithThePlayersYes()
    {
        StartAtLevel(47);
        ForbidRaces();
        WinLevels(1);
        WaitForPage(PageType.RabbitDressUpPopup);
        ComeBack(TimeSpan.FromDays(5));
        Assert.Contains("RabbitDressUpPopup", AnswerAll());
        var ruffo = MechanicsAssistant.main.gameEvents.GetEventLogic(GameEventType.RabbitDressUp)!;
        Assert.Equal((0, 21), (ruffo.CurrentStage.stageIdx, TimeSpan.FromSeconds(ruffo.Parameters.Duration).TotalDays));
        ComeBack(TimeSpan.FromDays(5));
        Assert.Equal(16, TimeSpan.FromSeconds(MechanicsAssistant.main.activity.FindActivity(ruffo.Parameters.id)!.Parameters.Duration).TotalDays, 0.01);
    }

    /// <summary>Who presses everything at once, turns the device and looks away still finds each gift of each day once, and the map.</summary>
    [Theory]
    [MemberData(nameof(Seeds), 1)]
    public void HasteCostsNothing(int seed)
    {
        Dice.Seed(seed);
        StartAtLevel(41);
        foreach (var id in new[] { "mood", "offer_cheshire" })     // the flower opens today, the stall on the second day
            MechanicsAssistant.main.activity.SetState(MechanicsAssistant.main.activity.FindActivity(id)!, ActivityState.Idle);
        for (var day = 0; day < 6; day++)
        {
            Profile["life"] = Profile["unlimited_lifes"] = 0;   // else a level would begin
            ComeBack(TimeSpan.FromDays(1));
            WinTwo();
            new Wanderer(seed * 100 + day).Wander(seconds: 12);
            Screen.Set(720, 1280);
            HintUI.HideCurrent();                               // it may cover what is pressed next: a player presses beside it
            AnswerAll();
            if (SceneUtils.FindObject("WheelWidget", includeInactive: false) != null)
            {
                Tap("WheelWidget");
                AnswerAll();
            }
            Frames(60);                                         // what was won last still flies
            Assert.Equal(day + 1, Profile.DailyRewardStep);
            Assert.Equal((now + TimeSpan.FromDays(1)).Ticks, Profile.SpinWheel.nextSpin);
            Assert.All(LevelListUI.main!.Object.GetAllBelow<InventoryItemCounter>(), counter => Assert.Equal(0, counter.GetDiff()));
        }
    }
}
