namespace Lirra.Runtime.Synthesis;

/// <summary>Turns loud moments down just enough to stay under a ceiling, a little ahead of them and slowly back up.</summary>
static class Limiter
{
    /// <summary>Samples that share a peak.</summary>
    public const int Block = 64;

    const double Ahead = 0.004, Back = 0.15;

    /// <param name="peaks">of each block</param>
    /// <param name="seconds">of a block</param>
    /// <param name="loop">The end is followed by the beginning.</param>
    /// <returns>the factors at the edges of the blocks: one more than there are blocks</returns>
    public static float[] Gains(ReadOnlySpan<float> peaks, double ceiling, double seconds, bool loop)
    {
        var blocks = peaks.Length;
        var gains = new double[blocks];
        for (var i = 0; i < blocks; i++)
            gains[i] = Math.Min(1, ceiling / peaks[i]);

        double fall = Math.Exp(-3 * seconds / Ahead), rise = Math.Exp(-3 * seconds / Back);
        for (var i = 2 * blocks; i-- > 0;)      // twice round, for loops
            if (loop || (i + 1) % blocks != 0)
                Ease(i, i + 1, fall);
        for (var i = 1; i < 2 * blocks; i++)
            if (loop || i % blocks != 0)
                Ease(i, i - 1, rise);

        var edges = new float[blocks + 1];
        for (var i = 0; i <= blocks; i++)
        {
            var (before, after) = loop ? ((i + blocks - 1) % blocks, i % blocks) : (Math.Max(0, i - 1), Math.Min(i, blocks - 1));
            edges[i] = (float)Math.Min(gains[before], gains[after]);
        }
        return edges;

        // The closer to a loud block, the more of its reduction.
        void Ease(int block, int neighbour, double slope)
        {
            ref var gain = ref gains[block % blocks];
            gain = Math.Min(gain, 1 - (1 - gains[neighbour % blocks]) * slope);
        }
    }
}
