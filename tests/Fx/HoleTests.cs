/*
 * Checks the dark cover that leaves a hole around a thing to be pointed at. UiSmoothHole2D lies on
 * a canvas and SmoothHole2D follows the main camera; both build a mesh from position and radius,
 * and both can be sent to a target. The constructor sets up a screen of 720 by 1280, the main
 * camera and a canvas, on which Place puts named boxes. The names matter, since AnimateHoleTo
 * looks its target up by name.
 */
namespace Lirra.Tests.Fx;

public class HoleTests : WorldTest
{
    readonly Camera camera;
    readonly Canvas canvas;

    public HoleTests()
    {
        Screen.Set(720, 1280);
        Camera.Main = camera = new GameObject("Camera").Add<Camera>();
        var top = new GameObject("Canvas");
        top.Add<Box>();
        canvas = top.Add<Canvas>();
    }

    Box Place(string name, Vector2 at, Vector2 size)
    {
        var item = new GameObject(name, canvas.Object);
        var box = item.Add<Box>();
        (box.AnchoredPosition, box.SizeDelta) = (at, size);
        return box;
    }

    /// <summary>
    /// The first 8 points are the clear ring, the next 8 the dark one, the last 4 the corners. The
    /// 84 indices are 28 triangles: 16 between the rings and 12 from the dark ring out to the
    /// corners.
    /// </summary>
    [Fact]
    public void TheMeshHasAClearRingADarkOneAndFourCorners()
    {
        var hole = Place("Hole", default, new(1080, 1920)).Object.Add<UiSmoothHole2D>();
        hole.radius = new(200, 100);
        var mesh = hole.Shape;
        Assert.Equal((20, 84), (mesh.Positions.Length, mesh.Indices.Length));
        // radius holds the full width and height, so 200 puts the first point at 100. The dark
        // ring lies half a unit further out.
        Assert.Equal((new Vector3(100, 0, 0), new Vector3(100.5f, 0, 0)), (mesh.Positions[0], mesh.Positions[8]));
        Assert.Equal([new(540, 960, 0), new(-540, 960, 0), new(-540, -960, 0), new(540, -960, 0)], mesh.Positions[16..].ToArray());
        Assert.Equal((0f, 1f, 1f), (mesh.Colors[0].A, mesh.Colors[8].A, mesh.Colors[16].A));

        // All of the rectangle outside the hole is covered, and nothing twice.
        var area = 0f;
        for (var i = 0; i < mesh.Indices.Length; i += 3)
        {
            var (a, b, c) = (mesh.Positions[mesh.Indices[i]], mesh.Positions[mesh.Indices[i + 1]], mesh.Positions[mesh.Indices[i + 2]]);
            // Sizes are added without their sign, so an overlap would make the sum too large and a
            // gap too small.
            area += MathF.Abs(Vector3.Cross(b - a, c - a).Z) / 2;
        }
        // The hole is an octagon with half axes of 100 and 50, about 14142 in area.
        Assert.Equal(1080 * 1920 - 8 * MathF.Sin(MathF.PI / 4) / 2 * 100 * 50, area, 1f);
    }

    [Fact]
    public void TheHoleGlidesFromOneButtonToAnother()
    {
        var hole = Place("Hole", default, new(720, 1280)).Object.Add<UiSmoothHole2D>();
        var (first, second) = (Place("First", new(-100, 300), new(80, 60)), Place("Second", new(200, -400), new(120, 90)));
        hole.HoleTo(first.Object, null);
        AssertNear((new(-100, 300), new(80, 60)), hole);
        hole.AnimateHoleTo("Second", .2f);
        Frames(2);
        // The glide is eased by a sine: at half its time it has covered about .707 of the way,
        // which is near (112, -195).
        var halfway = MathF.Sin(MathF.PI / 4);
        AssertNear((Vector2.Lerp(new(-100, 300), new(200, -400), halfway), Vector2.Lerp(new(80, 60), new(120, 90), halfway)), hole);
        Frames(6);
        AssertNear((new(200, -400), new(120, 90)), hole);
        // With a customTarget the hole goes to that box and not to the object it was sent to.
        first.Object.Add<SmoothHoleTarget>().customTarget = second;
        hole.HoleTo(first.Object, null);
        AssertNear((new(200, -400), new(120, 90)), hole);
    }

    static void AssertNear((Vector2 Position, Vector2 Radius) expected, UiSmoothHole2D hole)
        => Assert.True((expected.Position - hole.position).Length() < .1f && (expected.Radius - hole.radius).Length() < .1f,
            $"expected {expected}, not {hole.position}, {hole.radius}");

    [Fact]
    public void AThingOfTheWorldIsFoundThroughItsCamera()
    {
        var map = new GameObject("Map") { LocalPosition = new(100, 0, 0) }.Add<Camera>();
        (map.Size, map.Order) = (2, -1);
        // The collider's middle counts, not the object's own position: (101, 1) is one unit right
        // of and above the map's camera, hence 320 each way.
        var seed = new GameObject("Seed") { LocalPosition = new(101, 0, 0) };
        var collider = seed.Add<BoxCollider>();
        (collider.Size, collider.Offset) = (new(1, 1), new(0, 1));
        var hole = Place("Hole", default, new(720, 1280)).Object.Add<UiSmoothHole2D>();
        hole.HoleTo(seed, map);
        // 640 units of the canvas are half the height, which the map's camera fills with 2 units.
        Assert.Equal((320f, 320f), (MathF.Round(hole.position.X), MathF.Round(hole.position.Y)));
    }

    [Fact]
    public void AnUnknownTargetIsSaid()
    {
        var hole = new GameObject("Dark").Add<SmoothHole2D>();
        using var errors = new ExpectedErrors();
        hole.AnimateHoleTo("Nobody", 1);
        Assert.Equal(["Unable to find \"SmoothHoleTarget\" for the \"Nobody\""], errors.Lines);
    }

    [Fact]
    public void ADarkViewFollowsItsCamera()
    {
        var hole = new GameObject("Dark").Add<SmoothHole2D>();
        (hole.radius, hole.position) = (new(2, 2), new(1, 0));
        Frames(1);
        var mesh = hole.renderer!.Mesh!;
        // The corners ignore the hole's position and come from the camera: a size of 5 gives a
        // half width of 5 * 720 / 1280 = 2.8125.
        Assert.Equal((new Vector3(2, 0, 0), new Vector3(2.8125f, 5, 0)), (mesh.Positions[0], mesh.Positions[^4]));
        (camera.Size, camera.Object.Position) = (10, new(3, 4, 0));
        hole.position = default;
        Frames(1);
        // The same mesh object is read again, so it has to be refilled in place. Its points are
        // relative to the view, which has moved along with the camera.
        Assert.Equal((new Vector3(1, 0, 0), new Vector3(5.625f, 10, 0)), (mesh.Positions[0], mesh.Positions[^4]));
        Assert.Equal(new Vector3(3, 4, 10), hole.Object.Position);
    }
}
