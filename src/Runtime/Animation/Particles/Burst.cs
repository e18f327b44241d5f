using System.Globalization;

namespace Lirra.Runtime;

/// <summary>
/// An effect of particles, written in assets/effects as the designer's table has it, parts with semicolons between:
/// <c>5 petal @5 v5.5 t13 .42>.12 g9 #fff2c0</c> is count and look, then in any order @ delay and t life in frames, v speed and
/// g fall a second, size from>to, and colour (#own: that of the thing that bursts). Lengths count in slots.
/// </summary>
public sealed class Burst
{
    /// <summary>Of one part, which start together.</summary>
    const int MostParticles = 1000;

    static Lazy<Dictionary<string, Burst>> all = new(ReadAll);

    Burst(string name, BurstPart[] parts, float every, bool isThrown) => (Name, Parts, Every, IsThrown) = (name, parts, every, isThrown);

    public string Name { get; }
    public IReadOnlyList<BurstPart> Parts { get; }

    /// <summary>Seconds after which it is thrown again while the view plays; 0: once.</summary>
    public float Every { get; }

    /// <summary>Flies upwards out of a corner, in the direction of the view, instead of to all sides.</summary>
    public bool IsThrown { get; }

    /// <summary>Seconds until the last part starts.</summary>
    public float Duration => Parts.Max(part => part.Delay);

    /// <summary>Seconds that its longest particles live.</summary>
    public float Lifetime => Parts.Max(part => part.Life);

    public static IEnumerable<string> Names => All.Keys;

    public static Burst Find(string name)
        => All.TryGetValue(name, out var burst) ? burst : throw new KeyNotFoundException($"There is no burst '{name}' in assets/effects");

    static Dictionary<string, Burst> All => all.Value;

    internal static void Forget() => all = new(ReadAll);

    static Dictionary<string, Burst> ReadAll()
    {
        var looks = new Dictionary<string, ParticleLook>();
        var found = new Dictionary<string, Burst>();
        var files = Assets.Texts("effects").ToArray();
        foreach (var element in files.SelectMany(file => file.Children))
            if (element.Name == "Look")
                looks[Name(element)] = ReadLook(element);
        foreach (var element in files.SelectMany(file => file.Children))
            if (element.Name == "Burst" && !found.TryAdd(Name(element), Read(element, looks)))
                throw new AssetException(element, $"there is another burst named '{element["name"]}'");
            else if (element.Name is not ("Burst" or "Look"))
                throw new AssetException(element, $"effects are Look and Burst, not '{element.Name}'");
        return found;

        static string Name(Markup element) => element["name"] ?? throw new AssetException(element, "it needs a name");
    }

    static ParticleLook ReadLook(Markup element)
    {
        var sprites = (element["sprites"] ?? $"effects/{element["name"]}").Split(' ', StringSplitOptions.RemoveEmptyEntries);
        return new(element["name"]!, [.. sprites.Select(sprite => (Sprite)AuthoredText.Parse(typeof(Sprite), sprite, element)!)],
            [.. (element["colors"] ?? "").Split(' ', StringSplitOptions.RemoveEmptyEntries).Select(color => (Color)AuthoredText.Parse(typeof(Color), color, element)!)],
            element["motion"] is { } motion ? (ParticleMotion)AuthoredText.Parse(typeof(ParticleMotion), motion, element)! : ParticleMotion.Tumble,
            Flag("light"), Flag("behind"), Flag("shrinks"));

        bool Flag(string name) => element[name] is { } text && (bool)AuthoredText.Parse(typeof(bool), text, element)!;
    }

    static Burst Read(Markup element, Dictionary<string, ParticleLook> looks)
    {
        foreach (var key in element.Attributes.Keys)
            if (key is not ("name" or "parts" or "every" or "thrown"))
                throw new AssetException(element, $"a burst has no '{key}': it has name, parts, every, thrown");
        var parts = (element["parts"] ?? "").Split(';', StringSplitOptions.RemoveEmptyEntries | StringSplitOptions.TrimEntries);
        if (parts.Length == 0)
            throw new AssetException(element, "a burst needs parts");
        var every = element["every"] is { } text ? (float)AuthoredText.Parse(typeof(float), text, element)! * Keys.Frame : 0;
        if (every is not (0 or >= Keys.Frame))
            throw new AssetException(element, "a burst comes again after a frame at the earliest: every=\"1\"");
        return new(element["name"]!, [.. parts.Select(part => ReadPart(part, element, looks))], every, element["thrown"] == "true");
    }

    static BurstPart ReadPart(string text, Markup at, Dictionary<string, ParticleLook> looks)
    {
        var words = text.Split(' ', StringSplitOptions.RemoveEmptyEntries);
        if (words.Length < 2 || !int.TryParse(words[0], out var count) || count > MostParticles)
            throw new AssetException(at, $"'{text}' needs a count, up to {MostParticles}, and a look first: 5 petal ...");
        if (!looks.TryGetValue(words[1], out var look))
            throw new AssetException(at, $"there is no look '{words[1]}': there are {string.Join(", ", looks.Keys)}");
        var part = new BurstPart(look, count);
        foreach (var word in words.AsSpan(2))
            part = word[0] switch
            {
                '@' => part with { Delay = Number(word[1..]) * Keys.Frame },
                'v' => part with { Speed = Number(word[1..]) },
                't' => part with { Life = Number(word[1..]) * Keys.Frame },
                'g' => part with { Fall = Number(word[1..]) },
                '#' when word == "#own" => part with { IsOwnColor = true },
                '#' => part with { Color = (Color)AuthoredText.Parse(typeof(Color), word, at)! },
                _ when word.IndexOf('>') is > 0 and var mark => part with { From = Number(word[..mark]), To = Number(word[(mark + 1)..]) },
                _ => throw new AssetException(at, $"'{word}' is none of @delay, vspeed, tlife, gfall, from>to, #colour"),
            };
        return part.Life > 0 ? part : throw new AssetException(at, $"'{text}' needs a life: t10");

        float Number(string number) => float.TryParse(number, CultureInfo.InvariantCulture, out var value) ? value
            : throw new AssetException(at, $"'{number}' in '{text}' is not a number");
    }

    public override string ToString() => Name;
}

/// <summary>Particles of one look that start together. Seconds and slots.</summary>
public sealed record BurstPart(ParticleLook Look, int Count)
{
    public float Delay { get; init; }
    public float Life { get; init; }
    public float Speed { get; init; }
    public float Fall { get; init; }

    /// <summary>Width at the start and at the end.</summary>
    public float From { get; init; } = 1;

    public float To { get; init; } = 1;

    /// <summary>None: those of the look.</summary>
    public Color? Color { get; init; }

    /// <summary>Takes the colour of what bursts.</summary>
    public bool IsOwnColor { get; init; }
}
