namespace Lirra.Game;

/// <summary>Brings the heroine to a location when she belongs there.</summary>
public sealed class PlayerHolder : Component
{
    public string prefabName = "Player";
    public NavSplinePath? path;
    public IWorldController? worldController;

    protected override void OnCreate()
    {
        if (Object.GetBelow<PlayerController>(inactive: true) == null && Location.main?.HasPlayer() == true)
            SpawnPlayer();
    }

    public void SpawnPlayer()
    {
        if (Content.GetItem<PlayerController>(prefabName) is not { } player)
            return;
        player.Object.Name = "Player";
        player.Object.SetParent(Object, keepWorld: false);
        player.characterNavigation.path = path;
        player.worldController = worldController;
    }
}
