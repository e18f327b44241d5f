/*
 * Holds the rectangle of slots under one treasure as two inclusive corners, both for places stored
 * in a level and for those being mixed. The mixer works on clones and moves them through
 * SetNewPosition. After the mix SynchronizeWithField must run before slots and centerPosition are
 * read, as Generate does.
 */
namespace Lirra.Game;

public static partial class Treasures
{
    /// <summary>The slots that one treasure covers.</summary>
    public sealed class TreasurePosition
    {
        /// <summary>Opposite corners, both covered: the lowest coordinates and the highest.</summary>
        public int2 p0, p1;

        internal List<Slot> slots { get; private set; } = [];
        internal Vector3 centerPosition { get; private set; }
        internal bool horizontal => Math.Abs(p1.x - p0.x) > Math.Abs(p1.y - p0.y);

        /// <summary>All that it covers, column by column.</summary>
        internal IEnumerable<int2> Cells
        {
            get
            {
                for (var x = Math.Min(p0.x, p1.x); x <= Math.Max(p0.x, p1.x); x++)
                    for (var y = Math.Min(p0.y, p1.y); y <= Math.Max(p0.y, p1.y); y++)
                        yield return new(x, y);
            }
        }

        internal bool IsSizeOf(Kind kind)
        {
            // Inclusive corners, hence the added 1: (1, 1) to (4, 2) measures 4 × 2.
            var (side, size) = (LongSide(kind), p1 - p0 + new int2(1, 1));
            return size == new int2(side, side / 2) || size == new int2(side / 2, side);
        }

        /// <summary>
        /// Takes the corners in any order, which Slide needs, and sorts them.
        /// </summary>
        public void SetNewPosition(int2 newP0, int2 newP1)
        {
            p0 = new(Math.Min(newP0.x, newP1.x), Math.Min(newP0.y, newP1.y));
            p1 = new(Math.Max(newP0.x, newP1.x), Math.Max(newP0.y, newP1.y));
        }

        /// <summary>
        /// Slots and centre are not carried over.
        /// </summary>
        public TreasurePosition GetClone() => new() { p0 = p0, p1 = p1 };

        /// <summary>Finds the field's slots under it, and their middle in the world.</summary>
        internal void SynchronizeWithField(int fieldIdx)
        {
            var all = Slot.fields[fieldIdx];
            slots = [];
            foreach (var cell in Cells)
                if (all.TryGetValue(cell, out var slot))
                    slots.Add(slot);
            // If either corner has no slot, centerPosition keeps its former value.
            if (all.TryGetValue(p0, out var first) && all.TryGetValue(p1, out var last))
                centerPosition = (first.Object.Position + last.Object.Position) / 2;
        }
    }
}
