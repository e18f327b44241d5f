/*
 * Shows one of two hat offers in the same window. OnEnable matches the activity's id to a hat and
 * a reward key, and copies that hat's picture; Refresh then writes title, prices and the reward's
 * count into it. The base class calls Refresh and RefreshTime on scheduler events while the window
 * is enabled, and OnDisable destroys the picture.
 */
using System.Globalization;

namespace Lirra.Game;

/// <summary>A hat full of hearts, or of gold.</summary>
public sealed class OfferHat : OfferBaseUI
{
    /// <summary>
    /// Compared with the activity's id, not with the offer's type. An unknown id gives no hat, no
    /// picture and an empty title.
    /// </summary>
    const string LifesHat = "offer_lifes_hat", GoldHat = "offer_gold_and_hat";

    public Label title = null!, timerText = null!, newPrice = null!, oldPrice = null!;
    public DynamicElementUI? timer;
    public GameObject? oldPriceHolder;
    public GameObject rewardHolder = null!;
    public Color lastChanceTextColor = Color.White;
    public LocalizedString timeIsUp, lastChance;

    HatOffer? _offer;
    GameObject? _rewardInstance;
    string _rewardKey = "";

    protected override void OnCreate() => timer?.SetMode(DynamicElementUI.Mode.Offset, immediate: true, delay: 0);

    protected override void OnEnable()
    {
        // The base class sets offerParameters here, and Activity reads it in the switch below.
        base.OnEnable();
        (_offer, _rewardKey) = Activity.id switch
        {
            LifesHat => ((HatOffer?)offerParameters.lifesHatOffer, "unlimited_lifes"),
            GoldHat => (offerParameters.goldAndHatOffer, "gold"),
            _ => (null, ""),
        };
        // Has to exist before Refresh, which writes the count into its first label.
        _rewardInstance = _offer?.rewardPrefab?.Copy(rewardHolder);
        timer?.SetMode(DynamicElementUI.Mode.Initial, immediate: false, delay: 0);
        Refresh();
    }

    protected override void Refresh()
    {
        // Idle matches neither case, so text and colour stay. The colour is set in both cases
        // because the window may be reused after a last chance.
        switch (Offers.FindOfferState(offerParameters.Guid))
        {
            case ActivityState.Announce or ActivityState.Active:
                (title.Text, title.Color) = (_offer?.title.GetLocalizedString() ?? "", Color.White);
                break;
            case ActivityState.Finishing or ActivityState.Completed:
                (title.Text, title.Color) = (lastChance.GetLocalizedString(), lastChanceTextColor);
                break;
        }
        AnimateTitle(title);
        newPrice.Text = Price(out var original);
        // Without a discount the old price is hidden, as it would have nothing to compare.
        oldPriceHolder?.IsActive = offerParameters.salePercent != 0;
        oldPrice.Text = original;
        if (Product is { } product && _rewardInstance?.GetBelow<Label>() is { } shown)
            shown.Text = Count(RewardUtils.FindCount(product.reward, _rewardKey));
        RefreshTime(TimeLeft);
    }

    /// <summary>
    /// Gold is a plain number grouped by three digits; the other reward is minutes, so 60 becomes
    /// one hour in words.
    /// </summary>
    string Count(long count)
        => _rewardKey == "gold" ? StringUtils.CreateGroupedString(count.ToString(CultureInfo.InvariantCulture), 3) : Duration(count);

    protected override void RefreshTime(TimeSpan left)
        => timerText.Text = left == TimeSpan.Zero ? timeIsUp.GetLocalizedString() : TimeFormatter.SimpleFormatTimeSpan(left, ":", withSeconds: true);

    protected override void OnDisable()
    {
        base.OnDisable();
        timer?.SetMode(DynamicElementUI.Mode.Offset, immediate: false, delay: 0);
        // Each opening makes a new copy, so this one must go or pictures would pile up in the
        // holder.
        _rewardInstance.OrNone()?.Destroy();
    }
}
