namespace Lirra.Game;

/// <summary>Between the game and its server.</summary>
public sealed class KelvoDeskProcessor : IMechanic
{
    /// <summary>A sign-in is under way.</summary>
    public bool IsConnecting => false;

    public string SupportId => KelvoDesk.SupportId;

    /// <summary>Offers a profile from another device, if one waits.</summary>
    /// <returns>whether the player is asked; the handler is told when that is over</returns>
    public bool SyncExternalAccount(Action? completeHandler) => false;
}
