namespace Lirra.Game;

/// <summary>Packs that are sold for gold.</summary>
static class GoldPacks
{
    /// <summary>What so many packs add to the profile: units, or hours for an item whose count is a time.</summary>
    public static long AmountOf(this InventoryObject item, int packs)
        => (long)packs * item.packCount * (item.unlimited ? TimeSpan.TicksPerHour : 1);

    /// <summary>False when the player has as many as fit: nobody pays for nothing.</summary>
    public static bool HasRoomFor(this InventoryObject item, int packs)
        => packs > 0 && (item.maxCapacity == 0 || ProfileAssistant.main.local_profile[item.itemId] < item.maxCapacity);
}
