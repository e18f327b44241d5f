/*
 * Moves the camera on request: a single glide to a place (ShowPlace), a pull towards a collider on
 * each call (TrackCollider), and a close-up that approaches, follows and may return
 * (TrackRoutine). The glide and the close-up are routines steered through _showingTarget and
 * _trackingState, which other methods change while they run. Tracking and close-ups work in scroll
 * shares, whose meaning depends on the zoom, so zoom and scroll belong together. The layers are
 * not placed here: LateStep notices the new position or zoom and does that.
 */
namespace Lirra.Game;

// Moves of the camera that others ask for.
public sealed partial class ParallaxController
{
    enum TrakingState { Idle = 0, Tracking = 1, Returning = 2 }

    /// <summary>Seconds of a close-up's way to its object, and back.</summary>
    const float CloseUpTime = 2;

    TrakingState _trackingState;
    bool _showingTarget;
    Routine? _showTargetRoutine;

    public override void ShowTarget(Collider collider, float duration, Vector3 offset) => ShowPlace(collider.Bounds.Center + offset, duration);

    public override void ShowTarget(GameObject target, float duration, Vector3 offset) => ShowPlace(target.Position + offset, duration);

    void ShowPlace(Vector3 place, float duration)
    {
        _inertia = Vector2.Zero;
        _zoomAhead = 0;
        _showTargetRoutine?.Stop();                             // also one that a drag has ended in this frame
        _showTargetRoutine = StartRoutine(ShowTargetRoutine(place, duration));
    }

    IEnumerator ShowTargetRoutine(Vector3 place, float duration)
    {
        _showingTarget = true;
        var zoom = ReferenceZoom;
        var (start, end) = (CameraPosition, GetCameraPosition(place, zoom));
        // A duration of zero or less starts at 1, which skips the loop and its division; the
        // camera is then set to the end at once.
        for (var t = duration > 0 ? 0f : 1; t < 1 && _showingTarget;)
        {
            t = MathF.Min(1, t + Clock.Delta / duration);
            CameraPosition = Vector3.Lerp(start, end, EasingFunctions.easeOutCubic(t));
            ReferenceZoom = zoom;
            yield return null;
        }
        if (duration <= 0)
            CameraPosition = end;
        _showingTarget = false;
    }

    public override void RequestTracking() => CanTrack |= !_drag && !_showingTarget;

    public override void TrackCollider(Collider collider, float speed, Vector3 offset)
    {
        if (!CanTrack)
            return;
        var goal = GetScrollForPosition(collider.Bounds.Center + offset, ReferenceZoom);
        // Capped at the whole remaining way, so a long frame can't overshoot: at speed 5, a frame
        // of 0.02 s closes a tenth of the gap and one of 0.3 s all of it.
        var share = MathF.Min(1, Clock.Delta * speed);
        scrollHorizontal += (goal.X - scrollHorizontal) * share;
        scrollVertical += (goal.Y - scrollVertical) * share;
    }

    public override void BeginTrackCollider(Collider collider, Vector3 povCenter, float objZoom)
        => StartRoutine(TrackRoutine(collider, povCenter, objZoom));

    /// <summary>
    /// Only sets the state for TrackRoutine to read. The approach doesn't look at it, so an end
    /// asked for on the way in takes effect when the approach is over.
    /// </summary>
    public override void EndTrackCollider(bool restoreState) => _trackingState = restoreState ? TrakingState.Returning : TrakingState.Idle;

    /// <summary>A close-up: comes near in two seconds, stays with the collider, and may go back to where it came from.</summary>
    IEnumerator TrackRoutine(Collider collider, Vector3 povCenter, float objZoom)
    {
        _trackingState = TrakingState.Tracking;
        var start = (Zoom: ReferenceZoom, Scroll: new Vector2(scrollHorizontal, scrollVertical));
        var (goal, screen) = (Goal(start.Zoom), _screenSize);
        for (var t = 0f; t < 1;)
        {
            if (screen != _screenSize)
                (goal, screen) = (Goal(start.Zoom), _screenSize);
            t = MathF.Min(1, t + Clock.Delta / CloseUpTime);
            Show(start, goal, EasingFunctions.easeInOutCubic(t));
            yield return null;
        }
        while (_trackingState == TrakingState.Tracking && collider.Exists())
        {
            var isResized = screen != _screenSize;
            // The collider may move, so its scroll is found anew each frame. The zoom also depends
            // on the view's size and is found again after a resize, when the camera jumps to the
            // goal instead of easing.
            goal = isResized ? Goal(start.Zoom) : goal with { Scroll = ScrollAt(goal.Zoom) };
            screen = _screenSize;
            Show((ReferenceZoom, new(scrollHorizontal, scrollVertical)), goal, isResized ? 1 : MathF.Min(1, 2 * Clock.Delta));
            yield return null;
        }
        for (var t = 0f; t < 1 && _trackingState == TrakingState.Returning;)
        {
            t = MathF.Min(1, t + Clock.Delta / CloseUpTime);
            Show(goal, start, EasingFunctions.easeInOutCubic(t));
            yield return null;
        }

        (float Zoom, Vector2 Scroll) Goal(float without)
        {
            var zoom = objZoom > 0 ? GetReferenceZoomForCollider(collider, objZoom) : without;
            return (zoom, ScrollAt(zoom));
        }

        Vector2 ScrollAt(float zoom) => GetScrollForPosition(collider.Bounds.Center + povCenter * zoom, zoom);
    }

    void Show((float Zoom, Vector2 Scroll) from, (float Zoom, Vector2 Scroll) to, float share)
    {
        // Zoom goes first: the scroll setters turn a share into a position through
        // Room(ReferenceZoom), and the old zoom would give another place.
        ReferenceZoom = from.Zoom + (to.Zoom - from.Zoom) * share;
        (scrollHorizontal, scrollVertical) = (from.Scroll.X + (to.Scroll.X - from.Scroll.X) * share, from.Scroll.Y + (to.Scroll.Y - from.Scroll.Y) * share);
    }

    /// <summary>The zoom at which a collider is as high as that share of the view.</summary>
    public float GetReferenceZoomForCollider(Collider collider, float objZoom)
        => 2 * _cameraHalfSize.Y / collider.Bounds.Size.Y * objZoom;

    /// <summary>
    /// With a map 30 wide and a view of 10, zoom 1 leaves a room of 20, so x = 5 gives 0.75; at
    /// zoom 2 the room is 25 and the same x gives 0.7.
    /// </summary>
    Vector2 GetScrollForPosition(Vector3 position, float zoom)
    {
        var room = Room(zoom);
        return new(ToScroll(position.X, room.X), ToScroll(position.Y, room.Y));
    }

    public override Vector3 GetCameraPosition(Vector3 position, float zoom)
    {
        var current = ReferenceZoom;
        // ConstraintPosition takes the view's size from ReferenceZoom, so the asked zoom is set
        // just for that call and must be put back before returning.
        ReferenceZoom = zoom;
        var room = Room(zoom);
        var result = ConstraintPosition(new(room.X == 0 ? 0 : position.X, room.Y == 0 ? 0 : position.Y, cameraZ));
        ReferenceZoom = current;
        return result;
    }
}
