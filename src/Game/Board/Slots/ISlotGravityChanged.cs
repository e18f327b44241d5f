namespace Lirra.Game;

/// <summary>A piece's logic that reacts when the gravity of its slot is switched on or off.</summary>
public interface ISlotGravityChanged
{
    void OnSlotGravityChanged();
}
