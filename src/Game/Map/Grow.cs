namespace Lirra.Game;

/// <summary>The garden between the levels.</summary>
public sealed class Grow : IMechanic
{
    /// <summary>The seed that a won level brings, if the garden waits for one.</summary>
    public Reward FindGrowSeeds() => new();
}
