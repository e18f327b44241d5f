/*
 * Converts attribute text to typed values through one table of readers keyed by type. Parse
 * unwraps nullable types, then tries the table, then enums, and reports a failed conversion as an
 * AssetException that carries the markup's place. Register writes to the table that Parse and
 * Knows read, so a type has to be registered before markup that uses it is read.
 */
using System.Globalization;

namespace Lirra.Runtime;

/// <summary>Turns the text of an attribute into a value. Each part of the program adds the types that it knows.</summary>
public static class AuthoredText
{
    /// <summary>
    /// Looked up by exact type, so a subclass needs an entry of its own. The invariant culture
    /// makes "1.5" mean the same on every machine. A Vector3 may leave out its third number: "3,4"
    /// gives (3, 4, 0).
    /// </summary>
    static readonly Dictionary<Type, Func<string, object?>> readers = new()
    {
        [typeof(string)] = text => text,
        [typeof(bool)] = text => bool.Parse(text),
        [typeof(int)] = text => int.Parse(text, CultureInfo.InvariantCulture),
        [typeof(long)] = text => long.Parse(text, CultureInfo.InvariantCulture),
        [typeof(float)] = text => float.Parse(text, CultureInfo.InvariantCulture),
        [typeof(double)] = text => double.Parse(text, CultureInfo.InvariantCulture),
        [typeof(Vector2)] = text => Numbers(text, 2, 2) is var n ? new Vector2(n[0], n[1]) : default,
        [typeof(Vector3)] = text => Numbers(text, 2, 3) is var n ? new Vector3(n[0], n[1], n.Length > 2 ? n[2] : 0) : default,
        [typeof(Vector4)] = text => Numbers(text, 4, 4) is var n ? new Vector4(n[0], n[1], n[2], n[3]) : default,
        // Degrees, counterclockwise.
        [typeof(Quaternion)] = text => Quaternion.CreateFromAxisAngle(Vector3.UnitZ, float.DegreesToRadians(float.Parse(text, CultureInfo.InvariantCulture))),
        [typeof(Color)] = text => Color.Parse(text),
        [typeof(Padding)] = text => Padding.Parse(text),
        [typeof(Sprite)] = text => text == "" ? null : Assets.Sprite(text),
        [typeof(SoundClip)] = text => text == "" ? null : SoundClip.Find(text),
        [typeof(Texture)] = text => text == "" ? null : Texture.Of(Assets.Sprite(text)),
        [typeof(Material)] = text => text == "" ? null : Material.Find(text),
        [typeof(DrawLayer)] = text => new DrawLayer(text),
        [typeof(MotionClip)] = text => text == "" ? null : MotionClip.Find(text),
        [typeof(ClipPlayer.Entry)] = ClipPlayer.Entry.Parse,
        [typeof(SkeletonData)] = text => text == "" ? null : SkeletonData.Find(text),
        [typeof(Burst)] = text => text == "" ? null : Burst.Find(text),
        [typeof(Curve)] = Curve.Parse,
        [typeof(Keys)] = Keys.Parse,
        [typeof(ClipCall)] = ClipCall.Parse,
    };

    /// <summary>Adds a type; the reader throws with a sentence that says what is allowed.</summary>
    public static void Register<T>(Func<string, T> reader) => readers[typeof(T)] = text => reader(text);

    public static bool Knows(Type type) => readers.ContainsKey(type) || type.IsEnum || Nullable.GetUnderlyingType(type) is { } inner && Knows(inner);

    public static object? Parse(Type type, string text, Markup at)
    {
        try
        {
            // Empty text is null only here and in readers that allow it: "" suits an int? but
            // fails for an int.
            if (Nullable.GetUnderlyingType(type) is { } inner)
                return text == "" ? null : Parse(inner, text, at);
            // The table goes before the enum case, so an enum with its own reader uses that.
            if (readers.TryGetValue(type, out var reader))
                return reader(text);
            // Enum.Parse combines names separated by commas, so "A|B" becomes "A,B" and sets both
            // flags.
            if (type.IsEnum)
                return Enum.Parse(type, text.Replace('|', ','));
        }
        catch (Exception error) when (error is FormatException or ArgumentException or OverflowException or KeyNotFoundException or FileNotFoundException)
        {
            throw new AssetException(at, type.IsEnum ? $"'{text}' is not one of {string.Join(", ", Enum.GetNames(type))}" : error.Message);
        }
        throw new AssetException(at, $"a {type.Name} can't be written as text");
    }

    /// <summary>
    /// Callers index the result up to least without checking, which the count test here makes
    /// possible.
    /// </summary>
    static float[] Numbers(string text, int least, int most)
    {
        var numbers = text.Split(',').Select(part => float.Parse(part, CultureInfo.InvariantCulture)).ToArray();
        return numbers.Length >= least && numbers.Length <= most ? numbers : throw new FormatException($"'{text}' needs {least} to {most} numbers with commas");
    }
}
