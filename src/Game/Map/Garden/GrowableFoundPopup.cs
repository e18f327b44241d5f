/*
 * Presents a found seed: Show stores the item's id and opens the page, and enabling the page
 * starts a routine that waits for the spiral to end before it creates the item's view. Whether
 * this is the tutorial decides how the routine goes on and where closing leads: to the garden
 * page, or straight on along the reward chain. The id is static and read only after the spiral, so
 * it has to be set before the page opens.
 */
namespace Lirra.Game;

/// <summary>A win has brought a seed. With the first one Lirra leads the way into the garden.</summary>
public sealed class GrowableFoundPopup : Component
{
    const string HintId = "seed_found";

    static string s_itemId = "";

    public GameObject growablePlaceholder = null!;
    public SpiralMovementController spiralMovementController = null!;
    public GameObject seedFoundText = null!;
    public GameObject inventoryItemViewPrefab = null!;
    public SkeletonGraphic lirra = null!;
    public ClipPlayer bubbleAnimation = null!;

    InventoryItemView? inventoryItemView;
    bool isTutorial;

    public static void Show(string itemId)
    {
        s_itemId = itemId;
        UIAssistant.main.ShowPage(PageType.GrowableFoundPopup);
    }

    protected override void OnEnable()
    {
        // Kept for the page's whole stay, so that the routine and OnClose take the same branch.
        isTutorial = MechanicsAssistant.main.grow.IsTutorial;
        StartRoutine(StartAnimation());
    }

    protected override void OnDisable() => ServiceAssistant.main.OrNone()?.RemoveActiveHint(HintId);

    IEnumerator StartAnimation()
    {
        AudioAssistant.main?.Shot("SeedGet");
        // Clears the view of an earlier showing at once, before the spiral plays over the place.
        growablePlaceholder.DestroyChilds(immediate: true);
        (bubbleAnimation.Object.IsActive, lirra.Object.IsActive, seedFoundText.IsActive) = (false, false, false);
        spiralMovementController.Animate();
        // Yields before it asks, so at least one frame passes even when the spiral is already
        // still.
        do
            yield return null;
        while (spiralMovementController.IsAnimating());
        inventoryItemView = inventoryItemViewPrefab.Copy(growablePlaceholder).Get<InventoryItemView>()!;
        inventoryItemView.Initialize(s_itemId, 1);
        inventoryItemView.ShowAnimation();
        if (!isTutorial)
        {
            seedFoundText.IsActive = true;
            yield break;
        }
        bubbleAnimation.Object.IsActive = true;
        bubbleAnimation.Play("GrowablePopupBubbleShow");
        yield return Wait.Seconds(0.1f);
        lirra.Object.IsActive = true;
        lirra.Get<ClipPlayer>()?.Play("SpineFadeIn");
        SpineUtils.Play(lirra, "joy_seed", isLoop: false);
        SpineUtils.Next(lirra, "idle_seed", isLoop: true);
        ServiceAssistant.main.AddActiveHint(new() { id = HintId, targetTransform = inventoryItemView.Object, direction = Side.Right });
    }

    public void OnClose()
    {
        if (isTutorial)
        {
            // Null when the page is closed while the spiral still runs, as the view is made only
            // after it.
            inventoryItemView.OrNone()?.Object.Destroy();
            // The reward chain isn't advanced here: the flag leaves that to the garden page's
            // OnClose.
            GrowableProgressPopup.Show(isSeedFound: true);
            return;
        }
        inventoryItemView.OrNone()?.PlayDropAnimation();
        Location.main?.AdvanceRewardChain();
    }
}
