/*
 * Changes `progress`, the one number from which the camera and slices are placed, in three ways:
 * the pointer, a timed turn, and tracking of a player. ReadInput runs at the start of each
 * LateStep, before the camera is placed. The `_drag` flag gives the hand precedence: while it is
 * set, a running turn ends and requests to track are ignored.
 */
namespace Lirra.Game;

// The player's hand on the world, and turns that others ask for.
public sealed partial class RoundWorldController
{
    /// <summary>Beyond an end a push counts in full up to this much; then ever less.</summary>
    const float Slack = 0.001f;

    Vector2 _lastPosition;

    /// <summary>Progress that a glide makes in a step.</summary>
    float _inertia;

    bool _drag, _showingTarget;

    /// <summary>
    /// Kept so that a new turn can stop the one before; otherwise both would write `progress`.
    /// </summary>
    Routine? _turning;

    void ReadInput()
    {
        if (!IsInputEnabled)
        {
            // A finger still held when input returns needs a new press to drag again; `_inertia`
            // is kept meanwhile.
            _drag = false;
            return;
        }
        ReadPointer();
        if (_drag)
        {
            // Fades while held, so a finger that rests before lifting leaves little glide.
            _inertia *= Momentum.Kept;
            return;
        }
        // Friction works on the size and the sign is put back, so a glide stops at 0 and can't
        // reverse: -0.005 less 0.002 gives -0.003.
        _inertia = MathF.CopySign(MathF.Max(0, MathF.Abs(_inertia) - friction * Clock.Delta), _inertia);
        var step = _inertia * Clock.Steps;
        if (progress is > 1 or < 0)
            (_inertia, step) = (0, step * elastic);
        progress += step;
        // Inside the ends this changes nothing. At 1.05 and a step of 0.02 s a fifth of the
        // overshoot goes, leaving 1.04.
        var end = Math.Clamp(progress, 0, 1);
        progress += (end - progress) * MathF.Min(1, Clock.Delta * 10);
    }

    void ReadPointer()
    {
        if (Pointer.WentDown)
        {
            if (Pointer.IsOverInterface(Pointer.IsTouch ? 0 : Pointer.Mouse))
                return;
            (_lastPosition, _drag) = (Pointer.Position, true);
        }
        if (_drag && Pointer.IsDown)
        {
            Drag(_lastPosition.X - Pointer.Position.X);
            _lastPosition = Pointer.Position;
        }
        else
            _drag = false;
    }

    /// <param name="pixels">by which the pointer went to the left</param>
    void Drag(float pixels)
    {
        // 160 pixels at 320 dpi are half an inch, so 0.5 times the multiplier.
        var push = pixels / Screen.Dpi * scrollMultiplier;
        // Negative inside the ends. At 1.004 or -0.004 it is 0.004, so a quarter of the push is
        // left, times `elastic`.
        var beyond = MathF.Max(progress - 1, -progress);
        if (beyond > 0)
            push *= MathF.Min(1, Slack / beyond) * elastic;
        progress += push;
        _inertia += push * Momentum.Push;
    }

    // Turns

    public override void ShowTarget(Collider collider, float duration, Vector3 offset) => ShowTarget(collider.Object, duration, offset);

    public override void ShowTarget(GameObject target, float duration, Vector3 offset)
    {
        // A target with neither a player nor an element is ignored, and a running turn goes on.
        if (AngleOf(target) is not { } angle)
            return;
        _turning?.Stop();
        _turning = StartRoutine(TurnRoutine(ToProgress(angle), duration));
    }

    static float? AngleOf(GameObject target) => target.Get<HatPlayer>()?.GetAngleRad() ?? target.Get<HatElement>()?.GetAngleRad();

    /// <summary>What is shown stands opposite the world's own angle.</summary>
    float ToProgress(float angle) => Math.Clamp((angle - MathF.PI) / Span, 0, 1);

    IEnumerator TurnRoutine(float end, float duration)
    {
        _inertia = 0;
        _showingTarget = true;
        var start = progress;
        // A duration of 0 starts at 1 and skips the loop; a drag leaves the world where it has got
        // to.
        for (var t = duration > 0 ? 0f : 1; t < 1 && !_drag;)
        {
            t = MathF.Min(1, t + Clock.Delta / duration);
            progress = start + (end - start) * EasingFunctions.easeOutCubic(t);
            yield return null;
        }
        if (duration <= 0)
            progress = end;
        _showingTarget = false;
    }

    /// <summary>
    /// Only ever switches tracking on; a refused request doesn't clear a `CanTrack` already set.
    /// </summary>
    public override void RequestTracking() => CanTrack |= !_drag && !_showingTarget;

    public override void TrackCollider(Collider collider, float speed, Vector3 offset)
    {
        // Covers a share of the way left, capped at 1 so that a long step can't overshoot.
        if (CanTrack && collider.Get<HatPlayer>() is { } player)
            progress += (ToProgress(player.GetAngleRad()) - progress) * MathF.Min(1, Clock.Delta * speed);
    }

    public override void BeginTrackCollider(Collider collider, Vector3 povCenter, float objZoom) { }
    public override void EndTrackCollider(bool restoreState) { }

    /// <summary>It never leaves its place.</summary>
    public override Vector3 GetCameraPosition(Vector3 position, float zoom) => Vector3.Zero;
}
