/*
 * Checks the random helpers: draws by weight and by chance, an order without repeats, and values
 * fixed by seed and key. Where chance is free, many draws are counted against wide ranges. Where a
 * seed rules, exact values are expected.
 */
namespace Lirra.Tests.Core;

public class RandomTests
{
    sealed class Thing(float weight) : IHaveWeight
    {
        public float Weight { get; set; } = weight;
    }

    [Fact]
    public void DrawsByWeight()
    {
        var weights = new RandomWeights<string>();
        Assert.Null(weights.RandomNext());
        weights.AddWeight("rare", 1);
        weights.AddWeight("often", 3);
        weights.AddWeight("never", 0);
        var draws = Enumerable.Range(0, 4000).CountBy(_ => weights.RandomNext()!).ToDictionary();
        // A weight of 1 in 4 gives about 1000 of 4000 draws; chance strays by some 27, so 150
        // either way leaves ample room.
        Assert.InRange(draws["rare"], 850, 1150);
        Assert.False(draws.ContainsKey("never"));

        var chances = new RandomProbability<string>();
        chances.AddProbability("A", 30);
        chances.AddProbability("B", 20);
        // Chances of 30 and 20 leave 50 of 100 for nothing, so about 2000 draws are null.
        Assert.InRange(Enumerable.Range(0, 4000).Count(_ => chances.RandomNext() == null), 1850, 2150);

        Thing[] things = [new(1), new(1), new(1)];
        WeightedRandom.RedistributeWeights(things, things[1], new(1, 2));
        Assert.Equal([2, 1, 2], things.Select(thing => thing.Weight));
        Assert.Same(things[0], WeightedRandom.GetWeightedRandom([things[0]]));
    }

    [Fact]
    public void VisitsWithoutRepeatingTheLast()
    {
        for (var count = 2; count < 8; count++)
        {
            var order = new RandomPrime<int>([.. Enumerable.Range(0, count)]);
            var visits = Enumerable.Range(0, 500).Select(_ => order.GetNext()).ToArray();
            // Pairs each visit with the next one.
            Assert.All(visits.Zip(visits.Skip(1)), pair => Assert.NotEqual(pair.First, pair.Second));
            Assert.Equal(count, visits.Distinct().Count());
        }
    }

    [Fact]
    public void TheSameSeedAndKeyGiveTheSameValue()
    {
        var random = new URandom(77);
        var keyed = random.Value("treasure");
        // A draw without a key moves the sequence on, which must not alter keyed values.
        random.Value();
        Assert.Equal(keyed, random.Value("treasure"));
        Assert.NotEqual(keyed, new URandom(78).Value("treasure"));

        Assert.Equal(-129736, new URandom(0).Seed());
        Assert.Equal(0.3983197f, new URandom(0).Value(), 6);
        // Bounds may come in either order, and both ends can be drawn.
        var ends = Enumerable.Range(0, 500).Select(n => random.Range(3, 1, $"{n}")).ToHashSet();
        Assert.Equal([1, 2, 3], ends.Order());
    }
}
