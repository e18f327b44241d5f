namespace Lirra.Game;

/// <summary>A reward for each day's first visit.</summary>
public sealed class DailyReward : IMechanic;
