using System.Globalization;

namespace Lirra.Runtime;

/// <summary>How a value is reached: written as the letter behind a key ("4:1.2o").</summary>
public enum KeyEase
{
    /// <summary>No letter: sine in and out.</summary>
    Soft,

    /// <summary>"o": quadratic, quick at first.</summary>
    Out,

    /// <summary>"i": quadratic, slow at first.</summary>
    In,

    /// <summary>"l": at an even pace.</summary>
    Linear,

    /// <summary>"h": the value before is held, then changes at once.</summary>
    Hold,
}

public readonly record struct KeyPoint(float Time, float Value, KeyEase Ease = KeyEase.Soft);

/// <summary>A number over time. Before its first key and after its last one it holds their values.</summary>
public sealed class Keys(KeyPoint[] keys)
{
    /// <summary>Authored times are frames of this length.</summary>
    public const float Frame = 1f / 30;

    public IReadOnlyList<KeyPoint> All => keys;
    public float First => keys[0].Value;
    public float Last => keys[^1].Value;
    public float End => keys[^1].Time;

    public float At(float time)
    {
        if (time <= keys[0].Time)
            return keys[0].Value;
        for (var i = 1; i < keys.Length; i++)
            if (time < keys[i].Time)
            {
                var (from, to) = (keys[i - 1], keys[i]);
                return from.Value + (to.Value - from.Value) * Shape(to.Ease, (time - from.Time) / (to.Time - from.Time));
            }
        return keys[^1].Value;
    }

    static float Shape(KeyEase ease, float t) => ease switch
    {
        KeyEase.Out => Tween.Out(t),
        KeyEase.In => Tween.In(t),
        KeyEase.Linear => t,
        KeyEase.Hold => 0,
        _ => Tween.Soft(t),
    };

    /// <summary>The same keys with other values.</summary>
    public Keys Map(Func<float, float> value) => new([.. keys.Select(key => key with { Value = value(key.Value) })]);

    /// <summary>The same keys without anything in between.</summary>
    public Keys Held() => new([.. keys.Select(static key => key with { Ease = KeyEase.Hold })]);

    /// <summary>Reads "0:.6 4:1o": frame, value, and the letter of how it is reached.</summary>
    public static Keys Parse(string text)
    {
        var keys = Split(text).Select(key =>
        {
            var ease = key.Value.Length > 0 ? key.Value[^1] switch
            {
                'o' => KeyEase.Out,
                'i' => KeyEase.In,
                'l' => KeyEase.Linear,
                'h' => KeyEase.Hold,
                _ => KeyEase.Soft,
            } : KeyEase.Soft;
            var number = ease == KeyEase.Soft ? key.Value : key.Value[..^1];
            return float.TryParse(number, CultureInfo.InvariantCulture, out var value)
                ? new KeyPoint(key.Frame * Frame, value, ease)
                : throw new FormatException($"'{key.Value}' is not a value: write a number, then o, i, l, h or nothing");
        }).ToArray();
        return new(keys);
    }

    /// <summary>The parts "frame:value" of a text, in rising order of their frames.</summary>
    internal static IEnumerable<(float Frame, string Value)> Split(string text)
    {
        var last = float.MinValue;
        var any = false;
        foreach (var part in text.Split(' ', StringSplitOptions.RemoveEmptyEntries))
        {
            var colon = part.IndexOf(':');
            if (colon < 1 || !float.TryParse(part.AsSpan(0, colon), CultureInfo.InvariantCulture, out var frame) || frame < last)
                throw new FormatException($"'{part}' is not a key: write frame:value, the frames rising");
            last = frame;
            any = true;
            yield return (frame, part[(colon + 1)..]);
        }
        if (!any)
            throw new FormatException("a track needs at least one key");
    }
}
