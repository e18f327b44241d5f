/*
 * Scrolls a camera over a box by dragging, with a glide afterwards. Step reads the pointer, lets
 * the glide go on and then places the camera if something scrolled. Drags and glides both go
 * through Scroll, which turns pixels into a share of the free way in scrollPercent and sets
 * _dirty; Place turns that share into a world position.
 */
namespace Lirra.Game;

/// <summary>Lets the player drag a camera across the <see cref="BoxCollider"/> beside it; it glides on when let go.</summary>
public sealed class Scroller2D : Component
{
    public enum Direction { Horizontal = 0, Vertical = 1, Both = 2 }

    /// <summary>Pixels that a glide moves a step at most, and by how many it slows down a second.</summary>
    const float FastestGlide = 100, Friction = 100;

    const float CameraDistance = 20;

    public Camera camera = null!;
    public Direction direction = Direction.Both;

    /// <summary>Times the pointer's way.</summary>
    public float scrollVelocity = 1;

    /// <summary>Place between the area's edges, 0 to 1.</summary>
    public Vector2 scrollPercent;

    /// <summary>The player may drag.</summary>
    public bool userInput = true;

    BoxCollider _boxCollider = null!;
    /// <summary>
    /// Starts true so that the first Step places the camera even without input. Changing
    /// scrollPercent from outside doesn't set it and so moves nothing by itself.
    /// </summary>
    bool _drag, _dirty = true;
    Vector2 _inertia, _lastPosition, _dimensions;

    protected override void OnCreate()
    {
        _boxCollider = Get<BoxCollider>()!;
        var box = _boxCollider.Bounds;
        // The box in pixels, measured once with the camera's view at creation; the drag distances
        // are scaled by it.
        _dimensions = camera.ToScreen(box.Max) - camera.ToScreen(box.Min);
    }

    protected override void Step()
    {
        if (userInput)
        {
            HandlePointer();
            Glide();
        }
        if (_dirty)
            Place();
        _dirty = false;
    }

    void HandlePointer()
    {
        if (Pointer.WentDown && !Pointer.IsOverInterface() && !(Pointer.Touches.Count > 0 && Pointer.IsOverInterface((int)Pointer.Touches[0].Id)))
            (_lastPosition, _drag) = (Pointer.Position, true);
        if (!_drag)
            return;
        if (Pointer.IsDown)
        {
            // Last minus current, so the camera goes against the pointer and the area follows it:
            // from 300 to 280 gives 20.
            OnDrag(_lastPosition - Pointer.Position);
            _lastPosition = Pointer.Position;
        }
        else
            _drag = false;
    }

    /// <param name="delta">pixels; the camera goes there</param>
    public void OnDrag(Vector2 delta)
    {
        Scroll(delta);
        // Builds up over the drag, and each axis is held within the glide limit on its own.
        _inertia = Vector2.Clamp(_inertia + Along(delta) * Momentum.Push, new(-FastestGlide), new(FastestGlide));
    }

    void Glide()
    {
        if (_inertia == Vector2.Zero)
            return;
        // During a drag OnDrag has already scrolled; scrolling by the inertia too would outrun the
        // pointer.
        if (_drag)
        {
            _inertia *= Momentum.Kept;
            return;
        }
        Scroll(_inertia * Clock.Steps);
        _inertia = new(Slow(_inertia.X, scrollPercent.X), Slow(_inertia.Y, scrollPercent.Y));
    }

    /// <summary>
    /// Stops at an edge, which the clamp in Scroll hits exactly as 0 or 1. Max keeps friction from
    /// turning the glide around: -30 after 0.1 seconds is -20, and -5 is 0.
    /// </summary>
    static float Slow(float speed, float at)
        => at is 0 or 1 ? 0 : MathF.CopySign(MathF.Max(0, MathF.Abs(speed) - Friction * Clock.Delta), speed);

    void Scroll(Vector2 delta)
    {
        var way = Along(new(GetDeltaScrollX(delta.X), GetDeltaScrollY(delta.Y)));
        scrollPercent = Vector2.Clamp(scrollPercent + way, Vector2.Zero, Vector2.One);
        _dirty = true;
    }

    Vector2 Along(Vector2 delta) => new(direction == Direction.Vertical ? 0 : delta.X, direction == Direction.Horizontal ? 0 : delta.Y);

    /// <summary>
    /// With an area 3000 pixels wide, a screen of 1000 and a scrollVelocity of 1, a drag of 200
    /// gives 0.1.
    /// </summary>
    public float GetDeltaScrollX(float delta) => Share(delta, _dimensions.X - Screen.Width);
    public float GetDeltaScrollY(float delta) => Share(delta, _dimensions.Y - Screen.Height);

    // An area that fits the screen has nowhere to go.
    float Share(float delta, float room) => room > 0 ? scrollVelocity * delta / room : 0;

    void Place()
    {
        var box = _boxCollider.Bounds;
        // The visible size in world units; camera.Size is half its height.
        var view = 2 * camera.Size * new Vector2(camera.Aspect, 1);
        // Half a view inside the lower edges, so the picture doesn't show what lies beyond. A box
        // from 0 to 30 with a view of 10 gives start 5 and room 20; a share of 0.5 puts the camera
        // at 15.
        var start = new Vector2(box.Min.X, box.Min.Y) + view / 2;
        var room = new Vector2(box.Size.X, box.Size.Y) - view;
        var at = start + room * scrollPercent;
        if (direction == Direction.Horizontal)
            at.Y = start.Y + view.Y / 2;
        else if (direction == Direction.Vertical)
            at.X = start.X + view.X / 2;
        camera.Object.Position = new(at, box.Min.Z - CameraDistance);
    }
}
