using System.Globalization;

namespace Lirra.Runtime.Synthesis;

/// <summary>
/// One line of an authored file: a keyword, then plain words and name=value settings in any order, then, after a '|',
/// bars of music. A '#' that stands at the start or between blanks begins a comment.
/// </summary>
sealed class TextLine
{
    readonly string place;
    readonly Dictionary<string, string> settings = [];
    readonly HashSet<string> known = [];

    TextLine(string place, string text)
    {
        this.place = place;
        var bar = text.IndexOf('|');
        Bars = bar < 0 ? [] : text[(bar + 1)..].TrimEnd().TrimEnd('|').Split('|', StringSplitOptions.TrimEntries);

        var words = (bar < 0 ? text : text[..bar]).Split((char[]?)null, StringSplitOptions.RemoveEmptyEntries);
        Keyword = words.Length > 0 ? words[0] : "";
        Words = [.. words.Skip(1).Where(word => !word.Contains('='))];
        foreach (var word in words.Skip(1).Where(word => word.Contains('=')))
            settings[word[..word.IndexOf('=')]] = word[(word.IndexOf('=') + 1)..];
    }

    public string Keyword { get; }
    public string[] Words { get; }
    public string[] Bars { get; }

    /// <summary>The lines of a file that say something.</summary>
    public static IEnumerable<TextLine> Read(string file, string text)
    {
        var number = 0;
        foreach (var line in text.Split('\n'))
        {
            number++;
            var comment = line.StartsWith('#') ? 0 : line.IndexOf(" # ", StringComparison.Ordinal);
            var content = (comment < 0 ? line : line[..comment]).Trim();
            if (content.Length > 0)
                yield return new TextLine($"{file}({number})", content);
        }
    }

    public string Word(int index) => index < Words.Length ? Words[index] : throw Error($"'{Keyword}' needs more words");

    public string Text(string name, string missing = "")
    {
        known.Add(name);
        return settings.GetValueOrDefault(name, missing);
    }

    public double Number(string name, double missing) => Numbers(name, missing)[0];

    /// <summary>A comma-separated list; what the file leaves out keeps its value from <paramref name="missing"/>.</summary>
    public double[] Numbers(string name, params double[] missing)
    {
        var text = Text(name);
        if (text == "")
            return missing;
        var given = Understand(() => text.Split(',').Select(ReadNumber).ToArray());
        return [.. given, .. missing.Skip(given.Length)];
    }

    public Curve Curve(string name, double missing) => CurveOrNone(name, ReadNumber) ?? new Curve(missing);

    public Curve? Pitches(string name) => CurveOrNone(name, Pitch.Parse);

    /// <summary>Call this when everything was asked for: a setting that nobody asked for is a mistake in the file.</summary>
    public void Done()
    {
        if (settings.Keys.FirstOrDefault(name => !known.Contains(name)) is { } unknown)
            throw Error($"'{unknown}' means nothing here; known are {string.Join(", ", known.Order())}");
    }

    public FormatException Error(string message) => new($"{place}: {message}");

    /// <summary>Runs a reader and adds file and line to its complaint.</summary>
    public T Understand<T>(Func<T> read)
    {
        try { return read(); }
        catch (FormatException wrong) { throw Error(wrong.Message); }
    }

    Curve? CurveOrNone(string name, Func<string, double> read)
    {
        var text = Text(name);
        return text == "" ? null : Understand(() => Synthesis.Curve.Parse(text, read));
    }

    public static double ReadNumber(string text) =>
        double.TryParse(text, NumberStyles.Float, CultureInfo.InvariantCulture, out var number)
            ? number
            : throw new FormatException($"'{text}' is not a number");
}
