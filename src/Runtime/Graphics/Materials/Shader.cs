using System.Collections.Concurrent;
using System.Globalization;

namespace Lirra.Runtime;

/// <summary>
/// How pixels are coloured: assets/shaders/NAME.glsl, a fragment program whose uniforms are the values a material can set.
/// A comment after a uniform may give its start value: <c>uniform float _Intensity; // 1</c>.
/// Lines of their own: <c>// queue 3000</c> sets the drawing order, <c>// mask</c> leaves the reference in the stencil,
/// <c>// rate 15</c> is for what moves so slowly that this many pictures a second are enough,
/// <c>// masked</c> lets masks cut what it draws, and <c>// whole</c> asks for pictures with their empty rim, for shaders that
/// look at other places of the picture.
/// </summary>
public sealed class Shader
{
    static readonly ConcurrentDictionary<string, Shader?> known = [];

    internal readonly MaterialValues Defaults = new();

    Shader(string name, string text)
    {
        Name = name;
        Text = text;
        foreach (var line in text.AsSpan().EnumerateLines())
            ReadLine(line.Trim());
        Moves = UsesTime(text);
        IsPlain = text.Contains("vec4 paint() { return tint(picture(), _Color); }");
    }

    public string Name { get; }
    public int Queue { get; private set; } = 3000;

    /// <summary>Leaves its reference value in the stencil where it draws.</summary>
    public bool IsMask { get; private set; }

    /// <summary>Masks can cut what it draws.</summary>
    public bool KnowsStencil { get; private set; }

    /// <summary>Looks different from frame to frame without any value being set.</summary>
    internal bool Moves { get; private set; }

    /// <summary>Pictures a second that are enough for it; 0 for all.</summary>
    int rate;

    /// <summary>Seconds of game time as it sees them.</summary>
    internal double Time => (rate > 0 ? Math.Floor(Clock.NowExact * rate) / rate : Clock.NowExact) % 3600;

    internal bool NeedsWhole { get; private set; }

    /// <summary>Shows the picture as it is: where that is opaque, nothing below it is seen.</summary>
    internal bool IsPlain { get; private set; }
    internal string Text { get; }
    internal string ShownAs => $"assets/shaders/{Name}.glsl";

    public static Shader? Find(string name) => known.GetOrAdd(name, static name =>
    {
        var path = Path.Combine(Assets.Root, "shaders", name + ".glsl");
        return File.Exists(path) ? new(name, File.ReadAllText(path)) : null;
    });

    public static IEnumerable<string> Names => Assets.Files("shaders", "*.glsl")
        .Select(path => Path.ChangeExtension(Path.GetRelativePath(Path.Combine(Assets.Root, "shaders"), path), null).Replace('\\', '/'));

    static bool UsesTime(string text)
    {
        for (var at = text.IndexOf("time"); at >= 0; at = text.IndexOf("time", at + 4))
            if (!IsPartOfName(text.ElementAtOrDefault(at - 1)) && !IsPartOfName(text.ElementAtOrDefault(at + 4)))
                return true;
        return false;

        static bool IsPartOfName(char character) => char.IsLetterOrDigit(character) || character == '_';
    }

    void ReadLine(ReadOnlySpan<char> line)
    {
        if (line.StartsWith("// queue "))
            Queue = int.Parse(line[9..], CultureInfo.InvariantCulture);
        else if (line.StartsWith("// rate "))
            rate = int.Parse(line[8..], CultureInfo.InvariantCulture);
        else if (line is "// mask")
            IsMask = KnowsStencil = true;
        else if (line is "// masked")
            KnowsStencil = true;
        else if (line is "// whole")
            NeedsWhole = true;
        else if (line.StartsWith("uniform "))
        {
            var words = line[8..line.IndexOf(';')].ToString().Split(' ');
            var comment = line.IndexOf("//");
            float[] start = comment < 0 ? [] : [.. line[(comment + 2)..].ToString().Split(',').Select(number => float.Parse(number, CultureInfo.InvariantCulture))];
            if (words[0] == "mat4")
                Defaults.SetMatrix(words[1], Matrix4x4.Identity);
            else if (words[0] == "sampler2D")
                Defaults.SetTexture(words[1], null);
            else
                Defaults.SetVector(words[1], new(start.ElementAtOrDefault(0), start.ElementAtOrDefault(1), start.ElementAtOrDefault(2), start.ElementAtOrDefault(3)));
        }
    }

    public override string ToString() => Name;
}
