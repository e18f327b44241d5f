/*
 * Checks the collection and text helpers without a world or scene: shuffling, picking, best-of
 * searches, ranges, shares and digit grouping. The first two run on generated sizes, the others on
 * small fixed examples.
 */
using CsCheck;

namespace Lirra.Tests.Core;

public class CollectionTests
{
    [Fact]
    public void AShuffleLeavesNothingInItsPlace()
        => Gen.Int[0, 30].Sample(count =>
        {
            var items = Enumerable.Range(0, count).ToList();
            foreach (var shuffled in new[] { items.Unsort()!, items.Unsort(new URandom(count))! })
            {
                Assert.Equal(items, shuffled.Order());
                // A single item has nowhere else to go, and with none TrueForAll holds by itself.
                Assert.True(count == 1 || items.TrueForAll(item => shuffled[item] != item));
            }
        });

    [Fact]
    public void PicksDifferentElementsInTheirOrder()
        => Gen.Select(Gen.Int[0, 12], Gen.Int[-1, 14]).Sample((size, count) =>
        {
            var items = Enumerable.Range(0, size).ToList();
            var picked = items.GetRandom(count);
            // The count is clamped, not refused: -1 picks nothing, and 14 out of 12 picks all 12.
            Assert.Equal(Math.Clamp(count, 0, size), picked.Count);
            Assert.Equal(picked.Distinct().Order(), picked);
        });

    [Fact]
    public void TheFirstOfTheBestWinsAndLimitsDoNot()
    {
        (string Name, int Key)[] items = [("a", 3), ("b", 7), ("c", 7)];
        Assert.Equal("b", items.GetMax(item => item.Key).Name);
        Assert.Equal("a", items.GetMin(item => item.Key).Name);
        // A key has to beat the starting limit, so int.MaxValue never wins a minimum; below, -3e9
        // lies under the range of int and can't win a maximum either.
        Assert.Null(new[] { "x" }.GetMin(_ => int.MaxValue));
        Assert.Null(new[] { "x", "y" }.GetMax(name => name == "x" ? -3e9f : -4e9f));
    }

    [Fact]
    public void RangesNeverOverlap()
    {
        var ranges = new Intervals<Range>();
        Assert.True(ranges.AddInterval(new(1, 3)));
        // Both ends belong to a range, so 3 to 5 collides with 1 to 3; the next two fail for
        // enclosing it and for being reversed.
        Assert.False(ranges.AddInterval(new(3, 5)));
        Assert.False(ranges.AddInterval(new(0, 10)));
        Assert.False(ranges.AddInterval(new(9, 8)));
        Assert.True(ranges.AddInterval(new(4, 6)));
        Assert.True(ranges.AddInterval(new(0, 0)));
        Assert.Equal([0, 1, 4], ranges.GetIntervals().Select(range => range.min));
        var first = ranges.GetInterval(2)!;
        // A range may overlap its own old place but no other: 2 to 4 touches 4 to 6, while 2 to 3
        // is free.
        Assert.False(ranges.ChangeInterval(2, 4, first));
        Assert.True(ranges.ChangeInterval(2, 3, first));
        Assert.True(ranges.ChangeInterval(8, 9, first));
        // Moving a range doesn't sort it anew, so 8 to 9 still comes before 4 to 6.
        Assert.Equal([8, 4], ranges.GetIntervalsAfter(1).Select(range => range.min));
        Assert.Null(ranges.GetInterval(7));
    }

    sealed class Range(int min, int max) : IntervalItem
    {
        public int min { get; set; } = min;
        public int max { get; set; } = max;
    }

    enum Kind { A, B, C }

    [Fact]
    public void SharesStayWithinTheWhole()
    {
        var shares = new Portions<Kind>(1) { items = [0.1f, 0.3f, 0.4f] };
        shares[Kind.A] = 0.5f;
        // A grows by 0.4, and the other two give up 0.2 each: 0.3 becomes 0.1 and 0.4 becomes 0.2.
        Assert.Equal([0.5f, 0.1f, 0.2f], shares.items.Select(item => MathF.Round(item, 4)));
        shares[Kind.B] = 0;
        shares[Kind.C] = 0;
        shares.CompactSerializedData();
        // Compacting drops the zeros at the end, yet C, now without an entry, still reads as 0
        // below.
        Assert.Equal([0.5f], shares.items);
        Assert.Equal([Kind.A], shares.GetTypes(onlyExistPortions: true));
        Assert.Equal(0, shares[Kind.C]);
        var hits = Enumerable.Range(0, 2000).Count(_ => shares.Random(out var type, 1) && type == Kind.A);
        // A share of 0.5 gives about 1000 hits in 2000 draws; the margin of 150 keeps chance from
        // failing the test.
        Assert.InRange(hits, 850, 1150);
    }

    /// <summary>
    /// The sign counts as a character like the digits, so -123 has four and is parted after the
    /// sign.
    /// </summary>
    [Theory]
    [InlineData("", "")]
    [InlineData("123", "123")]
    [InlineData("1000", "1 000")]
    [InlineData("1234567", "1 234 567")]
    [InlineData("-123", "- 123")]
    public void GroupsDigitsFromTheRight(string number, string expected) => Assert.Equal(expected, StringUtils.CreateGroupedString(number, 3));
}
