namespace Lirra.Game;

/// <summary>A level's place on the map.</summary>
public sealed class LevelButton2D : Component
{
    public string levelID = "";

    /// <summary>Where the heroine stands at this button, counted in points of her path.</summary>
    public float waypoint;

    /// <summary>Shown for a passed level, and otherwise.</summary>
    public GameObject? check, uncheck;

    /// <summary>0 while no location holds the level.</summary>
    public int LevelNumber => 0;
}
