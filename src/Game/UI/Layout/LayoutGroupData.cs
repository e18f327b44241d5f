/*
 * Carries a line layout's settings between a group and a store: Of reads them into a new object
 * and Apply writes them to a group. A setting added to one must be added to the other, or it is
 * lost on the way.
 */
namespace Lirra.Game;

/// <summary>The settings of a row or column in one orientation.</summary>
public sealed class LayoutGroupData
{
    public Padding padding;
    public Alignment alignment;
    public float spacing;
    public bool expandW, expandH, controlW, controlH;

    public static LayoutGroupData Of(LineLayout group) => new()
    {
        padding = group.Padding,
        alignment = group.ChildAlignment,
        spacing = group.Spacing,
        expandW = group.ExpandWidth,
        expandH = group.ExpandHeight,
        controlW = group.ControlWidth,
        controlH = group.ControlHeight,
    };

    public void Apply(LineLayout group)
    {
        (group.Padding, group.ChildAlignment, group.Spacing) = (padding, alignment, spacing);
        (group.ExpandWidth, group.ExpandHeight) = (expandW, expandH);
        (group.ControlWidth, group.ControlHeight) = (controlW, controlH);
    }
}
