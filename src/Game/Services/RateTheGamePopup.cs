namespace Lirra.Game;

/// <summary>Asks how the player likes the game.</summary>
public sealed class RateTheGamePopup : Component
{
    static bool s_saveRateResult = true;

    /// <summary>Whether "later" counts as an answer.</summary>
    public static void EnableSaveRateResult(bool enabled) => s_saveRateResult = enabled;

    internal static bool SavesRateResult => s_saveRateResult;
}
