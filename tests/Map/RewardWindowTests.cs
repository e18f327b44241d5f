/*
 * Pushes or shows rewards on a started map and compares what the popup draws, what the counters
 * display and what the profile holds. StartOnMap comes first in each test, because pages, counters
 * and profile are reached through live singletons. Between steps the tests run frames or wait for
 * a page, since windows and counters need several frames to change. Corners and Contains serve the
 * layout check.
 */
using Lirra.Tests.Journeys;

namespace Lirra.Tests.Map;

public class RewardWindowTests : GameTest
{
    [Theory]
    [InlineData(720, 1280)]
    [InlineData(1280, 720)]
    public void ManyItemsFitAndAllReachTheirCounters(int width, int height)
    {
        Screen.Set(width, height);
        StartOnMap();
        // The check below wants life to rise by exactly 1, so it begins at a known amount.
        Profile["life"] = 3;
        (string Id, long Count)[] items = [("gold", 100), ("life", 1), ("bomb", 3), ("colorbomb", 2), ("cheshire", 1), ("unlimited_bomb", 30)];
        var before = items.Select(item => Profile[item.Id]).ToArray();
        var counters = LevelListUI.main!.Object.GetAllBelow<InventoryItemCounter>();
        // Read before the push, like the amounts above: once all has landed, each counter must
        // hold back just what it did here.
        var heldBack = counters.ConvertAll(counter => counter.GetDiff());
        ServiceAssistant.main.PushReward(new(Reward.FromKeyValuePairs(items.Select(item => KeyValuePair.Create(item.Id, item.Count)))), forcePresent: true);
        WaitForPage(PageType.RewardPopup);
        TakePicture("reward-many");

        var window = UIAssistant.main.GetPanel(PageType.RewardPopup)!.Object;
        var room = Corners(window);
        Assert.True(Contains(room, Corners(window.Child("Frame")!)));
        var views = window.GetAllBelow<InventoryItemView>();
        Assert.All(views, view => Assert.True(Contains(Corners(window.Child("Frame")!), Corners(view.Object)), view.itemId));
        // Six items must give six distinct places, so two views on one spot fail.
        Assert.Equal(items.Length, views.Select(view => view.Object.Position).Distinct().Count());

        Tap("RewardPopup/Collect");
        Injected.Click(Pointer.Position);                       // an eager player
        Frames(90);
        Assert.Equal(PageType.LevelList, Page);
        Assert.Equal(heldBack, counters.ConvertAll(counter => counter.GetDiff()));
        // The last item is left out, because its 30 become minutes counted in ticks, of which up
        // to one may already have run off.
        Assert.Equal([100, 1, 3, 2, 1], items[..^1].Select((item, i) => Profile[item.Id] - before[i]));
        Assert.InRange(Profile["unlimited_bomb"], 29 * TimeSpan.TicksPerMinute, 30 * TimeSpan.TicksPerMinute);
    }

    [Fact]
    public void EveryHelperFliesToWhereItIsTakenAlong()
    {
        StartOnMap();
        foreach (var helper in Content.GetPrefabList<InventoryObject>(static item => item is { type: InventoryObject.Type.SUBooster or InventoryObject.Type.MUBooster, costGold: > 0 }))
            Assert.True(DropTarget.FindDropTarget(helper.itemId) is { IsActiveAndEnabled: true }, helper.itemId);
    }

    /// <summary>In another device's game the level that is being played may be an older one that has never paid.</summary>
    [Fact]
    public void GoldThatNoWindowShowsIsCountedAtOnce()
    {
        StartOnMap();
        Profile.CurrentLevel = 5;
        Location.main!.OnLevelFinished(false);
        LevelProfileUtils.SetCurrent(2);
        SessionAssistant.main.CurrentReward.RewardPlayerForLevel(1000, 10);
        Location.main.OnLevelFinished(true);
        WaitForMap();
        Frames(40);
        // Equal amounts mean that the counter withholds none of the gold, though it was paid for
        // level 2 while the profile stands at 5.
        Assert.Equal(Profile["gold"], LevelListUI.main!.GetBelow<InventoryItemCounter>()!.GetModifiedCount());
    }

    [Theory]
    [InlineData(RewardPopup.Title.QuestComplete, true)]
    [InlineData(RewardPopup.Title.LevelReward, false)]
    public void AQuestThatIsDoneIsCelebrated(RewardPopup.Title title, bool hasRays)
    {
        StartOnMap();
        RewardPopup.Show(title, [new("gold", 1)], advAvailable: false, closeDelegate: null);
        WaitForPage(PageType.RewardPopup);
        Assert.Equal(hasRays, SceneUtils.FindObject("RewardPopup/Behind/Rays", includeInactive: false) != null);
    }

    static (Vector3 Min, Vector3 Max) Corners(GameObject target)
    {
        // Layout is brought up to date first, or the corners could be those of an earlier frame.
        Canvas.UpdateAll();
        Span<Vector3> corners = stackalloc Vector3[4];
        target.Box!.WorldCorners(corners);
        // Corners 0 and 2 lie opposite each other; Contains needs the first to be the smaller in X
        // and Y.
        return (corners[0], corners[2]);
    }

    static bool Contains((Vector3 Min, Vector3 Max) outer, (Vector3 Min, Vector3 Max) inner)
        => inner.Min.X >= outer.Min.X && inner.Min.Y >= outer.Min.Y && inner.Max.X <= outer.Max.X && inner.Max.Y <= outer.Max.Y;
}
