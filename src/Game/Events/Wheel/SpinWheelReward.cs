namespace Lirra.Game;

/// <summary>One of the wheel's prizes.</summary>
public sealed class SpinWheelReward
{
    /// <summary>Instead of the picture of the reward's first item.</summary>
    public Sprite? icon;

    public Reward reward = new();

    /// <summary>The chance to win it, compared with the others'.</summary>
    public int probability = 1;

    /// <summary>Where on the wheel it lies now.</summary>
    public int CurrentSector { get; set; }

    public Sprite? GetIcon() => icon ?? (RewardUtils.IsEmpty(reward) ? null : InventoryObject.Find(reward[0].itemId)?.GetRewardIcon());
}
