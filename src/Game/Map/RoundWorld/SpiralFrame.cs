namespace Lirra.Game;

/// <summary>Fits a spiral's stand, the sky behind it and the leaves before it to the screen.</summary>
public sealed class SpiralFrame : Component
{
    public Spiral spiral = null!;
    public GameObject sky = null!;

    /// <summary>Sees the levels' buttons, before which nobody stands.</summary>
    public Camera near = null!;

    /// <summary>Sees the leaves, which stand still.</summary>
    public Camera front = null!;

    /// <summary>Width of the stand that every high screen shows.</summary>
    public float width = 7.144f;

    /// <summary>Where the path's middle is, as a share of the screen's height from its lower edge.</summary>
    public float portraitMiddle = 0.23f, landscapeMiddle = 0.29f;

    /// <summary>Half the height of the leaves' view.</summary>
    public float portraitFront = 4.04f, landscapeFront = 2.9f;

    Vector2 screen;

    protected override void OnCreate() => Fit();

    protected override void LateStep()
    {
        if (screen != new Vector2(Screen.Width, Screen.Height))
            Fit();
        var camera = spiral.world.mainCamera!;
        (near.Object.Position, near.Size) = (camera.Object.Position, camera.Size);
        MoveFront(camera);
        MoveSky(camera);
    }

    void Fit()
    {
        screen = new(Screen.Width, Screen.Height);
        var (world, isWide) = (spiral.world, Screen.IsLandscape);
        if (!isWide)
            world.portraitCameraSize = MathF.Max(width / Screen.Aspect / 2, width * 8 / 9);
        var size = isWide ? world.landscapeCameraSize : world.portraitCameraSize;
        world.cameraOffset = new(0, (1 - 2 * (isWide ? landscapeMiddle : portraitMiddle)) * size, 0);
        // The path stays under the finger: progress for an inch.
        var inch = Screen.Dpi * 2 * size / Screen.Height * Spiral.Unit;
        world.scrollMultiplier = inch / (spiral.LengthInFront * world.Span / MathF.Tau);
    }

    /// <summary>Height of the leaves' lower edge, far from everything else.</summary>
    const float FrontGround = 100;

    /// <summary>A close-up leaves them behind like the stand.</summary>
    void MoveFront(Camera camera)
    {
        var (world, size) = (spiral.world, Screen.IsLandscape ? landscapeFront : portraitFront);
        var moved = (camera.Object.Position - world.cameraOffset) * (size / world.FindCameraSize());
        front.Size = size / world.ReferenceZoom;
        front.Object.Position = new(moved.X, FrontGround + size + moved.Y, 0);
    }

    /// <summary>It covers the view, and is left behind once from the first level to the last.</summary>
    void MoveSky(Camera camera)
    {
        var (view, picture) = (new Vector2(camera.Size * Screen.Aspect, camera.Size) * 2, sky.Get<SpriteView>()!.DrawnSize);
        var scale = MathF.Max(view.Y / picture.Y, view.X * 1.3f / picture.X);
        var left = picture.X * scale - view.X;
        var middle = camera.Object.Position;
        sky.LocalScale = new(scale);
        sky.Position = new(middle.X + left * (0.5f - Math.Clamp(spiral.world.progress, 0, 1)), middle.Y, 0);
    }
}
