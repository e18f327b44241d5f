namespace Lirra.Game;

/// <summary>
/// Runs the features that come and go by the clock: starts each when its condition is met, and leads it from its announcement to its
/// end. State and end are kept in the profile, so time also counts while the game is closed.
/// </summary>
public sealed class Activity : IMechanic
{
    /// <summary>Minutes. A phase that the server wants to be longer, or to end before it begins, is a mistake there.</summary>
    const int LongestPhase = 366 * 24 * 60;

    static readonly Wait second = Wait.Seconds(1);

    readonly OrderedDictionary<string, IActivity> _activities = [];

    /// <summary>Up to when their time has passed.</summary>
    DateTime last;

    public event Action<IActivity> OnStateChangedEvent = static _ => { };

    /// <summary>After each second that an activity has run.</summary>
    public event Action<IActivity> OnTimerUpdatedEvent = static _ => { };

    public override void Awake() => ConditionUtils.Subscribe(OnConditionUpdated);

    /// <summary>Takes over the state in which the profile has it. What has ended meanwhile goes on by one state, with its full length.</summary>
    public void RegisterActivity(IActivity activity)
    {
        var parameters = activity.Parameters;
        _activities.Add(parameters.id, activity);
        if (_activities.Count == 1)
            StartCoroutine(ActivityRoutine());
        Read(activity);
        if (parameters is { Duration: 0, State: ActivityState.Announce or ActivityState.Active or ActivityState.Finishing })
            SetState(activity, parameters.State + 1);
        else
            OnStateChanged(activity);
    }

    public void SetState(IActivity activity, ActivityState state)
    {
        var parameters = activity.Parameters;
        parameters.State = state;
        parameters.Duration = state switch
        {
            ActivityState.Announce => parameters.announce,
            ActivityState.Active => parameters.active,
            ActivityState.Finishing => parameters.finishing,
            _ => 0,
        };
        if (state == ActivityState.Announce)
            parameters.IsTimerActive = parameters.autoStartTimer;
        ActivityData(activity).state = state;
        KeepEnd(activity);
        OnStateChanged(activity);
    }

    internal IReadOnlyList<IActivity> All => [.. _activities.Values];

    public IActivity? FindActivity(string id) => _activities.GetValueOrDefault(id);

    /// <summary>Lets the time of an active activity run that waited for the player.</summary>
    public void ActivateTimer(string id)
    {
        if (FindActivity(id) is not { Parameters: { IsTimerActive: false } parameters } activity)
            return;
        parameters.IsTimerActive = true;
        KeepEnd(activity);
    }

    /// <summary>The profile's record of an activity.</summary>
    public UserProfile.ActivityData ActivityData(IActivity activity) => ProfileAssistant.main.local_profile.GetActivity(activity.Parameters.id);

    /// <summary>What waits for the player has no end yet, and keeps its whole time: whoever was away for weeks still finds it.</summary>
    internal void KeepEnd(IActivity activity)
    {
        var parameters = activity.Parameters;
        var end = ProfileAssistant.SyncTime + TimeSpan.FromSeconds(parameters.Duration);
        ActivityData(activity).duration = parameters.IsTimerActive || !CanWait(parameters) ? end.Ticks : 0;
    }

    /// <summary>Its state and what is left of it, as the profile has them.</summary>
    void Read(IActivity activity)
    {
        var (parameters, data) = (activity.Parameters, ActivityData(activity));
        parameters.State = data.state;
        parameters.IsTimerActive = data.duration > 0 || !CanWait(parameters);
        parameters.Duration = parameters.IsTimerActive ? MathF.Max(0, SecondsUntil(data.duration)) : parameters.active;
        if (parameters is { State: ActivityState.Finishing, serverControl: false } && parameters.Duration > parameters.finishing)
        {
            parameters.Duration = parameters.finishing;         // the clock was set back: nobody says goodbye for a year
            KeepEnd(activity);
        }
    }

    /// <summary>Not what the server plans: its lengths are known only while it says them.</summary>
    static bool CanWait(ActivityParameters parameters) => parameters is { State: ActivityState.Active, autoStartTimer: false, serverControl: false };

    static float SecondsUntil(long moment) => (float)TimeSpan.FromTicks(moment - ProfileAssistant.SyncTime.Ticks).TotalSeconds;

    void OnStateChanged(IActivity activity)
    {
        activity.OnActivityStateUpdated(activity.Parameters.State);
        OnStateChangedEvent(activity);
    }

    public override void Reload()
    {
        last = ProfileAssistant.SyncTime;
        foreach (var activity in _activities.Values.ToArray())
        {
            var state = activity.Parameters.State;
            Read(activity);
            if (activity.Parameters.State != state)
                OnStateChanged(activity);
        }
    }

    // The clock

    IEnumerator ActivityRoutine()
    {
        last = ProfileAssistant.SyncTime;
        while (true)
        {
            yield return second;
            var now = ProfileAssistant.SyncTime;
            var elapsed = now - last;
            last = now;
            foreach (var activity in _activities.Values.ToArray())
                Count(activity, elapsed);
        }
    }

    void Count(IActivity activity, TimeSpan elapsed)
    {
        var parameters = activity.Parameters;
        switch (parameters.State)
        {
            case ActivityState.Announce:
            case ActivityState.Active when parameters.IsTimerActive:
                parameters.Pass(elapsed);
                OnTimerUpdatedEvent(activity);
                if (parameters.Duration > 0)
                    break;
                SetState(activity, parameters.State + 1);
                if (parameters is { State: ActivityState.Finishing, Duration: <= 0 })
                    SetState(activity, ActivityState.Completed);
                break;

            case ActivityState.Finishing:
                parameters.Pass(elapsed);
                if (parameters.Duration <= 0)
                    SetState(activity, ActivityState.Completed);
                OnTimerUpdatedEvent(activity);                  // after the change, so that timers see the end
                break;
        }
    }

    // The start

    void OnConditionUpdated(ConditionType type)
    {
        foreach (var activity in _activities.Values.ToArray())
            if (activity.Parameters.serverControl ? IsScheduled(activity, type) : activity.Parameters.State == ActivityState.Idle && IsCondition(activity, type))
                Begin(activity);
    }

    void Begin(IActivity activity)
    {
        SetState(activity, ActivityState.Announce);
        if (activity.Parameters.Duration == 0)
            SetState(activity, ActivityState.Active);
    }

    /// <summary>Whether the server wants it now. Each of its activation dates starts it once.</summary>
    bool IsScheduled(IActivity activity, ConditionType type)
    {
        var parameters = activity.Parameters;
        if (parameters.State is not (ActivityState.Idle or ActivityState.Completed)
            || KelvoDesk.GameEvents?.FindGameEvent(parameters.id) is not { State: not GameEventStateType.Off } schedule
            || !IsLength(schedule.Announce) || !IsLength(schedule.Active) || !IsLength(schedule.Finishing))
            return false;
        var data = ActivityData(activity);
        if (parameters.State == ActivityState.Completed && data.activated == schedule.ActivationDate)
            return false;
        parameters.startCondition = ConditionUtils.FromKelvoCondition(schedule.Condition);
        (parameters.announce, parameters.active, parameters.finishing) = (schedule.Announce * 60f, schedule.Active * 60f, schedule.Finishing * 60f);
        if (!IsCondition(activity, type))
            return false;
        data.activated = schedule.ActivationDate;
        return true;
    }

    static bool IsLength(int minutes) => minutes is >= 0 and <= LongestPhase;

    static bool IsCondition(IActivity activity, ConditionType type)
    {
        var condition = activity.Parameters.startCondition;
        return activity.Parameters.conditionCheckMode switch
        {
            ConditionCheckMode.Indifferent => ConditionUtils.IsCondition(condition),
            ConditionCheckMode.StrictType => type == condition.type && ConditionUtils.IsCondition(condition),
            ConditionCheckMode.StrictAll => type == condition.type && ConditionUtils.IsConditionStrictMatch(condition),
            _ => false,
        };
    }
}
