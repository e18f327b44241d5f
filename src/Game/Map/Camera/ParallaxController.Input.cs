namespace Lirra.Game;

// The player's hand on the map.
public sealed partial class ParallaxController
{
    /// <summary>Pixels a step that a glide loses in a second.</summary>
    const float Friction = 40;

    Vector2 _lastPosition;

    /// <summary>How far the map glides in a step, in pixels at zoom 1.</summary>
    Vector2 _inertia;

    /// <summary>What the wheel has still to add to the zoom, and the pixel that stays in its place meanwhile.</summary>
    float _zoomAhead;
    Vector2 _zoomPixel;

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
        GlideZoom();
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
                Zoom((distance - _touchesDelta) / (Screen.Dpi * 10) * Clock.Steps, touches[0].Position);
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
        if (allowZoomPinch && Pointer.Wheel.Y != 0)
        {
            if (Pointer.IsOverInterface())
                return;
            _zoomAhead = Math.Clamp(ReferenceZoom + _zoomAhead + Pointer.Wheel.Y / 10, minZoom, maxZoom) - ReferenceZoom;
            _zoomPixel = Pointer.Position;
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

    /// <summary>A turn of the wheel takes a few frames, so that the eye can follow.</summary>
    void GlideZoom()
    {
        if (_zoomAhead == 0)
            return;
        var change = MathF.Abs(_zoomAhead) < 0.002f ? _zoomAhead : _zoomAhead * (1 - Momentum.Kept);
        _zoomAhead -= change;
        Zoom(change, _zoomPixel);
    }

    /// <summary>What lies under the pixel stays there, as far as the map's edges let it.</summary>
    void Zoom(float change, Vector2 pixel)
    {
        var before = ReferenceZoom;
        ReferenceZoom = Math.Clamp(before + change, minZoom, maxZoom);
        Move((pixel - new Vector2(Screen.Width, Screen.Height) / 2) * (1 / before - 1 / ReferenceZoom));
    }

    /// <param name="delta">pixels by which the pointer went the other way</param>
    void Drag(Vector2 delta)
    {
        _showingTarget = false;
        _inertia += 2 * delta * Momentum.Push;                  // twice as fast as the hand
        Move(delta);
    }

    /// <param name="pixels">at zoom 1</param>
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
            _inertia *= Momentum.Kept;
            return;
        }
        Move(_inertia * Clock.Steps);
        _inertia = new(Slow(_inertia.X, scrollHorizontal), Slow(_inertia.Y, scrollVertical));
    }

    /// <summary>It ends at the edge too, so that it doesn't push on there.</summary>
    float Slow(float speed, float scroll)
    {
        if (!infiniteLoop && (speed > 0 && scroll >= 1 || speed < 0 && scroll <= 0))
            return 0;
        var loss = Friction * Clock.Delta;
        return speed > 0 ? MathF.Max(0, speed - loss) : MathF.Min(0, speed + loss);
    }
}
