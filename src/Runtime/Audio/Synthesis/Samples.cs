namespace Lirra.Runtime.Synthesis;

/// <summary>Finished sound: two channels of equal length, full scale at 1.</summary>
internal sealed record Samples(float[] Left, float[] Right, int Rate)
{
    public Samples(int length, int rate) : this(new float[length], new float[length], rate) { }

    public int Length => Left.Length;
    public double Seconds => (double)Length / Rate;
}
