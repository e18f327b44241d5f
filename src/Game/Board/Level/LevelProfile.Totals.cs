namespace Lirra.Game;

// How much of everything the level holds over all its fields. The interface asks all the time, so each is counted once a load.
public sealed partial class LevelProfile
{
    Dictionary<string, int> totals = [];

    public int slotsCountTotal => fields.Sum(one => one.slots.Count);
    public int jellyCountTotal => SlotsWith("Jelly");
    public int blockCountTotal => SlotsWith("Block");
    public int ladybugCountTotal => SlotsWith("Ladybug");
    public int iceCountTotal => SlotsWith("Ice");
    public int fogSimpleCountTotal => SlotsWith("FogSimple");
    public int fogComplexCountTotal => SlotsWith("FogComplex");
    public int fogSimpleAndComplexCountTotal => fogSimpleCountTotal + fogComplexCountTotal;
    public int coffeeCountTotal => SlotsWith("Coffee");
    public int cocoaCountTotal => SlotsWith("Cocoa");
    public int cocoaAndCoffeeCountTotal => cocoaCountTotal + coffeeCountTotal;
    public int branchCountTotal => SlotsWith("Branch");
    public int watchCountTotal => Kept("WatchChip", static level => level.Slots.Count(slot => slot.chipData.type == "WatchChip"));
    public int partitionCountTotal
        => Kept("Partition", static level => level.fields.Sum(one => one.partitions_horizontal.Count + one.partitions_vertical.Count));
    public int treasureCountTotal => Kept("Treasure", static level => level.Groups<TreasuresGroup>().Sum(group => group.count));
    public int roseBushCountTotal => Kept("RoseBush", static level => level.Groups<RoseBushGroup>().Count());

    /// <summary>Groups of lanterns, not lanterns.</summary>
    public int lanternCountTotal => Kept("Lantern", static level => level.Groups<LanternGroup>().Count());

    public bool hasCoffeeCup => Slots.Any(slot => slot.chipData.type == "CoffeeCup");

    IEnumerable<SlotSettings> Slots => fields.SelectMany(one => one.slots);
    IEnumerable<T> Groups<T>() where T : Group => fields.SelectMany(one => one.GetGroups<T>());

    /// <summary>Counts slots, not contents: a slot that holds the same twice counts once.</summary>
    int SlotsWith(string content)
    {
        if (!totals.TryGetValue(content, out var total))
            totals[content] = total = Slots.Count(slot => slot.holder.Have(content));
        return total;
    }

    int Kept(string name, Func<LevelProfile, int> count)
    {
        if (!totals.TryGetValue(name, out var total))
            totals[name] = total = count(this);
        return total;
    }

    void ForgetTotals() => totals = [];
}
