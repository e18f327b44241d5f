namespace Lirra.Game;

/// <summary>
/// A share for each value of an enumeration numbered from 0. Writing one share lowers the others, so that together they stay
/// within the maximum.
/// </summary>
public class Portions<T>(float maxPortion) where T : struct, Enum
{
    static readonly T[] types = Enum.GetValues<T>();

    public float MAX_PORTION_VALUE = maxPortion;

    /// <summary>By the number of the value; what is missing at the end counts as 0.</summary>
    public List<float> items = [];

    public float this[T type]
    {
        get => Convert.ToInt32(type) is var index && index < items.Count ? items[index] : 0;
        set
        {
            var index = Convert.ToInt32(type);
            while (items.Count <= index)
                items.Add(0);
            items[index] = value;
            UpdateProportions(type);
        }
    }

    /// <summary>Takes the whole excess from each of the others.</summary>
    public void UpdateProportions(T exceptType)
    {
        var except = Convert.ToInt32(exceptType);
        var excess = GetCorrectionFromOtherItems(except);
        for (var i = 0; i < items.Count; i++)
            if (i != except)
                items[i] = MathF.Max(items[i] - excess, 0);
    }

    /// <summary>By how much all together exceed the maximum.</summary>
    public float GetCorrectionFromOtherItems(int changingItemIndex) => MathF.Max(0, items.Sum() - MAX_PORTION_VALUE);

    /// <summary>Drops the zeros at the end.</summary>
    public void CompactSerializedData()
    {
        var used = items.FindLastIndex(item => item != 0) + 1;
        items.RemoveRange(used, items.Count - used);
    }

    public List<(T type, float portion)> FindPortions() => [.. types.Select((type, index) => (type, index < items.Count ? items[index] : 0))];

    /// <returns>false when the draw met the part of the range that no share covers</returns>
    public bool Random(out T type, float maxRange)
    {
        var target = Dice.Value * maxRange;
        var sum = 0f;
        for (var i = 0; i < items.Count; i++)
            if (items[i] > 0 && target <= (sum += items[i]))
            {
                type = types[i];
                return true;
            }
        type = default;
        return false;
    }

    public List<T> GetTypes(bool onlyExistPortions) => [.. types.Where(type => !onlyExistPortions || this[type] > 0)];

    public Portions<T> GetClone()
    {
        var clone = (Portions<T>)MemberwiseClone();
        clone.items = [.. items];
        return clone;
    }
}
