/*
 * Plays the event in which the rabbit Ruffo is dressed stage by stage: levels are won, his window
 * opens, the gift is taken and the next stage begins. The tests work on the running game, by taps
 * on the window and on the map's widget, and compare gold, stage and state afterwards. Most care
 * goes to the gift, which must be paid exactly once whether the player clicks twice, the program
 * ends or the time runs out. Several tests begin with WinFirstStage, which leaves the window open
 * with an unopened gift.
 */
using Lirra.Tests.Journeys;

namespace Lirra.Tests.Events;

public class DressUpTests : EventJourney
{
    /// <summary>
    /// Looked up at each use and not kept, because StartAnew and Start bring up another game with
    /// managers of its own.
    /// </summary>
    static RabbitDressUpEvent Event => MechanicsAssistant.main.gameEvents.GetEventLogic<RabbitDressUpEvent>(GameEventType.RabbitDressUp)!;

    [Theory]
    [InlineData(720, 1280)]
    [InlineData(1280, 720)]
    public void RuffoIsDressedFromShirtToMoonCoat(int width, int height)
    {
        Screen.Set(width, height);
        StartAtLevel(47);
        ForbidRaces();
        Profile.GetQuestData("quest_orchard").state = Quests.QuestState.Complete;      // has windows of its own on the way
        WinLevels(1);
        WaitForPage(PageType.RabbitDressUpPopup);
        Frames(90);
        TakePicture("dressup-0-start");
        Tap("RabbitDressUpPopup/Button");
        WaitForMap();
        TakePicture("dressup-0-map");
        for (var stage = 0; stage < Event.StageCount; stage++)
        {
            var gold = Profile["gold"];
            // One win short of the stage: the map must stay in view with its own music, and the
            // window opens only by a tap on the widget.
            WinLevels(Event.CurrentStage.stageDuration - 1);
            Frames(40);
            Assert.Equal((PageType.LevelList, "Menu"), (Page, AudioAssistant.main.currentTrack));
            Tap("DressUpWidget");
            WaitForPage(PageType.RabbitDressUpPopup);
            Assert.Equal("DressUp", AudioAssistant.main.currentTrack);
            Frames(60);
            TakePicture($"dressup-{stage + 1}-nearly");
            Tap("RabbitDressUpPopup/Button");
            WaitForMap();
            // The win that completes the stage opens the window by itself, without the widget.
            WinLevels(1);
            WaitForPage(PageType.RabbitDressUpPopup);
            Frames(40);
            TakePicture($"dressup-{stage + 1}-change");
            // The third change takes longer than the others and is pictured only after 260 frames.
            Frames(stage == 2 ? 260 : 110);
            TakePicture($"dressup-{stage + 1}-done");
            Tap("RabbitDressUpPopup/Button");
            WaitForPage(PageType.BonusesPopup);
            Frames(30);
            TakePicture($"gift-{stage + 1}-closed");
            // The middle of the screen, reckoned from the size so that it fits both ways of
            // holding the device. The first tap opens the gift and the second closes it.
            Tap(new Vector2(width, height) / 2);
            Frames(90);
            TakePicture($"gift-{stage + 1}-open");
            Tap(new Vector2(width, height) / 2);
            WaitForMap();
        }
        Assert.Equal(ActivityState.Completed, Event.Parameters.State);
        // When the event is over the widget has to be gone, not just hidden, so hidden objects are
        // searched as well.
        Assert.Null(SceneUtils.FindObject("DressUpWidget", includeInactive: true));
    }

    /// <summary>The gift of a finished stage is opened and the program ends: before the first tap, while the gift is shown, or after.</summary>
    [Theory]
    [InlineData(0, 0)]
    [InlineData(2, 1)]
    [InlineData(90, 1)]
    public void AGiftIsGivenOnceHoweverTheProgramEnds(int framesAfterTap, int stage)
    {
        WinFirstStage();
        var gold = Profile["gold"];
        ProfileAssistant.main.Save();
        // With 0 frames the button is never touched, so after the restart the stage is still 0 and
        // nothing has been paid.
        if (framesAfterTap > 0)
        {
            Tap("RabbitDressUpPopup/Button");
            Injected.Click(Pointer.Position);                   // an eager player
            Frames(framesAfterTap);
        }
        // No farewell: what is not saved is lost.
        var saved = Directory.GetFiles(Folders.Data).ToDictionary(file => file, File.ReadAllBytes);
        // The files were read before this call and are written back after it, so whatever closing
        // the game saves is replaced by the state at the moment of the break.
        StartAnew();
        Preferences.SetInt("TermsOfUse", 1);
        foreach (var (file, bytes) in saved)
            File.WriteAllBytes(file, bytes);

        Start();
        // Two frames after the tap, the new stage and the 100 gold are both in the files. They
        // must be saved together: one without the other would lose the gift or give it twice.
        Assert.Equal((stage, gold + 100 * stage), (Event.CurrentStage.stageIdx, Profile["gold"]));
        if (stage > 0)
            return;
        WaitForPage(PageType.RabbitDressUpPopup);               // it waits for the player
        Tap("RabbitDressUpPopup/Button");
        // The payment comes with the tap itself, before the gift's own window has been played
        // through.
        Assert.Equal((1, gold + 100), (Event.CurrentStage.stageIdx, Profile["gold"]));
    }

    /// <summary>Ruffo's window is open with the first gift.</summary>
    static void WinFirstStage()
    {
        StartAtLevel(47);
        ForbidRaces();
        WinLevels(1);
        WaitForPage(PageType.RabbitDressUpPopup);
        Tap("RabbitDressUpPopup/Button");
        WaitForMap();
        // Four wins fill the first stage. The one before them only started the event.
        WinLevels(4);
        WaitForPage(PageType.RabbitDressUpPopup);
    }

    /// <summary>A second one would stand in the open, as large as the board.</summary>
    [Fact]
    public void AnEventThatBeginsWhileTheMapIsAwayHasOneWidget()
    {
        StartAtLevel(47);
        ForbidRaces();
        UIAssistant.main.ShowPage(PageType.Field);
        // The event must begin while the map is out of the tree, so the change of pages has to be
        // finished before the level is won.
        WaitUntil(static () => !LevelListUI.main!.Object.IsActiveInTree, "the map's page is away");
        WinLevels(1);
        Frames(3);
        UIAssistant.main.ShowPage(PageType.LevelList);
        WaitForPage(PageType.RabbitDressUpPopup);
        Tap("RabbitDressUpPopup/Button");
        WaitForMap();
        // Searches all loaded scenes and the objects that outlive them, hidden ones included,
        // since a stray widget need not hang below the map. Single fails for none as well as for
        // two.
        Assert.Single(Scenes.Loaded.Append(Scenes.Survivors).SelectMany(static scene => scene.Roots)
            .SelectMany(static root => root.GetAllBelow<RabbitDressUpSidebar>(inactive: true)), static widget => widget.Object.Name == "DressUpWidget");
    }

    [Fact]
    public void AGiftOnTheScreenIsThePlayersAlsoWhenTheTimeRunsOut()
    {
        WinFirstStage();
        var gold = Profile["gold"];
        // The event ends while its window is open. The button must still pay the 100 gold of the
        // stage that was already won.
        MechanicsAssistant.main.activity.SetState(Event, ActivityState.Completed);
        Tap("RabbitDressUpPopup/Button");
        Assert.Equal(gold + 100, Profile["gold"]);
    }

    /// <summary>In the last days levels count no more: his window says so, and what waits can be taken.</summary>
    [Theory]
    [InlineData(720, 1280)]
    [InlineData(1280, 720)]
    public void WhenTheDanceHasBegunOnlyGiftsAreLeft(int width, int height)
    {
        Screen.Set(width, height);
        WinFirstStage();
        var gold = Profile["gold"];
        MechanicsAssistant.main.activity.SetState(Event, ActivityState.Finishing);
        Frames(90);
        TakePicture("dressup-over-gift");
        Assert.Equal(("The sewing is over, but a gift is still waiting for you.", "Open the gift"), (Text("Subtitle"), Text("Button/Text")));
        // The gift comes first: as long as it waits, the timer's line must not announce that the
        // dance has begun.
        Assert.NotEqual("The dance has begun", Text("Timer/Text"));
        Tap("RabbitDressUpPopup/Button");
        WaitForPage(PageType.BonusesPopup);
        Tap(new Vector2(width, height) / 2);
        Frames(90);
        Tap(new Vector2(width, height) / 2);
        WaitForMap();
        // Six wins would be more than the first stage needed. In Finishing they open no window, so
        // the map has to come back.
        WinLevels(6);
        WaitForMap();
        TakePicture("dressup-over-map");
        // Only visible objects are searched here. The widget stays on the map and can be tapped,
        // but it shows no progress.
        Assert.Null(SceneUtils.FindObject("DressUpWidget/Bar", includeInactive: false));
        Tap("DressUpWidget");
        WaitForPage(PageType.RabbitDressUpPopup);
        Frames(60);
        TakePicture("dressup-over");
        // Gold is still just 100 above the start, so neither the six levels nor the second visit
        // paid anything.
        Assert.Equal(("Enjoy the dance", "The dance has begun", gold + 100), (Text("Button/Text"), Text("Timer/Text"), Profile["gold"]));
        Tap("RabbitDressUpPopup/Button");
        WaitForMap();

        // Finds only what is visible. A missing or hidden text ends in an exception and so fails
        // the test.
        static string Text(string name) => SceneUtils.FindObject($"RabbitDressUpPopup/{name}", includeInactive: false)!.Get<Label>()!.Text;
    }

    /// <summary>The player is gone before Ruffo has changed.</summary>
    [Fact]
    public void HeWearsWhatWasWon()
    {
        WinFirstStage();
        Tap("RabbitDressUpPopup/Button");
        WaitForPage(PageType.BonusesPopup);
        Tap(new Vector2(360, 640));
        Frames(90);
        Tap(new Vector2(360, 640));
        WaitForMap();
        Tap("DressUpWidget");
        WaitForPage(PageType.RabbitDressUpPopup);
        // The skin must follow from the saved stage when the window opens, not from the animation,
        // which the player did not stay to see.
        Assert.Equal("mirror_lvl_1", SceneUtils.FindObject("RabbitDressUpPopup", includeInactive: false)!.GetBelow<RabbitAnimations>()!.rabbit.Skin);
    }

    /// <summary>While the mirror opens there is no button, but the player may leave.</summary>
    [Fact]
    public void TheButtonComesBackAfterTheMirrorWasLeftHalfOpen()
    {
        WinFirstStage();
        Event.SetProgress(2, 8);
        RabbitDressUpPopup.Hide();
        WaitForMap();
        Tap("DressUpWidget");
        WaitForPage(PageType.RabbitDressUpPopup);
        // Thirty frames leave the mirror in the middle of its movement, and Hide then breaks it
        // off.
        Frames(30);
        RabbitDressUpPopup.Hide();
        WaitForMap();
        // Moves the event on without the window, so that the next visit has to show the button
        // again.
        Event.GoToNextStage();
        Tap("DressUpWidget");
        WaitForPage(PageType.RabbitDressUpPopup);
        Frames(30);
        TakePicture("dressup-left");
        foreach (var name in new[] { "Button", "Mirror/Reflection", "Mirror/Head" })
        {
            var pose = SceneUtils.FindObject($"RabbitDressUpPopup/{name}", includeInactive: false)!.Pose;
            // Full size and full opacity for each part. An animation that was broken off would
            // otherwise leave its half-way values behind for the next visit.
            Assert.Equal((Vector2.One, 1), (pose.Scale, pose.Alpha));
        }
    }

    [Fact]
    public void ARestlessPlayerGetsEachGiftOnce()
    {
        // A fixed seed, together with the round's number given to each Wanderer, makes a failure
        // repeatable.
        Dice.Seed(5);
        StartAtLevel(47);
        ForbidRaces();
        foreach (var stage in Event.EventParameters.stages)
            stage.doneReward = Reward.FromKeyValue("moves", 1);     // the one thing that no shop sells
        for (var round = 0; round < 6; round++)
        {
            Profile["life"] = 0;                                // else a level would begin
            WinLevels(4);
            // Taps about for ten seconds, so gifts may be opened, left or clicked repeatedly in an
            // order that no other test tries.
            new Wanderer(round).Wander(seconds: 10);
        }
        // The index of the current stage is also the number of gifts paid, as 0 stands for none.
        // After the last stage the state says so instead, and all 5 have been paid.
        var paid = Event.Parameters.State == ActivityState.Completed ? 5 : Event.CurrentStage.stageIdx;
        // At least two gifts must have been reached, or the comparison below would prove little.
        Assert.InRange(paid, 2, 5);
        // Each gift is now one "moves", so a gift paid twice makes this number too high and a lost
        // one makes it too low.
        Assert.Equal(paid, Profile["moves"]);
    }
}
