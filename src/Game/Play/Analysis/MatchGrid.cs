namespace Lirra.Game;

/// <summary>
/// The current field as the search for matches sees it: colours in one array with an empty rim, so that neighbours are a
/// fixed distance apart. A cell is read from the board when it is first asked for after <see cref="Forget()"/>.
/// </summary>
static class MatchGrid
{
    /// <summary>Colour of a cell in which nothing can match.</summary>
    public const int None = int.MinValue;

    public struct Cell
    {
        public Slot? Slot;
        public Chip? Chip;

        /// <summary>The piece's colour id, also while it is busy; <see cref="None"/> when it can't match.</summary>
        public int Color;

        /// <summary>The piece is still moving or kept.</summary>
        public bool Busy;

        /// <summary>The slot lets its piece match.</summary>
        public bool Open;

        internal int ReadAt;

        /// <summary>Whether it continues a match of the colour.</summary>
        public readonly bool Fits(int color) => (Color == color || Color == Chip.universalColorId) && Open && !Busy;
    }

    static Cell[] cells = [];
    static Dictionary<int2, Slot>? source;
    static int slots, left, bottom, stride;
    static int now;

    /// <summary>From a cell to its neighbour at the top; the one at the right is 1 further.</summary>
    public static int Up => stride;

    /// <summary>To be called whenever the board may have changed since the last question.</summary>
    public static void Forget()
    {
        now++;
        if (!ReferenceEquals(source, Slot.all) || slots != Slot.all.Count)
            Build();
    }

    public static void Forget(int cell) => cells[cell].ReadAt = 0;

    public static int IndexOf(Slot slot) => (slot.y - bottom) * stride + slot.x - left;

    public static ref Cell At(int index)
    {
        ref var cell = ref cells[index];
        if (cell.ReadAt != now)
            Read(ref cell);
        return ref cell;
    }

    static void Read(ref Cell cell)
    {
        cell.ReadAt = now;
        cell.Chip = cell.Slot.OrNone()?.chip;
        if (cell.Chip is not { } chip)
        {
            cell.Color = None;
            return;
        }
        cell.Color = chip.IsMatchable(false) ? chip.id : None;
        cell.Busy = chip.busy;
        cell.Open = cell.Slot!.HasProperty(Slot.Property.Matchable);
    }

    static void Build()
    {
        source = Slot.all;
        slots = source.Count;
        var (minX, minY, maxX, maxY) = (int.MaxValue, int.MaxValue, int.MinValue, int.MinValue);
        foreach (var at in source.Keys)
        {
            minX = Math.Min(minX, at.x);
            minY = Math.Min(minY, at.y);
            maxX = Math.Max(maxX, at.x);
            maxY = Math.Max(maxY, at.y);
        }
        if (slots == 0)
            (minX, minY, maxX, maxY) = (0, 0, 0, 0);
        left = minX - 1;
        bottom = minY - 1;
        stride = maxX - minX + 3;
        cells = new Cell[stride * (maxY - minY + 3)];
        foreach (var slot in source.Values)
            cells[IndexOf(slot)].Slot = slot;
    }
}
