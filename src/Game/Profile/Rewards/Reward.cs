/*
 * Holds a list of item counts that features fill and RewardUtils merges, credits and reports. Both
 * indexers and the enumeration hand out the live elements of that one list, so changing an element
 * changes the reward.
 */
namespace Lirra.Game;

/// <summary>What a feature grants: items with their counts.</summary>
public sealed class Reward : IEnumerable<Reward.RewardElement>
{
    public sealed class RewardElement
    {
        public string itemId = "";

        /// <summary>Units of the item, or minutes for an item whose count is a time.</summary>
        public long count;

        public RewardElement() { }
        public RewardElement(string itemId, long count) => (this.itemId, this.count) = (itemId, count);
    }

    public List<RewardElement> elements = [];

    public RewardElement this[int index] => elements[index];
    /// <summary>
    /// Finds the first match, or null. FromKeyValuePairs merges nothing: the pairs gold 5 and gold
    /// 3 stay two elements, and this gives the 5.
    /// </summary>
    public RewardElement? this[string itemId] => elements.Find(element => element.itemId == itemId);

    public static Reward FromKeyValue(string itemId, long count)
    {
        var reward = new Reward();
        RewardUtils.Add(reward, itemId, count);
        return reward;
    }

    public static Reward FromKeyValuePairs(IEnumerable<KeyValuePair<string, long>> pairs)
        => new() { elements = [.. pairs.Select(pair => new RewardElement(pair.Key, pair.Value))] };

    public IEnumerator<RewardElement> GetEnumerator() => elements.GetEnumerator();
    IEnumerator IEnumerable.GetEnumerator() => GetEnumerator();
}
