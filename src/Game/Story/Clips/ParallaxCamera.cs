namespace Lirra.Game;

public enum ParallaxCameraTargetType
{
    /// <summary>Looks at a place.</summary>
    Crop = 0,
    Object = 1,

    /// <summary>Looks at the heroine of the map.</summary>
    PlayerOrigin = 2,
}

public enum ParallaxFollowAxis { Horizontal = 0, Vertical = 1, Both = 2 }

public enum ParallaxZoomValueType
{
    /// <summary>Beside the zoom at which <see cref="ParallaxCamera.extents"/> fill the screen.</summary>
    Offset = 0,
    Absolute = 1,

    /// <summary>That of the clip before.</summary>
    Current = 2,
}

public enum PostPlaybackState { Hold = 0, Restore = 1 }

/// <summary>Leads the map's camera. After its end it stays as it is until the next of these clips.</summary>
public sealed class ParallaxCamera : TimelineClip
{
    public ParallaxCameraTargetType targetType;

    /// <summary>Places and sizes are those of the scene's space.</summary>
    public Vector2 center, objectOffset;

    /// <summary>Half the width and height that every screen shows whole.</summary>
    public Vector2 extents;

    /// <summary>Where the camera comes from, and what it showed there.</summary>
    public Vector2? startPosition, startExtents;

    /// <summary>It comes from wherever the camera is.</summary>
    public bool isCurrentPosition;

    public ParallaxFollowAxis followAxis = ParallaxFollowAxis.Both;
    public ParallaxZoomValueType startZoomType, finalZoomType;
    public float startZoomValue, finalZoomValue;

    /// <summary>It zooms from the start's values; so it does where <see cref="startExtents"/> are written.</summary>
    public bool isZoomingAnimation;

    public IWorldController.BoundsConstraints boundsConstraints = IWorldController.BoundsConstraints.All;

    /// <summary>Without it slow at both ends.</summary>
    public Curve? easing;

    /// <summary>Seconds in which the picture comes out of a colour and goes into one.</summary>
    public float fadeInTime, fadeOutTime;

    public Color fadeInColor = Color.Black, fadeOutColor = Color.Black;
    public PostPlaybackState postPlaybackState;

    /// <summary>Share of the way to what it follows that the camera makes in a thirtieth of a second.</summary>
    public float lowPassFilter = 0.5f;

    IWorldController? world;
    Camera? camera;
    Image? _fadeImage;
    (float Zoom, Vector2 Place) before;
    (ParallaxController.ScrollConstraints Constraints, float Top) flatBefore;
    Vector2 cameFrom;
    float currentZoom;
    bool isFollowing;

    protected override bool IsAboutNobody => targetType != ParallaxCameraTargetType.Object;
    protected override bool Holds => true;

    protected override void Open()
    {
        world = Location.main?.Get<IWorldController>();
        camera = world == null ? null : Location.main!.mainCamera;
        if (world == null)
            return;
        before = (world.ReferenceZoom, Flat(camera!.Object.Position));
        if (world is ParallaxController flat)
            flatBefore = (flat.scrollConstraints, flat.constraintPaddingTop);
    }

    protected override void Begin()
    {
        isFollowing = false;
        if (camera == null)
            return;
        (cameFrom, currentZoom) = (Flat(camera.Object.Position), world!.ReferenceZoom);
    }

    protected override void Step()
    {
        if (world is not { IsGone: false } || camera == null)
            return;
        Fade();
        world.boundsConstraints = boundsConstraints;
        // Scenes look up to the picture's edge, into the sky that the map's bars would cover.
        if (world is ParallaxController flat)
            flat.constraintPaddingTop = targetType == ParallaxCameraTargetType.PlayerOrigin ? flatBefore.Top : 0;
        var t = easing?.Evaluate(Share) ?? Share * Share * (3 - 2 * Share);
        var final = MathF.Max(1, Zoom(finalZoomType, finalZoomValue, extents));
        var start = startExtents != null || isZoomingAnimation ? MathF.Max(1, Zoom(startZoomType, startZoomValue, startExtents ?? extents)) : final;
        // Both ends are kept within the map as it is seen at the end; a start with a size of its own as it is seen there.
        world.ReferenceZoom = final;
        var place = Flat(world.ConstraintPosition(new(Goal(), 0)));
        if (startExtents != null)
            world.ReferenceZoom = start;
        var from = isCurrentPosition ? cameFrom : startPosition is { } written ? Flat(world.ConstraintPosition(new(Flat(Director.ToWorld(written)), 0))) : place;
        world.ReferenceZoom = start + (final - start) * t;
        world.Look(from + (place - from) * t);
    }

    static Vector2 Flat(Vector3 place) => new(place.X, place.Y);

    float Zoom(ParallaxZoomValueType type, float value, Vector2 area) => type switch
    {
        ParallaxZoomValueType.Absolute => value,
        ParallaxZoomValueType.Current => currentZoom,
        _ => Fit(area) + value,
    };

    /// <summary>The zoom at which an area just fills the screen.</summary>
    float Fit(Vector2 area)
    {
        var size = Flat(Director.ToWorld(area) - Director.ToWorld(default));
        var half = MathF.Max(MathF.Abs(size.X) / camera!.Aspect, MathF.Abs(size.Y));
        return half > 0 ? world!.FindCameraSize() / half : world!.ReferenceZoom;
    }

    Vector2 Goal()
    {
        if (targetType == ParallaxCameraTargetType.Crop)
            return Flat(Director.ToWorld(center));
        if (targetType == ParallaxCameraTargetType.PlayerOrigin)
            return Flat((PlayerController.main?.playerCollider.Bounds.Center ?? default) + PlayerController.Above(world!, world!.ReferenceZoom));
        var now = Flat(camera!.Object.Position);
        var place = Flat((Target?.Position ?? default) + Director.ToWorld(objectOffset) - Director.ToWorld(default));
        if (followAxis == ParallaxFollowAxis.Horizontal)
            place.Y = now.Y;
        else if (followAxis == ParallaxFollowAxis.Vertical)
            place.X = now.X;
        if (isFollowing)
            return now + (place - now) * (1 - MathF.Pow(1 - lowPassFilter, Clock.Steps));
        isFollowing = true;
        return place;
    }

    void Fade()
    {
        if (fadeInTime <= 0 && fadeOutTime <= 0)
            return;
        if (_fadeImage == null)
        {
            _fadeImage = UIAssistant.main.GetPanel(PageType.Fade)?.Get<Image>();
            _fadeImage?.Object.IsActive = true;
        }
        var (into, outOf) = (fadeInTime > 0 ? MathF.Min(1, Time / fadeInTime) : 1, fadeOutTime > 0 ? MathF.Min(1, (Time - Length + fadeOutTime) / fadeOutTime) : -1);
        _fadeImage?.Color = outOf >= 0 ? fadeOutColor.WithAlpha(fadeOutColor.A * outOf) : fadeInColor.WithAlpha(fadeInColor.A * (1 - into));
    }

    protected override void End(bool cut)
    {
        _fadeImage.OrNone()?.Object.IsActive = false;
        _fadeImage = null;
    }

    protected override void Close()
    {
        if (world is not { IsGone: false } || camera == null)
            return;
        if (world is ParallaxController flat)
            (flat.scrollConstraints, flat.constraintPaddingTop) = flatBefore;
        world.boundsConstraints = IWorldController.BoundsConstraints.All;
        if (postPlaybackState != PostPlaybackState.Restore)
            return;
        world.ReferenceZoom = before.Zoom;
        world.Look(before.Place);
    }
}
