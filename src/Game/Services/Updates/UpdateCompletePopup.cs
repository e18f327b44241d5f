/*
 * Shows release notes and an optional present in stages, then sends the present to its counters
 * when the button is pressed. Show passes text and gift as the page's arguments; OnEnable reads
 * them, builds the view and starts EnterRoutine, which reveals the parts in turn. OnButtonAccept
 * takes the gift, leaves the page and starts the flight. Nothing here adds goods to the profile:
 * AppUpdates has pushed them before.
 */
namespace Lirra.Game;

/// <summary>Welcomes the player in a new version: what is new, and a present.</summary>
public sealed class UpdateCompletePopup : Component
{
    const string SPINE_START_ANIM = "animation";

    sealed record News(string Description, Gift Gift);

    public ReleaseNotes updateDescription = null!;
    public GameObject rewardItemPrefab = null!, rewardItemContainer = null!, rewardText = null!;

    /// <summary>Comes last.</summary>
    public ClipPlayer button = null!;

    public ClipPlayer infoBlockAnimation = null!;

    /// <summary>The present's wrapping.</summary>
    public SkeletonGraphic skeletonGraphic = null!;

    public string idleName = "";

    /// <summary>Stands in when the server has no words of its own.</summary>
    public LocalizedString notes;

    InventoryItemView? _rewardItemView;

    /// <returns>ends when the player has left the window</returns>
    public static Routine Show(string description, Gift gift) => Windows.Show(PageType.UpdateCompletePopup, new News(description, gift), gift.Release);

    static News? Shown => Windows.Arguments<News>(PageType.UpdateCompletePopup);

    protected override void OnEnable()
    {
        var goods = Shown?.Gift.Goods ?? [];
        // The page can be enabled again, so the view of an earlier present is removed first.
        rewardItemContainer.DestroyChilds(immediate: true);
        _rewardItemView = null;
        if (goods.Count > 0)
        {
            _rewardItemView = rewardItemPrefab.Copy(rewardItemContainer).Get<InventoryItemView>()!;
            // Only the first of the goods gets a view; OnButtonAccept raises the counters for the
            // rest.
            _rewardItemView.Initialize(goods[0]);
        }
        var description = Shown?.Description;
        updateDescription.SetText(string.IsNullOrWhiteSpace(description) ? notes.GetLocalizedString() : description);
        StartRoutine(EnterRoutine(goods.Count > 0));
    }

    IEnumerator EnterRoutine(bool hasReward)
    {
        (rewardText.IsActive, rewardItemContainer.IsActive) = (hasReward, false);
        (infoBlockAnimation.Object.IsActive, button.Object.IsActive) = (false, false);
        SpineUtils.Play(skeletonGraphic, SPINE_START_ANIM, isLoop: false);
        SpineUtils.Next(skeletonGraphic, idleName, isLoop: true);
        yield return Wait.Seconds(0.65f);
        infoBlockAnimation.Object.IsActive = true;
        infoBlockAnimation.Play("RollOutInfo");
        yield return Wait.Seconds(0.5f);
        // With a present the button comes after 0.65 + 0.5 + 0.15 = 1.3 seconds, without one after
        // 1.15.
        if (hasReward)
        {
            rewardItemContainer.IsActive = true;
            _rewardItemView!.ShowAnimation();
            yield return Wait.Seconds(0.15f);
        }
        button.Object.IsActive = true;
        button.Play("PumpShow");
    }

    public void OnButtonAccept()
    {
        var gift = Shown?.Gift;
        // Take tells whether the gift is taken for the first time. The page is left either way,
        // but a repeated press must not play the flight or raise the counters again.
        var isFirst = gift?.Take() ?? false;
        UIAssistant.main.ShowPreviousPage();
        if (!isFirst)
            return;
        _rewardItemView.OrNone()?.PlayDropAnimation();
        foreach (var unseen in gift!.Goods.Skip(1))
            DropTarget.InflateCounterFor(unseen.itemId, RewardUtils.ProfileAmount(unseen.itemId, unseen.count), animate: false);
    }
}
