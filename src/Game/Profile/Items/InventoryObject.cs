namespace Lirra.Game;

/// <summary>What an item id means: its kind, cap, price and icons. Stands on a template; the profile holds only counts.</summary>
public class InventoryObject : Component
{
    public enum Type
    {
        Other = 0,
        Currency = 1,
        SUBooster = 2,
        MUBooster = 3,
        Life = 4,
        GrowableSource = 5,
        Moves = 6,
        Warbrobe = 7,
    }

    public Type type;
    public string itemId = "";

    /// <summary>Current level from which the player is offered the item.</summary>
    public int minLevelNumber;

    /// <summary>The count is a remaining time: ticks in the profile, minutes in rewards, hours in packs sold for gold.</summary>
    public bool unlimited;

    /// <summary>0 = no cap.</summary>
    public int maxCapacity;

    public int costGold;
    public int packCount = 1;
    public Sprite? icon;

    /// <summary>Stands beside the map while the player has some, from this current level on.</summary>
    public SidebarElement? sidebarPrefab;
    public int sidebarLevelNumber;

    /// <summary>For reward windows, when it is another.</summary>
    public Sprite? rewardIcon;

    static Dictionary<string, InventoryObject>? _invItems;

    public string localization_name => $"item_{itemId}_name";
    public string localization_description => $"item_{itemId}_description";

    public Sprite? GetRewardIcon() => rewardIcon ?? icon;

    public static InventoryObject? Find(string itemId)
    {
        if (_invItems == null && Content.main != null)
            Initialize();
        return _invItems?.GetValueOrDefault(itemId);
    }

    public static void Initialize()
    {
        var items = new Dictionary<string, InventoryObject>();
        foreach (var item in Content.GetPrefabList<InventoryObject>(static item => item.itemId != ""))
            if (!items.TryAdd(item.itemId, item))
                Log.Error($"Items '{items[item.itemId].Object.Name}' and '{item.Object.Name}' share the id '{item.itemId}'");
        _invItems = items;
    }
}
