/*
 * Adds up points for what a hit would reach besides the level's own targets.
 * GetAdditionalPotential sums the helpers, each of which looks for one kind of thing in the slots
 * or pieces and multiplies it by a field of weight. Lights, water and hats come from the shared
 * surveyed data, so a survey is opened before they are read. HatGeneratorPotential stands apart
 * and rates a single hat by what it can give.
 */
using Portion = Lirra.Game.GeneratorSettings.HatSettings.HatGeneratorPortion;

namespace Lirra.Game;

// What is worth hitting on any level, whatever it asks for.
public static partial class Potential
{
    /// <param name="dangeredChips">the pieces in the area</param>
    public static int GetAdditionalPotential(List<Slot> dangeredArea, List<Chip> dangeredChips)
    {
        // Held until the sum is done, since several of the helpers read surveyed.
        using var survey = Survey();
        // Each piece is worth 1 by itself, so five plain pieces start the sum at 5.
        return dangeredChips.Count
            + GetFromBlocks(dangeredArea)
            + CountPartitions(dangeredArea) * weight.partition
            + GetPotentialForChips(surveyed.lights, dangeredChips, weight.spark, static chip => chip.logic is Spark && !chip.destroying)
            + GetFromDropsForWater(dangeredChips)
            + GetFromBottles(dangeredArea)
            + GetFromFog(dangeredArea)
            + GetFromNeighbours(dangeredArea)
            + GetFromHats(dangeredArea)
            + GetFromMoveChips(dangeredChips);
    }

    static int GetFromBlocks(List<Slot> area)
    {
        var total = 0;
        foreach (var slot in area)
        {
            var holder = slot.holder;
            if (!holder.IsBlocked(withDestroying: false) || !holder.CanBeDestroyed(onlyBlocks: true))
                continue;
            // The weights add up: destroyable foam over a special piece earns all three.
            total += weight.block;
            if (holder.GetFirstContent(onlyBlock: true) is IFoam)
                total += weight.coffeeCocao;
            if (slot.chip?.IsBooster() == true)
                total += weight.blockedBooster;
        }
        return total;
    }

    /// <summary>Drops make the water rise, on which oysters float.</summary>
    static int GetFromDropsForWater(List<Chip> chips)
    {
        // Drops are worth nothing without water, without an active oyster target, or once the
        // water is as high as the field.
        if (surveyed.water is not { } water || !Targets.main.IsTargetActive(FieldTarget.Oyster) || water.GetWaterLevel() >= FieldAssistant.main.currentField!.height)
            return 0;
        var total = 0;
        foreach (var chip in chips)
            if (!chip.destroying && chip.HasWear(ChipWearType.WaterDrop))
                total += weight.waterDrop;
        return total;
    }

    static int GetFromBottles(List<Slot> area)
    {
        if (!Targets.main.IsChipTargetActive("ButtonChip"))
            return 0;
        var total = 0;
        // A higher level lowers the worth: with a weight of 10, a bank at level 3 gives 7.
        foreach (var slot in area)
            if (slot.holder.GetContent<ButtonsBank>() is { destroying: false } bank)
                total += weight.buttonsBank - bank.level;
        return total;
    }

    static int GetFromFog(List<Slot> area)
    {
        var total = 0;
        // Complex fog counts once, however many slots of the area it covers.
        foreach (var slot in area)
            if (slot.holder.GetFirstContent(onlyBlock: false) is FogComplex)
            {
                total += weight.fogComplex;
                break;
            }
        // Here each slot counts. It needs both a bush and fog, and either a treasure in that bush
        // or another bush beside it.
        if (Treasure.all.Count > 0 && SessionAssistant.main.fogSimpleAndComplexCountTotal >= 1)
            foreach (var slot in area)
                if (slot.holder.Have<Bush>(withDestroying: false) && slot.holder.Have<IFog>(withDestroying: false)
                    && (slot.holder.GetContent<Bush>()!.treasure.Exists() || HasBushBeside(slot)))
                    total += weight.fogOnTreasure;
        return total;
    }

    /// <summary>Blockers beside the area that the hit reaches too; once for each slot that they touch.</summary>
    static int GetFromNeighbours(List<Slot> area)
    {
        var total = 0;
        // Slots inside the area are left out, as GetFromBlocks deals with them. A blocker that
        // touches three slots of the area adds nearBlock three times.
        foreach (var slot in area)
            foreach (var side in Utils.straightSides)
                if (slot[side] is { visible: true } near && near.holder.IsBlocked(withDestroying: false) && !area.Contains(near)
                    && (near.holder.CanBeCrushedByNearSlot() || near.chip?.IsMatchable(andNotBusy: true) == true))
                    total += weight.nearBlock;
        return total;
    }

    static int GetFromHats(List<Slot> area)
    {
        var total = 0;
        foreach (var (hat, slot, rating) in surveyed.hats)
        {
            var inArea = area.Contains(slot);
            // A block that can't be destroyed rules the hat out. Otherwise freeing it counts only
            // inside the area, but the ways below it are rated in either case.
            if (slot.holder.IsBlocked(withDestroying: false))
            {
                if (!slot.holder.CanBeDestroyed(onlyBlocks: true))
                    continue;
                if (inArea)
                    total += weight.hatGeneratorBlocked * rating;
            }
            if (slot.partitions.HasFallingPartition(withDestroying: false))
            {
                if (inArea)
                    total += weight.hatGeneratorBlocked * rating;
                // While the partition stays, nothing can fall from the hat, so its ways are not
                // rated.
                if (!IsDestroyedFallingPartition(slot, area))
                    continue;
            }
            total += RateWays(hat.fallingPath, area, rating);
        }
        return total;
    }

    static int GetFromMoveChips(List<Chip> chips)
    {
        var (blocked, moves) = (0, 0);
        // The else belongs to the inner test: a blocked piece is only counted, a free one adds its
        // moves unless it is already being destroyed.
        foreach (var chip in chips)
            if (chip.logic is MoveChip giver && chip.slot is { } slot)
                if (slot.holder.IsBlocked(withDestroying: false))
                    blocked++;
                else if (!chip.destroying)
                    moves += giver.movesCount;
        // Blocked pieces bring a third of the weight, and only with at least 3 moves left. It is
        // multiplied before the integer division: 50 * 2 / 3 = 33.
        return (SessionAssistant.main.MovesCount >= 3 ? weight.moveChip * blocked / 3 : 0) + weight.moveChip * moves;
    }

    /// <summary>How useful it is that a hat gives something: most when it can give what the level still asks for.</summary>
    public static int HatGeneratorPotential(HatSlotGenerator hatGenerator)
    {
        // The first portion that the level can use returns targetInHat at once. Failing that,
        // cookies and boosters count once each, however many portions there are, while each spark
        // portion adds its own weight.
        var (cookie, boosters, sparks) = (false, false, 0);
        var coord = hatGenerator.slot!.coord;
        foreach (var portion in hatGenerator.GetGenerationChips())
            switch (portion)
            {
                case Portion.Cookie:
                    cookie = true;
                    if (Targets.main.IsChipTargetActive("Cookie") && Field.CanGenerateElement("Cookie", coord))
                        return weight.targetInHat;
                    break;
                // The portion's enum name doubles as the element's name, so renaming one breaks
                // this question.
                case Portion.Sugar or Portion.Sugar2 or Portion.Sugar3 or Portion.Oyster:
                    if (Field.CanGenerateElement(portion.ToString(), coord))
                        return weight.targetInHat;
                    break;
                case Portion.TearDrop:
                    if (Field.CanGenerateElement("WaterDrop", coord))
                        return weight.targetInHat;
                    break;
                case Portion.Spark:
                    // Sparks are a target only while lights outnumber the sparks on the board: 3
                    // lights and 2 sparks give targetInHat, 3 and 3 only SparkInHat.
                    var lights = NightLantern.GetLightsEstimateInVisibleRect();
                    if (lights > CountSparks())
                        return weight.targetInHat;
                    if (lights >= 1)
                        sparks += weight.SparkInHat;
                    break;
                // This range relies on the enum's order: any value placed between the two counts
                // as a booster.
                case >= Portion.CrossBomb and <= Portion.VLineBomb:
                    boosters = true;
                    break;
            }
        return (boosters ? weight.boostersInHat : 0) + sparks + (cookie ? weight.cookieInHat : 0);
    }

    /// <summary>
    /// Counts sparks in visible slots only, to compare with the estimate of lights in the visible
    /// part.
    /// </summary>
    static int CountSparks()
    {
        var count = 0;
        foreach (var slot in Slot.all.Values)
            if (slot.visible && slot.chip?.logic is Spark)
                count++;
        return count;
    }
}
