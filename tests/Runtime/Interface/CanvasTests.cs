/*
 * Checks how a Canvas fits itself to screen and camera, and how it hands its sorting layer and
 * order to what lies below it. Both are settled while a frame runs, so each test makes its
 * changes, runs frames and only then looks. Sizes are compared in canvas units, corners in pixels
 * of the screen.
 */
namespace Lirra.Tests.Runtime;

public class CanvasTests : InterfaceTest
{
    /// <summary>
    /// The scale is the smaller ratio of screen to reference, which is 720 x 1280 upright and 1280
    /// x 720 lying. For 1080 x 2520 these are 1.5 and about 1.97; 1.5 is taken, and 2520 / 1.5
    /// gives the height of 1680.
    /// </summary>
    [Theory]
    [InlineData(720, 1280, 720, 1280, 1f)]
    [InlineData(1280, 720, 1280, 720, 1f)]
    [InlineData(960, 1280, 960, 1280, 1f)]          // 3:4, more room at the sides
    [InlineData(1080, 2520, 720, 1680, 1.5f)]       // 9:21, more room above
    [InlineData(2520, 1080, 1680, 720, 1.5f)]
    [InlineData(1000, 1000, 1280, 1280, 0.78125f)]  // a square counts as upright
    public void TheCanvasAlwaysHoldsItsReferenceSizeAndFillsTheScreen(int width, int height, float wide, float high, float scale)
    {
        Screen.Set(width, height);
        Frames(1);
        Assert.Equal(scale, canvas.ScaleFactor, 4);
        Assert.Equal(wide, canvas.Object.Box!.Size.X, 1);
        Assert.Equal(high, canvas.Object.Box.Size.Y, 1);

        Span<Vector3> corners = stackalloc Vector3[4];
        canvas.Object.Box.WorldCorners(corners);
        // Corners 0 and 2 are opposite each other, so together they show both place and size.
        Assert.Equal(0, Vector2.Distance(Vector2.Zero, camera.ToScreen(corners[0])), 1);
        Assert.Equal(0, Vector2.Distance(new(width, height), camera.ToScreen(corners[2])), 1);
    }

    sealed class Zoomer : Component
    {
        /// <summary>
        /// The camera changes late in the frame, so a canvas fitted before that would miss the
        /// screen's corner.
        /// </summary>
        protected override void LateStep() => (Get<Camera>()!.Size, Object.Position) = (2, new(3, 4, 0));
    }

    [Fact]
    public void ACanvasIsFittedInTheFrameInWhichItsCameraMoves()
    {
        // Half of 720 x 1280: the object's centre lies in the upper right corner of the canvas.
        var corner = Area("Corner", 360, 640, 10, 10);
        camera.Object.Add<Zoomer>();
        Frames(1);
        Assert.Equal(0, Vector2.Distance(new(720, 1280), camera.ToScreen(corner.Object.Position)), 1);
    }

    [Fact]
    public void PicturesTakeLayerOrderAndTurnFromTheirCanvas()
    {
        var back = Area<Image>("Back", 0, 0, 10, 10);
        var card = Area<Image>("Card", 0, 0, 10, 10);
        var onCard = Area<Image>("OnCard", 0, 0, 10, 10, card.Object);
        var front = Area<Image>("Front", 0, 0, 10, 10);
        var (sparkle, flying) = (Area<SpriteView>("Sparkle", 0, 0, 10, 10, card.Object), Area<SpriteView>("Flying", 0, 0, 10, 10, card.Object));
        (flying.SortingLayer, flying.Order) = ("UI", 10);
        Frames(1);
        // Parents come before their children, and a child comes before its parent's next sibling.
        Assert.True(back.Place < card.Place && card.Place < onCard.Place && onCard.Place < front.Place);
        Assert.Equal(("UI", back.Order), (card.SortingLayer.Name, card.Order));

        // A canvas further down takes over for its whole branch, except for Flying, which has set
        // a layer and order of its own.
        var raised = card.Object.Add<Canvas>();
        (raised.SortingLayer, raised.Order) = ("Overlay", 3);
        Frames(1);
        Assert.Equal(("Overlay", 3), (onCard.SortingLayer.Name, onCard.Order));
        Assert.Equal(("Overlay", 3), (sparkle.SortingLayer.Name, sparkle.Order));
        Assert.Equal(("UI", 10), (flying.SortingLayer.Name, flying.Order));
        Assert.Equal("UI", front.SortingLayer.Name);
        // A view that joins after the canvas has been settled must be given its layer too.
        var late = new GameObject("Late", card.Object).Add<SpriteView>();
        Frames(1);
        Assert.Equal(("Overlay", 3), (late.SortingLayer.Name, late.Order));

        // With the nearer canvas gone, the branch falls back to the outer one.
        raised.Destroy();
        Frames(2);
        Assert.Equal(("UI", back.Order), (onCard.SortingLayer.Name, onCard.Order));
    }
}
