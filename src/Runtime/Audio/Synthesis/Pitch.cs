using System.Globalization;

namespace Lirra.Runtime.Synthesis;

/// <summary>Pitches are counted in semitones, A4 (440 Hz) = 69, so that a straight line between two of them sounds even.</summary>
static class Pitch
{
    static readonly string[] Names = ["C", "C#", "D", "Eb", "E", "F", "F#", "G", "Ab", "A", "Bb", "B"];

    public static double Frequency(double pitch) => 440 * Math.Pow(2, (pitch - 69) / 12);

    public static double FromFrequency(double hertz) => 69 + 12 * Math.Log2(hertz / 440);

    public static string Name(int pitch) => Names[pitch % 12] + (pitch / 12 - 1);

    /// <summary>Reads a note name ("F#5", "eb4"; C4 is middle C) or a frequency in hertz ("1200").</summary>
    public static double Parse(string text)
    {
        if (double.TryParse(text, NumberStyles.Float, CultureInfo.InvariantCulture, out var hertz) && hertz > 0)
            return FromFrequency(hertz);

        var step = text.Length < 2 || text[0] == ' ' ? -1 : "c d ef g a b".IndexOf(char.ToLowerInvariant(text[0]));
        var letters = step >= 0 && text[1] is '#' or 'b' ? 2 : 1;
        if (step < 0 || !int.TryParse(text.AsSpan(letters), out var octave))
            throw new FormatException($"'{text}' is neither a note such as F#5 nor a frequency in hertz");

        var accidental = letters == 1 ? 0 : text[1] == '#' ? 1 : -1;
        return 12 * (octave + 1) + step + accidental;
    }
}
