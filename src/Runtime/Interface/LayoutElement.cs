namespace Lirra.Runtime;

/// <summary>Sizes that a designer sets for layouts. Below 0: no say, the object's other components answer.</summary>
public sealed class LayoutElement : Component, ILayoutElement
{
    bool ignore;
    Vector2 minimum = new(-1), preferred = new(-1), flexible = new(-1);
    int priority = 1;

    /// <summary>The parent's layout leaves the object where it is.</summary>
    [Authored]
    public bool Ignore
    {
        get => ignore;
        set => Change(ref ignore, value);
    }

    [Authored]
    public Vector2 MinimumSize
    {
        get => minimum;
        set => Change(ref minimum, value);
    }

    [Authored]
    public Vector2 PreferredSize
    {
        get => preferred;
        set => Change(ref preferred, value);
    }

    [Authored]
    public Vector2 FlexibleSize
    {
        get => flexible;
        set => Change(ref flexible, value);
    }

    [Authored]
    public int Priority
    {
        get => priority;
        set => Change(ref priority, value);
    }

    public float Minimum(int axis) => minimum[axis];
    public float Preferred(int axis) => preferred[axis];
    public float Flexible(int axis) => flexible[axis];

    void Change<T>(ref T field, T value)
    {
        if (EqualityComparer<T>.Default.Equals(field, value))
            return;
        field = value;
        if (IsActiveAndEnabled)
            Layout.MarkForRebuild(Object.Box);
    }

    protected override void OnEnable() => Layout.MarkForRebuild(Object.Box);
    protected override void OnDisable() => Layout.MarkForRebuild(Object.Box);
}
