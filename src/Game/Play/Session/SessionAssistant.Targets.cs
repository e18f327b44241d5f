namespace Lirra.Game;

// When a level's targets are reached, and when a field has nothing more to give for them.
public sealed partial class SessionAssistant
{
    static readonly FieldTarget[] targetsArray = Enum.GetValues<FieldTarget>();

    /// <summary>A target can't be reached any more.</summary>
    bool _failed;

    /// <summary>Whether the target belongs to the level and is still open.</summary>
    public bool IsTargetActive(FieldTarget fieldTarget) => fieldTarget != FieldTarget.None && (unreachedSessionTargets & fieldTarget) == fieldTarget;

    /// <summary>Looks at the targets again and again until all are reached, one has failed, or the limit is used up.</summary>
    public IEnumerator TargetSession(Func<bool> success, Func<bool> failure)
    {
        _failed = reachingTheTarget = reachedTheTarget = false;
        yield return null;
        while (!outOfLimit && !success() && !failure())
        {
            yield return Wait.Seconds(.33f);
            // The limit waits for the board to rest and has to know by then.
            if (GetResource() == 0 && success() && !failure())
                reachedTheTarget = true;
        }
        if (success() && !failure())
            reachedTheTarget = true;
        targetRoutineIsOver = true;
    }

    /// <summary>Brings the record of open targets up to date: reached ones can open again.</summary>
    bool IsEverythingReached()
    {
        foreach (var target in targetsArray)
        {
            if (target == FieldTarget.None || !_profile!.HasTarget(target))
                continue;
            if (IsTargetActive(target))
            {
                if (IsTargetReached(target, out _failed))
                {
                    unreachedSessionTargets &= ~target;
                    Targets.main.TargetReached(target);
                }
                if (_failed)
                    break;
            }
            else if (!IsTargetReached(target, out _))
            {
                unreachedSessionTargets |= target;
                Targets.main.TargetUnreached(target);
            }
        }
        return unreachedSessionTargets == FieldTarget.None;
    }

    /// <param name="failed">the level can't be won any more</param>
    public bool IsTargetReached(FieldTarget fieldTarget, out bool failed)
    {
        failed = false;
        if (!FieldAssistant.main.isFieldsCreated || FieldAssistant.main.currentField is not { } field)
            return false;
        switch (fieldTarget)
        {
            case FieldTarget.Chip or FieldTarget.Sugar or FieldTarget.Sugar2 or FieldTarget.Sugar3 or FieldTarget.Oyster:
                foreach (var count in countOfEachTargetCount.Values)
                    if (count.Value > 0)
                        return false;
                return true;
            case FieldTarget.Block: return blockCountDone.Value == blockCountTotal;
            case FieldTarget.Branch: return branchCountDone.Value == branchCountTotal;
            case FieldTarget.Jelly: return jellyCountDone.Value == jellyCountTotal;
            case FieldTarget.Cocoa: return cocoaCountDone.Value == cocoaCountTotal;
            case FieldTarget.Coffee: return coffeeCountDone.Value == coffeeCountTotal;
            case FieldTarget.CocoaAndCoffee: return cocoaAndCoffeeCountDone.Value == cocoaAndCoffeeCountTotal;
            case FieldTarget.FogSimpleAndComplex: return fogSimpleAndComplexCountDone.Value == fogSimpleAndComplexCountTotal;
            case FieldTarget.FogSimple: return fogSimpleCountDone.Value == fogSimpleCountTotal;
            case FieldTarget.FogComplex: return fogComplexCountDone.Value == fogComplexCountTotal;
            case FieldTarget.Partition: return partitionCountDone.Value == partitionCountTotal;
            case FieldTarget.RoseBush: return roseBushCountDone.Value == roseBushCountTotal;
            case FieldTarget.Ice: return iceCountDone.Value == iceCountTotal;
            case FieldTarget.Ladybug: return ladybugCountDone.Value == ladybugCountTotal;
            case FieldTarget.SurpriseHat: return surpriseHatCountDone.Value >= surpriseHatCountTotal;
            case FieldTarget.WatchChip: return watchCountDone.Value >= watchCountTotal;
            case FieldTarget.MoveChip: return moveChipCountDone.Value >= moveChipCountTotal;
            case FieldTarget.AllBoosters: return customBoostersActivated.Value >= LevelProfileUtils.GetComplexTarget(LevelProfileUtils.Current!, ComplexTargetType.Boosters);
            case FieldTarget.WaterDrop: return WaterDropsLeft <= 0;
            case FieldTarget.Jam: return !IsAnySlotBare();
            case FieldTarget.Treasure: return UIWords.main.Get(UIWords.Keys.TreasuresCount) == "0";
            case FieldTarget.Lantern:
                foreach (var mechanic in FieldAssistant.main.Mechanics)
                    if (mechanic is NightLantern lantern && !lantern.IsTargetDone(true))
                        return false;
                return true;
            case FieldTarget.DrinkCoffee:
                if (FindCoffee() is not { } coffee || coffee.GetWaterLevel() < field.height)
                    return !Targets.main.IsTargetActive(FieldTarget.DrinkCoffee);
                UIWords.main.FireEvent(UIWords.Keys.DrinkCoffeeComplete);
                return true;
            case FieldTarget.Duel: return IsDuelWon(out failed);
            default: return false;
        }
    }

    static int WaterDropsWanted => LevelProfileUtils.FindTargetCount(LevelProfileUtils.Current!, "WaterDrop");

    /// <summary>Drops that the level still asks for.</summary>
    internal int WaterDropsLeft => WaterDropsWanted - waterDropCountDone.Value;

    // A level has one liquid at most.
    static WaterField? FindCoffee() => FieldAssistant.main.FindMechanic<WaterField>() is { type: WaterField.Type.Coffee } water ? water : null;

    /// <summary>A duel is about the slots in jam: enough of them and more than the other side. Who has none left loses all.</summary>
    bool IsDuelWon(out bool failed)
    {
        failed = false;
        var (player, opponent) = (AiAssistant.main.jamAcount, AiAssistant.main.jamBcount);
        if (opponent == 0)
            Jam.JamAll("Jam A");
        else if (player == 0)
            Jam.JamAll("Jam B");
        if (!CanIWait())
            return false;
        if (MovesCount == 0)
        {
            failed = player < opponent;
            return false;
        }
        var enough = _profile!.duelWinJamsCount;
        failed = player == 0 || opponent >= enough;
        return opponent == 0 || opponent < player && player >= enough;
    }

    /// <summary>Whether the current field has nothing more to give for any open target.</summary>
    public bool NoTargetsOnField()
    {
        foreach (var target in targetsArray)
            if (IsTargetActive(target) && HasTargetsOnField(target, FieldAssistant.main.currentField!))
                return false;
        return true;
    }

    bool HasTargetsOnField(FieldTarget target, Field field)
    {
        switch (target)
        {
            case FieldTarget.Chip or FieldTarget.Sugar or FieldTarget.Sugar2 or FieldTarget.Sugar3 or FieldTarget.Oyster:
                foreach (var (name, count) in countOfEachTargetCount)
                    if (count.Value - Targets.main.GetFlyingCount(name) >= 1 && HasNamedTarget(name, field))
                        return true;
                return false;
            case FieldTarget.Block: return Holds<Block>();
            case FieldTarget.Branch: return Holds<Branch>();
            case FieldTarget.Jelly: return Holds<Jelly>();
            case FieldTarget.Ice: return Holds<Ice>();
            case FieldTarget.Ladybug: return Holds<Ladybug>();
            case FieldTarget.Cocoa: return HoldsFoam<Cocoa>();
            case FieldTarget.Coffee: return HoldsFoam<Coffee>();
            case FieldTarget.CocoaAndCoffee: return HoldsFoam<Cocoa>() || HoldsFoam<Coffee>();
            case FieldTarget.FogSimpleAndComplex: return Holds<IFog>();
            case FieldTarget.FogSimple: return Holds<FogSimple>();
            case FieldTarget.FogComplex: return Holds<FogComplex>();
            case FieldTarget.Jam: return IsAnySlotBare();
            case FieldTarget.Duel: return true;
            case FieldTarget.AllBoosters: return IsLast(field) || field.cacheObjects.Count(ComplexTypeOnField.Boosters, withDestroying: true) >= 1;
            case FieldTarget.Treasure: return field.folder!.GetAllBelow<Treasure>().Exists(static treasure => !treasure.destroying);
            case FieldTarget.WaterDrop:
                return Left(WaterDropsWanted, waterDropCountDone, target) >= 1
                    && (field.IsGeneratedItem(ObjectTypeOnField.WaterDrop, false, false)
                        || HoldsChip(static chip => chip.HasWear(ChipWearType.WaterDrop)) || IsInHat("WaterDrop"));
            case FieldTarget.Lantern: return field.folder!.GetAllBelow<NightLantern>().Exists(static lantern => !lantern.IsTargetDone(false));
            case FieldTarget.DrinkCoffee: return FindCoffee() is { } coffee && coffee.GetWaterLevel() < field.height;
            case FieldTarget.SurpriseHat:
                return Left(surpriseHatCountTotal, surpriseHatCountDone, target) >= 1
                    && (IsAnyGenerated(field, ComplexTypeOnField.SurpriseHats) || HoldsChip(static chip => chip.logic is SurpriseHat));
            case FieldTarget.MoveChip:
                return Left(moveChipCountTotal, moveChipCountDone, target) >= 1
                    && (IsAnyGenerated(field, ComplexTypeOnField.MoveChips) || HoldsChip(static chip => chip.logic is MoveChip));
            case FieldTarget.Partition: return field.cacheObjects.Count(ObjectTypeOnField.Partition, withDestroying: false) >= 1;
            case FieldTarget.WatchChip:
                return HoldsChip(static chip => chip.logic is WatchChip && !chip.destroying) || field.IsGeneratedItem(ObjectTypeOnField.WatchChip, true, false);
            case FieldTarget.RoseBush: return field.cacheObjects.Count(ObjectTypeOnField.RoseBush, withDestroying: false) >= 1;
            default: return false;
        }
    }

    static int Left(int total, ProtectedInt done, FieldTarget target) => total - done.Value - Targets.main.GetFlyingCount(target);

    static bool IsLast(Field field) => FieldAssistant.main.fields[^1] == field;

    static bool HasNamedTarget(string name, Field field)
        => name is "SimpleBomb" or "Ladybird" or "CrossBomb" or "ColorBomb" && IsLast(field)
            || HoldsChip(chip => chip.Object.Name == name)
            || field.IsGeneratedItem(name, true, false)
            || Targets.main.IsChipTargetActive("ButtonChip") && field.cacheObjects.Count(ObjectTypeOnField.ButtonsBank, withDestroying: false) >= 1
            || IsInHat(name);

    static bool Holds<T>() where T : class
    {
        foreach (var slot in Slot.all.Values)
            if (slot.holder.Have<T>(withDestroying: false))
                return true;
        return false;
    }

    static bool HoldsFoam<T>() where T : IFoam
    {
        foreach (var slot in Slot.all.Values)
            if (slot.holder.GetContent<T>() is { generator: false })
                return true;
        return false;
    }

    static bool HoldsChip(Predicate<Chip> isIt)
    {
        foreach (var slot in Slot.all.Values)
            if (slot.chip is { } chip && isIt(chip))
                return true;
        return false;
    }

    static bool IsAnySlotBare()
    {
        foreach (var slot in Slot.all.Values)
            if (slot.jam == null)
                return true;
        return false;
    }

    static bool IsInHat(string name)
    {
        foreach (var slot in Slot.all.Values)
            if (slot.generator is HatSlotGenerator hat && hat.IsChipGenerated(name))
                return true;
        return false;
    }

    static bool IsAnyGenerated(Field field, ComplexTypeOnField group)
        => ComplexTypeOnFieldUtils.GetSimpleTypes(group).Any(kind => field.IsGeneratedItem(kind, true, false));
}
