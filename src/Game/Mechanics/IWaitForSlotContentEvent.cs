namespace Lirra.Game;

/// <summary>Something in a slot that waits until a kind of content there has gone.</summary>
public interface IWaitForSlotContentEvent<T> where T : ISlotContent
{
    void OnSlotContentDestroyed();
}
