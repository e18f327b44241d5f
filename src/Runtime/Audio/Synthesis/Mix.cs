namespace Lirra.Runtime.Synthesis;

/// <summary>Puts together what is heard of the notes in one stretch of a sound, and what the room hears of them.</summary>
/// <param name="start">where the stretch begins in the whole, which has <paramref name="whole"/> samples</param>
/// <param name="loop">What rings on past the end goes on at the beginning, so that the end leads into the beginning without a seam.</param>
sealed class Mix(int start, int length, int whole, bool loop, int rate) : IDisposable
{
    readonly Channel room = new(length, rate);

    /// <summary>As it stands, and with the room once that has been added.</summary>
    public Samples Heard { get; } = new(length, rate);

    /// <param name="at">In seconds.</param>
    public bool Hears(double at, double seconds) => Parts(at, (int)Math.Ceiling(seconds * rate)).Any();

    /// <param name="at">In seconds.</param>
    /// <param name="gain">In decibels.</param>
    /// <param name="send">How much of it the room hears, in decibels.</param>
    public void Add(Sketch note, double at, double gain, double pan, double send)
    {
        var (toLeft, toRight) = Stereo.Place(gain, pan);
        var toRoom = (float)Math.Pow(10, (gain + send) / 20) / 2;
        foreach (var (from, to, count) in Parts(at, note.Left.Length))
        {
            ReadOnlySpan<float> left = note.Left.Slice(from, count), right = note.Right.Slice(from, count);
            Vectors.Add(left, toLeft, Heard.Left.AsSpan(to));
            Vectors.Add(right, toRight, Heard.Right.AsSpan(to));
            Vectors.AddBoth(left, right, toRoom, room.AsSpan(to));
        }
    }

    public void AddRoom(Reverb reverb) => reverb.Process(room, Heard.Left, Heard.Right);

    /// <summary>What falls into this stretch of a note: several parts when it outlasts a loop.</summary>
    IEnumerable<(int From, int To, int Count)> Parts(double seconds, int count)
    {
        for (var at = (int)Math.Round(seconds * rate) - start; at + count > 0; at -= whole)
        {
            int from = Math.Max(0, -at), to = Math.Max(0, at), both = Math.Min(count - from, length - to);
            if (both > 0)
                yield return (from, to, both);
            if (!loop)
                break;
        }
    }

    public void Dispose()
    {
        room.Dispose();
        Heard.Dispose();
    }
}
