namespace Lirra.Runtime.Synthesis;

/// <summary>
/// Records a sound stretch by stretch and brings the whole to its loudness. That is known only at the end, and in full precision a tune
/// would take sixty megabytes until then: so each block stands as loud as sixteen bits allow.
/// </summary>
sealed class Tape
{
    const double Ceiling = 0.84;      // -1.5 dB: what players' devices do to a wave needs some room

    /// <summary>Seconds that are worked out at once. Notes that reach from one stretch into the next are worked out for both.</summary>
    const int Stretch = 10;

    const int Block = Limiter.Block;

    readonly Recording recording;
    readonly Loudness loudness;
    float[] peaks;
    readonly int rate;

    Tape(int length, int rate)
    {
        Channel.Check(length, rate);
        this.rate = rate;
        recording = new(2 * length);
        loudness = new(rate);
        peaks = new float[(length + Block - 1) / Block];
    }

    /// <param name="play">adds what sounds in a stretch</param>
    /// <param name="room">seconds in which the room falls silent; 0 when there is none</param>
    /// <param name="missing">says by how many decibels the whole has to become louder</param>
    public static Recording Record(int length, int rate, bool loop, double room, Action<Mix> play, Func<Loudness, double> missing)
    {
        var tape = new Tape(length, rate);
        var reverb = room > 0 ? new Reverb(room, rate) : null;
        if (loop && reverb != null)         // it still rings from the end when the beginning comes round
            Play(Math.Max(0, length - (int)(room * rate)), length).Dispose();
        for (var start = 0; start < length; start += Stretch * rate)
            using (var mix = Play(start, Math.Min(length, start + Stretch * rate)))
                tape.Add(mix.Heard, start);
        tape.Finish(Math.Pow(10, missing(tape.loudness) / 20), loop);
        return tape.recording;

        Mix Play(int start, int end)
        {
            var mix = new Mix(start, end - start, length, loop, rate);
            play(mix);
            if (reverb != null)
                mix.AddRoom(reverb);
            return mix;
        }
    }

    /// <param name="at">where the stretch begins</param>
    void Add(Samples heard, int at)
    {
        loudness.Add(heard.Left, heard.Right);
        ReadOnlySpan<float> left = heard.Left, right = heard.Right;
        var place = recording.Samples[(2 * at)..];
        for (var start = 0; start < left.Length; start += Block)
        {
            var end = Math.Min(start + Block, left.Length);
            var peak = 1e-9f;
            for (var i = start; i < end; i++)
                peak = Math.Max(peak, Math.Max(Math.Abs(left[i]), Math.Abs(right[i])));
            peaks[(at + start) / Block] = peak;
            var scale = short.MaxValue / peak;
            for (var i = start; i < end; i++)
                (place[2 * i], place[2 * i + 1]) = (Whole(left[i] * scale), Whole(right[i] * scale));
        }
    }

    void Finish(double gain, bool loop)
    {
        if (!loop)
            CutSilence();
        foreach (ref var peak in peaks.AsSpan())
            peak *= (float)gain;
        var limits = Limiter.Gains(peaks, Ceiling, (double)Block / rate, loop);
        for (var i = 0; i < peaks.Length; i++)
        {
            var samples = recording.Samples[(2 * Block * i)..];
            samples = samples[..Math.Min(2 * Block, samples.Length)];
            var factor = peaks[i] * limits[i];
            var rise = (peaks[i] * limits[i + 1] - factor) / samples.Length;
            for (var n = 0; n < samples.Length; n++)
                samples[n] = Whole(samples[n] * (factor + rise * n));
        }
        if (!loop)
            FadeOut();
    }

    /// <summary>Nobody hears the very end.</summary>
    void CutSilence()
    {
        var least = peaks.Max() * 0.002f;
        var end = Array.FindLastIndex(peaks, peak => peak >= least) + 1;
        Array.Resize(ref peaks, end);
        recording.Shorten(Math.Min(2 * Block * end, recording.Length));
    }

    void FadeOut()
    {
        var end = recording.Samples[^Math.Min(recording.Length, 2 * rate / 50)..];
        for (var i = 0; i < end.Length; i++)
            end[i] = Whole(end[i] * (1 - (i + 1f) / end.Length));
    }

    static short Whole(float sample) => (short)MathF.Round(sample);
}
