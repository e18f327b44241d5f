using System.Text.RegularExpressions;

namespace Lirra.Runtime;

/// <summary>Text in its rectangle. See <see cref="TextLayout"/> for the tags that it may hold.</summary>
public sealed partial class Label : Graphic
{
    readonly TextLayout layout = new();
    string text = "";
    string? grouped;
    float fontSize = 32, weight, lineHeight = 1, smallestSize;
    Color outline = Color.Clear, shadow = Color.Clear;
    Alignment alignment = Alignment.MiddleCenter;
    bool wrap, isRich = true, thousands;

    // Half a line's text is rarely a control: what it stands on takes the pointer.
    public Label() => IsTarget = false;

    [Authored]
    public string Text
    {
        get => text;
        set
        {
            grouped = null;
            Layout.Change(this, ref text, value ?? "");
        }
    }

    [Authored]
    public float FontSize
    {
        get => fontSize;
        set => Layout.Change(this, ref fontSize, value);
    }

    /// <summary>Thickness of the letters' lines in thousandths of the size, 90 to 150; 0 chooses by size.</summary>
    [Authored]
    public float Weight
    {
        get => weight;
        set => Layout.Change(this, ref weight, value);
    }

    [Authored]
    public float LineHeight
    {
        get => lineHeight;
        set => Layout.Change(this, ref lineHeight, value);
    }

    /// <summary>Colour of the rim around the letters; clear for none.</summary>
    [Authored]
    public Color Outline
    {
        get => outline;
        set => Layout.Change(this, ref outline, value);
    }

    /// <summary>Colour of the shadow below the letters; clear for none.</summary>
    [Authored]
    public Color Shadow
    {
        get => shadow;
        set => Layout.Change(this, ref shadow, value);
    }

    [Authored]
    public Alignment Alignment
    {
        get => alignment;
        set => Layout.Change(this, ref alignment, value);
    }

    /// <summary>Breaks lines at the rectangle's width.</summary>
    [Authored]
    public bool Wrap
    {
        get => wrap;
        set => Layout.Change(this, ref wrap, value);
    }

    /// <summary>Text that is too large for the rectangle is set smaller, down to this size; 0 never.</summary>
    [Authored]
    public float Fit
    {
        get => smallestSize;
        set => Layout.Change(this, ref smallestSize, value);
    }

    /// <summary>Tags are read; else they are shown as they stand.</summary>
    [Authored]
    public bool IsRich
    {
        get => isRich;
        set => Layout.Change(this, ref isRich, value);
    }

    /// <summary>Numbers are shown with a gap between their thousands.</summary>
    [Authored]
    public bool Thousands
    {
        get => thousands;
        set => Layout.Change(this, ref thousands, value);
    }

    /// <summary>The size that the text would like: at its full font size, wrapped at the rectangle's width when it wraps.</summary>
    public Vector2 PreferredSize => Laid.Measure(wrap ? Rect.Width : 0);

    /// <summary>The letters as they are set and moved now.</summary>
    public Span<Letter> Letters
    {
        get
        {
            Pose(Laid);
            return layout.Letters;
        }
    }

    public override float Preferred(int axis) => axis == 0 ? Laid.Measure().X : PreferredSize.Y;

    TextLayout Laid
    {
        get
        {
            var area = Rect;
            layout.Text = thousands ? grouped ??= Thousand.Replace(text, " ") : text;
            // The opacity stays out: it changes often, and a new style sets the text anew.
            layout.Style = new(fontSize) { Color = Color.WithAlpha(1), Weight = weight, Outline = outline, Shadow = shadow, LineHeight = lineHeight };
            (layout.Low, layout.Area) = (area.Min, area.Size);
            layout.Alignment = new(alignment.On(0), 1 - alignment.On(1));
            (layout.Wrap, layout.SmallestSize, layout.IsRich) = (wrap, smallestSize, isRich);
            return layout;
        }
    }

    /// <summary>Between two digits, with three more or a multiple after it.</summary>
    [GeneratedRegex("(?<=[0-9])(?=([0-9]{3})+(?![0-9]))")]
    private static partial Regex Thousand { get; }

    protected internal override void Draw(Painter painter)
    {
        var shade = Shade;
        shade.A *= Color.A;
        if (shade.A <= 0 || text.Length == 0)
            return;
        var laid = Laid;
        Pose(laid);
        laid.Draw(painter, Object.ToWorld, shade);
    }
}
