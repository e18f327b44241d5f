/*
 * Runs the program on its map and checks Object2DInteraction: tapped things stretch or leave and
 * return, figures play clips in a set order, conditions compare with the player's progress, and
 * unlocked things react once. Each test starts the map first; one of them goes on to load the
 * enabled places that have levels. Things already on the map are fetched with Find and tapped with
 * TapOn, while Add builds a new one with the settings a test needs. Some tests leave for the field
 * page and return, to see what state the things are in afterwards.
 */
using Lirra.Tests.Journeys;

namespace Lirra.Tests.Map;

/// <summary>Things beside the path.</summary>
public class InteractionTests : GameTest
{
    static Camera View => Location.main!.mainCamera;

    static GameObject Find(string name) => Location.main!.Object.GetAllBelow<Object2DInteraction>().First(thing => thing.Object.Name == name).Object;

    /// <summary>
    /// The thing stays inactive until author has filled in its settings, so they are in place when
    /// it first becomes active.
    /// </summary>
    static Object2DInteraction Add(Action<Object2DInteraction> author)
    {
        var thing = new GameObject("Thing", Location.main!.Object) { IsActive = false };
        author(thing.Add<Object2DInteraction>());
        thing.IsActive = true;
        return thing.Get<Object2DInteraction>()!;
    }

    static void TapOn(GameObject thing)
    {
        View.Object.Position = thing.Position;
        Frames(2);
        // The screen point is worked out after the two frames, from where camera and collider then
        // stand.
        Tap(View.ToScreen(thing.Get<Collider>()!.Bounds.Center));
    }

    /// <summary>Nothing that can be tapped lies over the middle of a level's button.</summary>
    [Fact]
    public void EveryLevelOfEveryFlatPlaceCanBeTapped()
    {
        StartOnMap();
        var covered = new List<string>();
        foreach (var place in LocationsAssistant.main.locations.Where(static place => place.enabled && place.profiles.Count > 0).ToArray())
        {
            LocationsAssistant.main.LoadLocation(place.locationName);
            WaitUntil(() => Location.main?.Object.Root.Scene?.Name == place.locationName, $"{place.locationName} is there");
            Frames(2);
            // Only places with a ParallaxController are checked; the others are loaded and passed
            // over.
            if (Location.main!.Get<ParallaxController>() == null)
                continue;
            // Each button is probed at its centre and 0.2 units to the left, right and up. The
            // pattern "var hit" also takes null, so a point where nothing is hit counts as covered
            // too; only the player standing there is let through.
            foreach (var button in Location.main.Object.GetAllBelow<LevelButton2D>())
                foreach (var beside in new Vector3[] { default, new(0.2f, 0, 0), new(-0.2f, 0, 0), new(0, 0.2f, 0) })
                    if (Picking.At(View, View.ToScreen(button.Object.Position + beside))?.Object is var hit && hit != button.Object && hit?.Name != "Player")
                        covered.Add($"{place.locationName}: {button.Object.Name} by {hit}");
        }
        Assert.True(covered.Count == 0, string.Join("\n", covered.Distinct()));
    }

    [Fact]
    public void AThingStretchesAndStandsAsBefore()
    {
        StartOnMap();
        var mushroom = Find("Mushroom");
        var (place, size) = (mushroom.LocalPosition, mushroom.LocalScale);
        TapOn(mushroom);
        Frames(2);
        Assert.NotEqual(size, mushroom.LocalScale);
        // This tap comes while the mushroom is stretched, so a second run must not take the
        // stretched size for its resting one.
        Tap(View.ToScreen(mushroom.Get<Collider>()!.Bounds.Center));            // again, in the middle of it
        UIAssistant.main.ShowPage(PageType.Field);                              // and away
        Frames(2);
        UIAssistant.main.ShowPage(PageType.LevelList);
        WaitForMap();
        Assert.Equal((place, size), (mushroom.LocalPosition, mushroom.LocalScale));
        Assert.True(mushroom.Get<Object2DInteraction>()!.IsEventFired);
    }

    [Fact]
    public void AScaredBirdLeavesAndComesBack()
    {
        StartOnMap();
        var (spot, view) = (Find("Sparrow"), Find("Sparrow").Child("Bird")!);
        TapOn(spot);
        Frames(55);
        Assert.False(view.IsActive);
        Assert.Null(Picking.At(View, View.ToScreen(spot.Position)));
        WaitUntil(() => view.IsActive, "it comes back", seconds: 13);
        // It becomes active outside the view and only then moves in, so nobody sees it pop up.
        Assert.False(View.Sees(view.Get<SpriteView>()!.Bounds));
        Frames(45);
        Assert.Equal(Vector3.Zero, view.LocalPosition);
        TapOn(spot);                                                            // and is scared again
        Frames(20);
        // The flight is cut off by leaving the map; on return the bird sits in its place at once.
        UIAssistant.main.ShowPage(PageType.Field);
        Frames(2);
        UIAssistant.main.ShowPage(PageType.LevelList);
        WaitForMap();
        Assert.Equal((true, Vector3.Zero), (view.IsActive, view.LocalPosition));
    }

    /// <summary>Clips of a figure, by their first letters: idle, look, tap.</summary>
    [Theory]
    [InlineData(Object2DInteraction.PlayOrder.SinglePass, false, 3, "ilt")]
    [InlineData(Object2DInteraction.PlayOrder.SinglePass, true, 2, "ililil")]
    [InlineData(Object2DInteraction.PlayOrder.PingPong, false, 3, "iltli")]
    [InlineData(Object2DInteraction.PlayOrder.PingPong, false, 2, "ilil")]
    [InlineData(Object2DInteraction.PlayOrder.PingPong, false, 1, "iii")]
    [InlineData(Object2DInteraction.PlayOrder.PingPong, true, 3, "iltlil")]
    [InlineData(Object2DInteraction.PlayOrder.StepByStep, false, 3, "i")]
    public void FiguresPlayTheirClipsInOrder(Object2DInteraction.PlayOrder order, bool loop, int count, string played)
    {
        StartOnMap();
        var began = "";
        Add(thing =>
        {
            thing.skeletonAnimation = thing.Object.Add<SkeletonView>();
            thing.skeletonAnimation.Data = SkeletonData.Find("brindo");
            // Listening begins before the thing is active, so the first clip is counted too.
            thing.skeletonAnimation.State.Started += entry => began += entry.Name[0];
            thing.actionType = Object2DInteraction.ActionType.Spine;
            (thing.clipsIdleOrder, thing.clipsIdleLoop) = (order, loop);
            thing.clipsIdle = [.. new[] { "idle", "look", "tap" }.Take(count).Select(name => new Object2DInteraction.SkeletonClip { clipName = name })];
        });
        Frames(20 * 30);
        // Only the beginning is compared, since a loop goes on: with two clips SinglePass starts
        // i, l, i, l and so on. The next line then demands more starts than listed from a loop,
        // and exactly the listed ones otherwise.
        Assert.Equal(played, began[..Math.Min(began.Length, played.Length)]);
        Assert.Equal(loop, began.Length > played.Length);
    }

    /// <summary>
    /// The lower level counts and the upper doesn't: with the player on 7, the range 7 to 8 holds
    /// and 5 to 7 fails. CutscenesBetween likewise needs the first scene played and the second not
    /// yet.
    /// </summary>
    [Theory]
    [InlineData(Object2DInteraction.Condition.LevelOpened, "7", "", true)]
    [InlineData(Object2DInteraction.Condition.LevelOpened, "8", "", false)]
    [InlineData(Object2DInteraction.Condition.LevelBetween, "7", "8", true)]
    [InlineData(Object2DInteraction.Condition.LevelBetween, "5", "7", false)]
    [InlineData(Object2DInteraction.Condition.CutscenePlayed, "seen", "", true)]
    [InlineData(Object2DInteraction.Condition.CutscenesBetween, "seen", "new", true)]
    [InlineData(Object2DInteraction.Condition.CutscenesBetween, "seen", "seen", false)]
    [InlineData(Object2DInteraction.Condition.None, "", "", true)]
    public void ConditionsFollowThePlayer(Object2DInteraction.Condition condition, string value, string other, bool holds)
    {
        StartOnMap();
        Profile.CurrentLevel = 7;
        // Played scenes are kept by location, so "seen" has to be added to the one the map shows.
        Profile.GetLocation(LocationsAssistant.main.GetCurrentLocationName()).playables.Add("seen");
        var element = new Object2DInteraction.ReorderElement { condition = condition, value = value, other = other, orderInLayer = 5 };
        var thing = Add(static thing => thing.eventType = Object2DInteraction.EventType.None);
        Assert.Equal(holds, thing.IsCondition(element));
        element.conditionInverse = true;
        Assert.NotEqual(holds, thing.IsCondition(element));
    }

    /// <summary>What a won level unlocks reacts when the map is back; later it simply is so.</summary>
    [Fact]
    public void AnUnlockedThingCelebratesOnce()
    {
        StartOnMap();
        Profile.CurrentLevel = 3;
        var reactions = 0;
        // Both things raise one counter, so the final 1 also shows that the old one kept quiet.
        Object2DInteraction For(int level) => Add(thing =>
        {
            (thing.eventType, thing.levelNumber) = (Object2DInteraction.EventType.OnLevelUnlocked, level);
            thing.actionType = Object2DInteraction.ActionType.Action;
            thing.action.Add(() => reactions++);
        });
        var (old, next) = (For(3), For(4));
        Frames(2);
        // Level 3 was reached before the thing existed: it counts as fired without its action
        // having run.
        Assert.Equal((true, false, 0), (old.IsEventFired, next.IsEventFired, reactions));
        UIAssistant.main.ShowPage(PageType.Field);
        WaitUntil(() => !Location.main!.Object.IsActive, "the map is left");
        (SessionAssistant.main.reachedTheTarget, Profile.CurrentLevel) = (true, 4);
        Location.main!.OnLevelFinished(isLevelWin: true);
        WaitUntil(() => Location.main!.Object.IsActive, "the map is back");
        Assert.Equal((true, 1), (next.IsEventFired, reactions));
    }
}
