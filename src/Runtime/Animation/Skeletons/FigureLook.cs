namespace Lirra.Runtime;

/// <summary>What a figure has on, or lacks, beside its skin; written as "look" of its view.</summary>
public sealed class FigureLook
{
    /// <summary>Parts that are never drawn.</summary>
    public List<string> hides = [];

    /// <summary>Parts that are there whatever is played.</summary>
    public List<string> shows = [];

    /// <summary>Nothing but these parts is drawn.</summary>
    public List<string> only = [];

    /// <summary>Pictures of the figure's own size, drawn over the part <see cref="on"/> and moving with it.</summary>
    public List<Sprite> wears = [];

    public string on = "";
}
