/*
 * Holds a colour as four floats, with tinting by product, blending, and parsing from hex text.
 * Only Lerp's t and the parsed digits are bounded; channels given directly may pass 1.
 */
using System.Globalization;

namespace Lirra.Runtime;

/// <summary>Red, green, blue and opacity, 0 to 1 (more brightens), not premultiplied.</summary>
public record struct Color(float R, float G, float B, float A = 1)
{
    public static readonly Color White = new(1, 1, 1);
    public static readonly Color Black = new(0, 0, 0);
    /// <summary>
    /// White without opacity, so a blend from here to White changes only the alpha.
    /// </summary>
    public static readonly Color Clear = new(1, 1, 1, 0);

    public readonly Color WithAlpha(float alpha) => this with { A = alpha };

    public static Color operator *(Color a, Color b) => new(a.R * b.R, a.G * b.G, a.B * b.B, a.A * b.A);

    public static Color Lerp(Color a, Color b, float t)
    {
        t = Math.Clamp(t, 0, 1);
        return new(a.R + (b.R - a.R) * t, a.G + (b.G - a.G) * t, a.B + (b.B - a.B) * t, a.A + (b.A - a.A) * t);
    }

    /// <summary>Reads "#rgb", "#rrggbb" or "#rrggbbaa".</summary>
    public static Color Parse(string text)
    {
        var hex = text.AsSpan().TrimStart('#');
        // Doubles each digit: "abc" becomes "aab" + "bcc", which is "aabbcc".
        if (hex.Length == 3)
            hex = string.Concat(hex[..1], hex[..1], hex[1..2]) + string.Concat(hex[1..2], hex[2..3], hex[2..3]);
        if (hex.Length is not (6 or 8) || !uint.TryParse(hex, NumberStyles.HexNumber, CultureInfo.InvariantCulture, out var value))
            throw new FormatException($"'{text}' is not a colour: write #rgb, #rrggbb or #rrggbbaa");
        // Six digits fill only 24 bits, so they move up to make room for full opacity: ff8000
        // becomes ff8000ff, read as 1, 0.502, 0, 1.
        if (hex.Length == 6)
            value = value << 8 | 0xff;
        return new((value >> 24) / 255f, (value >> 16 & 255) / 255f, (value >> 8 & 255) / 255f, (value & 255) / 255f);
    }
}
