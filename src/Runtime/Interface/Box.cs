namespace Lirra.Runtime;

/// <summary>Told when the rectangle of the same object has a new size.</summary>
public interface IResized
{
    void OnResized();
}

/// <summary>
/// The rectangle of an interface object, hung to its parent's rectangle by anchors (0, 0 is the lower left corner, 1, 1 the
/// upper right). Everything follows at once when a parent changes; the object may also be moved by its
/// <see cref="GameObject.LocalPosition"/>, which counts as a new <see cref="AnchoredPosition"/>.
/// </summary>
/// <remarks>In templates the object's own <c>position</c> is added to the anchored position.</remarks>
public sealed class Box : Component
{
    Vector2 anchorMin = new(0.5f), anchorMax = new(0.5f), pivot = new(0.5f), sizeDelta = new(100), anchored;
    Vector2 size = new(100), placed;
    Vector2? authoredMin, authoredMax;
    bool isSettled;

    internal bool IsMarked;

    /// <summary>Both anchors on one point, for a rectangle of fixed size.</summary>
    [Authored]
    public Vector2 Anchor
    {
        get => anchorMin;
        set
        {
            Follow();
            anchorMin = anchorMax = value;
            Place();
        }
    }

    [Authored]
    public Vector2 AnchorMin
    {
        get => anchorMin;
        set
        {
            Follow();
            anchorMin = value;
            Place();
        }
    }

    [Authored]
    public Vector2 AnchorMax
    {
        get => anchorMax;
        set
        {
            Follow();
            anchorMax = value;
            Place();
        }
    }

    /// <summary>The point of the rectangle that lies on the object's position, 0 to 1.</summary>
    [Authored]
    public Vector2 Pivot
    {
        get => pivot;
        set
        {
            Follow();
            if (pivot == value)
                return;
            pivot = value;
            Place(evenIfUnchanged: true);
        }
    }

    /// <summary>The size relative to the anchors: the size itself when both anchors lie on one point.</summary>
    [Authored]
    public Vector2 SizeDelta
    {
        get => sizeDelta;
        set
        {
            Follow();
            sizeDelta = value;
            Place();
        }
    }

    /// <summary>The pivot's place relative to the anchors.</summary>
    [Authored]
    public Vector2 AnchoredPosition
    {
        get
        {
            Follow();
            return anchored;
        }
        set
        {
            Follow();
            anchored = value;
            Place();
        }
    }

    /// <summary>The lower left corner relative to the lower left anchor.</summary>
    [Authored]
    public Vector2 OffsetMin
    {
        get => AnchoredPosition - sizeDelta * pivot;
        set
        {
            if (!isSettled)
            {
                authoredMin = value;
                return;
            }
            var change = value - OffsetMin;
            sizeDelta -= change;
            anchored += change * (Vector2.One - pivot);
            Place();
        }
    }

    /// <summary>The upper right corner relative to the upper right anchor.</summary>
    [Authored]
    public Vector2 OffsetMax
    {
        get => AnchoredPosition + sizeDelta * (Vector2.One - pivot);
        set
        {
            if (!isSettled)
            {
                authoredMax = value;
                return;
            }
            var change = value - OffsetMax;
            sizeDelta += change;
            anchored += change * pivot;
            Place();
        }
    }

    /// <summary>The rectangle around the object's position, in its own units.</summary>
    public Rect Rect => new(-pivot * size, size);

    public Vector2 Size => size;

    /// <summary>The box of the parent object, if it has one.</summary>
    public Box? Parent => Object.Parent?.Box;

    /// <summary>The size has changed. Listeners on the same object may implement <see cref="IResized"/> instead.</summary>
    public event Action? Resized;

    /// <summary>Gives the rectangle a size on one axis (0 x, 1 y) and leaves the anchors where they are.</summary>
    public void SetSize(int axis, float length)
    {
        var delta = sizeDelta;
        delta[axis] = length - ParentArea.Size[axis] * (anchorMax[axis] - anchorMin[axis]);
        SizeDelta = delta;
    }

    public void SetSize(Vector2 length) => SizeDelta = length - ParentArea.Size * (anchorMax - anchorMin);

    /// <summary>Places the rectangle so many units in from its parent's left (axis 0) or top (axis 1) edge, anchored there.</summary>
    public void SetInset(int axis, float inset, float length)
    {
        Follow();
        var edge = axis == 0 ? 0 : 1;
        anchorMin[axis] = anchorMax[axis] = edge;
        sizeDelta[axis] = length;
        anchored[axis] = axis == 0 ? inset + length * pivot.X : -inset - length * (1 - pivot.Y);
        Place();
    }

    /// <summary>Fills the parent's rectangle.</summary>
    public void Stretch()
    {
        Follow();
        (anchorMin, anchorMax, sizeDelta, anchored) = (Vector2.Zero, Vector2.One, Vector2.Zero, Vector2.Zero);
        Place();
    }

    /// <summary>Lower left, upper left, upper right, lower right in the world.</summary>
    public void WorldCorners(Span<Vector3> corners)
    {
        var rect = Rect;
        var world = Object.ToWorld;
        corners[0] = Vector3.Transform(new Vector3(rect.Min, 0), world);
        corners[1] = Vector3.Transform(new Vector3(rect.X, rect.Max.Y, 0), world);
        corners[2] = Vector3.Transform(new Vector3(rect.Max, 0), world);
        corners[3] = Vector3.Transform(new Vector3(rect.Max.X, rect.Y, 0), world);
    }

    /// <summary>A point of the world in the rectangle's own units.</summary>
    public Vector2 ToLocal(Vector3 world)
    {
        var local = Object.ToLocal(world);
        return new(local.X, local.Y);
    }

    Vector2 Standing => new(Object.LocalPosition.X, Object.LocalPosition.Y);

    Rect ParentArea => Object?.Parent?.Box?.Rect ?? default;

    /// <summary>Called when all values of a new object are set, and when the object has another parent.</summary>
    /// <param name="offset">the object's own position counts as an offset from the anchored place</param>
    internal void Settle(bool offset)
    {
        if (authoredMin != null || authoredMax != null)
        {
            // Offsets say the place of the edges, wherever among the attributes the pivot stands.
            var min = authoredMin ?? OffsetMin;
            var max = authoredMax ?? OffsetMax;
            sizeDelta = max - min;
            anchored = min + sizeDelta * pivot;
            authoredMin = authoredMax = null;
        }
        isSettled = true;
        if (offset)
            Follow();
        Place();
    }

    /// <summary>The parent is another one: keeps the place where it is, or hangs to the new parent by the same values.</summary>
    internal void ParentChanged(bool keepPlace)
    {
        if (!isSettled)
            return;
        if (keepPlace)
            StayHere();
        Place();
    }

    /// <summary>The rectangle of a canvas is the screen's: it hangs to nothing.</summary>
    internal void Drive(Vector2 to)
    {
        anchorMin = anchorMax = pivot = new(0.5f);
        sizeDelta = to;
        StayHere();
        Resize(to, false);
    }

    void StayHere()
    {
        placed = Standing;
        anchored = placed - Reference(ParentArea);
    }

    /// <summary>Takes over what others did to the object's position.</summary>
    internal void Follow()
    {
        if (!isSettled)
            return;
        var now = Standing;
        if (now == placed)
            return;
        anchored += now - placed;
        placed = now;
    }

    Vector2 Reference(Rect area) => area.Min + area.Size * (anchorMin + (anchorMax - anchorMin) * pivot);

    void Place(bool evenIfUnchanged = false)
    {
        if (!isSettled)
            return;
        var area = ParentArea;
        placed = Reference(area) + anchored;
        Object.LocalPosition = new(placed, Object.LocalPosition.Z);
        Resize(area.Size * (anchorMax - anchorMin) + sizeDelta, evenIfUnchanged);
    }

    void Resize(Vector2 to, bool evenIfUnchanged)
    {
        var changed = to != size;
        if (!changed && !evenIfUnchanged)
            return;
        size = to;
        foreach (var child in Object.ChildList)
            if (child.Box is { isSettled: true } box)
            {
                box.Follow();
                box.Place();
            }
        if (!changed)
            return;
        var components = Object.ComponentList;
        for (var i = 0; i < components.Count; i++)
            if (components[i] is IResized listener)
                listener.OnResized();
        Resized?.Invoke();
    }

    protected override void OnEnable() => Layout.ChildrenChanged(Parent);
    protected override void OnDisable() => Layout.ChildrenChanged(Parent);
}
