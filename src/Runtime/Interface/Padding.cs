using System.Globalization;

namespace Lirra.Runtime;

/// <summary>Room that a layout keeps free at its edges. Written as one number, or as left, right, top, bottom.</summary>
public record struct Padding(int Left, int Right, int Top, int Bottom)
{
    public readonly int Along(int axis) => axis == 0 ? Left + Right : Top + Bottom;
    public readonly int Start(int axis) => axis == 0 ? Left : Top;

    public static Padding Parse(string text)
    {
        var n = text.Split(',').Select(part => int.Parse(part, CultureInfo.InvariantCulture)).ToArray();
        return n.Length switch
        {
            1 => new(n[0], n[0], n[0], n[0]),
            4 => new(n[0], n[1], n[2], n[3]),
            _ => throw new FormatException($"'{text}' is no padding: write one number, or left, right, top, bottom"),
        };
    }
}
