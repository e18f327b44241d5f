/*
 * Runs the game against a LocalServer on this machine and checks signing in, sending a save,
 * offering it elsewhere and binding an account. A device is a data folder: TakeDevice ends the
 * running game and points Folders.Data to another one, while the server keeps its players. The
 * save is sent when the window loses the focus, so tests go through SignIn, Reach and
 * LeaveTheWindow before they look at the server or change the device. Answers come from other
 * threads, which is why these steps wait with Until.
 */
using Lirra.Server;

namespace Lirra.Tests.Journeys;

/// <summary>The game with its server: two devices of one player.</summary>
public class ServerTests : GameTest
{
    /// <summary>
    /// Holds the folder of the second device besides the server's own files, and Dispose deletes it
    /// as a whole.
    /// </summary>
    readonly string served = Directory.CreateTempSubdirectory("lirra-server").FullName;
    readonly LocalServer server;
    /// <summary>
    /// Field initializers run before the constructor's body, so this keeps the usual value before
    /// it is set to 1.
    /// </summary>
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
        // At most 5000 rounds of one frame and one millisecond. The condition is asked before each
        // round, so one that already holds costs no frame.
        for (var left = 5000; !condition(); left--)
        {
            Assert.True(left > 0, $"waited in vain until {what}: page {Page}");
            Frames(1);
            Thread.Sleep(1);
        }
    }

    /// <summary>
    /// A login alone is not enough: a transfer still under way could change the game after the test
    /// has gone on.
    /// </summary>
    static void SignIn() => Until(() => KelvoDesk.IsLoggedIn && Transfer.UnderWay == 0, "the player is signed in");

    /// <summary>
    /// The old game is ended first, while Folders.Data still names its own folder. The device clock
    /// is cleared so that nothing kept for the former device reaches the next.
    /// </summary>
    static void TakeDevice(string files)
    {
        StartAnew();
        Folders.Data = files;
        DeviceClock.Device = null;
    }

    /// <summary>
    /// Losing the focus makes the game send its save. Once no transfer is under way, the server's
    /// players can be looked at.
    /// </summary>
    static void LeaveTheWindow()
    {
        Frame.IsFocused = false;
        Until(() => Transfer.UnderWay == 0, "the server has answered");
    }

    /// <summary>
    /// Takes the place of playing: the level is set by hand, so LevelUnlocked has to be raised by
    /// hand too for its listeners to hear of it.
    /// </summary>
    static void Reach(int level)
    {
        Profile.CurrentLevel = level;
        EventsAssistant.main.Event.LevelUnlocked.Invoke();
    }

    /// <summary>
    /// The end of the old session has to be seen first. Otherwise SignIn could be content with the
    /// login from before the window was left.
    /// </summary>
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
        // The lambda captures the variable, not its value, so each new value of now moves the
        // device's clock.
        DeviceClock.Source = () => now;
        try
        {
            StartOnMap();
            MechanicsAssistant.main.offers.offers[0].activityParameters.startCondition = new() { not = true };
            // Days from the first moment. Day 2 lies within the three and a half days, day 4 just
            // after them, and on day 5 the offer is over. Day 42 is six weeks on, and day 41 shows
            // that it doesn't return early.
            foreach (var (day, state) in new[]
            {
                (0, ActivityState.Active), (2, ActivityState.Active), (4, ActivityState.Finishing), (5, ActivityState.Completed),
                (41, ActivityState.Completed), (42, ActivityState.Active),
            })
            {
                LeaveTheWindow();
                // Both clocks, the device's and the server's, move while the player is away, so
                // that the next sign-in finds them in step.
                now = new DateTime(2026, 5, 4, 10, 0, 0).AddDays(day);
                server.Api.DaysAhead = day;
                ComeBack();
                Frames(40);
                Reach(150);
                // The day stands on both sides only so that a failure names it.
                Assert.Equal((day, state), (day, MechanicsAssistant.main.offers.FindOfferState("gold-hat")));
                Frames(60);
                if (Page == PageType.OfferHat)                  // its time runs from when the player has seen it
                    Injected.Key(Key.Escape);
                WaitForMap();
            }
        }
        finally
        {
            // The source is static and would otherwise stay set for the tests that follow.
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
        // The server knows the player by now, but a game still at its beginning has left no save
        // there.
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
        // Read only now, because the gift for connecting came after the gold was set to 4321. The
        // second device must end up with this sum.
        var (first, gold) = (Folders.Data, Profile["gold"]);
        TakeDevice(Path.Combine(served, "second"));
        StartOnMap();
        SignIn();
        // Signing in brings nothing over: until the same account is connected, the second device
        // is a player of its own.
        Assert.Equal(1, Profile.CurrentLevel);
        Connect();
        Until(() => Page == PageType.UserProfilePopup && CPanel.uiAnimation == 0, "the save is offered");
        TakePicture("two-saves");
        Decide("UserProfilePopup/Cloud/Choose");
        Until(() => Profile.CurrentLevel == 10, "it is taken");
        WaitForMap();
        Assert.Equal(gold, Profile["gold"]);

        // The first device has the same garden: there is nothing to ask about.
        LeaveTheWindow();
        var second = Folders.Data;
        TakeDevice(first);
        StartOnMap();
        SignIn();
        LookForServices();
        Assert.Equal(PageType.LevelList, Page);

        // Further on there, it hears of it, and stays as it is when the player says so. That counts until there is news again.
        foreach (var level in new[] { 11, 12 })
        {
            LeaveTheWindow();
            TakeDevice(second);
            StartOnMap();
            SignIn();
            Reach(level);
            LeaveTheWindow();
            TakeDevice(first);
            Start();
            Until(() =>
            {
                if (KelvoDesk.IsLoggedIn && !ServiceAssistant.main.IsServiceBusy())
                    ServiceAssistant.main.StartServiceRoutine();        // the answer may have come after the map's first pass
                return Page == PageType.UserProfilePopup && CPanel.uiAnimation == 0;
            }, "the save is offered");
            Decide("UserProfilePopup/Here/Choose");
            WaitForMap();
            // Still 10 in both rounds: choosing the save that is here must bring over neither 11
            // nor 12.
            Assert.Equal(10, Profile.CurrentLevel);
            LeaveTheWindow();
            ComeBack();
            LookForServices();
            Assert.Equal(PageType.LevelList, Page);
        }
    }

    /// <summary>
    /// Starts the services by hand and gives them 60 frames, so that finding the map in front
    /// afterwards means there was no question, not that it was still to come.
    /// </summary>
    static void LookForServices()
    {
        WaitForMap();
        ServiceAssistant.main.StartServiceRoutine();
        Frames(60);
    }

    /// <summary>Only the server can bring the garden to another device, and it may have missed that the player has connected.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void TheServerHearsOfAConnectedAccountHoweverLate(bool knewBefore)
    {
        server.IsThere = knewBefore;
        StartOnMap();
        if (knewBefore)
            SignIn();
        Connect();
        WaitForMap();
        // An account connected while the server is away is known only to the game, so the server
        // counts 0 such players instead of 1.
        Assert.Equal(knewBefore ? 1 : 0, server.Api.Players.Count(static player => player.Accounts.Count == 1));
        LeaveTheWindow();
        if (knewBefore)
        {
            // With its digest emptied the old player is of no use for signing in. The game has to
            // become a new player and bind the account there, hence the look at the last player
            // below.
            foreach (var player in server.Api.Players)
                player.PasswordDigest = "";                     // nobody can sign in there any more
        }
        server.IsThere = true;
        Frame.IsFocused = true;
        Until(() => server.Api.Players.LastOrDefault() is { Accounts.Count: 1, PasswordDigest: not "" }, "the account is bound");
        Reach(30);
        LeaveTheWindow();
        Assert.Equal(30, server.Api.Players[^1].Save!.Progress);
        ComeBack();
        // If the server knew before, the path was asked for the old player and for the new one: 2
        // - 1 = 1. If not, only once: 1 - 0 = 1. The return just before must not have added
        // another.
        Assert.Equal(1, server.Asked.Count(static path => path.EndsWith("external/set")) - (knewBefore ? 1 : 0));       // that is enough
    }

    [Fact]
    public void NothingIsSentBeforeTheTermsAreAccepted()
    {
        Start();
        WaitUntil(() => Page == PageType.Loading && CPanel.uiAnimation == 0, "the terms are shown");
        Frame.IsFocused = false;
        Frame.IsFocused = true;
        // The list could be empty merely because it is read too early. These rounds give a request
        // sent by mistake time to arrive.
        for (var i = 0; i < 60; i++)
        {
            Frames(1);
            Thread.Sleep(1);
        }
        Assert.Empty(server.Asked);
        GameLoader.IsTermsOfUseAccepted = true;
        SignIn();
    }

    /// <summary>A slow server's answer finds the player at play: that is no moment for the question.</summary>
    [Fact]
    public void ASaveThatComesDuringALevelWaitsForTheMap()
    {
        StartOnMap();
        SignIn();
        Reach(10);
        // Binds the account without the windows and their gift. Both devices use the same id,
        // which leads the second one to the save of the first.
        MechanicsAssistant.main.kelvoDesk.SetExternalProfile(AccountType.FACEBOOK, "practice");
        LeaveTheWindow();

        TakeDevice(Path.Combine(served, "second"));
        StartOnMap();
        SignIn();
        // Set after signing in, so that only the later answers are slow. 0.5 stays below the
        // patience of 1, so the game doesn't give up waiting for them.
        server.Delay = 0.5f;
        MechanicsAssistant.main.kelvoDesk.SetExternalProfile(AccountType.FACEBOOK, "practice");
        Tap("LevelListUI/Play");
        WaitForPage(PageType.LevelStartPopup);
        Tap("LevelStartPopup/Frame/Play");
        WaitForPage(PageType.Field);
        Until(() => Transfer.UnderWay == 0, "the server has answered");
        Frames(60);
        Assert.Equal(PageType.Field, Page);
        // The answer has been there for 60 frames without disturbing the level. Leaving the level
        // is what lets the question appear.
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
        // The focus goes and returns with no wait between, as a server in trouble may leave a
        // request open. The map and the start window have to work all the same.
        Frame.IsFocused = false;
        Frame.IsFocused = true;
        WaitForMap();
        Tap("LevelListUI/Play");
        WaitForPage(PageType.LevelStartPopup);
    }

    /// <summary>
    /// Patience is static, so the usual value is put back. The game ends before the server it talks
    /// to, and the server before the folder it keeps its files in.
    /// </summary>
    public override void Dispose()
    {
        Transfer.Patience = patience;
        base.Dispose();
        server.Dispose();
        Directory.Delete(served, recursive: true);
    }
}
