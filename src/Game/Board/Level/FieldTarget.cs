/*
 * Gives each goal a level can set its own bit, so that one value holds several at once: Sugar with
 * Jam is 4 + 64 = 68.
 */
namespace Lirra.Game;

/// <summary>Kinds of level targets, one bit each. The numbers are part of the level files.</summary>
[Flags]
public enum FieldTarget
{
    None = 0,
    Endless = 1,
    Chip = 1 << 1,
    Sugar = 1 << 2,
    Block = 1 << 3,
    Branch = 1 << 4,
    Jelly = 1 << 5,
    Jam = 1 << 6,
    Duel = 1 << 7,
    AllBoosters = 1 << 8,
    Cocoa = 1 << 9,
    Sugar2 = 1 << 10,
    Sugar3 = 1 << 11,
    Treasure = 1 << 12,
    Oyster = 1 << 13,
    WaterDrop = 1 << 14,
    Lantern = 1 << 15,
    Coffee = 1 << 16,
    /// <summary>
    /// A bit of its own, not Cocoa and Coffee combined: testing for either of those doesn't find
    /// it.
    /// </summary>
    CocoaAndCoffee = 1 << 17,
    FogSimpleAndComplex = 1 << 18,
    FogSimple = 1 << 19,
    FogComplex = 1 << 20,
    DrinkCoffee = 1 << 21,
    SurpriseHat = 1 << 22,
    Partition = 1 << 23,
    WatchChip = 1 << 24,
    MoveChip = 1 << 25,
    RoseBush = 1 << 26,
    Ice = 1 << 27,
    Ladybug = 1 << 28,
}
