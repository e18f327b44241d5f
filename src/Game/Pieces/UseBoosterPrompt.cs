namespace Lirra.Game;

/// <summary>Reminds of boosters that lie unused.</summary>
public sealed class UseBoosterPrompt : IMechanic
{
    /// <returns>whether it is shown now</returns>
    public bool TryShowPromt() => false;

    public bool IsPromptShowing() => false;

    /// <summary>The booster that the player agreed to take along, or empty.</summary>
    public string GetPromptBoosterId() => "";
}
