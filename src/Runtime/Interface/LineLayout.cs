/*
 * Lines children up along one axis and fits each by itself on the other. Calculate sums or
 * compares what NeedsOf reports and stores it with SetNeeds; Place reads those totals back and
 * asks NeedsOf again for each child's room. So Calculate must run for an axis before Place does,
 * and for x before y, because only the x pass collects Items.
 */
namespace Lirra.Runtime;

/// <summary>
/// Children in a row, or in a column. Without control over a child's size it keeps its own and stands in the room that it
/// would get.
/// </summary>
public class LineLayout : LayoutGroup
{
    bool vertical, reverse;
    float spacing;
    bool controlWidth, controlHeight, expandWidth, expandHeight;

    [Authored]
    public bool Vertical
    {
        get => vertical;
        set => Change(ref vertical, value);
    }

    [Authored]
    public float Spacing
    {
        get => spacing;
        set => Change(ref spacing, value);
    }

    /// <summary>Last child first.</summary>
    [Authored]
    public bool Reverse
    {
        get => reverse;
        set => Change(ref reverse, value);
    }

    /// <summary>The group sets the width of its children.</summary>
    [Authored]
    public bool ControlWidth
    {
        get => controlWidth;
        set => Change(ref controlWidth, value);
    }

    [Authored]
    public bool ControlHeight
    {
        get => controlHeight;
        set => Change(ref controlHeight, value);
    }

    /// <summary>Children share the width that is left over, also those that ask for none.</summary>
    [Authored]
    public bool ExpandWidth
    {
        get => expandWidth;
        set => Change(ref expandWidth, value);
    }

    [Authored]
    public bool ExpandHeight
    {
        get => expandHeight;
        set => Change(ref expandHeight, value);
    }

    /// <summary>Whether it is a column now.</summary>
    protected virtual bool IsColumn => vertical;

    public override void Calculate(int axis)
    {
        base.Calculate(axis);
        var along = axis == 1 == IsColumn;
        var (minimum, preferred, flexible) = (0f, 0f, 0f);
        foreach (var child in Items)
        {
            var needs = NeedsOf(child, axis);
            if (along)
            {
                // Each child brings a spacing, one too many, which comes off after the loop: three
                // of 100 with spacing 10 give 330, then 320.
                minimum += needs.Minimum + spacing;
                preferred += needs.Preferred + spacing;
                flexible += needs.Flexible;
            }
            else
            {
                minimum = MathF.Max(minimum, needs.Minimum);
                preferred = MathF.Max(preferred, needs.Preferred);
                flexible = MathF.Max(flexible, needs.Flexible);
            }
        }
        if (along && Items.Count > 0)
        {
            minimum -= spacing;
            preferred -= spacing;
        }
        var edges = Padding.Along(axis);
        // Preferred is raised to at least the minimum. Flexible is a weight, not a length, so it
        // gets no edges.
        SetNeeds(axis, minimum + edges, MathF.Max(minimum, preferred) + edges, flexible);
    }

    public override void Place(int axis)
    {
        if (axis == 1 == IsColumn)
            PlaceInLine(axis);
        else
            PlaceAcross(axis);
    }

    void PlaceInLine(int axis)
    {
        var size = Box.Size[axis];
        var (minimum, preferred, flexible) = (Minimum(axis), Preferred(axis), Flexible(axis));
        var surplus = size - preferred;
        // The line is aligned as a block only when room is left and no child takes it. StartOffset
        // reckons with the padding itself, so it comes off the length here.
        var at = surplus > 0 && flexible == 0 ? StartOffset(axis, preferred - Padding.Along(axis)) : Padding.Start(axis);
        // Surplus for one unit of flexible: size 500 with 320 preferred leaves 180, so weights 1
        // and 2 get 60 and 120.
        var share = surplus > 0 && flexible > 0 ? surplus / flexible : 0;
        // Between the least and the wished size all children give way by the same part of their difference.
        var fullness = preferred > minimum ? Math.Clamp((size - minimum) / (preferred - minimum), 0, 1) : 0;
        for (var i = 0; i < Items.Count; i++)
        {
            var child = Items[reverse ? Items.Count - 1 - i : i];
            var needs = NeedsOf(child, axis);
            // With minimum 200, preferred 300 and size 250, fullness is 0.5 and a child of 40 to
            // 80 gets 60. Below the minimum, children keep theirs and overrun the inner room.
            var room = needs.Minimum + (needs.Preferred - needs.Minimum) * fullness + needs.Flexible * share;
            PlaceWithin(child, axis, at, room);
            at += room + spacing;
        }
    }

    void PlaceAcross(int axis)
    {
        var inner = Box.Size[axis] - Padding.Along(axis);
        foreach (var child in Items)
        {
            var needs = NeedsOf(child, axis);
            // The minimum wins over the inner size: with 100 inside, a minimum of 120 gets 120, a
            // preferred 60 gets 60, and a flexible child 100.
            var most = needs.Flexible > 0 ? Box.Size[axis] : needs.Preferred;
            var room = MathF.Max(needs.Minimum, MathF.Min(inner, most));
            PlaceWithin(child, axis, StartOffset(axis, room), room);
        }
    }

    void PlaceWithin(Box child, int axis, float at, float room)
    {
        if (Controls(axis))
            child.SetInset(axis, at, room);
        else
        {
            var own = child.SizeDelta[axis];
            // In a room of 100, a child of 40 with an alignment of 0.5 starts 30 further in.
            child.SetInset(axis, at + (room - own) * ChildAlignment.On(axis), own);
        }
    }

    bool Controls(int axis) => axis == 0 ? controlWidth : controlHeight;

    (float Minimum, float Preferred, float Flexible) NeedsOf(Box child, int axis)
    {
        var expands = axis == 0 ? expandWidth : expandHeight;
        // Equal minimum and preferred keep an uncontrolled child from giving way; expanding
        // enlarges only its room.
        if (!Controls(axis))
            return (child.SizeDelta[axis], child.SizeDelta[axis], expands ? 1 : 0);
        var flexible = Layout.FlexibleOf(child, axis);
        // Expanding lifts a weight of 0 to 1 but leaves 3 as it is.
        return (Layout.MinimumOf(child, axis), Layout.PreferredOf(child, axis), expands ? MathF.Max(flexible, 1) : flexible);
    }
}
