/*
 * Writes an activity's remaining time into a label, hours and minutes without seconds: once at
 * creation, if the activity is found by its id, and again when the handler is called with that
 * same id.
 */
namespace Lirra.Game;

/// <summary>Shows the time that an activity has left.</summary>
public sealed class ActivityTimer : Component
{
    public Label timerText = null!;

    public string activityId = "";

    static Activity Activities => MechanicsAssistant.main.activity;

    protected override void OnCreate()
    {
        Activities.OnTimerUpdatedEvent += OnTimerUpdated;
        if (Activities.FindActivity(activityId) is { } activity)
            Refresh(activity);
    }

    /// <summary>
    /// The null check lets a label be destroyed after the assistant itself has gone.
    /// </summary>
    protected override void OnDestroy() => MechanicsAssistant.main?.activity.OnTimerUpdatedEvent -= OnTimerUpdated;

    void OnTimerUpdated(IActivity activity)
    {
        if (activity.Parameters.id == activityId)
            Refresh(activity);
    }

    void Refresh(IActivity activity)
        => timerText.Text = TimeFormatter.SimpleFormatTimeSpan(TimeSpan.FromSeconds(activity.Parameters.Duration), ":", withSeconds: false);
}
