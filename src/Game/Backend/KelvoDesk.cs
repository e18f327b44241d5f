namespace Lirra.Game;

/// <summary>The client of the game's server. Without an address there is no server, and nobody is ever signed in.</summary>
public static class KelvoDesk
{
    public static bool IsLoggedIn => false;

    /// <summary>By which the player's questions are answered; empty without an account.</summary>
    public static string SupportId => "";

    public static AssetBundlesComponent Assets { get; } = new();
}
