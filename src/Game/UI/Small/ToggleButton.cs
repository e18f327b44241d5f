/*
 * Keeps one of three states and shows the object that belongs to it. A click on either button goes
 * through Toggle to SetState, which stores the state, lets Show switch the objects and only then
 * tells the listeners.
 */
namespace Lirra.Game;

/// <summary>Two buttons that take turns, and a picture for when neither may be pressed.</summary>
public sealed class ToggleButton : Component
{
    public enum State
    {
        Normal = 0,
        Pressed = 1,
        Disabled = 2,
    }

    public Button normal = null!, pressed = null!;
    public GameObject? disabled;
    public State state;

    public event Action<State> onStateChanged = static _ => { };

    protected override void OnCreate()
    {
        Show();
        normal.onClick.Add(Toggle);
        pressed.onClick.Add(Toggle);
    }

    public void Toggle()
    {
        if (state == State.Pressed && pressed.Interactable)
            SetState(State.Normal);
        else if (state == State.Normal && normal.Interactable)
            SetState(State.Pressed);
    }

    public void SetState(State state)
    {
        // An unchanged state fires nothing, nor does the Show in OnCreate, so a listener must read
        // the starting state itself.
        if (this.state == state)
            return;
        this.state = state;
        Show();
        onStateChanged(state);
    }

    /// <summary>
    /// Passing false ends in Normal, even when the state was Pressed.
    /// </summary>
    public void SetDisabled(bool disabled) => SetState(disabled ? State.Disabled : State.Normal);

    void Show()
    {
        normal.Object.IsActive = state == State.Normal;
        pressed.Object.IsActive = state == State.Pressed;
        if (disabled.Exists())
            disabled.IsActive = state == State.Disabled;
    }
}
