/*
 * Buys through the practice store, whose window lets a test choose how a payment ends. Order opens
 * the shop from the map and leaves that question standing, Answer presses one of its buttons, and
 * then ReadWhy or Collect takes the player through the window that follows. The tests compare the
 * gold in the profile with the gold the map shows, since a reward may reach one and not the other.
 * They also cover failing stores, restarts between payment and goods, spending the gold on moves
 * and hearts, and a player who presses at random.
 */
using Lirra.Tests.Journeys;
using Lirra.Tests.Play;

namespace Lirra.Tests.Shop;

/// <summary>Things bought for money in the practice store, to every end that a purchase can have.</summary>
public class PurchaseTests : GameTest
{
    /// <summary>
    /// Reads the map's gold counter with the changes it has not finished showing taken into
    /// account. It equals the profile's gold only once a reward has been fully counted, so callers
    /// let frames pass first.
    /// </summary>
    static long Shown => LevelListUI.main!.Object.GetAllBelow<InventoryItemCounter>().First(counter => counter.itemID == "gold").GetModifiedCount();

    /// <summary>
    /// Starts on the map and ends with the store's question unanswered; Answer has to follow, or
    /// the waiting frame stays.
    /// </summary>
    static void Order()
    {
        Tap("LevelListUI/Safe/Gold");
        WaitForPage(PageType.Store);
        Frames(20);
        Tap("SimpleLot/Buy");
        WaitForPage(PageType.WaitingFrame);
    }

    /// <summary>
    /// The button is the object's name in the practice store's window: Pay, Fail, Wait, Lose or
    /// CloseButton.
    /// </summary>
    static void Answer(string button)
    {
        Tap($"PracticeStorePopup/Frame/{button}");
        Frames(20);
    }

    /// <summary>A word about a payment that brought nothing yet.</summary>
    static void ReadWhy(string title)
    {
        WaitForPage(PageType.WarningPopup);
        Frames(20);
        TakePicture($"payment-{title}");
        Assert.Equal(LocalizationAssistant.main[title], UIAssistant.main.GetPanel(PageType.WarningPopup)!.GetBelow<DinaLabel>()!.Get<Label>()!.Text);
        Tap("WarningPopup/Frame/Button");
        // Closing the message has to lead back to the shop, so this serves purchases begun there.
        WaitForPage(PageType.Store);
    }

    /// <summary>
    /// Ends on the map, with sixty frames for the counters, so that Shown may be compared right
    /// after it.
    /// </summary>
    static void Collect()
    {
        WaitForPage(PageType.RewardPopup);
        Tap("RewardPopup/Collect");
        WaitForMap();
        Frames(60);
    }

    [Fact]
    public void GoldBoughtForMovesIsCountedAndBuysThem()
    {
        StartOnMap();
        Tap("LevelListUI/Safe/Way/Play");
        WaitForPage(PageType.LevelStartPopup);
        Tap("LevelStartPopup/Frame/Play");
        WaitUntil(() => Bot.CanAct, "the level begins");
        var session = SessionAssistant.main;
        // A target of 999 cannot be reached in the single move that is left, so the level is sure
        // to run out of moves.
        session.SetCountOfEachTargetCount(session.countOfEachTargetCount.Keys.First(), 999);
        session.MovesCount = 1;
        // An act of the bot need not be a move at once, so it goes on, a frame at a time, until
        // one has counted.
        for (var bot = new Bot(); session.CurrentMoveNumber == 0; Frames(1))
            bot.Act();
        WaitForPage(PageType.NoMoreMoves);
        // Ten gold do not pay for more moves, so PlayOn leads to the shop.
        Profile["gold"] = 10;
        // The window has to survive this tap, as its button is pressed next.
        Tap(new Vector2(5, 640));                       // beside it
        Frames(20);
        Tap("NoMoreMoves/Frame/PlayOn");
        WaitForPage(PageType.Store);
        Frames(20);
        Tap("SimpleLot/Buy");
        WaitForPage(PageType.WaitingFrame);
        Answer("Fail");
        Frames(30);                                     // the level waits as well
        ReadWhy("store_refused_title");
        Tap("SimpleLot/Buy");
        WaitForPage(PageType.WaitingFrame);
        Answer("Pay");
        WaitForPage(PageType.RewardPopup);
        TakePicture("bought-in-level");
        // A tap beside the reward must not close it either; Collect is still to be pressed.
        Tap(new Vector2(5, 640));
        Frames(20);
        Tap("RewardPopup/Collect");
        WaitForPage(PageType.NoMoreMoves);
        Frames(60);
        var owned = Profile["gold"];
        Assert.True(owned >= 1200, $"{owned}");
        Assert.Equal(owned, UIAssistant.main.GetPanel(PageType.NoMoreMoves)!.GetBelow<InventoryItemCounter>()!.GetModifiedCount());
        TakePicture("back-in-level");
        // The price is read before it is paid, for the sum checked below.
        var price = session.GetExtraPayment()!.gold;
        Tap("NoMoreMoves/Frame/PlayOn");
        TakeStrip("moves-bought", count: 12);
        WaitForPage(PageType.Field);
        Assert.Equal(owned - price, Profile["gold"]);
        // The label catches up with the real number of moves by an animation, so it is given up to
        // three seconds.
        WaitUntil(() => MovesCounterAnimator.main!.Get<Label>()!.Text == session.MovesCount.ToString(), "the moves have arrived", seconds: 3);
        Assert.False(Location.main!.Object.IsActive);
    }

    [Fact]
    public void AWindowThatWantsToComeKeepsNobodyWaitingForAnAnswer()
    {
        StartOnMap();
        Order();
        UIAssistant.main.SetPanelVisible(nameof(PageType.SettingsPopup), visible: true, immediate: false);
        UIAssistant.main.ShowPage(PageType.SettingsPopup);      // waits, as something moves
        Answer("CloseButton");
        WaitForPage(PageType.Store);
        // If the waiting frame stayed in the history, going back could bring the player to it
        // again, with no purchase left to end it.
        Assert.DoesNotContain(nameof(PageType.WaitingFrame), UIAssistant.main.HistoryToString());
    }

    [Fact]
    public void HeartsCostGoldAndGoldIsOneStepAway()
    {
        StartOnMap();
        (Profile["life"], Profile["gold"]) = (0, 10);
        BeginLevel();
        Decide("NotEnoughLifes/Frame/Wait/Buy");
        WaitForPage(PageType.Store);
        Injected.Key(Key.Escape);
        WaitForPage(PageType.NotEnoughLifes);
        // Leaving the shop without buying returns to the hearts' window and changes neither hearts
        // nor gold.
        Assert.Equal((0, 10), (Profile["life"], Profile["gold"]));
        Decide("NotEnoughLifes/Frame/Wait/Buy");
        WaitForPage(PageType.Store);
        Frames(20);
        Tap("SimpleLot/Buy");
        WaitForPage(PageType.WaitingFrame);
        Answer("Pay");
        Collect();
        var gold = Profile["gold"];
        // The gold has come but no heart was bought with it: the player is back on the map and has
        // to ask again.
        Assert.Equal((0, gold), (Profile["life"], Shown));
        BeginLevel();
        Decide("NotEnoughLifes/Frame/Wait/Buy");
        TakePicture("hearts-bought");
        Assert.Equal((5, gold - InventoryObject.Find("life")!.costGold), (Profile["life"], Profile["gold"]));
        Tap("NotEnoughLifes/Frame/Full/Button");
        WaitForPage(PageType.LevelStartPopup);
        Tap("LevelStartPopup/Frame/CloseButton");
        WaitForMap();
        Frames(60);
        Assert.Equal(Profile["gold"], Shown);

        // Ends at the window for missing hearts, so it needs a profile with no life.
        static void BeginLevel()
        {
            Tap("LevelListUI/Safe/Way/Play");
            WaitForPage(PageType.LevelStartPopup);
            Tap("LevelStartPopup/Frame/Play");
            WaitForPage(PageType.NotEnoughLifes);
        }
    }

    /// <summary>Where "Play" has just been there is a price now.</summary>
    [Theory]
    [InlineData("Play", PageType.NotEnoughLifes)]
    [InlineData("SUBoosterBomb", PageType.BuyItem)]
    public void WhoPressesPlayOutOfHabitPaysNothing(string first, PageType next)
    {
        Screen.Set(1280, 720);
        StartOnMap();
        (Profile.CurrentLevel, Profile["life"], Profile["gold"], Profile["bomb"]) = (20, 0, 5000, 0);
        LevelProfileUtils.SetCurrent(20);
        UIAssistant.main.ShowPage(PageType.LevelStartPopup);
        WaitForPage(PageType.LevelStartPopup);
        // Takes the place of Play on the screen, not the object, because the next window may have
        // its price at the same point.
        var play = Camera.Main!.ToScreen(SceneUtils.FindObject("LevelStartPopup/Frame/Play", false)!.Position);
        Tap($"LevelStartPopup/{first}");
        Frames(12);
        // Twelve frames after the first tap the new window must still ignore this one.
        Tap(play);
        Frames(20);
        Assert.Equal((next, 5000), (Page, Profile["gold"]));
        // The same point pays now. So the earlier tap did hit the price and was ignored for coming
        // too soon, not for missing it.
        Tap(play);
        Assert.True(Profile["gold"] < 5000);
    }

    [Theory]
    [InlineData("Fail")]
    [InlineData("CloseButton")]
    public void AnUnpaidPurchaseGivesNothingAndAnotherMayFollow(string ending)
    {
        StartOnMap();
        var gold = Profile["gold"];
        Order();
        // While the first order is unanswered a second is turned down with false.
        Assert.False(MechanicsAssistant.main.store.PurchaseIAP(MechanicsAssistant.main.store.iaps[0], "test"));     // one at a time
        Answer(ending);
        // A refused payment is explained by a message; closing the window is the player's own
        // choice and goes straight back to the shop.
        if (ending == "Fail")
            ReadWhy("store_refused_title");
        WaitForPage(PageType.Store);
        // Neither ending may count as a purchase, so the index stays at 0.
        Assert.Equal((gold, 0), (Profile["gold"], Profile.PurchaseIndex));
        Tap("SimpleLot/Buy");
        WaitForPage(PageType.WaitingFrame);
        Answer("Pay");
        Collect();
        Assert.True(Profile["gold"] > gold && Profile.IsPayableUser);
        Assert.Equal(Profile["gold"], Shown);
    }

    /// <summary>A booster's free time runs out in the shop: more of it is offered on the map, not over the word about the payment.</summary>
    [Fact]
    public void WhatTheMapHasToSayWaitsUntilTheShopIsLeft()
    {
        StartOnMap();
        Order();
        // The smallest amount of free time, so that it ends while the store's question is still
        // open.
        Profile["unlimited_bomb"] = 1;
        WaitUntil(() => Profile["unlimited_bomb"] == 0, "the bombs' time is over");
        Answer("Fail");
        ReadWhy("store_refused_title");
        // Thirty more frames in the shop give the popup a chance to come too early; it may appear
        // only after Escape.
        Frames(30);
        Injected.Key(Key.Escape);
        WaitForPage(PageType.BoosterTimeoutPopup);
    }

    /// <summary>Fails before it asks, or has no word for what it was asked for.</summary>
    sealed class LostStore(bool isSilent) : PlatformStore
    {
        public override void Open(IReadOnlyList<KelvoStore.IAP> catalogue) { }
        /// <summary>
        /// The silent store answers with a failure that has no text. The other throws while the
        /// argument is being made, so Answered is never called and the game has to end the wait
        /// itself.
        /// </summary>
        public override void Buy(KelvoStore.IAP product) => Answered(isSilent ? new(Result.Failed, "") : throw new InvalidOperationException("no connection"));
        public override void Finish(string transaction) { }
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void AStoreThatIsLostKeepsNobodyWaiting(bool isSilent)
    {
        var usual = KelvoStore.Platform;
        // The platform is shared by the whole process: it is replaced before the game starts and
        // put back in the finally block, or later tests would buy from the lost store.
        KelvoStore.Platform = new LostStore(isSilent);
        try
        {
            StartOnMap();
            Store.ShowStore("test");
            WaitForPage(PageType.Store);
            using var errors = new ExpectedErrors();
            // The second round shows that the first failure has not left a purchase open that
            // would block the next.
            for (var time = 0; time < 2; time++)
            {
                Tap("SimpleLot/Buy");
                ReadWhy("store_refused_title");
                Frames(20);
                Assert.Equal(PageType.Store, Page);
            }
            // Each thrown exception is reported once, hence two lines for two attempts; a plain
            // refusal is no error.
            Assert.Equal(isSilent ? 0 : 2, errors.Lines.Count);
        }
        finally
        {
            KelvoStore.Platform = usual;
        }
    }

    /// <summary>The game ends between the payment and the goods, in each of the moments where that can happen.</summary>
    [Theory]
    [InlineData("before it hears of it")]
    [InlineData("before the store forgets it")]
    [InlineData("never; somebody agrees later")]
    [InlineData("never; somebody agrees at once")]
    public void WhatWasPaidComesExactlyOnce(string ended)
    {
        StartOnMap();
        var gold = Profile["gold"];
        Order();
        // Wait leaves the payment undecided, Lose ends with it paid but unheard of, and Pay
        // completes it.
        Answer(ended.StartsWith("never", StringComparison.Ordinal) ? "Wait" : ended == "before it hears of it" ? "Lose" : "Pay");
        if (ended == "before the store forgets it")
        {
            // The goods have been given and the transaction noted in the profile. Writing the same
            // transaction back into the store's own record makes the store report it again at the
            // next start, when the profile must recognise it and give nothing.
            var paid = Profile.GetString("transactions", "");
            Preferences.SetText("PracticeStore", $"{paid}=gold_chest");
            Assert.Equal(gold + 8000, Profile["gold"]);
        }
        else
            Assert.Equal(gold, Profile["gold"]);
        if (ended.StartsWith("never", StringComparison.Ordinal))
        {
            ReadWhy("store_waits_title");
            // Agreed later, the reward comes on the map, after the shop is left and a service is
            // scheduled. Agreed at once, it comes while the shop is still open.
            if (ended == "never; somebody agrees later")
            {
                Injected.Key(Key.Escape);
                WaitForMap();
                Frames(700);
                ServiceAssistant.main.ScheduleService();
            }
            Collect();                                          // who is still in the shop gets it there
            Assert.Equal((gold + 8000, gold + 8000), (Profile["gold"], Shown));
        }
        // The first start settles what was pending, and the second shows that nothing is given
        // again. After both there is one purchase, 8000 more gold, and an empty store record.
        for (var start = 0; start < 2; start++)
        {
            StartAnew();
            Start();
            // Only the lost answer still has its reward to show at the first start.
            if (start == 0 && ended == "before it hears of it")
                Collect();
            else
                WaitForMap();
            Frames(30);
            Assert.Equal((gold + 8000, gold + 8000, 1), (Profile["gold"], Shown, Profile.PurchaseIndex));
            Assert.Equal("", Preferences.GetText("PracticeStore"));
        }
    }

    [Theory]
    [MemberData(nameof(Seeds), 3)]
    public void WhateverAPlayerPressesTheGoldIsRight(int seed)
    {
        StartOnMap();
        Profile.CurrentLevel = seed % 2 == 0 ? 20 : 13;         // where some lots are still locked
        Profile["life"] = 2;
        Profile["gold"] = 2000;
        var offers = MechanicsAssistant.main.offers;
        // Short times, 60 active and 30 finishing, let the offers go through their states while
        // the player wanders.
        foreach (var offer in offers.offers)
        {
            (offer.activityParameters.active, offer.activityParameters.finishing) = (60, 30);
            MechanicsAssistant.main.activity.SetState(offers.FindEntity(offer.Guid)!, ActivityState.Announce);
        }
        var opener = Device.LinkOpener;
        // Links the player happens to press count as opened without leaving the test.
        Device.LinkOpener = static _ => true;
        var player = new Wanderer(seed);
        try
        {
            for (var i = 0; i < 250; i++)
            {
                // Chance alone might seldom reach the shop, so it is opened from the map on steps
                // 0, 25, 50 and so on, and the bomb's window on steps 30, 70, 110 and so on. On
                // another page the step is the player's own.
                if (i % 25 == 0 && Page == PageType.LevelList)
                    Store.ShowStore("test");
                if (i % 40 == 30 && Page == PageType.LevelList)
                    ItemBuyPopup.Show(InventoryObject.Find("bomb")!, null);     // leads to the shop and back
                player.Act();
            }
            // Back to the map, and through the windows of what somebody agreed to meanwhile.
            for (var rest = 0; rest < 60; rest = Page == PageType.LevelList && !ServiceAssistant.main.IsServiceBusy() && CPanel.uiAnimation == 0 ? rest + 1 : 0)
                if (Page == PageType.LevelList)
                    Frames(12);
                else
                    player.Act();
            // The loop above ends only after sixty passes in a row that found the map with no
            // service busy and nothing moving. One disturbed pass sets the count back to zero, so
            // a late window is dealt with before the gold is compared.
            Screen.Set(720, 1280);
            WaitForMap();
        }
        catch (Exception error)
        {
            // The failure carries the story of what was pressed, without which a random run could
            // hardly be understood.
            Assert.Fail($"{error.Message}\n{player.Story}");
        }
        finally
        {
            Device.LinkOpener = opener;
        }
        Frames(60);
        Assert.False(UIAssistant.main.IsPageVisible(PageType.Store));
        Assert.True(Profile["gold"] == Shown, $"{Profile["gold"]} owned, {Shown} shown: {player.Story}");
    }
}
