namespace Lirra.Game;

/// <summary>Asks once, where the system keeps the game's reminders back, for leave to send them.</summary>
public sealed class NotificationsPopup : Component
{
    /// <summary>0: not answered; -1: later; 1: went to allow them.</summary>
    const string Key = "NotificationsWindow";

    /// <summary>Who asks, and what comes when the figure is there.</summary>
    public SkeletonGraphic spineSkeletonGraphicHolder = null!;

    public SkeletonGraphic? bell;
    public GameObject childrenCarrier = null!;

    /// <summary>The figure's own name for its part of "animation".</summary>
    public string ringName = "";

    public static bool CanIBeShown() => ProfileAssistant.main.local_profile.CurrentLevel == ProjectParameters.main.notificationWindowActivationLevel
        && Preferences.GetInt(Key) == 0 && !LocalNotifications.AreNotificationsEnabled();

    public static void Show() => UIAssistant.main.ShowPage(PageType.NotificationsPopup);

    /// <summary>Ends when the question has been answered.</summary>
    public static IEnumerator ServiceRoutine()
    {
        if (!CanIBeShown())
            yield break;
        Show();
        yield return Windows.Closed(PageType.NotificationsPopup);
    }

    protected override void OnEnable()
    {
        childrenCarrier.IsActive = false;
        if (bell.Exists())
        {
            SpineUtils.Play(bell, "animation", isLoop: false);
            SpineUtils.Next(bell, "idle", isLoop: true);
        }
        SpineUtils.Play(spineSkeletonGraphicHolder, ringName, isLoop: false, news =>
        {
            if (news.type == SpineEventType.Complete)
                childrenCarrier.IsActive = true;
        });
        SpineUtils.Next(spineSkeletonGraphicHolder, "idle", isLoop: true);
    }

    public void Later() => Answer(-1);

    public void Notify()
    {
        Answer(1);
        LocalNotifications.NavigateToAppSettings();
    }

    static void Answer(int answer)
    {
        Preferences.SetInt(Key, answer);
        Preferences.Save();
        UIAssistant.main.ShowPreviousPage();
    }
}
