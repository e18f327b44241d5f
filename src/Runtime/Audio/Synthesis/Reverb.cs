namespace Lirra.Runtime.Synthesis;

/// <summary>
/// A small room: eight delay lines that feed each other, after a few short all-passes that blur the onset.
/// Works on runs of samples shorter than every delay, so that each step is plain arithmetic on arrays.
/// </summary>
sealed class Reverb
{
    const int Run = 512;
    const float Softness = 0.43f;
    static readonly double[] LineSeconds = [0.0213, 0.0251, 0.0293, 0.0331, 0.0379, 0.0433, 0.0481, 0.0547];
    static readonly double[] BlurSeconds = [0.0048, 0.0036, 0.0127, 0.0093];

    readonly Loop[] lines, blurs;
    readonly float[] gains, last;
    readonly float[][] outputs;
    readonly float[] sum = new float[Run];
    readonly Filter walls = new(Filter.Kind.Band, 0.2);      // so broad that it lets 200 to 5000 Hz through
    readonly int rate;

    /// <param name="seconds">Time in which the room falls silent (by 60 dB).</param>
    public Reverb(double seconds, int rate)
    {
        this.rate = rate;
        lines = [.. LineSeconds.Select(length => new Loop((int)(length * rate)))];
        blurs = [.. BlurSeconds.Select(length => new Loop((int)(length * rate)))];
        gains = [.. LineSeconds.Select(length => (float)Math.Pow(0.001, length / seconds) / (1 + Softness))];
        last = new float[lines.Length];
        outputs = [.. lines.Select(_ => new float[Run])];
    }

    /// <summary>Adds the room's answer to <paramref name="input"/>, which is used up on the way.</summary>
    public void Process(Span<float> input, Span<float> left, Span<float> right)
    {
        while (input.Length > 0)
        {
            var length = Math.Min(Run, input.Length);
            foreach (var line in lines)
                length = Math.Min(length, line.UntilEnd);

            var part = input[..length];
            walls.Run(part, 1000.0 / rate);
            foreach (var blur in blurs)
                Blur(part, blur);
            Circulate(part);
            for (var i = 0; i < lines.Length; i++)
                Vectors.Add(outputs[i].AsSpan(0, length), i % 4 < 2 ? 0.5f : -0.5f, i % 2 == 0 ? left : right);

            input = input[length..];
            left = left[length..];
            right = right[length..];
        }
    }

    /// <summary>Every line gets the input, its own end, and a share of all the others'.</summary>
    void Circulate(Span<float> input)
    {
        var shared = sum.AsSpan(0, input.Length);
        input.CopyTo(shared);
        for (var i = 0; i < lines.Length; i++)
        {
            var output = outputs[i].AsSpan(0, input.Length);
            Soften(lines[i].Next(input.Length), output, ref last[i]);
            Vectors.Scale(output, gains[i]);
            Vectors.Add(output, -2f / lines.Length, shared);
        }
        for (var i = 0; i < lines.Length; i++)
        {
            var line = lines[i].Next(input.Length);
            Vectors.Blend(shared, outputs[i], 1, line);
            lines[i].Advance(input.Length);
        }
    }

    /// <summary>Lets through a mix of each sample and the one before it: high notes fade sooner than low ones.</summary>
    static void Soften(ReadOnlySpan<float> from, Span<float> to, ref float last)
    {
        to[0] = from[0] + Softness * last;
        Vectors.Blend(from[1..], from[..^1], Softness, to[1..]);
        last = from[^1];
    }

    void Blur(Span<float> signal, Loop loop)
    {
        while (signal.Length > 0)
        {
            var delayed = loop.Next(Math.Min(signal.Length, loop.UntilEnd));
            var entering = sum.AsSpan(0, delayed.Length);
            Vectors.Blend(signal[..delayed.Length], delayed, 0.6f, entering);
            Vectors.Blend(delayed, entering, -0.6f, signal);
            entering.CopyTo(delayed);
            loop.Advance(delayed.Length);
            signal = signal[delayed.Length..];
        }
    }

    /// <summary>A delay line: what stands at the next places is read first and then written over.</summary>
    sealed class Loop(int length)
    {
        readonly float[] samples = new float[length];
        int position;

        public int UntilEnd => samples.Length - position;
        public Span<float> Next(int count) => samples.AsSpan(position, count);
        public void Advance(int count) => position = (position + count) % samples.Length;
    }
}
