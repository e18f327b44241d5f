namespace Lirra.Game;

/// <summary>A gift in the store each day.</summary>
public sealed class FreeDailyLot : IMechanic;
