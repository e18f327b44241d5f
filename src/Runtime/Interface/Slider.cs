namespace Lirra.Runtime;

/// <summary>A value that is dragged along a track, or only shown when it is not interactable.</summary>
public class Slider : Selectable, IDrag, IPotentialDrag
{
    float value, minimum, maximum = 1;

    /// <summary>The part that grows with the value; its anchors are moved within its parent.</summary>
    [Authored] public Box? FillBox { get; set; }

    /// <summary>The knob; its anchors are moved within its parent.</summary>
    [Authored] public Box? Knob { get; set; }

    [Authored] public bool Vertical { get; set; }
    [Authored] public bool WholeNumbers { get; set; }

    [Authored]
    public float Minimum
    {
        get => minimum;
        set
        {
            minimum = value;
            Set(this.value, false);
        }
    }

    [Authored]
    public float Maximum
    {
        get => maximum;
        set
        {
            maximum = value;
            Set(this.value, false);
        }
    }

    [Authored]
    public float Value
    {
        get => value;
        set => Set(value);
    }

    /// <summary>The value as a share of the way from minimum to maximum.</summary>
    public float Share
    {
        get => maximum == minimum ? 0 : Math.Clamp((value - minimum) / (maximum - minimum), 0, 1);
        set => Value = minimum + (maximum - minimum) * value;
    }

    public event Action<float>? Changed;

    /// <param name="tell">whether listeners hear of it</param>
    public void Set(float to, bool tell = true)
    {
        // While a template is being read, the limits may still come.
        if (!IsCreated)
        {
            value = to;
            return;
        }
        to = Math.Clamp(WholeNumbers ? MathF.Round(to) : to, MathF.Min(minimum, maximum), MathF.Max(minimum, maximum));
        var changed = to != value;
        value = to;
        Show();
        if (changed && tell)
            Changed?.Invoke(value);
    }

    void Show()
    {
        var axis = Vertical ? 1 : 0;
        if (FillBox.Exists())
        {
            var end = Vector2.One;
            end[axis] = Share;
            (FillBox.AnchorMin, FillBox.AnchorMax) = (Vector2.Zero, end);
        }
        if (Knob.Exists())
        {
            var (low, high) = (Vector2.Zero, Vector2.One);
            low[axis] = high[axis] = Share;
            (Knob.AnchorMin, Knob.AnchorMax) = (low, high);
        }
    }

    public override void OnPointerDown(PointerEvent pointer)
    {
        base.OnPointerDown(pointer);
        Follow(pointer);
    }

    void IPotentialDrag.OnPotentialDrag(PointerEvent pointer) => pointer.DragsAtOnce = true;

    public void OnDrag(PointerEvent pointer) => Follow(pointer);

    void Follow(PointerEvent pointer)
    {
        if (!IsInteractable || pointer.Button != PointerButton.Primary || (Knob.OrNone() ?? FillBox.OrNone())?.Parent is not { } track)
            return;
        var axis = Vertical ? 1 : 0;
        var rect = track.Rect;
        if (rect.Size[axis] > 0)
            Share = Math.Clamp((pointer.In(track)[axis] - rect.Min[axis]) / rect.Size[axis], 0, 1);
    }

    protected override void OnEnable()
    {
        base.OnEnable();
        Set(value, tell: false);
    }
}
