namespace Lirra.Runtime;

/// <summary>Shows which part of something long is seen, and moves it.</summary>
public sealed class Scrollbar : Selectable, IDrag, IPotentialDrag
{
    float value, size = 0.2f;
    float grip;

    /// <summary>The part that is dragged; its anchors are moved within its parent.</summary>
    [Authored] public Box? Knob { get; set; }

    [Authored] public bool Vertical { get; set; }

    /// <summary>0 at the left or lower end, 1 at the other.</summary>
    [Authored]
    public float Value
    {
        get => value;
        set => Set(value);
    }

    /// <summary>The knob's share of the whole length.</summary>
    [Authored]
    public float Size
    {
        get => size;
        set
        {
            size = Math.Clamp(value, 0, 1);
            Show();
        }
    }

    public event Action<float>? Changed;

    public void Set(float to, bool tell = true)
    {
        to = Math.Clamp(to, 0, 1);
        if (to == value)
            return;
        value = to;
        Show();
        if (tell && IsCreated)
            Changed?.Invoke(value);
    }

    void Show()
    {
        if (!Knob.Exists())
            return;
        var axis = Vertical ? 1 : 0;
        var (low, high) = (Vector2.Zero, Vector2.One);
        low[axis] = value * (1 - size);
        high[axis] = low[axis] + size;
        (Knob.AnchorMin, Knob.AnchorMax) = (low, high);
    }

    float Along(PointerEvent pointer, Box track) => (pointer.In(track)[Vertical ? 1 : 0] - track.Rect.Min[Vertical ? 1 : 0]) / track.Rect.Size[Vertical ? 1 : 0];

    public override void OnPointerDown(PointerEvent pointer)
    {
        base.OnPointerDown(pointer);
        if (!IsInteractable || Knob.OrNone()?.Parent is not { } track)
            return;
        // Beside the knob, its middle jumps under the pointer.
        var start = value * (1 - size);
        grip = Along(pointer, track) - start;
        if (grip < 0 || grip > size)
            grip = size / 2;
        OnDrag(pointer);
    }

    void IPotentialDrag.OnPotentialDrag(PointerEvent pointer) => pointer.DragsAtOnce = true;

    public void OnDrag(PointerEvent pointer)
    {
        if (IsInteractable && size < 1 && Knob.OrNone()?.Parent is { } track)
            Value = (Along(pointer, track) - grip) / (1 - size);
    }

    protected override void OnEnable()
    {
        base.OnEnable();
        Show();
    }
}
