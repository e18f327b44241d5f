/*
 * Pointer events choose which of two objects is active, and Show turns one on and the other off.
 * The press is remembered from down to up, so a finger that slides off and back shows the pressed
 * object again.
 */
namespace Lirra.Game;

/// <summary>Shows one object while the pointer presses it and another else.</summary>
public sealed class ButtonSwitcher : Component, IPointerDown, IPointerUp, IPointerEnter, IPointerExit
{
    public enum State
    {
        Normal = 0,
        Pressed = 1,
    }

    public GameObject normal = null!, pressed = null!;

    bool _IsPointerDown;

    protected override void OnCreate() => Show(State.Normal);

    public void OnPointerDown(PointerEvent pointer)
    {
        _IsPointerDown = true;
        Show(State.Pressed);
    }

    public void OnPointerUp(PointerEvent pointer)
    {
        _IsPointerDown = false;
        Show(State.Normal);
    }

    public void OnPointerEnter(PointerEvent pointer)
    {
        // A pointer that merely passes over, without a press begun here, changes nothing.
        if (_IsPointerDown)
            Show(State.Pressed);
    }

    public void OnPointerExit(PointerEvent pointer)
    {
        if (_IsPointerDown)
            Show(State.Normal);
    }

    void Show(State state)
    {
        normal.IsActive = state == State.Normal;
        pressed.IsActive = state == State.Pressed;
    }
}
