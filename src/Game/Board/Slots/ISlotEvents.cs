namespace Lirra.Game;

/// <summary>Something under a slot that reacts when the slot has appeared or gone from view.</summary>
public interface ISlotEvents
{
    void OnSlotShowed();
    void OnSlotHided();
}
