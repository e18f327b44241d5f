/*
 * Moves a target straight or in hops as the progress goes from 0 to 1. StartWithTarget records
 * where the target stands, and LerpAction works out each position from that start. MoveBy and the
 * jumps first shift the start by whatever else has moved the target since their last step, whereas
 * MoveTo overwrites such changes. A step whose target is gone does nothing.
 */
namespace Lirra.Game.CC;

/// <param name="localPosition">in the parent's space instead of the world's</param>
public sealed class MoveTo(float duration, Vector3 endPosition, bool localPosition) : ActionInterval(duration)
{
    Vector3 startPosition;

    public override void StartWithTarget(GameObject inTarget)
    {
        base.StartWithTarget(inTarget);
        startPosition = localPosition ? inTarget.LocalPosition : inTarget.Position;
    }

    public override void LerpAction(float t)
    {
        if (GetTarget().OrNone() is not { } target)
            return;
        // The progress isn't clamped, so an ease can overshoot: from 0 to 10, a progress of 1.1
        // gives 11.
        var position = startPosition + (endPosition - startPosition) * t;
        if (localPosition)
            target.LocalPosition = position;
        else
            target.Position = position;
    }

    public override Action Reverse() => throw new NotImplementedException("A move to a place can't be played backwards");
    public override Action Clone() => new MoveTo(duration, endPosition, localPosition);
}

/// <summary>Adds its way to whatever else moves the target meanwhile.</summary>
public sealed class MoveBy(float duration, Vector3 delta) : ActionInterval(duration)
{
    readonly Vector3 _positionDelta = delta;
    Vector3 startPosition, _previousPosition;

    public override void StartWithTarget(GameObject inTarget)
    {
        base.StartWithTarget(inTarget);
        startPosition = _previousPosition = inTarget.Position;
    }

    public override void LerpAction(float t)
    {
        if (GetTarget().OrNone() is not { } target)
            return;
        // Takes in movement from elsewhere. With a delta of 10 from 0, the target stands at 5 at
        // half time; pushed to 7, it shifts the start to 2 and so ends at 12.
        startPosition += target.Position - _previousPosition;
        target.Position = _previousPosition = startPosition + _positionDelta * t;
    }

    public override Action Reverse() => new MoveBy(duration, -_positionDelta);
    public override Action Clone() => new MoveBy(duration, _positionDelta);
}

/// <summary>Goes a way in hops; depth is left alone.</summary>
/// <param name="height">of a hop above the straight way</param>
public class JumpBy(float aduration, Vector3 position, float height, int jumps) : ActionInterval(aduration)
{
    protected Vector3 _startPosition, _delta = position;
    protected readonly float _height = height;
    protected readonly int _jumps = jumps;
    Vector3 _previousPos;

    public override void StartWithTarget(GameObject inTarget)
    {
        base.StartWithTarget(inTarget);
        _startPosition = _previousPos = inTarget.Position;
    }

    public override void LerpAction(float t)
    {
        if (GetTarget().OrNone() is not { } target)
            return;
        // The part of the present hop that is done. With 2 jumps, 0.25 gives 0.5, the top of the
        // first hop, and 0.5 gives 0, back on the straight way.
        var frac = t * _jumps % 1;
        // 4 · frac · (1 − frac) is 0 at both ends of a hop and 1 in its middle, so the peak is
        // exactly _height.
        var y = _height * 4 * frac * (1 - frac) + _delta.Y * t;
        var x = _delta.X * t;
        _startPosition += target.Position - _previousPos;
        target.Position = _previousPos = _startPosition + new Vector3(x, y, 0);
    }

    public override Action Reverse() => new JumpBy(duration, -_delta, _height, _jumps);
    public override Action Clone() => new JumpBy(duration, _delta, _height, _jumps);
}

public sealed class JumpTo(float aduration, Vector3 position, float height, int jumps) : JumpBy(aduration, position, height, jumps)
{
    readonly Vector3 _endPosition = position;

    public override void StartWithTarget(GameObject inTarget)
    {
        base.StartWithTarget(inTarget);
        // The base constructor took the end place as _delta; here it becomes the way there. This
        // must follow the base call, which sets _startPosition, and a restart works it out anew.
        _delta = _endPosition - _startPosition;
    }

    /// <summary>
    /// Passes _endPosition, as _delta holds a way and no longer a place once the jump has started.
    /// </summary>
    public override Action Clone() => new JumpTo(duration, _endPosition, _height, _jumps);
}
