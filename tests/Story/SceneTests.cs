/*
 * Plays the scenes of the story on their maps and checks that the game is in order however a scene
 * ends: played out, skipped, or cut off by leaving the map or the game. Tests of the real scenes
 * run over every template with a PlayableActivator, begin it through SceneTrial and compare Order,
 * a text of the visible state, after Settle has let the map come to rest. Two others read only the
 * shots of the templates and never play them. Rules about when a scene may start are tried with
 * small scenes built by Make on the open map.
 */
using Lirra.Tests.Journeys;

namespace Lirra.Tests.Story;

/// <summary>Scenes of the story on their maps. Each one is tried, and has to have a map.</summary>
public class SceneTests : GameTest
{
    /// <summary>
    /// Scenes are looked for among inactive objects too, since one that isn't playing may be
    /// switched off. The map has to be up.
    /// </summary>
    static Director Scene(string name) => SceneUtils.FindObject(Location.main!.Object.Root, name, includeInactive: true)!.Get<Director>()!;
    static PlayableActivator Activator(string name) => Scene(name).Get<PlayableActivator>()!;

    public static TheoryData<string> Names
    {
        get
        {
            // The names are gathered before a game has started, so the component classes have to
            // be known before the templates are asked for them.
            ComponentClasses.Include(typeof(Program).Assembly);
            return [.. Assets.TemplateNames.Where(static name => name != "Cutscene" && Assets.TemplateHas<PlayableActivator>(name))];
        }
    }

    /// <summary>What must be the same however a scene ended.</summary>
    static string Order()
    {
        var (map, camera) = (Location.main!, Location.main!.mainCamera);
        var player = PlayerController.main!;
        // Counts the canvases that take no touch; one left closed after a scene would change the
        // number and so the text.
        var closed = Canvas.Roots.SelectMany(root => root.Object.GetAllBelow<Canvas>()).Count(canvas => !canvas.TakesPointer);
        // Numbers are rounded to two places, so that tiny differences in the camera or in Lirra's
        // place don't make two endings unequal.
        return $"""
            page {UIAssistant.main.HistoryToString()}, map {map.Object.IsActiveInTree} {map.InputEnabled}, board {ControlAssistant.main.InputEnabled}, closed {closed}
            camera {camera.Object.Position.X:0.00} {camera.Object.Position.Y:0.00} {camera.Size:0.00}
            heroine {player.Object.IsActiveInTree} {player.IsCutsceneMode()} {player.characterNavigation.Enabled} {player.characterNavigation.GetWaypoint():0.00}
            signs {map.Object.GetBelow<LevelButton2D>() != null}, active {PlayableActivator.IsAnyActive}
            cinema {UIAssistant.main.IsPageVisible(PageType.Cinema)}, subtitles {UIAssistant.main.IsPageVisible(PageType.SubtitlesPopup)}
            bubbles {ServiceAssistant.main.uiCanvas!.GetBelow<PlayableBubble>() != null}
            """;
    }

    static void Settle()
    {
        // Lets the closing animations begin first; otherwise the wait below could be over before
        // anything has started to move.
        Frames(30);
        WaitUntil(() => CPanel.uiAnimation == 0 && Location.main!.InputEnabled, "the map is free");
        Frames(5);
    }

    [Fact]
    public void ABubbleDoesntFlashBeforeItGrows()
    {
        Preferences.SetInt("TermsOfUse", 1);
        StartProgram();
        SceneTrial.Begin("EnterTeapotHill");
        var bubble = default(PlayableBubble);
        // Looks after each single frame, so that the bubble is met in the very frame in which it
        // appears. The count only keeps a scene without a bubble from running for ever.
        for (var left = 60 * Rate; bubble == null && left > 0; left--)
        {
            Frames(1);
            bubble = ServiceAssistant.main.uiCanvas?.GetBelow<PlayableBubble>();
        }
        Assert.Equal(0, bubble!.Object.Pose.Alpha);
        SceneTrial.End();
    }

    /// <summary>In the language that needs the most words, by somebody who first has to find them: children read 13 signs a second.</summary>
    [Theory]
    [MemberData(nameof(Names))]
    public void EveryLineStaysUntilItIsRead(string name)
    {
        const float Find = 0.5f, Pace = 13;
        StartProgram();
        var words = LocalizationAssistant.main;
        var languages = words.languages.ConvertAll(words.Load);
        foreach (var shot in Assets.Template(name).Get<Director>()!.shots)
            foreach (var line in shot.clips.OfType<SubtitleControl>())
            {
                // A line without an end of its own stays until the shot is over. Frames become
                // seconds at 30 a second.
                var (key, time) = (line.message.ToString(), ((line.until ?? shot.frames) - line.from) / 30);
                // The longest translation decides. One of 39 signs needs 0.5 + 39 / 13 = 3.5
                // seconds, which is 105 frames.
                Assert.True(time >= Find + languages.Max(phrases => phrases[key].Length) / Pace, $"'{key}' is gone after {time:0.0} s");
            }
    }

    /// <summary>What somebody did before goes on in its list, also after they have begun with something else. It shut Brindo's mouth in his first line.</summary>
    [Theory]
    [MemberData(nameof(Names))]
    public void NobodyIsInterruptedByWhatTheyDidBefore(string name)
    {
        StartProgram();
        var scene = Assets.Template(name);
        foreach (var shot in scene.Get<Director>()!.shots)
            foreach (var clip in shot.clips.OfType<Animation>().Where(static clip => clip.plays.Count > 1))
            {
                // Clips whose target is missing or has no skeleton have no durations to add up,
                // and are passed over.
                if (scene.Child(clip.at)?.GetBelow<ISkeletonView>(inactive: true)?.Skeleton.Data is not { } figure)
                    continue;
                // The frame at which the last animation of the list takes over. A clip from frame
                // 60 with one second and half a second before its last animation gets there at 60
                // + 45 = 105.
                var turns = clip.from + clip.plays.SkipLast(1).Sum(one => figure.FindAnimation(one)!.Duration) * 30;
                var next = shot.clips.OfType<Animation>().FirstOrDefault(one => one.at == clip.at && one.plays.Count > 0 && one.from > clip.from);
                // Fine if nothing follows on the same figure, if the last animation has begun
                // before the next clip does, give or take half a frame, or if the clip ends by
                // then. A clip without an end can't pass by the last of these.
                Assert.True(next == null || turns < next.from + 0.5f || clip.until <= next.from, $"{clip.at} plays {clip.plays[^1]} at {turns}, over what began at {next?.from}");
            }
    }

    /// <summary>After a win she is seen from close by. On a round world the camera ran away from her.</summary>
    [Fact]
    public void TheHeroineStaysInSightWhileDuskFalls()
    {
        Preferences.SetInt("TermsOfUse", 1);
        StartProgram();
        SceneTrial.Begin("TheMoonTea");
        while (!PlayableActivator.IsAnyActive)
            Frames(1);
        // Skipped and settled first, so that the scene can be played again from a quiet map with
        // the camera drawn close.
        Activator("TheMoonTea").SkipPlayable();
        Settle();
        Location.main!.Get<IWorldController>()!.ReferenceZoom = 2;
        Frames(2);
        Vector2 Heroine() => Location.main!.mainCamera.ToScreen(PlayerController.main!.Object.Position);
        var before = Heroine();
        Scene("TheMoonTea").Play();
        Frames(15);
        // Measured on the screen: camera and heroine may both move, as long as she stays within
        // one pixel of where she was seen.
        Assert.True(Vector2.Distance(before, Heroine()) < 1);
        SceneTrial.End();
    }

    [Theory]
    [MemberData(nameof(Names))]
    public void WheneverItIsLeftEverythingIsInOrder(string name)
    {
        Preferences.SetInt("TermsOfUse", 1);
        StartProgram();
        SceneTrial.Begin(name);
        while (Location.main == null || !Scene(name).IsPlaying)
            Frames(1);
        var (scene, activator) = (Scene(name), Activator(name));
        Frames(3);
        Assert.True(PlayableActivator.GetActivePlayable() == activator && PlayerController.main!.IsCutsceneMode());
        // Jumps to just before the end. Two frames later the scene already counts as watched
        // although it still runs, so that a game that ends now doesn't lose it; the eight after
        // that carry it past its end.
        scene.Time = scene.Length - 0.2f;
        Frames(2);
        Assert.True(PlayableActivator.IsWatched(name) && activator.IsPlayableEnabled, "the map is already as the scene leaves it");
        Frames(8);
        Assert.False(scene.IsPlaying);
        var view = Location.main.mainCamera.View.Center;
        Settle();
        Assert.True(Vector3.Distance(view, Location.main.mainCamera.View.Center) < 0.01f, "the camera stays where the scene has left it");
        // The state after the full scene is the measure for each ending below.
        var order = Order();
        Assert.False(activator.IsPlayableEnabled);

        // Leaves the scene at each full second of its course. One of 4.5 seconds is skipped at 1,
        // 2, 3 and 4.
        for (var second = 1f; second < scene.Length; second++)
        {
            // Started through the director, because the activator is used up after the first time.
            scene.Play();
            Frames(2);
            scene.Time = second;
            Frames(4);
            activator.SkipPlayable();
            Settle();
            Assert.Equal(order, Order());
        }
        scene.Play();
        Frames(40);
        // The map goes away in the middle of the scene, without a skip. Once it is back, nothing
        // may still hold Lirra in the scene.
        Location.main!.Object.IsActive = false;
        Frames(2);
        Location.main.Object.IsActive = true;
        Settle();
        Assert.False(PlayerController.main!.IsCutsceneMode() || PlayableActivator.IsAnyActive);
        SceneTrial.End();
    }

    [Fact]
    public void ASceneThatTheGamesEndCutsOffPlaysAgainOnceAndPaysOnce()
    {
        Preferences.SetInt("TermsOfUse", 1);
        Start();
        // In the first run the game ends during the scene, in the second the scene plays again and
        // pays, and in the third it must not come at all.
        for (var run = 0; run < 3; run++)
        {
            foreach (var lesson in Lessons.All())
                Profile.SetTutorialDone(lesson.Name);
            while (Location.main == null || SceneUtils.FindObject("EnterTeaGarden", true) == null)
                Frames(1);
            // A known reward, so that the sum shows how often it was paid: 900 before, 907 after
            // one time.
            Activator("EnterTeaGarden").reward = new() { elements = [new("gold", 7)] };
            for (var i = 0; i < 150 && !PlayableActivator.IsAnyActive; i++)
                Frames(1);
            Assert.Equal(run < 2, PlayableActivator.IsAnyActive);
            Assert.Equal(run < 2 ? 900 : 907, Profile["gold"]);
            if (run == 1)
            {
                WaitForPage(PageType.RewardPopup);
                // The gold has to be in the saved profile as well by the time the window shows it,
                // or the game's end would take it back.
                Assert.Equal((907, 907), (Profile["gold"], UserProfileUtils.ReadProfileFromDevice()["gold"]));
            }
            StartAnew();
            Preferences.SetInt("TermsOfUse", 1);
            Start();
        }
    }

    static PlayableActivator Make(string id, int level, PageType waitForPage = PageType.None)
    {
        // Built while inactive, so that the activator wakes only when its event, level and page
        // are set. Its single shot has no clips and lasts 20 frames.
        var stage = new GameObject(id) { IsActive = false };
        stage.SetParent(Location.main!.Object);
        stage.Add<Director>().shots = [new() { frames = 20 }];
        var made = stage.Add<PlayableActivator>();
        (made.eventType, made.value, made.waitForPage) = (PlayableActivator.EventType.PassLevel, level, waitForPage);
        stage.IsActive = true;
        return made;
    }

    /// <summary>Who is off to play before the scene could begin sees it on the way back, and Lirra doesn't set out before.</summary>
    [Fact]
    public void ASceneThatWasPutOffComesBeforeAllElse()
    {
        StartOnMap();
        var scene = Make("Now", 1, PageType.LevelList);
        Profile.CurrentLevel = 2;
        SessionAssistant.main.reachedTheTarget = true;
        Assert.True(scene.TryStartPlayable());
        Frames(10);
        Location.main!.Object.IsActive = false;
        Frames(1);
        Location.main.Object.IsActive = true;
        // The win is no longer known on the way back, so the scene can only come because it was
        // put off.
        SessionAssistant.main.reachedTheTarget = false;
        ServiceAssistant.main.StartServiceRoutine();
        for (var left = 60; !PlayableActivator.IsAnyActive; left--)
        {
            Frames(1);
            // Asked in each frame until the scene begins: the service has to stay busy and Lirra
            // has to stand still. The count fails the test after 60 frames instead of letting it
            // hang.
            Assert.True(left > 0 && ServiceAssistant.main.IsServiceBusy() && !PlayerController.main!.characterNavigation.IsMoving);
        }
        WaitForMap();
        Assert.False(scene.IsPlayableEnabled);
    }

    [Fact]
    public void TheSceneOfAWonLevelIsNotedUntilItHasPlayed()
    {
        StartOnMap();
        Profile.CurrentLevel = 4;
        var (past, now, next) = (Make("Past", 2), Make("Now", 4), Make("Next", 5));
        // At level 4 the scene for level 2 lies behind the player and is switched off as soon as
        // it wakes.
        Assert.Equal((false, true, true), (past.Enabled, now.Enabled, next.Enabled));
        Profile.CurrentLevel = 5;
        SessionAssistant.main.reachedTheTarget = true;
        PlayableActivator.RequestActivator(PlayableActivator.EventType.PassLevel);
        // Reaching 5 means that 4 was won, so only the scene with the value 4 is noted, by the
        // name of its object.
        Assert.Equal("Now", Profile.PlayableScheduled);
        Assert.True(PlayableActivator.CanStartActivator(PlayableActivator.EventType.PassLevel));
        Assert.True(PlayableActivator.PlayActivator(PlayableActivator.EventType.PassLevel, null));
        Frames(30);
        Assert.Equal(("", false, true), (Profile.PlayableScheduled, now.IsPlayableEnabled, next.IsPlayableEnabled));
        var called = false;
        // With no scene left to play, the callback runs within the call, so whoever waits for the
        // end of a scene goes on at once.
        Assert.False(PlayableActivator.PlayActivator(PlayableActivator.EventType.PassLevel, () => called = true));
        Assert.True(called && PlayableActivator.IsPlayableWatched("Nobody"));
    }

    [Fact]
    public void TheCameraGoesAllTheWayToWhomItFollows()
    {
        StartOnMap();
        var stage = new GameObject("Follows") { IsActive = false };
        stage.SetParent(Location.main!.Object);
        var director = stage.Add<Director>();
        (director.space, director.shots) = ("Map", [new()
        {
            frames = 90,
            clips = [new ParallaxCamera { until = 10, center = new(700, 800), extents = new(140, 140) },
                new ParallaxCamera { from = 10, at = "Brindo", targetType = ParallaxCameraTargetType.Object, extents = new(140, 140) }],
        }]);
        stage.IsActive = true;
        director.Play();
        // The second clip begins at frame 10 and the shot ends at 90, so the camera has had about
        // 70 frames to reach him and is still following.
        Frames(80);
        Assert.Equal(GameObject.Find("Brindo")!.Position.X, Location.main.mainCamera.Object.Position.X, 0.02f);
    }

    /// <summary>A figure looks different from a scene on, or until then; or a scene changes it in its course.</summary>
    [Theory]
    [InlineData(true, false, true, "Usual Changed")]
    [InlineData(true, true, true, "Changed Changed")]
    [InlineData(false, false, true, "Changed Changed")]
    [InlineData(false, true, true, "Usual Usual")]
    [InlineData(true, false, false, "Usual Usual")]
    public void AFigureChangesWithTheStory(bool changeIfDone, bool isWatched, bool isItsScene, string looks)
    {
        StartOnMap();
        if (isWatched)
            Profile.GetLocation("TeaGarden").playables.Add("Ball");
        var person = new GameObject("Person");
        var figure = new GameObject("Figure").Add<SkeletonView>();
        figure.Object.SetParent(person);
        var mask = person.Add<PlayableMaskSkinnedMaterial>();
        (mask.playableId, mask.changeIfDone, mask.changeMaterial) = ("Ball", changeIfDone, Material.Find("FX/HSV"));
        string Look() => figure.HasMaterial ? "Changed" : "Usual";
        Frames(2);
        var before = Look();
        // The mask hears by name which scene has ended; the row with "Tea" shows that another
        // scene's end leaves the figure as it was.
        EventsAssistant.main.Event.CutsceneFinish.Invoke(isItsScene ? "Ball" : "Tea");
        Assert.Equal(looks, $"{before} {Look()}");
        // This switch works without any scene, so every row ends with the changed look.
        mask.switchMaterial = true;
        Frames(1);
        Assert.Equal("Changed", Look());
    }

    [Fact]
    public void AMaskMayChangeTheMapAsSoonAsItsSceneBegins()
    {
        StartOnMap();
        var mask = new GameObject("Mask").Add<PlayableMaskComplex>();
        mask.maskElements = [new() { playableId = "Now", maskType = PlayableMaskType.Start }];
        var trace = new GameObject("Trace", mask.Object) { IsActive = false };
        var scene = Make("Now", 1);
        Frames(2);
        Assert.False(trace.IsActive);
        // The mask waits for the start of "Now" and not for its end: one frame later the 20 frames
        // are still running, and its child has to be visible already.
        scene.StartPlayable();
        Frames(1);
        Assert.True(trace.IsActive);
    }

    [Theory]
    [InlineData(12, 27, true)]
    [InlineData(18, 36, false)]
    public void ThreeQuickTapsSkip(int second, int third, bool skips)
    {
        Preferences.SetInt("TermsOfUse", 1);
        Start();
        SceneTrial.Begin("EnterTeaGarden");
        while (Location.main == null || !PlayableActivator.IsAnyActive)
            Frames(1);
        Frames(20);
        for (var frame = 0; frame < 60; frame++)
        {
            // The first tap falls on frame 0. Gaps of 12 and 15 frames count as quick and skip the
            // scene, while two gaps of 18 are too slow.
            if (frame == 0 || frame == second || frame == third)
                Injected.Click(new Vector2(Screen.Width, Screen.Height) / 2);
            Frames(1);
        }
        Assert.Equal(!skips, PlayableActivator.IsAnyActive);
        SceneTrial.End();
    }
}
