namespace Lirra.Game;

/// <summary>What buttons of pages may ask of the running level.</summary>
public sealed class SessionButtons : Component
{
    public void ConfirmGiveUp() => SessionAssistant.main.ConfirmGiveUp();
    public void CancelGiveUp() => SessionAssistant.main.CancelGiveUp();
    public void SkipAnimation() => SessionAssistant.main.SkipAnimation();
    public void RestartLevel() => SessionAssistant.main.RestartLevel();
}
