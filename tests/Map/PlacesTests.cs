/*
 * Puts the heroine at a chosen level of a chosen place and checks the way from there: where she
 * stands, whom she passes, what can be tapped, the rides, the change of place and the hidden
 * table. StartAt is the common beginning. Places along the way are waypoints, single numbers that
 * grow from level to level, and most checks compare hers with that of a level button. Walker,
 * Secret and Location.main belong to the map now loaded, so they have to be read again after a
 * change of place or a new start.
 */
using Lirra.Tests.Journeys;
using Lirra.Tests.Play;

namespace Lirra.Tests.Map;

/// <summary>The journey from place to place, on foot, by hoist and by ferry.</summary>
public class PlacesTests : GameTest
{
    static CharacterNavigation Walker => PlayerController.main!.characterNavigation;

    /// <summary>
    /// Counts the levels of the place from 1, so nth 20 is profiles[19]. The current level is set
    /// between the start of the program and the wait for the map, so that the map comes up with her
    /// at that level.
    /// </summary>
    static void StartAt(string place, int nth = 1)
    {
        Preferences.SetInt("TermsOfUse", 1);
        StartProgram();
        Pupil.KnowAll();
        var levels = LocationsAssistant.main.GetLocationInfo(place)!.profiles;
        Profile.CurrentLevel = levels[nth - 1].levelNumber;
        foreach (var scene in Assets.TemplateNames.Where(Assets.TemplateHas<PlayableActivator>))
            Profile.GetLocation(place).playables.Add(scene);
        WaitForMap();
    }

    /// <summary>
    /// TeaGarden and TallStand are not among them; theories that hold for those as well add them by
    /// a line of their own.
    /// </summary>
    public static TheoryData<string> WidePlaces => ["JamOrchard", "CopperLane", "SaucerPonds", "SauceboatHarbour", "GlassDome", "TeapotHill"];

    /// <summary>She stands just behind each button, or beside it where she would hide the next one, and her way leads past them in their order.</summary>
    [Theory]
    [MemberData(nameof(WidePlaces))]
    public void SheStandsBehindEachLevel(string place)
    {
        StartAt(place);
        // Below zero, so that a first button at waypoint 0 passes the comparison.
        var before = -1f;
        // Sorted by level, since each waypoint is compared with that of the button before.
        var signs = Location.main!.Object.GetAllBelow<LevelButton2D>().OrderBy(sign => sign.LevelNumber).ToList();
        foreach (var sign in signs)
        {
            Location.main.SpawnPlayerOnLevelPoint(sign.LevelNumber);
            // Measured from the button to her: a positive Y means that she stands higher on the
            // map, which is behind it. At 0.5 to the side and 0.1 up she passes; at 0.6 to the
            // side, or level with the button, she doesn't.
            var away = Walker.Object.Position - sign.Object.Position;
            Assert.True(MathF.Abs(away.X) < 0.55f && away.Y is > 0.05f and < 0.45f, $"{sign.Object.Name}: she stands {away.X:0.00}, {away.Y:0.00} beside it");
            // Her figure would cover a next button that is less than 0.28 to either side of her
            // and up to 1.2 above her position. One that is 0.3 to the side is free.
            Assert.DoesNotContain(signs, other => other.LevelNumber == sign.LevelNumber + 1
                && other.Object.Position - Walker.Object.Position is { X: > -0.28f and < 0.28f, Y: > 0 and < 1.2f });
            Assert.True(sign.waypoint > before, $"{sign.Object.Name} lies behind the one before");
            before = sign.waypoint;
        }
    }

    /// <summary>Who walks from before somebody to behind them has gone around them.</summary>
    [Theory]
    [MemberData(nameof(WidePlaces))]
    [InlineData("TeaGarden")]
    public void SheWalksThroughNobody(string place)
    {
        StartAt(place);
        var (map, path) = (Location.main!, Walker.navLineAgent.navLinePath!);
        // The first level is left out because the way to it would begin at a button of the place
        // before, which this map doesn't have.
        foreach (var level in LocationsAssistant.main.GetLocationInfo(place)!.profiles.Skip(1))
        {
            Profile.CurrentLevel = level.levelNumber;
            map.Object.IsActive = false;                        // everybody stands where they do from this level on
            map.Object.IsActive = true;
            Frames(1);
            var (from, to) = (map.FindLocationButton(level.levelNumber - 1)!.waypoint, map.FindLocationButton(level.levelNumber)!.waypoint);
            foreach (var one in map.Object.GetAllBelow<TalkingCharacter>().Where(static one => one is not TalkingPlayer))
                for (var at = from; at < to; at += 0.01f)
                {
                    // Two points of her path, a hundredth of a waypoint apart, both seen from the
                    // character.
                    var (before, after) = (path.EvaluatePosition(at) - one.Object.Position, path.EvaluatePosition(at + 0.01f) - one.Object.Position);
                    // A product of zero or less means that this step crossed the character's
                    // height, from behind to before or the other way. With Y going from 0.02 to
                    // -0.01 she has to be at least 0.45 to the side: 0.3 fails, 0.5 passes.
                    Assert.False(before.Y * after.Y <= 0 && MathF.Abs(after.X) < 0.45f, $"on the way to level {level.levelNumber}: {one.Object.Name}");
                }
        }
    }

    /// <summary>Or she would set out for it again at each start, and open its window.</summary>
    [Theory]
    [MemberData(nameof(WidePlaces))]
    [InlineData("TeaGarden")]
    [InlineData("TallStand")]
    public void WhoStandsAtHerLevelHasArrived(string place)
    {
        StartAt(place);
        foreach (var sign in Location.main!.Object.GetAllBelow<LevelButton2D>())
        {
            Location.main.SpawnPlayerOnLevelPoint(sign.LevelNumber);
            // Asked without a frame in between, so being put at the level has to count as having
            // arrived there.
            Assert.True(PlayerController.main!.IsAtWaypoint(sign.waypoint), sign.Object.Name);
        }
    }

    /// <summary>Wherever she stands, nothing lies over her level's button, and a tap on the middle of an open one reaches it.</summary>
    [Theory]
    [MemberData(nameof(WidePlaces))]
    [InlineData("TeaGarden")]
    [InlineData("TallStand")]
    public void EachLevelIsSeenAndCanBeTapped(string place)
    {
        StartAt(place);
        var (map, faults) = (Location.main!, new List<string>());
        // Inactive buttons are taken too, because UpdateMap runs for each level in turn and a
        // button may be shown at a later one. Those that are off at the time are sorted out
        // further down.
        var signs = map.Object.GetAllBelow<LevelButton2D>(inactive: true).ToArray();
        // The map's camera and the cameras directly below it, such as the helper of a looped map.
        // A tap counts when any active one of them finds the button.
        Camera[] views = [map.mainCamera, .. map.mainCamera.Object.Children.Select(child => child.Get<Camera>()).OfType<Camera>()];
        foreach (var (width, height) in new[] { (540, 1260), (720, 1280), (1024, 768), (1280, 720), (2560, 1080) })
        {
            Screen.Set(width, height);
            Frames(20);
            foreach (var own in signs)
            {
                Profile.CurrentLevel = own.LevelNumber;
                // Comes after the new current level and before she is placed, so that the buttons
                // are up to date when she and the view move there.
                map.UpdateMap();
                map.SpawnPlayerOnLevelPoint(own.LevelNumber);
                Frames(2);
                GameObject? Over(float right, float up) => Picking.InterfaceAt(map.mainCamera.ToScreen(own.Object.Position + new Vector3(right, up, 0)));
                // Looks at the middle, then 0.2 to the left and right and 0.15 below, and names
                // the first piece of interface found there.
                if ((Over(0, 0) ?? Over(-0.2f, 0) ?? Over(0.2f, 0) ?? Over(0, -0.15f)) is { } cover)
                    faults.Add($"{width}x{height}: {cover.Name} lies over {own.Object.Name}");
                // The box has no size, so a button counts as seen only when its very middle is in
                // the view. Locked ones needn't answer a tap.
                foreach (var sign in signs.Where(sign => sign.Object.IsActiveInTree && !sign.IsLocked() && map.mainCamera.Sees(Bounds.Around(sign.Object.Position, default))))
                {
                    var pixel = map.mainCamera.ToScreen(sign.Object.Position);
                    // Another level's button may lie under the interface; only the one she stands
                    // at may not, and that was checked above.
                    if (Picking.InterfaceAt(pixel) == null && !views.Any(view => view.IsActiveAndEnabled && Picking.At(view, pixel)?.Object == sign.Object))
                        faults.Add($"{width}x{height}: at {own.Object.Name} no tap reaches {sign.Object.Name}");
                }
            }
        }
        // Faults are gathered over all sizes and levels, so that one run names every one of them.
        Assert.True(faults.Count == 0, string.Join("\n", faults));
    }

    /// <summary>Won at the lower landing, she rides and walks on to the next level; closed on the way, the game has her there all the same.</summary>
    [Theory]
    [InlineData("CopperLane", 27, "Hoist")]
    [InlineData("SauceboatHarbour", 26, "Ferry")]
    public void SheRidesOverTheGap(string place, int landing, string ride)
    {
        StartAt(place, landing);
        var elevator = SceneUtils.FindObject(ride, includeInactive: false)!.Get<Elevator>()!;
        // The ride's waypoint is where she boards. She has to begin at most four waypoints before
        // it, or the walk wouldn't lead over the ride.
        Assert.InRange(Walker.GetWaypoint(), elevator.waypoint - 4, elevator.waypoint);
        Profile.CurrentLevel++;
        var next = Location.main!.FindLocationButton((int)Profile.CurrentLevel)!;
        PlayerController.main!.MoveToWaypoint(next.waypoint, animate: true, scrollCamera: true);
        // On board her waypoint stays that of the ride while her position moves, so an unchanged
        // number tells that she is still riding.
        WaitUntil(() => Walker.GetWaypoint() == elevator.waypoint, "she is on board");
        var start = Walker.Object.Position;
        // Ends when she steps off, or after 130 frames; that gives five pictures at most, at 10,
        // 35, 60, 85 and 110.
        for (var i = 0; i < 130 && Walker.GetWaypoint() == elevator.waypoint; i++)
        {
            Frames(1);
            if (i % 25 == 10)
                TakePicture($"ride-{ride}-{i}");
        }
        WaitUntil(() => !Walker.IsMoving, "she has arrived");
        Assert.Equal(next.waypoint, Walker.GetWaypoint(), 0.001f);
        // The distance from where she boarded shows that she was carried, and the map has to take
        // input again after the journey.
        Assert.True(Vector3.Distance(start, Walker.Object.Position) > 0.5f && Location.main.InputEnabled);

        // Two waypoints before the ride, so the way back has to cross the gap as well.
        PlayerController.main.MoveToWaypoint(elevator.waypoint - 2, animate: true, scrollCamera: true);
        WaitUntil(() => !Walker.IsMoving, "she is back");
        Assert.Equal(elevator.waypoint - 2, Walker.GetWaypoint(), 0.001f);
    }

    /// <summary>Behind the last level of a place the way goes on in the next, also after the game was closed there.</summary>
    [Fact]
    public void TheJourneyGoesOnFromPlaceToPlace()
    {
        StartAt("TeaGarden", 20);
        var names = LocationsAssistant.main.locations.Select(location => location.locationName).ToList();
        // She leaves place i and enters place i + 1, so the last place is only entered.
        for (var i = 0; i + 1 < names.Count; i++)
        {
            // The level has to be that of the next place before PlayNext is called, since it is
            // what leads her there.
            Profile.CurrentLevel = LocationsAssistant.main.GetLocationInfo(names[i + 1])!.profiles[0].levelNumber;
            Location.main!.PlayNext();
            WaitUntil(() => LocationsAssistant.main.GetCurrentLocationName() == names[i + 1], $"{names[i + 1]} is there");
            WaitForMap(90);
            Assert.True(PlayerController.main!.IsAtWaypoint(Location.main!.FindLocationButton((int)Profile.CurrentLevel)!.waypoint),
                $"she stands at the first level of {names[i + 1]}");
        }
        // Kept from before the new start, to be compared with what the game has loaded afterwards.
        var level = Profile.CurrentLevel;
        StartAnew();
        Start();
        WaitForMap(90);
        Assert.Equal((names[^1], level), (LocationsAssistant.main.GetCurrentLocationName(), Profile.CurrentLevel));
        LocationsAssistant.main.LoadLocation(names[0]);
        WaitUntil(() => LocationsAssistant.main.GetCurrentLocationName() == names[0], "she looks at the garden again");
        WaitForMap(90);
        // Her level is in the last place, so the first one is shown without her.
        Assert.Null(PlayerController.main);
    }

    /// <summary>There is somebody to talk with not only where a place begins.</summary>
    [Theory]
    [InlineData("TeaGarden", 18)]
    [InlineData("JamOrchard", 40)]
    [InlineData("CopperLane", 40)]
    [InlineData("SaucerPonds", 40)]
    [InlineData("SauceboatHarbour", 40)]
    [InlineData("GlassDome", 40)]
    [InlineData("TallStand", 40)]
    [InlineData("TeapotHill", 40)]
    public void SomebodyIsNear(string place, int nth)
    {
        StartAt(place, nth);
        Frames(3);
        // The player is a TalkingCharacter too and would otherwise pass for company.
        Assert.Contains(Location.main!.Object.GetAllBelow<TalkingCharacter>(), static one => one is not TalkingPlayer && one.IsAbleToTalk());
    }

    static void TapOnSecret()
    {
        // The map goes to the secret first, as its middle may lie outside the screen, where a tap
        // couldn't reach it.
        Location.main!.Get<IWorldController>()!.ShowTarget(Secret.Object, 0, Vector3.Zero);
        Frames(3);
        Tap(Location.main.mainCamera.ToScreen(Secret.Get<Collider>()!.Bounds.Center));
        Frames(5);
    }

    /// <summary>
    /// Found even while it is switched off, and looked up anew each time because a new start makes
    /// a new map.
    /// </summary>
    static SecretEntry Secret => Location.main!.Object.GetBelow<SecretEntry>(inactive: true)!;

    /// <summary>Found by a tap, locked until its level is passed, played, and done for good.</summary>
    [Theory]
    [InlineData("TeaGarden")]
    [InlineData("JamOrchard")]
    [InlineData("CopperLane")]
    [InlineData("SaucerPonds")]
    [InlineData("SauceboatHarbour")]
    [InlineData("GlassDome")]
    [InlineData("TallStand")]
    [InlineData("TeapotHill")]
    public void EachPlaceHidesATable(string place)
    {
        // Seeded before anything starts, so that the dice fall alike in each run.
        Dice.Seed(3);
        StartAt(place);
        var entity = MechanicsAssistant.main.secrets.GetSecretEntity(Secret.secretId)!;
        TapOnSecret();
        WaitForPage(PageType.SecretFoundPopup);
        Frames(70);
        Tap(new Vector2(Screen.Width / 2f, 40));
        WaitForMap();
        // It is found by now but still locked, so this tap has to leave the player on the map.
        TapOnSecret();
        Assert.Equal((true, PageType.LevelList), (entity.IsFound, Page));
        Tap(new Vector2(Screen.Width / 2f, 40));                // the hint goes

        // The condition holds the number of the level to be passed as text: with "7" the current
        // level becomes 8.
        var level = Profile.CurrentLevel = int.Parse(entity.Properties.openCondition.parameter) + 1;
        TapOnSecret();
        WaitForPage(PageType.LevelStartPopup);
        // Enough moves for the bot to reach the target.
        LevelProfileUtils.Current!.limit = 60;
        Tap("LevelStartPopup/Play");
        WaitUntil(() => Bot.CanAct, "the level can be played");
        // One frame follows each turn of the loop, whichever branch it took.
        for (var bot = new Bot(); SessionAssistant.main.isPlaying; Frames(1))
            if (SessionAssistant.main.reachedTheTarget)
                Injected.Click(new(Screen.Width / 2f, 60));     // the moves that are left are counted at once
            else
                Assert.True(bot.Act(), $"nothing to do in the level, page {Page}");
        WaitUntil(() => entity.IsDone, "it is won");

        StartAnew();
        Start();
        WaitForMap(90);
        // The level is the same as before, so playing the hidden table hasn't moved the journey
        // on.
        Assert.Equal((place, level, true), (Location.main!.Object.Name, Profile.CurrentLevel, MechanicsAssistant.main.secrets.GetSecretEntity(Secret.secretId)!.IsDone));
        Assert.True(Secret.GetBelow<SecretPin>(inactive: true)!.done.Object.IsActive);
        TakePicture($"secret-{place}");
    }
}
