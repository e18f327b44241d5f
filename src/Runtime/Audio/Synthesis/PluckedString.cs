namespace Lirra.Runtime.Synthesis;

/// <summary>A string as a delay line that feeds back on itself: one round is one period, and every round loses a little.</summary>
sealed class PluckedString
{
    const double BrightFrequency = 3000;

    readonly float[] line;
    readonly float damping, fraction, gain;
    int position;
    float damped, tuned, before;

    /// <param name="frequency">As a fraction of the sample rate, like all frequencies here.</param>
    /// <param name="decay">Samples in which the fundamental falls by 60 dB.</param>
    /// <param name="brightDecay">The same for the overtones around 3 kHz.</param>
    /// <param name="pick">Where the string is plucked: 0.5 in the middle (hollow), 0.1 near the end (bright).</param>
    /// <param name="softness">Cutoff of the finger: a soft one rounds the corner of the plucked string.</param>
    public PluckedString(double frequency, double decay, double brightDecay, double pick, double softness, int rate)
    {
        var round = 1 / frequency;
        damping = (float)Damping(Math.Pow(0.001, round / Math.Min(brightDecay, decay)), 2 * Math.PI * BrightFrequency / rate);

        // The damping filter delays too; what is left over after whole samples goes to an all-pass.
        var angle = 2 * Math.PI * frequency;
        var delay = Math.Atan2(damping * Math.Sin(angle), 1 - damping * Math.Cos(angle)) / angle;
        var whole = Math.Max(2, (int)(round - delay - 0.3));
        var rest = round - delay - whole;
        fraction = (float)((1 - rest) / (1 + rest));
        gain = (float)Math.Pow(0.001, round / decay);

        line = new float[whole];
        Pull(pick, 1 - Math.Exp(-2 * Math.PI * softness));
    }

    public void Fill(Span<float> block)
    {
        for (var i = 0; i < block.Length; i++)
        {
            var output = line[position];
            damped = output + damping * (damped - output);
            var next = fraction * (damped - tuned) + before;
            (before, tuned) = (damped, next);
            line[position] = next * gain;
            if (++position == line.Length)
                position = 0;
            block[i] = output;
        }
    }

    /// <summary>The wave of a string drawn aside at one point and let go: a short high step and a long low one, without offset.</summary>
    void Pull(double pick, double softness)
    {
        var corner = Math.Max(1, (int)(line.Length * pick));
        double level = 0;
        for (var round = 0; round < 2; round++)      // the second time round the filter has settled
            for (var i = 0; i < line.Length; i++)
            {
                var target = i < corner ? 1 - pick : -pick;
                level += softness * (target - level);
                line[i] = (float)level;
            }
        var offset = line.Average();
        var power = Math.Sqrt(line.Average(sample => (sample - offset) * (double)(sample - offset)));
        for (var i = 0; i < line.Length; i++)
            line[i] = (float)((line[i] - offset) * 0.5 / power);
    }

    /// <summary>The coefficient of a one-pole low-pass that lets <paramref name="gain"/> through at <paramref name="angle"/>.</summary>
    static double Damping(double gain, double angle)
    {
        double power = gain * gain, rest = 1 - power, turn = 1 - power * Math.Cos(angle);
        return rest < 1e-9 ? 0 : (turn - Math.Sqrt(turn * turn - rest * rest)) / rest;
    }
}
