namespace Lirra.Game;

/// <summary>The root of a location's scene: what the player can touch there, and what happens when a level ends.</summary>
public sealed partial class Location : Component
{
    static Location? current;

    protected override void OnCreate() => current = this;

    /// <summary>The loaded location, null when there is none.</summary>
    public static Location? main => current.OrNone();

    public Camera? mainCamera;

    /// <summary>Stands behind the board in the location's levels.</summary>
    public Sprite? background;

    /// <summary>Whether taps and drags on the map are heard.</summary>
    public bool InputEnabled { get; set; } = true;

    /// <summary>Only objects of the added names hear taps, until the filter is reset.</summary>
    public void AddInputFilter(string objectName) { }
    public void ResetInputFilter() { }

    /// <summary>The level play's way back to the map.</summary>
    public void OnLevelFinished(bool isLevelWin) { }

    /// <summary>The window of the current step after a won level was closed.</summary>
    public void AdvanceRewardChain() { }

    /// <summary>The steps after a won level are running.</summary>
    public bool IsWinProgressChain() => false;

    /// <summary>Takes the player to the current level, wherever it is.</summary>
    public void PlayNext() { }

    public bool IsOwnLevel(int levelNumber) => false;
    public LevelButton2D? FindLocationButton(int levelNumber) => null;

    /// <summary>Walks the heroine to the current level once the map is free.</summary>
    public IEnumerator PlayerWalkToNextWaypoint()
    {
        yield break;
    }
}
