namespace Lirra.Runtime.Synthesis;

/// <summary>Puts notes together, adds the room and brings the whole to its loudness.</summary>
/// <param name="loop">What rings on past the end goes on at the beginning, so that the end leads into the beginning without a seam.</param>
sealed class Mix(int length, int rate, bool loop) : IDisposable
{
    const double Ceiling = 0.84;      // -1.5 dB: what players' devices do to a wave needs some room

    readonly Channel room = new(length, rate);

    /// <summary>As it stands, without the room.</summary>
    public Samples Dry { get; } = new(length, rate);

    /// <param name="at">In seconds.</param>
    /// <param name="gain">In decibels.</param>
    /// <param name="send">How much of it the room hears, in decibels.</param>
    public void Add(Sketch note, double at, double gain, double pan, double send)
    {
        var (toLeft, toRight) = Stereo.Place(gain, pan);
        var toRoom = (float)Math.Pow(10, (gain + send) / 20) / 2;
        ReadOnlySpan<float> left = note.Left, right = note.Right;
        var place = (int)Math.Round(at * rate);
        while (left.Length > 0 && (loop || place < length))
        {
            place %= length;
            var count = Math.Min(left.Length, length - place);
            Vectors.Add(left[..count], toLeft, Dry.Left.AsSpan(place));
            Vectors.Add(right[..count], toRight, Dry.Right.AsSpan(place));
            Vectors.AddBoth(left[..count], right[..count], toRoom, room.AsSpan(place));
            place += count;
            left = left[count..];
            right = right[count..];
        }
    }

    /// <param name="seconds">Time in which the room falls silent.</param>
    public void AddRoom(double seconds)
    {
        var reverb = new Reverb(seconds, rate);
        if (loop)      // the room still rings from the end when the beginning comes round
        {
            using var end = new Samples(Math.Min(length, (int)(seconds * rate)), rate);
            using var heard = new Channel(room.AsSpan(length - end.Length), rate);      // the room uses its input up
            reverb.Process(heard, end.Left, end.Right);
        }
        reverb.Process(room, Dry.Left, Dry.Right);
    }

    /// <summary>Without its <see cref="Dry"/> sound.</summary>
    public void Dispose() => room.Dispose();

    /// <param name="missing">Says by how many decibels a sound has to become louder.</param>
    public Samples Finish(Func<Samples, double> missing)
    {
        var finished = loop ? Dry : WithoutSilence();
        var gain = (float)Math.Pow(10, missing(finished) / 20);
        Vectors.Scale(finished.Left, gain);
        Vectors.Scale(finished.Right, gain);
        Limiter.Apply(finished, Ceiling, loop);
        return finished;
    }

    /// <summary>Cuts off the end that nobody hears and fades the last moment out.</summary>
    Samples WithoutSilence()
    {
        var (left, right) = (Dry.Left, Dry.Right);
        float peak = 0;
        for (var i = 0; i < length; i++)
            peak = Math.Max(peak, Math.Abs(left[i]) + Math.Abs(right[i]));
        var end = length;
        while (end > 1 && Math.Abs(left[end - 1]) + Math.Abs(right[end - 1]) < peak * 0.0015f)
            end--;

        var fade = Math.Min(end, rate / 50);
        for (var i = 0; i < fade; i++)
        {
            left[end - 1 - i] *= (float)i / fade;
            right[end - 1 - i] *= (float)i / fade;
        }
        using (Dry)
            return new Samples(new(left.AsSpan()[..end], rate), new(right.AsSpan()[..end], rate), rate);
    }
}
