/*
 * Arranges the group's items in cells of one fixed size. Calculate turns the item count and the
 * constraint into a number of columns, then of rows, and reports the lengths these need. Place
 * gives the items their anchors and size in the first pass and their positions in the second,
 * where the start of the block is worked out anew as the loop goes on.
 */
namespace Lirra.Game;

/// <summary>A grid that aligns every row by itself, so that an incomplete last one can stand in the middle.</summary>
public sealed class GridLayoutGroupCenter : LayoutGroup
{
    public enum Corner { UpperLeft, UpperRight, LowerLeft, LowerRight }

    public enum Axis { Horizontal, Vertical }

    public enum Constraint { Flexible, FixedColumnCount, FixedRowCount }

    [Authored] Corner m_StartCorner;
    [Authored] Axis m_StartAxis;
    [Authored] Vector2 m_CellSize = new(100);
    [Authored] Vector2 m_Spacing;
    [Authored] Constraint m_Constraint;
    [Authored] int m_ConstraintCount = 2;

    public Corner startCorner
    {
        get => m_StartCorner;
        set => Change(ref m_StartCorner, value);
    }

    public Axis startAxis
    {
        get => m_StartAxis;
        set => Change(ref m_StartAxis, value);
    }

    public Vector2 cellSize
    {
        get => m_CellSize;
        set => Change(ref m_CellSize, value);
    }

    public Vector2 spacing
    {
        get => m_Spacing;
        set => Change(ref m_Spacing, value);
    }

    public Constraint constraint
    {
        get => m_Constraint;
        set => Change(ref m_Constraint, value);
    }

    public int constraintCount
    {
        get => m_ConstraintCount;
        // Kept at 1 or more, because item counts are divided by it.
        set => Change(ref m_ConstraintCount, Math.Max(1, value));
    }

    /// <summary>
    /// Rounds up, so 7 items by 3 make 3 lines. The small deduction keeps a quotient that lands
    /// just above a whole number from adding a line.
    /// </summary>
    static int Divided(int count, int by) => (int)MathF.Ceiling(count / (float)by - 0.001f);

    /// <summary>How many cells the group's own size holds.</summary>
    int Fitting(int axis)
    {
        var step = m_CellSize[axis] + m_Spacing[axis];
        // A line of n cells has only n - 1 gaps, so one spacing is added to the room before
        // dividing: 320 without padding, cells of 100 and spacing 10 give 330 / 110 = 3. One cell
        // is granted even where none fits.
        return step <= 0 ? int.MaxValue : Math.Max(1, (int)MathF.Floor((Box.Size[axis] - Padding.Along(axis) + m_Spacing[axis] + 0.001f) / step));
    }

    float Length(int cells, int axis) => Padding.Along(axis) + (m_CellSize[axis] + m_Spacing[axis]) * cells - m_Spacing[axis];

    public override void Calculate(int axis)
    {
        base.Calculate(axis);
        var count = Items.Count;
        if (axis == 0)
        {
            var (least, wished) = m_Constraint switch
            {
                Constraint.FixedColumnCount => (m_ConstraintCount, m_ConstraintCount),
                Constraint.FixedRowCount => (Divided(count, m_ConstraintCount), Divided(count, m_ConstraintCount)),
                _ => (1, (int)MathF.Ceiling(MathF.Sqrt(count))),
            };
            // A flexible grid can shrink to one column but wishes for a near square: 10 items ask
            // for 4 columns.
            SetNeeds(0, Length(least, 0), Length(wished, 0), -1);
            return;
        }
        // The flexible case reads the group's present width, so that must be settled before this
        // pass.
        var rows = m_Constraint switch
        {
            Constraint.FixedColumnCount => Divided(count, m_ConstraintCount),
            Constraint.FixedRowCount => m_ConstraintCount,
            _ => (int)MathF.Ceiling(count / (float)Fitting(0)),
        };
        SetNeeds(1, Length(rows, 1), Length(rows, 1), -1);
    }

    public override void Place(int axis)
    {
        // Both axes are placed in the second pass, when the height is known too.
        if (axis == 0)
        {
            foreach (var child in Items)
            {
                child.AnchorMin = child.AnchorMax = new(0, 1);
                child.SizeDelta = m_CellSize;
            }
            return;
        }
        var count = Items.Count;
        if (count == 0)
            return;
        var (columns, rows) = m_Constraint switch
        {
            Constraint.FixedColumnCount => (m_ConstraintCount, Divided(count, m_ConstraintCount)),
            Constraint.FixedRowCount => (Divided(count, m_ConstraintCount), m_ConstraintCount),
            _ => (Fitting(0), Fitting(1)),
        };
        var across = m_StartAxis == Axis.Horizontal;
        var (wide, high, start) = (0, 0, Vector2.Zero);
        for (var i = 0; i < count; i++)
        {
            if (i % columns == 0)
            {
                // With 3 columns and 7 items filled across, the row that begins at item 6 is only
                // 1 wide, and StartOffset aligns it by itself. When filling goes downwards, wide
                // and high do not depend on i, so the start stays the same.
                wide = across ? Math.Clamp(Math.Min(columns, count - i), 1, count) : Math.Clamp(columns, 1, (int)MathF.Ceiling(count / (float)rows));
                high = across ? Math.Clamp(rows, 1, (int)MathF.Ceiling(count / (float)columns)) : Math.Clamp(rows, 1, count);
                start = new(StartOffset(0, wide * m_CellSize.X + (wide - 1) * m_Spacing.X), StartOffset(1, high * m_CellSize.Y + (high - 1) * m_Spacing.Y));
            }
            // Item 5 lands in column 2, row 1 when 3 columns fill across, and in column 1, row 2
            // when 3 rows fill downwards.
            var (column, row) = across ? (i % columns, i / columns) : (i / rows, i % rows);
            // Mirrored within wide and not within columns, so a short row stays inside its own
            // aligned block.
            if (m_StartCorner is Corner.UpperRight or Corner.LowerRight)
                column = wide - 1 - column;
            if (m_StartCorner is Corner.LowerLeft or Corner.LowerRight)
                row = high - 1 - row;
            Items[i].SetInset(0, start.X + (m_CellSize.X + m_Spacing.X) * column, m_CellSize.X);
            Items[i].SetInset(1, start.Y + (m_CellSize.Y + m_Spacing.Y) * row, m_CellSize.Y);
        }
    }
}
