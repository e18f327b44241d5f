namespace Lirra.Runtime;

public enum ControlState { Normal, Highlighted, Pressed, Disabled }

/// <summary>A control that answers to the pointer: highlighted under the mouse, pressed, or disabled.</summary>
public class Selectable : Component, IPointerDown, IPointerUp, IPointerEnter, IPointerExit
{
    const float TintSeconds = 0.1f;

    bool interactable = true, isLocked, isOver, isPressed, byMouse, isSwapped;
    Sprite? usual;

    [Authored]
    public bool Interactable
    {
        get => interactable;
        set
        {
            if (interactable == value)
                return;
            interactable = value;
            isLocked &= !value;
            Refresh();
        }
    }

    /// <summary>Takes the control out of use for a moment, or back: nothing shows it. One that is disabled already stays so to the eye.</summary>
    public void Lock(bool locked)
    {
        isLocked = locked && (interactable || isLocked);
        Interactable = !locked;
    }

    /// <summary>The same for clips.</summary>
    [Authored] public bool IsLocked { get => isLocked; set => Lock(value); }

    /// <summary>The picture that shows the state; none for the object's own.</summary>
    [Authored] public Graphic? Target { get; set; }

    [Authored] public Color HighlightedTint { get; set; } = new(1.07f, 1.07f, 1.07f);
    [Authored] public Color PressedTint { get; set; } = Color.White;
    [Authored] public Color DisabledTint { get; set; } = new(0.75f, 0.75f, 0.75f);

    /// <summary>Shown while the control is disabled, instead of the tint.</summary>
    [Authored] public Sprite? DisabledSprite { get; set; }

    public ControlState State { get; private set; }

    /// <summary>Interactable itself, and so are all groups above it.</summary>
    public bool IsInteractable => interactable && FadeGroup.IsUsable(Object);

    protected Graphic? TargetGraphic => Target.OrNone() ?? Object.Get<Graphic>();

    /// <summary>Called with every change of state, and when the control is enabled. The base shows it on the target.</summary>
    protected virtual void OnStateChanged(ControlState state, bool instant)
    {
        if (TargetGraphic is not { } graphic)
            return;
        if (DisabledSprite != null && graphic is Image image && isSwapped != (state == ControlState.Disabled))
        {
            isSwapped = !isSwapped;
            (image.Sprite, usual) = isSwapped ? (DisabledSprite, image.Sprite) : (usual, null);
        }
        graphic.TintTo(state switch
        {
            ControlState.Highlighted => HighlightedTint,
            ControlState.Pressed => PressedTint,
            ControlState.Disabled when !isSwapped => DisabledTint,
            _ => Color.White,
        }, instant ? 0 : TintSeconds);
    }

    /// <summary>Finds the state anew after something outside the control has changed.</summary>
    internal void Refresh() => Refresh(instant: false);

    void Refresh(bool instant)
    {
        if (!IsActiveAndEnabled)
            return;
        var state = isLocked ? ControlState.Normal : !IsInteractable ? ControlState.Disabled : isPressed && isOver ? ControlState.Pressed
            : isOver && byMouse ? ControlState.Highlighted : ControlState.Normal;
        if (state == State && !instant)
            return;
        State = state;
        OnStateChanged(state, instant);
    }

    public virtual void OnPointerDown(PointerEvent pointer)
    {
        if (pointer.Button != PointerButton.Primary)
            return;
        isPressed = true;
        Refresh();
    }

    public virtual void OnPointerUp(PointerEvent pointer)
    {
        if (pointer.Button != PointerButton.Primary)
            return;
        isPressed = false;
        Refresh();
    }

    // Fingers leave no highlight behind.
    public virtual void OnPointerEnter(PointerEvent pointer)
    {
        isOver = true;
        byMouse = pointer.Id == Pointer.Mouse;
        Refresh();
    }

    public virtual void OnPointerExit(PointerEvent pointer)
    {
        isOver = false;
        Refresh();
    }

    protected override void OnEnable()
    {
        isPressed = false;
        Refresh(instant: true);
    }

    protected override void OnDisable()
    {
        isOver = isPressed = false;
        State = ControlState.Normal;
        TargetGraphic?.TintTo(Color.White, 0);
    }
}
