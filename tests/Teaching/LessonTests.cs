/*
 * Plays the levels that teach in the running game and checks that a lesson can be followed, left,
 * skipped, disobeyed or seen on another screen shape without holding the player. A test opens the
 * map with StartOnMap, starts a level through EnterLevel and then steers it with frames, taps, a
 * Pupil, a Wanderer or a Bot. Learn plays a lesson to its end, and AssertFree is the shared check
 * that nothing of it remains. Profile, screen size and the game's main objects are shared state,
 * so StartOnMap has to come before EnterLevel.
 */
using Lirra.Tests.Journeys;
using Lirra.Tests.Play;

namespace Lirra.Tests.Teaching;

/// <summary>Lessons in the real game, from a fresh profile: followed, left midway, skipped.</summary>
public class LessonTests : GameTest
{
    /// <summary>Levels that teach on their board.</summary>
    public static TheoryData<int> Levels => [1, 2, 6, 7, 10, 11, 15, 23, 30, 35, 44, 65, 69, 95, 125, 155, 168, 185, 190, 205, 215, 234, 245, 253, 275, 305, 320, 335, 365];

    /// <summary>By the number of its file, also while earlier levels are missing.</summary>
    static void EnterLevel(int number)
    {
        // The part of the file name before the first dash is read as a number, so "0007-x.json" is
        // found for 7 and a name that doesn't begin with a number is passed over. Single throws
        // when no file or more than one bears the number.
        var level = LevelFile.Load(Assets.Files("levels", "*.json").Single(path => int.TryParse(Path.GetFileName(path).Split('-')[0], out var own) && own == number));
        // Level and profile get the same number, whatever the file holds. Tests later look the
        // lesson up in the profile under that number, as Level0007 for 7.
        Profile.CurrentLevel = level.levelNumber = number;
        LevelProfileUtils.SetCustomCurrent(level);
        LocationsAssistant.main.LoadLevel(0);
        // Callers rely on the lesson being active on return: the loop in Learn would otherwise end
        // before its first pass.
        WaitUntil(() => Game.Tutorial.IsActive(), $"level {number} teaches");
    }

    /// <summary>
    /// Lesson and input must be free at the moment of the call. Mask, hand, panels and buttons are
    /// judged only after 20 more frames, which gives them time to go.
    /// </summary>
    static void AssertFree()
    {
        Assert.False(Game.Tutorial.IsActive());
        Assert.True(ControlAssistant.main.InputEnabled);
        Frames(20);
        Assert.Null(GameObject.Find("TutorialMask"));
        Assert.Null(GameObject.Find("HintHand"));
        Assert.False(UIAssistant.main.IsPanelVisible(PageType.TutorialPopup, PageType.SmoothHole, PageType.SkipTutor));
        // Goes through the buttons of every panel, also those that aren't open, and names the path
        // of a button that stayed blocked.
        Assert.All(UIAssistant.main.Panels.SelectMany(static panel => panel.Object.GetAllBelow<KelvoButton>()),
            static button => Assert.True(button.IsInteractable, button.Object.Path));
    }

    [Theory]
    [MemberData(nameof(Levels))]
    public void AFollowedLessonFitsAWideScreenAndEnds(int number)
    {
        // Set before the map opens, so the lesson is laid out wide from its start and not turned
        // midway.
        Screen.Set(1280, 720);
        StartOnMap(needsLessons: true);
        EnterLevel(number);
        Learn(number);
    }

    /// <summary>Closed with the first sentence on the board, it begins anew next time, and can be followed to its end.</summary>
    [Theory]
    [MemberData(nameof(Levels))]
    public void ALessonThatIsLeftComesBack(int number)
    {
        StartOnMap(needsLessons: true);
        EnterLevel(number);
        WaitUntil(() => UIAssistant.main.IsPanelVisible(PageType.TutorialPopup), "Tirelle says what is new");
        Frames(20);
        SessionAssistant.main.Quit();
        WaitForMap();
        AssertFree();
        // Leaving must not count as learning. If it did, the second EnterLevel would wait in vain
        // for the lesson to begin.
        Assert.False(Profile.IsTutorialDone($"Level{number:0000}"));
        EnterLevel(number);
        Learn(number);
    }

    [Fact]
    public void WhoKnowsHowToSwapSkipsTheFirstLesson()
    {
        StartOnMap(needsLessons: true);
        EnterLevel(1);
        // A visible panel may still be moving, so the tap also waits until no panel is animated.
        WaitUntil(() => UIAssistant.main.IsPanelVisible(PageType.SkipTutor) && CPanel.uiAnimation == 0, "the lesson can be skipped");
        Tap("SkipTutor/Holder/Skip");
        WaitForPage(PageType.TutorialSkipPopup);
        Frames(30);                                             // the finger comes meanwhile, but not over the words
        // The search includes inactive objects because the hand has to exist and be hidden. A
        // search among active ones alone couldn't tell that from a hand that was never made.
        Assert.False(SceneUtils.FindObject("HintHand", includeInactive: true)!.IsActive);
        TakePicture("skip");
        Tap("TutorialSkipPopup/Frame/Yes");
        WaitUntil(() => !Game.Tutorial.IsActive() && Bot.CanAct, "the level can be played");
        AssertFree();
        var bot = new Bot();
        // The bot acts once a frame until the move counter changes. The check after the loop then
        // shows that a counted move doesn't wake the skipped lesson.
        for (var moves = SessionAssistant.main.MovesCount; SessionAssistant.main.MovesCount == moves; Frames(1))
            Assert.True(bot.Act());
        Assert.False(Game.Tutorial.IsActive());
    }

    [Fact]
    public void WhatALessonPointsAtIsStillSeenOnATurnedScreen()
    {
        StartOnMap(needsLessons: true);
        EnterLevel(7);
        WaitUntil(() => GameObject.Find("HintArrow") != null, "Tirelle points at the teapot");
        Frames(40);
        Tap("FieldBoosters/Cheshire");
        Frames(40);
        Screen.Set(1280, 720);
        Frames(3);
        TakePicture("lesson-turned");
        var crate = GameObject.Find(MUBoosterCheshire.NextMask)!;
        var hole = UIAssistant.main.GetPageComponent<UiSmoothHole2D>(PageType.SmoothHole)!;
        var place = hole.position;
        // Aims the hole at the crate once more. If its position stays the same, it had already
        // followed the crate when the screen turned.
        hole.HoleTo(crate, Camera.Main);
        Assert.Equal(hole.position, place);

        Span<Vector3> bar = stackalloc Vector3[4];
        GameObject.Find("TutorialPopup/Bar")!.Box!.WorldCorners(bar);
        // The crate is measured through the board's camera and the bar through the main one, so
        // both are screen pixels when compared. The crate has to lie below the bar's first corner,
        // or the words would cover it.
        Assert.InRange(ControlAssistant.main.controlCamera!.ToScreen(crate.Position).Y, 0, Camera.Main!.ToScreen(bar[0]).Y);
    }

    /// <summary>Twice as many pixels show the same picture.</summary>
    [Fact]
    public void TheWordsDontClimbOverTheTargetsOnADenseScreen()
    {
        StartOnMap(needsLessons: true);
        EnterLevel(2);
        WaitUntil(() => UIAssistant.main.IsPanelVisible(PageType.TutorialPopup), "Tirelle says what is new");
        Frames(2);
        // The place is compared in layout units, not in pixels, so it has to stay within 0.1
        // although the screen has changed.
        var bar = GameObject.Find("TutorialPopup/Bar")!.Box!;
        var height = bar.AnchoredPosition.Y;
        Screen.Set(1440, 2560);
        Frames(3);
        Assert.Equal(height, bar.AnchoredPosition.Y, 0.1f);
    }

    /// <summary>The button that was to match has taken another colour before the player moved.</summary>
    [Fact]
    public void AGuidedMoveThatIsGoneHoldsNobody()
    {
        StartOnMap(needsLessons: true);
        EnterLevel(275);
        var pupil = new Pupil();
        // The pupil plays the earlier steps until slot (1, 2) is allowed, so the colour changes
        // only once the guided move is being asked for.
        WaitUntil(() =>
        {
            pupil.Act();
            return ControlAssistant.main.AllowedSlots.Contains(Slot.GetSlot(1, 2));
        }, "Tirelle asks for a match of buttons");
        var button = Assert.IsType<ButtonChip>(Slot.GetSlot(3, 2)!.chip!.logic);
        button.RefreshColor(-1);
        Learn(275);
    }

    /// <summary>Beside a board of seven slots.</summary>
    [Fact]
    public void TheDarkReachesTheEdgesOfAVeryWideScreen()
    {
        Screen.Set(3840, 1080);
        StartOnMap(needsLessons: true);
        EnterLevel(10);
        WaitUntil(() => GameObject.Find("TutorialMask") != null, "Tirelle shows what is new");
        Frames(2);
        var (camera, dark) = (ControlAssistant.main.controlCamera!, GameObject.Find("TutorialMask")!.Get<MeshView>()!.Bounds);
        // Both comparisons are strict: the dark has to go past pixel 0 on the left and past 3840
        // on the right.
        Assert.True(camera.ToScreen(dark.Min).X < 0 && camera.ToScreen(dark.Max).X > Screen.Width, $"dark from {camera.ToScreen(dark.Min).X} to {camera.ToScreen(dark.Max).X}");
    }

    /// <summary>Who reads slowly has as long to play as anybody.</summary>
    [Fact]
    public void TheClockStandsWhileALessonIsRead()
    {
        StartOnMap(needsLessons: true);
        EnterLevel(30);
        WaitUntil(() => UIAssistant.main.IsPanelVisible(PageType.TutorialPopup), "Tirelle speaks of the clock");
        var left = SessionAssistant.main.timeLeft;
        Frames(600);
        // With 60 left at the start, 600 frames of reading may bring the clock to 59 at the
        // lowest.
        Assert.InRange(SessionAssistant.main.timeLeft, left - 1, left);
        Learn(30);
        Frames(90);
        // The upper bound proves that the clock runs again after the lesson: from 60 it has to be
        // between 54 and 57 by now.
        Assert.InRange(SessionAssistant.main.timeLeft, left - 6, left - 3);
    }

    /// <summary>Presses everything but what Tirelle asks for, then goes on like anybody.</summary>
    [Theory]
    [InlineData(1)]
    [InlineData(7)]
    [InlineData(275)]
    public void ARestlessPlayerIsNotHeldByALesson(int number)
    {
        StartOnMap(needsLessons: true);
        EnterLevel(number);
        var (player, bot) = (new Wanderer(number), new Bot());
        for (var i = 0; i < 25; i++)
            player.Act();
        // On the field the bot plays. On any other page the wanderer presses on, but only on every
        // twentieth frame and while no panel is animated. Ending on the map is as good as a level
        // that can be played.
        WaitUntil(() =>
        {
            if (Page == PageType.Field)
                bot.Act();
            else if (CPanel.uiAnimation == 0 && Clock.FrameCount % 20 == 0)
                player.Act();
            return !Game.Tutorial.IsActive() && (Bot.CanAct || Page == PageType.LevelList);
        }, "the level or the map can be played\n" + player.Story, 90);
        AssertFree();
    }

    static void Learn(int number)
    {
        var pupil = new Pupil(reading: TakesPictures ? 75 : 10);
        for (var frame = 0; Game.Tutorial.IsActive(); frame++)
        {
            // The limit is 1800 passes of one frame each, so a lesson that is stuck fails here
            // with its own message.
            Assert.True(frame < 60 * 30, "the lesson goes on for ever");
            // Pictures come every 35 frames from frame 104 on, as 34 and 69 are still too early.
            // Frame 104 of level 7 becomes lesson-007-2, the next one at 139 lesson-007-3.
            if (frame % 35 == 34 && frame > 80)
                TakePicture($"lesson-{number:000}-{frame / 35}");
            pupil.Act();
            Frames(1);
        }
        AssertFree();
        Assert.True(Profile.IsTutorialDone($"Level{number:0000}"));
    }
}
