/*
 * Tests a ScrollView together with its Scrollbar: dragging, the wheel, the speed after a drag and
 * the limits at the ends. The constructor builds a view 300 high over content 900 high, which
 * starts at its top. The content's place thus runs from -300 at the top, where the bar's value is
 * 1, to 300 at the bottom, where it is 0.
 */
namespace Lirra.Tests.Runtime;

public class ScrollTests : InterfaceTest
{
    readonly ScrollView view;
    readonly Scrollbar bar;

    public ScrollTests()
    {
        view = Area<Image>("View", 0, 0, 200, 300).Object.Add<ScrollView>();
        view.Content = Area("Content", 0, -300, 200, 900, view.Object);
        bar = Area<Image>("Bar", 130, 0, 20, 300).Object.Add<Scrollbar>();
        bar.Vertical = true;
        bar.Knob = Area("Knob", 0, 0, 0, 0, bar.Object);
        // The bar is assigned while the view is disabled, so that the view is enabled with the bar
        // already in place.
        view.Enabled = false;
        view.VerticalBar = bar;
        view.Enabled = true;
        Frames(1);
    }

    [Fact]
    public void TheBarShowsThePartThatIsSeenAndMovesIt()
    {
        Assert.Equal((1f, 1 / 3f), (bar.Value, bar.Size));
        view.Position = new(0, 0.5f);
        Assert.Equal((0f, 0.5f), (view.Content!.AnchoredPosition.Y, bar.Value));

        // The knob can travel 300 - 100 = 200, so 50 down takes a quarter off the value: 0.5
        // becomes 0.25, and the content goes to 300 - 0.25 × 600 = 150.
        Injected.Press(Pixel(130, 0));                 // on the knob, which is 100 high
        Frames(1);
        Injected.Move(Pixel(130, -50));
        Frames(1);
        Injected.Release();
        Frames(1);
        Assert.Equal((0.25f, 150f), (bar.Value, view.Content.AnchoredPosition.Y));

        // The item lies at the content's upper edge, so showing it takes the content back to its
        // top.
        view.Show(Area("Item", 0, 400, 100, 100, view.Content.Object));
        Assert.Equal(-300, view.Content.AnchoredPosition.Y, 2);
    }

    /// <summary>What lies there comes past by chance: in a shop it may cost something.</summary>
    [Theory]
    [InlineData(500, 0)]
    [InlineData(50, 1)]
    public void APressThatStopsTheContentClicksNothing(float speed, int clicks)
    {
        var heard = 0;
        // The button is as large as the content, so the press hits it however far the content has
        // moved.
        var item = Area<Image>("Item", 0, 0, 200, 900, view.Content!.Object).Object.Add<Button>();
        item.onClick.Add(() => heard++);
        Frames(1);
        view.Velocity = new(0, speed);
        Frames(1);
        Injected.Press(Pixel(0, 0));
        Frames(1);
        // At a speed of 500 the press only stops the content; at 50 it still counts as meant for
        // the button.
        Assert.Equal(clicks == 1, item.State == ControlState.Pressed);
        Injected.Release();
        Frames(1);
        Assert.Equal((clicks, 0f), (heard, view.Velocity.Y));
        // Once the content rests, a click counts in both cases.
        Injected.Click(Pixel(0, 0));
        Frames(2);
        Assert.Equal(clicks + 1, heard);
    }

    /// <summary>On is down or to the right, whichever way the fingers go on the touchpad.</summary>
    [Theory]
    [InlineData(true, 0, -1)]
    [InlineData(true, 1, 0.2f)]
    [InlineData(false, 0.2f, -1)]
    [InlineData(false, 1, 0)]
    public void TheWheelGoesOnToWhatComesNext(bool vertical, float x, float y)
    {
        (view.Vertical, view.Horizontal) = (vertical, !vertical);
        // The content is 900 wide in a view of 200, so (900 - 200) / 2 = 350 is its left end, with
        // room to go on.
        if (!vertical)
            (view.Content!.SizeDelta, view.Content.AnchoredPosition) = (new(900, 300), new(350, 0));
        var start = view.Content!.AnchoredPosition;
        Injected.Move(Pixel(0, 0));
        Injected.Wheel(new(x, y));
        Frames(1);
        // The stronger direction decides alone. In the second case 1 to the right outweighs 0.2 up
        // and gives the full 60, where a sum of both would give less.
        Assert.Equal(vertical ? new Vector2(0, 60) : new(-60, 0), view.Content.AnchoredPosition - start);
    }

    [Theory]
    [InlineData(ScrollLimit.Clamped, -300)]
    [InlineData(ScrollLimit.Elastic, -346.48f)]        // follows less and less, and springs back
    [InlineData(ScrollLimit.Unrestricted, -400)]
    public void BeyondItsEndTheContent(ScrollLimit limit, float held)
    {
        view.Limit = limit;
        // Without inertia the release adds no movement, so only the limit can shift the content
        // afterwards.
        view.Inertia = false;
        Injected.Press(Pixel(0, 0));
        Frames(1);
        Injected.Move(Pixel(0, -20));
        Frames(1);
        // The first 20 start the drag, and the next 100 pull the content beyond its top: fully
        // when unrestricted, by 46.48 when elastic, not at all when clamped.
        Injected.Move(Pixel(0, -120));
        Frames(1);
        Assert.Equal(held, view.Content!.AnchoredPosition.Y, 1);
        Injected.Release();
        Frames(40);
        Assert.Equal(limit == ScrollLimit.Unrestricted ? -400 : -300, view.Content.AnchoredPosition.Y, 1);
    }
}
