namespace Lirra.Game;

/// <summary>A bonus for watching.</summary>
public sealed class TvBonus : IMechanic;
