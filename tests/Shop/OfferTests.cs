/*
 * Plays the limited-time offers through the game's own map, windows and practice store. A test
 * typically puts an offer into a state, by hand or through its start condition, lets frames pass,
 * and then looks at the window, the sign at the right of the map, the remaining time and the
 * profile. Later carries a game over restarts with its clock moved on. The helpers work on one
 * running game, so StartOnMap comes before them; the tests of price texts and reminders do without
 * it.
 */
using Lirra.Tests.Journeys;

namespace Lirra.Tests.Shop;

public class OfferTests : GameTest
{
    static Offers Offers => MechanicsAssistant.main.offers;

    /// <summary>
    /// The full price is the price divided by what the sale leaves: 4.99 / 0.5 = 9.98, 1234.5 /
    /// 0.75 = 1646, 600 / 0.6 = 1000. Currency sign, separators and number of decimals follow the
    /// given text, and a text without a number comes back as it was.
    /// </summary>
    [Theory]
    [InlineData("$4.99", 4.99f, 50, "$9.98")]
    [InlineData("$4.99", 4.99f, 0, "$4.99")]
    [InlineData("4,99€", 4.99f, 50, "9,98€")]
    [InlineData("$1,234.56", 1234.56f, 50, "$2,469.12")]
    [InlineData("1.234,56€", 1234.56f, 50, "2.469,12€")]
    [InlineData("CHF1’234.50", 1234.5f, 25, "CHF1’646.00")]
    [InlineData("¥600", 600, 40, "¥1000")]
    [InlineData("1.200₫", 1200, 50, "2.400₫")]
    [InlineData("499₽", 499, 50, "998₽")]
    [InlineData("R$19,90", 19.9f, 50, "R$39,80")]
    [InlineData("KD1.500", 1.5f, 50, "KD3.000")]
    [InlineData("KD1,234.500", 1234.5f, 50, "KD2,469.000")]
    [InlineData("N/A", 1, 50, "N/A")]
    public void TheFullPriceIsWrittenLikeTheDiscounted(string text, float price, int sale, string expected)
        => Assert.Equal(expected, Offers.GetOriginalPriceString(text, price, sale));

    /// <summary>
    /// The phases are gaps between reminders, and the last one repeats: "3, 5" gives 3, then 3 + 5
    /// = 8, 13 and 18. No phases, or a phase of zero, give no reminder.
    /// </summary>
    [Theory]
    [InlineData("3, 5", "3 8 13 18")]
    [InlineData("2", "2 4 6 8 10 12 14 16 18 20")]
    [InlineData("", "")]
    [InlineData("0", "")]
    public void RemindersComeAfterSoManyLevels(string phases, string expected)
    {
        // Removing empty entries turns "" into an empty list; int.Parse would throw on it.
        var offers = new Offers { showOfferPhase = [.. phases.Split(", ", StringSplitOptions.RemoveEmptyEntries).Select(int.Parse)] };
        Assert.Equal(expected, string.Join(" ", Enumerable.Range(1, 20).Where(offers.IsReminderDue)));
    }

    [Theory]
    [InlineData(720, 1280)]
    [InlineData(1280, 720)]
    public void EveryOfferHasItsWindowAndSignAndEndsWhenItIsBought(int width, int height)
    {
        Screen.Set(width, height);
        StartOnMap();
        foreach (var offer in Offers.offers)
        {
            var product = MechanicsAssistant.main.store.GetIAPByID(offer.priceInappId)!;
            // ToArray reads the amounts now. A lazy query would read them in the last assertion,
            // after the purchase, and find no difference.
            var before = product.reward.Select(element => Profile[element.itemId]).ToArray();
            MechanicsAssistant.main.activity.SetState(Offers.FindEntity(offer.Guid)!, ActivityState.Active);
            offer.activityParameters.Duration = 11048;
            Frames(3);
            Assert.True(LevelListUI.main!.HasSidebarRightItem(offer.Guid));
            TakePicture($"sign-{offer.Guid}");
            TapOffer(offer);
            Frames(50);
            TakePicture($"offer-{offer.Guid}");
            Tap(new Vector2(4, Screen.Height / 2));             // the player opened it, and may leave it by a tap beside it
            WaitForMap();

            TapOffer(offer);
            // The Cheshire window has its button directly below the page, "OfferCheshire/Buy"; the
            // others have a frame between, as in "OfferHat/Frame/Buy".
            Tap($"{offer.pageType}{(offer.pageType == PageType.OfferCheshire ? "" : "/Frame")}/Buy");
            WaitForPage(PageType.WaitingFrame);
            Tap("PracticeStorePopup/Frame/Pay");
            WaitForPage(PageType.RewardPopup);
            Tap("RewardPopup/Collect");
            WaitForMap();
            Assert.Equal(ActivityState.Completed, Offers.FindOfferState(offer.Guid));
            Assert.False(LevelListUI.main.HasSidebarRightItem(offer.Guid));
            // Zip pairs each reward with the amount owned before, in the same order, and each has
            // to have grown.
            Assert.All(product.reward.Zip(before), pair => Assert.True(Profile[pair.First.itemId] > pair.Second));
        }
    }

    static void TapOffer(OfferParameters offer)
    {
        Tap(offer.sidebarPrefab!.Object.Name);
        WaitForPage(offer.pageType);
    }

    /// <summary>Each time, not only the first.</summary>
    [Theory]
    [InlineData("cheshire", "OfferCheshire/Time/Body")]
    [InlineData("lifes-hat", "OfferHat/Frame/Time/Body")]
    public void TheClockSlipsIntoItsPlace(string guid, string clock)
    {
        StartOnMap();
        // The second round shows that the movement starts again from its beginning when the page
        // is reopened.
        for (var time = 1; time <= 2; time++)
        {
            Offers.ShowOfferPage(guid);
            Frames(3);
            var place = SceneUtils.FindObject(clock, includeInactive: false)!.Box!;
            // After three frames the clock is still 10 to 60 units above its place, and thirty
            // frames later it stands exactly there.
            Assert.InRange(place.AnchoredPosition.Y, 10, 60);
            Frames(30);
            Assert.Equal(Vector2.Zero, place.AnchoredPosition);
            Injected.Key(Key.Escape);
            WaitForMap();
        }
    }

    /// <summary>
    /// Restarts twice: the clock is moved in the freshly loaded game and saved, and the second
    /// start is the one that meets the new time. So the offers see the jump as time spent away, not
    /// as a leap during play. The caller waits for the map or a window itself.
    /// </summary>
    static void Later(TimeSpan time)
    {
        ProfileAssistant.main.Save();
        StartAnew();
        Start();
        Profile.TimeBias += time;
        ProfileAssistant.main.Save();
        StartAnew();
        Start();
    }

    [Fact]
    public void TheFirstBasketRunsOnTheGamesClockAcrossRestarts()
    {
        StartOnMap();
        var basket = Offers.offers[0];
        // Level 11 has to be finished, so the current level 12 meets the condition. Setting the
        // level alone is not enough here; the event below makes the game look at it.
        basket.activityParameters.startCondition = new() { type = ConditionType.LevelFinished, parameter = "11" };     // journeys go without
        Profile.CurrentLevel = 12;
        EventsAssistant.main.Event.LevelUnlocked.Invoke();
        Assert.Equal(ActivityState.Active, Offers.FindOfferState(basket.Guid));
        WaitForPage(PageType.Offer1Day);
        Frames(60);
        // The remaining time is in seconds: 64800 is 18 hours, less the few that the window took
        // to come.
        Assert.InRange(Offers.FindOfferDuration(basket.Guid), 64790, 64800);
        Injected.Key(Key.Escape);
        WaitForMap();

        Later(TimeSpan.FromHours(10));
        WaitForMap();
        // Ten hours are 36000 seconds, which leaves 28800, or eight hours. The 60 seconds of slack
        // cover the restarts.
        Assert.InRange(Offers.FindOfferDuration("first-day"), 64800 - 36000 - 60, 64800 - 36000);
        Assert.True(LevelListUI.main!.HasSidebarRightItem("first-day"));

        Later(TimeSpan.FromDays(9));                            // its last hours have waited for the player
        WaitForPage(PageType.Offer1Day);
        Assert.Equal(ActivityState.Finishing, Offers.FindOfferState("first-day"));
        Injected.Key(Key.Escape);
        WaitForMap();
        Assert.True(LevelListUI.main!.HasSidebarRightItem("first-day"));
        // The finishing time began only with the last start, and seven hours are more than it
        // lasts.
        Later(TimeSpan.FromHours(7));
        WaitForMap();
        Assert.Equal(ActivityState.Completed, Offers.FindOfferState("first-day"));
        Assert.False(LevelListUI.main!.HasSidebarRightItem("first-day"));
    }

    /// <summary>Their windows are one page. The clock of an offer that nobody has seen would stand still for ever.</summary>
    [Fact]
    public void BothHatsAreShownWhenTheyBeginTogether()
    {
        StartOnMap();
        string[] hats = ["lifes-hat", "gold-hat"];
        // Both are announced before a frame passes, so they compete for the same page.
        foreach (var hat in hats)
            MechanicsAssistant.main.activity.SetState(Offers.FindEntity(hat)!, ActivityState.Announce);
        foreach (var hat in hats)
        {
            WaitForPage(PageType.OfferHat);
            Assert.Equal(hat, OfferBaseUI.offerParameters.Guid);
            Injected.Key(Key.Escape);
            // Both windows have the same page type, so without this wait the next WaitForPage
            // could be content with the window that is just closing.
            WaitUntil(() => Page == PageType.LevelList, "it has closed");
        }
        WaitForMap();
        Assert.All(hats, static hat => Assert.True(Offers.FindOfferParameters(hat)!.activityParameters.IsTimerActive));
    }

    /// <summary>
    /// Sets the state directly, without the offer's start condition, and gives the game five frames
    /// to react to it.
    /// </summary>
    static void Enter(string guid, ActivityState state)
    {
        MechanicsAssistant.main.activity.SetState(Offers.FindEntity(guid)!, state);
        Frames(5);
    }

    [Fact]
    public void AnOfferWaitsForWhoHasClosedTheGameBeforeItsWindowCame()
    {
        StartOnMap();
        // The open popup covers the map, so the offer's window cannot come before the game is
        // closed.
        UIAssistant.main.ShowPage(PageType.LevelStartPopup);
        WaitForPage(PageType.LevelStartPopup);
        Enter("first-day", ActivityState.Announce);
        Enter("first-day", ActivityState.Active);
        Later(TimeSpan.FromDays(9));
        WaitForPage(PageType.Offer1Day);
        // Nine days have passed, yet the full 18 hours are left: the clock starts with the window,
        // not with the state.
        Assert.InRange(Offers.FindOfferDuration("first-day"), 64790, 64800);
        Assert.True(Offers.FindEntity("first-day")!.Parameters.IsTimerActive);
    }

    [Fact]
    public void WhoHasTheHatIsNotOfferedIt()
    {
        StartOnMap();
        Enter("lifes-hat", ActivityState.Active);
        Assert.True(LevelListUI.main!.HasSidebarRightItem("lifes-hat"));
        // Owning the reward takes the sign away although the offer is still active.
        Profile["hat_rose"] = 1;                                // bought for gold meanwhile
        Frames(5);
        Assert.False(LevelListUI.main.HasSidebarRightItem("lifes-hat"));
        Enter("lifes-hat", ActivityState.Finishing);
        Assert.False(LevelListUI.main.HasSidebarRightItem("lifes-hat"));
        Frames(60);
        Assert.Equal(PageType.LevelList, Page);
        // Even a direct request opens no window for a hat that is owned.
        Offers.ProcessOffer("lifes-hat");
        Frames(20);
        Assert.Equal(PageType.LevelList, Page);
        Enter("gold-hat", ActivityState.Announce);              // another hat
        WaitForPage(PageType.OfferHat);
    }

    [Fact]
    public void AnOfferThatRanOutSellsNoMore()
    {
        StartOnMap();
        Enter("first-day", ActivityState.Active);
        TapOffer(Offers.FindOfferParameters("first-day")!);
        // The offer ends behind its open window. The tap on Buy must then leave the page as it is
        // and not lead to the waiting frame.
        Enter("first-day", ActivityState.Completed);
        Tap("Offer1Day/Frame/Buy");
        Frames(20);
        TakePicture("offer-over");
        Assert.Equal(PageType.Offer1Day, Page);
    }

    [Fact]
    public void AnOfferThatBeginsInALevelWaitsForTheMapAndMustBeAnswered()
    {
        StartOnMap();
        var offer = Offers.offers[0];
        UIAssistant.main.ShowPage(PageType.SettingsPopup);
        WaitForPage(PageType.SettingsPopup);
        MechanicsAssistant.main.activity.SetState(Offers.FindEntity(offer.Guid)!, ActivityState.Finishing);
        Frames(10);
        // Another popup is open, so the offer's window has to wait until that is closed.
        Assert.Equal(PageType.SettingsPopup, Page);
        Injected.Key(Key.Escape);
        WaitForPage(offer.pageType);
        // This window came by itself, so a tap beside it does not close it, unlike one the player
        // opened from the sign. Escape counts as an answer.
        Tap(new Vector2(4, 640));
        Frames(20);
        Assert.Equal(offer.pageType, Page);
        Injected.Key(Key.Escape);
        WaitForMap();
    }
}
