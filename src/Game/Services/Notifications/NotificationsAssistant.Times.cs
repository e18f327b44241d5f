/*
 * Turns each kind of reminder into the time left from now, for ChargeNotification in the other
 * part of the class. GetTime picks the source by the element's type, and the helpers bring ticks,
 * seconds and minutes to one TimeSpan. For endless items the inventory count itself is taken as
 * the ticks left.
 */
namespace Lirra.Game;

// How long it is until something happens; zero when it doesn't.
public sealed partial class NotificationsAssistant
{
    /// <summary>
    /// Simple ends in the last case: its zero means "now", and the caller lets it pass while it
    /// drops other types at zero.
    /// </summary>
    static TimeSpan GetTime(NotificationElement element) => element.type switch
    {
        NotificationElement.Type.Lifes => GetLifesRefillTime(),
        NotificationElement.Type.NextDailyBonus => GetNextDailyBonusTime(),
        NotificationElement.Type.UnlimitedBooster => GetUnlimitedTime(InventoryObject.Type.SUBooster, InventoryObject.Type.MUBooster),
        NotificationElement.Type.UnlimitedLifes => GetUnlimitedTime(InventoryObject.Type.Life),
        NotificationElement.Type.Offer => TimeSpan.FromSeconds(MechanicsAssistant.main.offers.FindOfferDuration(element.parameter)),
        NotificationElement.Type.Growable => GetGrowingTime(),
        NotificationElement.Type.GameEvent => GetGameEventTime(element.parameter),
        NotificationElement.Type.SpinWheel => Until(Profile.SpinWheel.nextSpin),
        _ => TimeSpan.Zero,
    };

    /// <summary>
    /// A moment already past gives zero, not a negative time.
    /// </summary>
    static TimeSpan Until(long ticks) => new(Math.Max(0, ticks - Profile.SyncTime.Ticks));

    public static TimeSpan GetLifesRefillTime()
    {
        // An item without a definition has capacity 0, so nothing is missing.
        var missing = (InventoryObject.Find("life")?.maxCapacity ?? 0) - Profile["life"];
        // The first life comes at NextLifeTime, each further one a refilling time later. With 3
        // missing, 10 minutes to the next and 30 for each refill: 10 + 30 * 2 = 70 minutes.
        return missing > 0 ? Profile.NextLifeTime - Profile.SyncTime + TimeSpan.FromMinutes(ProjectParameters.main.refilling_time * (missing - 1)) : default;
    }

    public static TimeSpan GetNextDailyBonusTime() => MechanicsAssistant.main.dailyReward.IsMechanicAvailable() ? Until(Profile.NextDailyReward.Ticks) : default;

    /// <summary>
    /// A kind that can't be parsed, or an event that isn't active with its timer running, gives
    /// zero.
    /// </summary>
    static TimeSpan GetGameEventTime(string kind)
        => Enum.TryParse<GameEventType>(kind, out var type) && MechanicsAssistant.main.gameEvents.GetEventLogic(type) is { Parameters: { State: ActivityState.Active, IsTimerActive: true } activity }
            ? TimeSpan.FromSeconds(activity.Duration)
            : default;

    static TimeSpan GetGrowingTime()
        => MechanicsAssistant.main.grow.FindCurrentGrowable() is { GetState: GrowState.Active } growable ? TimeSpan.FromSeconds(growable.Duration) : default;

    /// <summary>Until the first of them runs out.</summary>
    static TimeSpan GetUnlimitedTime(params InventoryObject.Type[] types) => new(Profile.GetInventory().Values
        .Where(item => item.Count > 0 && InventoryObject.Find(item.Name) is { unlimited: true } definition && types.Contains(definition.type))
        .Select(item => item.Count).DefaultIfEmpty().Min());
}
