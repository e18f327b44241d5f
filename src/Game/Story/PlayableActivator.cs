namespace Lirra.Game;

/// <summary>Starts the story's scenes: when a location is entered and after certain levels.</summary>
public static class PlayableActivator
{
    public enum EventType { None = 0, SceneEnter = 1, PassLevel = 2 }

    /// <summary>A scene plays.</summary>
    public static bool IsAnyActive => false;

    /// <summary>A scene waits for the event.</summary>
    public static bool CanStartActivator(EventType eventType) => false;

    public static void RequestActivator(EventType eventType) { }

    /// <returns>whether a scene started; else the callback has been called</returns>
    public static bool PlayActivator(EventType eventType, Action? onPlayableFinished)
    {
        onPlayableFinished?.Invoke();
        return false;
    }

    /// <summary>Goes on with a scene that the last visit broke off.</summary>
    public static void TryRestorePlayable() { }

    /// <summary>Also true for a scene that nobody knows.</summary>
    public static bool IsPlayableWatched(string id) => true;
}
