namespace Lirra.Game;

public static partial class Treasures
{
    /// <summary>
    /// A grid over the bounding box of some slots. A treasure's orientation is 0 when its long side runs along x, else 1; its
    /// origin is the covered cell with the lowest coordinates.
    /// </summary>
    internal abstract class TreasureArea
    {
        protected const int None = 0, Free = 1, Covered = 2;

        protected readonly int2 startPosition, size;
        protected readonly int[,] fieldArea;
        protected readonly int maxDimension, minDimension;

        protected int2[] usedSlots { get; set; }

        /// <param name="oldPosition">the origin of the grid in which the slots are given</param>
        protected TreasureArea(int2[] slots, int2 oldPosition, int maxDimension, int minDimension)
        {
            (this.maxDimension, this.minDimension) = (maxDimension, minDimension);
            var origin = new int2(slots.Min(static slot => slot.x), slots.Min(static slot => slot.y));
            size = new(slots.Max(static slot => slot.x) - origin.x + 1, slots.Max(static slot => slot.y) - origin.y + 1);
            fieldArea = new int[size.x, size.y];
            usedSlots = [.. slots.Select(slot => slot - origin)];
            foreach (var slot in usedSlots)
                fieldArea[slot.x, slot.y] = Free;
            startPosition = origin + oldPosition;
        }

        protected int Width(int orientation) => orientation == 0 ? maxDimension : minDimension;
        protected int Height(int orientation) => orientation == 0 ? minDimension : maxDimension;

        protected bool IsInside(int x, int y) => x >= 0 && y >= 0 && x < size.x && y < size.y;

        protected void Fill(int2 origin, int2 end, int value)
        {
            for (var x = origin.x; x <= end.x; x++)
                for (var y = origin.y; y <= end.y; y++)
                    fieldArea[x, y] = value;
        }

        /// <summary>Whether every cell of the placement may be used.</summary>
        protected bool Fits(int x, int y, int orientation, bool onlyFree)
        {
            for (var i = x + Width(orientation) - 1; i >= x; i--)
                for (var j = y + Height(orientation) - 1; j >= y; j--)
                    if (onlyFree ? fieldArea[i, j] != Free : fieldArea[i, j] == None)
                        return false;
            return true;
        }
    }
}
