namespace Lirra.Game;

public sealed partial class LevelProfile
{
    /// <summary>A number that changes with the moves made: the first range that holds the move wins.</summary>
    public class Rules
    {
        public int defaultValue;
        public List<Rule> rules = [];

        public int GetCurrentValue()
        {
            if (rules.Count > 0)
            {
                var move = SessionAssistant.main.CurrentMoveNumber;
                foreach (var rule in rules)
                    if (rule.min <= move && move <= rule.max)
                        return rule.value;
            }
            return defaultValue;
        }

        public Rules GetClone() => CopyTo(new Rules());

        protected T CopyTo<T>(T copy) where T : Rules
        {
            copy.defaultValue = defaultValue;
            copy.rules = [.. rules.Select(rule => rule.GetClone())];
            return copy;
        }

        /// <summary>Moves <see cref="min"/> to <see cref="max"/>, both included; moves count from 0.</summary>
        public sealed class Rule
        {
            public int min = -1;
            public int max = -1;
            public int value = 100;

            public Rule GetClone() => (Rule)MemberwiseClone();
        }
    }

    /// <summary>The weight of a kind among those that a generator makes; 0 or less: not at this move.</summary>
    public sealed class ObjectWithRules : Rules
    {
        public ObjectTypeOnField objectType;

        public new ObjectWithRules GetClone() => CopyTo(new ObjectWithRules { objectType = objectType });
    }

    /// <summary>How many of a kind, or of a group of kinds, may be on the field at once.</summary>
    public sealed class LimitsItem : Rules
    {
        public ObjectTypeOnField objectType;
        public ComplexTypeOnField complexType;
        public bool needLimit;

        /// <summary>None once the level's target for the kind is reached.</summary>
        public bool onlyForTarget;
    }

    /// <summary>Something that a surprise hat may release, with its weight.</summary>
    public sealed class SurpiseHatRule : Rules
    {
        public SlotSettings.ChipDataContent chipDataContent = new();
        public SlotSettings.SlotHolder holder = new();

        public new SurpiseHatRule GetClone()
        {
            var copy = CloneWithoutHolderRules();
            copy.holder = holder.GetClone();
            return copy;
        }

        public SurpiseHatRule CloneWithoutHolderRules() => CopyTo(new SurpiseHatRule { chipDataContent = chipDataContent.GetClone() });
    }

    /// <summary>Kinds that may come out of turn while none of them is on the field.</summary>
    public sealed class ForcedGeneration
    {
        public List<ObjectTypeOnField> generationItems = [];
    }

    /// <summary>Turns the older item list into rules, unless there are rules already.</summary>
    /// <returns>false when an item names no kind</returns>
    public static bool RefreshItems<T>(List<ObjectWithRules> newRules, List<T> items) where T : GeneratorItemPrototype
    {
        if (newRules.Count > 0)
            return true;
        foreach (var item in items)
        {
            if (item.prob <= 0 && item.portions.All(portion => portion.prob <= 0))
                continue;
            if (!Enum.TryParse<ObjectTypeOnField>(item.name, ignoreCase: true, out var kind) || !Enum.IsDefined(kind))
            {
                Log.Error(item.name ?? "");
                return false;
            }
            newRules.Add(new()
            {
                objectType = kind,
                defaultValue = item.prob,
                rules = [.. item.portions.Select(portion => new Rules.Rule { min = portion.min, max = portion.max, value = portion.prob })],
            });
        }
        return true;
    }

    /// <summary>Authoring step: renews the target list and turns the older item lists into the fields' rules.</summary>
    public bool RefreshLevel()
    {
        targetsCount.Clear();
        foreach (var item in ((IEnumerable<GeneratorItemPrototype>)chips).Concat(wears))
            if (item.target >= 1)
                targetsCount.Add(new(item.name ?? "", item.target));
        foreach (var field in fields)
        {
            field.colorCount = colorCount;
            for (var step = -1; step < difficultySettings.Count; step++)
            {
                difficultyIndex = step;
                if (!RefreshItems(field.GetGeneratedChips(), chips) || !RefreshItems(field.GetGeneratedWears(), wears))
                    return false;
            }
        }
        return true;
    }
}
