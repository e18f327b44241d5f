namespace Lirra.Game;

/// <summary>Reminds of boosters that lie unused.</summary>
public sealed class UseBoosterPrompt : IMechanic;
