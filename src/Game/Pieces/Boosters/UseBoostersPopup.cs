/*
 * Shows one booster as an offer and passes on the player's answer. Show hands the booster's id and
 * text to the window as a Proposal, and OnEnable reads them back when the page comes up.
 * OnBoosterAccept and OnBoosterCancel both hide the page, but only accepting leaves a trace in
 * UseBoosterPrompt.
 */
namespace Lirra.Game;

/// <summary>The cat holds out a booster that the player still has.</summary>
public sealed class UseBoostersPopup : Component
{
    /// <summary>Seconds after which it is said what the cat has: first he comes up.</summary>
    const float Later = 1;

    sealed record Proposal(string ItemId, LocalizedString Description);

    public SkeletonGraphic skeletonCheshire = null!;
    public string cheshireAppear = "", cheshireIdle = "";
    public GameObject inventoryContainer = null!;
    public InventoryItemView inventoryItemView = null!;
    public Label titleText = null!, aboveText = null!, descriptionText = null!;

    public static Routine Show(string itemId, LocalizedString description) => Windows.Show(PageType.UseBoostersPopup, new Proposal(itemId, description));

    protected override void OnEnable()
    {
        if (Windows.Arguments<Proposal>(PageType.UseBoostersPopup) is not { } proposal)
            return;
        // Emptied first, or the item of an earlier showing would stand beside the new one.
        inventoryContainer.DestroyChilds();
        inventoryItemView.Object.Copy(inventoryContainer).Get<InventoryItemView>()!.Initialize(proposal.ItemId, 1);
        descriptionText.Text = proposal.Description.GetLocalizedString();
        SpineUtils.Reset(skeletonCheshire);
        SpineUtils.Play(skeletonCheshire, cheshireAppear, false);
        SpineUtils.Next(skeletonCheshire, cheshireIdle, true);
        titleText.PlayAnimation();
        aboveText.PlayAnimation(delay: Later);
        descriptionText.PlayAnimation(delay: Later);
    }

    public void OnBoosterAccept()
    {
        // Stored before the page is hidden, so that code that waits for the page to go already
        // finds the id in GetPromptBoosterId.
        MechanicsAssistant.main.useBoosterPrompt.OnPromptAccepted(true);
        UIAssistant.main.HidePage(PageType.UseBoostersPopup);
    }

    public void OnBoosterCancel()
    {
        MechanicsAssistant.main.analytics.SendDesignEvent("booster_prompt", "cancel");
        UIAssistant.main.HidePage(PageType.UseBoostersPopup);
    }
}
