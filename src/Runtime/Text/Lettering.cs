/*
 * Loads the font's markup once and answers for glyphs, kerning and joined accents. The constructor
 * files marks, glyphs and kerning pairs into dictionaries, while the strokes of a glyph are worked
 * out by Draw only when somebody first asks for them. A glyph may build on another one and carry a
 * mark, so the order in the font file matters: bases and marks come before their users. Text
 * should pass through Compose before its characters are looked up, since the lookup sees single
 * characters only.
 */
using System.Text;

namespace Lirra.Runtime;

/// <summary>The game's letters: centre lines from assets/fonts/rounded.xml, drawn as strokes of any weight.</summary>
public sealed class Lettering
{
    /// <summary>Half the extra width of an outline, and how far a shadow falls, as shares of the font size.</summary>
    public const float Border = 0.045f, ShadowDrop = 0.06f;

    /// <summary>
    /// The font is read at the first use of Main. If that fails, Lazy keeps the exception and
    /// throws it again at each later use.
    /// </summary>
    static readonly Lazy<Lettering> main = new(() => new(Path.Combine(Assets.Root, "fonts", "rounded.xml")));

    /// <summary>
    /// Compose skips text without characters from U+0300 to U+0328, so an entry outside that range
    /// would need the range widened too.
    /// </summary>
    static readonly (char Combining, string Mark)[] combiningMarks =
    [
        ('\u0300', "grave"), ('\u0301', "acute"), ('\u0302', "circumflex"), ('\u0303', "tilde"), ('\u0304', "macron"), ('\u0306', "breve"),
        ('\u0307', "dot"), ('\u0308', "diaeresis"), ('\u030a', "ring"), ('\u030b', "double acute"), ('\u030c', "caron"),
        ('\u0326', "comma below"), ('\u0327', "cedilla"), ('\u0328', "ogonek"),
    ];

    /// <summary>
    /// Kept after loading, because Draw reads a glyph's markup only when its strokes are wanted.
    /// </summary>
    readonly Dictionary<char, Markup> sources = [];
    readonly Dictionary<string, Markup> marks = [];
    /// <summary>
    /// Must contain U+FFFD, the box that the indexer falls back on.
    /// </summary>
    readonly Dictionary<char, Glyph> glyphs = [];
    /// <summary>
    /// Keys are characters as the font file writes them. Kern tries the roots as well, so a pair
    /// for plain letters also serves accented ones.
    /// </summary>
    readonly Dictionary<(char, char), float> kerning = [];
    /// <summary>
    /// From a letter and the combining accent after it to the joined letter.
    /// </summary>
    readonly Dictionary<(char, char), char> composed = [];

    Lettering(string path)
    {
        var font = Markup.Load(path, Assets.ShownAs(path));
        CapHeight = Number(font, "capHeight");
        LineHeight = Number(font, "lineHeight");
        foreach (var item in font.Children)
            switch (item.Name)
            {
                case "mark":
                    marks[Text(item, "name")] = item;
                    break;
                case "glyph":
                    AddGlyph(item);
                    break;
                case "kern":
                    // Each character on the left is paired with each on the right: "AV" and "oe"
                    // give four pairs. A later entry for the same pair replaces the earlier one.
                    foreach (var left in Text(item, "left"))
                        foreach (var right in Text(item, "right"))
                            kerning[(left, right)] = Number(item, "by");
                    break;
                default:
                    throw new AssetException(item, $"a font has no '{item.Name}': it has mark, glyph, kern");
            }
    }

    public static Lettering Main => main.Value;

    // In thousandths of the font size.
    internal float CapHeight { get; }
    internal float LineHeight { get; }

    internal IEnumerable<Glyph> Glyphs => glyphs.Values;

    public bool Has(char character) => glyphs.ContainsKey(character);

    /// <summary>The glyph, or the box for missing characters.</summary>
    internal Glyph this[char character] => glyphs.TryGetValue(character, out var glyph) ? glyph : glyphs['\ufffd'];

    /// <summary>How much nearer (negative) two neighbours stand.</summary>
    internal float Kern(Glyph left, Glyph right)
    {
        // From the most exact pair to the most general: first both characters, then the right
        // one's root, then the left one's, then both roots. For "ÁV", with Á built on A, a pair
        // (Á, V) wins over (A, V).
        if (kerning.TryGetValue((left.Character, right.Character), out var by) || kerning.TryGetValue((left.Character, right.Root), out by)
            || kerning.TryGetValue((left.Root, right.Character), out by) || kerning.TryGetValue((left.Root, right.Root), out by))
            return by;
        return 0;
    }

    /// <summary>Joins letters and accents that stand apart ("e" + "´") where the font has the joined letter.</summary>
    internal string Compose(string text)
    {
        if (!text.AsSpan().ContainsAnyInRange('\u0300', '\u0328'))
            return text;
        var joined = new StringBuilder(text.Length);
        // Compares with the last joined character, so accents can pile up: u with a diaeresis
        // becomes ü, and a macron after it looks for (ü, macron). An accent without a match stays
        // a character of its own.
        foreach (var character in text)
            if (joined.Length > 0 && composed.TryGetValue((joined[^1], character), out var letter))
                joined[^1] = letter;
            else
                joined.Append(character);
        return joined.ToString();
    }

    /// <summary>A line's weight in font units: small letters are lighter, titles heavier.</summary>
    internal static float WeightFor(float pixels) => pixels switch
    {
        < 24 => 110,
        < 44 => 120,
        < 80 => 130,
        _ => 145,
    };

    /// <summary>
    /// Registers a glyph without drawing it. It inherits root and advance from its base; the root
    /// passes down a chain of bases, so ǘ on ü on u has the root u.
    /// </summary>
    void AddGlyph(Markup item)
    {
        var character = Character(item, "char");
        var root = character;
        float advance = 0;
        if (item["base"] != null)
        {
            var start = Character(item, "base");
            if (!glyphs.TryGetValue(start, out var under))
                throw new AssetException(item, $"the base '{start}' must stand before its users");
            root = under.Root;
            advance = under.Advance;
        }
        // The glyph's own advance wins over the base's. With neither it stays 0.
        if (item["advance"] != null)
            advance = Number(item, "advance");
        sources[character] = item;
        // The strokes are drawn at the first use of Glyph.Strokes, so a mistake in a path shows up
        // then and not while the font loads.
        glyphs[character] = new(character, advance, root, () => [.. Draw(character)]);
        if (item["mark"] is not { } mark)
            return;
        if (!marks.ContainsKey(mark))
            throw new AssetException(item, $"there is no mark '{mark}' before it");
        // Lets Compose find this glyph. Accented i is drawn on the dotless ı, but text spells it
        // with a plain i, hence the swap. Where two glyphs claim the same pair, the first one
        // keeps it.
        foreach (var (combining, name) in combiningMarks)
            if (name == mark)
                composed.TryAdd((item["base"] is "ı" ? 'i' : Character(item, "base"), combining), character);
    }

    /// <summary>
    /// Yields the base's strokes, then the glyph's own two paths, then the mark. The shift moves
    /// base and mark, but not the own paths.
    /// </summary>
    IEnumerable<Stroke> Draw(char character)
    {
        var item = sources[character];
        var shift = Optional(item, "shift", 0);
        // The points are copied, since the base keeps its strokes for its own use.
        if (item["base"] is { } start)
            foreach (var stroke in glyphs[start[0]].Strokes)
                yield return stroke with { Points = [.. stroke.Points.Select(point => point + new Vector2(shift, 0))] };
        foreach (var points in StrokePath.Read(item["d"] ?? ""))
            yield return new(Optional(item, "pen", 1), points);
        foreach (var points in StrokePath.Read(item["d2"] ?? ""))
            yield return new(Optional(item, "pen2", 1), points);
        if (item["mark"] is not { } name)
            yield break;
        var mark = marks[name];
        // The mark's origin goes over the middle of the base's advance: an advance of 600, a shift
        // of 10 and a dx of -5 give x = 305. The height depends on the case of the finished
        // character.
        var under = glyphs[item["base"]![0]];
        var place = new Vector2(under.Advance / 2 + shift + Optional(item, "dx", 0),
            Number(mark, char.IsUpper(character) ? "upper" : "lower") + Optional(item, "dy", 0));
        foreach (var points in StrokePath.Read(Text(mark, "d")))
            yield return new(Optional(mark, "pen", 1), [.. points.Select(point => point + place)]);
    }

    static string Text(Markup at, string name) => at[name] ?? throw new AssetException(at, $"'{at.Name}' needs '{name}'");

    /// <summary>
    /// One UTF-16 unit, so characters that need a surrogate pair are refused.
    /// </summary>
    static char Character(Markup at, string name) => Text(at, name) is [var only] ? only : throw new AssetException(at, $"'{name}' must be one character");

    static float Number(Markup at, string name) => (float)AuthoredText.Parse(typeof(float), Text(at, name), at)!;

    static float Optional(Markup at, string name, float otherwise) => at[name] == null ? otherwise : Number(at, name);
}
