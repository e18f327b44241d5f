namespace Lirra.Runtime;

/// <summary>Motion that settles by itself.</summary>
public static class Smoothing
{
    /// <summary>One step of a critically damped spring towards a target: soft at both ends, never beyond it.</summary>
    /// <param name="speed">kept by the caller from step to step</param>
    /// <param name="time">about how many seconds the way takes</param>
    public static float Damp(float current, float target, ref float speed, float time, float delta)
    {
        var omega = 2 / MathF.Max(0.0001f, time);
        var x = omega * delta;
        var fading = 1 / (1 + x + 0.48f * x * x + 0.235f * x * x * x);
        var away = current - target;
        var push = (speed + omega * away) * delta;
        speed = (speed - omega * push) * fading;
        var next = target + (away + push) * fading;
        if (target > current != next > target)
            return next;
        speed = 0;
        return target;
    }

    /// <summary>How far something follows a pull beyond its end: less and less, at most a view's length.</summary>
    public static float Stretch(float pull, float length) => (1 - 1 / (MathF.Abs(pull) * 0.55f / length + 1)) * length * MathF.Sign(pull);
}
