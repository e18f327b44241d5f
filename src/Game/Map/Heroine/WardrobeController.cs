namespace Lirra.Game;

using WardrobeType = WardrobeItem.WardrobeType;

/// <summary>
/// Dresses the figure on or below its object in what the heroine wears. A new hat is put on at once, whoever looks; one without a figure
/// stands among the managers and notes it where nobody else would.
/// </summary>
public sealed class WardrobeController : Component
{
    readonly Dictionary<WardrobeType, string> wear = [];

    static List<UserProfile.WearData> Worn => ProfileAssistant.main.local_profile.Player.wear;

    protected override void OnCreate() => EventsAssistant.main.OrNone()?.Event.InventoryChanged.Add(OnInventoryChanged);
    protected override void OnDestroy() => EventsAssistant.main.OrNone()?.Event.InventoryChanged.Remove(OnInventoryChanged);
    protected override void OnEnable() => Restore();

    /// <summary>Everything as the profile has it.</summary>
    public void Restore()
    {
        wear.Clear();
        if (ProfileAssistant.main.Exists())
            foreach (var item in Worn)
                WearItem(item.itemId, updateProfile: false);
        Show();
    }

    /// <param name="updateProfile">for good, not only for a scene</param>
    public void WearItem(string itemId, bool updateProfile)
    {
        if (InventoryObject.Find(itemId) is not WardrobeItem item)
            return;
        UnwearItem(item.wardrobeType, updateProfile);
        wear[item.wardrobeType] = itemId;
        if (updateProfile && !Worn.Exists(worn => worn.itemId == itemId))
            Worn.Add(new() { itemId = itemId });
        Show();
    }

    public void UnwearItem(WardrobeType type, bool updateProfile)
    {
        if (!wear.Remove(type, out var itemId))
            return;
        if (updateProfile && Worn.FindIndex(worn => worn.itemId == itemId) is var index and >= 0)
            Worn.RemoveAt(index);
        Show();
    }

    void Show()
    {
        if (GetBelow<ISkeletonView>(inactive: true) is { } figure)
            figure.Skin = wear.GetValueOrDefault(WardrobeType.Hat, "");
    }

    void OnInventoryChanged(string itemId, long count)
    {
        if (count > 0)
            WearItem(itemId, updateProfile: true);
    }
}
