namespace Lirra.Game;

/// <summary>Asks for a rating, at a good moment.</summary>
public sealed class RateTheGame : IMechanic;
