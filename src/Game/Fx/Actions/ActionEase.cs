/*
 * Wraps an interval action and plays it along a curve: the outer action keeps the time, and each
 * LerpAction call sends the progress through Shape before the inner action gets it. Starting and
 * stopping are passed on as well, so the inner action is always begun by its wrapper before it is
 * lerped. Clone goes through Over, in which each concrete ease builds a new instance of its own
 * kind and hands on its settings.
 */
namespace Lirra.Game.CC;

/// <summary>Plays an action along a reshaped time.</summary>
public abstract class ActionEase(ActionInterval? inner) : ActionInterval(inner?.GetDuration() ?? 0)
{
    protected readonly ActionInterval? inner = inner;

    public ActionInterval? getInnerAction() => inner;

    /// <summary>The curve; it may leave 0 to 1.</summary>
    protected abstract float Shape(float t);

    /// <summary>The same ease over another action.</summary>
    protected abstract ActionEase Over(ActionInterval? other);

    public override void StartWithTarget(GameObject inTarget)
    {
        base.StartWithTarget(inTarget);
        inner!.StartWithTarget(inTarget);
    }

    public override void LerpAction(float t) => inner!.LerpAction(Shape(t));

    public override void Stop()
    {
        inner!.Stop();
        base.Stop();
    }

    /// <summary>An ease-in stays one, over the action played backwards.</summary>
    public override Action? Reverse() => Over((ActionInterval?)inner!.Reverse());

    /// <summary>
    /// Without an inner action there is nothing to copy and the result is null; starting, lerping
    /// and stopping need one.
    /// </summary>
    public override Action? Clone() => inner == null ? null : Over((ActionInterval?)inner.Clone());
}

public abstract class EaseRateAction(ActionInterval? pAction, float rate) : ActionEase(pAction)
{
    protected float m_fRate = rate;

    public float Rate
    {
        get => m_fRate;
        set => m_fRate = value;
    }

    public Action? reverse() => null;

    protected abstract ActionEase Over(ActionInterval? other, float rate);

    /// <summary>
    /// Sealed so that subclasses supply only the overload with a rate. A clone thus takes the
    /// present m_fRate, including a value set later through Rate.
    /// </summary>
    protected sealed override ActionEase Over(ActionInterval? other) => Over(other, m_fRate);

    /// <summary>
    /// The rate is inverted along with the inner action: 2 becomes 0.5, and reversing again brings
    /// back 2.
    /// </summary>
    public override Action? Reverse() => Over((ActionInterval?)inner!.Reverse(), 1 / m_fRate);
}

public abstract class EaseElastic(ActionInterval? interval, float period) : ActionEase(interval)
{
    protected float _period = period;

    public float Period
    {
        get => _period;
        set => _period = value;
    }
}

public abstract class EaseBounce(ActionInterval? inner) : ActionEase(inner);

/// <summary>The curve of four values; without them its action stays at the start.</summary>
public sealed class EaseBezierAction(ActionInterval? action) : ActionEase(action)
{
    float _p0, _p1, _p2, _p3;

    public void SetBezierParamer(float p0, float p1, float p2, float p3) => (_p0, _p1, _p2, _p3) = (p0, p1, p2, p3);

    protected override float Shape(float t) => tweenfunc.bezieratFunction(_p0, _p1, _p2, _p3, t);

    /// <summary>
    /// The four values are no constructor arguments, so they must be copied here, or the clone
    /// would lose its curve.
    /// </summary>
    protected override ActionEase Over(ActionInterval? other) => new EaseBezierAction(other) { _p0 = _p0, _p1 = _p1, _p2 = _p2, _p3 = _p3 };

    /// <summary>Turns the curve round, not the action.</summary>
    public override Action? Reverse()
        => inner == null ? null : new EaseBezierAction((ActionInterval?)inner.Clone()) { _p0 = _p3, _p1 = _p2, _p2 = _p1, _p3 = _p0 };
}
