namespace Lirra.Game;

/// <summary>The garden between the levels.</summary>
public sealed class Grow : IMechanic
{
    /// <summary>The seed that is due with the next win, if any.</summary>
    public Reward FindGrowSeeds() => new();
}
