/*
 * Plays the garden as a player meets it: a won level brings a seed, the seed is sown in a bed,
 * time passes, and a tap on the ripe bed opens its flower. The tests start the game first, because
 * beds, seeds and level live in the running game and its profile. Some get there by taps, others
 * set level, seeds and bed states by hand and then open the garden's page. Growing time is moved
 * with Tick or the profile's TimeBias instead of being waited for.
 */
namespace Lirra.Tests.Journeys;

public class GardenTests : GameTest
{
    static Grow Garden => MechanicsAssistant.main.grow;
    static Growable Bed(int index = 0) => Garden.FindGrowables()[index];

    /// <summary>The newest level has just been won for the first time.</summary>
    static void Win(int level)
    {
        // The map first sees the state before the win and then the win itself. For Win(12) it is
        // told false at level 11, and true once CurrentLevel is 12.
        Profile.CurrentLevel = level - 1;
        WaitForMap();
        Location.main!.OnLevelFinished(false);
        LevelProfileUtils.SetCurrent(level - 1);
        SessionAssistant.main.CurrentReward.Reset();
        SessionAssistant.main.CurrentReward.RewardPlayerForLevel(1000, 0);
        Profile.CurrentLevel = level;
        Location.main!.OnLevelFinished(true);
        WaitForPage(PageType.WinPopup);
        // While the win is in front, each poll taps once, and the left side ends the wait as soon
        // as the page has changed.
        WaitUntil(() => Page != PageType.WinPopup || TapsOn("WinPopup"), "the win is over");
    }

    /// <summary>
    /// Made to stand in a wait's condition: it taps low in the middle, at (360, 1152) on a 720 by
    /// 1280 screen, and its false leaves the decision to the page check.
    /// </summary>
    static bool TapsOn(string page)
    {
        Tap(new Vector2(Screen.Width / 2f, Screen.Height * 0.9f));
        Frames(10);
        return false;
    }

    [Theory]
    [InlineData(720, 1280)]
    [InlineData(1280, 720)]
    public void AFlowerFromItsSeedToItsBloom(int width, int height)
    {
        Screen.Set(width, height);
        StartOnMap();
        Win(12);
        WaitForPage(PageType.GrowableFoundPopup);
        WaitUntil(() => SceneUtils.FindObject("GrowableFoundPopup/Bubble", includeInactive: false) != null, "Lirra speaks");
        Frames(30);
        TakePicture("garden-1-found");
        Tap("GrowableFoundPopup/Lovely");
        WaitForPage(PageType.GrowableProgressPopup);
        Frames(20);
        TakePicture("garden-2-sown");
        WaitUntil(() => Bed().GetState == GrowState.Active, "it is sown");
        Assert.NotEqual("", LevelListUI.main!.Object.GetBelow<GrowableSidebarView>()!.timerText.Text);
        Frames(90);
        TakePicture("garden-3-grows");
        // The seed is taken from the profile when it is sown, so a growing bed goes with a count
        // of 0.
        Assert.Equal((GrowState.Active, 0), (Bed().GetState, Profile["seed_saucer_rose"]));

        Tap("GrowableProgressPopup/Frame/Info");
        WaitForPage(PageType.GrowableInfoPopup);
        Frames(60);
        TakePicture("garden-4-info");
        Tap("GrowableInfoPopup/Frame/Button");
        WaitForPage(PageType.GrowableProgressPopup);
        Tap("GrowableProgressPopup/Back");
        WaitForMap();
        TakePicture("garden-5-map");
        // The full growing time, 14400 seconds or four hours, so nothing is left whatever has
        // passed before.
        Bed().Tick(14400);
        Frames(30);
        TakePicture("garden-6-waits");
        Tap("LevelListUI/Safe/Left/GardenSign");
        WaitForPage(PageType.GrowableProgressPopup);
        Frames(30);
        TakePicture("garden-7-ready");
        // Tap lets 3 frames pass, so the second click falls on the same spot that much later, and
        // the popup must still open.
        Tap("SaucerRoseBed");
        Injected.Click(Pointer.Position);                       // an eager player
        WaitForPage(PageType.GrowableCompletePopup);
        Frames(90);
        TakePicture("garden-8-opens");
        WaitUntil(() => SceneUtils.FindObject("GrowableCompletePopup/Lovely", includeInactive: false) != null, "the flower is open");
        Frames(20);
        TakePicture("garden-9-open");
        Tap("GrowableCompletePopup/Lovely");
        WaitForPage(PageType.GrowableProgressPopup);
        Frames(30);
        TakePicture("garden-a-wonderful");
        Frames(120);
        TakePicture("garden-b-next");
        Assert.Equal([GrowState.Complete, GrowState.Idle], Garden.FindGrowables().Take(2).Select(bed => bed.GetState));
        Assert.Equal(1, Garden.FindCurrentGrowable()!.Index);
    }

    /// <summary>Also when there is nothing left to plant.</summary>
    [Theory]
    [InlineData(3, "done done done on off off off off")]
    [InlineData(8, "on done done done done done done done")]
    public void DotsTellWhichFlowersAreOpen(int flowers, string dots)
    {
        StartOnMap();
        Profile.CurrentLevel = 12;
        // With 3 open flowers the fourth bed is the current one, so its dot is on and the rest are
        // off. With 8 no bed is left, and the first dot is on instead.
        for (var i = 0; i < flowers; i++)
            Bed(i).SetState(GrowState.Complete);
        GrowableProgressPopup.Show(isSeedFound: false);
        WaitForPage(PageType.GrowableProgressPopup);
        var set = UIAssistant.main.GetPanel(PageType.GrowableProgressPopup)!.GetBelow<ScrollCarouselBulbsSet>()!;
        Assert.Equal(dots, string.Join(' ', set.Object.Children.Select(static dot => dot.Get<Image>()!.Sprite!.Name.Split('-')[^1])));
    }

    /// <summary>It flies in front of everything, but doesn't hang over the map when the garden has gone.</summary>
    [Fact]
    public void AFlowerOnItsWayHomeFadesWithTheGarden()
    {
        StartOnMap();
        Profile.CurrentLevel = 12;
        // Without a seed in the profile the bed would refuse to start.
        Profile["seed_saucer_rose"] = 1;
        Bed().SetState(GrowState.Start);
        Bed().SetState(GrowState.Active);
        Bed().Tick(14400);
        GrowableProgressPopup.Show(isSeedFound: false);
        WaitForPage(PageType.GrowableProgressPopup);
        Tap("SaucerRoseBed");
        WaitUntil(() => SceneUtils.FindObject("GrowableCompletePopup/Lovely", includeInactive: false) != null, "the flower is open");
        Tap("GrowableCompletePopup/Lovely");
        WaitForPage(PageType.GrowableProgressPopup);
        Injected.Key(Key.Escape);
        Frames(5);
        // The flower must still exist five frames after Escape, yet have lost at least 0.4 of its
        // opacity.
        Assert.InRange(SceneUtils.FindObject("Flower", includeInactive: false)!.PoseTint.A, 0, 0.6f);
    }

    [Fact]
    public void WhoLeavesBeforeTheFirstSeedIsPlantedStillFindsTheGarden()
    {
        StartOnMap();
        Win(12);
        WaitForPage(PageType.GrowableFoundPopup);
        Assert.Null(SceneUtils.FindObject("GardenSign", includeInactive: false));
        // Unlike Crash this doesn't put the earlier files back, so the next start reads them as
        // they are left here.
        StartAnew();
        StartOnMap();
        Tap("LevelListUI/Safe/Left/GardenSign");
        WaitUntil(() => Bed().GetState == GrowState.Active, "it is planted");
    }

    [Fact]
    public void ALaterSeedFliesIntoTheBagAndWaitsForTheNextVisit()
    {
        StartOnMap();
        Profile.CurrentLevel = 13;
        Bed().SetState(GrowState.Complete);
        Win(14);
        WaitForPage(PageType.GrowableFoundPopup);
        WaitUntil(() => SceneUtils.FindObject("GrowableFoundPopup/Found", includeInactive: false) != null, "the seed is there");
        TakePicture("garden-c-later");
        Tap("GrowableFoundPopup/Lovely");
        // The first seed leads on to the garden's page, a later one back to the map, so it stays
        // in the bag unsown.
        WaitForMap();
        Assert.Equal((GrowState.Idle, 1), (Bed(1).GetState, Profile["seed_apricot_lamp"]));
        Assert.All(Garden.GetAvailableSeedsList(), static seed => Assert.NotNull(DropTarget.FindDropTarget(seed)));
        TakePicture("garden-d-sign");

        // The next win brings none: this one is still in the bag.
        Win(15);
        WaitForMap();
        Assert.Equal(1, Profile["seed_apricot_lamp"]);
        Tap("LevelListUI/Safe/Left/GardenSign");
        WaitUntil(() => Bed(1).GetState == GrowState.Active, "it is planted");
        Assert.Equal(0, Profile["seed_apricot_lamp"]);
    }

    [Fact]
    public void ASeedThatWasOnItsWayIsSownAtTheNextVisit()
    {
        StartOnMap();
        Profile.CurrentLevel = 12;
        Profile["seed_saucer_rose"] = 1;
        GrowableProgressPopup.Show(isSeedFound: false);
        Frames(5);
        // Leaves while the seed is in the air: it is already spent and the bed is in Start, but
        // not yet Active.
        UIAssistant.main.ShowPage(PageType.LevelList);
        WaitForMap();
        Frames(90);
        Assert.Equal((GrowState.Start, 0), (Bed().GetState, Profile["seed_saucer_rose"]));
        Assert.Null(SceneUtils.FindObject("FlyingSeed", includeInactive: true));
        Assert.NotNull(SceneUtils.FindObject("GardenSign/Waits", includeInactive: false));
        GrowableProgressPopup.Show(isSeedFound: false);
        WaitUntil(() => Bed().GetState == GrowState.Active, "it is planted");
        Assert.Equal(0, Profile["seed_saucer_rose"]);
    }

    [Fact]
    public void ItGrowsWhileNobodyLooksAndNoClockTakesThatBack()
    {
        StartOnMap();
        Profile.CurrentLevel = 12;
        Profile["seed_saucer_rose"] = 1;
        Assert.True(Bed().SetState(GrowState.Start));
        Assert.False(Bed(1).SetState(GrowState.Start));          // no such seed
        Bed().SetState(GrowState.Active);
        Assert.Equal(14400, Bed().Duration);

        // 3 of the 4 hours pass: 14400 - 10800 leaves 3600 seconds, and the range allows for the
        // few the test itself takes.
        Profile.TimeBias += TimeSpan.FromHours(3);
        Garden.Reload();
        Assert.InRange(Bed().Duration, 3590, 3600);
        Frames(40);

        // Set back while the game runs, the clock changes nothing. The 40 frames before the reload
        // matter: where the reload follows at once, as in the next step, the bed starts over.
        Profile.TimeBias -= TimeSpan.FromDays(30);
        Frames(40);
        Assert.InRange(Bed().Duration, 3590, 3600);
        Garden.Reload();
        Assert.InRange(Bed().Duration, 3580, 3600);

        // Set back while the game is closed: it begins anew once, and not at each start.
        Profile.TimeBias -= TimeSpan.FromDays(30);
        Garden.Reload();
        Assert.Equal(14400, Bed().Duration);
        Profile.TimeBias += TimeSpan.FromHours(1);
        // The fresh start is kept: one hour later 14400 - 3600 = 10800 seconds are left, not 14400
        // again.
        Garden.Reload();
        Assert.InRange(Bed().Duration, 10790, 10800);

        Profile.TimeBias += TimeSpan.FromDays(1);
        Garden.Reload();
        // The reload brings the time down to 0 and no lower, but the bed becomes Ready only after
        // more frames have run.
        Assert.Equal((GrowState.Active, 0), (Bed().GetState, Bed().Duration));
        Frames(70);
        Assert.Equal(GrowState.Ready, Bed().GetState);
    }

    [Theory]
    [MemberData(nameof(Seeds), 3)]
    public void NoWayThroughTheGardenLosesAPlantOrThePlayer(int seed)
    {
        StartOnMap();
        Profile.CurrentLevel = 12;
        var player = new Wanderer(seed);
        var planted = 0;
        // The event is static and would outlive the test, so finally takes the handler off again
        // after a failure too.
        Grow.OnGrowableStateChanged += Count;
        try
        {
            for (var turn = 0; turn < 200 && Page != PageType.Field; turn++)
            {
                // Each 20th turn, from turn 19 on, helps the garden along: an idle bed gets a
                // seed, and 1e7 seconds are far more than the 14400 a flower needs.
                if (Garden.FindCurrentGrowable() is { } bed && turn % 20 == 19)
                {
                    if (bed.GetState == GrowState.Idle)
                        Profile[bed.GetSlotParameters.growableSource!.itemId] = 1;
                    bed.Tick(1e7f);
                    if (Page == PageType.LevelList && !ServiceAssistant.main.IsServiceBusy())
                        GrowableProgressPopup.Show(isSeedFound: false);
                }
                player.Act();
            }
            // A bed that fell back to Idle, or was sown twice, would make the two counts differ.
            Assert.Equal(planted, Garden.FindGrowables().Count(bed => bed.GetState != GrowState.Idle));
        }
        catch (Exception error)
        {
            Assert.Fail($"{error.Message}\n{player.Story}");
        }
        finally
        {
            Grow.OnGrowableStateChanged -= Count;
        }

        void Count(Growable bed) => planted += bed.GetState == GrowState.Start ? 1 : 0;
    }
}
