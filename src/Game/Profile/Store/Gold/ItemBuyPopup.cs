/*
 * Sells one pack for gold in a window that opens on one of two pages. Show picks the page,
 * remembers it in shownOn and hands over a Sale; OnEnable and OnButtonBuy both read that Sale back
 * through Shown. A purchase takes the gold, gives the pack, returns to the previous page and then
 * calls the opener's callback. The two statistics texts are static and should be set before Show.
 */
using System.Globalization;

namespace Lirra.Game;

/// <summary>Sells a pack of something of which the player has none left, for gold.</summary>
public sealed class ItemBuyPopup : Component
{
    sealed record Sale(InventoryObject Item, Action? Bought);

    /// <summary>Of the bought item, for the statistics; they stay until they are set anew.</summary>
    public static string resourceSourceType { get; set; } = "";
    public static string resourceSourceData { get; set; } = "";

    /// <summary>
    /// The page of the latest Show. Shown looks up the arguments under it, so it has to be assigned
    /// before the window is enabled.
    /// </summary>
    static PageType shownOn;

    public Label title = null!, count = null!, description = null!;
    public Image icon = null!;

    /// <summary>Holds the count.</summary>
    public GameObject? pill;

    public Label[] price = [];

    static Sale? Shown => Windows.Arguments<Sale>(shownOn);
    static UserProfile Profile => ProfileAssistant.main.local_profile;

    public static Routine Show(InventoryObject definition, Action? onItemBought) => Windows.Show(shownOn = PageNow, new Sale(definition, onItemBought));

    /// <summary>
    /// BuyItem needs both: no session being played and the level list visible. A missing session
    /// counts as not playing; everything else gets BuyItemM3.
    /// </summary>
    static PageType PageNow
        => SessionAssistant.main is not { isPlaying: true } && UIAssistant.main.IsPanelVisible(PageType.LevelListUI) ? PageType.BuyItem : PageType.BuyItemM3;

    protected override void OnEnable()
    {
        Object.MoveToFront();                                   // the shop stays behind it
        if (Shown is not { Item: var item })
            return;
        title.Text = LocalizationAssistant.main[item.localization_name];
        description.Text = LocalizationAssistant.main[item.localization_description];
        count.Object.IsActive = item.packCount > 1;
        pill.OrNone()?.IsActive = item.packCount > 1;
        count.Text = $"x{item.packCount}";
        icon.Sprite = item.icon;
        foreach (var label in price)
            label.Text = item.costGold.ToString(CultureInfo.InvariantCulture);
    }

    public void OnButtonBuy()
    {
        // Room is checked again at the press, since the count may have changed after opening, and
        // a press on a page no longer active buys nothing.
        if (Shown is not { Item: var item } sale || !item.HasRoomFor(1) || !UIAssistant.main.IsPageActive(shownOn))
            return;
        if (Profile["gold"] < item.costGold)
        {
            Store.ShowStore($"buy_{item.itemId}");
            return;
        }
        AudioAssistant.main.Shot("BoosterPurchase");
        Profile["gold"] -= item.costGold;
        var analytics = MechanicsAssistant.main.analytics;
        analytics.SendResourceEvent(Analytics.FlowType.Sink, "gold", item.costGold, $"more_{item.itemId}", LevelProfileUtils.Current?.name ?? "");
        item.Give(1);
        // For an unlimited item packCount means hours: Give adds 2 hours as ticks, while the
        // statistics receive 2.
        analytics.SendResourceEvent(Analytics.FlowType.Source, item.itemId, item.packCount, resourceSourceType, resourceSourceData);
        UIAssistant.main.ShowPreviousPage();
        sale.Bought?.Invoke();
    }
}
