/*
 * Maps a progress to an eased one through pure functions that share no changing state. tweenTo
 * picks the curve from a TweenType and passes easingParam on to the elastic and custom ones; the
 * functions can also be called directly. In-curves start slowly and out-curves end slowly. The
 * in-out ones mostly double the time and join two half-size curves at 0.5. Results can leave 0 to
 * 1, as with the back and elastic curves.
 */
namespace Lirra.Game.CC;

/// <summary>Easing curves over a progress of 0 to 1. Some ends are off by a thousandth, and timings are tuned to that.</summary>
#pragma warning disable CS8981 // Timed routines all over the game know the curves by this name.
public static class tweenfunc
#pragma warning restore CS8981
{
    /// <summary>
    /// tweenTo has no case for Sine_EaseInOut, which its default case handles together with
    /// TWEEN_EASING_MAX and unknown values. A new member therefore eases as a sine until it gets a
    /// case there.
    /// </summary>
    public enum TweenType
    {
        CUSTOM_EASING = -1,
        Linear = 0,
        Sine_EaseIn = 1, Sine_EaseOut = 2, Sine_EaseInOut = 3,
        Quad_EaseIn = 4, Quad_EaseOut = 5, Quad_EaseInOut = 6,
        Cubic_EaseIn = 7, Cubic_EaseOut = 8, Cubic_EaseInOut = 9,
        Quart_EaseIn = 10, Quart_EaseOut = 11, Quart_EaseInOut = 12,
        Quint_EaseIn = 13, Quint_EaseOut = 14, Quint_EaseInOut = 15,
        Expo_EaseIn = 16, Expo_EaseOut = 17, Expo_EaseInOut = 18,
        Circ_EaseIn = 19, Circ_EaseOut = 20, Circ_EaseInOut = 21,
        Elastic_EaseIn = 22, Elastic_EaseOut = 23, Elastic_EaseInOut = 24,
        Back_EaseIn = 25, Back_EaseOut = 26, Back_EaseInOut = 27,
        Bounce_EaseIn = 28, Bounce_EaseOut = 29, Bounce_EaseInOut = 30,
        TWEEN_EASING_MAX = 10000,
    }

    /// <summary>
    /// Radians: a quarter, a half and a whole turn.
    /// </summary>
    const float Half = 1.5707964f, Pi = 3.1415927f, Full = 6.2831855f;
    /// <summary>
    /// Overshoot takes a back curve about 0.1 past its end. The in-out curve halves its result, so
    /// it needs the wider value to get about 0.1 as well.
    /// </summary>
    const float Overshoot = 1.70158f, WideOvershoot = 1.70158f * 1.525f;

    static float Exp2(float power) => MathF.Pow(2, power);

    public static float linear(float time) => time;

    public static float sineEaseIn(float time) => 1 - MathF.Cos(time * Half);
    public static float sineEaseOut(float time) => MathF.Sin(time * Half);
    public static float sineEaseInOut(float time) => -0.5f * (MathF.Cos(Pi * time) - 1);

    public static float quadEaseIn(float time) => time * time;
    public static float quadEaseOut(float time) => -time * (time - 2);

    public static float quadEaseInOut(float time)
    {
        var u = time * 2;
        // Both branches give 0.5 at u = 1, so the halves meet. For time 0.75, u is 1.5 and the
        // result 0.875.
        return u < 1 ? 0.5f * u * u : -0.5f * ((u - 1) * (u - 3) - 1);
    }

    public static float cubicEaseIn(float time) => time * time * time;

    public static float cubicEaseOut(float time)
    {
        // u runs from -1 to 0, and its cube from -1 to 0 too; adding 1 gives the way from 0 to 1.
        // Time 0.5 gives 0.875.
        var u = time - 1;
        return u * u * u + 1;
    }

    public static float cubicEaseInOut(float time)
    {
        var u = time * 2;
        if (u < 1)
            return 0.5f * u * u * u;
        // w runs from -1 to 0 in the second half, so time 0.75 gives w = -0.5 and 0.9375.
        var w = u - 2;
        return 0.5f * (w * w * w + 2);
    }

    public static float quartEaseIn(float time) => time * time * time * time;

    public static float quartEaseOut(float time)
    {
        var u = time - 1;
        // An even power loses the sign of u, so the curve is turned over by the minus instead of
        // just raised by 1 as in the cubic and quintic ones. Time 0.5 gives 0.9375.
        return -(u * u * u * u - 1);
    }

    public static float quartEaseInOut(float time)
    {
        var u = time * 2;
        if (u < 1)
            return 0.5f * u * u * u * u;
        var w = u - 2;
        // Turned over for the same reason as in quartEaseOut; time 0.75 gives 0.96875.
        return -0.5f * (w * w * w * w - 2);
    }

    public static float quintEaseIn(float time) => time * time * time * time * time;

    public static float quintEaseOut(float time)
    {
        var u = time - 1;
        return u * u * u * u * u + 1;
    }

    public static float quintEaseInOut(float time)
    {
        var u = time * 2;
        if (u < 1)
            return 0.5f * u * u * u * u * u;
        var w = u - 2;
        return 0.5f * (w * w * w * w * w + 2);
    }

    /// <summary>
    /// Ends at 0.999, not 1. Exactly 0 is returned as it is; just above it the result is slightly
    /// negative, as 2^-10 is less than 0.001.
    /// </summary>
    public static float expoEaseIn(float time) => time == 0 ? 0 : Exp2(10 * (time - 1)) - 0.001f;
    /// <summary>
    /// Without the case for 1 the curve would end at about 0.999.
    /// </summary>
    public static float expoEaseOut(float time) => time == 1 ? 1 : 1 - Exp2(-10 * time);

    public static float expoEaseInOut(float time)
    {
        var u = time * 2;
        // Neither end is exact: time 0 gives about 0.0005 and time 1 about 0.9995.
        return u < 1 ? 0.5f * Exp2(10 * (u - 1)) : 0.5f * (2 - Exp2(-10 * (u - 1)));
    }

    /// <summary>
    /// Time must lie within -1 to 1, or the root is taken of a negative number and gives NaN.
    /// </summary>
    public static float circEaseIn(float time) => -(MathF.Sqrt(1 - time * time) - 1);

    public static float circEaseOut(float time)
    {
        var u = time - 1;
        return MathF.Sqrt(1 - u * u);
    }

    public static float circEaseInOut(float time)
    {
        var u = time * 2;
        if (u < 1)
            return -0.5f * (MathF.Sqrt(1 - u * u) - 1);
        var w = u - 2;
        return 0.5f * (MathF.Sqrt(1 - w * w) + 1);
    }

    public static float elasticEaseIn(float time, float period)
    {
        // The wave is only near 0 at the start, so the ends are returned exactly.
        if (time is 0 or 1)
            return time;
        var u = time - 1;
        // The shift by a quarter period puts the sine at -1 when u is 0, so the curve runs into 1.
        // The period is a divisor and must not be 0; tweenTo passes the first entry of
        // easingParam, or 0.3 without a list.
        return -Exp2(10 * u) * MathF.Sin((u - period / 4) * Full / period);
    }

    public static float elasticEaseOut(float time, float period)
        => time is 0 or 1 ? time : Exp2(-10 * time) * MathF.Sin((time - period / 4) * Full / period) + 1;

    public static float elasticEaseInOut(float time, float period)
    {
        if (time is 0 or 1)
            return time;
        if (period == 0)
            period = 0.3f * 1.5f;
        // u runs from -1 to 1. At 0 the wave is -1 and both branches give 0.5, which joins the
        // growing and the fading half.
        var u = time * 2 - 1;
        var wave = MathF.Sin((u - period / 4) * Full / period);
        return u < 0 ? -0.5f * Exp2(10 * u) * wave : 0.5f * Exp2(-10 * u) * wave + 1;
    }

    /// <summary>
    /// Dips below 0 before rising: time 0.5 gives about -0.088.
    /// </summary>
    public static float easeBackIn(float time) => time * time * ((Overshoot + 1) * time - Overshoot);

    public static float easeBackOut(float time)
    {
        var u = time - 1;
        return u * u * ((Overshoot + 1) * u + Overshoot) + 1;
    }

    public static float easeBackInOut(float time)
    {
        var u = time * 2;
        if (u < 1)
            return 0.5f * (u * u * ((WideOvershoot + 1) * u - WideOvershoot));
        var w = u - 2;
        return 0.5f * (w * w * ((WideOvershoot + 1) * w + WideOvershoot)) + 1;
    }

    /// <summary>
    /// Four parabolas of the same steepness; 7.5625 is 2.75 squared, so the first reaches 1 at
    /// 1/2.75. The others touch 1 at both ends and sink to 0.75, 0.9375 and 0.984375 between. Time
    /// 0.5 lies in the second and gives 0.765625. The limits, middles and lows depend on each
    /// other, so changing one alone makes the curve jump.
    /// </summary>
    public static float bounceTime(float time)
    {
        if (time < 1 / 2.75)
            return 7.5625f * time * time;
        if (time < 2 / 2.75)
            return Arc(time, 1.5f / 2.75f, 0.75f);
        if (time < 2.5 / 2.75)
            return Arc(time, 2.25f / 2.75f, 0.9375f);
        return Arc(time, 2.625f / 2.75f, 0.984375f);

        static float Arc(float time, float middle, float low)
        {
            var w = time - middle;
            return 7.5625f * w * w + low;
        }
    }

    /// <summary>
    /// The bounce run backwards and upside down: time 0.5 gives 1 - 0.765625 = 0.234375.
    /// </summary>
    public static float bounceEaseIn(float time) => 1 - bounceTime(1 - time);
    public static float bounceEaseOut(float time) => bounceTime(time);

    public static float bounceEaseInOut(float time)
        => time < 0.5f ? 0.5f * (1 - bounceTime(1 - time * 2)) : 0.5f * bounceTime(time * 2 - 1) + 0.5f;

    public static float easeIn(float time, float rate) => MathF.Pow(time, rate);
    /// <summary>
    /// The inverse of easeIn, not its mirror image: at rate 2, 0.25 gives 0.5. The rate must be
    /// above 0.
    /// </summary>
    public static float easeOut(float time, float rate) => MathF.Pow(time, 1 / rate);

    public static float easeInOut(float time, float rate)
    {
        var u = time * 2;
        // The second half mirrors the first: at rate 2, time 0.25 gives 0.125 and 0.75 gives
        // 0.875.
        return u < 1 ? 0.5f * MathF.Pow(u, rate) : 1 - 0.5f * MathF.Pow(2 - u, rate);
    }

    public static float quadraticIn(float time) => quadEaseIn(time);
    public static float quadraticOut(float time) => quadEaseOut(time);
    public static float quadraticInOut(float time) => quadEaseInOut(time);

    /// <summary>
    /// A cubic Bezier in one dimension. It starts at a and ends at d, while b and c only pull; at t
    /// = 0.5 the weights are 0.125, 0.375, 0.375, 0.125. customEase reads up to index 7, so its
    /// list needs eight numbers, and runs from 0 to 1 only if entry 1 is 0 and entry 7 is 1.
    /// </summary>
    public static float bezieratFunction(float a, float b, float c, float d, float t)
    {
        var rest = 1 - t;
        return rest * rest * rest * a + 3 * t * (rest * rest) * b + 3 * (t * t) * rest * c + t * t * t * d;
    }

    /// <param name="easingParam">four pairs, of which only the second values count; without a list the progress itself</param>
    public static float customEase(float time, float[]? easingParam)
        => easingParam == null ? time : bezieratFunction(easingParam[1], easingParam[3], easingParam[5], easingParam[7], time);

    /// <param name="easingParam">the period of elastic curves, or the pairs of a custom one</param>
    public static float tweenTo(float time, TweenType type, float[]? easingParam) => type switch
    {
        TweenType.CUSTOM_EASING => customEase(time, easingParam),
        TweenType.Linear => linear(time),
        TweenType.Sine_EaseIn => sineEaseIn(time),
        TweenType.Sine_EaseOut => sineEaseOut(time),
        TweenType.Quad_EaseIn => quadEaseIn(time),
        TweenType.Quad_EaseOut => quadEaseOut(time),
        TweenType.Quad_EaseInOut => quadEaseInOut(time),
        TweenType.Cubic_EaseIn => cubicEaseIn(time),
        TweenType.Cubic_EaseOut => cubicEaseOut(time),
        TweenType.Cubic_EaseInOut => cubicEaseInOut(time),
        TweenType.Quart_EaseIn => quartEaseIn(time),
        TweenType.Quart_EaseOut => quartEaseOut(time),
        TweenType.Quart_EaseInOut => quartEaseInOut(time),
        TweenType.Quint_EaseIn => quintEaseIn(time),
        TweenType.Quint_EaseOut => quintEaseOut(time),
        TweenType.Quint_EaseInOut => quintEaseInOut(time),
        TweenType.Expo_EaseIn => expoEaseIn(time),
        TweenType.Expo_EaseOut => expoEaseOut(time),
        TweenType.Expo_EaseInOut => expoEaseInOut(time),
        TweenType.Circ_EaseIn => circEaseIn(time),
        TweenType.Circ_EaseOut => circEaseOut(time),
        TweenType.Circ_EaseInOut => circEaseInOut(time),
        TweenType.Elastic_EaseIn => elasticEaseIn(time, easingParam?[0] ?? 0.3f),
        TweenType.Elastic_EaseOut => elasticEaseOut(time, easingParam?[0] ?? 0.3f),
        TweenType.Elastic_EaseInOut => elasticEaseInOut(time, easingParam?[0] ?? 0.3f),
        TweenType.Back_EaseIn => easeBackIn(time),
        TweenType.Back_EaseOut => easeBackOut(time),
        TweenType.Back_EaseInOut => easeBackInOut(time),
        TweenType.Bounce_EaseIn => bounceEaseIn(time),
        TweenType.Bounce_EaseOut => bounceEaseOut(time),
        TweenType.Bounce_EaseInOut => bounceEaseInOut(time),
        _ => sineEaseInOut(time),
    };
}
