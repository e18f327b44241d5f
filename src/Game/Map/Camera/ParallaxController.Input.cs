namespace Lirra.Game;

// The player's hand on the map.
public sealed partial class ParallaxController
{
    /// <summary>Pixels a frame that a glide loses in a second.</summary>
    const float Friction = 40;

    /// <summary>Pixels of the map for one step of the wheel, which the glide then spreads over some frames.</summary>
    const float WheelStep = 24;

    Vector2 _lastPosition, _inertia;
    float _touchesDelta;
    int _fingerId;
    bool _drag;

    /// <summary>Stops a move that was asked for.</summary>
    public void ResetAllCameraMovement() => _showingTarget = false;

    void ReadInput()
    {
        if (Pointer.Touches.Count > 0 || Pointer.IsTouch)
            ReadTouches();
        else
            ReadMouse();
        Glide();
    }

    void ReadTouches()
    {
        var touches = Pointer.Touches;
        if (allowZoomPinch && touches.Count == 2)
        {
            if (IsAnyOverInterface())
                return;
            var distance = Vector2.Distance(touches[0].Position, touches[1].Position);
            if (touches[0].Phase == TouchPhase.Moved && touches[1].Phase == TouchPhase.Moved)
                Zoom((distance - _touchesDelta) / (Screen.Dpi * 10));
            else
                _touchesDelta = distance;
        }
        if (touches.Count == 0)
        {
            _drag = false;
            return;
        }
        var first = touches[0];
        if (!_drag)
        {
            if (IsAnyOverInterface() || first.Phase != TouchPhase.Began)
                return;
            (_lastPosition, _fingerId, _drag) = (first.Position, first.Id, true);
            return;
        }
        if (first.Id != _fingerId)                              // another finger takes over, without a jump
            (_lastPosition, _fingerId) = (first.Position, first.Id);
        if (first.Phase == TouchPhase.Moved)
            Drag((_lastPosition - first.Position) / ReferenceZoom);
        _lastPosition = first.Position;
    }

    static bool IsAnyOverInterface()
    {
        foreach (var touch in Pointer.Touches)
            if (Pointer.IsOverInterface(touch.Id))
                return true;
        return false;
    }

    void ReadMouse()
    {
        if (Pointer.Wheel != Vector2.Zero && !_drag)
        {
            if (Pointer.IsOverInterface())
                return;
            if (allowZoomPinch)
                Zoom(Pointer.Wheel.Y / 10);
            else
                Roll(Pointer.Wheel);
            return;
        }
        if (Pointer.WentDown)
        {
            if (Pointer.IsOverInterface())
                return;
            (_lastPosition, _drag) = (Pointer.Position, true);
        }
        else if (!_drag)
            return;
        if (Pointer.IsDown)
        {
            Drag((_lastPosition - Pointer.Position) / ReferenceZoom);
            _lastPosition = Pointer.Position;
        }
        else
            _drag = false;
    }

    void Zoom(float change) => ReferenceZoom = Math.Clamp(ReferenceZoom + change, minZoom, maxZoom);

    /// <summary>A plain wheel moves the map along its longer side, one that also turns sideways moves it both ways.</summary>
    void Roll(Vector2 wheel)
    {
        _showingTarget = false;
        var room = Room(ReferenceZoom);
        var turn = wheel.X == 0 && scrollDirection != Direction.Vertical && room.X > room.Y ? new Vector2(-wheel.Y, 0) : wheel;
        _inertia += turn * WheelStep;
    }

    /// <param name="delta">pixels by which the pointer went the other way</param>
    void Drag(Vector2 delta)
    {
        _showingTarget = false;
        _inertia += 2 * delta;
        Move(delta);
    }

    void Move(Vector2 pixels)
    {
        var way = pixels / _screenSpace * _scrollSpace;
        if (scrollDirection == Direction.Vertical)
            way.X = 0;
        else if (scrollDirection == Direction.Horizontal)
            way.Y = 0;
        CameraPosition += new Vector3(way, 0);
    }

    void Glide()
    {
        if (_inertia == Vector2.Zero)
            return;
        if (_drag)
        {
            _inertia /= 2;
            return;
        }
        Move(_inertia);
        _inertia = new(Slow(_inertia.X, scrollHorizontal), Slow(_inertia.Y, scrollVertical));
    }

    /// <summary>It ends at the edge too, so that it doesn't push on there.</summary>
    static float Slow(float speed, float scroll)
    {
        if (speed > 0 && scroll >= 1 || speed < 0 && scroll <= 0)
            return 0;
        var loss = Friction * Clock.Delta;
        return speed > 0 ? MathF.Max(0, speed - loss) : MathF.Min(0, speed + loss);
    }
}
