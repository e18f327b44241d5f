namespace Lirra.Runtime.Synthesis;

/// <summary>Turns loud moments down just enough to stay under a ceiling, a little ahead of them and slowly back up.</summary>
static class Limiter
{
    const int Block = 64;
    const double Ahead = 0.004, Back = 0.15;

    /// <param name="loop">The end is followed by the beginning.</param>
    public static void Apply(Samples sound, double ceiling, bool loop)
    {
        var blocks = (sound.Length + Block - 1) / Block;
        var gains = new double[blocks];
        for (var i = 0; i < blocks; i++)
            gains[i] = Math.Min(1, ceiling / Math.Max(Peak(sound.Left, i), Peak(sound.Right, i)));
        if (gains.Min() == 1)
            return;

        var seconds = (double)Block / sound.Rate;
        double fall = Math.Exp(-3 * seconds / Ahead), rise = Math.Exp(-3 * seconds / Back);
        for (var i = 2 * blocks; i-- > 0;)      // twice round, for loops
            if (loop || (i + 1) % blocks != 0)
                Ease(i, i + 1, fall);
        for (var i = 1; i < 2 * blocks; i++)
            if (loop || i % blocks != 0)
                Ease(i, i - 1, rise);

        for (var i = 0; i < blocks; i++)
        {
            var from = Math.Min(gains[i], gains[i > 0 ? i - 1 : loop ? blocks - 1 : 0]);
            var to = Math.Min(gains[i], gains[i < blocks - 1 ? i + 1 : loop ? 0 : i]);
            int start = i * Block, end = Math.Min(sound.Length, start + Block);
            for (var n = start; n < end; n++)
            {
                var gain = (float)(from + (to - from) * (n - start) / Block);
                sound.Left[n] *= gain;
                sound.Right[n] *= gain;
            }
        }

        // The closer to a loud block, the more of its reduction.
        void Ease(int block, int neighbour, double slope)
        {
            ref var gain = ref gains[block % blocks];
            gain = Math.Min(gain, 1 - (1 - gains[neighbour % blocks]) * slope);
        }
    }

    static double Peak(Channel channel, int block)
    {
        var peak = 1e-9f;
        foreach (var sample in channel.AsSpan(block * Block)[..Math.Min(Block, channel.Length - block * Block)])
            peak = Math.Max(peak, Math.Abs(sample));
        return peak;
    }
}
