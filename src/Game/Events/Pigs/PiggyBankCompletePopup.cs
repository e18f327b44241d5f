/*
 * Show wraps the reward in a Gift and hands it to the window as its argument; OnEnable and
 * OnButtonCollect read it back through Shown. The views built in OnEnable are kept so that
 * collecting can let them drop.
 */
namespace Lirra.Game;

/// <summary>All pigs were broken: what the family leaves.</summary>
public sealed class PiggyBankCompletePopup : Component
{
    public GameObject rewardHolder = null!, inventoryItemViewPrefab = null!;

    readonly List<InventoryItemView> _rewards = [];

    /// <param name="reward">is the player's already</param>
    /// <returns>ends when the player has left the page</returns>
    public static Routine Show(Reward reward)
    {
        var gift = new Gift(reward);
        return Windows.Show(PageType.PiggyBankCompletePopup, gift, gift.Release);
    }

    public static void Hide() => UIAssistant.main.Leave(PageType.PiggyBankCompletePopup);

    static Gift? Shown => Windows.Arguments<Gift>(PageType.PiggyBankCompletePopup);

    protected override void OnEnable()
    {
        _rewards.Clear();
        rewardHolder.DestroyChilds(immediate: true);
        foreach (var element in Shown?.Goods ?? [])
        {
            var view = inventoryItemViewPrefab.Copy(rewardHolder).Get<InventoryItemView>()!;
            view.Initialize(element);
            _rewards.Add(view);
        }
    }

    public void OnButtonCollect()
    {
        // With no gift, or when Take refuses, the page stays open and nothing drops.
        if (Shown is not { } gift || !gift.Take())
            return;
        // A copy, so the loop after Hide doesn't depend on _rewards, which OnEnable empties.
        var views = _rewards.ToArray();
        Hide();
        foreach (var view in views)
            view.PlayDropAnimation();
    }
}
