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

    /// <summary>The schedule as it comes with the server: the flower blooms for three days, and again a fortnight after.</summary>
    [Fact]
    public void TheFlowerBloomsByTheSchedule()
    {
        var now = new DateTime(2026, 5, 4, 10, 0, 0);
        DeviceClock.Source = () => now;
        try
        {
            StartOnMap();
            foreach (var (day, state) in new[] { (0, ActivityState.Active), (2, ActivityState.Active), (4, ActivityState.Completed), (13, ActivityState.Completed), (14, ActivityState.Active), (18, ActivityState.Completed) })
            {
                LeaveTheWindow();
                now = new DateTime(2026, 5, 4, 10, 0, 0).AddDays(day);
                server.Api.DaysAhead = day;
                ComeBack();
                Frames(40);
                Reach(20);
                Assert.Equal((day, state), (day, MechanicsAssistant.main.mood.Parameters.State));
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
        MechanicsAssistant.main.kelvoDesk.SetExternalProfile(AccountType.FACEBOOK, "practice");
        Until(() => server.Api.Players[0].Accounts.Count == 1, "the account is connected");

        var first = Folders.Data;
        TakeDevice(Path.Combine(served, "second"));
        StartOnMap();
        SignIn();
        Assert.Equal(1, Profile.CurrentLevel);
        MechanicsAssistant.main.kelvoDesk.SetExternalProfile(AccountType.FACEBOOK, "practice");
        Until(() => Page == PageType.UserProfilePopup && CPanel.uiAnimation == 0, "the save is offered");
        TakePicture("two-saves");
        Tap("UserProfilePopup/Cloud/Choose");
        Until(() => Profile.CurrentLevel == 10, "it is taken");
        WaitForMap();
        Assert.Equal(4321, Profile["gold"]);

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
