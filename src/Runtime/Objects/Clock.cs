namespace Lirra.Runtime;

/// <summary>The frame's times, in seconds. Scaled times stand still at <see cref="Scale"/> 0.</summary>
public static class Clock
{
    /// <summary>A frame never counts for more than this, however long it took.</summary>
    public const float MaximumDelta = 1f / 10f;

    public const float MinimumDelta = 1e-5f;

    /// <summary>The step of <see cref="Component.FixedStep"/>.</summary>
    public const float FixedDelta = 1f / 50f;

    public static float Delta { get; private set; } = 1f / 30f;
    public static float Now => (float)NowExact;

    /// <summary>
    /// What is authored for each thirtieth of a second counts as often as this in a frame: once at 30 a second, half at 60. Never
    /// quite nothing, so that it can divide.
    /// </summary>
    public static float Steps => MathF.Max(Delta * 30, 1e-4f);

    public static double NowExact { get; private set; }
    public static float UnscaledDelta { get; private set; } = 1f / 30f;
    public static double UnscaledNow { get; private set; }

    /// <summary>Runs on while the window has no focus.</summary>
    public static float RealDelta { get; private set; } = 1f / 30f;
    public static float Scale { get; set; } = 1;
    public static int TargetRate { get; set; } = 30;

    /// <summary>Never starts anew, so that no frame is mistaken for one of an earlier game.</summary>
    public static int FrameCount { get; private set; }

    internal static void Reset()
    {
        Delta = UnscaledDelta = RealDelta = 1f / 30f;
        NowExact = UnscaledNow = 0;
        Scale = 1;
        TargetRate = 30;
    }

    /// <param name="game">what of it passes in the game; none when the game stands still</param>
    internal static void Advance(float real, float? game)
    {
        RealDelta = Math.Clamp(real, MinimumDelta, 1);
        if (game is not { } passed)
            return;
        FrameCount++;
        UnscaledDelta = Math.Clamp(passed, MinimumDelta, MaximumDelta);
        UnscaledNow += UnscaledDelta;
        Delta = UnscaledDelta * Scale;
        NowExact += Delta;
    }
}
