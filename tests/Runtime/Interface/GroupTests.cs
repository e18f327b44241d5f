/*
 * Checks the parts of the interface that act on others: line layouts and fitters that size boxes,
 * fade groups that pass alpha and locks down, and a slider and an input field that follow injected
 * input. Layout and input take effect when a frame runs, so tests alternate between changing
 * something and calling Frames. Layout.RebuildNow is the exception and works at once.
 */
namespace Lirra.Tests.Runtime;

public class GroupTests : InterfaceTest
{
    /// <summary>
    /// Writes each active child as "start+size", rounded. Starts count from the group's left edge,
    /// or for axis 1 from its top downwards, though y itself grows upwards.
    /// </summary>
    static string Places(LayoutGroup group, int axis) => string.Join(' ', group.Object.Children.Where(child => child.IsActive).Select(child =>
    {
        var (box, area) = (child.Box!, group.Box.Rect);
        var at = axis == 0 ? child.LocalPosition.X + box.Rect.X - area.X : area.Max.Y - child.LocalPosition.Y - box.Rect.Max.Y;
        return FormattableString.Invariant($"{MathF.Round(at)}+{MathF.Round(box.Size[axis])}");
    }));

    /// <summary>
    /// Of 300, padding and gaps leave 270. Controlled children get their wish of 80, and the block
    /// of 250 is centred in 280, starting at 10 + 15. Expanding gives each 90; a child that keeps
    /// its 50 is centred in its share, at 10 + 20. Of 180, 150 are left, so each gets 50, between
    /// its minimum and its wish.
    /// </summary>
    [Theory]
    // Three children of 50 wide, wishing 80 and content with 20, in a row of 300 (or less) with a padding of 10 and gaps of 5.
    [InlineData(300, false, false, "middle", "70+50 125+50 180+50")]
    [InlineData(300, true, false, "middle", "25+80 110+80 195+80")]
    [InlineData(300, true, true, "middle", "10+90 105+90 200+90")]
    [InlineData(300, false, true, "middle", "30+50 125+50 220+50")]
    [InlineData(300, false, true, "left", "10+50 105+50 200+50")]
    [InlineData(180, true, false, "left", "10+50 65+50 120+50")]
    [InlineData(90, true, false, "left", "10+20 35+20 60+20")]
    public void ARowSharesItsWidth(float width, bool control, bool expand, string alignment, string expected)
    {
        var row = Area<LineLayout>("Row", 0, 0, width, 100);
        (row.Padding, row.Spacing, row.ControlWidth, row.ExpandWidth) = (new(10, 10, 0, 0), 5, control, expand);
        row.ChildAlignment = alignment == "left" ? Alignment.MiddleLeft : Alignment.MiddleCenter;
        for (var i = 0; i < 3; i++)
        {
            var element = Area<LayoutElement>($"{i}", 0, 0, 50, 50, row.Object);
            (element.MinimumSize, element.PreferredSize) = (new(20, -1), new(80, -1));
        }
        Frames(1);
        Assert.Equal(expected, Places(row, 0));
        // Only the width is shared out. The height of 50 stays and is centred in 100 in every
        // case.
        Assert.Equal("25+50 25+50 25+50", Places(row, 1));
    }

    [Fact]
    public void ChangesOfAChildReachTheTopInTheSameFrame()
    {
        var column = Area<LineLayout>("Column", 0, 0, 200, 10);
        (column.Vertical, column.ControlWidth, column.ControlHeight, column.Spacing) = (true, true, true, 4);
        // The column takes its own height from its content: the text, the gap of 4 and the row
        // with its item of 60.
        column.Object.Add<ContentFitter>().Vertical = FitMode.Preferred;
        var text = Area<Label>("Text", 0, 0, 10, 10, column.Object);
        (text.Text, text.Wrap) = ("Short", true);
        var inner = Area<LineLayout>("Inner", 0, 0, 10, 10, column.Object);
        var item = Area("Item", 0, 0, 50, 60, inner.Object);
        Frames(1);
        var line = text.Rect.Height;
        Assert.True(line > 20);
        Assert.Equal(line + 4 + 60, column.Box.Size.Y, 2);

        text.Text = "Several words that need more than one line";
        Frames(1);
        var lines = text.Rect.Height;
        // Not quite twice, as two lines needn't be exactly twice as high as one.
        Assert.True(lines > line * 1.9f);
        Assert.Equal(lines + 4 + 60, column.Box.Size.Y, 2);

        // An inactive child no longer counts, so the row is now as high as the new one, 90.
        item.Object.IsActive = false;
        Area("Another", 0, 0, 50, 90, inner.Object);
        Layout.RebuildNow(column.Box);
        Assert.Equal(lines + 4 + 90, column.Box.Size.Y, 2);

        // An ignored child takes its gap along: 90 is left, not 94.
        text.Object.Add<LayoutElement>().Ignore = true;
        Frames(1);
        Assert.Equal(90, column.Box.Size.Y, 2);
    }

    [Fact]
    public void RowsThatFitThemselvesGrowWithWhatLiesDeepInside()
    {
        var rows = new List<LineLayout>();
        for (var i = 0; i < 3; i++)
        {
            // Each row lies in the one before it, as the last element is read before the new row
            // is added.
            rows.Add(Area<LineLayout>($"Row {i}", 0, 0, 10, 10, i == 0 ? null : rows[^1].Object));
            rows[^1].Padding = new(5, 5, 0, 0);
            rows[^1].Object.Add<ContentFitter>().Horizontal = FitMode.Preferred;
        }
        var item = Area("Item", 0, 0, 50, 60, rows[^1].Object);
        Frames(1);
        // From the outermost inwards: the item's 50 grows by a padding of 10 with each row, to 60,
        // 70 and 80.
        Assert.Equal([80f, 70, 60], rows.Select(row => row.Box.Size.X));
        item.SizeDelta = new(100, 60);
        Layout.MarkForRebuild(item);
        Frames(1);
        Assert.Equal([130f, 120, 110], rows.Select(row => row.Box.Size.X));
    }

    [Fact]
    public void GroupsFadeAndLockEverythingBelow()
    {
        var outer = Area<FadeGroup>("Outer", 0, 0, 100, 100);
        var inner = Area<FadeGroup>("Inner", 0, 0, 100, 100, outer.Object);
        var image = Area<Image>("Image", 0, 0, 100, 100, inner.Object);
        var button = image.Object.Add<Button>();
        Frames(1);
        (outer.Alpha, inner.Alpha) = (0.5f, 0.5f);
        // Alphas multiply on the way down: 0.5 × 0.5. No frame has run since they were set.
        Assert.Equal(0.25f, image.GroupAlpha);
        outer.Interactable = false;
        Assert.Equal(ControlState.Disabled, button.State);
        // This cuts off both the alpha and the lock from above, so only the inner 0.5 counts.
        inner.IgnoreAbove = true;
        Assert.Equal((0.5f, ControlState.Normal), (image.GroupAlpha, button.State));
        // A disabled group counts for nothing, nor does its IgnoreAbove. The 0.5 is now the outer
        // one's, and its lock is back.
        inner.Enabled = false;
        Frames(1);
        Assert.Equal((0.5f, ControlState.Disabled), (image.GroupAlpha, button.State));
    }

    [Fact]
    public void ASliderFollowsThePointerAndTellsItsValue()
    {
        var track = Area<Image>("Track", 0, 0, 200, 40).Object;
        var slider = track.Add<Slider>();
        slider.Knob = Area("Knob", 0, 0, 20, 0, track);
        (slider.Maximum, slider.WholeNumbers) = (10, true);
        List<float> told = [];
        slider.Changed += told.Add;
        Frames(1);
        // Pixel counts from the middle, so −50 is a quarter along the track of 200: 2.5 of 10,
        // told as 2. Then −25 gives 3.75, told as 4, and a pointer far outside is held at 10.
        Injected.Press(Pixel(-50, 0));
        Frames(1);
        Injected.Move(Pixel(-25, 0));
        Frames(1);
        Injected.Move(Pixel(500, 300));
        Frames(1);
        Injected.Release();
        Frames(1);
        Assert.Equal([2, 4, 10], told);
        // The knob is moved by its anchors, which at the maximum lie at the right end.
        Assert.Equal(new Vector2(1, 0), slider.Knob.AnchorMin);
        slider.Interactable = false;
        // The middle would mean 5, so an unchanged 10 shows that the click was ignored.
        Injected.Click(Pixel(0, 0));
        Frames(2);
        Assert.Equal(10, slider.Value);
    }

    [Fact]
    public void AFieldTakesWhatIsTyped()
    {
        var field = Area<Image>("Field", 0, 0, 300, 60).Object.Add<InputField>();
        field.Writing = Area<Label>("Writing", 0, 0, 280, 50, field.Object);
        field.Limit = 8;
        Frames(1);
        // Nobody is writing yet, so this text must not turn up in the field.
        Injected.Text("lost");
        Frames(1);
        Injected.Click(Pixel(0, 0));
        Frames(2);
        Injected.Text("Tea cups");
        Frames(1);
        // "Tea cups" already fills the limit of 8, so the "!" is dropped. The caret then goes
        // before the "s", and Backspace takes the "p".
        Injected.Text("!");
        Injected.Key(Key.Left);
        Injected.Key(Key.Backspace);
        Frames(2);
        Assert.Equal(("Tea cus", true), (field.Text, field.IsWriting));
        string? ended = null;
        field.Ended += text => ended = text;
        // A click beside the field, which is only 60 high, ends the writing: the text is told and
        // kept, and the keyboard is no longer wanted.
        Injected.Click(Pixel(0, 400));
        Frames(2);
        Assert.Equal(("Tea cus", false, false), (ended, field.IsWriting, Keyboard.WantsText));
    }
}
