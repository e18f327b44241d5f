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

    static Title s_title;
    static List<Reward.RewardElement>? s_goods;
    static bool s_advAvailable;
    static Action? s_closeDelegate;

    public Label titleBig = null!, titleSmall = null!;
    public GameObject rewardsContainer = null!;
    public GameObject inventoryItemViewPrefab = null!;
    public TeleButton? teleButton;

    /// <summary>Makes room under some titles.</summary>
    public GameObject? expander;

    public LocalizedString levelRewardTitle, purchaseTitle, supportTeamTitle, questCompleteTitle, likeTitle, dislikeTitle, fbConnectTitle;

    /// <param name="advAvailable">offer to double the reward for a watched video</param>
    /// <param name="closeDelegate">where to go after collecting, instead of the usual way</param>
    public static void Show(Title title, List<Reward.RewardElement>? goods, bool advAvailable, Action? closeDelegate)
    {
        // Doubling changes the list, which may be part of the game's settings.
        (s_title, s_goods, s_advAvailable, s_closeDelegate) = (title, goods == null ? null : [.. goods], advAvailable, closeDelegate);
        UIAssistant.main.ShowPage(PageType.RewardPopup);
    }

    /// <summary>Of the window that is open or was the last.</summary>
    public static Title GetTitle() => s_title;

    protected override void OnEnable()
    {
        expander?.IsActive = s_title is Title.QuestComplete or Title.FBConnect;
        var isSmall = s_title is Title.LikeTheGame or Title.DislikeTheGame;
        titleSmall.Object.IsActive = isSmall;
        titleBig.Object.IsActive = !isSmall;
        (isSmall ? titleSmall : titleBig).Text = (s_title switch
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
        if (s_title == Title.Purchase)
            AudioAssistant.main?.Shot("GoldCoinsPurchase");
        teleButton?.Availability = s_advAvailable;
        Refresh();
    }

    void Refresh()
    {
        rewardsContainer.DestroyChilds(immediate: true);
        foreach (var element in s_goods ?? [])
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
        Navigate();
        foreach (var view in views)
            view.PlayDropAnimation();
    }

    static void Navigate()
    {
        var pages = UIAssistant.main;
        if (s_closeDelegate != null)
            s_closeDelegate();
        else if (Location.main is not { Object.IsActiveInTree: true } location)
            pages.ShowPreviousPage(2);
        else if (location.IsWinProgressChain())
            location.AdvanceRewardChain();
        else if (MechanicsAssistant.main.boostersTimeout.IsBusy)
            pages.ShowPreviousPage(2);
        else
        {
            pages.CleanHistory();
            pages.ShowPage(PageType.LevelList);
        }
    }

    /// <summary>A video was watched to its end: everything once more.</summary>
    public void OnVideoShowed()
    {
        if (s_goods != null)
        {
            for (var i = 0; i < s_goods.Count; i++)
            {
                var element = s_goods[i];
                DropTarget.ReserveCounterFor(element.itemId, RewardUtils.Credit(element));
                s_goods[i] = new(element.itemId, element.count * 2);
            }
            ProfileAssistant.main.Save();
        }
        Refresh();
    }

    /// <summary>Whether something that the played level paid is shown here.</summary>
    public bool HasReward() => SessionAssistant.main.CurrentReward.GetInventory().Keys.Any(itemId => FindRewardItem(itemId) != null);

    public InventoryItemView? FindRewardItem(string itemId) => rewardsContainer.GetAllBelow<InventoryItemView>().Find(view => view.itemId == itemId);
}
