namespace Lirra.Game;

/// <summary>
/// The window of a granted reward. The player has it already: the window shows it, and collecting sends the icons flying to
/// their counters.
/// </summary>
public sealed class RewardPopup : Component
{
    public enum Title
    {
        LevelReward = 0,
        Purchase = 1,
        Support = 2,
        QuestComplete = 3,
        LikeTheGame = 4,
        DislikeTheGame = 5,
        FBConnect = 6,
    }

    public Label titleBig = null!, titleSmall = null!;
    public GameObject rewardsContainer = null!;
    public GameObject inventoryItemViewPrefab = null!;
    public TeleButton? teleButton;

    /// <summary>Comes with some titles: what was done is celebrated.</summary>
    public GameObject? expander;

    public LocalizedString levelRewardTitle, purchaseTitle, supportTeamTitle, questCompleteTitle, likeTitle, dislikeTitle, fbConnectTitle;

    /// <param name="advAvailable">offer to double the reward for a watched video</param>
    /// <param name="closeDelegate">where to go after collecting, instead of the usual way</param>
    public static Routine Show(Title title, List<Reward.RewardElement>? goods, bool advAvailable, Action? closeDelegate)
        => Show(new(goods ?? []) { Title = title, CanDouble = advAvailable, Next = closeDelegate });

    static Routine Show(Gift gift) => Windows.Show(PageType.RewardPopup, gift, gift.Release);

    static Gift Gift => Windows.Arguments<Gift>(PageType.RewardPopup) ?? new([]);

    /// <summary>Of the window that is open or was the last.</summary>
    public static Title GetTitle() => Gift.Title;

    protected override void OnEnable()
    {
        var title = Gift.Title;
        expander?.IsActive = title is Title.QuestComplete or Title.FBConnect;
        var isSmall = title is Title.LikeTheGame or Title.DislikeTheGame;
        titleSmall.Object.IsActive = isSmall;
        titleBig.Object.IsActive = !isSmall;
        (isSmall ? titleSmall : titleBig).Text = (title switch
        {
            Title.Purchase => purchaseTitle,
            Title.Support => supportTeamTitle,
            Title.QuestComplete => questCompleteTitle,
            Title.LikeTheGame => likeTitle,
            Title.DislikeTheGame => dislikeTitle,
            Title.FBConnect => fbConnectTitle,
            _ => levelRewardTitle,
        }).GetLocalizedString();
        if (!isSmall)
            titleBig.PlayAnimation();
        if (title == Title.Purchase)
            AudioAssistant.main?.Shot("GoldCoinsPurchase");
        teleButton?.Availability = Gift.CanDouble;
        Refresh();
    }

    void Refresh()
    {
        rewardsContainer.DestroyChilds(immediate: true);
        foreach (var element in Gift.Goods)
            inventoryItemViewPrefab.Copy(rewardsContainer).Get<InventoryItemView>()!.Initialize(element);
        FitRows();
    }

    /// <summary>Makes the window as high as its items need; it keeps that height when they have left.</summary>
    void FitRows()
    {
        var items = rewardsContainer.Box!;
        Layout.RebuildNow(items);
        items.Parent!.SetSize(1, items.Parent.Size.Y - items.Size.Y + Layout.PreferredOf(items, 1));
    }

    /// <summary>Goes on first: the flying items have to outlive the window.</summary>
    public void Collect()
    {
        var views = rewardsContainer.Children.Select(child => child.Get<InventoryItemView>()).OfType<InventoryItemView>().ToList();
        var gift = Gift;
        var isFirst = gift.Take();
        Navigate(gift);
        if (isFirst)
            foreach (var view in views)
                view.PlayDropAnimation();
    }

    static void Navigate(Gift gift)
    {
        var pages = UIAssistant.main;
        if (gift.Next is { } next)
            next();
        else if (Location.main is not { Object.IsActiveInTree: true } location)
            GoBack(pages);
        else if (location.IsWinProgressChain())
            location.AdvanceRewardChain();
        else if (MechanicsAssistant.main.boostersTimeout.IsBusy)
            GoBack(pages);
        else
        {
            pages.CleanHistory();
            pages.ShowPage(PageType.LevelList);
        }
    }

    /// <summary>To what led to the shop. A gift that came by itself may lie right over the board, the map or the window of a lost level.</summary>
    static void GoBack(UIAssistant pages)
        => pages.ShowPreviousPage(pages.GetPreviousPage() is PageType.Field or PageType.LevelList or PageType.YouLose ? 1 : 2);

    /// <summary>A video was watched to its end: everything once more.</summary>
    public void OnVideoShowed()
    {
        var goods = Gift.Goods;
        for (var i = 0; i < goods.Count; i++)
        {
            var element = goods[i];
            var amount = RewardUtils.Credit(element);
            if (!Gift.IsTaken)                                  // the window may have closed behind the video
                DropTarget.ReserveCounterFor(element.itemId, amount);
            goods[i] = new(element.itemId, element.count * 2);
        }
        ProfileAssistant.main.Save();
        Refresh();
    }

    /// <summary>Whether something that the played level paid is shown here.</summary>
    public bool HasReward() => SessionAssistant.main.CurrentReward.GetInventory().Keys.Any(itemId => FindRewardItem(itemId) != null);

    public InventoryItemView? FindRewardItem(string itemId) => rewardsContainer.GetAllBelow<InventoryItemView>().Find(view => view.itemId == itemId);
}
