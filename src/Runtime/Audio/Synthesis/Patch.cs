namespace Lirra.Runtime.Synthesis;

/// <summary>Layers that sound together. They are written for the pitch <paramref name="home"/> and move with the note that is played.</summary>
sealed class Patch(double home)
{
    readonly List<Layer> layers = [];

    public double Home => home;

    public void Add(Layer layer) => layers.Add(layer);

    /// <summary>Seconds until the last layer has died away.</summary>
    /// <param name="held">Seconds for which the note is held; only layers with a release care.</param>
    public double Length(double note, double held) =>
        layers.Select(layer => layer.Length(note - home, held)).DefaultIfEmpty(0).Max();

    public void Play(Sketch into, double note, double held, uint seed)
    {
        into.Begin((int)(Length(note, held) * into.Rate) + 2 * Layer.Block);
        foreach (var layer in layers)
            layer.Play(into, home, note - home, held, seed = seed * 31 + 17);
    }
}
