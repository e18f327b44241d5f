/*
 * Wraps features in routines that start one and then wait until it is done. The wait takes one of
 * three forms: asking IsBusy once a frame, Windows.Closed for the pages concerned, or a flag that
 * a callback sets. Episode races bring a routine of their own, which is handed on as it is.
 */
namespace Lirra.Game;

// The steps of a pass. Each lets one feature say what it has to say, and ends when its window has closed.
public sealed partial class ServiceAssistant
{
    static MechanicsAssistant Features => MechanicsAssistant.main;

    static IEnumerator QuestsRoutine(Quests.ProcessType type)
    {
        // No result is looked at here: if IsBusy is false right after the call, the routine ends
        // without waiting a frame.
        Features.quests.ProcessQuests(type);
        while (Features.quests.IsBusy)
            yield return null;
    }

    static IEnumerator MoodRoutine()
    {
        if (Features.mood.ProcessMood())
            while (Features.mood.IsBusy)
                yield return null;
    }

    static IEnumerator DailyRewardRoutine()
    {
        if (Features.dailyReward.TryShowDailyReward())
            yield return Windows.Closed(PageType.DailyBonus, PageType.VideoWatchedThanksPopup);
    }

    static IEnumerator RateTheGameRoutine()
    {
        if (Features.rateTheGame.TryRateTheGame())
            while (Features.rateTheGame.IsBusy)
                yield return null;
    }

    static IEnumerator SupportMessageRoutine()
    {
        if (SupportMessagePopup.TryShow())
            yield return Windows.Closed(PageType.SupportMessagePopup);
    }

    static IEnumerator EnableNotificationsRoutine()
    {
        // Asked first, so that nobody waits for the closing of a window that was not opened.
        if (!NotificationsPopup.CanIBeShown())
            yield break;
        NotificationsPopup.Show();
        yield return Windows.Closed(PageType.NotificationsPopup);
    }

    static IEnumerator BoostersTimeoutRoutine()
    {
        Features.boostersTimeout.Process(BoostersTimeout.ProcessSource.ServiceAssistant);
        while (Features.boostersTimeout.IsBusy)
            yield return null;
    }

    static IEnumerator EpisodeRacesRoutine() => Features.episodeRaces.ServiceRoutine();

    /// <summary>Asks whether a profile from another device is to take the place of this one.</summary>
    static IEnumerator ReplaceExternalProfileRoutine()
    {
        var isAnswered = false;
        // The callback may come before this call returns; the flag is then set already and the
        // loop is skipped. After true it has to come at some time, as nothing else ends the wait.
        if (Features.kelvoDesk.SyncExternalAccount(() => isAnswered = true))
            while (!isAnswered)
                yield return null;
    }
}
