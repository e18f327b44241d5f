namespace Lirra.Game;

/// <summary>Look-ups that answer with a default instead of failing, and picks by a key. Results are new containers of the caller's own.</summary>
public static partial class Collections
{
    public static void Set<TKey, TValue>(this IDictionary<TKey, TValue> dictionary, TKey key, TValue value) => dictionary[key] = value;

    public static TValue? Get<TKey, TValue>(this IDictionary<TKey, TValue> dictionary, TKey key)
        => dictionary.TryGetValue(key, out var value) ? value : default;

    /// <summary>What is missing is made and kept.</summary>
    public static TValue GetAndAdd<TKey, TValue>(this IDictionary<TKey, TValue> dictionary, TKey key) where TValue : new()
        => dictionary.TryGetValue(key, out var value) ? value : dictionary[key] = new();

    public static void AddPairs<TKey, TValue>(this IDictionary<TKey, TValue> target, IDictionary<TKey, TValue> source)
    {
        foreach (var (key, value) in source)
            target[key] = value;
    }

    /// <summary>A dictionary without the pairs that meet the condition; the given one keeps them.</summary>
    public static Dictionary<TKey, TValue>? RemoveAll<TKey, TValue>(this IDictionary<TKey, TValue>? dictionary, Func<KeyValuePair<TKey, TValue>, bool> condition)
        where TKey : notnull => dictionary == null ? null : new(dictionary.Where(pair => !condition(pair)));

    /// <summary>How many meet the filter.</summary>
    public static int Count<T>(this ICollection<T>? collection, Func<T, bool> filter) => collection == null ? 0 : Enumerable.Count(collection, filter);

    /// <summary>The first with the lowest key.</summary>
    public static T? GetMin<T>(this IEnumerable<T>? sequence, Func<T, int> key) => Best(sequence, key, int.MaxValue, static (a, b) => a < b);

    public static T? GetMin<T>(this IEnumerable<T>? sequence, Func<T, float> key) => Best(sequence, key, float.MaxValue, static (a, b) => a < b);

    /// <summary>The first with the highest key.</summary>
    public static T? GetMax<T>(this IEnumerable<T>? sequence, Func<T, int> key) => Best(sequence, key, int.MinValue, static (a, b) => a > b);

    /// <summary>Keys at or below -2147483648 never win.</summary>
    public static T? GetMax<T>(this IEnumerable<T>? sequence, Func<T, float> key) => Best(sequence, key, int.MinValue, static (a, b) => a > b);

    static T? Best<T, TKey>(IEnumerable<T>? sequence, Func<T, TKey> key, TKey start, Func<TKey, TKey, bool> isBetter)
    {
        T? best = default;
        foreach (var item in sequence ?? [])
            if (key(item) is var value && isBetter(value, start))
                (best, start) = (item, value);
        return best;
    }

    public static void ForEach<T>(this IEnumerable<T>? sequence, Action<T> action)
    {
        if (sequence != null)
            foreach (var item in sequence)
                action(item);
    }

    public static bool Contains<T>(this IEnumerable<T> sequence, Func<T, bool> predicate) => sequence.Any(predicate);

    /// <summary>The default when there is no such place.</summary>
    public static T? Get<T>(this ICollection<T> collection, int index)
        => collection == null ? throw new ArgumentException("Collection is null") : collection.ElementAtOrDefault(index);

    public static List<T> Swap<T>(this ICollection<T> collection, int from, int to)
    {
        var swapped = collection == null ? throw new ArgumentException("Collection is null") : new List<T>(collection);
        (swapped[from], swapped[to]) = (swapped[to], swapped[from]);
        return swapped;
    }

    public static int IndexOf<T>(this T[] array, T value)
        => array is { Length: > 0 } ? Array.IndexOf(array, value) : throw new ArgumentException("Array is null or empty");

    public static string Join(this IEnumerable<string> sequence, string separator) => string.Join(separator, sequence);

    public static bool IsNullOrEmpty<T>(this ICollection<T>? collection) => collection is not { Count: > 0 };

    /// <summary>Everything that the enumerator still yields.</summary>
    public static List<T> ToList<T>(this IEnumerator<T> enumerator)
    {
        var list = new List<T>();
        while (enumerator.MoveNext())
            list.Add(enumerator.Current);
        try
        {
            enumerator.Reset();
        }
        catch (NotSupportedException)
        {
            // Most can be read only once.
        }
        return list;
    }

    public static List<T> ToList<T>(Func<IEnumerator<T>> enumerator)
    {
        var list = new List<T>();
        for (var items = enumerator(); items.MoveNext();)
            list.Add(items.Current);
        return list;
    }

    /// <summary>The elements of a class, also from enumerators among the elements.</summary>
    public static IEnumerable<T> Collect<T>(this IEnumerator enumerator)
    {
        while (enumerator.MoveNext())
            if (enumerator.Current is T found)
                yield return found;
            else if (enumerator.Current is IEnumerator inner)
                foreach (var item in inner.Collect<T>())
                    yield return item;
    }
}
