/*
 * Checks tooltips, bubbles that stick to things in the world, and items that notice controls lying
 * over them. The constructor sets up the Content and the ServiceAssistant, which holds the canvas
 * and camera, before any test shows a hint. Text builds the parameters for a target, and Shown
 * lists the tooltips that exist below the canvas. A tooltip that closes stays for some frames, so
 * tests let time pass before they count.
 */
using Lirra.Tests.Runtime;

namespace Lirra.Tests.UI;

public class HintTests : InterfaceTest
{
    public HintTests()
    {
        new GameObject("Content").Add<Content>();
        var services = new GameObject("Services").Add<ServiceAssistant>();
        (services.uiOverlayCanvas, services.uiCamera) = (canvas, camera);
        // It serves here as the holder of canvas and camera, so the component itself is switched
        // off.
        services.Enabled = false;
    }

    static HintUI.HintParameters Text(Box target, HintUI.Side side = HintUI.Side.Auto) => new(target.Object, "Crush the crates", side);

    List<HintUI> Shown => canvas.Object.GetAllBelow<HintUI>();

    /// <summary>
    /// The tip is named after the side of the bubble it sits on. A target near the left edge gets
    /// its bubble to the right and so TipLeft, and one near the top gets TipTop with the bubble
    /// below it.
    /// </summary>
    [Theory]
    [InlineData(-300, 0, "TipLeft")]
    [InlineData(300, 600, "TipRight")]
    [InlineData(0, 600, "TipTop")]
    [InlineData(0, -600, "TipBottom")]
    [InlineData(-215, 0, "TipBottom")]      // more than a fifth from the edge
    [InlineData(200, 500, "TipTop")]        // held back by the screen's edge
    public void TheBubbleLiesWhereItFitsAndItsTipTouchesTheTarget(float x, float y, string tip)
    {
        Frames(1);
        var target = Area("Target", x, y, 80, 60);
        var hint = HintUI.ShowHint(Text(target))!;
        Frames(20);
        var bubble = hint.hintRectTransform!;
        // Single also fails when two tips are active at once or none is.
        Assert.Equal(tip, bubble.Object.Children.Single(child => child.IsActive && child.Name.StartsWith("Tip")).Name);

        var (area, paper) = (canvas.Object.Box!.Rect, bubble.Object.Child("Paper")!.Box!);
        var place = canvas.Object.Box.ToLocal(paper.Object.Position);
        // Only the width is checked: the paper must keep clear of the left and right edges of the
        // canvas.
        Assert.True(place.X - paper.Size.X / 2 > area.X && place.X + paper.Size.X / 2 < area.Max.X);

        // The tail's point lies 36 above its pivot, whichever way it is turned.
        var point = canvas.Object.Box.ToLocal(bubble.Object.Child(tip)!.ToWorldPoint(new(0, 36, 0))) - new Vector2(x, y);
        // Distance from the tail's point to the target's edge, zero when the point is inside. The
        // target's half size is 40 by 30, so a point at (0, 33) gives 3 and passes. One at (0, 20)
        // gives 0 but lies too deep, which the next check refuses, as it allows 2 inside the edge
        // at most.
        var distance = Vector2.Max(Vector2.Abs(point) - target.Size / 2, Vector2.Zero).Length();
        Assert.True(distance is < 5 && (MathF.Abs(point.X) > 38 || MathF.Abs(point.Y) > 28), $"{point}");
    }

    [Fact]
    public void ThereIsOneTooltipAndItsTargetClosesItAgain()
    {
        var (a, b) = (Area("A", 0, 0, 80, 80), Area("B", 0, 300, 80, 80));
        var first = HintUI.ShowHint(Text(a));
        Assert.True(HintUI.HasActiveHintFor(a.Object));
        var second = HintUI.ShowHint(Text(b));
        Frames(15);
        // The first tooltip needs time to go after the second has replaced it, so one is counted
        // only after 15 frames.
        Assert.Same(second, Assert.Single(Shown));
        Assert.False(first.Exists());

        // Asking again for the same target closes its tooltip and returns null. It stops counting
        // as active at once, although the object goes later.
        Assert.Null(HintUI.ShowHint(Text(b)));
        Assert.False(HintUI.HasActiveHintFor(b.Object));
        Frames(15);
        Assert.Empty(Shown);

        HintUI.ShowHint(Text(a));
        HintUI.HideCurrent();
        // A tooltip that is still closing answers for its target too: the call returns null and
        // doesn't open it anew.
        Assert.Null(HintUI.ShowHint(Text(a)));
        Frames(15);
        Assert.Empty(Shown);
    }

    [Theory]
    [InlineData(1)]
    [InlineData(20)]        // longer than the tooltip takes to go
    public void APressOnTheTargetClosesHoweverLongItTakes(int frames)
    {
        var button = Area<Image>("Target", 0, 0, 80, 80).Object.Add<Button>();
        button.onClick.Add(() => HintUI.ShowHint(Text(button.Object.Box!)));
        Frames(1);
        Injected.Click(Pixel(0, 0));
        Frames(20);
        Assert.Single(Shown);
        Injected.Press(Pixel(0, 0));
        // The press closes the tooltip, and the button's click comes only with the release. After
        // 20 frames the tooltip is already gone, and the click must still not open it again. The
        // next full click has to.
        Frames(frames);
        Injected.Release();
        Frames(20);
        Assert.Empty(Shown);
        Injected.Click(Pixel(0, 0));
        Frames(20);
        Assert.Single(Shown);
    }

    [Theory]
    [InlineData("press beside it")]
    [InlineData("press on it")]
    [InlineData("Escape")]
    [InlineData("resize")]
    [InlineData("its target goes")]
    public void ATooltipGoesAfter(string what)
    {
        new GameObject("Pages").Add<UIAssistant>();
        var target = Area("Target", 0, 0, 80, 80);
        HintUI.ShowHint(Text(target));
        Frames(15);
        if (what == "press beside it")
            Injected.Click(Pixel(0, -500));
        // The bubble lies above the target here, so a press at 100 meets the bubble and one at
        // -500 meets neither.
        if (what == "press on it")
            Injected.Click(Pixel(0, 100));
        if (what == "Escape")
            Injected.Key(Key.Escape);
        if (what == "resize")
            Screen.Set(1280, 720);
        if (what == "its target goes")
            target.Object.IsActive = false;
        Frames(15);
        // Only the press on the bubble leaves it open. The other four cases have to close it.
        Assert.Equal(what == "press on it", Shown.Count == 1);
    }

    [Fact]
    public void ThingsFillTheirCells()
    {
        var things = Enumerable.Range(0, 3).Select(i => Area($"{i}", 0, 0, 168, 100)).ToArray();
        var hint = HintUI.ShowHint(new(Area("Target", 300, 0, 80, 80).Object, HintUI.Side.Right, things))!;
        Frames(15);
        Assert.Equal(["ObjectCell", "ObjectCell", "ObjectCell"], hint.objectContainer!.Object.Children.Select(cell => cell.Name));
        // Things of 168 are scaled by a half to fit cells of 84.
        Assert.All(things, thing => Assert.Equal((84f, 0.5f), (thing.Parent!.Size.X, thing.Object.LocalScale.X)));
        // Two in a row and one below: the paper is as wide as they need and still touches its target by the tail.
        Assert.Equal(2 * 84 + 12 + 2 * 64, hint.hintRectTransform!.Size.X);
        // The target's left edge is at 260, and half the width is 154, so the middle of the bubble
        // lies at 106.
        Assert.Equal(300 - 40 - hint.hintRectTransform.Size.X / 2, hint.hintRectTransform.AnchoredPosition.X, 1);
    }

    /// <summary>
    /// The anchor is the point of the bubble, 300 by 100, that sits on the thing: with Bottom its
    /// middle lies 50 higher, with TopRight 150 to the left and 50 lower. At 310 it would stick out
    /// on the right, and the correction of 40 brings it to 270.
    /// </summary>
    [Theory]
    [InlineData(GlueUITransform.Anchor.Center, 0, 0, 0)]
    [InlineData(GlueUITransform.Anchor.Bottom, 0, 0, 50)]
    [InlineData(GlueUITransform.Anchor.TopRight, 0, -150, -50)]
    [InlineData(GlueUITransform.Anchor.Center, 310, 270, 0)]       // pushed back by no more than its correction
    public void ABubbleSticksToItsPlaceInTheWorld(GlueUITransform.Anchor anchor, float atX, float x, float y)
    {
        var pages = new GameObject("Pages").Add<UIAssistant>();
        pages.UImodules.Add(canvas.Object);
        var bubble = Area<CPanel>(nameof(PageType.Store), 0, 0, 300, 100).Object.Box!;
        Frames(1);
        // Turns canvas units into world units, so that a thing at 310 is also expected at 310 on
        // the canvas.
        var scale = canvas.Object.WorldScale.X;
        var heroine = new GameObject("Heroine") { IsActive = false, Position = new(atX * scale, 0, 0) };
        var glue = heroine.Add<GlueUITransform>();
        (glue.mainCamera, glue.pageName, glue.anchor, glue.correctionSpace) = (camera, PageType.Store, anchor, new(atX > 0 ? 40 : 0, 0));
        heroine.IsActive = true;
        Frames(2);
        Assert.Equal((x, y), (MathF.Round(bubble.AnchoredPosition.X), MathF.Round(bubble.AnchoredPosition.Y)));
        heroine.IsActive = false;
        // The bubble goes together with the thing it sticks to, without waiting for a frame.
        Assert.False(bubble.Object.IsActive);
    }

    /// <summary>
    /// Writes both calls down in order, so a repeated begin or an early end would show.
    /// </summary>
    sealed class Covered : OverlapItemUI
    {
        public readonly List<string> Told = [];
        protected override void OnOverlapBegin() => Told.Add("begin");
        protected override void OnOverlapEnd() => Told.Add("end");
    }

    [Fact]
    public void AnItemFeelsTheFirstControlThatCoversItAndTheLastThatLeaves()
    {
        var item = Area<Covered>("Item", 0, 0, 100, 100);
        // All boxes are 100 wide and high. A, 99 to the side, overlaps the item by 1, and B, 101
        // above, misses it by 1.
        var (a, b) = (Area<OverlapControlElementUI>("A", 99, 0, 100, 100), Area<OverlapControlElementUI>("B", 0, 101, 100, 100));
        Frames(2);
        Assert.Equal(["begin"], item.Told);
        b.Object.Box!.AnchoredPosition = new(0, 50);
        Frames(2);
        // B covers the item by now, so A may leave without an end being told.
        a.Object.Box!.AnchoredPosition = new(200, 0);
        Frames(2);
        Assert.Equal(["begin"], item.Told);
        // Switching off the last control that covers the item ends the overlap at once, with no
        // frame in between.
        b.Enabled = false;
        Assert.Equal(["begin", "end"], item.Told);
    }
}
