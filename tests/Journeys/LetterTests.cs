/*
 * Lets the game talk to a server on this machine and checks what it then shows on the map and
 * pays. A test writes the schedule for the server, calls Begin to start the game and sign in, and
 * uses Await to run the map's passes until the expected window is in front. NothingComes asks for
 * one more pass and checks that no window follows. The questions about rating and the comparing of
 * versions need no schedule.
 */
using Lirra.Server;

namespace Lirra.Tests.Journeys;

/// <summary>Letters of the makers, news of a version and the questions how it is here, as the server and the map bring them.</summary>
public class LetterTests : GameTest
{
    readonly string served = Directory.CreateTempSubdirectory("lirra-server").FullName;
    readonly LocalServer server;

    /// <summary>
    /// Runs before each test case with a folder and server of its own, and before the game starts,
    /// so that signing in already goes to this server.
    /// </summary>
    public LetterTests()
    {
        server = new(served);
        KelvoDeskProcessor.OtherServer = ("http://127.0.0.1", server.Port);
    }

    static long FirstGold => ProfileAssistant.main.firstStartInventory.Find(item => item.name == "gold")!.count;

    /// <summary>
    /// Written before Begin, so that the schedule is there when the game signs in.
    /// </summary>
    void Schedule(string text) => File.WriteAllText(Path.Combine(served, "schedule.json"), text);

    /// <summary>Starts the game for somebody at that level, and signs in.</summary>
    static void Begin(int level)
    {
        Preferences.SetInt("TermsOfUse", 1);
        Start();
        Profile.CurrentLevel = level;
        // The answer comes over a real connection, so frames alone aren't enough: up to 3000 turns
        // of one frame and at least about a millisecond's sleep.
        for (var left = 3000; !KelvoDesk.IsLoggedIn; left--)
        {
            Assert.True(left > 0, "nobody signs in");
            Frames(1);
            Thread.Sleep(1);
        }
    }

    /// <summary>The window comes with one of the map's next passes.</summary>
    static void Await(PageType page) => WaitUntil(() =>
    {
        // The condition itself starts a pass whenever none is running, so a window that misses one
        // pass can come with a later one.
        if (!ServiceAssistant.main.IsServiceBusy())
            ServiceAssistant.main.StartServiceRoutine();
        return Page == page && CPanel.uiAnimation == 0;
    }, $"page {page} comes");

    /// <summary>Another pass of the map's windows has none.</summary>
    static void NothingComes()
    {
        WaitForMap();
        ServiceAssistant.main.ScheduleService();
        Frames(60);
        Assert.Equal((PageType.LevelList, false), (Page, ServiceAssistant.main.IsBusy));
    }

    [Theory]
    [InlineData(720, 1280)]
    [InlineData(1280, 720)]
    public void ALetterOfTheMakersIsReadOnceAndPays(int width, int height)
    {
        Screen.Set(width, height);
        // A verbatim string, so the backslash and the n stay two characters here and become a line
        // break when the JSON is read.
        const string Words = @"<en>Dear Lirra,\n\nthe garden had the hiccups, and it was our fault.\n\nWith a bow</en>";
        // Of the three gifts just the gold counts: the unknown item and the negative hearts leave
        // the profile at 5 hearts.
        const string Gifts = "<inventory>gold:100</inventory><inventory>nonsense:5</inventory><inventory>life:-3</inventory>";
        Schedule($$"""{ "support": [ { "id": "1", "message": "{{Words}}{{Gifts}}" } ] }""");
        Begin(1);
        Await(PageType.SupportMessagePopup);
        Frames(30);
        TakePicture("letter");
        Tap("SupportMessagePopup/Thanks");
        Await(PageType.RewardPopup);
        Assert.Equal((FirstGold + 100, 5), (Profile["gold"], Profile["life"]));
        Tap("RewardPopup/Frame/Collect");
        NothingComes();
    }

    /// <summary>The way to it is only offered where the game's page can be opened.</summary>
    [Theory]
    [InlineData(720, 1280, true)]
    [InlineData(1280, 720, true)]
    [InlineData(720, 1280, false)]
    [InlineData(1280, 720, false)]
    public void ANewerVersionIsToldOnceOnEachDevice(int width, int height, bool hasAppStore)
    {
        Screen.Set(width, height);
        const string News = @"Copper Lane has lit its lamps.\r\n- Fifty-five new tables are laid\n- The bell by the gate works again\n"
            + "Grummel smiled. Possibly. This line is a little longer, so that it needs a second one.";
        Schedule($$"""{ "appUpdate": { "version": "99.10", "description": "{{News}}" } }""");
        Begin(3);
        if (hasAppStore)
            HaveAppStore();
        Await(PageType.UpdateIsAvailablePopup);
        Frames(80);
        TakePicture($"update-{hasAppStore}");
        Assert.Equal(hasAppStore, SceneUtils.FindObject("UpdateIsAvailablePopup/Update", includeInactive: false) != null);
        Tap("UpdateIsAvailablePopup/Letter/Short/More");
        Frames(40);
        TakePicture($"update-notes-{hasAppStore}");
        Tap("UpdateIsAvailablePopup/CloseButton");
        WaitForMap();
        // Losing and regaining the focus is like coming back from another app, and must not bring
        // the news again.
        Frame.IsFocused = false;
        Frame.IsFocused = true;
        WaitForMap();
        Frames(60);
        Assert.Equal(PageType.LevelList, Page);

        UpdateIsAvailablePopup.Show("");                        // a still newer one, and the game was never closed
        WaitForPage(PageType.UpdateIsAvailablePopup);
        // More was tapped in the earlier window, so the short text has to be fully visible again
        // when the next one opens.
        Assert.Equal(1, SceneUtils.FindObject("UpdateIsAvailablePopup/Letter/Short", includeInactive: false)!.Pose.Alpha);
    }

    [Theory]
    [InlineData(720, 1280)]
    [InlineData(1280, 720)]
    public void WhoHasComeToTheNewVersionIsThankedOnce(int width, int height)
    {
        Screen.Set(width, height);
        // The schedule names the version that is running, so there is nothing newer to tell; what
        // counts is which version the profile knew before.
        Schedule($$"""{ "appUpdate": { "version": "{{Device.Version}}", "description": "", "reward": "gold:300;life:1" } }""");
        Begin(3);
        WaitForMap();
        Assert.Equal(FirstGold, Profile["gold"]);                     // began with this version

        (Profile.GetUpdatesData().ver, Profile.GetUpdatesData().rewarded) = ("1.0", true);
        // The profile now says 1.0, and Awake makes the feature look at it again without a new
        // start.
        MechanicsAssistant.main.appUpdates.Awake();
        Await(PageType.UpdateCompletePopup);
        Frames(90);
        TakePicture("updated");
        Assert.Equal(FirstGold + 300, Profile["gold"]);
        Tap("UpdateCompletePopup/Take");
        WaitForMap();
        MechanicsAssistant.main.appUpdates.Awake();
        ServiceAssistant.main.ScheduleService();
        Frames(60);
        Assert.Equal((PageType.LevelList, FirstGold + 300), (Page, Profile["gold"]));
    }

    /// <summary>Stars are only asked for where the game's page can be opened.</summary>
    [Theory]
    [InlineData(720, 1280, true, true)]
    [InlineData(1280, 720, false, true)]
    [InlineData(1280, 720, true, false)]
    public void HowItIsHereIsAskedAndPaidOnce(int width, int height, bool likes, bool hasAppStore)
    {
        Screen.Set(width, height);
        StartOnMap();
        if (hasAppStore)
            HaveAppStore();
        var feature = MechanicsAssistant.main.rateTheGame;
        (feature.showAfterLevel, feature.likeReward, feature.dislikeReward) = (1, Reward.FromKeyValue("gold", 100), Reward.FromKeyValue("gold", 100));
        // Level 2 lies past showAfterLevel, which is 1, so the question is due.
        Profile.CurrentLevel = 2;
        Await(PageType.LikeTheGamePopup);
        Frames(60);
        TakePicture("like");
        Injected.Key(Key.Escape);
        Frames(10);
        Assert.Equal(PageType.LikeTheGamePopup, Page);
        Tap(likes ? "Answers/Yes" : "Answers/No");
        WaitUntil(() => Preferences.GetInt("RTGLater") > 0, "the answer is noted");
        // Read from the device and not from the running profile: the gold must be saved before the
        // reward's window is closed.
        Assert.Equal(FirstGold + 100, UserProfileUtils.ReadProfileFromDevice()["gold"]);      // the game may end here
        WaitForPage(PageType.RewardPopup);
        Tap("RewardPopup/Frame/Collect");
        if (likes && hasAppStore)
        {
            WaitForPage(PageType.RateTheGamePopup);
            Frames(30);
            TakePicture("rate");
            Tap("RateTheGamePopup/Frame/Later");
        }
        NothingComes();
        Assert.Equal((FirstGold + 100, false), (Profile["gold"], feature.IsBusy));
    }

    [Fact]
    public void AnOfferOfTheServerRunsOnceThroughItsTime()
    {
        Schedule("""
            { "gameEvents": [ { "gameId": "offer_gold_and_hat", "condition": { "type": "LevelFinished", "parameter": "5" },
              "announce": 0, "active": 600, "finish": 60, "first": 0, "open": 7, "every": 42 } ] }
            """);
        Begin(10);
        var offers = MechanicsAssistant.main.offers;
        Await(PageType.OfferHat);
        Frames(60);
        TakePicture("server-offer");
        Injected.Key(Key.Escape);
        WaitForMap();
        Assert.Equal(ActivityState.Active, offers.FindOfferState("gold-hat"));
        // The schedule counts in minutes and the offer in seconds: 600 minutes are 36000 seconds,
        // less the few since it began.
        Assert.InRange(offers.FindOfferDuration("gold-hat"), 35990, 36000);
        TakePicture("server-sign");

        // 10.5 hours lie between the 10 active ones and the 11 reached with the 60 minutes of
        // finish, so the offer is Finishing.
        Profile.TimeBias += TimeSpan.FromHours(10.5);
        Await(PageType.OfferHat);
        TakePicture("server-offer-last");
        Assert.DoesNotContain("-", SceneUtils.FindObject("GoldHatSign/Time/Text", includeInactive: false)!.Get<Label>()!.Text);
        Assert.Equal(ActivityState.Finishing, offers.FindOfferState("gold-hat"));
        Injected.Key(Key.Escape);
        WaitForMap();
        // Now 12 hours in, past the 11, so it is Completed and its sign goes.
        Profile.TimeBias += TimeSpan.FromHours(1.5);
        Frames(60);
        Assert.Equal(ActivityState.Completed, offers.FindOfferState("gold-hat"));
        Assert.False(LevelListUI.main!.HasSidebarRightItem("gold-hat"));
        Frame.IsFocused = false;
        Frame.IsFocused = true;
        WaitForMap();
        Frames(90);
        Assert.Equal((PageType.LevelList, ActivityState.Completed), (Page, offers.FindOfferState("gold-hat")));
    }

    /// <summary>
    /// Part by part: 10 is more than 9, though as text 1.10 comes before 1.9. Missing parts count
    /// as 0, so 1.5 equals 1.5.0, and an empty version is below 1.0.
    /// </summary>
    [Theory]
    [InlineData("1.10", "1.9", 1)]
    [InlineData("1.5", "1.5.0", 0)]
    [InlineData("2", "1.9.9", 1)]
    [InlineData("", "1.0", -1)]
    public void VersionsAreComparedAsNumbers(string version, string other, int expected) => Assert.Equal(expected, AppUpdates.Compare(version, other));

    /// <summary>In the next place only the stars are left to ask for.</summary>
    [Fact]
    public void WhoTapsBesideTheStarsIsNotAskedAgainHere()
    {
        StartOnMap();
        HaveAppStore();
        MechanicsAssistant.main.rateTheGame.showAfterLevel = 1;
        // With this reward already received, the first question is passed over and the stars come
        // at once.
        Profile.LikeTheGameRewardReceived = true;
        Profile.CurrentLevel = 2;
        Await(PageType.RateTheGamePopup);
        Tap(new Vector2(5, 640));
        NothingComes();
    }

    public override void Dispose()
    {
        // The game ends first, while the server can still answer; the server goes before the
        // folder it was given.
        base.Dispose();
        server.Dispose();
        Directory.Delete(served, recursive: true);
    }
}
