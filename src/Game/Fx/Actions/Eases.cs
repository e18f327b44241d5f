namespace Lirra.Game.CC;

public sealed class EaseSinIn(ActionInterval? inner) : ActionEase(inner)
{
    protected override float Shape(float t) => tweenfunc.sineEaseIn(t);
    protected override ActionEase Over(ActionInterval? other) => new EaseSinIn(other);
}

public sealed class EaseSinOut(ActionInterval? inner) : ActionEase(inner)
{
    protected override float Shape(float t) => tweenfunc.sineEaseOut(t);
    protected override ActionEase Over(ActionInterval? other) => new EaseSinOut(other);
}

public sealed class EaseSinInOut(ActionInterval? inner) : ActionEase(inner)
{
    protected override float Shape(float t) => tweenfunc.sineEaseInOut(t);
    protected override ActionEase Over(ActionInterval? other) => new EaseSinInOut(other);
}

public sealed class EaseExponentialIn(ActionInterval? inner) : ActionEase(inner)
{
    protected override float Shape(float t) => tweenfunc.expoEaseIn(t);
    protected override ActionEase Over(ActionInterval? other) => new EaseExponentialIn(other);
}

public sealed class EaseExponentialOut(ActionInterval? inner) : ActionEase(inner)
{
    protected override float Shape(float t) => tweenfunc.expoEaseOut(t);
    protected override ActionEase Over(ActionInterval? other) => new EaseExponentialOut(other);
}

public sealed class EaseExponentialInOut(ActionInterval? inner) : ActionEase(inner)
{
    protected override float Shape(float t) => tweenfunc.expoEaseInOut(t);
    protected override ActionEase Over(ActionInterval? other) => new EaseExponentialInOut(other);
}

public sealed class EaseBounceIn(ActionInterval? inner) : ActionEase(inner)
{
    protected override float Shape(float t) => tweenfunc.bounceEaseIn(t);
    protected override ActionEase Over(ActionInterval? other) => new EaseBounceIn(other);
}

public sealed class EaseBounceOut(ActionInterval? inner) : ActionEase(inner)
{
    protected override float Shape(float t) => tweenfunc.bounceEaseOut(t);
    protected override ActionEase Over(ActionInterval? other) => new EaseBounceOut(other);
}

public sealed class EaseBounceInOut(ActionInterval? inner) : ActionEase(inner)
{
    protected override float Shape(float t) => tweenfunc.bounceEaseInOut(t);
    protected override ActionEase Over(ActionInterval? other) => new EaseBounceInOut(other);
}

public sealed class EaseBackIn(ActionInterval? inner) : ActionEase(inner)
{
    protected override float Shape(float t) => tweenfunc.easeBackIn(t);
    protected override ActionEase Over(ActionInterval? other) => new EaseBackIn(other);
}

public sealed class EaseBackOut(ActionInterval? inner) : ActionEase(inner)
{
    protected override float Shape(float t) => tweenfunc.easeBackOut(t);
    protected override ActionEase Over(ActionInterval? other) => new EaseBackOut(other);
}

public sealed class EaseBackInOut(ActionInterval? inner) : ActionEase(inner)
{
    protected override float Shape(float t) => tweenfunc.easeBackInOut(t);
    protected override ActionEase Over(ActionInterval? other) => new EaseBackInOut(other);
}

public sealed class EaseQuadraticActionIn(ActionInterval? inner) : ActionEase(inner)
{
    protected override float Shape(float t) => tweenfunc.quadEaseIn(t);
    protected override ActionEase Over(ActionInterval? other) => new EaseQuadraticActionIn(other);
}

public sealed class EaseQuadraticActionOut(ActionInterval? inner) : ActionEase(inner)
{
    protected override float Shape(float t) => tweenfunc.quadEaseOut(t);
    protected override ActionEase Over(ActionInterval? other) => new EaseQuadraticActionOut(other);
}

public sealed class EaseQuadraticActionInOut(ActionInterval? inner) : ActionEase(inner)
{
    protected override float Shape(float t) => tweenfunc.quadEaseInOut(t);
    protected override ActionEase Over(ActionInterval? other) => new EaseQuadraticActionInOut(other);
}

public sealed class EaseCubicActionIn(ActionInterval? inner) : ActionEase(inner)
{
    protected override float Shape(float t) => tweenfunc.cubicEaseIn(t);
    protected override ActionEase Over(ActionInterval? other) => new EaseCubicActionIn(other);
}

public sealed class EaseCubicActionOut(ActionInterval? inner) : ActionEase(inner)
{
    protected override float Shape(float t) => tweenfunc.cubicEaseOut(t);
    protected override ActionEase Over(ActionInterval? other) => new EaseCubicActionOut(other);
}

public sealed class EaseCubicActionInOut(ActionInterval? inner) : ActionEase(inner)
{
    protected override float Shape(float t) => tweenfunc.cubicEaseInOut(t);
    protected override ActionEase Over(ActionInterval? other) => new EaseCubicActionInOut(other);
}

public sealed class EaseQuarticActionIn(ActionInterval? inner) : ActionEase(inner)
{
    protected override float Shape(float t) => tweenfunc.quartEaseIn(t);
    protected override ActionEase Over(ActionInterval? other) => new EaseQuarticActionIn(other);
}

public sealed class EaseQuarticActionOut(ActionInterval? inner) : ActionEase(inner)
{
    protected override float Shape(float t) => tweenfunc.quartEaseOut(t);
    protected override ActionEase Over(ActionInterval? other) => new EaseQuarticActionOut(other);
}

public sealed class EaseQuarticActionInOut(ActionInterval? inner) : ActionEase(inner)
{
    protected override float Shape(float t) => tweenfunc.quartEaseInOut(t);
    protected override ActionEase Over(ActionInterval? other) => new EaseQuarticActionInOut(other);
}

public sealed class EaseQuinticActionIn(ActionInterval? inner) : ActionEase(inner)
{
    protected override float Shape(float t) => tweenfunc.quintEaseIn(t);
    protected override ActionEase Over(ActionInterval? other) => new EaseQuinticActionIn(other);
}

public sealed class EaseQuinticActionOut(ActionInterval? inner) : ActionEase(inner)
{
    protected override float Shape(float t) => tweenfunc.quintEaseOut(t);
    protected override ActionEase Over(ActionInterval? other) => new EaseQuinticActionOut(other);
}

public sealed class EaseQuinticActionInOut(ActionInterval? inner) : ActionEase(inner)
{
    protected override float Shape(float t) => tweenfunc.quintEaseInOut(t);
    protected override ActionEase Over(ActionInterval? other) => new EaseQuinticActionInOut(other);
}

public sealed class EaseCircleActionIn(ActionInterval? inner) : ActionEase(inner)
{
    protected override float Shape(float t) => tweenfunc.circEaseIn(t);
    protected override ActionEase Over(ActionInterval? other) => new EaseCircleActionIn(other);
}

public sealed class EaseCircleActionOut(ActionInterval? inner) : ActionEase(inner)
{
    protected override float Shape(float t) => tweenfunc.circEaseOut(t);
    protected override ActionEase Over(ActionInterval? other) => new EaseCircleActionOut(other);
}

public sealed class EaseCircleActionInOut(ActionInterval? inner) : ActionEase(inner)
{
    protected override float Shape(float t) => tweenfunc.circEaseInOut(t);
    protected override ActionEase Over(ActionInterval? other) => new EaseCircleActionInOut(other);
}
