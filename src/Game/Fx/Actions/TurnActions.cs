/*
 * Scales or turns a target over time. StartWithTarget records the state the target has at that
 * moment, and LerpAction blends from there to the end value, so it relies on the start having run.
 * The single-axis scales only rework the end value before the common start. Both rotations share
 * RotateTo.Between, but RotateBy works out its end from the start rotation and clamps the
 * progress.
 */
namespace Lirra.Game.CC;

public class ScaleTo(float duration, Vector3 scaleTo) : ActionInterval(duration)
{
    /// <summary>
    /// Not readonly, because the single-axis variants fill in the other axes at the start.
    /// </summary>
    protected Vector3 _startScale, _endScale = scaleTo;

    public ScaleTo(float duration, float scaleTo) : this(duration, new Vector3(scaleTo)) { }

    public override void StartWithTarget(GameObject inTarget)
    {
        base.StartWithTarget(inTarget);
        _startScale = inTarget.LocalScale;
    }

    /// <summary>
    /// t isn't clamped, so an overshooting easing passes the end scale for a while.
    /// </summary>
    public override void LerpAction(float t) => GetTarget()!.LocalScale = _startScale + (_endScale - _startScale) * t;

    public override Action Reverse() => throw new NotImplementedException("A scale to a size can't be played backwards");
    public override Action Clone() => throw new NotImplementedException("A scale to a size can't be copied");
}

/// <summary>Leaves height and depth as they are.</summary>
public sealed class ScaleToX(float duration, float x) : ScaleTo(duration, x)
{
    public override void StartWithTarget(GameObject inTarget)
    {
        // Needs the scale from before the action moves anything. With x = 2 and a scale of (1, 3,
        // 1) the end is (2, 3, 1); Y and Z then start and end equal. They are still written on
        // each update, which overrides changes made to them meanwhile.
        _endScale = inTarget.LocalScale with { X = _endScale.X };
        base.StartWithTarget(inTarget);
    }
}

/// <summary>
/// The parameter x is the height here; width and depth keep their values from the start.
/// </summary>
public sealed class ScaleToY(float duration, float x) : ScaleTo(duration, x)
{
    public override void StartWithTarget(GameObject inTarget)
    {
        _endScale = inTarget.LocalScale with { Y = _endScale.Y };
        base.StartWithTarget(inTarget);
    }
}

/// <summary>
/// The parameter x is the depth here; width and height keep their values from the start.
/// </summary>
public sealed class ScaleToZ(float duration, float x) : ScaleTo(duration, x)
{
    public override void StartWithTarget(GameObject inTarget)
    {
        _endScale = inTarget.LocalScale with { Z = _endScale.Z };
        base.StartWithTarget(inTarget);
    }
}

/// <summary>To a rotation in the world; passes it where an easing overshoots.</summary>
public sealed class RotateTo(float duration, Quaternion rotation) : ActionInterval(duration)
{
    readonly Quaternion _dstAngle = rotation;
    Quaternion _startRotation;

    /// <param name="dstAngle3D">degrees</param>
    public RotateTo(float duration, Vector3 dstAngle3D) : this(duration, Angles.ToRotation(dstAngle3D)) { }

    public override void StartWithTarget(GameObject inTarget)
    {
        base.StartWithTarget(inTarget);
        _startRotation = inTarget.Rotation;
    }

    public override void LerpAction(float t) => GetTarget()!.Rotation = Between(_startRotation, _dstAngle, t);

    /// <summary>The straight way between two rotations, also beyond them.</summary>
    internal static Quaternion Between(Quaternion from, Quaternion to, float t)
    {
        // q and -q are the same rotation, but blending towards the one with a negative dot product
        // would go the long way round.
        if (Quaternion.Dot(from, to) < 0)
            to = -to;
        // A blend of two unit quaternions is shorter than 1 between them, about 0.92 halfway
        // through a quarter turn, so it has to be normalized to remain a rotation.
        return Quaternion.Normalize(from * (1 - t) + to * t);
    }

    public override Action Reverse() => throw new NotImplementedException("A turn to an angle can't be played backwards");
    public override Action Clone() => new RotateTo(duration, _dstAngle);
}

/// <summary>Adds a rotation; stops at its ends where an easing overshoots.</summary>
public sealed class RotateBy(float duration, Quaternion deltaAngle) : ActionInterval(duration)
{
    readonly Quaternion _diffAngle = deltaAngle;
    Quaternion _startRotation, _dstAngle;

    /// <param name="deltaAngle3D">degrees</param>
    public RotateBy(float duration, Vector3 deltaAngle3D) : this(duration, Angles.ToRotation(deltaAngle3D)) { }

    public override void StartWithTarget(GameObject inTarget)
    {
        base.StartWithTarget(inTarget);
        _startRotation = inTarget.Rotation;
        // The added rotation stands on the left and so applies after the start rotation, about the
        // world's axes rather than the object's own. Between takes the short way: 270 degrees
        // arrive as 90 the other way.
        _dstAngle = _diffAngle * _startRotation;
    }

    public override void LerpAction(float t) => GetTarget()!.Rotation = RotateTo.Between(_startRotation, _dstAngle, Math.Clamp(t, 0, 1));

    public override Action Reverse() => new RotateBy(duration, Quaternion.Inverse(_diffAngle));
    public override Action Clone() => new RotateBy(duration, _diffAngle);
}
