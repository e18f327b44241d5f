using System.Globalization;

namespace Lirra.Game;

/// <summary>A button that sells packs of an item for gold. It is off while the player has as many as fit.</summary>
public sealed class ItemBuy : Component
{
    public string itemID = "";

    /// <summary>Packs.</summary>
    public int count = 1;

    public Label? price;

    /// <summary>A press opens the item's own window, which tells what it is and sells one pack.</summary>
    public bool asksFirst;

    /// <summary>Covers the button while the item can't be used yet.</summary>
    public LotLock? until;

    /// <summary>For the statistics: of the way to the shop when gold is short, and of the gold that is spent.</summary>
    public string businessSourceType = "", resourceSourceType = "", resourceSourceData = "";

    Button? button;

    static UserProfile Profile => ProfileAssistant.main.local_profile;
    InventoryObject? Item => InventoryObject.Find(itemID);
    int Total => count * (Item?.costGold ?? 0);

    protected override void OnCreate()
    {
        button = Get<Button>();
        button?.onClick.Add(asksFirst ? Ask : OnBuyItem);
    }

    protected override void OnEnable()
    {
        price?.Text = Total.ToString(CultureInfo.InvariantCulture);
        until?.Refresh([itemID]);
        EventsAssistant.main.AddInventoryListener(itemID, OnCountChanged);
        OnCountChanged(itemID, 0);
    }

    protected override void OnDisable() => EventsAssistant.main?.RemoveInventoryListener(itemID, OnCountChanged);

    void OnCountChanged(string item, long owned) => button?.Interactable = Item?.HasRoomFor(count) == true;

    void Ask()
    {
        if (Item is not { } item || Profile["gold"] < Total)
        {
            OnBuyItem();
            return;
        }
        (ItemBuyPopup.resourceSourceType, ItemBuyPopup.resourceSourceData) = (resourceSourceType, resourceSourceData);
        ItemBuyPopup.Show(item, null);
    }

    public void OnBuyItem()
    {
        if (Item is not { } item || !item.HasRoomFor(count))
            return;
        if (Profile["gold"] < Total)
        {
            Store.ShowStore(businessSourceType, Total - Profile["gold"]);
            return;
        }
        AudioAssistant.main.Shot("BoosterPurchase");
        Profile["gold"] -= Total;
        MechanicsAssistant.main.analytics.SendResourceEvent(Analytics.FlowType.Sink, "gold", Total, resourceSourceType, resourceSourceData);
        item.Give(count);
    }
}
