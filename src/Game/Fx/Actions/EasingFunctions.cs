/*
 * Offers curves of tweenfunc as functions of progress alone, apart from the action classes. Except
 * for linear, which returns its input, they forward to tweenfunc, so a change there reaches the
 * eases and these functions alike.
 */
using Lirra.Game.CC;

namespace Lirra.Game;

/// <summary>The easing curves of flights and moves on the board, over a progress of 0 to 1.</summary>
public static class EasingFunctions
{
    public static float linear(float t) => t;

    public static float easeInQuad(float t) => tweenfunc.quadEaseIn(t);
    public static float easeOutQuad(float t) => tweenfunc.quadEaseOut(t);
    public static float easeInOutQuad(float t) => tweenfunc.quadEaseInOut(t);

    public static float easeInCubic(float t) => tweenfunc.cubicEaseIn(t);
    public static float easeOutCubic(float t) => tweenfunc.cubicEaseOut(t);
    public static float easeInOutCubic(float t) => tweenfunc.cubicEaseInOut(t);

    public static float easeInQuart(float t) => tweenfunc.quartEaseIn(t);
    public static float easeOutQuart(float t) => tweenfunc.quartEaseOut(t);
    public static float easeInOutQuart(float t) => tweenfunc.quartEaseInOut(t);

    public static float easeInQuint(float t) => tweenfunc.quintEaseIn(t);
    public static float easeOutQuint(float t) => tweenfunc.quintEaseOut(t);
    public static float easeInOutQuint(float t) => tweenfunc.quintEaseInOut(t);

    /// <summary>
    /// The second argument is the period that EaseElastic lets its user set; here it is fixed, so
    /// that the function takes only the progress. Unlike in easeInOutElastic, t is passed on
    /// unclamped.
    /// </summary>
    public static float easeInElastic(float t) => tweenfunc.elasticEaseIn(t, 0.5f);
    public static float easeOutElastic(float t) => tweenfunc.elasticEaseOut(t, 0.5f);

    /// <summary>Stands still before and after its time.</summary>
    public static float easeInOutElastic(float t) => tweenfunc.elasticEaseInOut(Math.Clamp(t, 0, 1), 0.9f);
}
