namespace Lirra.Game;

/// <summary>
/// How a dragging hand pushes the glide that follows. A glide counts its way in steps of a thirtieth of a second; it settles at the hand's
/// speed, at any number of frames a second.
/// </summary>
static class Momentum
{
    /// <summary>Share of a glide that is left after a frame in which the hand holds on: half of it after each step.</summary>
    public static float Kept => MathF.Pow(0.5f, Clock.Steps);

    /// <summary>How much of a frame's way goes into the glide: in shorter frames each part counts for more and stays for longer.</summary>
    public static float Push => (1 - Kept) / (Kept * Clock.Steps);
}
