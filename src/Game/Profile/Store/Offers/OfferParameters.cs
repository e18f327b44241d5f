namespace Lirra.Game;

/// <summary>An offer for some days: what it sells, when, and how it looks.</summary>
public sealed class OfferParameters
{
    public enum Type
    {
        None = 0,
        FirstDayOffer = 1,
        LifesHatOffer = 2,
        GoldAndHatOffer = 3,
        CheshireOffer = 4,
    }

    public string _guid = "";
    public bool isActive = true;
    public Type type;

    /// <summary>When it runs, and for how long.</summary>
    public ActivityParameters activityParameters = new();

    public FirstDayOffer? firstDayOffer;
    public LifesHatOffer? lifesHatOffer;
    public GoldAndHatOffer? goldAndHatOffer;
    public CheshireOffer? cheshireOffer;

    /// <summary>The product in the store's catalogue.</summary>
    public string priceInappId = "";

    /// <summary>What the player saves; below 100.</summary>
    public int salePercent;

    public PageType pageType;

    /// <summary>Stands beside the map while the offer runs.</summary>
    public SidebarElement? sidebarPrefab;

    /// <summary>Names the offer; made up for this run when it has none.</summary>
    public string Guid => _guid != "" ? _guid : _guid = System.Guid.NewGuid().ToString();
}

public sealed class FirstDayOffer;

public abstract class HatOffer
{
    public LocalizedString title;

    /// <summary>Pictures the reward; its first text shows how much.</summary>
    public GameObject? rewardPrefab;
}

public sealed class LifesHatOffer : HatOffer;

public sealed class GoldAndHatOffer : HatOffer;

public sealed class CheshireOffer
{
    public InventoryItemView? rewardPrefab;
}
