namespace Lirra.Runtime;

/// <summary>A character as centre lines. 1000 units are the font size, the baseline is 0, y points down.</summary>
sealed class Glyph(char character, float advance, char root, Func<Stroke[]> draw)
{
    Stroke[]? strokes;

    public char Character => character;
    public float Advance => advance;

    /// <summary>The letter it is composed on, for kerning.</summary>
    public char Root => root;

    public Stroke[] Strokes => strokes ??= draw();
    public bool IsEmpty => Strokes.Length == 0;

    /// <summary>Where its distance picture lies, once it was drawn.</summary>
    public LetterPicture? Picture;
}

/// <summary>Connected points drawn with one pen.</summary>
/// <param name="Pen">scales the weight of the line</param>
readonly record struct Stroke(float Pen, Vector2[] Points);
