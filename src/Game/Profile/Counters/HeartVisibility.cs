namespace Lirra.Game;

/// <summary>The level screen's heart: hidden while the player's lives don't count.</summary>
public sealed class HeartVisibility : Component, IRefresh
{
    public void Refresh() => Object.IsActive = !SessionAssistant.main.unlimitedLifes;
}
