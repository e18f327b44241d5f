/*
 * Computes small values for callers: the wait until a clock time, edited or random text, timer
 * text and vector conversions. Each helper works from its arguments, apart from the current time
 * and the shared random source, and changes no state.
 */
using System.Globalization;

namespace Lirra.Game;

public static partial class Utils
{
    const string KeyCharacters = "abcdefghijklmnopqrstuvwxyzABCDEFGHIJKLMNOPQRSTUVWXYZ1234567890";

    /// <summary>How long until the local clock next shows that time: more than nothing, at most a day.</summary>
    public static TimeSpan GetDelay(int hours, int minutes, int seconds) => GetDelay(DateTime.Now, hours, minutes, seconds);

    internal static TimeSpan GetDelay(DateTime now, int hours, int minutes, int seconds)
    {
        // Hours, minutes or seconds outside the clock's range throw here.
        var target = new DateTime(now.Year, now.Month, now.Day, hours, minutes, seconds);
        // At exactly the target time this gives a full day, not zero.
        return (now >= target ? target.AddDays(1) : target) - now;
    }

    /// <summary>The text with one character replaced; unchanged when it is shorter.</summary>
    public static string StringReplaceAt(string value, int index, char newchar)
        => index >= value.Length ? value : string.Create(value.Length, (value, index, newchar), static (text, of) =>
        {
            of.value.CopyTo(text);
            text[of.index] = of.newchar;
        });

    /// <summary>
    /// The random source rejects a negative length, so the check turns it into an empty text.
    /// </summary>
    public static string GenerateKey(int length) => length > 0 ? Random.Shared.GetString(KeyCharacters, length) : "";

    /// <summary>Minutes and seconds, rounded up: "01:02".</summary>
    public static string ToTimerFormat(float _t)
    {
        // Rounding comes before the split so that it carries into the minutes: 59.2 becomes 60 and
        // gives "01:00", not "00:60".
        var t = MathF.Ceiling(_t);
        var minutes = (int)MathF.Floor(t / 60);
        var seconds = (int)(t - minutes * 60);
        return Padded(minutes) + ":" + Padded(seconds);

        // Pads but never cuts: 6000 seconds give "100:00".
        static string Padded(int number) => number.ToString(CultureInfo.InvariantCulture).PadLeft(2, '0');
    }

    public static object? GetDataValueForKey(Dictionary<string, object> dict, string key) => dict.GetValueOrDefault(key);

    public static Vector2 Vector3to2(Vector3 vector) => new(vector.X, vector.Y);

    public static Vector3 ScaleVector(Vector3 original, float x, float y, float z) => original * new Vector3(x, y, z);
}
