namespace Lirra.Game;

/// <summary>The easing curves of flights and moves on the board, over a progress of 0 to 1.</summary>
public static class EasingFunctions
{
    public static float linear(float t) => t;

    public static float easeInQuad(float t) => t * t;
    public static float easeOutQuad(float t) => (2 - t) * t;
    public static float easeInOutQuad(float t) => t < 0.5f ? 2 * t * t : (4 - 2 * t) * t - 1;

    public static float easeInCubic(float t) => t * t * t;

    public static float easeOutCubic(float t)
    {
        var u = t - 1;
        return u * u * u + 1;
    }

    public static float easeInOutCubic(float t) => t < 0.5f ? 4 * t * t * t : (t - 1) * (2 * t - 2) * (2 * t - 2) + 1;

    public static float easeInQuart(float t) => t * t * t * t;

    public static float easeOutQuart(float t)
    {
        var u = t - 1;
        return 1 - u * u * u * u;
    }

    public static float easeInOutQuart(float t)
    {
        if (t < 0.5f)
            return 8 * t * t * t * t;
        var u = t - 1;
        return 1 - 8 * u * u * u * u;
    }

    public static float easeInQuint(float t) => t * t * t * t * t;

    public static float easeOutQuint(float t)
    {
        var u = t - 1;
        return 1 + u * u * u * u * u;
    }

    public static float easeInOutQuint(float t)
    {
        if (t < 0.5f)
            return 16 * t * t * t * t * t;
        var u = t - 1;
        return 1 + 16 * u * u * u * u * u;
    }

    /// <summary>The way out, played backwards.</summary>
    public static float easeInElastic(float t) => t is 0 or 1 ? t : 1 - easeOutElastic(1 - t);

    public static float easeOutElastic(float t)
        => t is 0 or 1 ? t : MathF.Pow(2, -10 * t) * MathF.Sin((t - 0.125f) * (4 * MathF.PI)) + 1;

    public static float easeInOutElastic(float t)
    {
        if (t is <= 0 or >= 1)
            return Math.Clamp(t, 0, 1);
        const float wave = 2 * MathF.PI / 0.9f;
        var u = 2 * t - 1;
        return u < 0
            ? 0.5f * MathF.Pow(2, 10 * u) * MathF.Sin((u + 0.225f) * wave)
            : 0.5f * MathF.Pow(2, -10 * u) * MathF.Sin((u - 0.225f) * wave) + 1;
    }
}
