namespace Lirra.Runtime;

/// <summary>A laid out character or inline sprite. The last four fields are free for animations and act about its middle.</summary>
public struct Letter
{
    internal Glyph? Glyph;
    internal Sprite? Sprite;
    internal float Size, Weight;
    internal Color Color;

    /// <summary>Index in the text without its tags.</summary>
    public int Index;

    public char Character;
    public int Line;

    /// <summary>Left end on the baseline, in the layout's space.</summary>
    public Vector2 Position;

    public float Advance;

    public Vector2 Offset;
    public Vector2 Scale;

    /// <summary>Degrees, counter-clockwise.</summary>
    public float Angle;

    /// <summary>Multiplied with the letter's colour, rim and shadow.</summary>
    public Color Tint;

    /// <summary>The lines' thickness in thousandths of the size. Sizes below 4 are world units, others those of the screen's design.</summary>
    internal readonly float DrawnWeight => Weight > 0 ? Weight : Lettering.WeightFor(Size < 4 ? Size * Runtime.Sprite.UnitsPerWorld : Size);

    internal void Rest() => (Offset, Scale, Angle, Tint) = (Vector2.Zero, Vector2.One, 0, Color.White);
}
