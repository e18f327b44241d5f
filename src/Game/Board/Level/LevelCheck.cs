namespace Lirra.Game;

/// <summary>Finds out whether a level can be played at all: what would break the board, or leave a target out of reach.</summary>
static class LevelCheck
{
    /// <returns>a sentence about the first fault, or null</returns>
    public static string? FindFault(LevelProfile level)
    {
        if (level.levelID == "")
            return "it needs a levelID";
        if (level.limit <= 0)
            return $"its limit is {level.limit}: at least 1";
        if (level.targets == FieldTarget.None)
            return "it has no targets";
        for (var i = 0; i < level.fields.Count; i++)
            if (FindFault(level, level.fields[i]) is { } fault)
                return $"field {i}: {fault}";
        return FindMissingTarget(level);
    }

    static string? FindFault(LevelProfile level, LevelProfile.FieldSettings field)
    {
        if (field.width is < 1 or > LevelProfile.maxSize || field.height is < 1 or > LevelProfile.maxSize)
            return $"its size is {field.width} x {field.height}: 1 to {LevelProfile.maxSize} each way";
        if (field.colorCount < 1 || field.colorCount > Chip.colors.Length)
            return $"its colorCount is {field.colorCount}: 1 to {Chip.colors.Length}";
        if (field.viewport_width < 1 || field.viewport_height < 1)
            return $"its window is {field.viewport_width} x {field.viewport_height}: at least one slot";
        if (field.slots.Count == 0)
            return "it has no slots";
        foreach (var slot in field.slots)
            if (FindFault(slot, field) is { } fault)
                return $"slot {slot.position}: {fault}";
        foreach (var kind in GeneratedPieces(field))
            if (kind != ObjectTypeOnField.None && !(ObjectTypeOnFieldUtils.IsChip(kind) && Assets.HasTemplate(kind.Name())))
                return $"its generators can't make a piece '{kind}'";
        foreach (var (coord, wall) in field.partitions_horizontal.Concat(field.partitions_vertical))
            if (wall is < 0 or > 2)
                return $"the partition at {coord} has level {wall}: 0 to 2";
        foreach (var coord in field.GetGroups<LevelProfile.Group>().SelectMany(SlotsOf))
            if (!field.slots.Exists(slot => slot.position == coord))
                return $"a group has the slot {coord}, which isn't there";
        foreach (var mechanic in BoardMechanics.All)
            if (mechanic.FindFault?.Invoke(level, field) is { } fault)
                return fault;
        return FindLoop(field) is { } at ? $"pieces that fall from {at} come back to it" : null;
    }

    static string? FindFault(SlotSettings slot, LevelProfile.FieldSettings field)
    {
        if (!slot.position.IsItHit(0, 0, field.width - 1, field.height - 1))
            return $"it lies outside the field of {field.width} x {field.height}";
        foreach (var content in slot.holder.contents)
            if (!Assets.HasTemplate(content.name))
                return $"there is no content named '{content.name}'";
        if (slot.chipData.type == "" || SessionAssistant.main is not { chipInfos.Count: > 0 } session)
            return null;
        var info = session.chipInfos.Find(info => info.name == slot.chipData.type);
        return info != null && Assets.HasTemplate(info.contentName + (info.color ? Chip.chipTypes[0] : "")) ? null : $"there is no piece named '{slot.chipData.type}'";
    }

    static IEnumerable<ObjectTypeOnField> GeneratedPieces(LevelProfile.FieldSettings field)
    {
        var weights = field.slots.SelectMany(slot => slot.generator.generatedChips).Concat(field.generatedChips);
        var orders = field.slots.Select(slot => slot.generator.generatedChipsInOrder).Append(field.generatedChipsInOrder);
        return weights.Select(item => item.objectType).Concat(orders.SelectMany(order => order.intervals).SelectMany(interval => interval.items));
    }

    /// <summary>A slot to which pieces that fall or are teleported from it come back: there they would never rest.</summary>
    static int2? FindLoop(LevelProfile.FieldSettings field)
    {
        var slots = new Dictionary<int2, SlotSettings>(int2.Comparer);
        foreach (var slot in field.slots)
            slots.TryAdd(slot.position, slot);
        var done = new Dictionary<int2, bool>(int2.Comparer);
        int2? found = null;
        foreach (var slot in field.slots)
            if (!Ends(slot.position))
                return found;
        return null;

        bool Ends(int2 at)
        {
            if (!slots.TryGetValue(at, out var slot))
                return true;
            if (done.TryGetValue(at, out var ends))
            {
                found ??= ends ? null : at;
                return ends;
            }
            done[at] = false;
            return done[at] = (slot.gravity == Side.Null || Ends(at + slot.gravity)) && Ends(slot.teleport);
        }
    }

    static string? FindMissingTarget(LevelProfile level)
    {
        if (level.HasTarget(FieldTarget.Chip) && !level.targetsCount.Exists(target => target.count > 0))
            return "its target Chip needs an entry in targetsCount";
        foreach (var target in level.targetsCount)
            if (!Enum.TryParse<ObjectTypeOnField>(target.name, out _))
                return $"its target '{target.name}' is no kind of object";
        foreach (var kind in TargetKinds.All)
            if (level.HasTarget(kind.Target) && (kind.InLevel(level) == 0 ? "has nothing to clear" : kind.FindFault?.Invoke(level)) is { } fault)
                return $"its target {kind.Target} {fault}";
        return null;
    }

    static IEnumerable<int2> SlotsOf(LevelProfile.Group group) => group switch
    {
        LevelProfile.GroupOfSlots some => some.slots,
        LevelProfile.RiverGroup river => river.slots.Where(static slot => slot.direction != Side.Null).Select(static slot => slot.coord),
        _ => [],
    };
}
