namespace Lirra.Runtime;

/// <summary>Raises its event when it is clicked, or submitted by the keyboard.</summary>
public class Button : Selectable, IPointerClick, ISubmit
{
    public readonly Signal onClick = new();

    public virtual void OnPointerClick(PointerEvent pointer)
    {
        if (pointer.Button == PointerButton.Primary)
            Click();
    }

    public virtual void OnSubmit() => Click();

    /// <summary>What a click does; nothing while the button is not active or not interactable.</summary>
    public void Click()
    {
        if (IsActiveAndEnabled && IsInteractable)
            onClick.Invoke();
    }
}
