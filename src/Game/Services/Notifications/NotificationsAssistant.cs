/*
 * Losing focus makes ChargeNotifications go through the elements: each that passes is queued in
 * LocalNotifications, and its time is noted in a record in the preferences. When the game starts
 * or gets focus again, the queue is cleared and SendAnalytics reports from the record, then
 * deletes it. Quitting hands what is still queued to the system. The record thus serves twice: as
 * the list to report from, and as the sign at creation that the system may hold reminders.
 */
using System.Text.Json;

namespace Lirra.Game;

/// <summary>Plans, when the player leaves, what to remind him of, and forgets it when he is back.</summary>
public sealed partial class NotificationsAssistant : AssistantSingleton<NotificationsAssistant>
{
    const string RecordKey = "notif";

    /// <summary>
    /// Time is in ticks of DeviceClock, the clock it is later compared with.
    /// </summary>
    public sealed record Planned(string id, long time);

    public sealed record Record(List<Planned> elements);

    public LocalizedString title;
    public List<NotificationElement> elements = [];

    /// <summary>Nothing comes in the quiet hours: from the first on, until the second begins.</summary>
    public bool limitation;

    /// <summary>
    /// Hours of the day, compared with DeviceClock's hour.
    /// </summary>
    public int minHour, maxHour;

    /// <summary>Who has played everything is left in peace.</summary>
    public bool turnOffWithNoContent;

    static UserProfile Profile => ProfileAssistant.main.local_profile;

    /// <summary>
    /// Has to look for the record before SendAnalytics deletes it; without a record the notifier
    /// isn't asked to forget.
    /// </summary>
    protected override void OnCreate() => LocalNotifications.ClearNotifications(wasClosed: Preferences.Has(RecordKey));

    protected override void OnStart() => SendAnalytics();

    protected override void OnFocus(bool focused)
    {
        if (!focused)
        {
            ChargeNotifications();
            return;
        }
        // The game has run on, so nothing was handed to the system and the queue alone needs
        // clearing.
        LocalNotifications.ClearNotifications();
        SendAnalytics();
    }

    protected override void OnQuit() => LocalNotifications.HandOver();

    public void ChargeNotifications()
    {
        // Leaves before a record is written, so there is nothing to report on return either.
        if (turnOffWithNoContent && LocationsAssistant.main.IsWaitForUpdates())
            return;
        var record = new Record([]);
        foreach (var element in elements)
            if (ChargeNotification(element, out var delay))
                record.elements.Add(new(element.identifier, (DeviceClock.Now + delay).Ticks));
        Preferences.SetText(RecordKey, JsonSerializer.Serialize(record));
        Preferences.Save();
    }

    /// <returns>whether there is something to remind of</returns>
    public bool ChargeNotification(NotificationElement element, out TimeSpan delay)
    {
        delay = default;
        if (element.condition != 0 && UIWords.main.Get(element.condition) != element.value)
            return false;
        var due = GetTime(element);
        if (due == TimeSpan.Zero && element.type != NotificationElement.Type.Simple)
            return false;
        // A negative hoursDelay reminds ahead of time: 5 hours left and -2 give 3. If 1 hour is
        // left, that moment has passed and nothing is planned.
        delay = due + TimeSpan.FromHours(element.hoursDelay);
        if (delay <= TimeSpan.Zero)
            return false;
        // Whole hours are added and the minutes stay: with quiet hours from 22 to 8, 22:40 moves
        // by 10 hours to 8:40.
        if (limitation)
            delay += TimeSpan.FromHours(HoursUntilAllowed((DeviceClock.Now + delay).Hour));
        LocalNotifications.SendRepeatingNotification(element.identifier, delay, TimeSpan.FromHours(element.repeatDelay),
            title.GetLocalizedString(), element.message.GetLocalizedString());
        return true;
    }

    /// <summary>The quiet hours may run past midnight.</summary>
    int HoursUntilAllowed(int hour)
    {
        if (minHour < maxHour)
            return hour >= minHour && hour < maxHour ? maxHour - hour : 0;
        // Hours from maxHour on count as the day before, which makes the night one unbroken range.
        // For 22 to 8 it runs from -2 to 7: 23 becomes -1 and waits 9 hours, 3 waits 5, and 12
        // becomes -12, outside it.
        var evening = hour < maxHour ? hour : hour - 24;
        return evening >= minHour - 24 && evening < maxHour ? maxHour - evening : 0;
    }

    /// <summary>Tells which reminders have come meanwhile, and which one brought the player back.</summary>
    void SendAnalytics()
    {
        var analytics = MechanicsAssistant.main.analytics;
        foreach (var planned in LoadNotifications())
            if (planned.time < DeviceClock.Now.Ticks)
                analytics.SendDesignEvent("notify_receive", planned.id);
        // Deleted once reported, or the next return would count the same reminders again.
        if (Preferences.Has(RecordKey))
        {
            Preferences.Delete(RecordKey);
            Preferences.Save();
        }
        if (LocalNotifications.GetLaunchActionId() is not { Length: > 0 } touched)
            return;
        Log.Info("On Notification Touched");
        analytics.SendDesignEvent("notify_open", touched);
    }

    static List<Planned> LoadNotifications()
    {
        try
        {
            // Without a record "{}" is read, whose elements are null, so the list comes out empty.
            return JsonSerializer.Deserialize<Record>(Preferences.GetText(RecordKey, "{}"))?.elements ?? [];
        }
        catch (JsonException)
        {
            // An unreadable record counts as empty; SendAnalytics still deletes it.
            return [];
        }
    }
}
