/*
 * Judges how open one fixed way is, taken step by step as pairs of neighbouring entries in
 * `allSlots`. `availableSlots` caches the answer of `GetAvailableSlots`, which gathers the slots
 * to clear from the first entry to the last, while `GetPathLength` walks the same pairs against a
 * set of slots to be hit and returns a count. The two walks use separate overloads of
 * `IsMovingBlocked`: one fills a list, the other reports through `crush`. The parent supplies the
 * piece's type and says which slot is an exit, so the walls at both ends depend on it.
 */
namespace Lirra.Game;

public sealed partial class FallingPath
{
    /// <summary>One way, slot by slot. An area is a list of slots that a move would hit.</summary>
    public sealed class Path(FallingPath parent, List<Slot> allSlots)
    {
        List<Slot> _availableSlots = [];
        /// <summary>
        /// Starts below any count from 0 up, so that the first read of `availableSlots` computes
        /// the list.
        /// </summary>
        int currentEventCounter = -1;

        /// <summary>
        /// In falling order: entry i leads to entry i + 1, and the last entry is where the way
        /// ends.
        /// </summary>
        public List<Slot> allSlots { get; } = allSlots;

        /// <summary>What stands in the way, kept until something happens on the board.</summary>
        public List<Slot> availableSlots
        {
            get
            {
                if (currentEventCounter < Events)
                {
                    currentEventCounter = Events;
                    _availableSlots = GetAvailableSlots();
                }
                // The cached list itself is handed out, so a caller that changes it changes what
                // later readers get until the next event.
                return _availableSlots;
            }
        }

        /// <summary>
        /// A piece already being destroyed is on its way out and doesn't count.
        /// </summary>
        static bool HasObstacle(Slot slot) => slot.chip is { destroyable: true, destroying: false };

        /// <summary>The slots to clear so that the piece gets on, as far as the first that closes the way.</summary>
        public List<Slot> GetAvailableSlots()
        {
            if (allSlots.Count == 0)
                return [];
            if (IsFallingBlocked(allSlots[0], null))
                return [allSlots[0]];
            // A slot can be added twice, once for its piece and again for a wall beside it, hence
            // the `Distinct` on both ways out.
            var result = new List<Slot>();
            for (var i = 0; i + 1 < allSlots.Count; i++)
                if (IsMovingBlocked(allSlots[i], allSlots[i + 1], result))
                    return [.. result.Distinct()];
            // The loop looks only at slots that have a successor, so the last one is examined
            // here; a way of one slot gets here without a single step.
            var last = allSlots[^1];
            if (last.holder.IsBlocked(withDestroying: false) || HasObstacle(last) || parent.IsDropSlot(last) && IsGravityBlocked(last, null))
                result.Add(last);
            return [.. result.Distinct()];
        }

        /// <summary>
        /// Returns true only where the step is closed. A destroyable piece is noted, but the walk
        /// goes on past it.
        /// </summary>
        static bool IsMovingBlocked(Slot current, Slot next, List<Slot> result)
        {
            if (current.holder.IsBlocked(withDestroying: false))
                return Block(current);
            if (HasObstacle(current))
                result.Add(current);
            // The two ends of a teleport needn't touch, so the wall on leaving and the wall on
            // entering are tested separately, and only the slot that has the wall is reported.
            if (current.teleportTo != null)
                return current.partitions.HasGravityPartition(false) ? Block(current) : next.partitions.HasFallingPartition(false) && Block(next);
            var gravity = current.slotGravity.gravityDirection;
            // Both slots are listed because a hit on either one reaches the wall between them.
            if (next == current[gravity])
                return current.partitions.HasPartition(gravity, false) && Block(current, next);
            var side = current.GetDirectionToSlot(next);
            if (side == Side.Null)
                return false;
            if (current.partitions.HasPartition(side, false))
                return Block(current);
            if (next.partitions.HasPartition(Utils.MirrorSide(side), false))
                return Block(next);
            return !current.partitions.IsWayExist(side, false) && Block(current, next);

            // Returns true so that it can end an `&&` chain: the slots are added only when the
            // condition before it holds.
            bool Block(params ReadOnlySpan<Slot> obstacles)
            {
                result.AddRange(obstacles);
                return true;
            }
        }

        // A wall before the first slot stops only what comes in from outside; one behind the last only sugar on its way out.

        bool IsFallingBlocked(Slot slot, List<Slot>? area)
            => parent.chipType == ChipType.None && IsClosed(slot.partitions.GetFallingPartitionLevel(), slot, area);

        bool IsGravityBlocked(Slot slot, List<Slot>? area)
            => parent.chipType == ChipType.Sugar && IsClosed(slot.partitions.GetGravityPartitionLevel(), slot, area);

        /// <summary>
        /// Without an area any wall closes. With one, level 1 opens if the area holds this very
        /// slot, and level 2 stays closed; a hit on the neighbour doesn't help here, unlike in
        /// `Reaches`.
        /// </summary>
        static bool IsClosed(int level, Slot slot, List<Slot>? area) => level > 0 && !(level == 1 && area?.Contains(slot) == true);

        /// <summary>How many obstacles on the way the area removes, as far as the first wall that it leaves.</summary>
        public int GetPathLength(List<Slot> crushingArea)
        {
            if (allSlots.Count == 0 || IsFallingBlocked(allSlots[0], crushingArea))
                return 0;
            var sum = 0;
            for (var i = 0; i + 1 < allSlots.Count; i++)
            {
                var blocked = IsMovingBlocked(allSlots[i], allSlots[i + 1], crushingArea, out var crush);
                // A step adds at most 1, however much is hit in it. It is counted before the
                // return, so a wall that is hit but holds still counts.
                if (crush)
                    sum++;
                if (blocked)
                    return sum;
            }
            var last = allSlots[^1];
            return last.holder.IsBlocked(withDestroying: false) || HasObstacle(last) || parent.IsDropSlot(last) && IsGravityBlocked(last, null) ? sum + 1 : sum;
        }

        static bool IsMovingBlocked(Slot current, Slot next, List<Slot> area, out bool crush)
        {
            var isHit = area.Contains(current);
            if (!IsBlockDestroyed(current, area))
            {
                crush = isHit;
                return false;
            }
            crush = isHit && (current.holder.IsBlocked(withDestroying: false) || HasObstacle(current));
            var gravity = current.slotGravity.gravityDirection;
            if (current.teleportTo != null || next == current[gravity])
                return IsClosedFor(gravity, current, area, ref crush) || IsClosedFor(next.slotGravity.fallingDirection, next, area, ref crush);
            var side = current.GetDirectionToSlot(next);
            if (side == Side.Null || current.partitions.IsWayExist(side, false))
                return false;
            if (IsClosedFor(side, current, area, ref crush) || IsClosedFor(Utils.MirrorSide(side), next, area, ref crush))
                return true;
            // Pairs the wall on one straight part of the diagonal in `current` with the facing
            // wall in `next`. Each pair must open, so the first that stays shut ends the step.
            foreach (var part in Utils.GetBaseSides(side))
            {
                crush |= IsPartitionCrushed(current, part, next, Utils.MirrorSide(part), area);
                if (!IsPartitionDestroyed(current, part, next, Utils.MirrorSide(part), area))
                    return true;
            }
            return false;
        }

        /// <summary>
        /// `crush` is only ever raised here, so an earlier hit in the same step isn't lost.
        /// </summary>
        static bool IsClosedFor(Side side, Slot slot, List<Slot> area, ref bool crush)
        {
            crush |= IsPartitionCrushed(side, slot, area);
            return !IsPartitionDestroyed(side, slot, area);
        }

        /// <summary>
        /// Asks for a level of exactly 1, as the area gives one hit: 0 yields false just as 2 does.
        /// </summary>
        static bool IsBlockDestroyed(Slot slot, List<Slot> area)
            => slot.holder.CanBeDestroyed(onlyBlocks: true) && slot.holder.GetBlockedLevel() == 1 && area.Contains(slot);

        /// <summary>Whether the area holds a slot on either side of the wall.</summary>
        static bool Reaches(List<Slot> area, Slot slot, Side side) => area.Contains(slot) || slot[side] is { } near && area.Contains(near);

        /// <summary>
        /// Crushed means hit, destroyed means gone. A wall of level 2 within reach is the first but
        /// not the second; with level 0 it is the other way round.
        /// </summary>
        static bool IsPartitionCrushed(Side side, Slot slot, List<Slot> area) => slot.partitions.HasPartition(side, false) && Reaches(area, slot, side);

        static bool IsPartitionDestroyed(Side side, Slot slot, List<Slot> area) => slot.partitions.GetPartitionLevel(side) switch
        {
            0 => true,
            1 => Reaches(area, slot, side),
            _ => false,
        };

        // Two walls that close a diagonal together: one of them gone opens it.

        static bool IsPartitionCrushed(Slot slot1, Side side1, Slot slot2, Side side2, List<Slot> area)
            => slot1.partitions.HasPartition(side1, false) && slot2.partitions.HasPartition(side2, false)
            && (Reaches(area, slot1, side1) || Reaches(area, slot2, side2));

        /// <summary>
        /// Levels 2 and 1 open if the area reaches the second wall; 2 and 2 stay shut; a 0 on
        /// either side is open without any hit.
        /// </summary>
        static bool IsPartitionDestroyed(Slot slot1, Side side1, Slot slot2, Side side2, List<Slot> area)
        {
            var (level1, level2) = (slot1.partitions.GetPartitionLevel(side1), slot2.partitions.GetPartitionLevel(side2));
            return level1 == 0 || level2 == 0 || level1 == 1 && Reaches(area, slot1, side1) || level2 == 1 && Reaches(area, slot2, side2);
        }
    }
}
