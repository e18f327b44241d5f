namespace Lirra.Game;

/// <summary>Between the game and its server.</summary>
public sealed class KelvoDeskProcessor : IMechanic
{
    /// <summary>A sign-in is under way.</summary>
    public bool IsConnecting => false;

    public string SupportId => KelvoDesk.SupportId;
}
