namespace Lirra.Game;

/// <summary>Boosters whose free time runs out.</summary>
public sealed class BoostersTimeout : IMechanic;
