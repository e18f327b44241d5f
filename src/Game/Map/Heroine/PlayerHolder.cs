namespace Lirra.Game;

/// <summary>Brings the heroine to a location when she belongs there.</summary>
public sealed class PlayerHolder : Component
{
    public string prefabName = "Player";
    public NavLinePath? navLinePath;

    /// <summary>That shows the map.</summary>
    public Camera? mainCamera;

    /// <summary>An object whose state machines take the place of hers.</summary>
    public GameObject? customController;

    public CharacterNavigation.TurnType turnType = CharacterNavigation.TurnType.Camera;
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
        var navigation = player.characterNavigation;
        navigation.turnType = turnType;
        navigation.navLineAgent.navLinePath = navLinePath;
        navigation.mainCamera = mainCamera;
        if (customController.Exists())
            navigation.TakeStates(customController);
        player.worldController = worldController;
    }
}
