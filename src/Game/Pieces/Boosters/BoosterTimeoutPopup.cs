/*
 * Trades gold for booster minutes, stored as ticks in the profile under the offer's id. Show opens
 * the page with an offer, which OnEnable displays and OnButtonBuy reads again. The static Buying
 * event tells Show's closing callback whether the buy button was used.
 */
using System.Globalization;

namespace Lirra.Game;

/// <summary>Sells more free time for a booster.</summary>
public sealed class BoosterTimeoutPopup : Component
{
    public GameObject boosterHolder = null!;
    public InventoryItemView inventoryItemView = null!;
    public Label priceText = null!, descriptionText = null!;

    /// <summary>With the minutes.</summary>
    public LocalizedString descriptionTemplate;

    static BoostersTimeout.TimeoutParameters? Offer => Windows.Arguments<BoostersTimeout.TimeoutParameters>(PageType.BoosterTimeoutPopup);
    static Analytics Analytics => MechanicsAssistant.main.analytics;

    public static Routine Show(BoostersTimeout.TimeoutParameters offer)
    {
        var wasAsked = false;
        void OnBuying() => wasAsked = true;
        // Must be paired with the removal on closing, or handlers of earlier popups would pile up
        // in the static event.
        Buying += OnBuying;
        return Windows.Show(PageType.BoosterTimeoutPopup, offer, () =>
        {
            Buying -= OnBuying;
            if (!wasAsked)
                Analytics.SendDesignEvent("boosterbuy_refuse", offer.id);
        });
    }

    /// <summary>
    /// The empty handler lets Buying be raised without a null check.
    /// </summary>
    static event Action Buying = static () => { };

    protected override void OnEnable()
    {
        if (Offer is not { } offer)
            return;
        descriptionText.Text = descriptionTemplate.Format(offer.minDuration);
        boosterHolder.DestroyChilds();
        inventoryItemView.Object.Copy(boosterHolder).Get<InventoryItemView>()!.Initialize(offer.id, (long)offer.minDuration);
        priceText.Text = offer.cost.ToString(CultureInfo.InvariantCulture);
    }

    public void OnButtonBuy()
    {
        if (Offer is not { } offer || !UIAssistant.main.IsPageActive(PageType.BoosterTimeoutPopup))
            return;
        Analytics.SendDesignEvent("boosterbuy_buy", offer.id);
        // Raised before the gold is checked, so a player sent to the store doesn't count as
        // refusing.
        Buying();
        var profile = ProfileAssistant.main.local_profile;
        if (profile["gold"] < offer.cost)
        {
            Store.ShowStore("booster_timeout");
            return;
        }
        AudioAssistant.main.Shot("BoosterPurchase");
        profile["gold"] -= offer.cost;
        // Adds to what is left; 2 minutes give 1,200,000,000 ticks plus 10,000,000 for the extra
        // second.
        profile[offer.id] += (long)(offer.minDuration * TimeSpan.TicksPerMinute) + TimeSpan.TicksPerSecond;
        UIAssistant.main.ShowPreviousPage();
    }
}
