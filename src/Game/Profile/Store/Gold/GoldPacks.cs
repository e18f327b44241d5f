namespace Lirra.Game;

/// <summary>Packs that are sold for gold.</summary>
static class GoldPacks
{
    /// <summary>Adds so many packs to the profile: units, or hours for an item whose count is a time.</summary>
    public static void Give(this InventoryObject item, int packs)
    {
        var profile = ProfileAssistant.main.local_profile;
        profile[item.itemId] += (long)packs * item.packCount * (item.unlimited ? TimeSpan.TicksPerHour : 1);
        if (item.itemId == "unlimited_lifes")
            profile["life"] = InventoryObject.Find("life")?.maxCapacity ?? 0;
        if (item.type == InventoryObject.Type.Life)
            UIWords.main.FireEvent(UIWords.Keys.LifesCount);
    }

    /// <summary>False when the player has as many as fit: nobody pays for nothing.</summary>
    public static bool HasRoomFor(this InventoryObject item, int packs)
        => packs > 0 && (item.maxCapacity == 0 || ProfileAssistant.main.local_profile[item.itemId] < item.maxCapacity);
}
