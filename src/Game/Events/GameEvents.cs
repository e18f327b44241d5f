namespace Lirra.Game;

/// <summary>Events that run for some days, in stages.</summary>
public sealed class GameEvents : IMechanic;
