namespace Lirra.Game;

/// <summary>When a booster's free time runs out, offers more of it at the next quiet moment: before a level, on the map, or after a new try has begun.</summary>
public sealed class BoostersTimeout : IMechanic, IService
{
    public enum ProcessSource { Self = 0, ServiceAssistant = 1, LevelRestart = 2 }

    public sealed class TimeoutParameters
    {
        /// <summary>The item that counts the time.</summary>
        public string id = "";

        /// <summary>The highest is offered first.</summary>
        public int priority;

        /// <summary>Minutes sold.</summary>
        public float minDuration;

        /// <summary>Gold.</summary>
        public int cost;
    }

    public List<TimeoutParameters> timeoutParameters = [];

    readonly List<TimeoutParameters> _timeoutsQueue = [];
    Routine? _queueChangedRoutine;
    bool isRestarting;

    public bool IsBusy { get; private set; }

    public override void Awake()
    {
        foreach (var offer in timeoutParameters)
            EventsAssistant.main.AddInventoryListener(offer.id, OnBoosterCountChanged);
    }

    /// <summary>What another profile doesn't have has not run out just now.</summary>
    public override void Reload() => _timeoutsQueue.Clear();

    void OnBoosterCountChanged(string boosterId, long count)
    {
        if (timeoutParameters.Find(offer => offer.id == boosterId) is not { } changed)
            return;
        _timeoutsQueue.Remove(changed);
        if (count <= 0)
            _timeoutsQueue.Add(changed);
        if (_timeoutsQueue.Count == 0)
            return;
        _timeoutsQueue.Sort(static (a, b) => b.priority.CompareTo(a.priority));
        StopCoroutine(_queueChangedRoutine);
        _queueChangedRoutine = StartCoroutine(QueueChanged());
    }

    IEnumerator QueueChanged()
    {
        while (!UIAssistant.main.Exists() || !ServiceAssistant.main.Exists())
            yield return null;
        if (UIAssistant.main.IsPageActive(PageType.LevelStartPopup))
            Process(ProcessSource.Self);
        else
            ServiceAssistant.main.ScheduleService();
    }

    public void Process(ProcessSource source)
    {
        if (source == ProcessSource.LevelRestart)
            isRestarting = true;
        else if (_timeoutsQueue.Count > 0 && !IsBusy)
        {
            IsBusy = true;
            StartCoroutine(Offer());
        }
    }

    public IEnumerator ServiceRoutine()
    {
        Process(ProcessSource.ServiceAssistant);
        while (IsBusy)
            yield return null;
    }

    /// <summary>The board has opened: the moment for a level that was begun anew.</summary>
    public IEnumerator OnBoardOpened()
    {
        if (isRestarting)
            Process(ProcessSource.Self);
        isRestarting = false;
        while (IsBusy)
            yield return null;
    }

    IEnumerator Offer()
    {
        yield return null;
        // The booster may have got new time meanwhile, or the last level was won.
        if (_timeoutsQueue.Count > 0 && !LocationsAssistant.main.IsWaitForUpdates())
            yield return BoosterTimeoutPopup.Show(_timeoutsQueue[0]);
        yield return Windows.Closed(PageType.Store, PageType.RewardPopup);
        _timeoutsQueue.Clear();
        IsBusy = false;
    }
}
