namespace Lirra.Game;

/// <summary>Offers the daily gift twice for a watched video.</summary>
public sealed class DoubleRewardVideoWindow : Component
{
    /// <summary>A question that is answered once; leaving the window is a no.</summary>
    sealed class Offer(DailyReward.Item reward, Action<bool> decide)
    {
        Action<bool>? decide = decide;

        public DailyReward.Item Reward => reward;

        public bool Answer(bool isWatched)
        {
            if (decide is not { } answer)
                return false;
            decide = null;
            answer(isWatched);
            return true;
        }
    }

    public InventoryItemView boosterSmall = null!, boosterBig = null!;

    /// <param name="onAdsShowedAction">told whether the video was watched</param>
    public static void Show(DailyReward.Item reward, Action<bool> onAdsShowedAction)
    {
        var offer = new Offer(reward, onAdsShowedAction);
        Windows.Show(PageType.DoubleRewardVideo, offer, () =>
        {
            if (offer.Answer(false) && UIAssistant.main.IsPageActive(PageType.LevelList))       // the answer took away the page that came back
                UIAssistant.main.ShowPage(PageType.LevelList);
        });
    }

    static Offer? Shown => Windows.Arguments<Offer>(PageType.DoubleRewardVideo);

    protected override void OnEnable()
    {
        Lock(false);
        if (Shown?.Reward is not { inventoryObject.itemId: var itemId, count: var count })
            return;
        boosterSmall.Initialize(itemId, count);
        boosterBig.Initialize(itemId, count * 2);
    }

    /// <summary>To the end.</summary>
    public void OnVideoShowed()
    {
        if (Shown is not { } offer || !offer.Answer(true))
            return;
        UIAssistant.main.HidePage(PageType.DoubleRewardVideo);
        VideoWatchedThanksPopup.Show(offer.Reward.inventoryObject.itemId, offer.Reward.count * 2);
    }

    public void RejectDoubleReward()
    {
        if (Shown?.Answer(false) != true)
            return;
        Lock(true);                                             // until it has gone a video could be begun that brings nothing
        UIAssistant.main.Leave(PageType.DoubleRewardVideo);
    }

    void Lock(bool locked)
    {
        foreach (var control in Object.GetAllBelow<Selectable>(inactive: true))
            control.Lock(locked);
    }
}
