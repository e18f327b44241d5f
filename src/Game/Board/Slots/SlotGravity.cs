namespace Lirra.Game;

/// <summary>
/// Decides when the piece that rests in a slot moves on, and where to: straight on, or sideways into a hole that nothing above
/// will fill. The piece's own motion then carries it there.
/// </summary>
public sealed class SlotGravity(Slot slot)
{
    const float SamePlace = 1e-10f;
    const int LongestShadow = 40;
    static int searches;

    float _gravityDelay;
    int usedIn, searchedIn;

    public Slot slot { get; } = slot;

    /// <summary>Where pieces go; <c>Null</c> keeps them.</summary>
    public Side gravityDirection { get; set; }

    /// <summary>Where pieces come from.</summary>
    public Side fallingDirection { get; set; }

    /// <summary>False while a content of the slot blocks.</summary>
    public bool enabled { get; set; } = true;

    /// <summary>Once a frame.</summary>
    public void Update()
    {
        if (!enabled)
            return;
        if (_gravityDelay > 0)
            _gravityDelay = MathF.Max(0, _gravityDelay - Clock.Delta);
        if (slot.chip is { busy: false, destroying: false })
            GravityReaction(ignoreDelay: false);
    }

    /// <summary>Hands the slot's piece on if it can go.</summary>
    /// <param name="ignoreDelay">for a piece that is already under way</param>
    public void GravityReaction(bool ignoreDelay)
    {
        if (!enabled || gravityDirection == Side.Null || slot.chip is not { gravity: true } chip || !slot.HasProperty(Slot.Property.Gravity)
            || !SessionAssistant.main.isPlaying || GameCamera.main.IsAnimating || slot.holder.IsBlocked(withDestroying: true) || !IsAtRest(chip))
            return;

        var below = slot[gravityDirection];
        if (CanTake(below) && slot.partitions.IsWayExist(gravityDirection, true))
        {
            if (!ignoreDelay && below.slotGravity._gravityDelay != 0)
                return;
            below.chip = chip;
            _gravityDelay = ProjectParameters.main.chip_gravity_delay;
            return;
        }

        var first = Utils.RotateSide(gravityDirection, 1);
        var second = Utils.RotateSide(gravityDirection, -1);
        if (!CanTake(slot[first]) && !CanTake(slot[second]))
            return;
        usedIn = ++searches;
        if (Dice.Value <= 0.5f)
            (first, second) = (second, first);
        SlideDiagonal(first, usedIn);
        SlideDiagonal(second, usedIn);
    }

    bool IsAtRest(Chip chip) => (chip.Object.Parent == slot.Object
        ? chip.Object.LocalPosition.LengthSquared()
        : Vector3.DistanceSquared(chip.Object.Position, slot.Object.Position)) < SamePlace;

    static bool CanTake([System.Diagnostics.CodeAnalysis.NotNullWhen(true)] Slot? target)
        => target != null && target.IsEmpty() && target.HasProperty(Slot.Property.Gravity);

    /// <summary>Hands the piece to a diagonal neighbour that nothing else is going to fill.</summary>
    public void SlideDiagonal(Side diagonal) => SlideDiagonal(diagonal, usedIn = ++searches);

    void SlideDiagonal(Side diagonal, int reaction)
    {
        var target = slot[diagonal];
        if (slot.chip is { } chip && CanTake(target) && slot.partitions.IsWayExist(diagonal, true)
            && !IsSlotShadedByChip(target.GetFallingSlot(false), reaction, ++searches) && !GetChipShadow(target) && chip.TakeSlide(target))
            target.chip = chip;
    }

    /// <summary>Whether a piece or generator up the fall line, or beside it, will come down into the slot.</summary>
    public bool IsSlotShadedByChip(Slot? s) => IsSlotShadedByChip(s, usedIn, ++searches);

    /// <param name="reaction">marks the slots that feeders were followed to, for both slides of one reaction</param>
    /// <param name="search">marks the slots walked in this search, so that a fall line that bites its own tail ends</param>
    static bool IsSlotShadedByChip(Slot? s, int reaction, int search)
    {
        for (; s != null; s = s.GetFallingSlot(false))
        {
            var gravity = s.slotGravity;
            if (gravity.searchedIn == search)
                return false;
            gravity.searchedIn = search;
            gravity.usedIn = reaction;

            var chip = s.chip;
            if (chip is { busy: true, destroying: false } || s.holder.IsBlocked(withDestroying: false)
                || !s.HasProperty(Slot.Property.Gravity) || s.partitions.HasGravityPartition(false))
                return false;
            if (chip != null || s.generator != null)
                return true;
            foreach (var diagonal in Utils.slantedSides)
                if (s[diagonal] is { } from && from.slotGravity.usedIn != reaction && IsFallingDiagonal(from, s)
                    && s.partitions.IsWayExist(diagonal, false) && IsSlotShadedByChip(from, reaction, search))
                    return true;
        }
        return false;
    }

    /// <summary>Whether a piece or generator is in the slot or straight above it, moving or not.</summary>
    public static bool GetChipShadow(Slot? s)
    {
        for (var steps = 0; s != null && steps < LongestShadow; steps++, s = s.GetFallingSlot(false))
        {
            if (s.holder.IsBlocked(withDestroying: false) || !s.HasProperty(Slot.Property.Gravity))
                return false;
            if (s.generator != null || s.chip is { destroying: false })
                return true;
        }
        return false;
    }

    /// <summary>Whether the gravity of one slot leads towards the other along one axis, as it does for the upper diagonal neighbours.</summary>
    public static bool IsFallingDiagonal(Slot? from, Slot? to)
    {
        if (from == null || to == null)
            return false;
        var next = from.coord + from.slotGravity.gravityDirection;
        return next.x == to.x || next.y == to.y;
    }

    /// <summary>Whether pieces go straight through: they leave opposite to where they came in.</summary>
    public bool IsForwardDirection() => fallingDirection == Side.Null || gravityDirection == Utils.MirrorSide(fallingDirection);
}
