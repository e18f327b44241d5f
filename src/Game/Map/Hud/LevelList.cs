/*
 * Activates and deactivates the map's camera and location along with the page, through statically
 * cached references.
 */
namespace Lirra.Game;

/// <summary>The map's page: where it is shown, the location lives and its camera sees it.</summary>
public sealed class LevelList : Component
{
    static Camera? _mapCamera;
    static Location? _location;

    public static Camera? MapCamera => _mapCamera.Exists() ? _mapCamera : _mapCamera = SceneUtils.FindObject("MapCamera", true)?.Get<Camera>();

    /// <summary>
    /// A cached location that is gone is searched for again, inactive objects included, because
    /// Switch(false) leaves it inactive.
    /// </summary>
    public static Location? CurrentLocation => _location.Exists() ? _location
        : _location = Scenes.Loaded.SelectMany(scene => scene.Roots).Select(root => root.GetBelow<Location>(inactive: true)).FirstOrDefault(found => found != null);

    protected override void OnEnable() => Switch(true);
    protected override void OnDisable() => Switch(false);

    static void Switch(bool shown)
    {
        // Where no camera or location is found, its assignment is skipped.
        MapCamera?.Object.IsActive = shown;
        CurrentLocation?.Object.IsActive = shown;
    }
}
