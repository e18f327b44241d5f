/*
 * Passes the player's answer about rating on to the rating feature: RateIt and Later both end in
 * Answer, which records the state and then brings back the map.
 */
namespace Lirra.Game;

/// <summary>Asks for stars in the shop.</summary>
public sealed class RateTheGamePopup : Component
{
    /// <summary>
    /// Only Later heeds this; RateIt saves in any case.
    /// </summary>
    static bool s_enableSaveRateResult = true;

    static RateTheGame Feature => MechanicsAssistant.main.rateTheGame;

    /// <summary>Whether "later" counts as an answer.</summary>
    public static void EnableSaveRateResult(bool enabled) => s_enableSaveRateResult = enabled;

    public void RateIt()
    {
        // Without a network no state is set, so the question stays unanswered.
        if (Device.Network == Network.None)
            WarningPopup.Show(WarningPopup.Message.NoInternetConnection, null);
        else
            Answer(RateTheGame.RateState.Rate, save: true);
    }

    public void Later() => Answer(RateTheGame.RateState.Later, s_enableSaveRateResult);

    static void Answer(RateTheGame.RateState state, bool save)
    {
        Feature.SetRateState(state, save);
        UIAssistant.main.CleanHistory();
        UIAssistant.main.ShowPage(PageType.LevelList);
    }
}
