/*
 * Gives each curve without settings an ease type of its own, made from nothing but an inner
 * action. PlainEase holds the two things in which these types differ, the curve and a factory, and
 * answers Shape and Over of ActionEase with them. Clone and Reverse end up in that factory, so
 * each class must pass one that makes its own type; otherwise a copy would quietly change its
 * curve. A new ease needs a tweenfunc method from float to float and a lambda that names the new
 * class.
 */
namespace Lirra.Game.CC;

/// <summary>An ease whose curve has no settings.</summary>
public abstract class PlainEase(ActionInterval? inner, Func<float, float> curve, Func<ActionInterval?, ActionEase> over) : ActionEase(inner)
{
    /// <summary>
    /// The result reaches the inner action unclamped, so a curve that leaves 0 to 1 drives that
    /// action beyond its ends.
    /// </summary>
    protected sealed override float Shape(float t) => curve(t);
    /// <summary>
    /// The action passed in has already been cloned or reversed by ActionEase; only the wrapper is
    /// built here.
    /// </summary>
    protected sealed override ActionEase Over(ActionInterval? other) => over(other);
}

/// <summary>
/// A static lambda can't capture inner, so a copy can only wrap the action it is given as other.
/// </summary>
public sealed class EaseSinIn(ActionInterval? inner) : PlainEase(inner, tweenfunc.sineEaseIn, static other => new EaseSinIn(other));
public sealed class EaseSinOut(ActionInterval? inner) : PlainEase(inner, tweenfunc.sineEaseOut, static other => new EaseSinOut(other));
public sealed class EaseSinInOut(ActionInterval? inner) : PlainEase(inner, tweenfunc.sineEaseInOut, static other => new EaseSinInOut(other));

public sealed class EaseExponentialIn(ActionInterval? inner) : PlainEase(inner, tweenfunc.expoEaseIn, static other => new EaseExponentialIn(other));
public sealed class EaseExponentialOut(ActionInterval? inner) : PlainEase(inner, tweenfunc.expoEaseOut, static other => new EaseExponentialOut(other));
public sealed class EaseExponentialInOut(ActionInterval? inner) : PlainEase(inner, tweenfunc.expoEaseInOut, static other => new EaseExponentialInOut(other));

/// <summary>
/// These derive from PlainEase and not from EaseBounce, so a type test for EaseBounce doesn't match
/// them.
/// </summary>
public sealed class EaseBounceIn(ActionInterval? inner) : PlainEase(inner, tweenfunc.bounceEaseIn, static other => new EaseBounceIn(other));
public sealed class EaseBounceOut(ActionInterval? inner) : PlainEase(inner, tweenfunc.bounceEaseOut, static other => new EaseBounceOut(other));
public sealed class EaseBounceInOut(ActionInterval? inner) : PlainEase(inner, tweenfunc.bounceEaseInOut, static other => new EaseBounceInOut(other));

/// <summary>
/// Back curves, as usually defined, dip below 0 or rise above 1. The inner action has to cope with
/// that: moves overshoot, while FadeTo clamps its progress.
/// </summary>
public sealed class EaseBackIn(ActionInterval? inner) : PlainEase(inner, tweenfunc.easeBackIn, static other => new EaseBackIn(other));
public sealed class EaseBackOut(ActionInterval? inner) : PlainEase(inner, tweenfunc.easeBackOut, static other => new EaseBackOut(other));
public sealed class EaseBackInOut(ActionInterval? inner) : PlainEase(inner, tweenfunc.easeBackInOut, static other => new EaseBackInOut(other));

/// <summary>
/// With the usual square curve, half the time gives a progress of 0.25, so a MoveBy of 10 stands at
/// 2.5. Reversed, it starts slowly again and stands at −2.5 from its new start.
/// </summary>
public sealed class EaseQuadraticActionIn(ActionInterval? inner) : PlainEase(inner, tweenfunc.quadEaseIn, static other => new EaseQuadraticActionIn(other));
public sealed class EaseQuadraticActionOut(ActionInterval? inner) : PlainEase(inner, tweenfunc.quadEaseOut, static other => new EaseQuadraticActionOut(other));
public sealed class EaseQuadraticActionInOut(ActionInterval? inner) : PlainEase(inner, tweenfunc.quadEaseInOut, static other => new EaseQuadraticActionInOut(other));

/// <summary>
/// Cubic, quartic and quintic usually raise the progress to the third, fourth and fifth power: half
/// the time gives 0.125, 0.0625 and 0.03125, an ever slower start.
/// </summary>
public sealed class EaseCubicActionIn(ActionInterval? inner) : PlainEase(inner, tweenfunc.cubicEaseIn, static other => new EaseCubicActionIn(other));
public sealed class EaseCubicActionOut(ActionInterval? inner) : PlainEase(inner, tweenfunc.cubicEaseOut, static other => new EaseCubicActionOut(other));
public sealed class EaseCubicActionInOut(ActionInterval? inner) : PlainEase(inner, tweenfunc.cubicEaseInOut, static other => new EaseCubicActionInOut(other));

public sealed class EaseQuarticActionIn(ActionInterval? inner) : PlainEase(inner, tweenfunc.quartEaseIn, static other => new EaseQuarticActionIn(other));
public sealed class EaseQuarticActionOut(ActionInterval? inner) : PlainEase(inner, tweenfunc.quartEaseOut, static other => new EaseQuarticActionOut(other));
public sealed class EaseQuarticActionInOut(ActionInterval? inner) : PlainEase(inner, tweenfunc.quartEaseInOut, static other => new EaseQuarticActionInOut(other));

public sealed class EaseQuinticActionIn(ActionInterval? inner) : PlainEase(inner, tweenfunc.quintEaseIn, static other => new EaseQuinticActionIn(other));
public sealed class EaseQuinticActionOut(ActionInterval? inner) : PlainEase(inner, tweenfunc.quintEaseOut, static other => new EaseQuinticActionOut(other));
public sealed class EaseQuinticActionInOut(ActionInterval? inner) : PlainEase(inner, tweenfunc.quintEaseInOut, static other => new EaseQuinticActionInOut(other));

public sealed class EaseCircleActionIn(ActionInterval? inner) : PlainEase(inner, tweenfunc.circEaseIn, static other => new EaseCircleActionIn(other));
public sealed class EaseCircleActionOut(ActionInterval? inner) : PlainEase(inner, tweenfunc.circEaseOut, static other => new EaseCircleActionOut(other));
public sealed class EaseCircleActionInOut(ActionInterval? inner) : PlainEase(inner, tweenfunc.circEaseInOut, static other => new EaseCircleActionInOut(other));
