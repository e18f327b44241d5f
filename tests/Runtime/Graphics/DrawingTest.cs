/*
 * Sets up a small world for pixel tests: the constructor fixes the screen and adds a camera, tests
 * place rectangles with Area, Take runs one frame and returns its picture, and At and AssertNear
 * read and compare colours.
 */
namespace Lirra.Tests.Runtime;

/// <summary>A test that looks at drawn pixels. A screen of 200 x 100 shows the world from (−2, −1) to (2, 1).</summary>
public abstract class DrawingTest : WorldTest
{
    protected static readonly Color Red = new(1, 0, 0), Green = new(0, 1, 0), Blue = new(0, 0, 1);

    protected Camera Camera { get; }

    protected DrawingTest()
    {
        Screen.Set(200, 100);
        Camera = new GameObject("Camera").Add<Camera>();
        Camera.Size = 1;
        Camera.Background = Color.Black;
    }

    /// <summary>A plain rectangle around a point.</summary>
    protected static MeshView Area(Color color, float x, float y, float width, float height, GameObject? parent = null)
    {
        var view = new GameObject("Area", parent) { LocalPosition = new(x, y, 0) }.Add<MeshView>();
        view.Mesh = new();
        var (w, h) = (width / 2, height / 2);
        // Clockwise from the lower left; the two triangles share the diagonal from corner 0 to
        // corner 2.
        view.Mesh.Set([new(-w, -h, 0), new(-w, h, 0), new(w, h, 0), new(w, -h, 0)], [], [], [0, 1, 2, 0, 2, 3]);
        view.Color = color;
        return view;
    }

    protected static Picture Take()
    {
        Frames(1);
        try
        {
            return Offscreen.Take();
        }
        catch (NoScreenException error)
        {
            // Without a screen the test is skipped, not failed. Skip throws by itself; the throw
            // after it satisfies the compiler.
            Assert.Skip(error.Message);
            throw;
        }
    }

    /// <summary>The colour at a point of the world.</summary>
    protected static Color At(Picture picture, float x, float y) => picture[(int)((x + 2) * picture.Width / 4), (int)((y + 1) * picture.Height / 2)];

    /// <summary>
    /// Each channel may be off by the tolerance, by default about 5 of 255 steps. Alpha isn't
    /// compared.
    /// </summary>
    protected static void AssertNear(Color expected, Color actual, float tolerance = 0.02f)
        => Assert.True(MathF.Abs(expected.R - actual.R) <= tolerance && MathF.Abs(expected.G - actual.G) <= tolerance && MathF.Abs(expected.B - actual.B) <= tolerance,
            $"expected {expected}, seen {actual}");

    public override void Dispose()
    {
        // Screen is static, so this test's size would otherwise outlast it.
        Screen.Set(720, 1280);
        base.Dispose();
    }
}
