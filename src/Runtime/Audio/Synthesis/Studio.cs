namespace Lirra.Runtime.Synthesis;

/// <summary>
/// Renders sounds and tunes and remembers the instruments it has used. For one thread at a time: give every worker its own.
/// </summary>
/// <param name="read">Gives the text of a file such as "sounds/BombCrush.sound".</param>
sealed class Studio(Func<string, string> read, int rate = 48000)
{
    readonly Dictionary<string, Instrument> instruments = [];

    public int Rate => rate;

    /// <summary>Where a note is worked out before it goes into the mix.</summary>
    public Sketch Sketch { get; } = new(rate);

    public Sound Sound(string name) => new(Lines($"sounds/{name}.sound"));

    public Tune Tune(string name) => new(Lines($"music/{name}.tune"));

    public Instrument Instrument(string name) =>
        instruments.TryGetValue(name, out var instrument)
            ? instrument
            : instruments[name] = new Instrument(Lines($"instruments/{name}.instrument"), Sketch);

    TextLine[] Lines(string file) =>
        TextLine.Read(file, read(file)).ToArray() is { Length: > 0 } lines ? lines : throw new FormatException($"{file} is empty");
}
