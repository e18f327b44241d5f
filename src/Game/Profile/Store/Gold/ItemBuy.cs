using System.Globalization;

namespace Lirra.Game;

/// <summary>A button that sells packs of an item for gold. It is off while the player has as many as fit.</summary>
public sealed class ItemBuy : Component
{
    public string itemID = "";

    /// <summary>Packs.</summary>
    public int count = 1;

    public Label? price;

    /// <summary>For the statistics: of the way to the shop when gold is short, and of the gold that is spent.</summary>
    public string businessSourceType = "", resourceSourceType = "", resourceSourceData = "";

    Button? button;

    static UserProfile Profile => ProfileAssistant.main.local_profile;
    InventoryObject? Item => InventoryObject.Find(itemID);
    int Total => count * (Item?.costGold ?? 0);

    protected override void OnCreate()
    {
        button = Get<Button>();
        button?.onClick.Add(OnBuyItem);
    }

    protected override void OnEnable()
    {
        price?.Text = Total.ToString(CultureInfo.InvariantCulture);
        EventsAssistant.main.AddInventoryListener(itemID, OnCountChanged);
        OnCountChanged(itemID, 0);
    }

    protected override void OnDisable() => EventsAssistant.main?.RemoveInventoryListener(itemID, OnCountChanged);

    void OnCountChanged(string item, long owned) => button?.Interactable = Item?.HasRoomFor(count) == true;

    public void OnBuyItem()
    {
        if (Item is not { } item || !item.HasRoomFor(count))
            return;
        if (Profile["gold"] < Total)
        {
            Store.ShowStore(businessSourceType);
            return;
        }
        AudioAssistant.main.Shot("BoosterPurchase");
        Profile["gold"] -= Total;
        MechanicsAssistant.main.analytics.SendResourceEvent(Analytics.FlowType.Sink, "gold", Total, resourceSourceType, resourceSourceData);
        Profile[itemID] += item.AmountOf(count);
        if (itemID == "unlimited_lifes")
            Profile["life"] = InventoryObject.Find("life")?.maxCapacity ?? 0;
        if (itemID is "life" or "unlimited_lifes")
            UIWords.main.FireEvent(UIWords.Keys.LifesCount);
    }
}
