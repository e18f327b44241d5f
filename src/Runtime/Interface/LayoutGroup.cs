namespace Lirra.Runtime;

/// <summary>Places the children of its object. Axis 0 is x, measured from the left, 1 is y, measured from the top.</summary>
public abstract class LayoutGroup : Component, ILayoutElement, IResized
{
    Padding padding;
    Alignment childAlignment;
    Vector2 minimum = Vector2.Zero, preferred = Vector2.Zero, flexible = Vector2.Zero;

    /// <summary>The children that take part: active, with a rectangle, and not told to stay out.</summary>
    protected List<Box> Items { get; } = [];

    [Authored]
    public Padding Padding
    {
        get => padding;
        set => Change(ref padding, value);
    }

    [Authored]
    public Alignment ChildAlignment
    {
        get => childAlignment;
        set => Change(ref childAlignment, value);
    }

    public Box Box => Object.Box ?? throw new InvalidOperationException($"{this} needs a Box on its object");

    public virtual int Priority => 0;
    public float Minimum(int axis) => minimum[axis];
    public float Preferred(int axis) => preferred[axis];
    public float Flexible(int axis) => flexible[axis];

    /// <summary>Finds the sizes of an axis by <see cref="SetNeeds"/>. The pass for x collects the children.</summary>
    public virtual void Calculate(int axis)
    {
        if (axis == 0)
            Collect();
    }

    /// <summary>Places the children along an axis.</summary>
    public abstract void Place(int axis);

    protected void Collect()
    {
        Items.Clear();
        foreach (var child in Object.ChildList)
            if (child.IsActive && child.Box is { } box && !StaysOut(child))
                Items.Add(box);
    }

    static bool StaysOut(GameObject child)
    {
        foreach (var component in child.ComponentList)
            if (component is LayoutElement { Ignore: true, Enabled: true })
                return true;
        return false;
    }

    protected void SetNeeds(int axis, float minimum, float preferred, float flexible)
        => (this.minimum[axis], this.preferred[axis], this.flexible[axis]) = (minimum, preferred, flexible);

    /// <summary>Where content of that length begins, by the alignment.</summary>
    protected float StartOffset(int axis, float length)
        => padding.Start(axis) + (Box.Size[axis] - length - padding.Along(axis)) * childAlignment.On(axis);

    protected void Change<T>(ref T field, T value) => Layout.Change(this, ref field, value);

    protected void MarkForRebuild()
    {
        if (IsActiveAndEnabled)
            Layout.MarkForRebuild(Object.Box);
    }

    void IResized.OnResized() => OnResized();

    protected virtual void OnResized() => MarkForRebuild();
    protected override void OnEnable() => Layout.MarkForRebuild(Object.Box);
    protected override void OnDisable() => Layout.MarkForRebuild(Object.Box);
}
