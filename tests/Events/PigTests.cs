/*
 * Plays the sale of the piggy bank through the game's own windows, from the map over the practice
 * store to the broken pig, and checks the gold in the profile and in the pig. Tests set out from
 * Prepare, which leaves the player on the map with a pig of the wanted level and content. Those
 * that buy go on with Buy, which has to start from the map. Gold is compared with a reading taken
 * before the step under test, so the place of that reading matters. Restarts, a crash and payments
 * that are agreed to late check that gold is neither lost nor paid twice.
 */
using Lirra.Tests.Play;

namespace Lirra.Tests.Events;

public class PigTests : EventJourney
{
    /// <summary>
    /// Looked up anew at each use, so after a purchase, a reload or a restart it gives the bank
    /// that the game holds then.
    /// </summary>
    static PiggyBank Pig => (PiggyBank)MechanicsAssistant.main.safes.GetSafe(SafeType.PiggyBank)!;

    /// <summary>Level 35 is won: the first pig moves in.</summary>
    static void Prepare(int level = 1, int gold = 0)
    {
        StartAtLevel(35);
        ForbidRaces();
        // The stored index counts from 0 and the argument from 1, so level 5 is written as 4.
        Profile.GetSafeData(SafeType.PiggyBank).lvlIdx = level - 1;
        WinLevels(1);
        // Gold goes in after the win, when there is a pig to hold it.
        if (gold > 0)
            Pig.AddGold(gold);
        WaitForMap();
    }

    /// <summary>
    /// The ending names a button of the practice store. "Pay" ends with the pig sold, while "Wait"
    /// and "Lose" end with a warning, which the caller has to close before the map can be used
    /// again.
    /// </summary>
    static void Buy(string ending = "Pay")
    {
        Tap($"Pig{Pig.CurrentLevel}Widget");
        WaitForPage(PageType.PiggyBankPopup);
        Tap("PiggyBankPopup/Frame/Buy");
        WaitForPage(PageType.WaitingFrame);
        Frames(20);
        Tap($"PracticeStorePopup/Frame/{ending}");
        WaitForPage(ending == "Pay" ? PageType.PiggyBankUpgradePopup : PageType.WarningPopup);
    }

    /// <summary>The second payment would come for a pig that is no longer there, or for the next one, which is empty.</summary>
    /// <param name="isGone">somebody has agreed while the player looked at the pig</param>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void WhileAPaymentWaitsThePigIsNotSoldAgain(bool isGone)
    {
        Prepare(gold: 1600);
        var gold = Profile["gold"];
        Buy("Wait");
        Tap("WarningPopup/Frame/Button");
        WaitForMap();
        Tap("Pig1Widget");
        WaitForPage(PageType.PiggyBankPopup);
        // If nobody is to agree yet, the condition holds at once, and the next tap meets the open
        // payment, which brings a warning. Otherwise the test waits until the sale has gone
        // through behind the window, and the tap on the old pig leads straight to the popup of the
        // finished sale.
        WaitUntil(() => !isGone || Pig.CurrentLevel == 2, "somebody agrees");
        Tap("PiggyBankPopup/Frame/Buy");
        if (!isGone)
        {
            WaitForPage(PageType.WarningPopup);
            Tap("WarningPopup/Frame/Button");
        }
        WaitForPage(PageType.PiggyBankUpgradePopup);
        // Both ways end alike: 1600 is paid once, the second pig is there and one purchase is
        // counted.
        Assert.Equal((gold + 1600, 2, 1), (Profile["gold"], Pig.CurrentLevel, Profile.PurchaseIndex));
    }

    /// <summary>The connection breaks after the player has paid, and at the second try it doesn't.</summary>
    [Fact]
    public void WhoHasPaidTwiceGetsGoldTwice()
    {
        Prepare(gold: 1600);
        var gold = Profile["gold"];
        // This try ends with a warning and brings no gold yet, so the check after the second one
        // finds 1600 just once.
        Buy("Lose");
        Tap("WarningPopup/Frame/Button");
        WaitForMap();
        Buy();
        Assert.Equal((gold + 1600, 2), (Profile["gold"], Pig.CurrentLevel));
        StartAnew();
        Start();
        WaitForPage(PageType.RewardPopup);
        // After the restart the lost payment counts too and brings 1500 on top of the 1600. The
        // second pig is not sold by it, and the purchase count is now 2.
        Assert.Equal((gold + 1600 + 1500, 2, 2), (Profile["gold"], Pig.CurrentLevel, Profile.PurchaseIndex));
    }

    [Theory]
    [InlineData(720, 1280)]
    [InlineData(1280, 720)]
    public void EachPigGivesItsGoldAndMakesRoomForTheNext(int width, int height)
    {
        Screen.Set(width, height);
        Prepare();
        TakePicture("pig-0-map");
        Tap("Pig1Widget");
        WaitForPage(PageType.PiggyBankPopup);
        Frames(40);
        TakePicture("pig-1-empty");
        Assert.Equal("The rosy Clink", SceneUtils.FindObject("PiggyBankPopup/Frame/Ribbon/Text", includeInactive: false)!.Get<Label>()!.Text);
        Tap("PiggyBankPopup/Frame/Table/Joke");
        Frames(20);
        TakePicture("pig-1-joke");
        Assert.Equal("The smallest. Don’t tell him.", SceneUtils.FindObject("HintUI", includeInactive: false)!.GetBelow<Label>()!.Text);
        Tap("PiggyBankPopup/Frame/Table/Joke");
        Frames(20);
        Tap("PiggyBankPopup/Frame/Info");
        WaitForPage(PageType.PiggyBankInfoPopup);
        TakePicture("pig-info");
        Tap("PiggyBankInfoPopup/Frame/Button");
        WaitForPage(PageType.PiggyBankPopup);
        Tap("PiggyBankPopup/CloseButton");
        WaitForMap();

        var gold = Profile["gold"];
        Pig.AddGold(1600);
        Tap("Pig1Widget");
        WaitForPage(PageType.PiggyBankPopup);
        Frames(40);
        TakePicture("pig-2-round");
        Tap("PiggyBankPopup/CloseButton");
        WaitForMap();
        Buy();
        // The sale itself moves the gold, before the player has broken the pig or collected
        // anything. The windows that follow only show it.
        Assert.Equal((gold + 1600, 2, 0), (Profile["gold"], Pig.CurrentLevel, Pig.GetResourceCount(Inventory.gold)));
        Frames(40);
        TakePicture("pig-3-tap");
        Tap(new Vector2(width, height) / 2);
        Frames(17);
        TakePicture("pig-4-breaks");
        Frames(60);
        TakePicture("pig-5-broken");
        Tap("PiggyBankUpgradePopup/Collect");
        Injected.Click(Pointer.Position);                       // an eager player
        WaitForPage(PageType.NewPiggyAvailablePopup);
        Frames(40);
        TakePicture("pig-6-new");
        Tap("NewPiggyAvailablePopup/Frame/Button");
        WaitForMap();
        Frames(60);
        Assert.NotNull(SceneUtils.FindObject("Pig2Widget", includeInactive: false));
        // The same sum as right after the sale: neither Collect nor the extra click may pay again.
        Assert.Equal(gold + 1600, Profile["gold"]);
        Assert.All(LevelListUI.main!.Object.GetAllBelow<InventoryItemCounter>(), counter => Assert.Equal(0, counter.GetDiff()));
    }

    [Fact]
    public void TheLastPigGivesItsGoldToo()
    {
        Prepare(level: 5, gold: 8000);
        var (gold, cats) = (Profile["gold"], Profile["cheshire"]);
        Buy();
        // After the fifth pig the level goes back to 1, and 5 of "cheshire" come on top of the
        // 8000.
        Assert.Equal((gold + 8000, cats + 5, 1), (Profile["gold"], Profile["cheshire"], Pig.CurrentLevel));
        Frames(40);
        // The middle of a screen of 720 by 1280. No size is set in this test, so the point has to
        // change if the usual size does.
        Tap(new Vector2(360, 640));
        Frames(60);
        Tap("PiggyBankUpgradePopup/Collect");
        WaitForPage(PageType.PiggyBankCompletePopup);
        Frames(20);
        TakePictures("pig-7-all");
        TakeStrip("pig-8-fireworks");
        Tap("PiggyBankCompletePopup/Frame/Collect");
        WaitForMap();
        Assert.NotNull(SceneUtils.FindObject("Pig1Widget", includeInactive: false));
    }

    /// <summary>Four times the level's gold, as far as there is room.</summary>
    [Theory]
    [InlineData(25, 0, 100)]
    [InlineData(25, 2440, 60)]
    [InlineData(25, 2500, 0)]
    [InlineData(0, 0, 0)]
    public void AWonLevelFeedsThePig(int earned, int held, int eaten)
    {
        Prepare(gold: held);
        // Clears what an earlier win may have left, so that the pig's share depends on the earned
        // gold alone.
        SessionAssistant.main.CurrentReward.Reset();
        if (earned > 0)
            SessionAssistant.main.CurrentReward.AddInventory("gold", earned);
        MechanicsAssistant.main.StartRoutine(MechanicsAssistant.main.safes.Process(Safes.ProcessType.LevelComplete));
        // No frame has run since the routine was started, so the gold must be in the pig before
        // the routine first waits; the tape only shows it. For 25 gold 100 is due, but a pig that
        // holds 2440 of its 2500 takes 60.
        Assert.Equal(held + eaten, Pig.GetResourceCount(Inventory.gold));
        if (eaten == 0)
        {
            Assert.Equal(PageType.LevelList, Page);
            return;
        }
        WaitForPage(PageType.SafeTape);
        Frames(20);
        TakeStrip("pig-eats");
        WaitForMap();
    }

    /// <summary>It has its share as soon as the win is saved, and once.</summary>
    [Theory]
    [InlineData(PageType.LevelComplete, false)]
    [InlineData(PageType.TapToSkip, true)]
    [InlineData(PageType.SafeTape, true)]
    [InlineData(PageType.WinPopup, false)]
    public void TheGameMayEndBeforeThePigHasEaten(PageType moment, bool isKilled)
    {
        Prepare();
        var gold = Profile["gold"];
        LocationsAssistant.main.LoadLevel(36);
        WaitUntil(static () => Bot.CanAct, "the level can be played");
        SessionAssistant.main.MovesCount = 3;                   // each one left over makes the show longer
        // Both flags together let the level end as won without a move being played.
        SessionAssistant.main.reachedTheTarget = SessionAssistant.main.targetRoutineIsOver = true;
        WaitUntil(() => UIAssistant.main.IsPageVisible(moment), $"{moment} shows");
        if (isKilled)
            Crash();
        else
            StartAnew();
        StartOnMap();
        // The win and the pig's share have to be saved together. If the level brought 30 gold, the
        // pig, empty before, must hold 120, whichever moment the game ended at.
        Assert.Equal((37, 4 * (Profile["gold"] - gold)), (Profile.CurrentLevel, Pig.GetResourceCount(Inventory.gold)));
    }

    /// <summary>Somebody agrees to the payment while the win is celebrated: the pig that goes had room for 200.</summary>
    [Fact]
    public void APigThatMovesInMeanwhileShowsWhatItGetsItself()
    {
        Prepare(gold: 2300);
        Buy("Wait");
        Tap("WarningPopup/Frame/Button");
        WaitForMap();
        LocationsAssistant.main.LoadLevel(36);
        WaitUntil(static () => Bot.CanAct, "the level can be played");
        SessionAssistant.main.MovesCount = 30;                  // the show has to last until then
        SessionAssistant.main.reachedTheTarget = SessionAssistant.main.targetRoutineIsOver = true;
        WaitUntil(static () => UIAssistant.main.IsPageVisible(PageType.TapToSkip), "the win is paid");
        // Beside the 2300 there was room for 200, and they are in the old pig before the show has
        // come to it.
        Assert.Equal((1, 2500), (Pig.CurrentLevel, Pig.GetResourceCount(Inventory.gold)));
        WaitUntil(static () => UIAssistant.main.IsPageVisible(PageType.SafeTape), "the pig eats", seconds: 90);
        Frames(1);
        // What the old pig could not take belongs to the new one. If 90 gold was won, 360 is due,
        // 200 of it left with the old pig, and the tape must say +160.
        var share = 4 * SessionAssistant.main.CurrentReward.GetInventory("gold").count - 200;
        var text = SceneUtils.FindObject("SafeTape", includeInactive: false)!.GetBelow<SafeTapePopup>()!.goldCountText.Text;
        Assert.Equal((2, share, $"+{share}"), (Pig.CurrentLevel, Pig.GetResourceCount(Inventory.gold), text));
    }

    /// <summary>The pig of the profile that was replaced hears of no purchase.</summary>
    [Fact]
    public void AReplacedProfilePaysOnce()
    {
        Prepare(gold: 1500);
        // The reload puts a new pig in place of the old one. If the old one still heard of the
        // purchase, the 1500 would be paid twice.
        MechanicsAssistant.main.safes.Reload();
        var gold = Profile["gold"];
        Buy();
        Assert.Equal((gold + 1500, 2), (Profile["gold"], Pig.CurrentLevel));
    }
}
