namespace Lirra.Game;

/// <summary>Something on the board that answers when it is pressed.</summary>
public interface ITouch
{
    void OnTouch();
}
