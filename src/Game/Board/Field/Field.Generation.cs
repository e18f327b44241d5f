namespace Lirra.Game;

// What may be made on a field.
public sealed partial class Field
{
    static Field Current => FieldAssistant.main.currentField!;

    /// <summary>Whether the field makes the kind at all, or at the current move.</summary>
    /// <param name="chip">a piece, else a wear</param>
    public bool IsGeneratedItem(ObjectTypeOnField kind, bool chip, bool currentMove)
    {
        if (!currentMove && (chip ? generatedChipsInOrder : generatedWearsInOrder).IsGenerateItem(kind, SessionAssistant.main.CurrentMoveNumber))
            return true;
        LevelProfile.ObjectWithRules? item = null;
        if (!(chip && generatedChips.TryGetValue(kind, out item)) && !generatedWears.TryGetValue(kind, out item) || item == null)
            return false;
        if (!currentMove)
            return item.defaultValue > 0;
        return !(simpleLimits.TryGetValue(kind, out var limit) && limit.GetCurrentValue() == 0) && item.GetCurrentValue() > 0;
    }

    /// <summary>False for a name that is no kind.</summary>
    public bool IsGeneratedItem(string name, bool chip, bool currentMove)
        => Enum.TryParse<ObjectTypeOnField>(name, ignoreCase: true, out var kind) && IsGeneratedItem(kind, chip, currentMove);

    /// <summary>Whether one more object of the template may appear in the slot now.</summary>
    public static bool CanGenerateElement(string elementName, int2 coord)
    {
        var manager = FieldAssistant.main;
        if (!manager.isFieldsCreated || manager.currentField == null || Content.GetPrefab(elementName) is not { } template)
            return false;
        return template.Get<IConditionGenerate>()?.CanGenerate(coord) != false
            && template.Get<ObjectOnField>() is { } kind && IsLimitNotExceeded(kind);
    }

    public static bool IsLimitNotExceeded(ObjectOnField objectOnField)
    {
        var field = Current;
        if (field.simpleLimits.TryGetValue(objectOnField.objectType, out var limit)
            && !IsWithin(limit, field.cacheObjects.Count(objectOnField.objectType, withDestroying: false), objectOnField))
            return false;
        foreach (var group in objectOnField.complexTypes)
            if (field.complexLimits.TryGetValue(group, out limit) && !IsWithin(limit, field.cacheObjects.Count(group, withDestroying: false), objectOnField))
                return false;
        return true;
    }

    static bool IsWithin(LevelProfile.LimitsItem limit, int count, ObjectOnField objectOnField)
        => !(limit.needLimit && count >= limit.GetCurrentValue()) && !(limit.onlyForTarget && !IsTargetNotReached(objectOnField));

    /// <summary>Whether the level still needs more objects of the kind than it has.</summary>
    public static bool IsTargetNotReached(ObjectOnField objectOnField)
    {
        var (field, kind) = (Current, objectOnField.objectType);
        if (!FindNeed(field, kind, out var need))
            return false;
        if (need is { } remaining && !IsNeeded(field, remaining, field.cacheObjects.Count(kind, true), field.cacheObjects.Count(kind, false)))
            return false;

        var session = SessionAssistant.main;
        return IsGroupNeeded(ComplexTypeOnField.SurpriseHats, ComplexTargetType.Hats, session.surpriseHatCountDone)
            && IsGroupNeeded(ComplexTypeOnField.MoveChips, ComplexTargetType.MoveChips, session.moveChipCountDone)
            && IsGroupNeeded(ComplexTypeOnField.Boosters, ComplexTargetType.Boosters, session.customBoostersActivated);

        bool IsGroupNeeded(ComplexTypeOnField group, ComplexTargetType target, ProtectedInt done)
            => !objectOnField.complexTypes.Contains(group)
            || IsNeeded(field, LevelProfileUtils.Current!.GetComplexTarget(target) - done.Value,
                field.cacheObjects.Count(group, true), field.cacheObjects.Count(group, false));
    }

    /// <summary>How many objects of the kind the targets still ask for.</summary>
    /// <param name="need">null when the kind is not counted</param>
    /// <returns>false when no open target wants the kind</returns>
    static bool FindNeed(Field field, ObjectTypeOnField kind, out int? need)
    {
        var session = SessionAssistant.main;
        var (targets, water) = (Targets.main, FieldAssistant.main.FindMechanic<WaterField>());
        int? dry = water != null ? field.height - water.GetWaterLevel() : null;
        need = null;
        switch (kind)
        {
            case ObjectTypeOnField.WaterDrop:
                var oysters = targets.activeTagets.Contains(FieldTarget.Oyster);
                var drops = targets.IsTargetActive(FieldTarget.WaterDrop);
                if (oysters)
                    need = dry;
                if (drops)
                    need = Math.Max(need ?? int.MinValue, session.WaterDropsLeft);
                return oysters || drops;
            case ObjectTypeOnField.Spark:
                need = 0;
                foreach (var lantern in field.cacheObjects.GetObjects<Lantern>(ObjectTypeOnField.Lantern, withDestroying: false))
                    need += lantern!.needSparksCount;
                return true;
            case ObjectTypeOnField.CoffeeCup:
                need = dry;
                return targets.activeTagets.Contains(FieldTarget.DrinkCoffee);
            default:
                if (session.countOfEachTargetCount.TryGetValue(kind.Name(), out var left))
                    need = left.Value;
                return true;
        }
    }

    static bool IsNeeded(Field field, int need, int all, int alive) => IsChipNeed(field.IsPanorama(), need, all - alive, alive);

    /// <summary>
    /// On a field that is seen whole, everything on it counts against the need; on a panorama only what is being destroyed, since
    /// the rest may lie out of reach.
    /// </summary>
    public static bool IsChipNeed(bool panorama, int chipTargetCount, int chipDestroying, int chipNotDestroying)
        => chipTargetCount >= 1 && chipTargetCount - chipDestroying - (panorama ? 0 : chipNotDestroying) > 0;
}
