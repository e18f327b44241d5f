namespace Lirra.Runtime.Synthesis;

/// <summary>
/// A patch that plays tunes. All instruments are equally loud at their home pitch, about as loud as a plain layer, so that
/// levels mean the same for each.
/// </summary>
sealed class Instrument
{
    const double Level = -8;

    readonly Patch patch;
    readonly int takes;

    public Instrument(IEnumerable<TextLine> lines, Sketch sketch)
    {
        var header = lines.First();
        if (header.Keyword != "instrument")
            throw header.Error("an instrument starts with the line: instrument home=C4");
        patch = new Patch(header.Understand(() => Pitch.Parse(header.Text("home", "C4"))));
        takes = (int)header.Number("takes", 1);
        header.Done();
        foreach (var line in lines.Skip(1))
            patch.Add(new Layer(line));

        patch.Play(sketch, patch.Home, 1, 0);
        Gain = Level - new Loudness(sketch.Left, sketch.Right, sketch.Rate).Loudest;
    }

    public double Home => patch.Home;

    /// <summary>Decibels to add to its notes.</summary>
    public double Gain { get; }

    public double Length(double pitch, double held) => patch.Length(pitch, held);

    /// <summary>Instruments that never sound twice the same (brushes, shaker) have several takes of each note and go through them in turn.</summary>
    public int Take(int count) => count % takes;

    public void Play(Sketch into, double pitch, double held, int take) => patch.Play(into, pitch, held, (uint)take);
}
