namespace Lirra.Tests.Map;

/// <summary>Maps made for a test: 20 × 10 units in a view of 8 × 8.</summary>
public class ParallaxTests : WorldTest
{
    static (ParallaxController World, GameObject Ground) Build(Action<ParallaxController>? change = null)
    {
        Screen.Set(500, 500);
        var root = new GameObject("Map") { IsActive = false };
        var ground = new GameObject("Ground", root);
        ground.Add<BoxBounds2D>().size = new(20, 10);
        ground.Add<ParallaxLayer>();
        var world = root.Add<ParallaxController>();
        world.mainCamera = new GameObject("MapCamera").Add<Camera>();
        world.landscapeCameraSize = 1;
        world.portraitCameraSize = 4;
        change?.Invoke(world);
        root.IsActive = true;
        Frames(1);
        return (world, ground);
    }

    static void LookAt(ParallaxController world, float x, float y)
    {
        world.mainCamera.Object.Position = new(x, y, -20);
        Frames(2);
    }

    /// <summary>A layer of the map's size stands in the world, one of the view's size on the screen; zoomed in, the far one keeps its size.</summary>
    [Fact]
    public void LayersMoveByTheirSize()
    {
        var (world, ground) = Build(world =>
        {
            var sky = new GameObject("Sky", world.Object);
            sky.Add<BoxBounds2D>().size = new(8, 8);
            sky.Add<ParallaxLayer>();
        });
        var sky = world.Object.Child("Sky")!;
        LookAt(world, 5, 1);
        Assert.Equal((default, new Vector3(5, 1, 0)), (ground.Position, sky.Position));
        LookAt(world, 50, 50);
        Assert.Equal(new(6, 1, -20), world.mainCamera.Object.Position);
        world.ReferenceZoom = 2;
        Frames(2);
        Assert.Equal((1f, 0.5f, 2f), (ground.LocalScale.X, sky.LocalScale.X, world.mainCamera.Size));
    }

    /// <summary>On a monitor twice as wide as usual, for instance. The sky may end before the map does.</summary>
    [Theory]
    [InlineData(float.PositiveInfinity, 0, 2.5f)]
    [InlineData(16, -2, 2)]
    public void AVeryWideWindowShowsNothingBesideTheMap(float widest, float x, float size)
    {
        var (world, _) = Build(world => (world.landscapeCameraSize, world.widestView) = (4, widest));
        Screen.Set(1600, 400);
        LookAt(world, -50, 0);
        Assert.Equal((x, size), (world.mainCamera.Object.Position.X, world.mainCamera.Size));
    }

    /// <summary>Also where rounding leaves the camera a hair's breadth to go.</summary>
    [Fact]
    public void AMapThatFillsTheViewStandsStill()
    {
        var (world, _) = Build(static world =>
        {
            world.landscapeCameraSize = 4;
            new GameObject("Front", world.Object).Add<BoxBounds2D>().size = new(22, 10);
            world.Object.Child("Front")!.Add<ParallaxLayer>();
            world.staticLayer = world.Object.Child("Ground")!.Get<ParallaxLayer>();
        });
        var front = world.Object.Child("Front")!;
        world.ReferenceZoom = 1.5f;
        for (var height = 300; height < 400; height++)
        {
            Screen.Set(1600, height);
            LookAt(world, 1, 0);
            Assert.Equal((1f, 0f), (front.LocalScale.X, front.Position.X));
        }
    }

    /// <summary>Whoever goes on in one direction comes round, without a moment at which the picture jumps.</summary>
    [Theory]
    [InlineData(1)]
    [InlineData(-1)]
    public void ALoopedMapHasNoEnd(int way)
    {
        var (world, _) = Build(world =>
        {
            new GameObject("Loop", world.mainCamera.Object).Add<Camera>();
            (world.infiniteLoop, world.scrollConstraints) = (true, ParallaxController.ScrollConstraints.Vertical);
        });
        var (camera, other) = (world.mainCamera.Object, world.mainCamera.Object.Children[0]);
        for (var (at, i) = (0f, 0); i < 200; i++, at += 0.5f * way)
        {
            LookAt(world, camera.Position.X + 0.5f * way, 0);
            var seen = camera.Position.X;
            Assert.Equal(0, MathF.Abs(MathF.IEEERemainder(seen - at - 0.5f * way, 20)), 0.001f);
            // What the view shows beyond the map is covered by the other camera.
            if (MathF.Abs(seen) > 6.01f)
                Assert.Equal((true, seen - 20 * MathF.Sign(seen)), (other.IsActive, other.Position.X));
            else
                Assert.False(MathF.Abs(seen) < 5.99f && other.IsActive);
        }
    }

    [Fact]
    public void ALoopWithoutASecondCameraIsAMapWithEnds()
    {
        using var errors = new ExpectedErrors();
        var (world, _) = Build(world => world.infiniteLoop = true);
        Assert.Equal("You need a helper camera for loop mode! Simply add it as child of map camera.", Assert.Single(errors.Lines));
        LookAt(world, 50, 0);
        Assert.Equal(6, world.mainCamera.Object.Position.X);
    }

    /// <summary>A triangle, 20 wide at its bottom and 20 high. Only the view's left and lower edge are kept within.</summary>
    [Theory]
    [InlineData(0, 6, 0, 6)]
    [InlineData(0, -5, 0, 4)]
    [InlineData(-30, 4, -6, 4)]
    [InlineData(30, 4, 14, 4)]
    public void AnOutlineKeepsTheView(float x, float y, float toX, float toY)
    {
        var (world, _) = Build(world => world.Object.Add<ParallaxBounds>().keyPoints = [new(-10, 0), new(10, 0), new(0, 20)]);
        world.boundsConstraints = IWorldController.BoundsConstraints.Left | IWorldController.BoundsConstraints.Bottom;
        var place = world.ConstraintPosition(new(x, y, 3));
        Assert.Equal((toX, toY, 3f), (place.X, place.Y, place.Z));
    }

    /// <summary>The half as large layer goes half as far; where a layer ends its copy goes on.</summary>
    [Fact]
    public void ScrollersRepeatTheirLayers()
    {
        var root = new GameObject("River") { IsActive = false };
        ParallaxLayer Layer(string name, float width)
        {
            var layer = new GameObject(name, root);
            layer.Add<BoxBounds2D>().size = new(width, 1);
            return layer.Add<ParallaxLayer>();
        }
        var scroller = root.Add<ParallaxInfiniteScroller>();
        scroller.layers = [Layer("Near", 10), Layer("Far", 5)];
        scroller.velocity = new(-3, 0);
        root.IsActive = true;
        Frames(4 * 30);
        Assert.Equal("Near -2 Far -1 Near 8 Far 4", string.Join(" ", root.Children.Select(child => $"{child.Name} {MathF.Round(child.Position.X)}")));
    }
}
