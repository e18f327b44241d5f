namespace Lirra.Game;

public interface IHaveWeight
{
    float Weight { get; set; }
}

/// <summary>Picks among things that know how likely they are.</summary>
public static class WeightedRandom
{
    /// <param name="defaultValue">the weight of the thing just chosen</param>
    /// <param name="coefficient">the factor for all others</param>
    public readonly record struct RedistributionParameters(float defaultValue, float coefficient);

    public static float GetTotalWeight<T>(IReadOnlyList<T> list) where T : IHaveWeight
    {
        var total = 0f;
        foreach (var item in list)
            total += item.Weight;
        return total;
    }

    /// <summary>Null for an empty list.</summary>
    public static T? GetWeightedRandom<T>(IReadOnlyList<T> list) where T : class, IHaveWeight
    {
        var left = GetTotalWeight(list) * Dice.Value;
        foreach (var item in list)
            if ((left -= item.Weight) <= 0)
                return item;
        return list.Count > 0 ? list[^1] : null;
    }

    public static void RedistributeWeights<T>(IReadOnlyList<T> list, T selected, RedistributionParameters parameters) where T : class, IHaveWeight
    {
        foreach (var item in list)
            item.Weight = ReferenceEquals(item, selected) ? parameters.defaultValue : item.Weight * parameters.coefficient;
    }
}
