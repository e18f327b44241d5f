/*
 * Presents an offer whose reward may hold several elements, each shown as a copied view, with
 * three animated figures around them. OnEnable lets the base class select the offer, builds the
 * views, fills the texts and starts the figures; OnDisable destroys the views again. Between the
 * two, scheduler events reach Refresh and RefreshTime through the base class.
 */
namespace Lirra.Game;

/// <summary>The cat's stall, with everything that he sells on its board.</summary>
public sealed class OfferCheshire : OfferBaseUI
{
    public Label title = null!, timerText = null!, priceText = null!, discountText = null!;

    /// <summary>From back to front.</summary>
    public SkeletonGraphic? skeletonBG, skeletonCheshire, skeletonFront;
    public string bgAppear = "", bgIdle = "", frontAppear = "", frontIdle = "", cheshireAppear = "", cheshireIdle = "";

    public DynamicElementUI? timer;
    public GameObject rewardHolder = null!;
    public LocalizedString titleDefault, timeIsUp, lastChance;

    /// <summary>
    /// Views made for the current opening; OnDisable destroys and forgets them, or the next opening
    /// would add its own beside them.
    /// </summary>
    readonly List<InventoryItemView> _rewardInstances = [];

    /// <summary>
    /// The timer starts displaced at once, so that OnEnable can bring it to its initial place
    /// without a jump.
    /// </summary>
    protected override void OnCreate() => timer?.SetMode(DynamicElementUI.Mode.Offset, immediate: true, delay: 0);

    protected override void OnEnable()
    {
        // Comes first because it sets offerParameters, from which the prefab and Product below are
        // taken.
        base.OnEnable();
        if (offerParameters.cheshireOffer?.rewardPrefab is { } prefab)
            foreach (var element in Product?.reward.elements ?? [])
            {
                var view = prefab.Object.Copy(rewardHolder).Get<InventoryItemView>()!;
                view.Initialize(element);
                view.SplitCountText(3);
                _rewardInstances.Add(view);
            }
        timer?.SetMode(DynamicElementUI.Mode.Initial, immediate: false, delay: 0);
        Refresh();
        Appear(skeletonBG, bgAppear, bgIdle);
        Appear(skeletonFront, frontAppear, frontIdle);
        Appear(skeletonCheshire, cheshireAppear, cheshireIdle);
    }

    /// <summary>
    /// Plays the appearance once, then queues the idle animation as a loop. A figure that isn't
    /// there is skipped.
    /// </summary>
    static void Appear(SkeletonGraphic? figure, string appear, string idle)
    {
        if (!figure.Exists())
            return;
        SpineUtils.Reset(figure);
        SpineUtils.Play(figure, appear, isLoop: false);
        SpineUtils.Next(figure, idle, isLoop: true);
    }

    protected override void Refresh()
    {
        var state = Offers.FindOfferState(offerParameters.Guid);
        // Idle keeps the old title. Announce and Active get the default one; Finishing and
        // Completed get the last chance.
        if (state != ActivityState.Idle)
            title.Text = (state is ActivityState.Announce or ActivityState.Active ? titleDefault : lastChance).GetLocalizedString();
        AnimateTitle(title);
        priceText.Text = Price(out _);
        // A sale of 30 reads "30%"; 0 leaves the label empty.
        discountText.Text = offerParameters.salePercent >= 1 ? Discount : "";
        RefreshTime(TimeLeft);
    }

    protected override void RefreshTime(TimeSpan left)
        => timerText.Text = left == TimeSpan.Zero ? timeIsUp.GetLocalizedString() : TimeFormatter.FormatTimerSmart(left);

    protected override void OnDisable()
    {
        base.OnDisable();
        timer?.SetMode(DynamicElementUI.Mode.Offset, immediate: false, delay: 0);
        foreach (var view in _rewardInstances)
            view.OrNone()?.Object.Destroy();
        _rewardInstances.Clear();
    }
}
