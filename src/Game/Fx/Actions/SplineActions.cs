/*
 * Moves a target along a smooth curve through a list of points. StartWithTarget must run first, as
 * it fixes the share of one stretch and the start position. LerpAction then turns the progress
 * into a stretch and a place in it, lets CardinalSplineAt blend four neighbouring points and hands
 * the result to UpdatePosition. The relative variants override that last step to add the start
 * position, and the Catmull-Rom ones fix the tension.
 */
namespace Lirra.Game.CC;

/// <summary>Moves the target through points in the world; each stretch between two points takes the same time.</summary>
public class CardinalSplineTo(float duration, PointArray points, float tension) : ActionInterval(duration)
{
    protected readonly PointArray Points = points;
    protected readonly float _tension = tension;
    protected Vector3 _startPosition;
    Vector3 _previousPosition;

    /// <summary>Share of the progress that one stretch takes.</summary>
    float _deltaT;

    public override void StartWithTarget(GameObject inTarget)
    {
        base.StartWithTarget(inTarget);
        // A single point has no stretch; 1 avoids the division by zero.
        _deltaT = Points.Count > 1 ? 1f / (Points.Count - 1) : 1;
        _startPosition = _previousPosition = inTarget.Position;
    }

    public override void LerpAction(float t)
    {
        if (!HasTarget() || Points.Count == 0)
            return;
        // From t = 1 on these values stay, so an overshooting easing doesn't run past the curve.
        // Below that, 5 points make _deltaT 0.25, and t = 0.6 gives p = 2 and u = 0.4. The lookups
        // below reach one index before the list and two past its last, so PointArray has to answer
        // those too.
        var (p, u) = (Points.Count - 1, 1f);
        if (t < 1)
        {
            p = (int)(t / _deltaT);
            u = (t - _deltaT * p) / _deltaT;
        }
        UpdatePosition(CardinalSplineAt(
            Points.GetControlPointAtIndex(p - 1), Points.GetControlPointAtIndex(p),
            Points.GetControlPointAtIndex(p + 1), Points.GetControlPointAtIndex(p + 2), _tension, u));
    }

    /// <summary>The curve between p1 (at 0) and p2 (at 1).</summary>
    public static Vector3 CardinalSplineAt(Vector3 p0, Vector3 p1, Vector3 p2, Vector3 p3, float tension, float t)
    {
        var (t2, t3) = (t * t, t * t * t);
        // A tension of 1 makes s 0, which drops p0 and p3 and leaves a straight stretch. The four
        // weights sum to 1 for any s, so shifting all points shifts the curve equally.
        var s = (1 - tension) / 2;
        var b1 = s * (-t3 + 2 * t2 - t);
        var b2 = s * (-t3 + t2) + (2 * t3 - 3 * t2 + 1);
        var b3 = s * (t3 - 2 * t2 + t) + (-2 * t3 + 3 * t2);
        var b4 = s * (t3 - t2);
        return b1 * p0 + b2 * p1 + b3 * p2 + b4 * p3;
    }

    public virtual void UpdatePosition(Vector3 position) => GetTarget()!.Position = _previousPosition = position;

    public override Action? Reverse() => new CardinalSplineTo(duration, Points.Reverse(), _tension);
    public override Action? Clone() => new CardinalSplineTo(duration, Points.Clone(), _tension);
}

/// <summary>The points count from where the target starts.</summary>
public class CardinalSplineBy(float duration, PointArray points, float tension) : CardinalSplineTo(duration, points, tension)
{
    public override void UpdatePosition(Vector3 position) => base.UpdatePosition(position + _startPosition);

    public override Action? Reverse() => new CardinalSplineBy(duration, ReversedPoints(), _tension);
    public override Action? Clone() => new CardinalSplineBy(duration, Points.Clone(), _tension);

    /// <summary>The way back, counted from where the way there ends.</summary>
    protected PointArray ReversedPoints()
    {
        // Points 0, 10, 30 become steps 0, 10, 20, reversed 20, 10, 0. The last moves to the front
        // negated, and the running sum then gives 0, -20, -30.
        var steps = Points.Clone();
        for (var i = 1; i < steps.Count; i++)
            steps.ReplaceControlPoint(Points.GetControlPointAtIndex(i) - Points.GetControlPointAtIndex(i - 1), i);
        var reversed = steps.Reverse();
        var last = reversed.GetControlPointAtIndex(reversed.Count - 1);
        reversed.RemoveControlPointAtIndex(reversed.Count - 1);
        reversed.InsertControlPoint(-last, 0);
        var sum = -last;
        for (var i = 1; i < reversed.Count; i++)
        {
            sum -= reversed.GetControlPointAtIndex(i);
            reversed.ReplaceControlPoint(sum, i);
        }
        return reversed;
    }
}

public sealed class CatmullRomTo(float duration, PointArray points) : CardinalSplineTo(duration, points, 0.5f)
{
    public override Action Reverse() => new CatmullRomTo(duration, Points.Reverse());
    public override Action Clone() => new CatmullRomTo(duration, Points);
}

public sealed class CatmullRomBy(float duration, PointArray points) : CardinalSplineBy(duration, points, 0.5f)
{
    public override Action Reverse() => new CatmullRomBy(duration, ReversedPoints());
    public override Action Clone() => new CatmullRomBy(duration, Points);
}
