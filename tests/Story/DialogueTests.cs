/*
 * Runs the game frame by frame and checks who talks on the map, in which order, and where the
 * speech bubbles hang. A test first brings up the map, mostly through StartQuietly or
 * StartAtLevel, because Talk, Location.main and Profile are shared state of the started game. It
 * then begins a dialogue or puts words straight into a bubble, lets frames pass, and reads the
 * outcome through Speakers, Listen or AreaOf. WalkThrough and LetAllTalk are lazy iterators: the
 * caller's loop body runs while the game stands at that level with that bubble open.
 */
using Lirra.Tests.Journeys;

namespace Lirra.Tests.Story;

public class DialogueTests : GameTest
{
    /// <summary>
    /// Asked for at each use, so that it belongs to the game that is running now; a static field
    /// would keep what was there when the class was first touched.
    /// </summary>
    static Dialogues Talk => MechanicsAssistant.main.dialogues;
    /// <summary>
    /// Works only once the people of the map have subscribed, so the map has to be up before.
    /// </summary>
    static ITalkingCharacter Who(string id) => Talk.GetSubscriber(id)!;

    /// <summary>
    /// The ids come in the order of this array, not in the order of speaking: two at once give
    /// "lirra ulla", and silence gives an empty string. Others on the map are not looked at.
    /// </summary>
    static string Speakers => string.Join(" ", new[] { "lirra", "brindo", "tirelle", "ulla" }.Where(id => Who(id).IsTalkingQuote()));

    /// <summary>
    /// The event Other ties the dialogue to no win, loss or idling. An unknown Guid isn't caught
    /// here: Find gives null, and that is passed on.
    /// </summary>
    static void Begin(string id) => Talk.BeginDialogue(Talk.allDialogues.Find(one => one.Guid == id)!, Dialogues.DialogueEvent.Other);

    static void StartQuietly()
    {
        StartOnMap();
        Frames(2);
        (Talk.cooldownMin, Talk.cooldownMax) = (1000, 1000);
        // The reset has to follow the new cooldown, because it starts the waiting time anew with
        // it. With 1000 as both bounds nobody begins to chat by themselves during a test.
        foreach (var id in new[] { "lirra", "brindo", "tirelle", "ulla" })
            Who(id).ResetIdleState();
    }

    /// <summary>
    /// The level is set between the start of the program and the wait for the map, so that the map
    /// comes up with Lirra already there. Idle cooldowns stay as they are, so a test that listens
    /// afterwards has to lengthen them itself.
    /// </summary>
    static void StartAtLevel(long level)
    {
        Preferences.SetInt("TermsOfUse", 1);
        StartProgram();
        Profile.CurrentLevel = level;
        Lirra.Tests.Play.Pupil.KnowAll();
        WaitForMap();
    }

    /// <summary>
    /// Takes the name of the object on the map, not the dialogue id: Lirra's bubble is found as
    /// "Player". Inactive ones are searched too, since a bubble without words is switched off, and
    /// Single throws if there is none or more than one.
    /// </summary>
    static QuoteBubble BubbleOf(string name)
        => ServiceAssistant.main.uiBackgroundCanvas.Object.GetAllBelow<QuoteBubble>(inactive: true).Single(one => one.Object.Name == $"{name} Bubble");

    [Fact]
    public void TwoTakeTurnsAndATapOnOneGetsAnAnswer()
    {
        StartQuietly();
        Begin("garden_3");
        var heard = new List<string>();
        // The loop ends with the dialogue; 700 frames are only the limit for one that never ends.
        for (var i = 0; i < 700 && Who("ulla").IsInTheProcessOfDialogue(); i++)
        {
            Frames(1);
            // Pauses are left out and a speaker is noted only when they differ from the last one
            // noted, so two lines in a row by the same person count as one turn.
            if (Speakers != "" && heard.LastOrDefault() != Speakers)
                heard.Add(Speakers);
        }
        Assert.Equal(["ulla", "brindo", "ulla"], heard);
        Assert.False(Who("brindo").IsInTheProcessOfDialogue());

        Begin("garden_3");
        Frames(30);
        // Ulla has the first turn in garden_3, so thirty frames in he is tapped during her line.
        // His answer has to end the dialogue for her as well, and her figure has to return from
        // talking to an idle animation.
        TapOnMap(GameObject.Find("Brindo")!.Child("Figure")!);
        Frames(20);
        Assert.Equal("brindo", Speakers);
        Assert.False(Who("ulla").IsInTheProcessOfDialogue());
        Assert.Contains("idle", GameObject.Find("Ulla")!.GetBelow<SkeletonView>()!.State.Current(0)!.Name);
    }

    [Fact]
    public void LirraMovesHerMouthAsSheSpeaksAndStandsStillAfterwards()
    {
        StartQuietly();
        Begin("garden_1");
        var figure = PlayerController.main!.GetBelow<SkeletonView>()!;
        WaitUntil(static () => BubbleOf("Player").Object.IsActive, "she says something");
        Assert.Equal("talk", figure.State.Current(0)!.Name);
        // The line stays up longer than the mouth moves: after 60 frames she still counts as
        // speaking, but the talk animation has run out.
        Frames(60);
        Assert.Equal("lirra", Speakers);
        Assert.NotEqual("talk", figure.State.Current(0)!.Name);
        WaitUntil(() => figure.State.Current(0)!.Name == "talk", "she says more");
        // No frame passes between the interruption and the check, so the animation has to be
        // replaced within the call and not at the next update.
        Talk.Interrupt(Who("lirra"));
        Assert.NotEqual("talk", figure.State.Current(0)!.Name);
    }

    /// <summary>Her shell is the larger part of her.</summary>
    [Fact]
    public void TirelleAnswersWhoTapsHerDrawers()
    {
        StartQuietly();
        // The offset is in units of the map, a little to the right of her position and above it.
        // The map's camera turns it into the screen point that a finger would touch.
        Tap(Location.main!.mainCamera.ToScreen(GameObject.Find("Tirelle")!.Position + new Vector3(0.25f, 0.35f, 0)));
        Assert.True(Who("tirelle").IsInTheProcessOfDialogue());
    }

    [Fact]
    public void NoBubbleCoversHalfOfAnother()
    {
        StartQuietly();
        // The order of the names is both the order of speaking and the order of the flags expected
        // below. Tirelle speaks first, and her bubble is the one that has to give way to the later
        // ones.
        QuoteBubble[] neighbours = [.. new[] { "Tirelle", "Ulla", "Brindo" }.Select(BubbleOf)];
        foreach (var bubble in neighbours)
            bubble.ShowMessage("Good evening! What a long sentence that is, my dear.");
        Frames(30);
        Assert.Equal([false, true, true], neighbours.Select(static bubble => bubble.Object.IsActive));
    }

    /// <summary>Tapped again and again, he begins while the last words still fade, and is interrupted at once.</summary>
    [Fact]
    public void NoBubbleStaysWhenItsWordsAreCalledOff()
    {
        StartQuietly();
        var bubble = BubbleOf("Brindo");
        // Two frames are too few for Hide(false) to finish fading, so in the second round
        // ShowMessage meets a bubble that is still on its way out, and is called off again before
        // it has properly opened.
        for (var i = 0; i < 2; i++)
        {
            bubble.ShowMessage("Good evening!");
            Frames(2);
            bubble.Hide(false);
            Frames(2);
        }
        // Long enough for every fade begun above to end; a show still pending from the second
        // round would leave the bubble active here.
        Frames(60);
        Assert.False(bubble.Object.IsActive);
    }

    [Fact]
    public void NewWordsWaitUntilTheOldOnesHaveGone()
    {
        StartQuietly();
        var bubble = BubbleOf("Brindo");
        bubble.ShowMessage("Good evening!");
        Frames(30);
        bubble.Hide(false);
        // Comes in the same frame as the hiding. The old text must not be swapped while it fades,
        // so two frames later it still reads "Good evening!", and only after thirty more are the
        // new words up.
        bubble.ShowMessage("Is it?");
        Frames(2);
        Assert.Equal("Good evening!", bubble.bubble.message.Text);
        Frames(30);
        Assert.Equal(("Is it?", true), (bubble.bubble.message.Text, bubble.Object.IsActive));
    }

    /// <summary>A figure out of sight stands still, in the middle of a word.</summary>
    [Fact]
    public void WhoIsLeftBehindComesToAnEnd()
    {
        StartQuietly();
        Tap(Location.main!.mainCamera.ToScreen(GameObject.Find("Tirelle")!.Position + new Vector3(0.25f, 0.35f, 0)));
        Frames(20);
        Assert.True(BubbleOf("Tirelle").Object.IsActive);
        // Takes her out of sight while her line is still up. The bubble has to close within the
        // 200 frames all the same, so its end can't hang on her animation running out.
        Location.main!.Get<ParallaxController>()!.scrollHorizontal = 1;
        Frames(200);
        Assert.False(BubbleOf("Tirelle").Object.IsActive);
    }

    [Fact]
    public void NoWordsLieBelowTheSignsBesideTheMap()
    {
        StartAtLevel(95);
        // Several signs, so that the bar beside the map is filled and the bubble has something to
        // avoid.
        for (var i = 0; i < 4; i++)
            LevelListUI.main!.AddSidebarRightItem($"offer {i}", Assets.Copy("FirstDaySign").Get<SidebarElement>()!);
        Frames(2);
        var bubble = BubbleOf("Grummel");
        bubble.ShowMessage("Good evening! What a long sentence that is, my dear.");
        Frames(30);
        TakePicture("words-beside-signs");
        Span<Vector3> corners = stackalloc Vector3[4];
        LevelListUI.main!.sideBarRight.Child("FirstDaySign")!.Box!.WorldCorners(corners);
        // Corner 0 is the lower left and corner 2 the upper right, so this is the left edge of the
        // signs. It is copied out because the next call overwrites the same four corners.
        var edge = corners[0].X;
        bubble.bubble.content.Box!.WorldCorners(corners);
        // Both edges are in world units of the interface, and the hundredth only absorbs rounding.
        Assert.True(corners[2].X <= edge + 0.01f, $"the bubble ends at {corners[2].X}, the signs begin at {edge}");
    }

    /// <summary>
    /// Gives the area in screen pixels. Bubbles and panels belong to the interface and go through
    /// Camera.Main, while people go through the camera of the map; only on the screen can the two
    /// be compared.
    /// </summary>
    static Rect AreaOf(GameObject sign)
    {
        Span<Vector3> corners = stackalloc Vector3[4];
        sign.Box!.WorldCorners(corners);
        return Rect.FromCorners(Camera.Main!.ToScreen(corners[0]), Camera.Main.ToScreen(corners[2]));
    }

    /// <summary>Lirra stands at each of the place's levels, one after the other.</summary>
    static IEnumerable<int> WalkThrough(string place, int width, int height)
    {
        // The size comes before the start, so that the map and the interface are laid out for it
        // from the beginning.
        Screen.Set(width, height);
        Preferences.SetInt("TermsOfUse", 1);
        StartProgram();
        Lirra.Tests.Play.Pupil.KnowAll();
        var levels = LocationsAssistant.main.GetLocationInfo(place)!.profiles;
        // Set before the map comes up, so that it opens at this place; the loop below then only
        // moves on within it.
        Profile.CurrentLevel = levels[0].levelNumber;
        WaitForMap();
        Frames(60);
        foreach (var level in levels)
        {
            Profile.CurrentLevel = level.levelNumber;
            // Switching the map off and on makes it set itself up again for the new level, as on
            // the way back from a game. Three frames let this happen before the caller looks.
            Location.main!.Object.IsActive = false;
            Location.main.Object.IsActive = true;
            Frames(3);
            yield return level.levelNumber;
        }
    }

    /// <summary>Whoever can speak at any of the place's levels says something, one after the other.</summary>
    static IEnumerable<(string Who, List<TalkingCharacter> People, Rect Bubble)> LetAllTalk(string place, int width, int height)
    {
        foreach (var level in WalkThrough(place, width, height))
        {
            // Gathered anew at each level, since who is able to talk changes with the place where
            // Lirra stands.
            var people = Location.main!.Object.GetAllBelow<TalkingCharacter>().FindAll(static one => one.IsAbleToTalk());
            foreach (var speaker in people)
            {
                var bubble = BubbleOf(speaker.Object.Name);
                // Has to come before the words, because the bubble finds its place when they are
                // shown; the area is read below without a frame in between.
                bubble.KeepInViewport(true);
                bubble.ShowMessage("I know a hundred jars without one. Ask them.");
                yield return ($"{speaker.Object.Name} at level {level}", people, AreaOf(bubble.bubble.content));
                // Runs only when the caller asks for the next speaker. Until then the bubble stays
                // open for the checks, and it is gone at once before the next one opens, so no two
                // of them push each other away.
                bubble.Hide(true);
            }
        }
    }

    /// <summary>Some have neighbours close by, others stand at the edge of the screen.</summary>
    [Theory]
    [InlineData("TeaGarden", 1280, 720)]
    [InlineData("JamOrchard", 720, 1280)]
    [InlineData("GlassDome", 720, 1280)]
    [InlineData("TeapotHill", 720, 1280)]
    public void NoBubbleHidesAFace(string place, int width, int height)
    {
        foreach (var (who, people, area) in LetAllTalk(place, width, height))
            foreach (var (body, camera) in people.Select(static one => (one.Get<Collider>()!.Bounds, Location.CameraOf(one.Object)!)))
            {
                // From the middle of the left side to the upper right corner: only the upper half
                // of the body counts as the face.
                var (from, to) = (camera.ToScreen(body.Center with { X = body.Min.X }), camera.ToScreen(body.Max));
                // The overlap as a share of the face, for width and height apart. With a face of
                // 100 by 80 pixels, a covered part of 60 by 40 gives 0.6 and 0.5, together 0.3,
                // which passes; 60 by 64 gives 0.48 and fails.
                var hidden = new Vector2(MathF.Min(to.X, area.Max.X) - MathF.Max(from.X, area.X), MathF.Min(to.Y, area.Max.Y) - MathF.Max(from.Y, area.Y)) / (to - from);
                // A share of zero or less means that the two don't touch in that direction. This
                // is asked first, because two negative shares would multiply to a positive number.
                Assert.True(MathF.Min(hidden.X, hidden.Y) <= 0 || hidden.X * hidden.Y < 0.4f, who);
            }
    }

    /// <summary>It hangs where it would if the line had begun there.</summary>
    [Theory]
    [InlineData(720, 1280)]
    [InlineData(1280, 720)]
    public void NoBubbleHidesAFaceAfterTheWindowHasTurned(int width, int height)
    {
        Screen.Set(width, height);
        StartQuietly();
        foreach (var name in new[] { "Tirelle", "Ulla", "Brindo" })
        {
            // The round before has left the window turned, so each one starts again from the first
            // size.
            Screen.Set(width, height);
            Frames(10);
            var bubble = BubbleOf(name);
            bubble.KeepInViewport(true);
            bubble.ShowMessage("I know a hundred jars without one. Ask them.");
            Frames(25);
            // The window turns while the words are up, so the open bubble has to find a new place
            // by itself.
            Screen.Set(height, width);
            Frames(25);
            var turned = AreaOf(bubble.bubble.content);
            bubble.Hide(true);
            // The same words, shown afresh at the turned size, give the place to compare with.
            // Less than two pixels between the lower left corners count as the same.
            bubble.ShowMessage("I know a hundred jars without one. Ask them.");
            Frames(25);
            var begun = AreaOf(bubble.bubble.content);
            Assert.True(Vector2.Distance(turned.Min, begun.Min) < 2, $"{name}'s hangs at {turned.Min} instead of {begun.Min}");
            bubble.Hide(true);
        }
    }

    /// <summary>She sits close to the fifth level, where everybody comes by.</summary>
    [Fact]
    public void BrindosWordsLeaveTirellesFaceFree()
    {
        StartAtLevel(5);
        Frames(30);
        var (her, camera) = (GameObject.Find("Tirelle")!, Location.main!.mainCamera);
        // A point to the left of her position and above it, where her face is; the check below
        // puts a square of 30 pixels around it.
        var face = camera.ToScreen(her.Position + new Vector3(-0.24f, 0.48f, 0));
        var bubble = BubbleOf("Brindo");
        bubble.KeepInViewport(true);
        // His real lines are tried and not one sample, because the size of a bubble depends on its
        // words.
        foreach (var line in Talk.allDialogues.Where(static one => one.Guid.StartsWith("garden")).SelectMany(static one => one.quotes).Where(static one => one.talkerId == "brindo"))
        {
            bubble.ShowMessage(line.quoteText.GetLocalizedString());
            Assert.False(AreaOf(bubble.bubble.content).Overlaps(new(face.X - 15, face.Y - 15, 30, 30)), line.quoteText.GetLocalizedString());
            bubble.Hide(true);
        }
    }

    /// <summary>Over Lirra and Hush, who stand behind each other there, it would seem to be theirs.</summary>
    [Fact]
    public void BrindosWordsStayCloseToHim()
    {
        StartAtLevel(138);
        var bubble = BubbleOf("Brindo");
        bubble.KeepInViewport(true);
        bubble.ShowMessage("I know a hundred jars without one. Ask them.");
        // Measures from the top of his body to the lower edge of the bubble, in pixels with Y
        // going up. A top at 400 and a bubble at 460 give 60, which passes; a bubble at 520 hangs
        // too high, and one at 390 would cover him.
        Assert.InRange(AreaOf(bubble.bubble.content).Y - Location.main!.mainCamera.ToScreen(GameObject.Find("Brindo")!.Get<Collider>()!.Bounds.Max).Y, 0, 100);
    }

    /// <summary>There is as much room beside it.</summary>
    [Fact]
    public void BrindosWordsLeaveTheNextLevelFree()
    {
        Screen.Set(1600, 900);
        StartAtLevel(54);
        var bubble = BubbleOf("Brindo");
        bubble.KeepInViewport(true);
        bubble.ShowMessage("I know a hundred jars without one. Ask them.");
        // Only the middle of the button has to stay free, not its whole area.
        var next = Location.main!.mainCamera.ToScreen(Location.main.FindLocationButton(54)!.Object.Position);
        Assert.False(AreaOf(bubble.bubble.content).Contains(next));
    }

    /// <summary>The quest's ribbon hangs over the map.</summary>
    [Theory]
    [InlineData("TeaGarden", 720, 1280)]
    [InlineData("JamOrchard", 720, 1280)]
    [InlineData("TeaGarden", 1600, 900)]
    [InlineData("JamOrchard", 1600, 900)]
    public void NoWordsLieBelowTheQuest(string place, int width, int height)
    {
        // Collects everyone who fails and asserts once at the end, so that one run names all of
        // them.
        var found = new List<string>();
        foreach (var (who, _, area) in LetAllTalk(place, width, height))
        {
            // Measured for each speaker, because the map is set up again from level to level and
            // the ribbon may lie elsewhere.
            var ribbon = AreaOf(LevelListUI.main!.Object.GetBelow<QuestPanel>()!.Object);
            // Up to two pixels of common height are let through: a bubble that ends at 702 under a
            // ribbon that begins at 700 passes, one that ends at 703 is noted.
            if (area.Overlaps(ribbon) && MathF.Min(area.Max.Y, ribbon.Max.Y) - MathF.Max(area.Y, ribbon.Y) > 2)
                found.Add(who);
        }
        Assert.True(found.Count == 0, string.Join(", ", found));
    }

    /// <summary>Lirra stands before her: as if she said it.</summary>
    [Fact]
    public void TheOldTeapotsBubblePointsToHer()
    {
        StartAtLevel(380);
        var bubble = BubbleOf("Orlanda");
        bubble.KeepInViewport(true);
        bubble.ShowMessage("One begins again, dear dragon, with tea.");
        Frames(30);
        // The last of the small bubbles is taken as the end of the trail towards the speaker. Only
        // the distance across the screen decides whose words they seem to be.
        var dot = Camera.Main!.ToScreen(bubble.smallBubbles[^1].Object.Position).X;
        float WayTo(Vector3 person) => MathF.Abs(dot - Location.main!.mainCamera.ToScreen(person).X);
        Assert.True(WayTo(GameObject.Find("Orlanda")!.Position) < WayTo(PlayerController.main!.Object.Position));
    }

    /// <summary>What is read in bubbles, line by line, by somebody who leaves all windows.</summary>
    static List<string> Listen(int seconds)
    {
        // Each text is kept once, in the order of its first appearance, so a line that is said
        // twice shows up only once in the result.
        var heard = new List<string>();
        // Thirty frames make a second: Listen(40) plays 1200 of them.
        for (var i = 0; i < seconds * 30; i++)
        {
            Frames(1);
            // An open window ends a dialogue, so the map is brought back, but not while the
            // interface is still moving.
            if (Page != PageType.LevelList && CPanel.uiAnimation == 0)
                UIAssistant.main.ShowPage(PageType.LevelList);
            // Hidden bubbles keep their last words, and so only the active ones are asked.
            foreach (var bubble in ServiceAssistant.main.uiBackgroundCanvas.Object.GetAllBelow<QuoteBubble>())
                if (!heard.Contains(bubble.bubble.message.Text))
                    heard.Add(bubble.bubble.message.Text);
        }
        return heard;
    }

    /// <summary>
    /// In the current language and in the order of the dialogue, so that it can be compared with
    /// what Listen returns.
    /// </summary>
    static string[] Lines(Dialogues.DialogueParameters dialogue) => [.. dialogue.quotes.Select(static quote => quote.quoteText.GetLocalizedString())];

    public static TheoryData<string> Scenes
    {
        get
        {
            // The test cases are gathered before any game has started, so the component classes
            // have to be made known here before templates can be asked for them.
            ComponentClasses.Include(typeof(Program).Assembly);
            return [.. Assets.TemplateNames.Where(static name => name != "Cutscene" && Assets.TemplateHas<PlayableActivator>(name))];
        }
    }

    /// <summary>On a high screen, which shows little of the map, and although the win was to be talked about as well.</summary>
    [Theory]
    [MemberData(nameof(Scenes))]
    public void WhatASceneLeavesToSayIsHeard(string scene)
    {
        Preferences.SetInt("TermsOfUse", 1);
        StartProgram();
        // With every lesson done, none can step in before the scene.
        foreach (var lesson in Lessons.All())
            Profile.SetTutorialDone(lesson.Name);
        // The place is the name of the scene file that uses the template; First throws if no map
        // has it.
        var place = Path.GetFileNameWithoutExtension(Assets.Files("scenes", "*.xml").First(path => File.ReadAllText(path).Contains($"template=\"{scene}\"")));
        var own = Assets.Template(scene).Get<PlayableActivator>()!;
        // A scene for passing level 10 plays when Lirra has reached 11, hence the one more. Other
        // scenes are tried from the first level of their place.
        Profile.CurrentLevel = own.eventType == PlayableActivator.EventType.PassLevel ? own.value + 1 : LocationsAssistant.main.GetLocationInfo(place)!.profiles[0].levelNumber;
        Profile.PlayableScheduled = scene;
        // All other scenes count as watched, so that only this one can begin.
        Profile.GetLocation(place).playables.AddRange(Assets.TemplateNames.Where(name => name != scene && Assets.TemplateHas<PlayableActivator>(name)));
        WaitUntil(() => Talk.HasSubscriber("lirra"), "people are there");
        (Talk.cooldownMin, Talk.cooldownMax) = (1000, 1000);
        var talk = Talk.allDialogues.Find(one => one.dialogueEventsSettings.Exists(setting => setting.cutsceneNames.Contains(scene)));
        Assert.True(talk != null, $"no dialogue has the scene {scene} among its cutsceneNames (assets/templates/scenes/dialogues.xml)");
        // A rival that shares somebody with the scene's dialogue and could be held right now.
        // Begun as the talk about the win, it must not be heard in place of the scene's own lines.
        var next = Talk.allDialogues.Find(one => one != talk && one.participants.Exists(talk.participants.Contains) && Talk.HasAllParticipantsFor(one));
        Talk.BeginDialogue(next!, Dialogues.DialogueEvent.LevelComplete);
        for (var i = 0; i < 900 && !PlayableActivator.IsAnyActive; i++)
            Frames(1);
        Frames(20);                                             // nobody skips while the dusk still falls over the map
        PlayableActivator.GetActivePlayable()!.SkipPlayable();
        Frames(5);
        Talk.OnLevelWon();                                      // the next one, which was begun at once
        Assert.Equal(Lines(talk), Listen(40));
    }

    /// <summary>Their answers would be missing. Of what was begun all the same one hears those who are there.</summary>
    [Fact]
    public void NobodyBeginsToTalkWithPeopleWhoAreOutOfSight()
    {
        StartQuietly();
        Location.main!.Get<ParallaxController>()!.scrollHorizontal = 1;
        Frames(2);
        var talk = Talk.allDialogues.Find(static one => one.Guid == "garden_2")!;
        // Makes the dialogue a candidate for idle talk, so that the next check fails unless absent
        // partners really rule it out.
        talk.dialogueEventsSettings.Add(new() { dialogueEvent = Dialogues.DialogueEvent.Idle });
        Assert.DoesNotContain(talk, Talk.GetCharacterEventDialogues(Who("lirra"), Dialogues.DialogueEvent.Idle));
        Begin("garden_2");
        // Tirelle has the first and the last line of garden_2. She is out of sight, so only the
        // middle one, Lirra's, is left.
        Assert.Equal([Lines(talk)[1]], Listen(12));
    }

    /// <summary>Lirra would answer a bumblebee who has stayed far behind.</summary>
    [Theory]
    [InlineData(Dialogues.DialogueEvent.LevelComplete, "orchard_11")]
    [InlineData(Dialogues.DialogueEvent.LevelFailed, "orchard_5")]
    public void AfterALevelThoseBesideHerTalk(Dialogues.DialogueEvent end, string id)
    {
        StartAtLevel(end == Dialogues.DialogueEvent.LevelComplete ? 55 : 24);
        (Talk.cooldownMin, Talk.cooldownMax) = (1000, 1000);
        Location.main!.Object.GetAllBelow<TalkingCharacter>().ForEach(static one => one.ResetIdleState());
        Talk.BeginDialogue(Talk.allDialogues.Find(one => one.Guid == id)!, end);
        var heard = Listen(20);
        // What is heard has to be another dialogue from its first line to its last: the one begun
        // is replaced as a whole, not cut short or mixed.
        Assert.Contains(Talk.allDialogues, one => one.Guid != id && Lines(one).SequenceEqual(heard));
    }

    /// <summary>Whatever the screen shows of the map, and not the same lines after one win and the next. After a scene its own dialogue comes.</summary>
    [Theory]
    [InlineData("TeaGarden", 720, 1280)]
    [InlineData("JamOrchard", 720, 1280)]
    [InlineData("SaucerPonds", 720, 1280)]
    [InlineData("SauceboatHarbour", 720, 1280)]
    [InlineData("SauceboatHarbour", 1600, 900)]
    [InlineData("TeapotHill", 720, 1280)]
    public void AfterEachWinThereIsSomethingToSay(string place, int width, int height)
    {
        foreach (var level in WalkThrough(place, width, height))
        {
            // Distinct, so that a dialogue listed more than once counts as one choice. Every
            // participant has to be a figure on the map who is able to talk at this level.
            var said = Talk.GetEventDialogues(Dialogues.DialogueEvent.LevelComplete).Distinct()
                .Count(static one => one.participants.TrueForAll(static id => Who(id) is TalkingCharacter speaker && speaker.IsAbleToTalk()));
            // Level 11 is reached by passing 10, so a scene with the value 10 speaks for itself
            // there, and fewer than two dialogues are enough.
            var isAfterScene = Location.main!.Object.Root.GetAllBelow<PlayableActivator>(inactive: true)
                .Exists(scene => scene.eventType == PlayableActivator.EventType.PassLevel && scene.value == level - 1);
            Assert.True(said > 1 || isAfterScene, $"{said} dialogues when level {level} is reached");
        }
    }

    /// <summary>Who tries again at once doesn't see the map in between: what was to be said about the loss still waits.</summary>
    [Fact]
    public void WhoWinsAtTheNextTryNeedsNoComfort()
    {
        StartQuietly();
        // No frame lies between the loss and the win, so the words about the loss are still
        // waiting when the win has to replace them.
        Talk.OnLevelLost();
        Talk.OnLevelWon();
        var heard = Listen(20);
        Assert.Contains(Talk.allDialogues, one => Lines(one).SequenceEqual(heard) && one.dialogueEventsSettings.Exists(static setting => setting.dialogueEvent == Dialogues.DialogueEvent.LevelComplete));
    }

    /// <summary>With its board the last lantern goes, too: that is no win.</summary>
    [Fact]
    public void WhoLosesALevelOfLanternsIsComforted()
    {
        StartAtLevel(95);
        (Talk.cooldownMin, Talk.cooldownMax) = (1000, 1000);
        Location.main!.Object.GetAllBelow<TalkingCharacter>().ForEach(static one => one.ResetIdleState());
        Tap("LevelListUI/Safe/Way/Play");
        WaitForPage(PageType.LevelStartPopup);
        Tap("LevelStartPopup/Frame/Play");
        WaitUntil(() => Lirra.Tests.Play.Bot.CanAct, "the level begins");
        // Given up by the player's own choice, with moves left. The way through the windows is
        // played in full, since the loss has to be noticed by the game and isn't reported by the
        // test.
        SessionAssistant.main.StartGiveUp(noMoreMoves: false);
        WaitForPage(PageType.GiveUp);
        Decide("GiveUp/Frame/Leave");
        WaitForPage(PageType.YouLose);
        Decide("YouLose/Frame/CloseButton");
        WaitForPage(PageType.LevelList);
        // Idle talk is a thousand away, so whatever is heard comes from the loss.
        Assert.NotEmpty(Listen(10));
    }

    /// <summary>Such a win unlocks nothing, and so there is nothing to say about it.</summary>
    [Fact]
    public void WhoWinsAnOlderLevelAtTheNextTryNeedsNoComfortEither()
    {
        StartQuietly();
        Talk.OnLevelLost();
        // Only the flag of the won game is set, without OnLevelWon, as when no new level opens.
        // The waiting comfort has to be dropped, and nothing takes its place.
        SessionAssistant.main.reachedTheTarget = true;
        Assert.Empty(Listen(10));
        Assert.False(Talk.IsAnybodyTalking);
    }

    /// <summary>Neither the idle nor those who have something to say interrupt; only the player does.</summary>
    [Fact]
    public void OneConversationAtATime()
    {
        StartQuietly();
        Begin("garden_3");
        Frames(30);
        (Talk.cooldownMin, Talk.cooldownMax) = (1, 1);
        // With a cooldown of 1 Tirelle would soon start by herself, and the next line asks for a
        // second dialogue as well; both have to wait for garden_3.
        Who("tirelle").ResetIdleState();
        Begin("garden_2");
        var heard = Listen(36);
        // Three lines of each dialogue, one after the other. Only the first six are compared,
        // because with the short cooldown idle talk may follow.
        Assert.Equal([.. Lines(Talk.allDialogues.Find(static one => one.Guid == "garden_3")!),
            .. Lines(Talk.allDialogues.Find(static one => one.Guid == "garden_2")!)], heard.Take(6));
    }

    /// <summary>Some players are asked to it as soon as Lirra has arrived there.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void TheNextLevelWaitsForFriendsButCallsNobodyBackWhoLooksAround(bool looksAround)
    {
        StartQuietly();
        // Puts the player into the group for whom the window of the next level opens by itself.
        Profile.GetABTestingData().Add(new() { testId = "autostart", variantId = "autostart_yes", started = true });
        Profile.CurrentLevel = 2;
        Begin("garden_2");
        ServiceAssistant.main.StartServiceRoutine();
        WaitUntil(static () => Speakers != "", "Lirra has arrived, and they talk");
        Assert.Equal(PageType.LevelList, Page);
        if (looksAround)
        {
            // A touch in the middle of the map, held for two frames, counts as looking around;
            // after it the window must stay away even when the talk is over.
            Injected.Press(new(Screen.Width / 2, Screen.Height / 2));
            Frames(2);
            Injected.Release();
        }
        WaitUntil(static () => !Talk.IsAnybodyTalking, "they have finished");
        Frames(20);
        Assert.Equal(looksAround ? PageType.LevelList : PageType.LevelStartPopup, Page);
    }

    [Fact]
    public void AWindowLetsTheLineEndAndThenTheDialogue()
    {
        StartQuietly();
        Begin("garden_3");
        Frames(30);
        UIAssistant.main.ShowPage(PageType.SettingsPopup);
        Frames(60);
        // The window came up during Ulla's first line, which may be finished. Brindo's answer must
        // not follow, so later nobody speaks and she is free again.
        Assert.Equal("ulla", Speakers);
        Frames(150);
        Assert.Equal(("", false), (Speakers, Who("ulla").IsInTheProcessOfDialogue()));
    }

    [Fact]
    public void WhoStandsAboutBeginsToTalkOfWhatFits()
    {
        StartQuietly();
        (Talk.cooldownMin, Talk.cooldownMax) = (1, 1);
        // Only she takes up the short cooldown; the others still wait with the long one from
        // StartQuietly. She may have found a partner, so the check only asks that she is among
        // those in a dialogue.
        Who("tirelle").ResetIdleState();
        Frames(60);
        Assert.Contains("tirelle", new[] { "lirra", "brindo", "tirelle", "ulla" }.Where(id => Who(id).IsInTheProcessOfDialogue()));
    }

    [Fact]
    public void AScriptShowsLineByLine()
    {
        StartQuietly();
        Talk.ForceShowDialogue("garden_2");
        // Far longer than one line lasts by itself: a dialogue shown by a script stays at its
        // first line until it is told to go on.
        Frames(400);
        Assert.Equal("tirelle", Speakers);
        // Each step brings the next speaker, and the empty one stands for the step after the last
        // line, which closes the dialogue.
        foreach (var next in new[] { "lirra", "tirelle", "" })
        {
            Talk.AdvanceDialogue("garden_2");
            Frames(30);
            Assert.Equal(next, Speakers);
        }
        Assert.False(Who("lirra").IsInTheProcessOfDialogue());
    }

    /// <summary>
    /// Level 11 is current when 10 has just been won. For level 10 the plain condition doesn't hold
    /// yet at 11 but does at 12, the strict one holds at 11 and no longer at 12, and notComplete
    /// turns the plain case at 11 round.
    /// </summary>
    [Theory]
    [InlineData("LevelComplete", 11, 10, false, false, false)]
    [InlineData("LevelComplete", 12, 10, false, false, true)]
    [InlineData("LevelComplete", 11, 10, true, false, true)]
    [InlineData("LevelComplete", 11, 10, false, true, true)]
    [InlineData("LevelComplete", 12, 10, false, true, false)]
    [InlineData("LevelSpan", 11, 10, false, false, false)]
    [InlineData("None", 11, 10, false, false, true)]
    public void ConditionsOfLevels(string condition, int current, int level, bool notComplete, bool strict, bool holds)
    {
        StartQuietly();
        Profile.CurrentLevel = current;
        Assert.Equal(holds, Talk.SatisfiesConditions(new Dialogues.DialogueConditions
        {
            conditions = Enum.Parse<Dialogues.DialogueCondition>(condition), levelNumber = level, notComplete = notComplete, strictMatch = strict,
        }));
    }

    [Fact]
    public void StreaksMeanAtMost()
    {
        StartQuietly();
        // Both flags are set, so both limits have to be kept; the one for losses stays at its
        // default.
        var conditions = new Dialogues.DialogueConditions { conditions = Dialogues.DialogueCondition.WinStreak | Dialogues.DialogueCondition.LoseStreak, winStreak = 1 };
        Assert.True(Talk.SatisfiesConditions(conditions));
        Talk.OnLevelWon();
        Assert.True(Talk.SatisfiesConditions(conditions));
        Talk.OnLevelWon();
        Assert.False(Talk.SatisfiesConditions(conditions));
        // The loss ends the row of two wins, but one loss is now more than the default allows.
        // Raising that limit to 1 makes the conditions hold again.
        Talk.OnLevelLost();
        Assert.False(Talk.SatisfiesConditions(conditions));
        conditions.loseStreak = 1;
        Assert.True(Talk.SatisfiesConditions(conditions));
    }
}
