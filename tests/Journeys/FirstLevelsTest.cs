/*
 * Plays the first levels as a new player would, by taps and a Bot on the board, and checks page,
 * gold, lives and level on the way. AcceptTerms, EnterLevel, PlayLevel and Win are the steps of a
 * smooth run, each of which waits for the page that the next one needs. GoOn instead handles one
 * frame at a time from whatever page is shown, so the last test can end the program at any point
 * and carry on.
 */
using Lirra.Tests.Play;

namespace Lirra.Tests.Journeys;

/// <summary>The road of a new player: the terms, the map, the first levels, and back on the map each time.</summary>
public class FirstLevelsTest : GameTest
{
    static SessionAssistant Session => SessionAssistant.main;

    static LevelButton2D Button(int number) => Location.main!.FindLocationButton(number)!;

    /// <summary>
    /// A button shows its state by the one child that is active; Single fails if there are none or
    /// several.
    /// </summary>
    static string Look(int number) => Button(number).Object.Children.Single(child => child.IsActive).Name;

    static void AcceptTerms()
    {
        Start();
        WaitForPage(PageType.Loading);
        // The terms can be tapped only when the clip that brings them in has ended.
        WaitUntil(() => !GameLoader.main!.Get<ClipPlayer>()!.IsPlaying, "the question is there");
        TakePicture("01-terms");
        Tap("Loading/Accept");
        WaitForMap();
    }

    /// <summary>
    /// Expects the map to be at rest, and returns when the board takes moves.
    /// </summary>
    static void EnterLevel(int number)
    {
        TapOnMap(Button(number).Object);
        WaitForPage(PageType.LevelStartPopup);
        TakePicture($"{number}3-level-start");
        Tap("LevelStartPopup/Play");
        WaitUntil(() => Bot.CanAct, $"level {number} can be played");
        TakePicture($"{number}4-level");
    }

    /// <summary>Plays until the level gives the player back to the map.</summary>
    static void PlayLevel()
    {
        var bot = new Bot();
        // Has no limit of frames: the loop ends with the level, or fails when the bot finds
        // nothing to do.
        while (Session.isPlaying)
        {
            Assert.True(bot.Act(), $"nothing to do in the level, page {Page}");
            Frames(1);
        }
    }

    static void Win(int number)
    {
        EnterLevel(number);
        PlayLevel();
        WaitForPage(PageType.WinPopup);
        Frames(40);
        TakePicture($"{number}5-won");
        WaitForMap();
    }

    [Theory]
    [InlineData(720, 1280)]
    [InlineData(1280, 720)]
    public void ANewPlayerGetsToTheThirdLevel(int width, int height)
    {
        Screen.Set(width, height);
        Dice.Seed(7);
        AcceptTerms();
        Frames(90);
        TakePicture("02-map");
        Assert.Equal(("Open", "Locked", 1), (Look(1), Look(2), Profile.CurrentLevel));

        for (var level = 1; level <= 2; level++)
        {
            // Taken before the level, to show that a win adds gold and leaves the lives as they
            // were.
            var (gold, lifes) = (Profile["gold"], Profile["life"]);
            Win(level);
            Assert.Equal(("Passed", "Open", level + 1), (Look(level), Look(level + 1), Profile.CurrentLevel));
            Assert.Equal(lifes, Profile["life"]);
            Assert.True(Profile["gold"] > gold);
            Assert.True(PlayerController.main!.IsAtWaypoint(Button(level + 1).waypoint));
            Frames(30);
            TakePicture($"{level}6-map");
            Assert.True(Location.main!.mainCamera.Sees(Button(level + 1).GetBelow<SpriteView>()!.Bounds));
            // The counter must have caught up with the profile, so the gold that flew in is fully
            // counted.
            Assert.Equal(Profile["gold"], LevelListUI.main!.GetBelow<InventoryItemCounter>()!.GetModifiedCount());
        }

        var earned = Profile["gold"];
        StartAnew();
        Start();
        WaitForMap();                                           // and no word of the terms
        // After the restart only what was saved remains, so this compares the device with the
        // state before.
        Assert.Equal((3, earned, "Open"), (Profile.CurrentLevel, Profile["gold"], Look(3)));
    }

    [Fact]
    public void HalfOfThePlayersAreAskedToTheNextLevelAtOnce()
    {
        Dice.Seed(7);
        Preferences.SetInt("TermsOfUse", 1);
        Start();
        // Puts the player into the group that is asked, so that the test doesn't hang on the draw.
        Profile.GetABTestingData().Add(new() { testId = "autostart", variantId = "autostart_yes" });
        WaitForMap();
        for (var level = 1; level <= 2; level++)
        {
            EnterLevel(level);
            PlayLevel();
            WaitForPage(PageType.LevelStartPopup);
            // The window already belongs to the next level, and the figure on the map has walked
            // there too.
            Assert.Equal((level + 1, true), (LevelProfileUtils.Current!.levelNumber, PlayerController.main!.IsAtWaypoint(Button(level + 1).waypoint)));
            Tap("LevelStartPopup/CloseButton");
            WaitForMap();
        }
    }

    /// <summary>A message comes in, the player answers it and plays on.</summary>
    [Fact]
    public void SwitchingWindowsInALevelLosesNothing()
    {
        Dice.Seed(7);
        StartOnMap();
        EnterLevel(1);
        var bot = new Bot();
        for (var frame = 0; Session.isPlaying; frame++)
        {
            Assert.True(bot.Act());
            Frames(1);
            // Leaves the game at frames 49, 99, 149 and so on, whatever the board is doing just
            // then.
            if (frame % 50 != 49)
                continue;
            // Read right before the focus goes; the ten frames without it must change none of the
            // three.
            var (gold, lifes, moves) = (Profile["gold"], Profile["life"], Session.MovesCount);
            Frame.IsFocused = false;
            Frames(10);
            Frame.IsFocused = true;
            Assert.Equal((gold, lifes, moves), (Profile["gold"], Profile["life"], Session.MovesCount));
        }
        WaitForMap();
        Assert.Equal((2, 5, "Open"), (Profile.CurrentLevel, Profile["life"], Look(2)));
        Assert.True(Profile["gold"] >= 550);
    }

    [Fact]
    public void AGivenUpLevelCostsALifeAndLeadsBack()
    {
        StartOnMap();
        Profile["life"] = 1;
        EnterLevel(1);
        var bot = new Bot();
        // A level left without a move costs nothing, so the bot plays until the second move is due
        // and the board waits for input.
        while (Session.CurrentMoveNumber < 2 || !Bot.CanAct)
        {
            bot.Act();
            Frames(1);
        }
        Tap("FieldSettings/Gear");
        WaitUntil(() => CPanel.uiAnimation == 0, "the settings are out");
        Frames(15);
        Tap("FieldSettings/Quit");
        WaitForPage(PageType.GiveUp);
        TakePicture("31-give-up");
        Tap("GiveUp/Leave");
        WaitForPage(PageType.YouLose);
        TakePicture("32-lost");
        Tap("YouLose/CloseButton");
        WaitForMap();
        TakePicture("33-map");
        Assert.Equal((0, 1, "Open"), (Profile["life"], Profile.CurrentLevel, Look(1)));

        TapOnMap(Button(1).Object);                             // and without a life there is no way in
        WaitForPage(PageType.LevelStartPopup);
        Tap("LevelStartPopup/Play");
        WaitForPage(PageType.NotEnoughLifes);
        TakePicture("34-no-lives");
        Tap("NotEnoughLifes/Frame/CloseButton");
        WaitForPage(PageType.LevelStartPopup);
        Assert.False(Session.isPlaying);
    }

    /// <summary>One frame of a player who wants to win the first level and knows no more than what is on the screen.</summary>
    static void GoOn(Bot bot)
    {
        // Taps only while no panel moves. The bot below has no such condition and the frame passes
        // in either case, so the caller's loop moves on even when nothing could be done.
        if (CPanel.uiAnimation == 0)
            switch (Page)
            {
                case PageType.Loading when !GameLoader.IsTermsOfUseAccepted:
                    Tap("Loading/Accept");
                    break;
                // The map takes a tap only when no service is at work and its input is open;
                // otherwise this frame just waits.
                case PageType.LevelList when !ServiceAssistant.main.IsBusy && Location.main!.InputEnabled:
                    TapOnMap(Button(1).Object);
                    break;
                case PageType.LevelStartPopup:
                    Tap("LevelStartPopup/Play");
                    break;
            }
        if (Session.isPlaying)
            bot.Act();
        Frames(1);
    }

    /// <summary>However the program ends, and wherever: the level is won once, paid once, and the way goes on.</summary>
    [Theory, Trait("Length", "Long")]
    [InlineData(false)]
    [InlineData(true)]
    public void ClosedAnywhereTheRoadGoesOn(bool isCrash)
    {
        const int step = 37;
        var stations = new HashSet<PageType>();
        var wins = 0;
        // Closes after 20, 57, 94 frames and so on, each time with a new player, until one gets
        // through the whole road before the closing.
        for (var closing = 20; ; closing += step)
        {
            // Created first, because deleting a folder that isn't there would throw.
            Directory.Delete(Directory.CreateDirectory(Folders.Data).FullName, recursive: true);
            Preferences.Forget();
            Dice.Seed(7);
            Start();
            var bot = new Bot();
            var end = Clock.FrameCount + closing;
            // The road is done when level 1 is won and the map is shown with no service left to
            // run.
            while (Clock.FrameCount < end && !(Profile.CurrentLevel == 2 && Page == PageType.LevelList && !ServiceAssistant.main.IsServiceBusy()))
                GoOn(bot);
            var isThrough = Clock.FrameCount < end;
            stations.Add(Page);
            // Read before the program ends, as the state that the next start is measured against.
            var (gold, level, lifes) = (Profile["gold"], Profile.CurrentLevel, Profile["life"]);
            if (Session is not { isPlaying: true, IsAnyMove: true })
                lifes = 5;                                      // a level without a move costs nothing
            // The win isn't entered yet, but the target is reached or the board holds none any
            // more; the next start must then count the level as won.
            var isJustWon = level == 1 && Session.isPlaying && (Session.reachedTheTarget || Session.State == SessionAssistant.SessionState.Interaction && Session.NoTargetsOnField());
            wins += isJustWon ? 1 : 0;
            if (isCrash)
                Crash();
            else
                Frame.IsFocused = false;                        // the window is being closed
            StartAnew();

            Start();
            // After an orderly closing a win just made is there with its gold, level 2 and all
            // five lives; otherwise level and lives are unchanged and no gold has come in. A crash
            // may lose the latest steps, so it isn't held to this.
            if (!isCrash)
                Assert.Equal(isJustWon ? (true, 2, 5) : (false, level, lifes), (Profile["gold"] > gold, Profile.CurrentLevel, Profile["life"]));
            bot = new();
            // Plays the level to its end if the closing came too early; from here on both kinds of
            // ending must give the same result.
            while (Profile.CurrentLevel == 1)
                GoOn(bot);
            WaitForMap(seconds: 90);        // lucky chains make the show after a win long
            Assert.Equal("Open", Look(2));
            Assert.True(Profile.GetLevel("garden-01").rewarded);
            // From 950 to 1070, wherever the program was closed.
            Assert.InRange(Profile["gold"], 950, 900 + 50 + 12 * 10);
            // Whoever had already passed the level must not be paid for it again after the
            // restart.
            if (level == 2)
                Assert.Equal(gold, Profile["gold"]);
            StartAnew();
            if (isThrough)
                break;
        }
        // Guards the test itself: at least one closing must have hit the moment between reaching
        // the target and entering the win, and the closings together must have met the four pages
        // below.
        Assert.True(wins > 0);
        Assert.Superset(new HashSet<PageType> { PageType.Loading, PageType.LevelList, PageType.Field, PageType.WinPopup }, stations);
    }
}
