namespace Lirra.Runtime;

/// <summary>Turns the sum of all voices down where it would grow too loud: a little ahead, and slowly back up.</summary>
sealed class Ceiling
{
    /// <summary>Samples of one side: how far it looks ahead.</summary>
    public const int Block = 256;

    const float Top = 0.87f;
    const float Back = 0.02f;

    readonly float[] waiting = new float[2 * Block];
    float gain = 1, needed = 1;

    /// <summary>Takes the next block and gives back the one before it, ready to be heard.</summary>
    public void Run(Span<float> block)
    {
        var peak = 0f;
        foreach (var sample in block)
            peak = MathF.Max(peak, MathF.Abs(sample));
        var next = peak > Top ? Top / peak : 1;
        var goal = MathF.Min(MathF.Min(needed, next), gain + Back);
        var rise = (goal - gain) / Block;
        for (var i = 0; i < block.Length; i += 2)
        {
            gain += rise;
            (block[i], waiting[i]) = (Math.Clamp(waiting[i] * gain, -1, 1), block[i]);
            (block[i + 1], waiting[i + 1]) = (Math.Clamp(waiting[i + 1] * gain, -1, 1), block[i + 1]);
        }
        (gain, needed) = (goal, next);
    }
}
