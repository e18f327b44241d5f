/*
 * Places boxes of known size under the layout components and compares the resulting positions,
 * sizes and scales with numbers worked out by hand. Fill supplies the children and Place reads
 * where they ended up, measured from the parent's upper left corner. Layout happens during Frames,
 * so a change shows only after a frame or after passes made by hand. Components that read their
 * settings on waking are set up while their object is inactive.
 */
using Lirra.Tests.Runtime;

namespace Lirra.Tests.UI;

public class LayoutTests : InterfaceTest
{
    /// <summary>
    /// Children are named by their index and added in that order, which is the order the layouts
    /// place them in.
    /// </summary>
    Box[] Fill(LayoutGroup group, int count, float width, float height)
        => [.. Enumerable.Range(0, count).Select(i => Area($"{i}", 0, 0, width, height, group.Object))];

    /// <summary>A child's left edge from its parent's, and its top edge from its parent's top.</summary>
    static (float, float) Place(Box child)
    {
        // Positions count upwards from the pivots, so the top is measured from Max.Y. With centred
        // pivots a 100 wide child at (-100, 100) in a 300 wide parent gives -100 - 50 + 150 = 0
        // and 150 - 100 - 50 = 0.
        var rect = child.Rect;
        var at = child.Object.LocalPosition;
        var area = child.Parent!.Rect;
        return (MathF.Round(at.X + rect.X - area.X, 1), MathF.Round(area.Max.Y - at.Y - rect.Max.Y, 1));
    }

    /// <summary>
    /// Four children of 100 in 500 leave 100 for three gaps, 33.3 each. In 350 they don't fit: with
    /// 50 kept for the peeking child, three whole ones would leave no gap, so two are shown and
    /// (300 - 200) / 2 = 50. In 385 three fit with 35 / 3 = 11.7, above the least spacing of 10. In
    /// 130 not even one whole child fits beside the peeking one, and the least spacing remains.
    /// </summary>
    [Theory]
    // The first set spreads children that fit, the second makes the last seen one peek in.
    [InlineData(4, 500, 33.3f)]
    [InlineData(4, 350, 50)]
    [InlineData(4, 385, 11.7f)]
    [InlineData(4, 440, 13.3f)]
    [InlineData(4, 130, 10)]
    [InlineData(1, 350, 0)]
    public void ARowThatOverflowsLetsTheNextChildPeekIn(int count, float width, float spacing)
    {
        var group = Area("Parent", 0, 0, width, 100);
        var row = Area<DynamicHorizontalLayoutGroup>("Row", 0, 0, width, 100, group.Object);
        // This has to come before the sets are reached by index.
        row.InitializeVariables();
        row.variables[2].spacingAdjustment = row.variables[3].spacingAdjustment = true;
        (row.variables[3].minSpacing, row.variables[3].lastItemSize) = (10, 50);
        Fill(row, count, 100, 100);
        Frames(1);
        Assert.Equal(spacing, row.Spacing, 1);
    }

    /// <summary>
    /// Seven cells make two full rows of three and a last row of one, and only that one moves with
    /// the alignment. The flexible grid gets its three columns from the width, 300 / 100, not from
    /// the count of 9; three fixed rows also need three columns for seven cells.
    /// </summary>
    [Theory]
    [InlineData(GridLayoutGroupCenter.Constraint.FixedColumnCount, 3, Alignment.MiddleCenter, "0,0 100,0 200,0 0,100 100,100 200,100 100,200")]
    [InlineData(GridLayoutGroupCenter.Constraint.FixedColumnCount, 3, Alignment.UpperRight, "0,0 100,0 200,0 0,100 100,100 200,100 200,200")]
    [InlineData(GridLayoutGroupCenter.Constraint.Flexible, 9, Alignment.MiddleCenter, "0,0 100,0 200,0 0,100 100,100 200,100 100,200")]
    [InlineData(GridLayoutGroupCenter.Constraint.FixedRowCount, 3, Alignment.UpperLeft, "0,0 100,0 200,0 0,100 100,100 200,100 0,200")]
    public void AnIncompleteLastRowIsAlignedByItself(GridLayoutGroupCenter.Constraint constraint, int count, Alignment alignment, string places)
    {
        var grid = Area<GridLayoutGroupCenter>("Grid", 0, 0, 300, 300);
        (grid.constraint, grid.constraintCount, grid.ChildAlignment) = (constraint, count, alignment);
        var cells = Fill(grid, 7, 10, 10);
        Frames(1);
        Assert.Equal(places, string.Join(' ', cells.Select(Place).Select(place => $"{place.Item1},{place.Item2}")));
    }

    [Fact]
    public void TheMapsPanelTurnsItsColumnWithTheScreen()
    {
        var group = Area<DynamicLayoutGroup>("Panel", 0, 0, 300, 300);
        var items = Fill(group, 2, 100, 50);
        Frames(1);
        Assert.Equal((0, 50), Place(items[1]));
        // No frame follows the change of screen. The passes are made by hand instead, both
        // calculations before both placements and the vertical axis first.
        Screen.Set(1920, 1080);
        foreach (var (place, axis) in new[] { (false, 1), (false, 0), (true, 1), (true, 0) })
            if (place)
                group.Place(axis);
            else
                group.Calculate(axis);
        Assert.Equal((100, 0), Place(items[1]));
    }

    [Fact]
    public void AGrowingRowHoldsItsChildrenAndFillsItsParent()
    {
        var row = Area<HorizontalLayoutGroupEx>("Row", 0, 0, 50, 50, Area("Parent", 0, 0, 300, 100).Object);
        Fill(row, 2, 100, 50);
        Frames(1);
        // Two children need only 200, so the parent's 300 decides. With five they need 500, and
        // the row grows beyond its parent.
        Assert.Equal(300, row.Box.Size.X);
        Fill(row, 3, 100, 50);
        Frames(1);
        Assert.Equal(500, row.Box.Size.X);
    }

    [Fact]
    public void AnElementHasALayoutForEachOrientation()
    {
        var box = Area("Element", 10, 20, 100, 50);
        var children = new[] { "a", "b", "c" };
        foreach (var name in children)
            Area(name, 0, 0, 10, 10, box.Object);
        var both = new ScreenOrientationUI[1];
        box.Object.IsActive = false;
        both[0] = box.Object.Add<ScreenOrientationUI>();
        // Only the place and the order differ in landscape. The size isn't given, and the check
        // below expects the authored 100 by 50 to remain.
        both[0].landscape = new() { anchoredPosition = new(200, 0), childrenOrder = ScreenOrientationUI.Order.Reverse };
        box.Object.IsActive = true;
        Assert.Equal(new Vector2(10, 20), box.AnchoredPosition);

        Screen.Set(1280, 720);
        Frames(1);
        Assert.Equal((new Vector2(200, 0), new Vector2(100, 50)), (box.AnchoredPosition, box.SizeDelta));
        Assert.Equal(["c", "b", "a"], box.Object.Children.Select(child => child.Name));

        // A square screen counts as portrait, so the authored place and order have to return.
        Screen.Set(1000, 1000);
        Frames(1);
        Assert.Equal(new Vector2(10, 20), box.AnchoredPosition);
        Assert.Equal(children, box.Object.Children.Select(child => child.Name));
    }

    /// <summary>
    /// The screen is 720 wide and the paddings take 40, which leaves 680 for an element of 700. It
    /// is either made narrower at scale 1, or keeps its width and is scaled by 680 / 700.
    /// </summary>
    [Theory]
    [InlineData(false, 680, 1f)]
    [InlineData(true, 700, 680f / 700)]
    public void AnElementStaysWithinTheScreen(bool byScaling, float width, float scale)
    {
        var box = Area("Wide", 0, 0, 700, 100);
        Frames(1);
        box.Object.IsActive = false;
        var fitter = box.Object.Add<ScreenFitterUI>();
        (fitter.paddings, fitter.changeSizeByScaling) = (new(40, 0), byScaling);
        box.Object.IsActive = true;
        Frames(1);
        Assert.Equal((width, scale), (box.Size.X, box.Object.LocalScale.X));
        // A point taken to the world and back must come out the same, also when the box is scaled.
        Assert.Equal(10, box.ToLocal(box.Object.ToWorldPoint(new(10, 0, 0))).X, 2);
    }

    /// <summary>
    /// The scale is room / 500: 400 gives 0.8 and 600 gives 1.2, which dontScaleUp holds at 1.
    /// </summary>
    [Theory]
    [InlineData(400, true, 0.8f)]
    [InlineData(600, true, 1f)]
    [InlineData(600, false, 1.2f)]
    public void AnElementIsScaledToItsContainer(float room, bool dontScaleUp, float scale)
    {
        var (item, container) = (Area("Item", 0, 0, 500, 10), Area("Container", 0, 0, room, 10));
        var fit = container.Object.Add<FitToParent>();
        (fit.fitAxis, fit.fitRect, fit.fitTo, fit.dontScaleUp) = (FitToParent.Axis.Horizontal, item, container, dontScaleUp);
        // The component was added to an active object before its fields were set. Switching it off
        // and on lets it start again with them.
        fit.Enabled = false;
        fit.Enabled = true;
        Frames(1);
        Assert.Equal(scale, item.Object.LocalScale.X, 4);
    }

    [Fact]
    public void AnOffsetMovesAnElementFromItsAuthoredPlace()
    {
        var moved = Area<RelativePosition>("Moved", 10, 20, 10, 10);
        moved.position = new(5, 5, 0);
        Frames(1);
        Assert.Equal(new Vector2(15, 25), moved.Object.Box!.AnchoredPosition);
        // Taking the offset away leads back to (10, 20), so offsets are counted from the authored
        // place and don't add up.
        moved.position = default;
        Frames(1);
        Assert.Equal(new Vector2(10, 20), moved.Object.Box.AnchoredPosition);
    }
}
