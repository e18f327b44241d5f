namespace Lirra.Game;

/// <summary>Shows one item of a reward in a window and flies it to its counter.</summary>
public sealed class InventoryItemView : Component
{
    public static event Action<string> OnInventoryItemReceivedEvent = static _ => { };

    public bool isUnlimited { get; private set; }
    public string itemId { get; private set; } = "";

    /// <summary>As the reward states it: minutes for items whose count is a time.</summary>
    public long count { get; set; }

    public void Initialize(Reward.RewardElement element) => Initialize(element.itemId, element.count);

    public void Initialize(string? itemId, long count) => (this.itemId, this.count) = (string.IsNullOrEmpty(itemId) ? "moves" : itemId, count);

    public void SplitCountText(int pieceSize) { }
    public void StopEffects() { }
    public void ShowAnimation() { }
    public void PlayDropAnimation() => OnInventoryItemReceivedEvent(itemId);
}
