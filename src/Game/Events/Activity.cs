namespace Lirra.Game;

/// <summary>Runs the features that come and go by the clock.</summary>
public sealed class Activity : IMechanic
{
    readonly List<IActivity> _activities = [];

    public event Action<IActivity>? OnStateChangedEvent;

    /// <summary>After each second that an activity has run; no clock runs them yet.</summary>
    public event Action<IActivity> OnTimerUpdatedEvent { add { } remove { } }

    public void RegisterActivity(IActivity activity) => _activities.Add(activity);

    public void SetState(IActivity activity, ActivityState state)
    {
        activity.Parameters.State = state;
        activity.OnActivityStateUpdated(state);
        OnStateChangedEvent?.Invoke(activity);
    }
}
