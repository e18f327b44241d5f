namespace Lirra.Game;

// Hits on a slot. Each carries the number of the solution it belongs to, and nothing is hit twice by the same one.
public sealed partial class Slot
{
    /// <param name="addJamType">jam that spreads to the slot, or empty</param>
    /// <param name="affectorType">what hits it: "ColorBomb", or empty for nothing in particular</param>
    public void Crush(int solutionId, string addJamType, string affectorType)
    {
        if (!visible || !HasProperty(Property.Destroyable))
            return;
        var piece = chip;
        if (holder.IsBlocked(withDestroying: false))
        {
            holder.Crush(solutionId);
            piece?.IgnoreSolution(solutionId, true);
            IgnoreInJam(solutionId);
            return;
        }
        if (piece is { logic.level: > 0 })
        {
            holder.IgnoreSolution(solutionId);
            piece.IgnoreSolution(solutionId, false);
            IgnoreInJam(solutionId);
        }
        else
        {
            piece?.CrushAllWear();
            holder.Crush(solutionId);
            Jam.JamIt(this, addJamType);
        }
        // Looked up again: what has just been hit may have taken the piece with it.
        if (chip is not { } hit)
            return;
        hit.DestroyChip(solutionId, addJamType, affectorType);
        partitions.Crush(solutionId);
    }

    void IgnoreInJam(int solutionId)
    {
        if (jam is { } layer && !layer.alreadyHitId.Contains(solutionId))
            layer.alreadyHitId.Add(solutionId);
    }

    /// <summary>Hits what lies around and gives way to a match next to it.</summary>
    /// <param name="matching">also pieces that burst beside a match</param>
    public void CrushAround(int solutionId, bool matching)
    {
        foreach (var side in Utils.straightSides)
        {
            if (GetSlot(coord + side) is not { visible: true } near || !near.HasProperty(Property.Blocks) || partitions.HasPartition(side, false))
                continue;
            if (near.holder.CanBeCrushedByNearSlot()
                || matching && !near.holder.IsBlocked(withDestroying: false)
                && near.chip is { destroying: false } piece && piece.logic.CanBeCrushedByNearSlot(Utils.MirrorSide(side)))
                near.Crush(solutionId, "", "");
        }
    }

    /// <summary>Whether a hit on the slot would change anything.</summary>
    public bool CanCrushObject()
    {
        if (!HasProperty(Property.Destroyable))
            return false;
        return holder.CanBeCrushed()
            || chip is { destroying: false } piece && (piece.destroyable || piece.HasWear(ChipWearType.WaterDrop))
            || chip != null && !holder.IsBlocked(withDestroying: false) && partitions.HasPartition(false);    // only through a free piece
    }

    /// <summary>Adds the slots that a hit on this one reaches.</summary>
    public static List<Slot> GetDangeredArea(List<Slot> stack, Slot? slot)
    {
        if (slot is not { visible: true } || stack.Contains(slot))
            return stack;
        if (slot.chip is { } piece)
            return piece.GetDangeredArea(stack, CrushingType.Crushing);
        stack.Add(slot);
        return stack;
    }
}
