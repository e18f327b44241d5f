namespace Lirra.Runtime.Synthesis;

/// <summary>Low-pass, band-pass and high-pass with resonance, stable while the cutoff moves.</summary>
sealed class Filter(Filter.Kind kind, double resonance)
{
    public enum Kind { Low, Band, High }

    float first, second;

    /// <param name="cutoff">As a fraction of the sample rate.</param>
    public void Run(Span<float> block, double cutoff)
    {
        double g = Math.Tan(Math.PI * Math.Clamp(cutoff, 0.0002, 0.45)), k = 1 / resonance;
        double a = 1 / (1 + g * (g + k)), b = g * a, c = g * b;

        // Both stores at once, from their last values and the input.
        float firstKept = (float)(2 * a - 1), cross = (float)(2 * b), secondKept = (float)(1 - 2 * c), drive = (float)(2 * c);
        // What is heard is half of the way from old to new: the band in the first store, the low end in the second.
        var (direct, band, low) = kind switch
        {
            Kind.Low => (0f, 0f, 0.5f),
            Kind.Band => (0f, (float)k / 2, 0f),
            _ => (1f, (float)-k / 2, -0.5f),
        };

        float s1 = first, s2 = second;
        for (var i = 0; i < block.Length; i++)
        {
            var input = block[i];
            var next1 = firstKept * s1 + (cross * input - cross * s2);
            var next2 = secondKept * s2 + (drive * input + cross * s1);
            block[i] = direct * input + band * (s1 + next1) + low * (s2 + next2);
            (s1, s2) = (next1, next2);
        }
        (first, second) = (s1, s2);
    }
}
