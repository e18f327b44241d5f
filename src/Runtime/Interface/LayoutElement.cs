/*
 * Holds one object's wishes for layout and hands them out per axis, 0 for x and 1 for y. Every
 * setter passes its field by reference to Layout.Change instead of assigning it directly. Enabling
 * or disabling marks the object's box for rebuild.
 */
namespace Lirra.Runtime;

/// <summary>Sizes that a designer sets for layouts. Below 0: no say, the object's other components answer.</summary>
public sealed class LayoutElement : Component, ILayoutElement
{
    bool ignore;
    Vector2 minimum = new(-1), preferred = new(-1), flexible = new(-1);
    /// <summary>
    /// One above the 0 that LayoutGroup gives unless overridden.
    /// </summary>
    int priority = 1;

    /// <summary>The parent's layout leaves the object where it is.</summary>
    [Authored]
    public bool Ignore
    {
        get => ignore;
        set => Layout.Change(this, ref ignore, value);
    }

    [Authored]
    public Vector2 MinimumSize
    {
        get => minimum;
        set => Layout.Change(this, ref minimum, value);
    }

    [Authored]
    public Vector2 PreferredSize
    {
        get => preferred;
        set => Layout.Change(this, ref preferred, value);
    }

    [Authored]
    public Vector2 FlexibleSize
    {
        get => flexible;
        set => Layout.Change(this, ref flexible, value);
    }

    [Authored]
    public int Priority
    {
        get => priority;
        set => Layout.Change(this, ref priority, value);
    }

    public float Minimum(int axis) => minimum[axis];
    public float Preferred(int axis) => preferred[axis];
    public float Flexible(int axis) => flexible[axis];

    /// <summary>
    /// LayoutGroup heeds Ignore only while this is enabled, so a switch can change which children
    /// it places.
    /// </summary>
    protected override void OnEnable() => Layout.MarkForRebuild(Object.Box);
    protected override void OnDisable() => Layout.MarkForRebuild(Object.Box);
}
