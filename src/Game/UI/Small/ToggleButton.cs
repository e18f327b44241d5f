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

    public State state;

    public event Action<State> onStateChanged = static _ => { };

    public void Toggle() { }

    public void SetState(State state)
    {
        if (this.state == state)
            return;
        this.state = state;
        onStateChanged(state);
    }

    public void SetDisabled(bool disabled) => SetState(disabled ? State.Disabled : State.Normal);
}
