namespace Lirra.Game;

/// <summary>Lets clips and figures play effects: they call it by name.</summary>
public sealed class AudioEvent : Component
{
    public void SoundShot(string clip) => AudioAssistant.main.Shot(clip);
}
