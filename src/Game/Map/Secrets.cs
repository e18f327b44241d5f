namespace Lirra.Game;

/// <summary>Hidden places of the map with levels of their own.</summary>
public sealed class Secrets : IMechanic
{
    /// <summary>Plays in their levels.</summary>
    public SoundClip? musicTheme;
}
