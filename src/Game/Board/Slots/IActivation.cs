namespace Lirra.Game;

/// <summary>Something on the board that is switched on and off with its field.</summary>
public interface IActivation
{
    void SetActive(bool value);
}
