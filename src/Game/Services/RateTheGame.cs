namespace Lirra.Game;

/// <summary>Asks for a rating, at a good moment.</summary>
public sealed class RateTheGame : IMechanic
{
    public bool IsBusy => false;

    /// <returns>whether it asks now</returns>
    public bool TryRateTheGame() => false;
}
