/*
 * Binds the three elastic curves of tweenfunc to eases with a period. Shape reads _period on each
 * call, so a change through Period acts at once, even on a running ease, and Over hands the
 * present value to clones and reversed copies.
 */
namespace Lirra.Game.CC;

public sealed class EaseElasticIn(ActionInterval? interval, float period) : EaseElastic(interval, period)
{
    protected override float Shape(float t) => tweenfunc.elasticEaseIn(t, _period);
    protected override ActionEase Over(ActionInterval? other) => new EaseElasticIn(other, _period);
}

public sealed class EaseElasticOut(ActionInterval? interval, float period) : EaseElastic(interval, period)
{
    protected override float Shape(float t) => tweenfunc.elasticEaseOut(t, _period);
    protected override ActionEase Over(ActionInterval? other) => new EaseElasticOut(other, _period);
}

public sealed class EaseElasticInOut(ActionInterval? interval, float period) : EaseElastic(interval, period)
{
    protected override float Shape(float t) => tweenfunc.elasticEaseInOut(t, _period);
    protected override ActionEase Over(ActionInterval? other) => new EaseElasticInOut(other, _period);
}
