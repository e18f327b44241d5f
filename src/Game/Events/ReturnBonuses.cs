namespace Lirra.Game;

/// <summary>Gifts for players who come back after a while.</summary>
public sealed class ReturnBonuses : IMechanic;
