/*
 * Describes each kind of target as a row of delegates that count it in a level, find it in slots,
 * judge whether it is reached and rate hits on it. Of looks a row up by its target, and TargetKind
 * supplies the default for whatever a row leaves out. Content, Foam, Sugar and Piece build the
 * rows that differ only in names and types. The small functions at the end answer the rows'
 * questions from live state, chiefly Targets.main, Slot.all and the fields, so those must be set
 * up before such a delegate is called, though not when the table is built.
 */
using Keys = Lirra.Game.UIWords.Keys;

namespace Lirra.Game;

/// <summary>The kinds of targets, a row for each. A new kind needs its bit in <see cref="FieldTarget"/>, its row here and its icon in play/targets.xml.</summary>
public static class TargetKinds
{
    /// <summary>
    /// Static fields are set from top to bottom, so this table has to stay above byTarget, which is
    /// built from it. Not each InLevel counts single things: with 20 red, 15 blue and 0 green
    /// wanted, the Chip row gives 2, the kinds still asked for. The Partition row multiplies before
    /// it divides, because whole numbers drop the rest: 2 partitions at a weight of 10 give 20 / 4
    /// = 5, while 10 / 4 first would give 4.
    /// </summary>
    public static readonly TargetKind[] All =
    [
        new(FieldTarget.Endless) { InLevel = static _ => 1, IsReached = static () => false, IsOnField = static _ => false, Aim = LadybirdAim.Nowhere },

        // Blockers and layers
        Content<Block>(FieldTarget.Block, Keys.BlockCount, "TargetsBlockChanging"),
        Content<Branch>(FieldTarget.Branch, Keys.BranchCount),
        Content<Ice>(FieldTarget.Ice, Keys.IceCount, "TargetsCounterChanging"),
        Content<Ladybug>(FieldTarget.Ladybug, Keys.LadybugCount, "TargetsCounterChanging"),
        Content<FogSimple>(FieldTarget.FogSimple, Keys.FogSimpleCount),
        Content<FogComplex>(FieldTarget.FogComplex, Keys.FogComplexCount),
        new(FieldTarget.FogSimpleAndComplex)
        {
            InLevel = static level => level.fogSimpleCountTotal + level.fogComplexCountTotal,
            Counts = typeof(IFog), Component = typeof(IFog), IsIn = Holds<IFog>, Text = Keys.FogSimpleAndComplexCount,
        },
        new(FieldTarget.Jelly)
        {
            InLevel = static level => level.SlotsWith("Jelly"),
            Counts = typeof(Jelly), Component = typeof(Jelly), IsIn = Holds<Jelly>, Aim = LadybirdAim.Anywhere, Text = Keys.JellyCount,
        },
        Foam<Cocoa>(FieldTarget.Cocoa, Keys.CocoaCount, static level => level.SlotsWith("Cocoa"), static (area, _) => Potential.GetFromFoam<Cocoa>(area)),
        Foam<Coffee>(FieldTarget.Coffee, Keys.CoffeeCount, static level => level.SlotsWith("Coffee"), static (area, _) => Potential.GetFromFoam<Coffee>(area)),
        Foam<IFoam>(FieldTarget.CocoaAndCoffee, Keys.CocoaAndCoffeeCount,
            static level => level.cocoaCountTotal + level.coffeeCountTotal, static (area, _) => Potential.GetFromBothFoams(area)),
        new(FieldTarget.RoseBush)
        {
            InLevel = static level => level.GroupsOf<LevelProfile.RoseBushGroup>().Count(),
            Counts = typeof(RoseBushArea), Component = typeof(RoseBushSlot),
            IsIn = static slot => slot.holder.Have(ObjectTypeOnField.RoseBushSlot, withDestroying: false), Text = Keys.RoseBushCount,
        },
        new(FieldTarget.Partition)
        {
            InLevel = static level => level.fields.Sum(static field => field.partitions_horizontal.Count + field.partitions_vertical.Count),
            Counts = typeof(Partition), Component = typeof(Partition),
            IsIn = static slot => slot.partitions.HasPartition(false), Marks = static slot => slot.partitions.HasPartition(false),
            Worth = static (area, _) => Potential.CountPartitions(area) * Potential.weight.target / 4,
            Text = Keys.PartitionCount, Sound = "TargetsCounterChanging",
        },
        new(FieldTarget.Treasure)
        {
            InLevel = static level => level.GroupsOf<LevelProfile.TreasuresGroup>().Sum(static group => group.count),
            Left = static () => Treasure.all.Count, FindFault = Treasures.FindBareTreasure,
            IsIn = HidesTreasure, Marks = HidesTreasure, IsOnField = static field => field.folder!.GetAllBelow<Treasure>().Exists(static treasure => !treasure.destroying),
            Worth = static (area, _) => Potential.GetFromTreasure(area), Aim = LadybirdAim.BestFound,
            Text = Keys.TreasuresCount, Sound = "TargetsCheshireChanging",
        },
        new(FieldTarget.Lantern)
        {
            // Groups of lanterns, not lanterns.
            InLevel = static level => level.GroupsOf<LevelProfile.LanternGroup>().Count(), Left = NightLantern.FindActiveAreasCount,
            IsReached = static () => FieldAssistant.main.FindMechanics<NightLantern>().TrueForAll(static night => night.IsTargetDone(animate: true)),
            IsIn = static slot => slot.chip is { destroying: false, logic: Spark } && NightLantern.NeedsSparks, Marks = static slot => slot.Properties == Slot.SCHEME_NIGHT,
            IsOnField = static field => field.folder!.GetAllBelow<NightLantern>().Exists(static night => !night.IsTargetDone(animate: false)),
            FindFault = static level => LevelCheck.FindLack(level, "Spark"),
            Worth = static (_, chips) => Potential.GetFromSparks(chips), Aim = LadybirdAim.BestFound, Text = Keys.LanternsCount,
        },

        // Jam
        new(FieldTarget.Jam)
        {
            InLevel = static level => level.slotsCountTotal, Left = static () => Targets.main.Total(FieldTarget.Jam) - Jam.GetJamsCount(),
            FindFault = static level => level.Slots.Any(static slot => slot.jam == Jam.Player) ? null : "needs a slot with Jam A, from which it spreads",
            IsReached = static () => !Jam.IsAnySlotBare(), IsOnField = static _ => Jam.IsAnySlotBare(), Aim = LadybirdAim.Anywhere, Text = Keys.JamCount,
        },
        new(FieldTarget.Duel)
        {
            InLevel = static level => level.duelWinJamsCount, Left = static () => Math.Max(0, Targets.main.Total(FieldTarget.Duel) - (AiAssistant.main.OrNone()?.jamAcount ?? 0)),
            FindFault = static level => level.duelWinJamsCount < 1 ? "needs a duelWinJamsCount: how much jam wins"
                : level.Slots.Any(static slot => slot.jam == Jam.Player) && level.Slots.Any(static slot => slot.jam == Jam.Opponent) ? null
                : "needs slots with Jam A and with Jam B",
            IsReached = Duel.IsWon, IsLost = Duel.IsLost, IsOnField = static _ => true, Aim = LadybirdAim.Anywhere, Text = Keys.JamACount,
        },

        // Pieces that are collected by their names
        new(FieldTarget.Chip)
        {
            InLevel = static level => level.targetsCount.Count(static wanted => wanted.count > 0), IsReached = AreNamedPiecesCollected, IsOnField = HasNamedPieces,
            Component = typeof(Chip), IsIn = IsWantedPiece, Marks = static slot => Targets.main.IsChipTargetActive(Button) && Holds<ButtonsBank>(slot)
                || Targets.main.IsChipTargetActive("ThimbleWithRabbit") && slot.chip?.objectOnField.objectType == ObjectTypeOnField.ThimbleWithRabbit,
            Worth = static (_, chips) => Potential.GetFromNamedPieces(chips), Aim = LadybirdAim.BestFound,
        },
        Sugar(FieldTarget.Sugar, Keys.ChipSugarCount, "TargetsSugarChanging"),
        Sugar(FieldTarget.Sugar2, Keys.ChipSugar2Count, "TargetsSugarChanging"),
        Sugar(FieldTarget.Sugar3, Keys.ChipSugar3Count, "TargetsSugarChanging"),
        Sugar(FieldTarget.Oyster, Keys.ChipOysterCount),

        // Pieces of which each counts
        Piece<SurpriseHat>(FieldTarget.SurpriseHat, static level => level.GetComplexTarget(ComplexTargetType.Hats), Keys.ChipSurpriseHatCount, "TargetsCounterChanging",
            static field => IsAnyGenerated(field, ComplexTypeOnField.SurpriseHats)),
        Piece<MoveChip>(FieldTarget.MoveChip, static level => level.GetComplexTarget(ComplexTargetType.MoveChips), Keys.ChipMovesCount, null,
            static field => IsAnyGenerated(field, ComplexTypeOnField.MoveChips)),
        Piece<WatchChip>(FieldTarget.WatchChip, static level => level.Slots.Count(static slot => slot.chipData.type == "WatchChip"), Keys.ChipWatchCount, null,
            static field => field.IsGeneratedItem(ObjectTypeOnField.WatchChip, true, false)),
        new(FieldTarget.AllBoosters)
        {
            InLevel = static level => level.GetComplexTarget(ComplexTargetType.Boosters), Left = static () => Math.Max(0, CountLeft(FieldTarget.AllBoosters)),
            IsIn = static slot => slot.chip?.IsBooster() == true,
            IsOnField = static field => IsLast(field) || field.cacheObjects.Count(ComplexTypeOnField.Boosters, withDestroying: true) >= 1,
            Worth = static (_, chips) => Potential.GetFromPieces<IBomb>(CountLeft(FieldTarget.AllBoosters), chips), Aim = LadybirdAim.BestFound,
            Text = Keys.AllBoostersCount, Sound = "TargetsCounterChanging",
        },
        new(FieldTarget.WaterDrop)
        {
            InLevel = static level => level.FindTargetCount("WaterDrop"),
            Counts = typeof(WaterDrop), Component = typeof(WaterDrop), IsIn = static slot => slot.chip?.HasWear(ChipWearType.WaterDrop) == true,
            FindFault = static level => LevelCheck.FindLack(level, "WaterDrop"), IsOnField = static field => IsMoreWanted(FieldTarget.WaterDrop)
                && (field.IsGeneratedItem(ObjectTypeOnField.WaterDrop, false, false) || HoldsChip(static chip => chip.HasWear(ChipWearType.WaterDrop)) || IsInHat("TearDrop")),
            Worth = static (_, chips) => Potential.GetFromWaterDrops(chips), Aim = LadybirdAim.BestFound, Text = Keys.WaterDropCount,
        },
        new(FieldTarget.DrinkCoffee)
        {
            InLevel = static level => level.Slots.Count(static slot => slot.chipData.type == "CoffeeCup"), Component = typeof(CoffeeCupChip),
            FindFault = static level => level.liquidType == LevelProfile.LiquidType.Coffee ? null : "needs the liquidType Coffee",
            IsReached = WaterField.IsCoffeeDrunk, IsIn = static slot => slot is { visible: true, chip: { destroying: false, logic: CoffeeCupChip } },
            IsOnField = static field => WaterField.FindCoffee() is { } coffee && coffee.GetWaterLevel() < field.height,
            Worth = static (area, _) => Potential.GetFromCoffeeCups(area), Aim = LadybirdAim.Way,
            Text = Keys.DrinkCoffeeComplete, Says = WaterField.DescribeCoffee,
        },
    ];

    /// <summary>
    /// Two rows with the same target would make ToDictionary throw while the class is being
    /// initialized, and every use of the class would then fail.
    /// </summary>
    static readonly Dictionary<FieldTarget, TargetKind> byTarget = All.ToDictionary(static kind => kind.Target);

    /// <summary>The row of a single target.</summary>
    public static TargetKind Of(FieldTarget target)
        => byTarget.GetValueOrDefault(target) ?? throw new ArgumentException($"The target {target} has no row in TargetKinds", nameof(target));

    /// <summary>Pieces that are collected by their names: the live text of each, and the sound of its counter.</summary>
    public static readonly (string Name, Keys Text, string Sound)[] NamedPieces =
    [
        ("SimpleChipRed", Keys.ChipRedCount, "TargetsCounterChanging"),
        ("SimpleChipGreen", Keys.ChipGreenCount, "TargetsCounterChanging"),
        ("SimpleChipBlue", Keys.ChipBlueCount, "TargetsCounterChanging"),
        ("SimpleChipYellow", Keys.ChipYellowCount, "TargetsCounterChanging"),
        ("SimpleChipPurple", Keys.ChipPurpleCount, "TargetsCounterChanging"),
        ("SimpleChipPink", Keys.ChipPinkCount, "TargetsCounterChanging"),
        (Button, Keys.ChipButtonCount, "TargetsCounterChanging"),
        ("CrossBomb", Keys.ChipCrossBombCount, "TargetsCounterChanging"),
        ("SimpleBomb", Keys.ChipSimpleBombCount, "TargetsCounterChanging"),
        ("Ladybird", Keys.ChipLadybirdCount, "TargetsCounterChanging"),
        ("ColorBomb", Keys.ChipColorBombCount, "TargetsCounterChanging"),
        ("Cookie", Keys.ChipCookieCount, "TargetsCookieChanging"),
        ("ThimbleWithRabbit", Keys.ChipRabbitCount, ""),
    ];

    /// <summary>What is heard when the counter changes; null for a silent one.</summary>
    public static string? FindSound(Keys text)
        => Array.Find(All, kind => kind.Text == text)?.Sound ?? (Array.Find(NamedPieces, piece => piece.Text == text).Sound is { Length: > 0 } sound ? sound : null);

    /// <summary>
    /// As a constant it has its value at compile time, so the tables above can use it in spite of
    /// their order.
    /// </summary>
    const string Button = "ButtonChip";

    // Rows that are alike

    /// <summary>A content of slots, named as its target.</summary>
    static TargetKind Content<T>(FieldTarget target, Keys text, string? sound = null) where T : ISlotContent => new(target)
    {
        // The target's enum name is also the content's name in the level: Ice counts the slots
        // with "Ice". Renaming one without the other makes the count wrong. Worth stays unset, so
        // Rate gives the target weight for each slot that holds the content.
        InLevel = level => level.SlotsWith(target.ToString()), Counts = typeof(T), Component = typeof(T), IsIn = Holds<T>, Text = text, Sound = sound,
    };

    /// <summary>
    /// T may be an interface, which lets the row for cocoa and coffee together match either foam.
    /// The level count is passed in because that row adds two totals instead of looking for one
    /// name.
    /// </summary>
    static TargetKind Foam<T>(FieldTarget target, Keys text, Func<LevelProfile, int> inLevel, Func<List<Slot>, List<Chip>, int> worth) where T : IFoam => new(target)
    {
        // A slot without this foam gives null, which fails the pattern just as a generator does,
        // so neither counts as a hit.
        InLevel = inLevel, Counts = typeof(T), Component = typeof(T), IsIn = static slot => slot.holder.GetContent<T>() is { generator: false }, Worth = worth, Text = text,
    };

    /// <summary>Falls out of the board through an exit.</summary>
    static TargetKind Sugar(FieldTarget target, Keys text, string? sound = null)
    {
        // This one name ties the row together: the count in the level, the search for a lack, the
        // sugar's type and the live text all go by it.
        var name = target.ToString();
        // The fault of missing pieces is told first, and the exit is looked at only when there is
        // none. The row shares its reached test with the Chip row, so one sugar kind isn't reached
        // while any other named piece is still missing.
        return new(target)
        {
            InLevel = level => level.FindTargetCount(name), FindFault = level => LevelCheck.FindLack(level, name) ?? FindMissingExit(level, target),
            IsReached = AreNamedPiecesCollected, IsOnField = HasNamedPieces,
            Component = typeof(SugarChip), IsIn = slot => slot is { visible: true, chip.logic: SugarChip sugar } && sugar.type.ToString() == name,
            Worth = (area, _) => Potential.GetFromSugar(target, area), Aim = LadybirdAim.Way, Text = text, Says = () => UIWords.main.GetChipCount(name), Sound = sound,
        };
    }

    static TargetKind Piece<T>(FieldTarget target, Func<LevelProfile, int> inLevel, Keys text, string? sound, Func<Field, bool> isGenerated)
        where T : class, IChipLogic => new(target)
        {
            // A field gives more only if pieces are wanted beyond those in flight, and one can be
            // generated or already lies in a slot without being destroyed. The worth gets the
            // number left when it is asked, not when the row is built.
            InLevel = inLevel, Counts = typeof(T), Component = typeof(T), IsIn = static slot => slot.chip?.logic is T,
            IsOnField = field => IsMoreWanted(target) && (isGenerated(field) || HoldsChip(static chip => chip is { destroying: false, logic: T })),
            Worth = (_, chips) => Potential.GetFromPieces<T>(CountLeft(target), chips), Text = text, Sound = sound,
        };

    static string? FindMissingExit(LevelProfile level, FieldTarget target)
    {
        // Oyster has an exit of its own, while Sugar, Sugar2 and Sugar3 share one. A Sugar2 level
        // that has only an Oyster exit is therefore reported as lacking a slot with the
        // drop_slot_id Sugar.
        var exit = target == FieldTarget.Oyster ? SlotSettings.DropSlotType.Oyster : SlotSettings.DropSlotType.Sugar;
        return level.Slots.Any(slot => slot.drop_slot_id == exit) ? null : $"needs an exit: a slot with the drop_slot_id {exit}";
    }

    // What the rows ask

    static int CountLeft(FieldTarget target) => Targets.main.Total(target) - Targets.main.Done(target).Value;

    /// <summary>
    /// Things on their way are taken off as well, or the field would be kept for a target that they
    /// will fill. Of 10 with 7 done, 2 flying leave 1 and more is wanted; 3 flying leave 0 and it
    /// isn't.
    /// </summary>
    static bool IsMoreWanted(FieldTarget target) => CountLeft(target) - Targets.main.GetFlyingCount(target) >= 1;

    /// <summary>
    /// What is already being destroyed doesn't count, so a slot stops being a target as soon as its
    /// content starts to go.
    /// </summary>
    static bool Holds<T>(Slot slot) where T : class => slot.holder.Have<T>(withDestroying: false);

    /// <summary>
    /// A Bush alone isn't enough: it must have a treasure, and that must still exist. The row uses
    /// this for Marks too, since it names no Component by which the slot could be told.
    /// </summary>
    static bool HidesTreasure(Slot slot) => slot.holder.GetContent<Bush>() is { treasure: { } treasure } && treasure.Exists();

    /// <summary>
    /// After this field there is none to move on to, so boosters count as still to be had here even
    /// when none lies about. The list must not be empty, or the index throws.
    /// </summary>
    static bool IsLast(Field field) => FieldAssistant.main.fields[^1] == field;

    /// <summary>
    /// Looks at all named pieces together, whichever row asks. With 0 red and 2 Sugar left, both
    /// the Chip and the Sugar row are unreached; with no named pieces at all the answer is true.
    /// </summary>
    static bool AreNamedPiecesCollected()
    {
        foreach (var left in Targets.main.pieces.Values)
            if (left.Value > 0)
                return false;
        return true;
    }

    static bool HasNamedPieces(Field field)
    {
        // The count is compared first, which spares the search through the slots for names that
        // are done or covered by flying pieces. One name that passes both tests is enough.
        foreach (var (name, left) in Targets.main.pieces)
            if (left.Value - Targets.main.GetFlyingCount(name) >= 1 && HasNamedPiece(name, field))
                return true;
        return false;
    }

    /// <summary>
    /// The four boosters pass without a search, but only on the last field, as &amp;&amp; binds
    /// before ||. On other fields they need, like the rest, a piece in a slot, a generator, a hat
    /// or the jar of buttons.
    /// </summary>
    static bool HasNamedPiece(string name, Field field)
        => name is "SimpleBomb" or "Ladybird" or "CrossBomb" or "ColorBomb" && IsLast(field)
            || HoldsChip(chip => chip.Object.Name == name)
            || field.IsGeneratedItem(name, true, false)
            || Targets.main.IsChipTargetActive(Button) && field.cacheObjects.Count(ObjectTypeOnField.ButtonsBank, withDestroying: false) >= 1
            || IsInHat(name);

    /// <summary>While too few buttons lie about, the jar that gives them is wanted instead.</summary>
    static bool IsWantedPiece(Slot slot)
    {
        var targets = Targets.main;
        // Buttons being destroyed are included in the count. With 3 on the field and 5 wanted the
        // jar takes precedence; with 5 of 5 buttons are judged like other pieces below. Without a
        // current field the comparison with null is false, so this block is skipped.
        if (targets.IsChipTargetActive(Button)
            && FieldAssistant.main.currentField?.cacheObjects.Count(ObjectTypeOnField.ButtonChip, withDestroying: true) < SessionAssistant.main.GetCountOfEachTargetCount(Button))
        {
            if (Holds<ButtonsBank>(slot))
                return true;
            // Only buttons are turned down here; a wanted piece of another kind goes on to the
            // test below.
            if (slot.chip?.Object.Name == Button)
                return false;
        }
        // The piece must be destructible by name and its own target still active; an empty slot
        // gives false.
        return slot.chip is { } chip && Chip.destructibleChipsName.Contains(chip.Object.Name) && targets.IsChipTargetActive(chip.Object.Name);
    }

    /// <summary>
    /// Empty slots are skipped, so the predicate never gets null. It has to exclude pieces that are
    /// being destroyed itself if they shouldn't count, as the one in Piece does.
    /// </summary>
    static bool HoldsChip(Predicate<Chip> isIt)
    {
        foreach (var slot in Slot.all.Values)
            if (slot.chip is { } chip && isIt(chip))
                return true;
        return false;
    }

    static bool IsInHat(string name)
    {
        // Slots with another generator or none are passed over. The name must be the one the hat
        // knows: the WaterDrop row asks for "TearDrop".
        foreach (var slot in Slot.all.Values)
            if (slot.generator is HatSlotGenerator hat && hat.IsChipGenerated(name))
                return true;
        return false;
    }

    /// <summary>
    /// The group is resolved into its simple types, and the first that the field generates settles
    /// it; a group without types gives false.
    /// </summary>
    static bool IsAnyGenerated(Field field, ComplexTypeOnField group)
        => ComplexTypeOnFieldUtils.GetSimpleTypes(group).Any(kind => field.IsGeneratedItem(kind, true, false));
}
