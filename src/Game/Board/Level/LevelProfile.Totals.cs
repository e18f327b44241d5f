namespace Lirra.Game;

// How much of everything the level holds over all its fields. The interface asks all the time, so contents are counted once a load.
public sealed partial class LevelProfile
{
    Dictionary<string, int> totals = [];

    public int slotsCountTotal => fields.Sum(one => one.slots.Count);
    public int jellyCountTotal => Total(FieldTarget.Jelly);
    public int blockCountTotal => Total(FieldTarget.Block);
    public int ladybugCountTotal => Total(FieldTarget.Ladybug);
    public int iceCountTotal => Total(FieldTarget.Ice);
    public int fogSimpleCountTotal => Total(FieldTarget.FogSimple);
    public int fogComplexCountTotal => Total(FieldTarget.FogComplex);
    public int fogSimpleAndComplexCountTotal => Total(FieldTarget.FogSimpleAndComplex);
    public int coffeeCountTotal => Total(FieldTarget.Coffee);
    public int cocoaCountTotal => Total(FieldTarget.Cocoa);
    public int cocoaAndCoffeeCountTotal => Total(FieldTarget.CocoaAndCoffee);
    public int branchCountTotal => Total(FieldTarget.Branch);
    public int watchCountTotal => Total(FieldTarget.WatchChip);
    public int partitionCountTotal => Total(FieldTarget.Partition);
    public int treasureCountTotal => Total(FieldTarget.Treasure);
    public int roseBushCountTotal => Total(FieldTarget.RoseBush);
    public int lanternCountTotal => Total(FieldTarget.Lantern);
    public bool hasCoffeeCup => Total(FieldTarget.DrinkCoffee) > 0;

    internal IEnumerable<SlotSettings> Slots => fields.SelectMany(one => one.slots);
    internal IEnumerable<T> GroupsOf<T>() where T : Group => fields.SelectMany(one => one.GetGroups<T>());

    /// <summary>How many of the target the level holds or asks for.</summary>
    public int Total(FieldTarget target) => TargetKinds.Of(target).InLevel(this);

    /// <summary>Counts slots, not contents: a slot that holds the same twice counts once.</summary>
    internal int SlotsWith(string content)
    {
        if (!totals.TryGetValue(content, out var total))
            totals[content] = total = Slots.Count(slot => slot.holder.Have(content));
        return total;
    }

    void ForgetTotals() => totals = [];
}
