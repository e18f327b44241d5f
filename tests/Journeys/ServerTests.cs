using Lirra.Server;

namespace Lirra.Tests.Journeys;

/// <summary>The game with its server: two devices of one player.</summary>
public class ServerTests : GameTest
{
    readonly string served = Directory.CreateTempSubdirectory("lirra-server").FullName;
    readonly LocalServer server;
    readonly float patience = Transfer.Patience;

    public ServerTests()
    {
        server = new(served);
        Transfer.Patience = 1;
        KelvoDeskProcessor.OtherServer = ("http://127.0.0.1", server.Port);
    }

    /// <summary>Frames that leave the other threads time.</summary>
    static void Until(Func<bool> condition, string what)
    {
        for (var left = 5000; !condition(); left--)
        {
            Assert.True(left > 0, $"waited in vain until {what}: page {Page}");
            Frames(1);
            Thread.Sleep(1);
        }
    }

    static void SignIn() => Until(() => KelvoDesk.IsLoggedIn && Transfer.UnderWay == 0, "the player is signed in");

    static void TakeDevice(string files)
    {
        StartAnew();
        Folders.Data = files;
        DeviceClock.Device = null;
    }

    static void LeaveTheWindow()
    {
        Frame.IsFocused = false;
        Until(() => Transfer.UnderWay == 0, "the server has answered");
    }

    static void Reach(int level)
    {
        Profile.CurrentLevel = level;
        EventsAssistant.main.Event.LevelUnlocked.Invoke();
    }

    static void ComeBack()
    {
        Frame.IsFocused = true;
        Until(() => !KelvoDesk.IsLoggedIn, "the way out is over");
        SignIn();
    }

    /// <summary>The first time there is a gift for it.</summary>
    static void Connect()
    {
        Tap("FbConnectSign");
        WaitForPage(PageType.FbConnectPopup);
        Tap("FbConnectPopup/Frame/Connect");
        WaitUntil(() => CPanel.uiAnimation == 0, "the network asks");
        Tap("PracticeNetworkPopup/Frame/Rose");
        Until(() => Page == PageType.RewardPopup && CPanel.uiAnimation == 0 && Transfer.UnderWay == 0, "the gift is there");
        Frames(30);
        Tap("RewardPopup/Frame/Collect");
    }

    /// <summary>The schedule as it comes with the server: the hat of gold is offered for three days and twelve hours, and again six weeks after.</summary>
    [Fact]
    public void AnOfferComesRoundByTheSchedule()
    {
        var now = new DateTime(2026, 5, 4, 10, 0, 0);
        DeviceClock.Source = () => now;
        try
        {
            StartOnMap();
            foreach (var (day, state) in new[] { (0, ActivityState.Active), (2, ActivityState.Active), (4, ActivityState.Finishing), (5, ActivityState.Completed), (41, ActivityState.Completed), (42, ActivityState.Active) })
            {
                LeaveTheWindow();
                now = new DateTime(2026, 5, 4, 10, 0, 0).AddDays(day);
                server.Api.DaysAhead = day;
                ComeBack();
                Frames(40);
                Reach(150);
                Assert.Equal((day, state), (day, MechanicsAssistant.main.offers.FindOfferState("gold-hat")));
                Frames(60);
                if (Page == PageType.OfferHat)                  // its time runs from when the player has seen it
                    Injected.Key(Key.Escape);
                WaitForMap();
            }
        }
        finally
        {
            DeviceClock.Source = null;
        }
    }

    [Fact]
    public void TheSaveOfOneDeviceIsOfferedOnTheOther()
    {
        StartOnMap();
        SignIn();
        Assert.Equal(server.Api.Players.Single().SupportId, UIWords.main.Get(UIWords.Keys.SupportId));
        LeaveTheWindow();
        Assert.Null(server.Api.Players.Single().Save);
        ComeBack();
        Reach(10);
        Profile["gold"] = 4321;
        LeaveTheWindow();
        Assert.Equal(10, server.Api.Players.Single().Save!.Progress);

        // Back again: its own save is nothing to ask about.
        ComeBack();
        Assert.False(KelvoDesk.Storage!.HasRemoteStorage);
        WaitForMap();
        Connect();
        Until(() => server.Api.Players[0].Accounts.Count == 1, "the account is connected");
        WaitForMap();

        LeaveTheWindow();
        var (first, gold) = (Folders.Data, Profile["gold"]);
        TakeDevice(Path.Combine(served, "second"));
        StartOnMap();
        SignIn();
        Assert.Equal(1, Profile.CurrentLevel);
        Connect();
        Until(() => Page == PageType.UserProfilePopup && CPanel.uiAnimation == 0, "the save is offered");
        TakePicture("two-saves");
        Tap("UserProfilePopup/Cloud/Choose");
        Until(() => Profile.CurrentLevel == 10, "it is taken");
        WaitForMap();
        Assert.Equal(gold, Profile["gold"]);

        // Further on there, the first device hears of it, and stays as it is when the player says so: once and for all.
        Reach(11);
        LeaveTheWindow();
        TakeDevice(first);
        Start();
        Until(() =>
        {
            if (KelvoDesk.IsLoggedIn && !ServiceAssistant.main.IsServiceBusy())
                ServiceAssistant.main.StartServiceRoutine();    // the answer may have come after the map's first pass
            return Page == PageType.UserProfilePopup && CPanel.uiAnimation == 0;
        }, "the save is offered");
        Tap("UserProfilePopup/Here/Choose");
        WaitForMap();
        Assert.Equal(10, Profile.CurrentLevel);
        LeaveTheWindow();
        ComeBack();
        WaitForMap();
        Frames(60);
        Assert.Equal(PageType.LevelList, Page);
    }

    /// <summary>A slow server's answer finds the player at play: that is no moment for the question.</summary>
    [Fact]
    public void ASaveThatComesDuringALevelWaitsForTheMap()
    {
        StartOnMap();
        SignIn();
        Reach(10);
        MechanicsAssistant.main.kelvoDesk.SetExternalProfile(AccountType.FACEBOOK, "practice");
        LeaveTheWindow();

        TakeDevice(Path.Combine(served, "second"));
        StartOnMap();
        SignIn();
        server.Delay = 0.5f;
        MechanicsAssistant.main.kelvoDesk.SetExternalProfile(AccountType.FACEBOOK, "practice");
        Tap("LevelListUI/Play");
        WaitForPage(PageType.LevelStartPopup);
        Tap("LevelStartPopup/Frame/Play");
        WaitForPage(PageType.Field);
        Until(() => Transfer.UnderWay == 0, "the server has answered");
        Frames(60);
        Assert.Equal(PageType.Field, Page);
        SessionAssistant.main.Quit();
        Until(() => Page == PageType.UserProfilePopup && CPanel.uiAnimation == 0, "the save is offered");
    }

    [Theory]
    [InlineData(Trouble.Silent)]
    [InlineData(Trouble.Nonsense)]
    [InlineData(Trouble.Refuses)]
    public void WithABadServerTheGamePlaysOn(Trouble trouble)
    {
        server.Trouble = trouble;
        StartOnMap();
        Frame.IsFocused = false;
        Frame.IsFocused = true;
        WaitForMap();
        Tap("LevelListUI/Play");
        WaitForPage(PageType.LevelStartPopup);
    }

    public override void Dispose()
    {
        Transfer.Patience = patience;
        base.Dispose();
        server.Dispose();
        Directory.Delete(served, recursive: true);
    }
}
