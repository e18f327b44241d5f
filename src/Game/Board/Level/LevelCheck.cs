/*
 * Tests a level from the outside in and stops at the first fault: the level's own values, then
 * each field with its slots, generators, partitions and groups, and the targets last.
 * LevelFile.Load turns the returned sentence into a LevelException, so only null lets a level
 * through. The order matters, because later steps build on what earlier ones have established,
 * such as valid sizes and known names. Names of pieces and contents are looked up in the assets
 * and the running session, so these have to be there for a full check.
 */
namespace Lirra.Game;

/// <summary>Finds out whether a level can be played at all: what would break the board, or leave a target out of reach.</summary>
static class LevelCheck
{
    /// <summary>Slots that the level camera can show at once.</summary>
    internal const int MostColumns = 9, MostRows = 10;

    /// <summary>Pieces of a single colour would match for ever.</summary>
    const int FewestColors = 2;

    /// <returns>a sentence about the first fault, or null</returns>
    public static string? FindFault(LevelProfile level)
    {
        if (level.levelID == "")
            return "it needs a levelID";
        if (level.limit <= 0)
            return $"its limit is {level.limit}: at least 1";
        if (level.targets == FieldTarget.None)
            return "it has no targets";
        // A field is compared with the others only after its own check finds nothing, so the
        // overlap is worked out from valid sizes.
        for (var i = 0; i < level.fields.Count; i++)
            if ((FindFault(level, level.fields[i]) ?? FindOverlap(level, i)) is { } fault)
                return $"field {i}: {fault}";
        return FindMissingTarget(level);
    }

    static string? FindFault(LevelProfile level, LevelProfile.FieldSettings field)
    {
        // Sizes come first, since the window and the bounds of the slots are derived from them.
        if (field.width is < 1 or > LevelProfile.maxSize || field.height is < 1 or > LevelProfile.maxSize)
            return $"its size is {field.width} x {field.height}: 1 to {LevelProfile.maxSize} each way";
        if (field.colorCount < FewestColors || field.colorCount > Chip.colors.Length)
            return $"its colorCount is {field.colorCount}: {FewestColors} to {Chip.colors.Length}";
        if (field.viewport_width < 1 || field.viewport_height < 1)
            return $"its window is {field.viewport_width} x {field.viewport_height}: at least one slot";
        var window = WindowOf(field);
        // The window is measured, not the viewport: a viewport_width of 20 passes on a field 8
        // wide, whose window is 8.
        if (window.x > MostColumns || window.y > MostRows)
            return $"its window is {window.x} x {window.y}: at most {MostColumns} x {MostRows}";
        // If either axis of the field is cut off, the camera must be told where to look, by a
        // camera_origin or at least one anchor.
        if ((window.x < field.width || window.y < field.height) && field is { camera_origin: FieldSide.None, anchors.Count: 0 })
            return $"it is larger than its window of {window.x} x {window.y} and needs a camera_origin, or anchors to follow";
        if (field.slots.Count == 0)
            return "it has no slots";
        foreach (var slot in field.slots)
            if (FindFault(slot, field) is { } fault)
                return $"slot {slot.position}: {fault}";
        // None passes as an entry that names no piece. Any other kind must both count as a chip
        // and have a template under its name.
        foreach (var kind in GeneratedPieces(field))
            if (kind != ObjectTypeOnField.None && !(ObjectTypeOnFieldUtils.IsChip(kind) && Assets.HasTemplate(kind.Name())))
                return $"its generators can't make a piece '{kind}'";
        foreach (var (coord, wall) in field.partitions_horizontal.Concat(field.partitions_vertical))
            if (wall is < 0 or > 2)
                return $"the partition at {coord} has level {wall}: 0 to 2";
        foreach (var coord in field.GetGroups<LevelProfile.Group>().SelectMany(SlotsOf))
            if (!field.slots.Exists(slot => slot.position == coord))
                return $"a group has the slot {coord}, which isn't there";
        // These rules come after the slots and groups, so a mechanic can count on slots within
        // bounds and on groups that refer to existing ones. One without a FindFault is passed
        // over.
        foreach (var mechanic in BoardMechanics.All)
            if (mechanic.FindFault?.Invoke(level, field) is { } fault)
                return fault;
        // The fault needs at least one source and all of them shut: a field without generators
        // passes, and so does one with a single open source.
        if (field.slots.FindAll(static slot => slot.generator.type != GeneratorSettings.Type.None) is { Count: > 0 } sources && sources.TrueForAll(IsShut))
            return "foam or thick fog closes every slot into which new pieces come";
        return FindLoop(field) is { } at ? $"pieces that fall from {at} come back to it" : null;
    }

    /// <summary>By something that spreads: crates and ice leave time to open them.</summary>
    static bool IsShut(SlotSettings slot)
        => slot.holder.contents.Exists(static content => Assets.TemplateHas<IFoam>(content.name) || Assets.TemplateHas<FogComplex>(content.name) && content.level > 0);

    static string? FindFault(SlotSettings slot, LevelProfile.FieldSettings field)
    {
        // Both ends are inside: a field 9 wide takes x from 0 to 8.
        if (!slot.position.IsItHit(0, 0, field.width - 1, field.height - 1))
            return $"it lies outside the field of {field.width} x {field.height}";
        // Gravity leads out of this slot, so position - gravity is the place before it, where the
        // hat stands. That place has to be a gap or lie beyond the edge.
        if (slot.generator.type == GeneratorSettings.Type.Hat && field.slots.Exists(other => other.position == slot.position - slot.gravity))
            return "its hat stands on another slot, which nobody could touch";
        foreach (var content in slot.holder.contents)
            if (!Assets.TemplateHas<ISlotContent>(content.name))
                return $"there is no content named '{content.name}'";
        // Rose beds are groups of the field and not contents of the holder. Each bed over this
        // slot joins the list as one more content, or a clash with what lies there would go
        // unnoticed.
        var beds = field.GetGroups<LevelProfile.RoseBushGroup>().Where(bed => bed.IsContainSlot(slot.position));
        if (FindConflict([.. slot.holder.contents, .. beds.Select(static _ => new SlotSettings.SlotContent { name = "RoseBushSlot" })]) is { } conflict)
            return conflict;
        // The table of pieces belongs to the session. While that is missing or empty, names pass
        // unchecked, as otherwise every piece would seem unknown.
        if (slot.chipData.type == "" || SessionAssistant.main is not { chipInfos.Count: > 0 } session)
            return null;
        // The table leads from the name in the level to that of the template. Coloured kinds have
        // the colour added to it, so the first colour is used for the lookup.
        var info = session.chipInfos.Find(info => info.name == slot.chipData.type);
        return info != null && Assets.HasTemplate(info.contentName + (info.color ? Chip.chipTypes[0] : "")) ? null : $"there is no piece named '{slot.chipData.type}'";
    }

    /// <summary>Two contents of which neither leaves room for the other.</summary>
    static string? FindConflict(List<SlotSettings.SlotContent> contents)
    {
        // Each pair comes up once, the later content's conflicts against the earlier one's type:
        // three contents give 1-0, 2-0 and 2-1. A content without an entry in the session's table
        // clashes with nothing.
        for (var i = 1; i < contents.Count; i++)
            for (var j = 0; j < i; j++)
                if (InfoOf(contents[i]) is { } one && InfoOf(contents[j]) is { } other && one.conflicts.Contains(other.type))
                    return $"{contents[j].name} and {contents[i].name} can't lie in one slot";
        return null;

        // A pot is foam too, under a name of its own.
        static SessionAssistant.SlotContentInfo? InfoOf(SlotSettings.SlotContent content)
            => Assets.Template(content.name).Get<ISlotContent>()?.GetType().Name is { } kind
                ? SessionAssistant.main.OrNone()?.slotContetInfos.Find(info => info.name == kind) : null;
    }

    /// <summary>
    /// A field smaller than its viewport fills only its own size. With a viewport_width of 9, a
    /// field 6 wide has a window of 6, and one 12 wide a window of 9.
    /// </summary>
    static int2 WindowOf(LevelProfile.FieldSettings field) => new(Math.Min(field.viewport_width, field.width), Math.Min(field.viewport_height, field.height));

    /// <summary>Fields that are played one after another all stand there from the start.</summary>
    static string? FindOverlap(LevelProfile level, int index)
    {
        const float SlotSize = 0.7f;
        var field = level.fields[index];
        // Looking back at earlier fields is enough, since FindFault calls this for every index in
        // turn.
        for (var i = 0; i < index; i++)
        {
            // Offsets are taken as centres, so two windows overlap when they are closer than half
            // their summed sizes on both axes. Two windows 9 wide need 0.7 * 18 / 2 = 6.3 between
            // them: 6 apart they clash, 7 apart they don't.
            var (size, away) = (WindowOf(field) + WindowOf(level.fields[i]), field.offset - level.fields[i].offset);
            if (MathF.Abs(away.X) < SlotSize * size.x / 2 && MathF.Abs(away.Y) < SlotSize * size.y / 2)
                return $"it lies on top of field {i}: give it another offset";
        }
        return null;
    }

    /// <summary>
    /// Joins the weighted lists and fixed orders of slots and field with the lists of the
    /// difficulty steps. Wears and the contents of hats aren't among them; IsMade looks at those
    /// itself.
    /// </summary>
    static IEnumerable<ObjectTypeOnField> GeneratedPieces(LevelProfile.FieldSettings field)
    {
        var weights = field.slots.SelectMany(slot => slot.generator.generatedChips).Concat(field.generatedChips)
            .Concat(field.difficultySettings.SelectMany(step => step.generatedChips));
        var orders = field.slots.Select(slot => slot.generator.generatedChipsInOrder).Append(field.generatedChipsInOrder);
        return weights.Select(item => item.objectType).Concat(orders.SelectMany(order => order.intervals).SelectMany(interval => interval.items));
    }

    /// <summary>A slot to which pieces that fall or are teleported from it come back: there they would never rest.</summary>
    static int2? FindLoop(LevelProfile.FieldSettings field)
    {
        var slots = new Dictionary<int2, SlotSettings>(int2.Comparer);
        foreach (var slot in field.slots)
            slots.TryAdd(slot.position, slot);
        // No entry means not visited, false means still on the path being followed, true means
        // that everything reached from there comes to rest.
        var done = new Dictionary<int2, bool>(int2.Comparer);
        int2? found = null;
        foreach (var slot in field.slots)
            if (!Ends(slot.position))
                return found;
        return null;

        // Follows both ways out of a slot, gravity and teleport, depth first. If (0,1) falls to
        // (0,0), whose teleport leads back to (0,1), the walk meets (0,1) while it is still false,
        // and that becomes the result.
        bool Ends(int2 at)
        {
            // A coordinate without a slot ends the way, be it the edge, a gap or a teleport that
            // leads nowhere.
            if (!slots.TryGetValue(at, out var slot))
                return true;
            if (done.TryGetValue(at, out var ends))
            {
                found ??= ends ? null : at;
                return ends;
            }
            // Has to be set before the calls below: it is what stops the recursion when a way
            // leads back here.
            done[at] = false;
            return done[at] = (slot.gravity == Side.Null || Ends(at + slot.gravity)) && Ends(slot.teleport);
        }
    }

    static string? FindMissingTarget(LevelProfile level)
    {
        if (level.HasTarget(FieldTarget.Chip) && !level.targetsCount.Exists(target => target.count > 0))
            return "its target Chip needs an entry in targetsCount";
        // Must come before the counting: FindTooFew takes a name it doesn't know for something
        // that play makes, and would let it pass.
        foreach (var target in level.targetsCount)
            if (!Enum.TryParse<ObjectTypeOnField>(target.name, out _))
                return $"its target '{target.name}' is no kind of object";
        // Hats wanted by the complex target go through the same count as single pieces. Where 0
        // are wanted, nothing can be too few.
        var hats = ("SurpriseHat", level.GetComplexTarget(ComplexTargetType.Hats));
        foreach (var (piece, wanted) in level.targetsCount.Select(static target => (target.name, target.count)).Append(hats))
            if (FindTooFew(level, piece, wanted) is { } fault)
                return fault;
        // A kind's own FindFault is asked only when the level holds something of that kind.
        foreach (var kind in TargetKinds.All)
            if (level.HasTarget(kind.Target) && (kind.InLevel(level) == 0 ? "has nothing to clear" : kind.FindFault?.Invoke(level)) is { } fault)
                return $"its target {kind.Target} {fault}";
        return null;
    }

    /// <summary>For the rows of targets: a level without such a piece, and without anything that could give one.</summary>
    internal static string? FindLack(LevelProfile level, string piece)
        => CountLying(level, piece) > 0 || IsMade(level, piece) ? null : $"needs a {piece}, and nothing in the level gives one";

    /// <summary>Pieces that play alone never makes: as many as are wanted have to lie on the board, or something has to give them.</summary>
    static readonly string[] rare = ["Sugar", "Sugar2", "Sugar3", "Oyster", "Cookie", "WaterDrop", "ThimbleWithRabbit", "SurpriseHat"];

    /// <summary>
    /// Rare pieces are given only if IsMade finds a source, plain ones if any slot has a generator
    /// or a SurpriseHat, and all others count as made by play. Without a source the pieces on the
    /// board must suffice: 5 Sugar wanted with 3 lying is a fault.
    /// </summary>
    static string? FindTooFew(LevelProfile level, string piece, int wanted)
    {
        var isGiven = rare.Contains(piece) ? IsMade(level, piece)
            : !piece.StartsWith(Plain, StringComparison.Ordinal)
                || level.Slots.Any(static slot => slot.generator.type != GeneratorSettings.Type.None || slot.chipData.type == "SurpriseHat");
        return !isGiven && CountLying(level, piece) is var count && count < wanted ? $"it wants {wanted} {piece}, and has {count}" : null;
    }

    const string Plain = "SimpleChip";

    /// <summary>
    /// A slot counts once, however it matches. Rabbits under thimbles are prizes of their group and
    /// not pieces of a slot, so they are added.
    /// </summary>
    static int CountLying(LevelProfile level, string piece)
        => level.Slots.Count(slot => IsPiece(slot.chipData, piece))
            + (piece == "ThimbleWithRabbit" ? level.GroupsOf<LevelProfile.ThimblesGroup>().Sum(static group => group.prizesCount) : 0);

    /// <summary>A plain piece of any colour may turn out to be the one.</summary>
    static bool IsPiece(SlotSettings.ChipDataContent data, string piece)
        => data.type == piece || data.overlayType.ToString() == piece
            || data.type == Plain && piece.StartsWith(Plain, StringComparison.Ordinal) && (data.color < 0 || Chip.chipTypes[data.color] == piece[Plain.Length..]);

    /// <summary>Whether a generator, a hat or a cap can give such a piece while the level is played.</summary>
    static bool IsMade(LevelProfile level, string piece)
    {
        // One source in any field is enough, and its amount isn't weighed: a generator with a
        // small share of Sugar satisfies any number wanted.
        return level.fields.Exists(field => GeneratedPieces(field).Any(IsKind) || IsWorn(field.generatedWears) || IsUnderCap(field.allHatsRules) || field.slots.Exists(Gives));

        // Caps have a kind for each colour.
        bool IsKind(ObjectTypeOnField kind) => kind.Name() is var name && (name == piece || piece == "SurpriseHat" && name.StartsWith(piece, StringComparison.Ordinal));
        bool IsWorn(List<LevelProfile.ObjectWithRules> wears) => wears.Exists(item => IsKind(item.objectType));
        bool IsUnderCap(List<LevelProfile.SurpiseHatRule> rules) => rules.Exists(rule => IsPiece(rule.chipDataContent, piece));
        // Hat portions are matched by the name of their enum value, and WaterDrop goes by TearDrop
        // there.
        bool Gives(SlotSettings slot) => IsUnderCap(slot.chipData.hatRules) || IsWorn(slot.generator.generatedWears)
            || slot.generator.hat.portions.GetTypes(true).Exists(given => given.ToString() == (piece == "WaterDrop" ? "TearDrop" : piece));
    }

    /// <summary>
    /// River slots without a direction are left out, so they may lie where the field has no slot.
    /// Groups of other types give nothing and aren't tested.
    /// </summary>
    static IEnumerable<int2> SlotsOf(LevelProfile.Group group) => group switch
    {
        LevelProfile.GroupOfSlots some => some.slots,
        LevelProfile.RiverGroup river => river.slots.Where(static slot => slot.direction != Side.Null).Select(static slot => slot.coord),
        _ => [],
    };
}
