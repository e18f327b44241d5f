namespace Lirra.Runtime.Synthesis;

/// <summary>Finished sound: two channels of equal length, full scale at 1.</summary>
sealed record Samples(float[] Left, float[] Right, int Rate)
{
    /// <summary>Seconds. A text that asks for more is a mistake, or means harm.</summary>
    const int Longest = 600;

    public Samples(int length, int rate) : this(Channel(length, rate), Channel(length, rate), rate) { }

    public static float[] Channel(int length, int rate) => length >= 0 && length <= Longest * rate
        ? new float[length]
        : throw new FormatException($"nothing may sound longer than {Longest} seconds");

    public int Length => Left.Length;
    public double Seconds => (double)Length / Rate;
}
