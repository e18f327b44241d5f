namespace Lirra.Game;

/// <summary>Offers that come and go.</summary>
public sealed class Offers : IMechanic;
