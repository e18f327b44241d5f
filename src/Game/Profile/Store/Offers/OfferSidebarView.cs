/*
 * Shows an offer's remaining time beside the map and opens its page when pressed. Refresh ties the
 * sign to an offer by its Guid; after that, the scheduler's timer events keep the text current
 * while the sign is enabled.
 */
namespace Lirra.Game;

/// <summary>An offer's sign beside the map: how long it still runs, and the way to its window.</summary>
public sealed class OfferSidebarView : Component
{
    public Image? iconImage;
    public Label textTimer = null!;

    OfferParameters? _offerParameters;

    public string Guid => _offerParameters?.Guid ?? "";

    static Offers Offers => MechanicsAssistant.main.offers;

    public void Refresh(string offerGuid)
    {
        _offerParameters = Offers.FindOfferParameters(offerGuid);
        Show(Offers.FindOfferDuration(offerGuid));
    }

    /// <summary>
    /// Negative time is shown as zero.
    /// </summary>
    void Show(float seconds) => textTimer.Text = TimeFormatter.FormatTimerSmart(TimeSpan.FromSeconds(Math.Max(0, seconds)));

    protected override void OnEnable() => MechanicsAssistant.main.activity.OnTimerUpdatedEvent += OnTimerUpdated;

    /// <summary>
    /// The assistant may already be gone when the game closes, hence the null check.
    /// </summary>
    protected override void OnDisable() => MechanicsAssistant.main?.activity.OnTimerUpdatedEvent -= OnTimerUpdated;

    void OnTimerUpdated(IActivity activity)
    {
        // The event comes for other activities too; before Refresh there is no id to match.
        if (activity.Parameters.id == _offerParameters?.activityParameters.id)
            Show(activity.Parameters.Duration);
    }

    public void OnButtonOffer() => Offers.ShowOfferPage(Guid);
}
