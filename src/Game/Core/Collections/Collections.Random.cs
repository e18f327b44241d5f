/*
 * Picks and shuffles elements at random, leaving the given collection as it is. Draws come from
 * Dice, or from a URandom where the caller passes one. The two count differently: the upper end is
 * excluded for Dice.Range and included for URandom.Range, hence the differing bounds. Both Unsort
 * methods rest on Shuffle, which orders indices rather than elements.
 */
namespace Lirra.Game;

public static partial class Collections
{
    /// <summary>The default for none.</summary>
    public static T? GetRandom<T>(this ICollection<T>? collection)
        => collection is { Count: > 0 } ? collection.ElementAt(Dice.Range(0, collection.Count)) : default;

    /// <summary>
    /// A sequence that is already a collection is used without copying; others are read once into
    /// an array.
    /// </summary>
    public static T? GetRandom<T>(this IEnumerable<T>? sequence) => GetRandom(sequence as ICollection<T> ?? sequence?.ToArray());

    public static T? GetRandom<T>(this IEnumerable<T>? sequence, URandom random, string? key)
        => sequence?.ToArray() is { Length: > 0 } items ? items[random.Range(0, items.Length - 1, key)] : default;

    /// <summary>Different elements, in their own order.</summary>
    public static List<T> GetRandom<T>(this ICollection<T>? collection, int count)
    {
        if (collection.IsNullOrEmpty() || count < 1)
            return [];
        if (count == 1)
            return [collection.GetRandom()!];
        if (count >= collection!.Count)
            return [.. collection];
        var chosen = new bool[collection.Count];
        // A place already chosen is drawn again without lowering the count. This ends because
        // count is below the number of elements here, so a free place remains; the closer the two
        // are, the more draws are repeated.
        for (var left = count; left > 0;)
            if (Dice.Range(0, chosen.Length) is var at && !chosen[at])
            {
                chosen[at] = true;
                left--;
            }
        return [.. collection.Where((_, index) => chosen[index])];
    }

    public static List<T> GetRandom<T>(this IEnumerable<T>? sequence, int count) => GetRandom((ICollection<T>?)sequence?.ToArray(), count);

    /// <summary>Shuffled so that nothing keeps its place.</summary>
    public static List<T>? Unsort<T>(this ICollection<T>? collection, URandom? random = null)
    {
        if (collection == null)
            return null;
        var items = collection.ToArray();
        return [.. Shuffle(items.Length, random).Select(index => items[index])];
    }

    /// <summary>
    /// The cast selects the overload for collections; without it the call would bind to this method
    /// again.
    /// </summary>
    public static Dictionary<TKey, TValue>? Unsort<TKey, TValue>(this IDictionary<TKey, TValue>? dictionary, URandom? random = null) where TKey : notnull
        => dictionary == null ? null : new(((ICollection<KeyValuePair<TKey, TValue>>)dictionary).Unsort(random)!);

    // Each place swaps with an earlier one, never with itself: the result is one cycle.
    static int[] Shuffle(int count, URandom? random)
    {
        var order = Enumerable.Range(0, count).ToArray();
        for (var i = count - 1; i > 0; i--)
        {
            // Both draws give 0 to i - 1: for i = 3 either yields 0, 1 or 2. Allowing i itself
            // would let elements stay in place. With two elements the result is always the swap; a
            // single one skips the loop and stays.
            var j = random?.Range(0, i - 1) ?? Dice.Range(0, i);
            (order[i], order[j]) = (order[j], order[i]);
        }
        return order;
    }
}
