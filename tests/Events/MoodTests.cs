/*
 * Follows the flower's mood, which the tests set through Profile.Mood and read through Mood.Level,
 * from its opening to its end. A test starts the map first, then lets the flower bloom, through
 * Bloom or a won level, and only then sets the mood it needs. Levels are either played for real or
 * imitated by StartSession, EndSession and NextLevel, in this order. Windows and lessons come when
 * the service has its turn, so a test schedules or starts it, or changes the page, and then waits
 * for what is to appear.
 */
using Lirra.Tests.Journeys;
using Lirra.Tests.Play;

namespace Lirra.Tests.Events;

public class MoodTests : GameTest
{
    /// <summary>
    /// Looked up at each use, because the tests start the game anew and must then ask the mood of
    /// the new game, not one kept from before.
    /// </summary>
    static Mood Mood => MechanicsAssistant.main.mood;

    /// <summary>As the server's schedule would.</summary>
    static void Bloom()
    {
        // The length is set before the states are walked through, so that it is there when the
        // flower becomes active.
        Mood.activityParameters.active = 3600;
        MechanicsAssistant.main.activity.SetState(Mood, ActivityState.Announce);
        MechanicsAssistant.main.activity.SetState(Mood, ActivityState.Active);
    }

    /// <summary>
    /// The start of a level takes the mood down at once, and its end settles what is given back.
    /// With 3 petals, StartSession leaves 1. EndSession(true) gives the 3 back, and NextLevel adds
    /// one, which makes 4. A level won again unlocks nothing, so NextLevel is not called and 3
    /// remain. Five is the most, and below zero it doesn't go.
    /// </summary>
    [Theory]
    [InlineData(3, "win", 1, 4)]                                // mood before, how the level ends, mood while it is played, and after
    [InlineData(3, "win again", 1, 3)]
    [InlineData(5, "win", 1, 5)]
    [InlineData(3, "lose", 1, 1)]
    [InlineData(1, "lose", 0, 0)]
    [InlineData(0, "lose", 0, 0)]
    [InlineData(3, "leave", 1, 3)]
    [InlineData(3, "crash", 1, 1)]
    public void ALostStreakStartsAnewAndAnUnfinishedLevelIsLost(int before, string end, int meanwhile, int after)
    {
        StartOnMap();
        Bloom();
        Profile.Mood = before;
        Mood.StartSession(new());
        Assert.Equal(meanwhile, Mood.Level);
        // EndSession gets false for a lost level and for one that was left. Only the move number
        // tells them apart: without a move the 3 petals come back, after one move 1 is left.
        SessionAssistant.main.CurrentMoveNumber = end == "leave" ? 0 : 1;
        // A crash never gets here, so what StartSession left behind is what the next start finds.
        if (end != "crash")
            Mood.EndSession(end.StartsWith("win"));
        if (end == "win")
            Mood.NextLevel();
        // The result is read in a game started from the saved profile, which shows that the mood
        // and the running timer outlive the program.
        ProfileAssistant.main.Save();
        StartAnew();
        StartOnMap();
        Assert.Equal((after, true, true), (Mood.Level, Mood.IsMoodActive, Mood.Parameters.IsTimerActive));
    }

    [Fact]
    public void ItsWindowOpensOnceByItselfEachTimeItBlooms()
    {
        StartOnMap();
        for (var round = 0; round < 2; round++)
        {
            Bloom();
            ServiceAssistant.main.ScheduleService();
            Frames(10);
            Assert.Equal(PageType.LevelList, Page);             // nothing to tell before the first level
            // A first win, imitated without a board: NextLevel is what gives the flower something
            // to tell.
            Mood.StartSession(new());
            Mood.EndSession(true);
            Mood.NextLevel();
            ServiceAssistant.main.ScheduleService();
            WaitForPage(PageType.MoodPopup);
            Tap("MoodPopup/CloseButton");
            WaitForMap();
            // Another win while the flower still blooms. The service runs again, but the map has
            // to stay free, for the window has already been shown in this round.
            Mood.EndSession(true);
            ServiceAssistant.main.ScheduleService();
            WaitForMap();
            Assert.True(LevelListUI.main!.HasSidebarLeftItem("mood"));
            // The end takes the mood, the previous level and the sidebar item away. The second
            // round therefore begins like the first, and the window must open once more.
            MechanicsAssistant.main.activity.SetState(Mood, ActivityState.Completed);
            Frames(2);
            Assert.Equal((0, 0, false), (Mood.Level, Mood.PreviousLevel, LevelListUI.main.HasSidebarLeftItem("mood")));
        }
    }

    /// <summary>Neither a gift nor the next level, which some players are asked to as soon as Lirra has arrived there, comes over it.</summary>
    [Fact]
    public void TheFirstFlowerIsShownByLesson()
    {
        StartOnMap(needsLessons: true);
        // Puts the player among those who are asked to the next level without pressing anything.
        Profile.GetABTestingData().Add(new() { testId = "autostart", variantId = "autostart_yes", started = true });
        Profile.CurrentLevel = 2;
        Bloom();
        ServiceAssistant.main.ScheduleService();
        WaitUntil(() => Game.Tutorial.IsActive() && PlayerController.main!.characterNavigation.IsMoving, "Tirelle speaks, and Lirra sets out");
        // The gift is queued while Lirra is still on her way, and the service is started at once,
        // so that both have every chance to come over the lesson. Its window may only open after
        // the flower's, as the waits at the end demand.
        ServiceAssistant.main.PushReward(new(Reward.FromKeyValue("gold", 5)), forcePresent: false);
        ServiceAssistant.main.StartServiceRoutine();
        WaitUntil(() => !PlayerController.main!.characterNavigation.IsMoving, "she has arrived");
        Frames(20);
        // The map is still the page, with the hole and Tirelle's words above it. A gift or a start
        // window would have changed the page.
        Assert.True(Page == PageType.LevelList && UIAssistant.main.IsPageVisible(PageType.SmoothHole) && UIAssistant.main.IsPageVisible(PageType.TutorialPopup));
        var pupil = new Pupil();
        // The pupil does what the lesson asks, again at each check, until no lesson is active.
        WaitUntil(() =>
        {
            pupil.Act();
            return !Game.Tutorial.IsActive();
        }, "the flower was touched");
        WaitForPage(PageType.MoodPopup);
        Tap("MoodPopup/CloseButton");
        WaitForPage(PageType.RewardPopup);
        Tap("RewardPopup/Collect");
        WaitForMap();
    }

    /// <summary>Its lesson waits for a quiet map, but not through a level, whose own lesson would be lost.</summary>
    [Fact]
    public void WhoIsOffToPlayLearnsOfTheFlowerLater()
    {
        StartOnMap(needsLessons: true);
        Bloom();
        // Tells the lessons that the map is quiet, which is what the flower's lesson waits for. No
        // frame passes before the level is loaded, so the two compete.
        MechanicsAssistant.main.tutorial.SendEvent(TutorialEvents.ServiceIdle);
        LocationsAssistant.main.LoadLevel(1);
        WaitUntil(() => UIAssistant.main.IsPanelVisible(PageType.SkipTutor), "level 1 teaches to swap");
        // The flower's lesson must not count as done, or the player would never see it.
        Assert.False(Profile.IsTutorialDone("LirraMood"));
    }

    /// <summary>The lesson begins while a window still closes, and the player has asked for the next one: over a lesson it would take its light and words away.</summary>
    [Fact]
    public void TheFlowersLessonLetsAWindowGoFirst()
    {
        StartOnMap(needsLessons: true);
        UIAssistant.main.ShowPage(PageType.SideBarWindow);
        WaitForPage(PageType.SideBarWindow);
        Bloom();
        // The lesson is to begin while this window is still closing, so the test waits for the
        // lesson and not for the map.
        UIAssistant.main.ShowPreviousPage();
        WaitUntil(Game.Tutorial.IsActive, "the lesson begins");
        // Asked for as soon as the lesson is active. The window has to open all the same, and
        // Tirelle may speak only once it is gone again and nothing moves.
        UIAssistant.main.ShowPage(PageType.FbConnectPopup);
        WaitForPage(PageType.FbConnectPopup);
        UIAssistant.main.ShowPreviousPage();
        WaitUntil(() => CPanel.uiAnimation == 0 && UIAssistant.main.IsPanelVisible(PageType.TutorialPopup), "Tirelle speaks", 5);
    }

    [Theory]
    [InlineData(720, 1280)]
    [InlineData(1280, 720)]
    public void TheFlowerStandsBesideTheMapAndTellsOfItself(int width, int height)
    {
        Screen.Set(width, height);
        StartOnMap();
        Bloom();
        Frames(2);
        Mood.NextLevel();
        Mood.NextLevel();
        Frames(20);
        TakePicture("mood-widget");
        (Mood.PreviousLevel, Profile.Mood) = (2, 4);
        // The popup opens with 2 as the previous level and 4 as the mood, so there is a rise to
        // show: one picture is taken as it opens, the other 40 frames later.
        Tap("SU_Mood_Sidebar");
        WaitForPage(PageType.MoodPopup);
        TakePicture("mood-rising");
        Frames(40);
        TakePicture("mood");
        Tap("MoodPopup/Button");
        WaitForMap();
        Assert.True(IsInStartWindow());
        MechanicsAssistant.main.activity.SetState(Mood, ActivityState.Completed);
        Assert.False(IsInStartWindow());

        // True only if the start window has a visible flower with the face for 4 petals, the mood
        // set above. No flower or another face gives false. It closes the window again, so that it
        // can be called twice.
        static bool IsInStartWindow()
        {
            Location.main!.PlayNext();
            WaitForPage(PageType.LevelStartPopup);
            Frames(30);
            TakePicture($"mood-start-{Mood.IsMoodActive}");
            var flower = SceneUtils.FindObject("LevelStartPopup/Frame/Flower", includeInactive: false)?.Get<MoodCounter>();
            Tap("LevelStartPopup/CloseButton");
            WaitForMap();
            return flower != null && flower.face!.Sprite == flower.faces[4];
        }
    }

    /// <summary>The win that starts it brings the first star. Until that has landed the flower is not beside the map, and its time waits.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void ItOpensWithTheStarOfTheWinThatStartsIt(bool isHasty)
    {
        StartOnMap();
        // Here the flower is not made to bloom by Bloom: finishing level 1 fulfils this condition,
        // and LevelUnlocked below makes the activity look at it.
        Mood.activityParameters.startCondition = new() { type = ConditionType.LevelFinished, parameter = "1" };
        Location.main!.OnLevelFinished(false);
        LevelProfileUtils.SetCurrent(1);
        Profile.CurrentLevel = 2;
        EventsAssistant.main.Event.LevelUnlocked.Invoke();
        SessionAssistant.main.CurrentReward.Reset();
        SessionAssistant.main.CurrentReward.RewardPlayerForLevel(1000, 0);
        // The mood is 1 at once, but the timer stands still until the star has landed on the map.
        Assert.Equal((1, false), (Mood.Level, Mood.activityParameters.IsTimerActive));
        Location.main.OnLevelFinished(true);
        WaitForPage(PageType.WinPopup);
        var flower = LevelListUI.main!.GetSidebarLeftItem<MoodCounter>("mood")!;
        Assert.False(flower.face!.Object.IsActive);
        // The hasty player gets a shorter strip, so that the tap comes while things still move.
        // Both ways must end with the same flower and a running timer.
        TakeStrip($"mood-first-{isHasty}", 8, isHasty ? 2 : 12);
        if (isHasty)
            Tap(new Vector2(360, 1200));
        WaitForMap();
        Assert.Equal((flower.faces[1], true, true), (flower.face.Sprite, flower.face.Object.IsActive, Mood.activityParameters.IsTimerActive));
    }

    /// <summary>The first level that is played while it blooms lies off the path: its win has no star that would open the petal.</summary>
    [Fact]
    public void ASecretLevelOpensAPetalToo()
    {
        StartOnMap();
        Bloom();
        Profile.Mood = 1;
        Mood.StartSession(new() { LevelType = LevelProfile.Type.Secret });
        UIAssistant.main.ShowPage(PageType.Field);
        // The mood has to change while the map is inactive, so that the flower beside it can only
        // catch up when the page returns.
        WaitUntil(static () => !LevelListUI.main!.Object.IsActiveInTree, "the map's page is away");
        Mood.EndSession(true);
        // The mood goes from 1 to 0 at the start, back to 1 with the win and on to 2 here, hence
        // faces[2] below.
        Mood.NextLevel();
        UIAssistant.main.ShowPage(PageType.LevelList);
        WaitForPage(PageType.MoodPopup);                        // after the first level it tells of itself
        var flower = LevelListUI.main!.GetSidebarLeftItem<MoodCounter>("mood")!;
        Assert.Equal((2, flower.faces[2]), (Mood.Level, flower.face!.Sprite));
    }

    /// <summary>The player takes over the garden of another device just as the flower here has begun to bloom.</summary>
    [Fact]
    public void TheFlowerOfAnotherGardenShowsItsOwnPetals()
    {
        StartOnMap();
        Bloom();
        // Saved first, so that the profile read back from the device is one in which the flower
        // already blooms. It then differs from the game here in its 3 petals.
        ProfileAssistant.main.Save();
        var other = UserProfileUtils.ReadProfileFromDevice();
        other.Mood = 3;
        ProfileAssistant.main.ContinueWith(other);
        WaitForPage(PageType.Loading);
        WaitForMap();
        var flower = LevelListUI.main!.GetSidebarLeftItem<MoodCounter>("mood")!;
        // The face must follow the profile taken over, not the mood that this game had, and the
        // timer must run there too.
        Assert.Equal((flower.faces[3], true), (flower.face!.Sprite, Mood.Parameters.IsTimerActive));
    }

    /// <summary>The flower throws a piece for each of its petals on the board.</summary>
    [Theory]
    [InlineData(0)]
    [InlineData(2)]
    [InlineData(5)]
    public void TheFlowerComesAlong(int mood)
    {
        StartOnMap();
        Bloom();
        Profile.CurrentLevel = 20;
        Profile.Mood = mood;
        LocationsAssistant.main.LoadLevel(7);
        WaitUntil(() => SessionAssistant.main.State == SessionAssistant.SessionState.Interaction, "the board opens");
        // Counted as soon as the board opens, before the flower throws, so that bombs which the
        // level itself brings don't count.
        var before = Count();
        // Pictures are taken for the full flower only; with another mood the loop ends before its
        // first round.
        for (var i = 0; i < 6 && mood == 5; i++)
        {
            Frames(8);
            TakePicture($"mood-flower-{i}");
        }
        // By the time the bot can act the throwing is over, and the difference is what the flower
        // gave.
        WaitUntil(() => Bot.CanAct, "the board can be played");
        Assert.Equal(mood, Count() - before);

        // Slots without a chip match none of the names and are left out.
        static int Count() => Slot.all.Values.Count(slot => slot.chip?.chipType is "HLineBomb" or "VLineBomb" or "SimpleBomb" or "Ladybird");
    }
}
