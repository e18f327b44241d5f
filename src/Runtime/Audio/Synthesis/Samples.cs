namespace Lirra.Runtime.Synthesis;

/// <summary>Finished sound: two channels of equal length, full scale at 1.</summary>
sealed record Samples(Channel Left, Channel Right, int Rate) : IDisposable
{
    public Samples(int length, int rate) : this(new(length, rate), new(length, rate), rate) { }

    public int Length => Left.Length;
    public double Seconds => (double)Length / Rate;

    public void Dispose()
    {
        Left.Dispose();
        Right.Dispose();
    }
}
