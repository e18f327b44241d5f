namespace Lirra.Game;

/// <summary>Shows on its toggle whether the player has switched the effects or the music off.</summary>
public sealed class MuteButton : Component
{
    public enum SourceType { Sound = 0, Music = 1 }

    public ToggleButton toggleButton = null!;
    public SourceType sourceType;

    internal static bool IsMuted(SourceType type) => type == SourceType.Music ? AudioAssistant.main.IsMusicMuted() : AudioAssistant.main.IsSoundMuted();

    protected override void OnEnable() => toggleButton.SetState(IsMuted(sourceType) ? ToggleButton.State.Pressed : ToggleButton.State.Normal);
}
