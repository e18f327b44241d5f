namespace Lirra.Game;

/// <summary>The walls on the sides of one slot. A wall between two slots is known to both.</summary>
public sealed class SlotPartition(Slot slot)
{
    readonly SideMap<Partition?> partitions = new();
    int registered;

    /// <summary>The wall on a straight side, if there is one.</summary>
    public Partition? this[Side side] => partitions[side].OrNone();

    /// <summary>Walls that are not on their way out.</summary>
    public int count
    {
        get
        {
            var live = 0;
            foreach (var side in Utils.straightSides)
                if (HasPartition(side, false))
                    live++;
            return live;
        }
    }

    public void Add(Side side, Partition partition)
    {
        if (partitions[side] == null)
            registered++;
        partitions[side] = partition;
        partition.onRemovePortition += RemovePartition;
    }

    public void RemovePartition(Partition partition)
    {
        foreach (var side in Utils.straightSides)
            if (ReferenceEquals(partitions[side], partition))
            {
                partitions[side] = null;
                registered--;
                return;
            }
    }

    public IEnumerable<Partition> GetPartitions() => Utils.straightSides.Select(side => this[side]).OfType<Partition>();

    /// <param name="withDestroying">also one that is on its way out</param>
    public bool HasPartition(Side side, bool withDestroying)
        => registered > 0 && this[side] is { } partition && (withDestroying || !partition.destroying);

    /// <summary>Whether there is one on any side.</summary>
    public bool HasPartition(bool withDestroying) => registered > 0 && (withDestroying || count > 0);

    /// <summary>Hits until the side is open: 0 to 3.</summary>
    public int GetPartitionLevel(Side side) => HasPartition(side, false) ? this[side]!.level + 1 : 0;

    public bool HasGravityPartition(bool withDestroying) => HasPartition(slot.slotGravity.gravityDirection, withDestroying);
    public int GetGravityPartitionLevel() => GetPartitionLevel(slot.slotGravity.gravityDirection);
    public bool HasFallingPartition(bool withDestroying) => HasPartition(slot.slotGravity.fallingDirection, withDestroying);

    public int GetFallingPartitionLevel() => GetPartitionLevel(slot.slotGravity.fallingDirection is var falling and not Side.Null
        ? falling
        : Utils.MirrorSide(slot.slotGravity.gravityDirection));

    /// <summary>Whether a piece can cross to the neighbour on a side. A wall that only touches the corner stops no one.</summary>
    public bool IsWayExist(Side side, bool withDestroying)
    {
        if (slot[side] is not { } near)
            return false;
        if (registered == 0 && near.partitions.registered == 0)
            return true;
        if (Utils.IsStraightSide(side))
            return !HasPartition(side, withDestroying);
        var (vertical, horizontal) = (Utils.SideVertical(side), Utils.SideHorizontal(side));
        var ownVertical = HasPartition(vertical, withDestroying);
        var ownHorizontal = HasPartition(horizontal, withDestroying);
        var nearVertical = near.partitions.HasPartition(Utils.MirrorSide(vertical), withDestroying);
        var nearHorizontal = near.partitions.HasPartition(Utils.MirrorSide(horizontal), withDestroying);
        return !(ownVertical && nearVertical || ownHorizontal && nearHorizontal || ownVertical && ownHorizontal || nearVertical && nearHorizontal);
    }

    /// <summary>Hits all walls around the slot, save those to neighbours that can't be seen.</summary>
    public void Crush(int solutionId)
    {
        if (registered == 0)
            return;
        foreach (var side in Utils.straightSides)
            if (this[side] is { } partition && slot[side]?.HasProperty(Slot.Property.Visible) != false)
                partition.Crush(solutionId);
    }
}
