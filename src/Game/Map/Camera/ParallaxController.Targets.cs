namespace Lirra.Game;

// Moves of the camera that others ask for.
public sealed partial class ParallaxController
{
    bool _showingTarget;
    Routine? _showTargetRoutine;

    public override void ShowTarget(Collider collider, float duration, Vector3 offset) => ShowPlace(collider.Bounds.Center + offset, duration);

    public override void ShowTarget(GameObject target, float duration, Vector3 offset) => ShowPlace(target.Position + offset, duration);

    void ShowPlace(Vector3 place, float duration)
    {
        _inertia = Vector2.Zero;
        if (_showingTarget)
            _showTargetRoutine?.Stop();
        _showTargetRoutine = StartRoutine(ShowTargetRoutine(place, duration));
    }

    IEnumerator ShowTargetRoutine(Vector3 place, float duration)
    {
        _showingTarget = true;
        var zoom = ReferenceZoom;
        var (start, end) = (CameraPosition, GetCameraPosition(place, zoom));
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
        var share = MathF.Min(1, Clock.Delta * speed);
        scrollHorizontal += (goal.X - scrollHorizontal) * share;
        scrollVertical += (goal.Y - scrollVertical) * share;
    }

    Vector2 GetScrollForPosition(Vector3 position, float zoom)
    {
        var room = Room(zoom);
        return new(ToScroll(position.X, room.X), ToScroll(position.Y, room.Y));
    }

    public override Vector3 GetCameraPosition(Vector3 position, float zoom)
    {
        var current = ReferenceZoom;
        ReferenceZoom = zoom;
        var room = Room(zoom);
        var result = ConstraintPosition(new(room.X == 0 ? 0 : position.X, room.Y == 0 ? 0 : position.Y, cameraZ));
        ReferenceZoom = current;
        return result;
    }
}
