/*
 * Calculate reports the room needed on an axis, and Place then sets the cells there. Unless the
 * column count is fixed, the number of rows follows from the box's present width, so axis 0 must
 * be placed before axis 1 is calculated.
 */
namespace Lirra.Runtime;

/// <summary>Children in cells of one size, row after row from the upper left.</summary>
public class GridLayout : LayoutGroup
{
    Vector2 cellSize = new(100), spacing;
    int columns;

    [Authored]
    public Vector2 CellSize
    {
        get => cellSize;
        set => Change(ref cellSize, value);
    }

    [Authored]
    public Vector2 Spacing
    {
        get => spacing;
        set => Change(ref spacing, value);
    }

    /// <summary>0 for as many as the width holds.</summary>
    [Authored]
    public int Columns
    {
        get => columns;
        set => Change(ref columns, value);
    }

    /// <summary>
    /// One gap is added because n cells have n − 1 gaps: 320 free units with cells of 100 and
    /// spacing 10 give 330 / 110 = 3. The 0.001 keeps rounding from losing a column that just fits.
    /// </summary>
    int ColumnsNow => columns > 0 ? columns
        : Math.Max(1, (int)MathF.Floor((Box.Size.X - Padding.Along(0) + spacing.X + 0.001f) / MathF.Max(1, cellSize.X + spacing.X)));

    float Length(int cells, int axis) => Math.Max(0, cells * (cellSize[axis] + spacing[axis]) - spacing[axis]);

    public override void Calculate(int axis)
    {
        base.Calculate(axis);
        var edges = Padding.Along(axis);
        if (axis == 0)
        {
            // Without a fixed count the wish is a near-square: 10 children ask for 4 columns.
            var wished = columns > 0 ? columns : (int)MathF.Ceiling(MathF.Sqrt(Items.Count));
            SetNeeds(0, edges + Length(columns > 0 ? columns : 1, 0), edges + Length(wished, 0), 0);
        }
        else
        {
            var height = edges + Length((Items.Count + ColumnsNow - 1) / ColumnsNow, 1);
            SetNeeds(1, height, height, 0);
        }
    }

    public override void Place(int axis)
    {
        var perRow = ColumnsNow;
        // An unfilled row counts only its children, so 2 of them in 4 columns are aligned as a
        // block of 2.
        var used = axis == 0 ? Math.Min(perRow, Items.Count) : (Items.Count + perRow - 1) / perRow;
        var start = StartOffset(axis, Length(used, axis));
        for (var i = 0; i < Items.Count; i++)
            Items[i].SetInset(axis, start + (axis == 0 ? i % perRow : i / perRow) * (cellSize[axis] + spacing[axis]), cellSize[axis]);
    }
}
