namespace Lirra.Game;

/// <summary>Goes into the player's basket at once.</summary>
public sealed class SUBoosterInventory : InventoryObject
{
    protected override void OnStart()
    {
        ProfileAssistant.main.local_profile[itemId] += packCount;
        Object.Destroy();
    }
}
