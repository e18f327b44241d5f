/*
 * Checks when an element makes way for a window, how far it goes and when it returns. The
 * constructor puts a DynamicGroupUI that lists the element on the panel, so Open is what sends it
 * off and back, and Y tells where it stands. It rests at 20, and its way of -100 takes it to -80,
 * the two heights most checks use. The tests give a slide of a tenth of a second six frames.
 */
namespace Lirra.Tests.UI;

/// <summary>An element that goes 100 down in a tenth of a second, with a button on it, and a panel that sends it there.</summary>
public class DynamicElementTests : WorldTest
{
    readonly DynamicElementUI element;
    readonly Selectable button;
    readonly CPanel panel;
    readonly DynamicGroupUI group;

    public DynamicElementTests()
    {
        var root = new GameObject("Bars");
        root.Add<Box>();
        // Stays inactive until its place and its way are set, so the element wakes with 20 as its
        // resting height.
        var item = new GameObject("Element", root) { IsActive = false };
        item.Add<Box>().AnchoredPosition = new(10, 20);
        element = item.Add<DynamicElementUI>();
        (element.animatePosition, element.animationLength, element.deltaPosition) = (true, 0.1f, new(0, -100, 0));
        button = item.Add<Selectable>();
        item.IsActive = true;

        panel = new GameObject("Window") { IsActive = false }.Add<CPanel>();
        group = panel.Object.Add<DynamicGroupUI>();
        group.dynamicElements.Add(new() { dynamicElement = element });
    }

    float Y => element.Object.Box!.AnchoredPosition.Y;

    /// <summary>
    /// The window itself opens and closes without animation, which leaves the element's slide as
    /// the only thing that takes time.
    /// </summary>
    void Open(bool visible) => panel.SetVisible(visible, immediate: true);

    [Fact]
    public void ItMakesRoomForAWindowAndComesBack()
    {
        Open(true);
        Assert.False(button.Interactable);
        Frames(1);
        // The bounds stop 0.1 short of both ends: after one frame it must have left 20 and not yet
        // be at -80. The button is blocked from the moment of opening until arrival.
        Assert.InRange(Y, -79.9f, 19.9f);
        Frames(5);
        Assert.Equal((-80, true, false), (Y, button.Interactable, element.IsAnimating));
        Open(false);
        Frames(6);
        Assert.Equal(20, Y);
    }

    [Fact]
    public void TurnedBackOnTheWayItComesFromWhereItIs()
    {
        Open(true);
        Frames(2);
        var turned = Y;
        Open(false);
        Frames(1);
        // It may only be between the turning point and 20. A way back that began at -80 would fall
        // below the range.
        Assert.InRange(Y, turned, 20);
        Frames(5);
        Assert.Equal((20, true), (Y, button.Interactable));
    }

    [Fact]
    public void APinnedElementOnlyRemembersWhereWindowsSentIt()
    {
        // Asked twice, the offset must count once: -80, not -180.
        element.SetMode(DynamicElementUI.Mode.Offset, immediate: true, 0);
        element.SetMode(DynamicElementUI.Mode.Offset, immediate: true, 0);
        Assert.Equal(-80, Y);
        Open(true);
        Open(false);
        Frames(6);
        Assert.Equal(-80, Y);
        // While pinned, the element ignored both opening and closing. Auto now follows the last of
        // them, which was closing, and so leads back to 20.
        element.SetMode(DynamicElementUI.Mode.Auto, immediate: false, 0);
        Frames(6);
        Assert.Equal(20, Y);
    }

    [Fact]
    public void AWayNotWorthAMoveIsNotMade()
    {
        element.deltaPosition = new(0, -4, 0);
        Open(true);
        // A way of 4 is dropped altogether: no slide, no blocked button and no jump to 16.
        Assert.Equal((false, true, 20), (element.IsAnimating, button.Interactable, Y));
    }

    [Fact]
    public void ANotchLengthensTheWayAndTheWayBack()
    {
        element.safeAreaMultiplier = 1.5f;
        Screen.Set(720, 1280, new(0, 0, 720, 1200));
        Open(true);
        Frames(6);
        // The multiplier stretches the whole way: 100 times 1.5 is 150, and 20 less 150 is -130.
        Assert.Equal(-130, Y);
        Open(false);
        Frames(6);
        Assert.Equal(20, Y);
        element.PlayAnimation(initial: true);   // counted as if it stood aside: its place stays the same
        Frames(6);
        Assert.Equal(20, Y);
        // The screen is shared, so its plain shape is put back for whatever runs next.
        Screen.Set(720, 1280);
    }

    /// <summary>
    /// Order is compared by number and equality by text: "5" is at most "5.0" but doesn't equal it.
    /// A word that isn't a number fails Less, yet still counts as different.
    /// </summary>
    [Theory]
    [InlineData("4", DynamicGroupUI.DynamicElementParams.ComparisonOperator.Less, "5", true)]
    [InlineData("5", DynamicGroupUI.DynamicElementParams.ComparisonOperator.EqualLess, "5.0", true)]
    [InlineData("5", DynamicGroupUI.DynamicElementParams.ComparisonOperator.Equal, "5.0", false)]
    [InlineData("n/a", DynamicGroupUI.DynamicElementParams.ComparisonOperator.Less, "5", false)]
    [InlineData("n/a", DynamicGroupUI.DynamicElementParams.ComparisonOperator.NotEqual, "5", true)]
    public void AConditionCountsFromOpeningToClosing(string word, DynamicGroupUI.DynamicElementParams.ComparisonOperator comparator, string than, bool takesPart)
    {
        UIWords.main.LastError = word;
        var entry = group.dynamicElements[0];
        (entry.conditionKey, entry.comparator, entry.conditionValue) = (UIWords.Keys.LastError, comparator, than);
        Open(true);
        Frames(6);
        Assert.Equal(takesPart ? -80 : 20, Y);
        // The condition no longer holds at closing, but an element that was sent away must still
        // come back.
        UIWords.main.LastError = null;
        Open(false);
        Frames(6);
        Assert.Equal(20, Y);
    }

    [Fact]
    public void WithAPageThatTakesItOverItStaysAside()
    {
        var pages = new GameObject("Pages").Add<UIAssistant>();
        pages.pages.Add(new() { type = PageType.Store });
        group.ignorePages.Add(PageType.Store);
        Open(true);
        Frames(6);
        // The page has to be shown before the window closes, because closing is when the element
        // would otherwise be sent back.
        pages.ShowPage(PageType.Store);
        Open(false);
        Frames(6);
        Assert.Equal(-80, Y);
    }

    [Fact]
    public void HiddenOnItsWayItIsBackInPlaceAndUsable()
    {
        Open(true);
        Frames(2);
        // Hidden after two of its six frames, with the window still open. Place and button have to
        // be right as soon as it is shown, without a frame in between.
        element.Object.IsActive = false;
        element.Object.IsActive = true;
        Assert.Equal((20, true), (Y, button.Interactable));
    }
}
