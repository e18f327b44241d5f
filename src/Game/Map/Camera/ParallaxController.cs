namespace Lirra.Game;

/// <summary>
/// The camera of a flat map that lies around the world's middle. It can be dragged and glides on, stays within the map's edges,
/// and lets far layers move less than near ones.
/// </summary>
public sealed partial class ParallaxController : IWorldController
{
    public enum Direction { Horizontal = 0, Vertical = 1, Both = 2 }

    public enum ScrollConstraints { None = 0, Horizontal = 1, Vertical = 2, Both = 3 }

    public enum ZoomType
    {
        Manual = 0,

        /// <summary>The whole width of the map is seen.</summary>
        FitHorizontal = 1,
        FitVertical = 2,
    }

    /// <summary>The ways in which the player moves the map.</summary>
    public Direction scrollDirection;
    public ScrollConstraints scrollConstraints = ScrollConstraints.Both;

    /// <summary>Draws the edges in, in world units.</summary>
    public float constraintPaddingLeft, constraintPaddingRight, constraintPaddingTop, constraintPaddingBottom;

    public bool allowInput = true;

    /// <summary>Two fingers and the wheel zoom.</summary>
    public bool allowZoomPinch;
    public float minZoom = 1, maxZoom = 1.5f;

    /// <summary>The layer that is as large as the map; without one the largest counts.</summary>
    public ParallaxLayer? staticLayer;

    public Camera mainCamera = null!;
    public float cameraZ = -20;
    public ZoomType zoomType;

    /// <summary>Half the height of the view, in world units.</summary>
    public float landscapeCameraSize = 6, portraitCameraSize = 6;

    /// <summary>In world units. What is far away may be drawn less wide than the map.</summary>
    public float widestView = float.PositiveInfinity;

    /// <summary>The map's right edge joins its left one. A second camera, the first child of the map's, shows what lies behind the seam.</summary>
    public bool infiniteLoop;

    Vector2 _scrollSpace, _maxSpace, _cameraHalfSize, _screenSpace, _screenSize;
    ParallaxLayer[] _layers = [];
    ParallaxBounds? _parallaxBounds;
    Camera? _loopCamera;
    float _lastScrollHorizontal, _lastScrollVertical, _lastReferenceZoom, _lastCameraSize;
    Vector3 _lastCameraPosition;
    bool _dirty = true;

    Vector3 CameraPosition
    {
        get => mainCamera.Object.Position;
        set => mainCamera.Object.Position = value;
    }

    /// <summary>How far the camera can go from edge to edge.</summary>
    Vector2 Room(float zoom) => _scrollSpace - 2 * _cameraHalfSize / zoom;

    /// <summary>0 at the left edge, 1 at the right one.</summary>
    public float scrollHorizontal
    {
        get => ToScroll(CameraPosition.X, Room(ReferenceZoom).X);
        set => CameraPosition = CameraPosition with { X = (value - 0.5f) * Room(ReferenceZoom).X };
    }

    /// <summary>0 at the bottom, 1 at the top.</summary>
    public float scrollVertical
    {
        get => ToScroll(CameraPosition.Y, Room(ReferenceZoom).Y);
        set => CameraPosition = CameraPosition with { Y = (value - 0.5f) * Room(ReferenceZoom).Y };
    }

    static float ToScroll(float position, float room) => room == 0 ? 0.5f : position / room + 0.5f;

    protected override void OnCreate()
    {
        _parallaxBounds = Get<ParallaxBounds>();
        if (infiniteLoop)
            FindLoopCamera();
        _screenSize = new(Screen.Width, Screen.Height);
        RefreshLayers();
        CameraSetup();
        UpdateParallax();
    }

    protected override void OnDisable()
    {
        (_drag, _showingTarget, _zoomAhead) = (false, false, 0);    // their routines and fingers are gone with the map
        _trackingState = TrakingState.Idle;
    }

    void FindLoopCamera()
    {
        _loopCamera = mainCamera.Object.Children.FirstOrDefault()?.Get<Camera>();
        if (_loopCamera == null)
            Log.Error("You need a helper camera for loop mode! Simply add it as child of map camera.");
        _loopCamera?.Object.IsActive = false;
    }

    public void RefreshLayers()
    {
        _scrollSpace = _maxSpace = Vector2.Zero;
        _layers = [.. Object.GetAllBelow<ParallaxLayer>()];
        var map = staticLayer.Exists() && staticLayer.Object.IsActive ? staticLayer : null;
        foreach (var layer in _layers)
        {
            var size = Flat(layer.GetBounds().Size);
            if (map == null)
                _scrollSpace = Vector2.Max(_scrollSpace, size);
            else if (layer == map)
                _scrollSpace = size;
            _maxSpace = Vector2.Max(_maxSpace, size);
        }
    }

    static Vector2 Flat(Vector3 vector) => new(vector.X, vector.Y);

    public override float FindCameraSize()
    {
        var size = Screen.IsLandscape ? landscapeCameraSize : portraitCameraSize;
        return zoomType switch
        {
            ZoomType.FitHorizontal => MathF.Min(size, _maxSpace.X / Screen.Aspect * 0.5f),
            ZoomType.FitVertical => MathF.Min(size, _maxSpace.Y * Screen.Aspect * 0.5f),
            _ when _scrollSpace.X > 0 => MathF.Min(size, MathF.Min(_scrollSpace.X, widestView) / Screen.Aspect * 0.5f),     // a very wide window shows nothing beside the map
            _ => size,
        };
    }

    public void CameraSetup()
    {
        var size = FindCameraSize();
        mainCamera.Size = size;
        if (!mainCamera.Orthographic)                           // sees the map's whole height
        {
            size = _scrollSpace.Y / 2;
            mainCamera.FieldOfView = float.RadiansToDegrees(2 * MathF.Atan(size / MathF.Abs(cameraZ)));
            _loopCamera?.FieldOfView = mainCamera.FieldOfView;
        }
        _cameraHalfSize = new(size * Screen.Aspect, size);
        _screenSpace = _scrollSpace * Screen.Height / (2 * size);
    }

    public void SetDirty() => _dirty = true;

    protected override void LateStep()
    {
        var screen = new Vector2(Screen.Width, Screen.Height);
        if (screen != _screenSize || mainCamera.Size != _lastCameraSize)
        {
            _screenSize = screen;
            CameraSetup();
            _dirty = true;
        }
        else if (scrollHorizontal != _lastScrollHorizontal || scrollVertical != _lastScrollVertical || ReferenceZoom != _lastReferenceZoom)
            _dirty = true;
        if (IsInputEnabled && allowInput)
            ReadInput();
        if (IsBoundsChecking)
            CameraPosition = ConstraintPosition(CameraPosition);
        if (_dirty || CameraPosition != _lastCameraPosition)
            UpdateParallax();
    }

    /// <summary>Puts all layers where they belong for the camera's place and zoom.</summary>
    public void UpdateParallax()
    {
        if (_loopCamera != null)
            JoinEnds(_loopCamera);
        var (camera, zoom) = (CameraPosition, ReferenceZoom);
        var span = Room(1);
        foreach (var layer in _layers)
        {
            if (!layer.Exists())
                continue;
            var free = Flat(layer.GetBounds().Size) - 2 * _cameraHalfSize;
            var share = new Vector2(ShareOf(free.X, span.X), ShareOf(free.Y, span.Y));
            var depth = scrollDirection == Direction.Vertical ? share.Y : share.X;
            var scale = ((zoom - 1) * depth + 1) / zoom;
            layer.Object.LocalScale = new(scale);
            layer.Object.LocalPosition = new(camera.X * (1 - scale * share.X), camera.Y * (1 - scale * share.Y), 0);
        }
        CameraPosition = camera with { Z = cameraZ };
        mainCamera.Size = _lastCameraSize = FindCameraSize() / zoom;
        _loopCamera?.Size = mainCamera.Size;
        (_lastScrollHorizontal, _lastScrollVertical, _lastReferenceZoom) = (scrollHorizontal, scrollVertical, zoom);
        _lastCameraPosition = CameraPosition;
        _dirty = false;
    }

    /// <summary>A map that fills the view stands still, and so does all that belongs to it.</summary>
    static float ShareOf(float free, float span) => MathF.Abs(span) < 0.1f ? 1 : MathF.Max(0, free / span);

    /// <summary>Beyond an end of a looped map the other camera shows the opposite end. Where that ends too, both have gone round.</summary>
    void JoinEnds(Camera other)
    {
        var view = 2 * _cameraHalfSize.X / _scrollSpace.X;
        if (scrollHorizontal < -view - 1)
            CameraPosition += new Vector3(_scrollSpace.X, 0, 0);
        else if (scrollHorizontal > view + 2)
            CameraPosition -= new Vector3(_scrollSpace.X, 0, 0);
        other.Object.IsActive = scrollHorizontal is < 0 or > 1;
        other.Object.LocalPosition = new(scrollHorizontal < 0 ? _scrollSpace.X : -_scrollSpace.X, 0, 0);
    }

    public override void Look(Vector2 place)
    {
        CameraPosition = new(place, CameraPosition.Z);
        SetDirty();
    }

    /// <summary>Where both edges can't be kept, the right and the bottom one win.</summary>
    public override Vector3 ConstraintPosition(Vector3 position)
    {
        var half = _cameraHalfSize / ReferenceZoom;
        if (_parallaxBounds != null)
            return scrollConstraints == ScrollConstraints.None ? position : KeepWithin(_parallaxBounds, position, half);
        var edge = _scrollSpace / 2;
        if (scrollConstraints is ScrollConstraints.Horizontal or ScrollConstraints.Both)
        {
            if (Keeps(BoundsConstraints.Left))
                position.X = MathF.Max(position.X, constraintPaddingLeft - edge.X + half.X);
            if (Keeps(BoundsConstraints.Right))
                position.X = MathF.Min(position.X, edge.X - constraintPaddingRight - half.X);
        }
        if (scrollConstraints is ScrollConstraints.Vertical or ScrollConstraints.Both)
        {
            if (Keeps(BoundsConstraints.Top))
                position.Y = MathF.Min(position.Y, edge.Y - constraintPaddingTop - half.Y);
            if (Keeps(BoundsConstraints.Bottom))
                position.Y = MathF.Max(position.Y, constraintPaddingBottom - edge.Y + half.Y);
        }
        return position;
    }

    /// <summary>First the view's lower left corner is brought in, then its upper right one.</summary>
    Vector3 KeepWithin(ParallaxBounds bounds, Vector3 position, Vector2 half)
    {
        Correct(-half, BoundsConstraints.Left, BoundsConstraints.Bottom);
        Correct(half, BoundsConstraints.Right, BoundsConstraints.Top);
        return position;

        void Correct(Vector2 toCorner, BoundsConstraints side, BoundsConstraints level)
        {
            var corner = Flat(position) + toCorner;
            if (bounds.IsPointInBounds(corner))
                return;
            var moved = bounds.GetClosetPointInBounds(corner) - toCorner;
            position = new(Keeps(side) ? moved.X : position.X, Keeps(level) ? moved.Y : position.Y, position.Z);
        }
    }

    bool Keeps(BoundsConstraints edge) => (boundsConstraints & edge) != 0;
}
