namespace Lirra.Runtime;

/// <summary>The parts of the screen that have to be drawn anew.</summary>
sealed class Region
{
    /// <summary>Side of the squares in which changes are noted, in pixels.</summary>
    const int Square = 16;

    /// <summary>Two parts become one when that draws no more unchanged pixels than this: each part has calls of its own.</summary>
    const int WorthJoining = 6000;

    readonly List<Area> areas = [];
    bool[] squares = [];
    int columns, rows;
    Area screen;

    public bool IsEmpty { get; private set; }
    public bool IsWhole { get; private set; }

    /// <summary>They don't overlap.</summary>
    public List<Area> Areas => areas;

    public void Begin(int width, int height)
    {
        screen = new(0, 0, width, height);
        (columns, rows) = ((width + Square - 1) / Square, (height + Square - 1) / Square);
        if (squares.Length < columns * rows)
            squares = new bool[columns * rows];
        Array.Clear(squares);
        (IsEmpty, IsWhole) = (true, false);
        areas.Clear();
    }

    public void AddAll() => (IsEmpty, IsWhole) = (false, true);

    public void Add(Area area)
    {
        area = area.And(screen);
        if (IsWhole || area.IsEmpty)
            return;
        IsEmpty = false;
        for (var y = area.Bottom / Square; y <= (area.Top - 1) / Square; y++)
            squares.AsSpan(y * columns + area.Left / Square, (area.Right - 1) / Square - area.Left / Square + 1).Fill(true);
    }

    public void Add(Region other)
    {
        if (other.IsWhole)
            AddAll();
        else if (!IsWhole && !other.IsEmpty)
        {
            IsEmpty = false;
            for (var i = 0; i < columns * rows; i++)
                squares[i] |= other.squares[i];
        }
    }

    /// <summary>Takes what another one holds, row by row, until it is about that many pixels.</summary>
    /// <returns>the first row that is left to it; 0 after the last</returns>
    public int Take(Region other, int row, long most)
    {
        if (other.IsWhole)
            Array.Fill(other.squares, true, 0, columns * rows);
        (IsEmpty, other.IsWhole) = (false, false);
        for (; row < rows && most > 0; row++)
        {
            var from = other.squares.AsSpan(row * columns, columns);
            most -= from.Count(true) * Square * Square;
            from.CopyTo(squares.AsSpan(row * columns));
            from.Clear();
        }
        other.IsEmpty = !other.squares.AsSpan(0, columns * rows).Contains(true);
        return row < rows ? row : 0;
    }

    /// <summary>Makes as few areas of the squares as is worth it.</summary>
    public void Close()
    {
        areas.Clear();
        if (IsWhole)
            areas.Add(screen);
        else if (!IsEmpty)
        {
            CollectRuns();
            while (Join())
            {
            }
        }
    }

    void CollectRuns()
    {
        for (var y = 0; y < rows; y++)
            for (var x = 0; x < columns; x++)
            {
                if (!squares[y * columns + x])
                    continue;
                var end = x;
                while (end < columns && squares[y * columns + end])
                    end++;
                var top = y + 1;
                while (top < rows && !squares.AsSpan(top * columns + x, end - x).Contains(false))
                    top++;
                for (var row = y; row < top; row++)
                    squares.AsSpan(row * columns + x, end - x).Clear();
                areas.Add(new Area(x * Square, y * Square, end * Square, top * Square).And(screen));
            }
    }

    bool Join()
    {
        for (var i = 0; i < areas.Count; i++)
            for (var j = i + 1; j < areas.Count; j++)
            {
                var both = areas[i].Around(areas[j]);
                if (both.Size > areas[i].Size + areas[j].Size + WorthJoining)
                    continue;
                // Whatever the larger area now reaches into belongs to it too.
                var (parts, changed) = (0, 0L);
                for (var k = 0; k < areas.Count; k++)
                    if (both.Meets(areas[k]))
                    {
                        var larger = both.Around(areas[k]);
                        (parts, changed) = (parts + 1, changed + areas[k].Size);
                        if (larger != both)
                            (both, parts, changed, k) = (larger, 0, 0, -1);         // it may reach others now
                    }
                if (both.Size > changed + (parts - 1) * WorthJoining)
                    continue;
                for (var k = areas.Count - 1; k >= 0; k--)
                    if (both.Meets(areas[k]))
                        areas.RemoveAt(k);
                areas.Add(both);
                return true;
            }
        return false;
    }
}
