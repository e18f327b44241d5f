namespace Lirra.Game;

// How slots find one another, and the line along which pieces fall through them.
public sealed partial class Slot
{
    /// <summary>Begins the slots of one more field, which is current from now on.</summary>
    public static Dictionary<int2, Slot> CreateSlotsField()
    {
        all = new(int2.Comparer);
        fields.Add(all);
        return all;
    }

    /// <summary>The slot of the current field, if there is one.</summary>
    public static Slot? GetSlot(int2 position) => all.TryGetValue(position, out var slot) ? slot.OrNone() : null;

    public static Slot? GetSlot(int x, int y) => GetSlot(new int2(x, y));

    /// <summary>Links the slots of the current field: neighbours, and for each the side from which it is fed.</summary>
    public static void Initialize()
    {
        foreach (var slot in all.Values)
            foreach (var side in Utils.allSides)
                slot.nearSlot[side] = GetSlot(slot.coord + side);
        foreach (var slot in all.Values)
        {
            var gravity = slot.slotGravity.gravityDirection;
            var falling = Utils.MirrorSide(gravity);
            if (slot[gravity] is { } next)
                next.slotGravity.fallingDirection = falling;
            if (slot.generator != null)
                slot.slotGravity.fallingDirection = falling;
        }
    }

    /// <summary>Where a piece goes from here: the next slot along gravity, or the other end of the teleport.</summary>
    public Slot? GetGravitySlot(bool ignorePartitions)
    {
        if (teleportTo is not { } teleport)
            return Open(this[slotGravity.gravityDirection]);
        return !ignorePartitions && partitions.HasGravityPartition(false) ? null : Open(teleport.target);

        Slot? Open(Slot? next) => next != null && !ignorePartitions && next.partitions.HasFallingPartition(false) ? null : next;
    }

    /// <summary>Where pieces come from into this slot.</summary>
    public Slot? GetFallingSlot(bool ignorePartitions)
    {
        if (teleportFrom is not { } source)
            return Open(this[slotGravity.fallingDirection]);
        return !ignorePartitions && partitions.HasFallingPartition(false) ? null : Open(source);

        Slot? Open(Slot? above) => above != null && !ignorePartitions && above.partitions.HasGravityPartition(false) ? null : above;
    }

    /// <summary>The side on which a neighbour lies; <c>Null</c> for any other slot.</summary>
    public Side GetDirectionToSlot(Slot? nextSlot)
    {
        if (nextSlot == null)
            return Side.Null;
        var step = nextSlot.coord - coord;
        return Math.Abs(step.x) > 1 || Math.Abs(step.y) > 1 ? Side.Null : Utils.DirectionToSide(step);
    }

    public bool IsSlotBelongToRectangle(int2 start, int width, int height)
        => start.x <= x && x < start.x + width && start.y <= y && y < start.y + height;

    public bool IsPartOfAnArea() => holder.GetContent<SlotInArea>() != null;
}
