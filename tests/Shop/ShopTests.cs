/*
 * Checks what the shop shows, gives away and sells, in upright and wide layouts. Open starts a
 * game and goes to the shop, OpenAgain does the same from a map already there, and Shelves and On
 * read the lots that are on the page. The player's level decides what is shown or locked, so it is
 * set before the page opens. Gold and items are written straight into the profile, then the
 * buttons are pressed and the profile is compared. A last test covers the choice between two saved
 * games.
 */
using Lirra.Tests.Journeys;

namespace Lirra.Tests.Shop;

/// <summary>The shop's page, its gift of the day, and what it sells for gold.</summary>
public class ShopTests : GameTest
{
    /// <summary>
    /// The days run from Sunday, which is 0, to Saturday, which is 6; the date sum in the gift's
    /// test relies on these numbers.
    /// </summary>
    static readonly DayOfWeek[] days = Enum.GetValues<DayOfWeek>();

    static void Open(int level = 20)
    {
        StartOnMap();
        OpenAgain(level);
    }

    /// <summary>
    /// Needs a game that already stands on the map. The level is set before the page is shown,
    /// because the lots are chosen by it.
    /// </summary>
    static void OpenAgain(int level)
    {
        Profile.CurrentLevel = level;
        Store.ShowStore("test");
        WaitForPage(PageType.Store);
        Frames(30);
    }

    /// <summary>All but what costs gold.</summary>
    static string Shelves => string.Join(" ", UIAssistant.main.GetPanel(PageType.Store)!.Object.GetAllBelow<LotCell>()
        .Where(static cell => cell.Object.Parent!.Name != "ForGold").Select(static cell => cell.Get<PaidLotView>()?.IAP?.id ?? cell.Object.Name));

    [Theory]
    [InlineData(720, 1280, "HighFreeLot")]
    [InlineData(1280, 720, "WideFreeLot")]
    public void TheShortListLeadsToTheLongOne(int width, int height, string gift)
    {
        Screen.Set(width, height);
        Open();
        TakePicture("store-short");
        // The gift's card is named after the layout, and the short list ends with the button that
        // leads to the long one.
        Assert.Equal($"{gift} gold_pile gold_bag gold_chest MoreLots", Shelves);
        Tap("MoreLots/Button");
        Frames(60);
        TakePicture("store-all");
        // The expected order is that of the catalogue, with only the lots of type Bank.
        var all = string.Join(" ", MechanicsAssistant.main.store.iaps.Where(static lot => lot.type == KelvoStore.IAPType.Bank).Select(static lot => lot.id));
        Assert.Equal($"{gift} {all}", Shelves);

        Tap($"{gift}/Take");
        Frames(120);
        // Once taken, the gift leaves the list, and the rest keeps its order.
        Assert.Equal(all, Shelves);
        Injected.Key(Key.Escape);
        WaitForMap();
        // A lower level puts the hamper in front. The gift stays away, as it has been taken today,
        // and the list is short again.
        OpenAgain(level: 13);
        Assert.Equal("hamper gold_pile gold_bag gold_chest MoreLots", Shelves);
    }

    [Fact]
    public void ADoubleClickForMoreLetsTheCardsComeOnce()
    {
        Open();
        Tap("MoreLots/Button");
        // The second tap falls while the short list is still leaving. It must not start the new
        // cards' clip early, or they would come twice.
        Tap("MoreLots/Button");
        Assert.False(UIAssistant.main.GetPanel(PageType.Store)!.GetBelow<LotCell>()!.Get<ClipPlayer>()!.IsPlayingClip("ShowBankLot"), "they come while the short list still goes");
    }

    [Theory]
    [InlineData(0)]         // the page closes before the first coin has landed
    [InlineData(10)]
    [InlineData(120)]
    public void TheGiftIsTheDaysOwnAndCountsHoweverThePageCloses(int frames)
    {
        StartOnMap();
        Profile.CurrentLevel = 20;
        Profile["life"] = 3;
        var feature = MechanicsAssistant.main.freeDailyLot;
        foreach (var day in days)
        {
            // The game clock comes to noon of the next such day.
            var now = Profile.SyncTime;
            // If it is Wednesday (3) and Sunday (0) is wanted, (0 - 3 + 7) % 7 + 7 = 11 days are
            // added. The added week keeps the clock moving forward even when the weekday is
            // already right but noon has passed, and makes it a new day for the gift.
            Profile.TimeBias += now.Date.AddDays(((int)day - (int)now.DayOfWeek + 7) % 7 + 7).AddHours(12) - now;
            // Read only after the clock has moved, since the gift depends on the day.
            var expected = feature.GetFreeLot().reward[0];
            Assert.Equal(day, feature.GetFreeLot().dayOfWeek);
            var before = Profile[expected.itemId];
            Store.ShowStore("test");
            WaitForPage(PageType.Store);
            Assert.DoesNotContain(SceneUtils.FindObject("HighFreeLot", false)!.GetAllBelow<Label>(), static label => label.Text.Contains(LocalizationAssistant.main["seconds"]));
            Tap("HighFreeLot/Take");
            // From zero frames, when the page closes at once, to 120; the gift has to count the
            // same whenever Escape comes.
            Frames(frames);
            Injected.Key(Key.Escape);
            WaitForMap();
            Frames(40);
            Assert.False(feature.IsAvailable());
            var amount = RewardUtils.ProfileAmount(expected.itemId, expected.count);
            // Endless time is kept in ticks and runs down from the moment it is given, so up to
            // twenty seconds may be missing by now.
            Assert.InRange(Profile[expected.itemId] - before, amount - 20 * TimeSpan.TicksPerSecond, amount);
            // No counter on the map may still owe a difference after the page was closed early.
            Assert.All(LevelListUI.main!.Object.GetAllBelow<InventoryItemCounter>(), static counter => Assert.Equal(0, counter.GetDiff()));
        }
    }

    [Fact]
    public void PricesThatComeLateLeaveTheBadgeAsItWas()
    {
        Open();
        Tap("MoreLots/Button");
        Frames(60);
        var page = UIAssistant.main.GetPanel(PageType.Store)!;
        var before = page.GetBelow<LotCloud>()!.text!.Text;
        // Stands for the store answering after the page was built. The lots are refreshed, and
        // there must still be one badge with the same text, not a second or a changed one.
        page.Get<Store>()!.OnStoreInitialized();
        Frames(2);
        Assert.Equal(before, Assert.Single(page.Object.GetAllBelow<LotCloud>()).text!.Text);
    }

    [Fact]
    public void GoldBuysPacksAndNobodyPaysForNothing()
    {
        Open();
        var endless = InventoryObject.Find("unlimited_lifes")!;
        var hearts = SceneUtils.FindObject("Safe/High/Content/ForGold/Hearts/Buy", false)!.Get<ItemBuy>()!;
        var hour = SceneUtils.FindObject("Safe/High/Content/ForGold/EndlessHearts/Buy", false)!.Get<ItemBuy>()!;
        Profile["gold"] = 5000;
        // With nothing to gain the purchase is not made, so the gold stays.
        hearts.OnBuyItem();                                     // all five are there
        Assert.Equal((5000, 5), (Profile["gold"], Profile["life"]));
        Profile["life"] = 1;
        hearts.OnBuyItem();
        // The pack fills the hearts up to five for one price, however many were missing.
        Assert.Equal((5000 - InventoryObject.Find("life")!.costGold, 5), (Profile["gold"], Profile["life"]));
        Profile["life"] = 2;
        var gold = Profile["gold"];
        hour.OnBuyItem();
        // The endless hour also fills the hearts. It can be compared exactly because no frame has
        // passed in which it could run down.
        Assert.Equal((gold - endless.costGold, 5, TimeSpan.TicksPerHour), (Profile["gold"], Profile["life"], Profile["unlimited_lifes"]));

        Injected.Key(Key.Escape);
        WaitForMap();
        var bought = 0;
        var (bomb, owned) = (InventoryObject.Find("bomb")!, Profile["bomb"]);
        ItemBuyPopup.Show(bomb, () => bought++);
        WaitForPage(PageType.BuyItem);
        TakePicture("buy");
        // One gold too few leads to the shop, which notes the item that sent the player there.
        Profile["gold"] = bomb.costGold - 1;
        Decide("BuyItem/Frame/Buy");
        WaitForPage(PageType.Store);
        Assert.Equal("buy_bomb", LotView.SourceType);
        Injected.Key(Key.Escape);
        // Escape returns to the window the purchase began in, so it can be finished with the right
        // sum.
        WaitForPage(PageType.BuyItem);
        Assert.False(UIAssistant.main.IsPageVisible(PageType.Store));       // the player has left it
        Profile["gold"] = bomb.costGold;
        Decide("BuyItem/Frame/Buy");
        WaitForMap();
        // The callback has run once: the attempt that ended in the shop did not count.
        Assert.Equal((0, owned + bomb.packCount, 1), (Profile["gold"], Profile["bomb"], bought));

        // There is gold for two packs, so a second purchase would not fail for lack of money. One
        // price left and a total of two callbacks, one of them from before, show that the second
        // press was ignored.
        Profile["gold"] = 2 * bomb.costGold;
        ItemBuyPopup.Show(bomb, () => bought++);
        WaitForPage(PageType.BuyItem);
        var window = UIAssistant.main.GetPageComponent<ItemBuyPopup>(PageType.BuyItem)!;
        window.OnButtonBuy();
        window.OnButtonBuy();                                   // two fingers
        WaitForMap();
        Assert.Equal((bomb.costGold, 2), (Profile["gold"], bought));
    }

    /// <summary>
    /// Finds a lot on the shelf of one layout, "High" or "Wide". Inactive objects are left out, so
    /// null also means that it is not shown.
    /// </summary>
    static GameObject? On(string shelf, string lot) => SceneUtils.FindObject($"Safe/{shelf}/Content/{lot}", false);

    [Theory]
    [InlineData(720, 1280, "High")]
    [InlineData(1280, 720, "Wide")]
    public void WhatIsTooDearLeadsToGoldAndTheRestAsksFirst(int width, int height, string shelf)
    {
        Screen.Set(width, height);
        Open(level: 21);
        Tap("MoreLots/Button");
        Frames(60);
        var list = On(shelf, "Items")!.GetAbove<ScrollView>()!;
        list.Position = new(1, 0);                              // the shelf of things for gold
        Frames(20);
        TakePicture("store-for-gold");
        // The endless hearts cost 900, as 1000 gold later leave 100, so 750 is too little.
        Profile["gold"] = 750;
        Tap("EndlessHearts/Buy");
        Frames(24);
        TakePicture("store-too-dear");
        Assert.True(HintUI.HasActiveHintFor(SceneUtils.FindObject("Roof/Gold/Text", false)));
        var lot = On(shelf, "Items/SimpleLot")!.Box!;
        // The list has scrolled back to the lots that sell gold: the first is on the screen, in
        // the upper or middle part of it.
        Assert.InRange(Camera.Main!.ToScreen(lot.Object.Position).Y, 0, Screen.Height * 0.8f);
        Assert.InRange(Camera.Main!.ToScreen(lot.Object.Position).X, 0, Screen.Width);

        // Now there is enough, so the same button asks for consent first; closing that window
        // costs nothing.
        Profile["gold"] = 1000;
        list.Position = new(1, 0);
        Frames(20);
        Tap("EndlessHearts/Buy");
        WaitForPage(PageType.BuyItem);
        Frames(20);
        TakePicture("store-asks");
        Tap("BuyItem/Frame/CloseButton");
        WaitForPage(PageType.Store);
        Assert.Equal((1000, 0), (Profile["gold"], Profile["unlimited_lifes"]));
        Tap("EndlessHearts/Buy");
        WaitForPage(PageType.BuyItem);
        Decide("BuyItem/Frame/Buy");
        WaitForPage(PageType.Store);
        Frames(20);
        TakePicture("store-bought");
        Assert.Equal(100, Profile["gold"]);
        // The hour is already running, so up to a minute may be gone.
        Assert.InRange(Profile["unlimited_lifes"], TimeSpan.TicksPerMinute * 59, TimeSpan.TicksPerHour);

        Profile["gold"] = 1000;                                 // the purse of the window that asks leads back to the shelves
        Tap("EndlessHearts/Buy");
        WaitForPage(PageType.BuyItem);
        Tap("BuyItem/Gold");
        WaitForPage(PageType.Store);
        Injected.Key(Key.Escape);
        WaitForMap();
    }

    [Fact]
    public void WhatCannotBeUsedYetSaysFromWhen()
    {
        // At level 13 the pack and the shaker are still locked, and their buttons carry a cover
        // that level 21 no longer has.
        Open(level: 13);
        Profile["gold"] = 5000;
        TakePicture("store-locked");
        Assert.NotNull(On("High", "Packs/HighPackLot/Buy/Until/Cover"));
        // There is plenty of gold, so the lock alone stops this purchase; the page stays where it
        // is.
        Tap("HighPackLot/Buy");
        Frames(20);
        TakePicture("store-locked-hint");
        Assert.Equal(PageType.Store, Page);
        Assert.NotNull(On("High", "ForGold/Shaker/Buy/Until/Cover"));
        Injected.Key(Key.Escape);
        Frames(20);
        Injected.Key(Key.Escape);
        WaitForMap();
        OpenAgain(level: 21);
        Tap("MoreLots/Button");
        Frames(60);
        Assert.Null(On("High", "Packs/HighPackLot/Buy/Until/Cover"));
        Assert.Null(On("High", "ForGold/Shaker/Buy/Until/Cover"));
    }

    [Fact]
    public void OfTwoSavedGamesOneHasToBeChosen()
    {
        StartOnMap();
        var answers = new List<bool>();
        // The default profile plays the other saved game, and the list collects each answer the
        // window gives.
        UserProfilePopup.ShowUserProfilePopup(UserProfileUtils.GetDefaultProfile(), answers.Add);
        WaitForPage(PageType.UserProfilePopup);
        Tap("Cards/Cloud/Choose");                              // meant for the map, over which the window has come by itself
        TakePicture("profiles");
        Injected.Key(Key.Escape);
        Tap(new Vector2(5, 5));
        Frames(20);
        // The early tap, Escape and the tap beside the window have all been ignored, since no
        // choice was made by them.
        Assert.Equal((PageType.UserProfilePopup, 0), (Page, answers.Count));
        Tap("Cards/Here/Choose");
        WaitForMap();
        // Choosing the game that is here answers false, exactly once.
        Assert.Equal([false], answers);
    }
}
