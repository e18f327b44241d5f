/*
 * Drives the map with injected presses, drags, keys and wheel turns, and checks where the camera
 * ends up, which page opens and which buttons show. Beyond measures the camera against the map's
 * edges, Drag plays a whole finger movement over ten frames, and Shown tells which of Play and
 * Search is up. The frame counts between steps matter: they decide whether something is still
 * moving or already at rest when it is checked. Screen size, focus and the input lock are shared
 * state that single tests change.
 */
using Lirra.Tests.Journeys;

namespace Lirra.Tests.Map;

public class MapTests : GameTest
{
    static Camera View => Location.main!.mainCamera;

    /// <summary>What the camera shows beyond the map, in world units.</summary>
    static float Beyond()
    {
        // The map is centred on zero and edge is its far corner, about 7.2 by 4.4 units.
        var (view, edge) = (View.View, new Vector3(2600, 1600, 0) / 360);
        // The largest of four overhangs. Positive means something beyond the map shows; at -0.2
        // the nearest edge is still 0.2 units away.
        return Math.Max(Math.Max(-edge.X - view.Min.X, view.Max.X - edge.X), Math.Max(-edge.Y - view.Min.Y, view.Max.Y - edge.Y));
    }

    static void Drag(Vector2 by)
    {
        // The path is centred on the screen and shifted by 60 pixels: (500, 0) on 720 by 1280 runs
        // from (110, 700) to (610, 700).
        var start = new Vector2(Screen.Width, Screen.Height) / 2 - by / 2 + new Vector2(0, 60);
        Injected.Press(start);
        for (var i = 1; i <= 8; i++)
        {
            Frames(1);
            Injected.Move(start + by * i / 8);
        }
        Frames(1);
        Injected.Release();
        Frames(1);
    }

    [Theory]
    [InlineData(720, 1280)]
    [InlineData(1280, 720)]
    [InlineData(1024, 768)]
    [InlineData(540, 1280)]
    public void TheMapMovesToItsEdgesAndNoFurther(int width, int height)
    {
        Screen.Set(width, height);
        StartOnMap();
        foreach (var way in new Vector2[] { new(500, 0), new(-500, 0), new(0, 500), new(0, -500), new(-400, -400) })
        {
            for (var i = 0; i < 12; i++)
            {
                // Scaled by the shorter side, so the path fits: 500 becomes 375 on a width of 540.
                Drag(way * Math.Min(width, height) / 720);
                Assert.InRange(Beyond(), -20, 0.001f);
            }
            Frames(40);
            Assert.InRange(Beyond(), -0.001f, 0.001f);          // it has come to the edge
        }
        foreach (var turn in new[] { 5, -5 })                   // near a corner, and back
        {
            // The diagonal drags have left the view at an edge, where the slightest overshoot
            // would show; each frame is checked, not just the last.
            Injected.Wheel(new(0, turn));
            for (var i = 0; i < 15; i++)
            {
                Frames(1);
                Assert.InRange(Beyond(), -20, 0.001f);
            }
        }
    }

    /// <summary>A hand that isn't quite still means the same on a sharper screen.</summary>
    [Theory]
    [InlineData(96, 4, true)]
    [InlineData(96, 5, false)]
    [InlineData(192, 8, true)]
    [InlineData(192, 10, false)]
    public void ATapMaySlideALittle(float dpi, float pixels, bool isTap)
    {
        // The allowed slide grows with the density: 4 pixels at 96 and 8 at 192 are the same
        // length, 1/24 of an inch.
        Screen.Set(720, 1280, dpi: dpi);
        StartOnMap();
        var at = View.ToScreen(Location.main!.FindLocationButton(1)!.Object.Position);
        Injected.Press(at);
        Frames(1);
        Injected.Move(at + new Vector2(pixels, 0));
        Frames(1);
        Injected.Release();
        Frames(60);
        Assert.Equal(isTap ? PageType.LevelStartPopup : PageType.LevelList, Page);
    }

    [Fact]
    public void ADraggedMapFollowsTheFingerAndGlidesOn()
    {
        StartOnMap();
        Frames(30);
        var start = View.Object.Position.X;
        Drag(new(-360, 0));
        var dropped = View.Object.Position.X;
        // The camera moves against the finger, by about the 360 pixels in world units; the range
        // leaves room for the glide that starts with the release.
        Assert.InRange(dropped - start, 360 / View.PixelsPerUnit(default) * 0.8f, 360 / View.PixelsPerUnit(default) * 1.4f);
        Frames(30);
        var rest = View.Object.Position.X;
        Assert.True(rest > dropped + 0.1f);
        Frames(5);
        Assert.Equal(rest, View.Object.Position.X);
    }

    [Fact]
    public void WhoHasLostTheHeroineFindsHer()
    {
        StartOnMap();
        Frames(30);
        Assert.Equal("Play", Shown());
        for (var i = 0; i < 5; i++)
            Drag(new(-600, 0));
        Frames(60);
        Assert.Equal("Search", Shown());
        Tap("Way/Search");
        Frames(60);
        Assert.Equal("Play", Shown());
        Assert.True(View.Sees(PlayerController.main!.playerCollider.Bounds));
    }

    /// <summary>
    /// A button counts as shown by its height, not by being active. While the two change places the
    /// result can be empty or name both.
    /// </summary>
    static string Shown() => string.Join(" ", new[] { "Play", "Search" }.Where(name => SceneUtils.FindObject($"Way/{name}", false)!.Box!.AnchoredPosition.Y > -1));

    [Fact]
    public void WhereSheIsHalfOutOfViewTheButtonsStay()
    {
        StartOnMap();
        Frames(30);
        Profile.CurrentLevel = 10;
        Location.main!.SpawnPlayerOnLevelPoint(10);
        Frames(5);
        var (world, place) = (Location.main.Get<IWorldController>()!, View.Object.Position);
        // The camera creeps right until she is just out of sight; two frames after each step let
        // the visibility be worked out anew.
        for (; PlayerVisibility.IsVisible; Frames(2))
            world.Look(new(place.X += 0.05f, place.Y));
        for (var pixel = 0; pixel < 12; pixel += 2)
        {
            world.Look(new(place.X - pixel / View.PixelsPerUnit(default), place.Y));
            Frames(30);
            var shown = new List<string> { Shown() };
            // Each change of the shown text is noted, empty moments apart. One change in 300
            // frames is allowed; Play, Search, Play would make three and fail.
            for (var i = 0; i < 300; i++, Frames(1))
                if (Shown() is not "" and var now && now != shown[^1])
                    shown.Add(now);
            Assert.InRange(shown.Count, 1, 2);
        }
    }

    [Fact]
    public void SheIsFoundAlsoAfterTheScreenChangedUnderAWindow()
    {
        Screen.Set(1280, 720);
        StartOnMap();
        Frames(30);
        for (var i = 0; i < 5 && Shown() == "Play"; i++)
        {
            Drag(new(-60, 0));
            Frames(40);
        }
        // A little way back, so that she is just in view on the wide screen and the narrower
        // upright one loses her.
        Drag(new(80, 0));
        Frames(60);
        Assert.Equal("Play", Shown());
        UIAssistant.main.ShowPage(PageType.SettingsPopup);
        WaitForPage(PageType.SettingsPopup);
        Screen.Set(720, 1280);
        Frames(10);
        Assert.False(View.Sees(PlayerController.main!.playerCollider.Bounds));
        Injected.Key(Key.Escape);
        WaitForMap();
        Frames(40);
        Assert.Equal("Search", Shown());
    }

    [Fact]
    public void AWindowResizedWithoutFocusIsLaidOutAnew()
    {
        StartOnMap();
        var (gear, time) = (SceneUtils.FindObject("LevelListUI/Safe/Settings", false)!, Clock.NowExact);
        // Without focus the clock stands, yet the layout must still follow the new size.
        Frame.IsFocused = false;
        Screen.Set(1280, 720);
        Frames(5);
        Assert.InRange(Camera.Main!.ToScreen(gear.Position).X, 1200, 1280);
        Assert.InRange(Beyond(), -20, 0.001f);
        Assert.Equal(1280f / 720, View.Aspect);
        Assert.Equal(time, Clock.NowExact, 0.001);
        Frame.IsFocused = true;
    }

    [Fact]
    public void APressThatEndsWhileTheMapIsLockedTakesNoTapAway()
    {
        StartOnMap();
        Injected.Press(new(360, 700));
        Frames(1);
        ServiceAssistant.main.SetSharedWorldInputState(false, "test");
        // The release falls into the locked time; if the map kept the press as unfinished, the tap
        // below would be lost.
        Injected.Release();
        Frames(2);
        ServiceAssistant.main.SetSharedWorldInputState(true, "test");
        TapOnMap(Location.main!.FindLocationButton(1)!.Object);
        Assert.Equal(PageType.LevelStartPopup, Page);
    }

    /// <summary>Passed and open levels start, locked ones don't, and a slide is no tap.</summary>
    [Fact]
    public void ButtonsShowAndOpenWhatThePlayerReached()
    {
        Preferences.SetInt("TermsOfUse", 1);
        Start();
        Profile.CurrentLevel = 3;
        WaitForMap();
        var buttons = Enumerable.Range(1, 5).Select(number => Location.main!.FindLocationButton(number)!).ToArray();
        // Single throws unless exactly one child is active, so a button showing two states fails
        // as well.
        Assert.Equal("Passed Passed Open Locked Locked", string.Join(" ", buttons.Select(button => button.Object.Children.Single(child => child.IsActive).Name)));
        Assert.Equal("3", buttons[2].GetBelow<Label>()!.Text);

        TapOnMap(buttons[3].Object);
        Assert.Equal(PageType.LevelList, Page);
        TapOnMap(buttons[1].Object);
        Assert.Equal((PageType.LevelStartPopup, 2), (Page, LevelProfileUtils.Current!.levelNumber));
    }

    /// <summary>The camera is still on its way back from the heroine when the next level begins.</summary>
    [Fact]
    public void WhoPlaysOnAtOnceFindsTheMapAsItWas()
    {
        StartOnMap();
        Frames(30);
        var size = View.Size;
        PlayerController.main!.BeginWinAnimation();
        Frames(5);
        Assert.True(View.Size < size);
        PlayerController.main.EndWinAnimation(forceEnd: false);
        Frames(10);
        UIAssistant.main.ShowPage(PageType.Field);
        Frames(10);
        Assert.False(Location.main!.Object.IsActive);
        UIAssistant.main.ShowPage(PageType.LevelList);
        WaitForMap();
        Frames(2);
        Assert.Equal(size, View.Size);
        // The drag must carry the first level out of view, which shows that nothing still holds
        // the camera to the heroine.
        Drag(new(-360, 0));
        Assert.False(View.Sees(Location.main.FindLocationButton(1)!.GetBelow<SpriteView>()!.Bounds));
    }

    [Fact]
    public void WithoutALifeTheStartIsRefusedAndTheCountdownRuns()
    {
        StartOnMap();
        Profile["life"] = 0;
        // Half a minute to spare keeps the countdown at 12 while the popup opens.
        Profile.NextLifeTime = Profile.SyncTime + TimeSpan.FromMinutes(12.5);
        LocationsAssistant.main.LoadLevel(1);
        WaitForPage(PageType.NotEnoughLifes);
        Frames(10);
        Assert.StartsWith("12:", UIAssistant.main.GetPanel(PageType.NotEnoughLifes)!.Object.Child("Frame/Wait/Time")!.Get<Label>()!.Text);
        Assert.Equal(0, Profile["life"]);
    }

    [Fact]
    public void WidgetsStandByTheirPriority()
    {
        StartOnMap();
        var hud = LevelListUI.main!;
        foreach (var (name, priority) in new[] { ("a", 5), ("b", 1), ("c", 3), ("d", 5), ("b", 9) })
        {
            var widget = new GameObject(name).Add<SidebarElement>();
            widget.priority = priority;
            hud.AddSidebarLeftItem(name, widget);
        }
        // Higher priority stands first, and equals keep the order they came in. The second b, with
        // 9, is ignored: otherwise it would stand in front.
        Assert.Equal("a d c b", string.Join(" ", hud.sideBarLeft.Children.Select(child => child.Name)));
        hud.RemoveSidebarLeftItem("c");
        hud.RemoveSidebarLeftItem("nobody");
        Frames(1);
        Assert.Equal((3, false), (hud.sideBarLeft.Children.Count, hud.HasSidebarLeftItem("c")));
    }
}
