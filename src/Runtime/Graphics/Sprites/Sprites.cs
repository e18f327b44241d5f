/*
 * Finds sprites by name and makes each from its SVG when it is first asked for. A name that isn't
 * cached goes to LoadSprite, which takes origin and size from the head of the file, applies the
 * attributes that the settings hold for that name, and then checks the size. All settings are read
 * and checked together at the first load, so one bad entry there stops sprites that it doesn't
 * even name.
 */
using System.Collections.Concurrent;
using System.Globalization;
using System.Text;

namespace Lirra.Runtime;

// Sprites: assets/sprites/FOLDER/NAME.svg, with what the files can't say by themselves in assets/sprites/sprites.xml.
public static partial class Assets
{
    /// <summary>
    /// Threads that ask for the same new name at once may each run LoadSprite, but one result is
    /// kept and handed to all. A load that throws leaves no entry, so the next call tries again.
    /// </summary>
    static readonly ConcurrentDictionary<string, Sprite> sprites = [];
    /// <summary>
    /// The Lazy keeps an exception from reading and throws it again at each use, until this field
    /// gets a new one.
    /// </summary>
    static Lazy<Dictionary<string, Markup>> spriteSettings = new(ReadSpriteSettings);

    /// <summary>The sprite of that folder and name: "board/chip-red".</summary>
    public static Sprite Sprite(string name) => sprites.GetOrAdd(name, LoadSprite);

    public static bool HasSprite(string name) => sprites.ContainsKey(name) || File.Exists(SpritePath(name));

    /// <summary>
    /// Gives names in the form that Sprite takes: "sprites/board/chip-red.svg" becomes
    /// "board/chip-red", with forward slashes on every system.
    /// </summary>
    public static IEnumerable<string> SpriteNames
        => Files("sprites", "*.svg").Select(path => Path.ChangeExtension(Path.GetRelativePath(Path.Combine(Root, "sprites"), path), null).Replace('\\', '/'));

    static string SpritePath(string name) => Locate($"sprites/{name}.svg");

    static Sprite LoadSprite(string name)
    {
        var path = SpritePath(name);
        if (name.Length == 0 || !File.Exists(path))
            throw new KeyNotFoundException($"There is no sprite '{name}': {ShownAs(path)} is missing");
        var box = ReadViewBox(path);
        var sprite = new Sprite(name, path, new(box.X, box.Y), new(box.Z, box.W));
        if (SpriteSettings.GetValueOrDefault(name) is { } settings)
            Apply(settings, sprite);
        // Asked as "not above zero" so that NaN fails as well.
        if (!(sprite.Drawn.X > 0 && sprite.Drawn.Y > 0))
            throw new AssetException(ShownAs(path), 1, "the picture has no size");
        return sprite;
    }

    static Dictionary<string, Markup> SpriteSettings => spriteSettings.Value;

    static Dictionary<string, Markup> ReadSpriteSettings()
    {
        var found = new Dictionary<string, Markup>();
        foreach (var item in Texts("sprites").SelectMany(static file => file.Children))
        {
            var name = item["name"] ?? throw new AssetException(item, "the sprite needs a name");
            if (!File.Exists(SpritePath(name)))
                throw new AssetException(item, $"there is no sprite '{name}'");
            if (!found.TryAdd(name, item))
                throw new AssetException(item, $"'{name}' stands here twice");
        }
        return found;
    }

    static void Apply(Markup settings, Sprite sprite)
    {
        foreach (var (key, text) in settings.Attributes)
            switch (key)
            {
                case "name":
                    break;
                case "pivot":
                    // Authored in pixels from the top left, kept as shares from the bottom left:
                    // 50 and 25 in a picture of 200 by 100 become 0.25 and 0.75.
                    var point = (Vector2)AuthoredText.Parse(typeof(Vector2), text, settings)! / sprite.Pixels;
                    sprite.Pivot = new(point.X, 1 - point.Y);
                    break;
                case "slices":
                    sprite.Slices = (Vector4)AuthoredText.Parse(typeof(Vector4), text, settings)!;
                    break;
                case "overhang":
                    sprite.Overhang = (Vector4)AuthoredText.Parse(typeof(Vector4), text, settings)!;
                    break;
                case "detail":
                    sprite.Detail = (float)AuthoredText.Parse(typeof(float), text, settings)!;
                    if (sprite.Detail is not (> 0 and <= 1))
                        throw new AssetException(settings, "'detail' is a share, more than 0 and up to 1");
                    break;
                default:
                    throw new AssetException(settings, $"a sprite has no '{key}': it has name, pivot, slices, overhang, detail");
            }
    }

    /// <summary>The viewBox stands in the file's first line, so no more than that is read.</summary>
    static Vector4 ReadViewBox(string path)
    {
        // A viewBox that doesn't end within these 1024 bytes counts as missing.
        Span<byte> head = stackalloc byte[1024];
        using (var file = File.OpenHandle(path))
            head = head[..RandomAccess.Read(file, head, 0)];
        var text = Encoding.UTF8.GetString(head);
        // Nine is the length of viewBox= and its opening quote. Not found is -1, which makes start
        // 8, and the next line takes anything below 9 as missing. The value ends at the same kind
        // of quote that opened it.
        var start = text.IndexOf("viewBox=", StringComparison.Ordinal) + 9;
        var end = start < 9 ? -1 : text.IndexOf(text[start - 1], start);
        var numbers = end < 0 ? [] : text[start..end].Split([' ', ','], StringSplitOptions.RemoveEmptyEntries);
        if (numbers.Length != 4)
            throw new AssetException(ShownAs(path), 1, "the picture needs a viewBox with four numbers at its start");
        return new(Number(numbers[0]), Number(numbers[1]), Number(numbers[2]), Number(numbers[3]));

        // A point is the decimal sign here, whatever the system's language.
        static float Number(string number) => float.Parse(number, CultureInfo.InvariantCulture);
    }
}
