namespace Lirra.Game;

// A search rates many areas of one and the same board. What holds for the whole board is looked up once for all of them.
public static partial class Potential
{
    sealed class Surveyed
    {
        public readonly List<(HatSlotGenerator Hat, Slot Slot, int Rating)> hats = [];
        public readonly List<(Chip Chip, SugarChip Logic)> sugar = [];
        public readonly List<(Chip Chip, CoffeeCupChip Logic)> cups = [];
        public WaterField? water;

        /// <summary>Still wanted by lanterns in view.</summary>
        public int lights;

        public void Take()
        {
            hats.Clear();
            sugar.Clear();
            cups.Clear();
            water = FieldAssistant.main.FindMechanic<WaterField>();
            lights = NightLantern.GetLightsEstimateInVisibleRect();
            foreach (var slot in Slot.all.Values)
            {
                if (slot.visible && slot.generator is HatSlotGenerator hat && HatGeneratorPotential(hat) is var rating and not 0)
                    hats.Add((hat, slot, rating));
                if (slot.chip is not { } chip)
                    continue;
                if (chip.logic is SugarChip piece)
                    sugar.Add((chip, piece));
                else if (chip.logic is CoffeeCupChip cup)
                    cups.Add((chip, cup));
            }
        }
    }

    static readonly Surveyed surveyed = new();
    static int surveys;

    /// <summary>Until it is disposed the board's pieces stay the same, though they may change places.</summary>
    internal static SurveyScope Survey()
    {
        if (surveys++ == 0)
            surveyed.Take();
        return default;
    }

    internal readonly ref struct SurveyScope
    {
        public void Dispose() => surveys--;
    }
}
