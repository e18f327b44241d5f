/*
 * Gives each kind a number whose range decides its category: ObjectTypeOnFieldUtils takes 1000 to
 * 4999 as pieces, 5000 to 9999 as wear, 10000 to 14999 as slot contents and 15000 to 19999 as
 * objects over several slots. A new kind therefore needs a free number inside the right range.
 */
namespace Lirra.Game;

/// <summary>
/// Every kind of thing on the board. The numbers stand in level files; the names are those of the templates and of the objects
/// made from them.
/// </summary>
public enum ObjectTypeOnField
{
    None = 0,

    /// <summary>
    /// ComplexTypeOnFieldUtils builds its groups from the first to the last number of a run, such
    /// as 1000 to 1005 for the simple chips, so members of a run must stay adjacent.
    /// </summary>
    SimpleChipBlue = 1000,
    SimpleChipGreen = 1001,
    SimpleChipPink = 1002,
    SimpleChipPurple = 1003,
    SimpleChipRed = 1004,
    SimpleChipYellow = 1005,
    SurpriseHatBlue = 1006,
    SurpriseHatGreen = 1007,
    SurpriseHatPink = 1008,
    SurpriseHatPurple = 1009,
    SurpriseHatRed = 1010,
    SurpriseHatYellow = 1011,
    MoveChipBlue = 1012,
    MoveChipGreen = 1013,
    MoveChipPink = 1014,
    MoveChipPurple = 1015,
    MoveChipRed = 1016,
    MoveChipYellow = 1017,
    /// <summary>
    /// The boosters run from here to SimpleBomb, 1018 to 1021, which takes in CrossBomb and
    /// Ladybird.
    /// </summary>
    ColorBomb = 1018,
    CrossBomb = 1019,
    Ladybird = 1020,
    SimpleBomb = 1021,
    ButtonChip = 1022,
    CoffeeCup = 1023,
    Cookie = 1024,
    FakeChip = 1025,
    Oyster = 1026,
    ThimbleWithRabbit = 1027,
    ThimbleWithoutRabbit = 1028,
    Spark = 1029,
    Sugar = 1030,
    Sugar2 = 1031,
    Sugar3 = 1032,
    WatchChip = 1033,

    WaterDrop = 5000,

    Block = 10000,
    Branch = 10001,
    Bush = 10002,
    ButtonsBank = 10003,
    Cocoa = 10004,
    CocoaGenerator = 10005,
    Coffee = 10006,
    CoffeeGenerator = 10007,
    EmptyBlock = 10008,
    FogComplex = 10009,
    FogSimple = 10010,
    JamA = 10011,
    JamB = 10012,
    Partition = 10013,
    RoseBushSlot = 10014,
    Ice = 10015,
    Ladybug = 10016,

    Lantern = 15000,
    TreasureSmall = 15001,
    TreasureAverage = 15002,
    TreasureLarge = 15003,
    RoseBush = 15004,

    /// <summary>
    /// Lies outside all four ranges, as None does, so no category list contains it.
    /// </summary>
    Func = 2000000000,
}
