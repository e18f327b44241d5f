namespace Lirra.Runtime.Synthesis;

/// <summary>Some bars of a tune: the harmony, and a row of bars for every part that plays. It can start as a copy of an earlier section.</summary>
sealed class Section(Curve tempo, int beats, double swing, Section? like)
{
    readonly HashSet<string> own = [];
    readonly Dictionary<string, Row> rows = like == null ? [] : new(like.rows);

    public sealed record Row(TextLine Line, Curve Gain, List<string> Bars);

    /// <summary>One row a part; "harmony" is the first.</summary>
    public IEnumerable<(string Part, Row Row)> Rows => rows.Where(row => row.Key != "harmony").Select(row => (row.Key, row.Value));

    /// <summary>The row that also says how many bars there are.</summary>
    public Row Harmony => rows.GetValueOrDefault("harmony") ?? throw new FormatException("a section starts with its row 'harmony'");

    /// <summary>Takes a line of the score. The first one of a part replaces what was copied, the next ones go on where it ended.</summary>
    public void Add(TextLine line)
    {
        if (own.Add(line.Keyword))
            rows[line.Keyword] = new Row(line, line.Curve("gain", 0), []);
        line.Done();
        var bars = rows[line.Keyword].Bars;
        foreach (var bar in line.Bars)
            bars.Add(bar != "%" ? bar : bars.LastOrDefault() ?? throw line.Error("'%' repeats the bar before it, and there is none"));
        var most = line.Understand(() => Harmony).Bars.Count;
        if (bars.Count > most)
            throw line.Error($"the section has {most} bars, this row has {bars.Count}");
    }

    /// <summary>Seconds from the start of the section to a point in it, counted in bars.</summary>
    public double Seconds(double point)
    {
        double seconds = 0;
        var bar = 0;
        for (; bar + 1 <= point + 1e-9; bar++)
            seconds += beats * 60 / Tempo(bar, bar + 1);

        double beat = Math.Max(0, point - bar) * beats, whole = Math.Floor(beat + 1e-9), inside = Math.Max(0, beat - whole);
        var swung = inside < 0.5 ? inside * 2 * swing : swing + (inside - 0.5) * 2 * (1 - swing);
        return seconds + (whole + swung) * 60 / Tempo(bar, point);
    }

    double Tempo(double from, double to) => (tempo.At(from) + tempo.At(to)) / 2;

    /// <summary>Splits a bar at its blanks; what stands in brackets stays together.</summary>
    public static string[] Steps(string bar)
    {
        var steps = new List<string>();
        int start = 0, depth = 0;
        for (var i = 0; i <= bar.Length; i++)
        {
            var sign = i < bar.Length ? bar[i] : ' ';
            depth += sign == '(' ? 1 : sign == ')' ? -1 : 0;
            if (sign != ' ' || depth > 0 && i < bar.Length)
                continue;
            if (i > start)
                steps.Add(bar[start..i]);
            start = i + 1;
        }
        return steps.Count > 0 ? [.. steps] : ["."];
    }
}
