namespace Lirra.Game;

/// <summary>The garden between the levels.</summary>
public sealed class Grow : IMechanic;
