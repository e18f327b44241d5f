/*
 * Binds easeIn, easeOut and easeInOut of tweenfunc to eases with a rate. Shape reads m_fRate on
 * each call, so setting Rate changes a running ease. Over takes the rate as an argument because
 * Reverse passes the inverted one.
 */
namespace Lirra.Game.CC;

public sealed class EaseIn(ActionInterval? action, float rate) : EaseRateAction(action, rate)
{
    protected override float Shape(float t) => tweenfunc.easeIn(t, m_fRate);
    protected override ActionEase Over(ActionInterval? other, float rate) => new EaseIn(other, rate);
}

public sealed class EaseOut(ActionInterval? action, float rate) : EaseRateAction(action, rate)
{
    protected override float Shape(float t) => tweenfunc.easeOut(t, m_fRate);
    protected override ActionEase Over(ActionInterval? other, float rate) => new EaseOut(other, rate);
}

public sealed class EaseInOut(ActionInterval? action, float rate) : EaseRateAction(action, rate)
{
    protected override float Shape(float t) => tweenfunc.easeInOut(t, m_fRate);
    protected override ActionEase Over(ActionInterval? other, float rate) => new EaseInOut(other, rate);
}
