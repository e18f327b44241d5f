/*
 * Checks that a camera converts between pixels and places consistently and that views report when
 * they enter or leave its sight. The first test works without running frames, the second needs
 * them, because visibility after a camera move is found out in a frame.
 */
namespace Lirra.Tests.Runtime;

public class CameraTests : WorldTest
{
    [Theory]
    [InlineData(true, 0, 0, 0)]
    [InlineData(true, 0, 0, 30)]
    [InlineData(false, 0, 0, 0)]
    [InlineData(false, -20, 15, 5)]
    public void PixelsAndPlacesAreTheSameBothWays(bool orthographic, float x, float y, float z)
    {
        Screen.Set(900, 600);
        var camera = new GameObject("Camera") { LocalPosition = new(3, -2, -10), LocalEuler = new(x, y, z) }.Add<Camera>();
        (camera.Orthographic, camera.Size, camera.FieldOfView) = (orthographic, 4, 50);
        foreach (var pixel in new[] { new Vector2(450, 300), new(0, 0), new(900, 100), new(321, 599) })
        {
            // The second argument is the depth of the plane on which the place must lie, also for
            // the tilted camera.
            var place = camera.ToWorld(pixel, 1.5f);
            Assert.Equal(1.5f, place.Z, 0.001);
            Assert.True(Vector2.Distance(pixel, camera.ToScreen(place)) < 0.1f, $"{pixel} came back as {camera.ToScreen(place)}");
            Assert.True(camera.Sees(Bounds.Around(place, new(0.1f))));
        }
        Assert.False(camera.Sees(Bounds.Around(camera.ToWorld(new(-400, 300), 1.5f), new(0.1f))));
        // Screen is static, so the test sets another size again when it is done.
        Screen.Set(720, 1280);
    }

    [Fact]
    public void RenderersTellWhenTheyComeIntoAndGoOutOfView()
    {
        var camera = new GameObject("Camera").Add<Camera>();
        var view = new GameObject("Piece").Add<SpriteView>();
        view.Sprite = Assets.Sprite("board/chip-red");
        var told = new List<bool>();
        view.VisibilityChanged += told.Add;
        Frames(2);
        camera.Object.LocalPosition = new(50, 0, 0);
        Frames(2);
        camera.Object.LocalPosition = default;
        Frames(1);
        // Switching the object off is reported at once, with no frame after it. Frames without a
        // change add nothing to the list.
        view.Object.IsActive = false;
        Assert.Equal([true, false, true, false], told);
    }
}
