namespace Lirra.Game;

/// <summary>
/// A reward in its window. The player has it already; the counters hold it back until its icons land there, or until the
/// window has gone without them.
/// </summary>
public sealed class Gift(IEnumerable<Reward.RewardElement> goods)
{
    /// <summary>A copy: doubling changes it, and the reward may be part of the game's settings.</summary>
    public readonly List<Reward.RewardElement> Goods = [.. goods];

    public RewardPopup.Title Title { get; init; }

    /// <summary>Doubled for a watched video.</summary>
    public bool CanDouble { get; init; }

    /// <summary>Where to go after collecting, instead of the usual way.</summary>
    public Action? Next { get; init; }

    /// <summary>Nothing of it is held back any more.</summary>
    public bool IsTaken { get; private set; }

    /// <returns>false when that has happened before: nothing flies twice</returns>
    public bool Take() => !IsTaken && (IsTaken = true);

    /// <summary>The window has closed.</summary>
    public void Release()
    {
        if (Take())
            foreach (var element in Goods)
                DropTarget.InflateCounterFor(element.itemId, RewardUtils.ProfileAmount(element.itemId, element.count), animate: false);
    }
}
