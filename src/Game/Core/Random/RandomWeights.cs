namespace Lirra.Game;

/// <summary>Draws among ids by whole-number weights.</summary>
public sealed class RandomWeights<T> where T : notnull
{
    readonly OrderedDictionary<T, int> _weights = [];
    int _range;

    public int Count => _weights.Count;

    public void AddWeight(T id, int weight)
    {
        _weights.Add(id, weight);
        _range += weight;
    }

    public void Clear()
    {
        _weights.Clear();
        _range = 0;
    }

    /// <summary>The default value when the weights add up to nothing.</summary>
    public T? RandomNext()
    {
        if (_range == 0)
            return default;
        var left = Dice.Range(0, _range);
        foreach (var (id, weight) in _weights)
        {
            if (left < weight)
                return id;
            left -= weight;
        }
        return default;
    }
}
