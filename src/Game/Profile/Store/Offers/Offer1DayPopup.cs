/*
 * Shows the first-days offer: title, prices, discount, and the gold and endless lives found in the
 * product's reward. The base class picks the offer, listens to the scheduler and calls Refresh
 * when the state changes, RefreshTime when the timer moves. OnEnable fills everything once, so the
 * window needn't wait for an event.
 */
using System.Globalization;

namespace Lirra.Game;

/// <summary>The basket for a new player's first days: gold, and a time of endless lives.</summary>
public sealed class Offer1DayPopup : OfferBaseUI
{
    public Label title = null!, timer = null!, goldCount = null!;
    public GameObject? rewardContainer;
    public Label salePercent = null!, oldPrice = null!, newPrice = null!, itemCount = null!;
    public LocalizedString titleDefault, titleLast, timeIsUp;

    protected override void OnEnable()
    {
        base.OnEnable();
        Refresh();
    }

    protected override void Refresh()
    {
        // Any other state, such as Completed, leaves the title as it was.
        switch (Offers.FindOfferState(offerParameters.Guid))
        {
            case ActivityState.Announce or ActivityState.Active:
                title.Text = titleDefault.GetLocalizedString();
                break;
            case ActivityState.Finishing:
                title.Text = titleLast.GetLocalizedString();
                break;
        }
        newPrice.Text = Price(out var original);
        oldPrice.Text = original;
        salePercent.Text = Discount;
        if (Product is { } product)
        {
            goldCount.Text = RewardUtils.FindCount(product.reward, "gold").ToString(CultureInfo.InvariantCulture);
            // The reward counts endless lives in minutes here, so 120 is written as two hours.
            itemCount.Text = Duration(RewardUtils.FindCount(product.reward, "unlimited_lifes"));
        }
        RefreshTime(TimeLeft);
    }

    /// <summary>
    /// TimeLeft stops at zero, so an overdue offer also shows the closing text.
    /// </summary>
    protected override void RefreshTime(TimeSpan left)
        => timer.Text = left == TimeSpan.Zero ? timeIsUp.GetLocalizedString() : TimeFormatter.SimpleFormatTimeSpan(left, ":", withSeconds: false);
}
