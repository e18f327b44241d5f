namespace Lirra.Game;

/// <summary>
/// The ordinary generator. What it makes is decided in three stages: what the level has put in order, what a target can't do
/// without, and a weighted draw.
/// </summary>
public sealed class SimpleSlotGenerator : SlotGeneratorPrototype
{
    // Each gives way to the field's own when empty.
    List<LevelProfile.ObjectWithRules> generatedChips = [], generatedWears = [];
    LevelProfile.OrderGenerationItems generatedChipsInOrder = new(), generatedWearsInOrder = new();

    SlotEdge? edge;

    public override void InitFromSettings(Slot slot, GeneratorSettings settings)
    {
        base.InitFromSettings(slot, settings);
        generatedChips = settings.generatedChips;
        generatedWears = settings.generatedWears;
        generatedChipsInOrder = settings.generatedChipsInOrder.GetClone();
        generatedWearsInOrder = settings.generatedWearsInOrder.GetClone();
        // Its pieces come out from under the board's edge; out of a hat they come in their own way.
        edge = Object.Add<SlotEdge>();
    }

    protected override void OnDestroy() => edge.OrNone()?.Destroy();

    public override Chip? GenerateChip(Vector3 spawnOffset)
    {
        if (FieldAssistant.main.currentField is not { } field)
            return null;
        var spawn = Object.Position + spawnOffset;
        if (SessionAssistant.main.bonusBoosterCreation)
            return field.GetNewSimpleChip(slot.coord, spawn, Chip.colors.Length);
        return GenerateOrderChip(field, spawn) ?? ForcedGenerateChip(field, spawn) ?? SimpleGenerate(spawn, slot);
    }

    // Stage 1

    Chip? GenerateOrderChip(Field field, Vector3 spawn)
    {
        var chipsOrder = generatedChipsInOrder.Count > 0 ? generatedChipsInOrder : field.generatedChipsInOrder;
        var wearsOrder = generatedWearsInOrder.Count > 0 ? generatedWearsInOrder : field.generatedWearsInOrder;

        // Both are always asked: asking moves their order on.
        var kind = chipsOrder.GetGenerationItem(slot.coord);
        var wear = wearsOrder.GetGenerationItem(slot.coord);
        var chip = kind == ObjectTypeOnField.None ? null : field.GetNewChip(slot.coord, spawn, kind.Name());
        if (wear == ObjectTypeOnField.None)
            return chip;
        if (chip == null)
        {
            if (DrawChip(slot, this, field) is not { } name)
                return null;
            chip = field.GetNewChip(slot.coord, spawn, name);
        }
        chip.AddNewWear(wear.Name());
        return chip;
    }

    // Stage 2

    Chip? ForcedGenerateChip(Field field, Vector3 spawn)
    {
        if (CanBeForced(ObjectTypeOnField.WaterDrop, chip: false) && IsWaterDropNeeded(field))
        {
            var drop = field.GetNewSimpleChip(slot.coord, spawn);
            drop.AddNewWear(ObjectTypeOnField.WaterDrop.Name());
            return drop;
        }
        return FindForcedKind(field) is var kind and not ObjectTypeOnField.None ? field.GetNewChip(slot.coord, spawn, kind.Name()) : null;
    }

    static int CountAll(Field field, ObjectTypeOnField kind) => field.cacheObjects.Count(kind, withDestroying: true);

    static bool IsWaterDropNeeded(Field field)
    {
        var session = SessionAssistant.main;
        var drops = CountAll(field, ObjectTypeOnField.WaterDrop);
        if (Targets.main.IsTargetActive(FieldTarget.WaterDrop))
            return session.WaterDropsLeft > drops;
        return session.GetCountOfEachTargetCount("Oyster") >= 1
            && FieldAssistant.main.FindMechanic<WaterField>() is { } water && field.height > water.GetWaterLevel() + drops;
    }

    ObjectTypeOnField FindForcedKind(Field field)
    {
        var water = FieldAssistant.main.FindMechanic<WaterField>();
        if (CanBeForced(ObjectTypeOnField.CoffeeCup, chip: true)
            && water != null && slot.y >= water.GetWaterLevel() + CountAll(field, ObjectTypeOnField.CoffeeCup))
            return ObjectTypeOnField.CoffeeCup;
        if (CanBeForced(ObjectTypeOnField.Cookie, chip: true) && IsWanted(field, ObjectTypeOnField.Cookie))
            return ObjectTypeOnField.Cookie;
        if (CanBeForced(ObjectTypeOnField.Spark, chip: true) && field.folder.OrNone()?.Get<NightLantern>()?.FindCurrentTarget() != null)
            return ObjectTypeOnField.Spark;
        if (CanBeForced(ObjectTypeOnField.Oyster, chip: true) && water != null && slot.y < water.GetWaterLevel() && IsWanted(field, ObjectTypeOnField.Oyster))
            return ObjectTypeOnField.Oyster;
        foreach (var sugar in ComplexTypeOnFieldUtils.GetSimpleTypes(ComplexTypeOnField.Sugars))
            if (CanBeForced(sugar, chip: true) && IsWanted(field, sugar))
                return sugar;
        return ObjectTypeOnField.None;
    }

    /// <summary>Whether the targets still ask for more of the kind than are on the field.</summary>
    static bool IsWanted(Field field, ObjectTypeOnField kind)
        => SessionAssistant.main.GetCountOfEachTargetCount(kind.Name()) - CountAll(field, kind) > 0;

    /// <summary>Whether the kind may come out of turn: only while none of it is on the field.</summary>
    public bool CanBeForced(ObjectTypeOnField item, bool chip)
    {
        var field = FieldAssistant.main.currentField!;
        if (field.cacheObjects.Count(item, withDestroying: false) > 0)
            return false;
        if (forcedGeneration.generationItems is { Count: > 0 } own)
            return own.Contains(item);
        return field.forcedGeneration.generationItems is { Count: > 0 } fields ? fields.Contains(item) : field.IsGeneratedItem(item, chip, true);
    }

    // Stage 3

    /// <summary>A weighted draw for any slot, by its generator's weights or else the field's.</summary>
    public static Chip? SimpleGenerate(Vector3 spawnPosition, Slot slot)
    {
        if (FieldAssistant.main.currentField is not { } field)
            return null;
        if (SessionAssistant.main.bonusBoosterCreation)
            return field.GetNewSimpleChip(slot.coord, spawnPosition, Chip.colors.Length);
        var own = slot.generator as SimpleSlotGenerator;
        if (DrawChip(slot, own, field) is not { } name)
            return null;
        var chip = field.GetNewChip(slot.coord, spawnPosition, name);
        var wears = FindProbabilityForGenerator(own is { generatedWears.Count: > 0 } ? own.generatedWears : field.generatedWears.Values, slot);
        if (wears.Count > 0 && wears.RandomNext() is { } wear)
            chip.AddNewWear(wear);
        return chip;
    }

    static string? DrawChip(Slot slot, SimpleSlotGenerator? own, Field field)
        => FindWeightsForGenerator(own is { generatedChips.Count: > 0 } ? own.generatedChips : field.generatedChips.Values, slot).RandomNext();

    /// <summary>The weights of the kinds that may be made in the slot now.</summary>
    public static RandomWeights<string> FindWeightsForGenerator(IEnumerable<LevelProfile.ObjectWithRules> items, Slot slot)
    {
        var weights = new RandomWeights<string>();
        foreach (var (name, value) in Allowed(items, slot))
            weights.AddWeight(name, value);
        return weights;
    }

    /// <summary>The percentages of the wears that may be made in the slot now.</summary>
    public static RandomProbability<string> FindProbabilityForGenerator(IEnumerable<LevelProfile.ObjectWithRules> items, Slot slot)
    {
        var percentages = new RandomProbability<string>();
        foreach (var (name, value) in Allowed(items, slot))
            percentages.AddProbability(name, value);
        return percentages;
    }

    static IEnumerable<(string Name, int Value)> Allowed(IEnumerable<LevelProfile.ObjectWithRules> items, Slot slot)
    {
        // A kind that is listed twice counts as its first entry says, as in the field's own table.
        var seen = new HashSet<ObjectTypeOnField>();
        foreach (var item in items)
            if (seen.Add(item.objectType) && Field.CanGenerateElement(item.objectType.Name(), slot.coord) && item.GetCurrentValue() is var value and >= 1)
                yield return (item.objectType.Name(), value);
    }
}
