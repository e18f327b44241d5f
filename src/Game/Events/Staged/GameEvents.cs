/*
 * Builds the staged events from their parameters and passes loading, saving, condition changes and
 * the service turn on to them. Awake registers the logic and then loads its progress; Start
 * subscribes to conditions, and each one that arrives is followed by a save. The calls go through
 * _eventsDict, so an event has to be registered there to get them.
 */
namespace Lirra.Game;

/// <summary>Events that run for some weeks and are played in stages, each with its reward.</summary>
public sealed class GameEvents : IMechanic, IService
{
    public List<GameEventParameters> events = [];

    readonly OrderedDictionary<GameEventType, GameEventBase> _eventsDict = [];

    public override void Awake() => Initialize();

    /// <summary>Later than the scheduler, which then has started already what a condition starts.</summary>
    public override void Start() => ConditionUtils.Subscribe(OnConditionEvent);

    void Initialize()
    {
        // A filled dictionary means that this was done already. Without parameters for the event
        // nothing is registered.
        if (_eventsDict.Count > 0 || GetParameters(GameEventType.RabbitDressUp) is not { } dressUp)
            return;
        RegisterEvents([new RabbitDressUpEvent(dressUp)]);
        LoadEventsProgress();
    }

    public void RegisterEvents(GameEventBase[] all)
    {
        // Replaces the earlier set; two events of the same type in one call make Add throw.
        _eventsDict.Clear();
        foreach (var one in all)
            _eventsDict.Add(one.EventType, one);
    }

    public override void Reload()
    {
        // Progress is loaded for the whole set before the first OnReload.
        LoadEventsProgress();
        foreach (var one in _eventsDict.Values)
            one.OnReload();
    }

    public GameEventParameters? GetParameters(GameEventType type) => events.Find(one => one.eventType == type);

    public GameEventBase? GetEventLogic(GameEventType type) => _eventsDict.GetValueOrDefault(type);
    public T? GetEventLogic<T>(GameEventType type) where T : GameEventBase => GetEventLogic(type) as T;

    public void LoadEventsProgress()
    {
        foreach (var one in _eventsDict.Values)
            one.Load();
    }

    public void SaveEventsProgress()
    {
        foreach (var one in _eventsDict.Values)
            one.Save();
    }

    void OnConditionEvent(ConditionType type)
    {
        foreach (var one in _eventsDict.Values)
            one.OnConditionEvent(type);
        SaveEventsProgress();
    }

    public IEnumerator ServiceRoutine()
    {
        foreach (var one in _eventsDict.Values)
            yield return one.ProcessEventViewRoutine();
    }
}
