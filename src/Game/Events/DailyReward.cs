namespace Lirra.Game;

/// <summary>A reward for each day's first visit.</summary>
public sealed class DailyReward : IMechanic
{
    /// <returns>whether its window opens</returns>
    public bool TryShowDailyReward() => false;
}
