/*
 * Drives rewarded videos through the game's own windows and checks what they pay, what they mute
 * and what is reported of them. Most tests open the map, make an offer available with Offer, and
 * let Watch go through the offer, the video and the thanks. Two nested services stand in:
 * SlowVideos controls when a video is ready and never closes it, and Told collects the reported
 * events in order.
 */
using System.Text.Json;

namespace Lirra.Tests.Journeys;

/// <summary>Videos that pay, with the practice ones.</summary>
public class VideoTests : GameTest
{
    [Theory]
    [InlineData(720, 1280)]
    [InlineData(1280, 720)]
    public void AVideoIsShownAndThankedFor(int width, int height)
    {
        Screen.Set(width, height);
        StartOnMap();
        AudioAssistant.main.MuteMusic(true);
        var earned = new List<bool>();
        var analytics = MechanicsAssistant.main.analytics;
        Assert.True(analytics.ShowRewardedVideo(earned.Add));
        // Refused while the first video is showing. The list holds a single true in the end, so
        // the refused call reported nothing to its callback.
        Assert.False(analytics.ShowRewardedVideo(earned.Add));
        Assert.True(AudioAssistant.main.IsSoundMuted());
        Frames(110);
        TakePicture("practice-video");
        WaitUntil(() => earned.Count > 0, "the video is over");
        Assert.Equal([true], earned);
        // Music was muted before the video and sound was not, and both must return to what they
        // were: a plain unmuting of everything would fail here.
        Assert.Equal((true, false), (AudioAssistant.main.IsMusicMuted(), AudioAssistant.main.IsSoundMuted()));

        ProfileAssistant.main.local_profile["gold"] += 250;
        VideoWatchedThanksPopup.Show("gold", 250);
        WaitForPage(PageType.VideoWatchedThanksPopup);
        Frames(60);
        TakePicture("video-thanks");
        Tap("VideoWatchedThanksPopup/Frame/Take");
        WaitForMap();
    }

    [Fact]
    public void WhoClosesItEarlyEarnsNothingAndHearsTheGameAgain()
    {
        StartOnMap();
        var earned = new List<bool>();
        MechanicsAssistant.main.analytics.ShowRewardedVideo(earned.Add);
        Frames(60);
        Tap("PracticeVideo/CloseButton");
        Frames(5);
        // Sixty frames in, the video isn't over: closing it calls back once, with false, and the
        // sound comes back.
        Assert.Equal([false], earned);
        Assert.Equal((false, false), (AudioAssistant.main.IsMusicMuted(), AudioAssistant.main.IsSoundMuted()));
    }

    /// <summary>Has no video at first, and later one that nobody ever closes.</summary>
    sealed class SlowVideos : VideoService
    {
        public int Tries;

        public override bool IsLoaded => Tries > 2;

        public override void Load()
        {
            // Counted before the answer is given: the first two calls report false, and the third
            // makes IsLoaded true, as 3 > 2.
            Tries++;
            Loaded(IsLoaded);
        }

        /// <summary>
        /// Reports the opening and nothing after it, so the game has to end the wait by itself.
        /// </summary>
        public override void Show() => Opened();
    }

    [Fact]
    public void AVideoThatCannotBeHadIsAskedForAgainAndOneWithoutEndIsLeft()
    {
        var usual = Analytics.Videos;
        var slow = new SlowVideos();
        Analytics.Videos = slow;
        try
        {
            StartOnMap();
            var analytics = MechanicsAssistant.main.analytics;
            Assert.False(analytics.ShowRewardedVideo());
            // The failed attempt above must not be the last: the game has to keep loading until
            // the third try succeeds, and then stop, or the count below would not be exactly 3.
            WaitUntil(analytics.IsVideoAvailable, "there is a video");
            Assert.Equal(3, slow.Tries);
            var earned = new List<bool>();
            Assert.True(analytics.ShowRewardedVideo(earned.Add));
            // No end is ever reported, so the callback can come only from the game giving up. It
            // then says false, and the sound must be on again.
            WaitUntil(() => earned.Count > 0, "the game goes on", 310);
            Assert.Equal((false, false), (earned[0], AudioAssistant.main.IsSoundMuted()));
        }
        finally
        {
            // The service is static, so it is put back even when an assertion fails, or later
            // tests would get the slow one.
            Analytics.Videos = usual;
        }
    }

    /// <summary>What is told of videos.</summary>
    sealed class Told : ReportService
    {
        public readonly List<string> Lines = [];

        public override void PutRecord(string stream, string partitionKey, byte[] record)
        {
            // Keeps only events whose id starts with "ads:", written as id and value: "ads:reward"
            // with "start" becomes "ads:reward start". Other records are passed over.
            var data = JsonDocument.Parse(record).RootElement.GetProperty("data");
            if (data.TryGetProperty("event_id", out var id) && id.GetString()!.StartsWith("ads:"))
                Lines.Add($"{id} {data.GetProperty("value")}");
        }

        /// <summary>
        /// Goes into the same list, so the test can check the order across both ways of reporting.
        /// </summary>
        public override void Track(string eventName, params (string Key, string Value)[] parameters) => Lines.Add(eventName);
        public override void RecordException(Exception exception) { }
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]      // a service that lets the game go on behind its video
    public void ARewardIsDoubledAndTheCountersAgree(bool closesMeanwhile)
    {
        var told = new Told();
        Analytics.Service = told;
        StartOnMap();
        var button = UIAssistant.main.GetPanel(PageType.RewardPopup)!.GetBelow<TeleButton>(inactive: true)!;
        // Lowered so that a player at the start of the game gets the offer too.
        button.minLevel = 1;
        button.Object.Copy(button.Object.Parent).Box!.AnchoredPosition = new(0, 900);       // another offer, which nobody presses
        var gold = Profile["gold"];
        var gifts = Reward.FromKeyValuePairs([new("gold", 100), new("unlimited_lifes", 30)]);
        ServiceAssistant.main.PushReward(new(gifts) { advAvailable = true }, forcePresent: true);
        WaitForPage(PageType.RewardPopup);
        Tap("RewardPopup/Frame/Video/Offer");
        // Takes the plain reward while the video still runs, so the second half has to be paid
        // after the window was collected.
        if (closesMeanwhile)
            UIAssistant.main.GetPanel(PageType.RewardPopup)!.Get<RewardPopup>()!.Collect();
        // 100 gold doubled. Waiting for the exact sum also fails if it is paid three times at
        // once.
        WaitUntil(() => Profile["gold"] == gold + 200, "the video has paid");
        Frames(5);
        // The whole list is compared, so a line told twice, for instance by the copied button,
        // fails the test.
        Assert.Equal(["ads:reward start", "ads:reward success", "af_ad_view"], told.Lines);
        if (!closesMeanwhile)
            Tap("RewardPopup/Frame/Collect");
        WaitForMap();
        Frames(90);
        // 30 minutes doubled are 60, held in ticks. The range lets up to one minute be missing.
        Assert.InRange(Profile["unlimited_lifes"], 59 * TimeSpan.TicksPerMinute, 60 * TimeSpan.TicksPerMinute);
        // The 90 frames before give the counters time to arrive at the profile's amounts, and a
        // difference left over means that one of them shows a wrong number.
        Assert.All(LevelListUI.main!.Object.GetAllBelow<InventoryItemCounter>(), static counter => Assert.Equal(0, counter.GetDiff()));
    }

    /// <summary>As if the player had come far enough to be offered videos, and lost here before.</summary>
    static TeleButton Offer(PageType page, int loses = 5)
    {
        // The window may still be closed when this is called, so inactive buttons are searched
        // too.
        var button = UIAssistant.main.GetPanel(page)!.GetBelow<TeleButton>(inactive: true)!;
        button.minLevel = 1;
        // On the map there may be no current level, and then no losses are set. The button is
        // returned so that a test can ask whether it is available.
        if (LevelProfileUtils.Current is { } level)
            Profile.GetLevel(level.levelID).loses = loses;
        return button;
    }

    /// <summary>
    /// Needs the given window in front with its offer available. It ends with the tap on Take, so
    /// the caller waits for whatever page should follow.
    /// </summary>
    static void Watch(PageType page)
    {
        Frames(3);
        TakePicture($"video-{page}");
        // Only the window for lives has a Frame in this path: "NotEnoughLifes/Frame/Video/Offer",
        // but "LevelStartPopup/Video/Offer".
        Tap($"{page}/{(page is PageType.NotEnoughLifes ? "Frame/" : "")}Video/Offer");
        Tap("PracticeVideo/Show");                              // nothing of the game lies in front
        WaitForPage(PageType.VideoWatchedThanksPopup);
        Frames(30);
        Tap("VideoWatchedThanksPopup/Frame/Take");
    }

    [Theory]
    [InlineData(720, 1280)]
    [InlineData(1280, 720)]
    public void AHeartTwiceADay(int width, int height)
    {
        Screen.Set(width, height);
        StartOnMap();
        Profile["life"] = 0;
        // Far enough away that lives rise through the videos alone: one after the first round, two
        // after the second.
        Profile.NextLifeTime = Profile.SyncTime.AddMinutes(20);
        for (var time = 1; time <= 2; time++)
        {
            Offer(PageType.NotEnoughLifes);
            UIAssistant.main.ShowPage(PageType.NotEnoughLifes);
            WaitForPage(PageType.NotEnoughLifes);
            Watch(PageType.NotEnoughLifes);
            WaitForMap();
            Assert.Equal(time, Profile["life"]);
        }
        UIAssistant.main.ShowPage(PageType.NotEnoughLifes);
        WaitForPage(PageType.NotEnoughLifes);
        // The third offer of the day must be refused.
        Assert.False(Offer(PageType.NotEnoughLifes).IsAvailable());
    }

    [Fact]
    public void ABoosterFromAVideoComesAlong()
    {
        StartOnMap();
        Profile.CurrentLevel = 22;
        // With none in stock, the bomb found in the bag below can only be the one from the video.
        Profile["bomb"] = 0;
        LevelProfileUtils.SetCurrent(22);
        Offer(PageType.LevelStartPopup);
        UIAssistant.main.ShowPage(PageType.LevelStartPopup);
        WaitForPage(PageType.LevelStartPopup);
        Watch(PageType.LevelStartPopup);
        WaitForPage(PageType.LevelStartPopup);
        // The won booster is already chosen when the start window returns, and a tap on it takes
        // it out again.
        Assert.Equal(["bomb"], SUBoosterBase.bag);
        Tap("SUBoosterBomb");
        Assert.Empty(SUBoosterBase.bag);
    }

    /// <summary>Who has bought moves before gets more for the video than the burst can say, and so does who has the daily gift doubled.</summary>
    [Theory]
    [InlineData("", 5, true)]
    [InlineData("", 7, false)]
    [InlineData("bomb", 1, true)]
    [InlineData("bomb", 2, false)]
    public void TheThanksNameOneNumber(string itemId, int count, bool hasBurst)
    {
        StartOnMap();
        VideoWatchedThanksPopup.Show(itemId, count);
        WaitForPage(PageType.VideoWatchedThanksPopup);
        // The burst appears for 5 with the empty id and for one bomb. With other counts it would
        // contradict the number in the text, so it must be absent.
        Assert.Equal(hasBurst, GameObject.Find("VideoWatchedThanksPopup/Frame/Multiplier") != null);
    }

    [Theory]
    [InlineData(720, 1280)]
    [InlineData(1280, 720)]
    public void ABoosterOnTheWayInAndMovesInTheLevelOnceEach(int width, int height)
    {
        Screen.Set(width, height);
        StartOnMap();
        LevelProfileUtils.SetCurrent(1);
        var bombs = Profile["bomb"];
        Offer(PageType.LevelStartPopup);
        Tap("LevelListUI/Safe/Way/Play");
        WaitForPage(PageType.LevelStartPopup);
        Watch(PageType.LevelStartPopup);
        WaitForPage(PageType.LevelStartPopup);
        // One bomb more in the profile, and no second offer in the same window.
        Assert.Equal((bombs + 1, false), (Profile["bomb"], Offer(PageType.LevelStartPopup).IsAvailable()));

        Tap("LevelStartPopup/Frame/Play");
        WaitUntil(() => Play.Bot.CanAct, "the level begins");
        var session = SessionAssistant.main;
        // Targets this high keep the bot's few moves from winning the level before the moves run
        // out. The keys are copied first because the loop changes the collection they come from.
        foreach (var kind in session.countOfEachTargetCount.Keys.ToArray())
            session.SetCountOfEachTargetCount(kind, 999);
        Offer(PageType.NoMoreMoves);
        RunOutOfMoves();
        Watch(PageType.NoMoreMoves);
        WaitUntil(() => Play.Bot.CanAct, "the level goes on");
        // The level had no moves left, so these five are what the video gave.
        Assert.Equal(5, session.MovesCount);
        RunOutOfMoves();
        Assert.False(Offer(PageType.NoMoreMoves).IsAvailable());

        // Leaves one move and lets the bot act once a frame until the move number changes, since a
        // single act need not complete a move. Returns when the window for more moves is open.
        void RunOutOfMoves()
        {
            session.MovesCount = 1;
            var bot = new Play.Bot();
            for (var before = session.CurrentMoveNumber; session.CurrentMoveNumber == before; Frames(1))
                Assert.True(bot.Act());
            WaitForPage(PageType.NoMoreMoves);
        }
    }
}
