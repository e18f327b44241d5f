/*
 * Packs treasures into a set of slots by trying each start place and searching what remains.
 * FindMaxTreasures and SetTreasureAndFindMaxTreashures call each other: the second puts one
 * treasure down in a nested finder, and the first splits the rest into connected pieces, each
 * searched by a finder of its own. Every finder has a grid cropped to its slots, with
 * startPosition leading back to the outermost coordinates. Start places have to be listed before a
 * search, which also drops slots that no treasure can cover.
 */
namespace Lirra.Game;

public static partial class Treasures
{
    /// <summary>
    /// Searches for the largest number of treasures that fit under some slots: one place after the other, each connected rest by
    /// itself, until a number is reached that can't be surpassed or the time is over.
    /// </summary>
    internal sealed class TreasureFinder : TreasureArea
    {
        /// <summary>Seconds for one level of the search.</summary>
        const float SearchTime = 3;

        (int X, int Y, int Orientation)[] treasureStartPositions = [];

        TreasureFinder(int2[] slots, int2 oldPosition, int maxDimension, int minDimension) : base(slots, oldPosition, maxDimension, minDimension) { }

        public static TreasureFinder? Create(Kind kind, int2[] slots)
            => slots.Length > 0 && LongSide(kind) is var side && side > 0 ? new(slots, int2.zero, side, side / 2) : null;

        /// <summary>
        /// The slots are relative to this grid; passing startPosition lets the new finder add its
        /// own offset to it.
        /// </summary>
        TreasureFinder Nested(int2[] slots) => new(slots, startPosition, maxDimension, minDimension);

        public bool HasRoom()
        {
            SetTreasureStartPositionsAndRemoveNotUsedSlots();
            return treasureStartPositions.Length > 0;
        }

        /// <summary>
        /// With subArea the area is split and each piece searched; without it the area is searched
        /// as one. Pass false for findTreasureStartPositions only when they have been listed
        /// already, as an empty list counts as no room.
        /// </summary>
        public List<TreasurePosition> FindMaxTreasures(bool subArea, bool findTreasureStartPositions)
        {
            if (findTreasureStartPositions)
                SetTreasureStartPositionsAndRemoveNotUsedSlots();
            if (treasureStartPositions.Length == 0)
                return [];
            if (!subArea)
                return SetTreasureAndFindMaxTreashures(treasureStartPositions, SearchTime);
            var found = new List<TreasurePosition>();
            foreach (var piece in FindSubAreas())
                found.AddRange(Nested(piece).FindMaxTreasures(false, true));
            return found;
        }

        /// <summary>Lists every place that a treasure could take, and drops the slots that none could cover.</summary>
        void SetTreasureStartPositionsAndRemoveNotUsedSlots()
        {
            var starts = new List<(int, int, int)>();
            // Covered cells still count as usable, so overlapping places are found too: three
            // slots in a row give a 2 by 1 treasure the starts x 0 and x 1. Cells that are still
            // Free afterwards lie under no place and become None.
            for (var e = 0; e < 2; e++)
                for (var x = 0; x <= size.x - Width(e); x++)
                    for (var y = 0; y <= size.y - Height(e); y++)
                        if (Fits(x, y, e, onlyFree: false))
                        {
                            starts.Add((x, y, e));
                            Fill(new(x, y), new(x + Width(e) - 1, y + Height(e) - 1), Covered);
                        }
            treasureStartPositions = [.. starts];
            foreach (var slot in usedSlots)
                fieldArea[slot.x, slot.y] = fieldArea[slot.x, slot.y] == Covered ? Free : None;
            KeepFree();
        }

        void KeepFree() => usedSlots = Array.FindAll(usedSlots, slot => fieldArea[slot.x, slot.y] == Free);

        /// <summary>
        /// No packing holds more. Counted along the diagonals, each treasure covers as many slots of one class as of any other.
        /// </summary>
        int ApproximatelyRemainingMaxCount()
        {
            // A run of maxDimension slots along x or y meets each class once, so a treasure takes
            // minDimension slots from every class. A full 4 by 4 area has 4 slots in each of 4
            // classes, which allows at most 4 / 2 = 2 treasures of 4 by 2.
            var classes = new int[maxDimension];
            foreach (var slot in usedSlots)
                classes[(slot.x + slot.y) % maxDimension]++;
            return classes.Min() / minDimension;
        }

        void FindSlotsWhithoutNeighborsAndRemove()
        {
            foreach (var slot in usedSlots)
                if (!IsFree(slot + int2.left) && !IsFree(slot + int2.right) && !IsFree(slot + int2.down) && !IsFree(slot + int2.up))
                    fieldArea[slot.x, slot.y] = None;
            KeepFree();
        }

        bool IsFree(int2 cell) => IsInside(cell.x, cell.y) && fieldArea[cell.x, cell.y] == Free;

        /// <summary>The connected pieces of what is left.</summary>
        List<int2[]> FindSubAreas()
        {
            FindSlotsWhithoutNeighborsAndRemove();
            var pieces = new List<int2[]>();
            if (usedSlots.Length == 0)
                return pieces;
            var left = new HashSet<int2>(usedSlots, int2.Comparer);
            for (int2? start = usedSlots[0]; start is { } first; start = FirstOf(left))
            {
                // Taking a slot out of left as it is reached puts it in just one piece. The list
                // grows while i walks it, so the piece is complete when no slot in it has an
                // unseen neighbour.
                left.Remove(first);
                List<int2> piece = [first];
                for (var i = 0; i < piece.Count; i++)
                    foreach (var way in (ReadOnlySpan<int2>)[int2.left, int2.down, int2.right, int2.up])
                        if (left.Remove(piece[i] + way))
                            piece.Add(piece[i] + way);
                pieces.Add([.. piece]);
            }
            return pieces;
        }

        int2? FirstOf(HashSet<int2> left)
        {
            for (var x = 0; x < size.x && left.Count > 0; x++)
                for (var y = 0; y < size.y; y++)
                    if (left.Contains(new(x, y)))
                        return new(x, y);
            return null;
        }

        List<TreasurePosition> SetTreasureAndFindMaxTreashures((int X, int Y, int Orientation)[] starts, float maxTime)
        {
            var begin = Now;
            var (best, bound) = (new List<TreasurePosition>(), ApproximatelyRemainingMaxCount());
            foreach (var (x, y, e) in starts)
            {
                var rest = Nested(usedSlots);
                // The rest's own grid may begin further in than this one.
                var origin = new int2(x, y) + startPosition;
                var end = origin + new int2(Width(e) - 1, Height(e) - 1);
                // Both corners are in outermost coordinates. If this grid starts at (4, 2) and the
                // rest's at (5, 2), the start (1, 0) lies at (5, 2) outside and in cell (0, 0) of
                // the rest.
                rest.Fill(origin - rest.startPosition, end - rest.startPosition, None);
                rest.SetTreasureStartPositionsAndRemoveNotUsedSlots();
                var found = rest.FindMaxTreasures(true, false);
                var treasure = new TreasurePosition();
                treasure.SetNewPosition(origin, end);
                found.Add(treasure);
                if (found.Count > best.Count)
                {
                    best = found;
                    if (best.Count == bound)
                        return best;
                }
                // Checked only after a start has been searched, so at least one is tried; nested
                // searches keep clocks of their own.
                if (Now - begin > maxTime)
                    break;
            }
            return best;
        }
    }
}
