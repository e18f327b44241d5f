/*
 * Holds what one slot's generator may make: weighted lists and fixed orders of pieces and wears,
 * forced kinds, and the shares of a hat. GetClone copies these by hand, level by level, so that a
 * copy can be changed without touching its source.
 */
namespace Lirra.Game;

/// <summary>The generator of one slot. What it leaves empty it takes from the field.</summary>
public sealed class GeneratorSettings
{
    public static readonly GeneratorSettings None = new();

    public Type type;
    public LevelProfile.ForcedGeneration forcedGeneration = new();
    public List<LevelProfile.ObjectWithRules> generatedChips = [];
    public List<LevelProfile.ObjectWithRules> generatedWears = [];
    public LevelProfile.OrderGenerationItems generatedChipsInOrder = new();
    public LevelProfile.OrderGenerationItems generatedWearsInOrder = new();
    public HatSettings hat = new();

    /// <summary>A copy that shares only <see cref="forcedGeneration"/>.</summary>
    public GeneratorSettings GetClone()
    {
        // MemberwiseClone copies only references, so each list and object has to be replaced
        // below. A new field of a reference type needs its own line here, or both copies will
        // share it.
        var copy = (GeneratorSettings)MemberwiseClone();
        copy.hat = hat.GetClone();
        copy.generatedChips = [.. generatedChips.Select(item => item.GetClone())];
        copy.generatedWears = [.. generatedWears.Select(item => item.GetClone())];
        copy.generatedChipsInOrder = generatedChipsInOrder.GetClone();
        copy.generatedWearsInOrder = generatedWearsInOrder.GetClone();
        return copy;
    }

    public enum Type
    {
        None = 0,
        Simple = 1,
        Hat = 2,
    }

    public sealed class HatSettings
    {
        public HatGeneratorPortions portions = new();

        public HatSettings GetClone() => new() { portions = portions.GetClone() };

        /// <summary>Share of each kind in what a hat releases; what is missing to 1 gives ordinary pieces.</summary>
        public sealed class HatGeneratorPortions() : Portions<HatGeneratorPortion>(1)
        {
            /// <summary>
            /// Hides the base method only to give back the exact type; the cast needs the base to
            /// return an object of this class.
            /// </summary>
            public new HatGeneratorPortions GetClone() => (HatGeneratorPortions)base.GetClone();
        }

        /// <summary>
        /// LevelCheck compares these names with names of pieces, where TearDrop stands for
        /// WaterDrop. Renaming one breaks that match.
        /// </summary>
        public enum HatGeneratorPortion
        {
            Cookie = 0,
            Sugar = 1,
            Sugar2 = 2,
            Sugar3 = 3,
            Oyster = 4,
            TearDrop = 5,
            Spark = 6,
            CrossBomb = 7,
            SimpleBomb = 8,
            ColorBomb = 9,
            Ladybird = 10,
            HLineBomb = 11,
            VLineBomb = 12,
            CoffeeCup = 13,
            MoveChip1 = 14,
            MoveChip2 = 15,
            MoveChip3 = 16,
        }
    }
}
