namespace Lirra.Game;

/// <summary>A widget of an event beside the map, with the time that is left.</summary>
public abstract class EventSidebarView : Component
{
    public GameEventType eventType;
    public Label timerText = null!;

    protected GameEventParameters? Event { get; private set; }

    /// <summary>The event has gone on to its next stage.</summary>
    public abstract void OnNewStage();

    protected override void OnStart()
    {
        Event = MechanicsAssistant.main.gameEvents.GetParameters(eventType);
        if (Event != null)
            RefreshTimer(Event.activityParameters.Duration);
    }

    protected override void OnEnable() => MechanicsAssistant.main.activity.OnTimerUpdatedEvent += OnTimeUpdated;
    protected override void OnDisable() => MechanicsAssistant.main?.activity.OnTimerUpdatedEvent -= OnTimeUpdated;

    void OnTimeUpdated(IActivity activity)
    {
        if (Event != null && activity.Parameters.id == Event.activityParameters.id)
            RefreshTimer(activity.Parameters.Duration);
    }

    void RefreshTimer(float seconds) => timerText.Text = TimeFormatter.SimpleFormatTimeSpan(TimeSpan.FromSeconds(seconds), ":", withSeconds: true);
}
