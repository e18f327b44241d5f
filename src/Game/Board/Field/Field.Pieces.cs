namespace Lirra.Game;

// Making pieces on a field, and placing special pieces.
public sealed partial class Field
{
    /// <summary>A piece made at a place in the world, which then belongs to the slot and falls into it.</summary>
    public Chip GetNewChip(int2 coord, Vector3 position, string chipName)
    {
        var slot = Slot.GetSlot(coord)!;
        var item = Assets.Copy(chipName, slot.Object);
        item.Position = slot.chip?.Object.Position ?? position;
        item.Name = chipName;
        var chip = item.Get<Chip>()!;
        slot.chip = chip;
        maskDirty = true;
        return chip;
    }

    /// <summary>A plain piece of a colour that the field makes now.</summary>
    public Chip GetNewSimpleChip(int2 coord, Vector3 position)
    {
        var weights = new RandomWeights<string>();
        foreach (var kind in ComplexTypeOnFieldUtils.GetSimpleTypes(ComplexTypeOnField.SimpleChips))
            if (generatedChips.TryGetValue(kind, out var item) && CanGenerateElement(kind.Name(), coord) && item.GetCurrentValue() is var value and >= 1)
                weights.AddWeight(kind.Name(), value);
        return GetNewChip(coord, position, weights.RandomNext() ?? "SimpleChipRed");
    }

    /// <summary>A plain piece of one of the first colours, all equally likely.</summary>
    public Chip GetNewSimpleChip(int2 coord, Vector3 position, int colorsAmount)
        => GetNewChip(coord, position, "SimpleChip" + Chip.chipTypes[Dice.Range(0, colorsAmount)]);

    /// <summary>Fills the slot with a piece that can't be seen and takes no part in play.</summary>
    public static Chip? GetNewFakeChip(Slot slot)
    {
        var item = Assets.Copy("FakeChip", slot.Object);
        item.Name = "FakeChip";
        var chip = item.Get<Chip>();
        slot.chip = chip;
        if (chip != null)
            item.LocalPosition = Vector3.Zero;
        return chip;
    }

    /// <param name="powerup">name in the session's catalogue of pieces; any other gives null</param>
    /// <param name="id">colour, for kinds that come in colours</param>
    public Chip? GetNewBooster(int2 coord, string powerup, Vector3 position, int id)
    {
        var session = SessionAssistant.main;
        if (session.chipInfos.Find(info => info.name == powerup) is not { } info)
            return null;
        var chip = GetNewChip(coord, position, info.contentName + (info.color ? Chip.chipTypes[Math.Clamp(id, 0, Chip.colors.Length - 1)] : ""));
        if (session.State == SessionAssistant.SessionState.BonusMatching)
            chip.extraReward = session.CurrentReward.GetGoldForPowerup(chip.chipType);
        return chip;
    }

    /// <summary>Takes the slot's piece away; one that the level still wants flies to its target.</summary>
    static void ClearForNewPiece(Slot slot)
    {
        if (slot.chip is not { } chip)
            return;
        if (SessionAssistant.main.GetCountOfEachTargetCount(chip.Object.Name) < 1 || ChipTargetBar.main is not { } bar)
        {
            chip.Object.Destroy();
            return;
        }
        chip.ResetImpulse();
        chip.ParentRemove();
        chip.destroying = true;
        bar.ChipToTargetBar(chip, FieldTarget.Chip, false);
    }

    public Chip AddButtonChip(Slot slot)
    {
        ClearForNewPiece(slot);
        return GetNewChip(slot.coord, slot.Object.Position, "ButtonChip");
    }

    /// <summary>Turns the piece there into a special one of the same colour.</summary>
    public Chip? AddPowerup(int2 coord, string powerup)
    {
        if (Slot.GetSlot(coord) is not { } slot)
            return null;
        var color = slot.chip?.id ?? Dice.Range(0, Chip.colors.Length);
        ClearForNewPiece(slot);
        return GetNewBooster(slot.coord, powerup, slot.Object.Position, color);
    }

    public Chip? AddPowerup(string powerup) => FindCoordForPowerup() is { } coord ? AddPowerup(coord, powerup) : null;

    /// <summary>A plain piece to turn into a special one: in a duel one in the player's jam, and if possible not beside another special piece.</summary>
    public static int2? FindCoordForPowerup()
    {
        List<Slot> candidates = [];
        foreach (var slot in Slot.all.Values)
            if (slot is { IsGone: false, visible: true, chip: { busy: false, logic: SimpleChip } chip }
                && !slot.holder.IsBlocked(withDestroying: false) && !chip.HasAnyWear())
                candidates.Add(slot);
        // As a level begins, the view of a large field may be about to move on, and would leave it behind.
        if (FieldAssistant.main.currentField is { } field && field.IsPanorama() && GameCamera.main.GetNewOriginCoord(GameCamera.main.OriginCoord, field) is { } next)
            Prefer(slot => field.IsCoordInVewPortRect(slot.coord, next));
        if (SessionAssistant.main.IsTargetActive(FieldTarget.Duel))
            Prefer(static slot => slot.jam?.type == Jam.Player);       // in hers it would spread hers, whoever sets it off
        Prefer(static slot => !HasSpecialNeighbour(slot));
        return candidates.Count > 0 ? candidates[Dice.Range(0, candidates.Count)].coord : null;

        void Prefer(Predicate<Slot> wish)
        {
            if (candidates.FindAll(wish) is { Count: > 0 } better)
                candidates = better;
        }
    }

    static bool HasSpecialNeighbour(Slot slot)
    {
        foreach (var side in Utils.straightSides)
            if (slot[side] is { chip: { } chip } near && !near.partitions.HasPartition(side, false)
                && !near.holder.IsBlocked(withDestroying: false) && chip.IsBooster())
                return true;
        return false;
    }
}
