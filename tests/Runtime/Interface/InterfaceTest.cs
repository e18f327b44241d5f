namespace Lirra.Tests.Runtime;

/// <summary>A camera and a canvas of 720 × 1280 units on a screen of as many pixels.</summary>
public abstract class InterfaceTest : WorldTest
{
    protected readonly Camera camera;
    protected readonly Canvas canvas;

    protected InterfaceTest()
    {
        Screen.Set(720, 1280);
        camera = new GameObject("Camera").Add<Camera>();
        var root = new GameObject("Canvas");
        root.Add<Box>();
        canvas = root.Add<Canvas>();
    }

    /// <summary>A rectangle by its middle, from the canvas's middle, and its size.</summary>
    protected Box Area(string name, float x, float y, float width, float height, GameObject? parent = null)
    {
        var box = new GameObject(name, parent ?? canvas.Object).Add<Box>();
        (box.SizeDelta, box.AnchoredPosition) = (new(width, height), new(x, y));
        return box;
    }

    protected T Area<T>(string name, float x, float y, float width, float height, GameObject? parent = null) where T : Component, new()
        => Area(name, x, y, width, height, parent).Object.Add<T>();

    /// <summary>The pixel at which a place of the canvas is seen, on a screen of the canvas's own size.</summary>
    protected static Vector2 Pixel(float x, float y) => new(x + Screen.Width / 2f, y + Screen.Height / 2f);

    public override void Dispose()
    {
        Screen.Set(720, 1280);
        base.Dispose();
    }
}
