namespace Lirra.Game;

/// <summary>
/// Random numbers that can be had again: the same seed and key always give the same value, whatever was drawn before. Calls
/// without a key walk one sequence.
/// </summary>
public sealed class URandom(int seed)
{
    const int _m = 325648, _c = 270312, _a = 123856;

    public int seed = seed;
    int _last = seed;

    public URandom() : this(Dice.Range(int.MinValue, int.MaxValue)) { }

    public static URandom main { get; } = new();

    public readonly record struct Event<T>(T info, float probability);

    static int GetHash(string key)
    {
        // Fixed, so that keyed values outlive the run.
        var hash = 5381;
        foreach (var letter in key)
            hash = unchecked(hash * 33 ^ letter);
        return hash;
    }

    public static int GetCode(string key)
    {
        var v = GetHash(key) % 9651348;
        return (int)(MathF.Pow(v, 3f) % 7645289f);
    }

    int Next(string? key) => string.IsNullOrEmpty(key) ? _last = unchecked(_a * _last + _c) % _m : unchecked(seed + GetCode(key));

    public int Seed(string? key = null) => unchecked(_a * Next(key) + _c) % _m;

    /// <summary>0 to 1, the upper end excluded.</summary>
    public float Value(string? key = null) => MathF.Abs((float)unchecked(_a * Next(key) + _c) % _m) / _m;

    public bool Chance(float probability, string? key = null) => Value(key) < probability;

    public float Range(float min, float max, string? key = null)
    {
        var (low, high) = (MathF.Min(min, max), MathF.Max(min, max));
        return low + (high - low) * Value(key);
    }

    /// <summary>Both ends included.</summary>
    public int Range(int min, int max, string? key = null)
    {
        var (low, high) = (Math.Min(min, max), Math.Max(min, max));
        return (int)MathF.Floor(low + ((float)high + 1 - low) * Value(key));
    }

    public URandom NewRandom(string? key = null) => new(Seed(key));

    public T? ValueRange<T>(string? key, T[] values) => values.Length == 0 ? default : values[Range(0, values.Length - 1, key)];

    public T? ValueByProbability<T>(List<Event<T>>? events, string? key = null)
    {
        if (events == null)
            return default;
        var left = events.Sum(one => one.probability) * Value(key);
        foreach (var one in events)
            if ((left -= one.probability) <= 0)
                return one.info;
        return default;
    }
}
