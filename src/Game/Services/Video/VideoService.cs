namespace Lirra.Game;

/// <summary>
/// Who has videos that pay. A service outside takes the place of <see cref="PracticeVideos"/> before the features start. What it has
/// to say may come on any thread.
/// </summary>
public abstract class VideoService
{
    /// <summary>A video is there, or could not be had.</summary>
    public Action<bool> Loaded = static _ => { };

    /// <summary>It covers the screen.</summary>
    public Action Opened = static () => { };

    /// <summary>The player has seen enough of it.</summary>
    public Action Earned = static () => { };

    /// <summary>The game is back.</summary>
    public Action Closed = static () => { };

    public abstract bool IsLoaded { get; }

    /// <summary>Fetches the next one.</summary>
    public abstract void Load();

    /// <summary>Shows the one that is there.</summary>
    public abstract void Show();
}
