namespace Lirra.Game;

/// <summary>Draws among ids by percentages; what is missing to 100 is the chance of none.</summary>
public sealed class RandomProbability<T> where T : notnull
{
    readonly OrderedDictionary<T, int> _probability = [];

    public int Count => _probability.Count;

    public void AddProbability(T id, int probability) => _probability.Add(id, probability);

    public void Clear() => _probability.Clear();

    public T? RandomNext()
    {
        var left = Dice.Range(0, 100);
        foreach (var (id, probability) in _probability)
        {
            if (left < probability)
                return id;
            left -= probability;
        }
        return default;
    }
}
