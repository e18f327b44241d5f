namespace Lirra.Runtime.Synthesis;

/// <summary>
/// How loud a layer is over time. Decay and release are the seconds in which it falls by 60 dB, about what the ear calls
/// its end.
/// </summary>
sealed record Envelope(double Attack, double Hold, double Decay, double Sustain, double? Release)
{
    const double Silence = 0.001;
    static readonly double Fall = Math.Log(Silence);

    /// <param name="held">Seconds for which the note is held.</param>
    public double Length(double held) => Math.Min(
        Sustain > 0 ? double.PositiveInfinity : Attack + Hold + Decay,
        Release is { } release ? Math.Max(held, Attack) + release : double.PositiveInfinity);

    public double At(double time, double held)
    {
        double level = 1;
        if (time < Attack)
            level = 0.5 - 0.5 * Math.Cos(Math.PI * time / Attack);
        else if (time > Attack + Hold)
            level = Sustain + (1 - Sustain) * Math.Exp(Fall * (time - Attack - Hold) / Decay);
        if (Release is { } release && time > held)
            level *= Math.Exp(Fall * (time - held) / release);
        return Math.Max(0, level - Silence);      // reaches zero instead of creeping towards it
    }
}
