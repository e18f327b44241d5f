namespace Lirra.Game;

/// <summary>
/// Offers that come and go. Each is an activity: this lets the player see it in a window at its start and end, and beside the map
/// while it runs.
/// </summary>
public sealed partial class Offers : IMechanic, IService
{
    public List<OfferParameters> offers = [];

    /// <summary>Levels between two reminders; the last number repeats. Without any there are none.</summary>
    public List<int> showOfferPhase = [];

    /// <summary>With the activity's id.</summary>
    public event Action<string, ActivityState> OnOfferStateChangedEvent = static (_, _) => { };

    readonly List<OfferEntity> _currentOffers = [];
    int _lastOfferViewLevel;

    static int CurrentLevel => (int)(ProfileAssistant.main?.local_profile.CurrentLevel ?? 0);

    public override void Start()
    {
        _lastOfferViewLevel = CurrentLevel;                     // the player comes with the start, too
        // The scheduler tells an offer's state when it is entered, so the list must hold it already.
        foreach (var parameters in offers)
            if (parameters.isActive)
            {
                var offer = new OfferEntity(parameters, this);
                _currentOffers.Add(offer);
                offer.Enter();
            }
        EventsAssistant.main?.Event.LevelUnlocked.Add(OnLevelUnlocked);
    }

    public override void OnApplicationFocus(bool focus)
    {
        if (focus)
            _lastOfferViewLevel = CurrentLevel;
    }

    public IEnumerator ServiceRoutine()
    {
        foreach (var offer in _currentOffers)
            yield return offer.ShowWaitingView();
    }

    void OnLevelUnlocked()
    {
        if (!IsReminderDue(CurrentLevel - _lastOfferViewLevel))
            return;
        var next = _currentOffers.Where(static offer => offer is { Parameters.State: ActivityState.Active, IsForSale: true } && !offer.IsViewEnqueued())
            .MinBy(static offer => offer.Parameters.Duration);
        next?.EnqueueOfferView(isMissclickClose: true);
    }

    /// <param name="levels">won since the player came back to the game</param>
    internal bool IsReminderDue(int levels)
    {
        if (showOfferPhase.Count == 0)
            return false;
        var sum = 0;
        for (var i = 0; sum < levels; i++)
        {
            var phase = showOfferPhase[Math.Min(i, showOfferPhase.Count - 1)];
            if (phase <= 0)
                return false;
            sum += phase;
        }
        return sum == levels;
    }

    public OfferEntity? FindEntity(string guid) => Find(guid);

    OfferEntity? Find(string guid) => _currentOffers.Find(offer => offer.offerParameters.Guid == guid);

    public OfferParameters? FindOfferParameters(string guid) => offers.Find(offer => offer.Guid == guid);

    /// <summary>Seconds left of its present state.</summary>
    public float FindOfferDuration(string guid) => Find(guid)?.Parameters.Duration ?? 0;

    public ActivityState FindOfferState(string guid) => Find(guid)?.Parameters.State ?? ActivityState.Idle;

    public string[] FindActiveOffers()
        => [.. _currentOffers.Where(static offer => offer.Parameters.State == ActivityState.Active).Select(static offer => offer.offerParameters.Guid)];

    /// <summary>Whether it takes part at all, in whatever state.</summary>
    public bool IsOfferActive(string guid) => Find(guid) != null;

    /// <summary>The player wants to buy it.</summary>
    public void ProcessOffer(string guid) => Find(guid)?.ProcessOffer();

    public void ShowOfferPage(string guid) => Find(guid)?.ShowOfferView(isMissclickClose: true);
}
