/*
 * Exercises a map whose world turns under the player, with the turn held in one number,
 * World.progress, that runs from 0 at the first level to 1 at the last. StartOnStand prepares the
 * place and must run before World, View or Button are used, as these look up the loaded location
 * anew on each access. Tests then drag, tap or set the progress, run frames, and read the outcome
 * mostly as screen positions. The heroine has a camera of her own, so her position is projected
 * through that one and the buttons' through View.
 */
using Lirra.Tests.Journeys;

namespace Lirra.Tests.Map;

/// <summary>The Tall Stand, with all its sixty levels.</summary>
public class RoundWorldTests : GameTest
{
    static RoundWorldController World => Location.main!.Get<RoundWorldController>()!;
    static Camera View => Location.main!.mainCamera;
    /// <summary>
    /// Levels are numbered across all places, so level n of this one is First + n - 1; level 8, for
    /// example, is First + 7.
    /// </summary>
    static int First => LocationsAssistant.main.GetLocationInfo("TallStand")!.profiles[0].levelNumber;

    /// <param name="level">of this place, from 1</param>
    static void StartOnStand(int level)
    {
        Preferences.SetInt("TermsOfUse", 1);
        Start();
        Lirra.Tests.Play.Pupil.KnowAll();
        var levels = LocationsAssistant.main.GetLocationInfo("TallStand")!.profiles;
        // Fills the place up to sixty levels with invented ones; a list that already has sixty
        // stays as it is.
        for (var i = levels.Count; i < 60; i++)
            levels.Add(new() { levelID = $"later-{i}", name = $"later-{i}" });
        // The list was changed from outside, so the assistant is told before a level number is set
        // and the scene loaded.
        LocationsAssistant.main.InvalidateLevels();
        Profile.CurrentLevel = First + level - 1;
        Profile.GetLocation("TallStand").opened = true;
        LocationsAssistant.main.LoadLastScene(force: true);
        WaitUntil(() => Location.main?.Object.Name == "TallStand", "the stand is there");
        WaitForMap();
        Frames(5);
    }

    /// <summary>
    /// The mark at the end only quiets the compiler: a level without a button gives null, which
    /// Seen filters out by its pattern.
    /// </summary>
    static LevelButton2D Button(int level) => Location.main!.FindLocationButton(First + level - 1)!;

    /// <summary>Levels that are in front and can be tapped.</summary>
    static string Seen()
    {
        // A level counts only if the pick through its button's screen position hits that very
        // button, so one behind the world or under something else is left out.
        var seen = Enumerable.Range(1, 60).Where(level => Button(level) is { Object.IsActiveInTree: true } button
            && Picking.At(View, View.ToScreen(button.Object.Position)) is { } hit && hit.Object == button.Object).ToArray();
        // Levels 27 to 33 are seven, and 33 - 27 + 1 is 7, so the text is "27-33"; with one of
        // them covered it would end in " with gaps". At least one level must be seen, or the
        // indexing throws.
        return $"{seen[0]}-{seen[^1]}{(seen.Length == seen[^1] - seen[0] + 1 ? "" : " with gaps")}";
    }

    [Theory]
    [InlineData(720, 1280)]
    [InlineData(1280, 720)]
    public void TheWorldTurnsUnderTheFinger(int width, int height)
    {
        Screen.Set(width, height);
        StartOnStand(30);
        Assert.Equal("27-33", Seen());
        var place = View.ToScreen(Button(30).Object.Position);
        var finger = new Vector2(width / 2, height * 0.45f);
        Injected.Press(finger);
        for (var i = 1; i <= 10; i++)
        {
            // A frame before each move lets the drag arrive as ten steps of 10 pixels instead of
            // one jump of 100.
            Frames(1);
            Injected.Move(finger - new Vector2(10 * i, 0));
        }
        Frames(1);
        // The button has to follow the finger's 100 pixels to the left, give or take 12, as it
        // rides on a round surface.
        Assert.Equal(place.X - 100, View.ToScreen(Button(30).Object.Position).X, 12f);
        Injected.Release();
        Frames(60);
        Assert.True(View.ToScreen(Button(30).Object.Position).X < place.X - 105);       // it glided on
        WaitForMap();
        Tap("Way/Search");
        Frames(60);
        // The search brings level 30 back to the front, so the same seven levels are seen as at
        // the start.
        Assert.Equal("27-33", Seen());
    }

    /// <summary>Her camera draws all of the map once more, at its own size.</summary>
    [Fact]
    public void WhereTheHeroineIsNotHerCameraShowsNothing()
    {
        StartOnStand(1);
        Assert.Contains(Camera.AtWork, static camera => camera.Object.Name == "WalkCamera");
        // One past the sixtieth level, so she no longer belongs in this place. Going to the other
        // place and back makes the stand load again under that condition.
        Profile.CurrentLevel = First + 60;
        Profile.GetLocation("TeapotHill").opened = true;
        foreach (var place in (string[])["TeapotHill", "TallStand"])
        {
            LocationsAssistant.main.LoadLocation(place);
            WaitUntil(() => Location.main?.Object.Name == place, $"{place} is there");
        }
        Assert.DoesNotContain(Camera.AtWork, static camera => camera.Object.Name == "WalkCamera");
    }

    /// <summary>Beyond the first and the last level the world springs back.</summary>
    [Theory]
    [InlineData(1, 300)]
    [InlineData(60, -300)]
    public void TheWorldHasTwoEnds(int level, int way)
    {
        Screen.Set(720, 1280);
        StartOnStand(level);
        for (var i = 0; i < 4; i++)
        {
            // The drag is centred on x = 360: at level 1 it goes from 210 to 510, at level 60 from
            // 510 to 210, each time towards the side where no level is left.
            Injected.Press(new(360 - way / 2, 600));
            Frames(2);
            Injected.Move(new(360 + way / 2, 600));
            Frames(2);
            // Measured with the finger still down: the world may give way by at most 0.05 beyond
            // either end.
            Assert.InRange(World.progress, -0.05f, 1.05f);
            Injected.Release();
            Frames(40);
        }
        Assert.Equal(level == 1 ? 0 : 1, World.progress, 0.002f);
    }

    /// <summary>From the last button of a slice to the first of the next, with the player looking elsewhere.</summary>
    [Fact]
    public void SheWalksOnAndTheWorldFollows()
    {
        StartOnStand(7);
        // The same side faces the player again after the turn, but with other slices switched on,
        // so she must be hidden although the angle fits.
        World.progress = 0.1f + 0.25f;                          // a whole turn further
        Frames(10);
        Assert.False(PlayerVisibility.IsVisible);
        // Raised before the walk starts, so that the next waypoint is the one of level 8.
        Profile.CurrentLevel++;
        Location.main!.StartRoutine(Location.main.PlayerWalkToNextWaypoint());
        Frames(3);
        WaitForMap();
        Frames(20);
        Assert.True(PlayerController.main!.IsAtWaypoint(Button(8).waypoint));
        Assert.True(PlayerVisibility.IsVisible);
        var (walker, button) = (PlayerController.main, Button(8));
        // Two cameras draw her and the button, so they can only be compared on the screen, each
        // through its own.
        var feet = walker.characterNavigation.mainCamera!.ToScreen(walker.Object.Position);
        Assert.True(Vector2.Distance(feet, View.ToScreen(button.Object.Position)) < 50, "she stands at the button");
        Tap(feet + new Vector2(0, 90));                                                 // a tap on her plays on
        Assert.Equal((PageType.LevelStartPopup, First + 7), (Page, LevelProfileUtils.Current!.levelNumber));
    }

    /// <summary>Who is looked for while the world still turns to something else is found, and stays in view.</summary>
    [Fact]
    public void TheLastOneWhoAsksTurnsTheWorld()
    {
        StartOnStand(30);
        var place = World.progress;
        World.ShowTarget(Button(10).Object, 1, default);
        Frames(10);
        // Makes sure that the first turn is under way, or the second request would have nothing to
        // overrule.
        Assert.NotEqual(place, World.progress, 0.01f);
        PlayerController.main!.FindThePlayer(0.2f);
        Frames(40);
        Assert.Equal(place, World.progress, 0.001f);
    }

    /// <summary>People go round the back in the middle of a sentence, whoever they talk with.</summary>
    [Fact]
    public void TheWorldMayTurnWhileTheyTalk()
    {
        StartOnStand(3);
        var warnings = new List<string>();
        void Note(LogLevel level, string line) => warnings.Add(line);
        Log.Written += Note;
        // A fixed seed repeats the same 400 rounds in each run, so a failure can be reproduced.
        var random = new Random(5);
        for (var i = 0; i < 400; i++)
        {
            // About one round in three jumps to somewhere in the first tenth of the way, in the
            // midst of whatever is being said.
            if (random.Next(3) == 0)
                World.progress = random.NextSingle() * 0.1f;
            if (random.Next(10) == 0)
                MechanicsAssistant.main.dialogues.OnLevelWon();
            // The heroine is left out because a tap on her opens the window of a level instead of
            // a talk.
            var people = World.Object.GetAllBelow<TalkingCharacter>().FindAll(static one => one is not TalkingPlayer);
            if (people.Count > 0)
                Tap(View.ToScreen(people[random.Next(people.Count)].Get<Collider>()!.Bounds.Center));
            // A page that a tap has opened is closed again, but not while pages are still moving.
            if (Page != PageType.LevelList && CPanel.uiAnimation == 0)
                UIAssistant.main.ShowPage(PageType.LevelList);
            Frames(random.Next(40));
        }
        // Taken off before the assertion, which may throw and would then leave the listener
        // attached.
        Log.Written -= Note;
        Assert.DoesNotContain(warnings, static line => line.Contains("routine can't start"));
    }

    /// <summary>On so narrow a path she would cover whoever stands at her level.</summary>
    [Fact]
    public void NobodyIsHiddenBehindHer()
    {
        StartOnStand(1);
        // One of the two may be switched off at this moment, so the search has to include inactive
        // objects.
        var (shy, proud) = (SceneUtils.FindObject("Shy", includeInactive: true)!, SceneUtils.FindObject("Proud", includeInactive: true)!);
        for (var level = 1; level <= 60; level++)
        {
            Profile.CurrentLevel = First + level - 1;
            (shy.IsActive, proud.IsActive) = (level <= 55, level > 55);                 // Ruffo, until he has danced and since then
            // Off and on again makes the place set itself up for the new current level without
            // loading the scene sixty times.
            Location.main!.Object.IsActive = false;
            Location.main.Object.IsActive = true;
            Frames(3);
            // The nearest allowed middle is half her width away: if she is 80 pixels wide,
            // nobody's middle may be within 40 pixels of hers.
            var (her, width) = Seen(PlayerController.main!.Get<TalkingPlayer>()!);
            foreach (var other in World.Object.GetAllBelow<TalkingCharacter>().FindAll(static one => one is not TalkingPlayer))
                Assert.True(MathF.Abs(Seen(other).Middle - her) > width / 2, $"{other.Object.Name} at level {Profile.CurrentLevel}");
        }

        static (float Middle, float Width) Seen(TalkingCharacter one)
        {
            // Each character is projected through the camera that draws it, which makes pixels
            // comparable between her and the others.
            var (body, camera) = (one.Get<Collider>()!.Bounds, Location.CameraOf(one.Object)!);
            return (camera.ToScreen(body.Center).X, camera.ToScreen(body.Max).X - camera.ToScreen(body.Min).X);
        }
    }

    /// <summary>At the side things are faint, whatever a tap makes them do.</summary>
    [Fact]
    public void WhatIsTappedAtTheSideStaysFaint()
    {
        StartOnStand(3);
        var thing = World.Object.GetAllBelow<HatElement>(inactive: true).Find(static one => one.Get<Object2DInteraction>() != null && one.Get<SpriteView>() != null)!;
        var view = thing.Get<SpriteView>()!;
        // What the eye sees is the product of both values, so either of them can make the thing
        // faint.
        float Seen() => view.Alpha * thing.Object.Pose.Alpha;
        // Turns in tiny steps until the thing is active and at most half opaque; the limit of 1000
        // steps, half the way in all, keeps the search from running on.
        for (var i = 0; i < 1000 && (Seen() > 0.5f || !view.Object.IsActive); i++)
        {
            World.progress += 0.0005f;
            Frames(1);
        }
        var faint = Seen();
        thing.Get<Object2DInteraction>()!.Play();
        for (var i = 0; i < 60; i++)
        {
            Frames(1);
            // The lower bound matters too: the tap may neither light the thing up nor make it
            // vanish.
            Assert.InRange(Seen(), 0.01f, MathF.Min(0.5f, faint + 0.01f));
        }
    }

    /// <summary>Two slices are on at a time, half of them behind the view and half ahead.</summary>
    [Theory]
    [InlineData(0, "0 1")]
    [InlineData(0.1f, "0 1")]
    [InlineData(0.3f, "1 2")]
    [InlineData(0.5f, "2 3")]
    [InlineData(0.99f, "3 4")]
    public void SlicesComeAndGo(float progress, string on)
    {
        StartOnStand(1);
        World.progress = progress;
        Frames(2);
        // Each quarter of the progress switches on its own slice and the next: 0.3 lies in the
        // second quarter and gives "1 2", while 0.5 already counts to the third and gives "2 3".
        Assert.Equal(on, string.Join(" ", World.HatSlices.Where(slice => slice.Object.IsActive).Select(slice => slice.Number)));
    }

    /// <summary>After a win the camera comes near and goes back; a scene may look up to the clock.</summary>
    [Theory]
    [InlineData(720, 1280)]
    [InlineData(1280, 720)]
    public void TheCameraComesNear(int width, int height)
    {
        Screen.Set(width, height);
        StartOnStand(9);
        var (home, size) = (View.Object.Position, View.Size);
        var walker = PlayerController.main!;
        walker.BeginWinAnimation();
        Frames(3);
        var eyes = walker.characterNavigation.mainCamera!;
        var (feet, head) = (eyes.ToScreen(walker.Object.Position), eyes.ToScreen(walker.Object.Position + new Vector3(0, 1.6f, 0)));
        // A body 1.6 units tall must fill 40 to 60 percent of the picture, which is 512 to 768
        // pixels at a height of 1280.
        Assert.InRange((head.Y - feet.Y) / height, 0.4f, 0.6f);
        Assert.InRange(feet.Y, 0, height / 3);
        Assert.Equal(width / 2, feet.X, 2f);
        Assert.True(Vector2.Distance(feet, View.ToScreen(Button(9).Object.Position)) < 0.15f * height, "she still stands at the button");
        walker.EndWinAnimation(forceEnd: false);
        WaitUntil(() => !walker.IsInCloseUp, "the camera is back");
        Frames(2);
        // Compared without tolerance, so the camera must return to its exact place and size and
        // not drift from win to win.
        Assert.Equal((home, size), (View.Object.Position, View.Size));

        World.ReferenceZoom = 3;
        World.Look(new(0, 3.8f));
        Frames(1);
        // A zoom of 3 leaves a third of the former size, and the height that was asked for is
        // taken over unchanged.
        Assert.Equal((3.8f, size / 3), (View.Object.Position.Y, View.Size));
    }
}
