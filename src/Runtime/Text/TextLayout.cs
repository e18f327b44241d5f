namespace Lirra.Runtime;

/// <summary>
/// Text set in a rectangle: wrapped, aligned and shrunk to fit as asked. It is laid out anew when something of it changed.
/// See <see cref="RichText"/> for the tags.
/// </summary>
public sealed class TextLayout
{
    readonly List<RichText.Item> items = [];
    readonly List<(int First, int End, float Width, float Height)> lines = [];
    Letter[] letters = [];
    int count;
    bool isStale = true, cutsWord;
    float fontSize;
    Vector2 used;

    public string Text { get; set => Change(ref field, value); } = "";
    public TextStyle Style { get; set => Change(ref field, value); } = new(32);

    /// <summary>The rectangle's lower left corner.</summary>
    public Vector2 Low { get; set => Change(ref field, value); }

    /// <summary>The rectangle's size; 0 leaves a direction free.</summary>
    public Vector2 Area { get; set => Change(ref field, value); }

    /// <summary>Where the text stands in the rectangle: (0, 0) lower left, (0.5, 0.5) middle, (1, 1) upper right.</summary>
    public Vector2 Alignment { get; set => Change(ref field, value); } = new(0.5f);

    /// <summary>Breaks lines that are wider than the area.</summary>
    public bool Wrap { get; set => Change(ref field, value); }

    /// <summary>Text that does not fit is set smaller, down to this size; 0 never.</summary>
    public float SmallestSize { get; set => Change(ref field, value); }

    /// <summary>Whether tags are read or shown.</summary>
    public bool IsRich { get; set => Change(ref field, value); } = true;

    /// <summary>Rises with every new layout: animations of single letters then begin at rest.</summary>
    public int Version { get; private set; }

    /// <summary>The size that the text was set in.</summary>
    public float FontSize
    {
        get
        {
            Renew();
            return fontSize;
        }
    }

    /// <summary>Width and height that the set text takes.</summary>
    public Vector2 Used
    {
        get
        {
            Renew();
            return used;
        }
    }

    public int LineCount
    {
        get
        {
            Renew();
            return lines.Count;
        }
    }

    /// <summary>All characters that take part, spaces too. Their animation fields may be written.</summary>
    public Span<Letter> Letters
    {
        get
        {
            Renew();
            return letters.AsSpan(0, count);
        }
    }

    /// <summary>The size that the text would like, in its full font size; wrapped when a width is given.</summary>
    public Vector2 Measure(float width = 0)
    {
        Read();
        return Break(1, width);
    }

    /// <summary>Draws the text where it was set; all of a layer before the next, so that no letter's rim covers its neighbour.</summary>
    public void Draw(Painter painter, in Matrix4x4 toWorld, Color tint)
    {
        Renew();
        if (Style.Shadow.A > 0)
            Draw(painter, toWorld, tint * Style.Shadow, Lettering.Border, Lettering.ShadowDrop, false);
        if (Style.Outline.A > 0)
            Draw(painter, toWorld, tint * Style.Outline, Lettering.Border, 0, false);
        Draw(painter, toWorld, tint, 0, 0, true);
    }

    void Draw(Painter painter, in Matrix4x4 toWorld, Color tint, float border, float drop, bool isFill)
    {
        foreach (ref readonly var letter in letters.AsSpan(0, count))
        {
            if (letter.Tint.A <= 0 || letter.Glyph is not { IsEmpty: false } && letter.Sprite == null)
                continue;
            var color = isFill && letter.Sprite == null ? tint * letter.Tint * letter.Color : tint * letter.Tint;
            var matrix = MatrixOf(letter, drop) * toWorld;
            if (letter.Glyph != null)
            {
                if (LetterSheet.Find(letter.Glyph) is { } picture)
                    painter.Draw(picture, matrix, LetterSheet.Edge(letter.DrawnWeight, border * 1000), new(color, false));
            }
            else if (isFill)
            {
                var size = SpriteSize(letter.Sprite!, 1000);
                painter.Draw(letter.Sprite!, matrix, new SpriteShape(new(0, (Lettering.Main.CapHeight - size.Y) / 2), size), color);
            }
        }
    }

    /// <summary>From font units around the letter's place to the layout's space.</summary>
    static Matrix4x4 MatrixOf(in Letter letter, float drop)
    {
        var scale = letter.Scale * (letter.Size / 1000);
        var middle = new Vector2(letter.Advance / 2, Lettering.Main.CapHeight / 2000 * letter.Size);
        var (sine, cosine) = letter.Angle == 0 ? (0, 1) : MathF.SinCos(letter.Angle * (MathF.PI / 180));
        var x = new Vector2(cosine, sine) * scale.X;
        var y = new Vector2(-sine, cosine) * scale.Y;
        var low = letter.Position + letter.Offset + middle - (x * middle.X + y * middle.Y) * (1000 / letter.Size);
        low.Y -= drop * letter.Size * letter.Scale.Y;
        return new(x.X, x.Y, 0, 0, y.X, y.Y, 0, 0, 0, 0, 1, 0, low.X, low.Y, 0, 1);
    }

    void Change<T>(ref T field, T value)
    {
        if (EqualityComparer<T>.Default.Equals(field, value))
            return;
        field = value;
        isStale = true;
    }

    void Renew()
    {
        if (!isStale)
            return;
        isStale = false;
        Version++;
        Read();
        var width = Wrap ? Area.X : 0;
        var scale = 1f;
        used = Break(1, width);
        if (SmallestSize > 0 && SmallestSize < Style.Size && !Fits(used))
        {
            float low = SmallestSize / Style.Size, high = 1;
            for (var step = 0; step < 7; step++)
            {
                scale = (low + high) / 2;
                if (Fits(Break(scale, width)))
                    low = scale;
                else
                    high = scale;
            }
            used = Break(scale = low, width);
        }
        if (width > 0 && lines.Count > 1 && Alignment.X == 0.5f)
            used = Balance(scale, width);
        fontSize = Style.Size * scale;
        Set(scale);
    }

    /// <summary>Centred lines become about equally long, so that no last word stands alone.</summary>
    Vector2 Balance(float scale, float width)
    {
        var wanted = lines.Count;
        float low = width / 2, high = width;
        for (var step = 0; step < 7; step++)
        {
            var middle = (low + high) / 2;
            Break(scale, middle);
            if (lines.Count > wanted || cutsWord)
                low = middle;
            else
                high = middle;
        }
        return Break(scale, high);
    }

    bool Fits(Vector2 size) => (Area.X <= 0 || size.X <= Area.X + 0.01f) && (Area.Y <= 0 || size.Y <= Area.Y + 0.01f);

    void Read()
    {
        items.Clear();
        var text = Lettering.Main.Compose(Text);
        if (IsRich && text.Contains('<'))
            RichText.Read(text, Style.Size, items);
        else
            foreach (var character in text)
                if (character != '\r')
                    items.Add(new(character, null, Style.Size, 0, null));
    }

    /// <summary>Divides the text into lines.</summary>
    /// <returns>the size that they take</returns>
    Vector2 Break(float scale, float width)
    {
        lines.Clear();
        cutsWord = false;
        var first = 0;
        while (first <= items.Count)
        {
            // The last place where the line may end, with its width up to there.
            int end = first, space = -1;
            float wide = 0, wideAtSpace = 0;
            for (; end < items.Count && items[end].Character != '\n'; end++)
            {
                var step = Advance(end, first) * scale;
                if (items[end].Character == ' ' && !IsInNumber(end))
                    (space, wideAtSpace) = (end, wide);
                else if (width > 0 && wide + step > width + 0.01f && end > first)
                {
                    if (space >= 0)
                        (end, wide) = (space, wideAtSpace);
                    else
                        cutsWord = true;
                    break;
                }
                wide += step;
            }
            lines.Add((first, end, wide, Height(first, end) * scale));
            if (end >= items.Count)
                break;
            first = items[end].Character is ' ' or '\n' ? end + 1 : end;
        }
        var size = Vector2.Zero;
        foreach (var line in lines)
            size = new(MathF.Max(size.X, line.Width), size.Y + line.Height);
        return size;
    }

    /// <summary>The gap between the thousands of a number.</summary>
    bool IsInNumber(int space)
        => space > 0 && space + 1 < items.Count && char.IsAsciiDigit(items[space - 1].Character) && char.IsAsciiDigit(items[space + 1].Character);

    float Advance(int index, int first)
    {
        var item = items[index];
        if (item.Sprite is { } sprite)
            return SpriteSize(sprite, item.Size).X;
        var glyph = Lettering.Main[item.Character];
        var kern = index > first && items[index - 1].Sprite == null ? Lettering.Main.Kern(Lettering.Main[items[index - 1].Character], glyph) : 0;
        return (glyph.Advance + kern) * item.Size / 1000;
    }

    float Height(int first, int end)
    {
        var size = 0f;
        for (var i = first; i < end; i++)
            size = MathF.Max(size, items[i].Size);
        return (size > 0 ? size : Style.Size) * Style.LineHeight * Lettering.Main.LineHeight / 1000;
    }

    /// <summary>Inline sprites are as high as a line of capitals with its accents.</summary>
    internal static Vector2 SpriteSize(Sprite sprite, float size) => sprite.Pixels * (size / sprite.Pixels.Y);

    void Set(float scale)
    {
        var wanted = 0;
        foreach (var line in lines)
            wanted += line.End - line.First;
        if (letters.Length < wanted)
            letters = new Letter[wanted];
        count = 0;
        var font = Lettering.Main;
        var top = Low.Y + Area.Y * Alignment.Y + used.Y * (1 - Alignment.Y);
        for (var l = 0; l < lines.Count; l++)
        {
            var (first, end, width, height) = lines[l];
            var x = Low.X + (Area.X - width) * Alignment.X;
            // Capitals and digits stand in the middle of the line.
            var size = height * 1000 / font.LineHeight / Style.LineHeight;
            var baseline = top - height / 2 - font.CapHeight / 2000 * size;
            for (var i = first; i < end; i++)
            {
                var item = items[i];
                var step = Advance(i, first) * scale;
                ref var letter = ref letters[count++];
                letter = new()
                {
                    Glyph = item.Sprite == null ? font[item.Character] : null, Sprite = item.Sprite, Character = item.Character, Index = i, Line = l,
                    Size = item.Size * scale, Weight = item.Weight > 0 ? item.Weight : Style.Weight, Color = item.Color ?? Style.Color,
                    Advance = step,
                };
                // Kerning pulls the letter itself, so its own width stands at the end of its step.
                var own = letter.Glyph != null ? letter.Glyph.Advance * letter.Size / 1000 : step;
                letter.Position = new(x + step - own, baseline);
                letter.Rest();
                x += step;
            }
            top -= height;
        }
    }
}
