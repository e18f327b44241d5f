/*
 * Runs the stages of a timed event and keeps them in step with the player's profile. _currentStage
 * is the working copy of the stage and progress in Data: Load brings it in through SetProgress,
 * and Save writes it back and reports the stage. The activity system drives the phases through
 * OnActivityStateUpdated, which adds or removes widgets or asks for the window. Conditions from
 * play come in through OnConditionEvent, which reloads first and then leaves the counting to the
 * derived class. StartEvent moves from the beginning stage to stage 0, and GoToNextStage advances
 * until the last stage completes the event.
 */
namespace Lirra.Game;

/// <summary>
/// An event in stages. The player starts it in its window, makes progress by playing, takes a stage's reward when its progress is
/// complete, and goes on to the next. Stage and progress are kept in the profile.
/// </summary>
public abstract partial class GameEventBase : IActivity
{
    /// <summary>The stage before the first: the player has not started yet.</summary>
    const int BeginningStage = -1;

    /// <summary>
    /// Stages count from 0, with -1 for an event not yet started. currentProgress may exceed
    /// stageDuration: 12 of 10 stays 12 here, while ClampedProgress gives 10.
    /// </summary>
    public record struct StageInfo(int stageIdx, int stageDuration, int currentProgress, Reward? stageReward)
    {
        public readonly int ClampedProgress => Math.Clamp(currentProgress, 0, stageDuration);
        public readonly bool IsBeginningStage => stageIdx == BeginningStage;

        /// <summary>Its reward waits.</summary>
        public readonly bool IsCompleted => !IsBeginningStage && currentProgress >= stageDuration;
    }

    protected StageInfo _currentStage = new(BeginningStage, 0, 0, null);

    /// <summary>
    /// Filled on first use and kept, so stages changed later don't alter the total.
    /// </summary>
    int? _totalDuration;

    protected GameEventBase(GameEventParameters parameters)
    {
        EventParameters = parameters;
        // A disabled event is never registered here. Registration happens before the body of a
        // derived constructor runs, so overrides called during it can't rely on what that body
        // sets.
        if (parameters.enabled)
            MechanicsAssistant.main.activity.RegisterActivity(this);
    }

    public GameEventParameters EventParameters { get; }
    public virtual ActivityParameters Parameters => EventParameters.activityParameters;
    public abstract GameEventType EventType { get; }

    public StageInfo CurrentStage => _currentStage;
    public int StageCount => EventParameters.stages.Count;
    /// <summary>
    /// With three stages this is true at index 2.
    /// </summary>
    public bool IsLastStage => _currentStage.stageIdx + 1 == StageCount;

    /// <summary>The profile's record.</summary>
    public UserProfile.GameEventData Data => ProfileAssistant.main.local_profile.GetGameEventData(EventParameters.Guid);

    /// <summary>The progress that completes the whole event.</summary>
    public int TotalDuration => _totalDuration ??= EventParameters.stages.Sum(stage => stage.stageDuration);

    /// <summary>
    /// Full lengths of the stages already passed plus the progress in the current one: with stages
    /// of 5, 10 and 10, progress 3 at index 1 gives 5 + 3 = 8. The current progress is not clamped.
    /// </summary>
    public int GetOverallProgress() => _currentStage.IsBeginningStage ? 0
        : EventParameters.stages.Take(_currentStage.stageIdx).Sum(stage => stage.stageDuration) + _currentStage.currentProgress;

    /// <summary>
    /// True in Announce, Active and Finishing.
    /// </summary>
    bool IsRunning => Parameters.State is not (ActivityState.Idle or ActivityState.Completed);

    /// <summary>An empty one for a stage that doesn't exist.</summary>
    public StageInfo GetStageInfo(int stageIdx)
    {
        if (stageIdx < 0 || stageIdx >= StageCount)
            return default;
        var stage = EventParameters.stages[stageIdx];
        // Earlier stages count as full and later ones as untouched; only the current one has its
        // real progress.
        var progress = stageIdx < _currentStage.stageIdx ? stage.stageDuration : stageIdx == _currentStage.stageIdx ? _currentStage.currentProgress : 0;
        return new(stageIdx, stage.stageDuration, progress, stage.doneReward);
    }

    // Progress

    public void Load()
    {
        // More than a read: it may start the timer, ask for the window and save. A stored stage
        // beyond the last is ignored there without saving, so the Report below still sends the
        // stored stage in that case.
        SetProgress(Data.stage, Data.progress);
        Report();
    }

    public void Save()
    {
        (Data.progress, Data.stage) = (_currentStage.currentProgress, _currentStage.stageIdx);
        // Report reads the stage from Data, so it must come after the write.
        Report();
    }

    void Report() => MechanicsAssistant.main.kelvoDesk.SetProgression(Parameters.id, Data.stage);

    /// <summary>
    /// Expects -1 or a valid index. An index past the end changes nothing and saves nothing; -1
    /// discards the given progress and puts the event back before its start.
    /// </summary>
    public void SetProgress(int stageIndex, int progress)
    {
        if (stageIndex >= StageCount)
            return;
        if (stageIndex == BeginningStage)
        {
            _currentStage = new(BeginningStage, 0, 0, null);
            if (IsRunning)
            {
                // Before the start the clock runs only if the event is set to start it by itself;
                // otherwise it waits for the branch below, which sets a real stage.
                Parameters.IsTimerActive = Parameters.autoStartTimer;
                if (Parameters is { State: ActivityState.Active, IsTimerActive: false })
                {
                    Parameters.Duration = Parameters.active;    // none of it passes before the player has started
                    MechanicsAssistant.main.activity.KeepEnd(this);
                }
                EnqueueEventView(closeOnMissclick: false);
            }
        }
        else
        {
            var stage = EventParameters.stages[stageIndex];
            _currentStage = new(stageIndex, stage.stageDuration, progress, stage.doneReward);
            MechanicsAssistant.main.activity.ActivateTimer(Parameters.id);
            // A finished stage brings the window up so that its reward can be taken, for example
            // progress 10 of 10. It asks again on each load until the player goes on;
            // EnqueueEventView ignores the call while the window is wanted or open.
            if (IsRunning && _currentStage.IsCompleted)
                EnqueueEventView(closeOnMissclick: false);
        }
        Save();
    }

    public void OnConditionEvent(ConditionType type)
    {
        // Reloading first makes OnCondition count from what the profile holds. It happens in every
        // state, but only an active event gets the condition.
        Load();
        if (Parameters.State == ActivityState.Active)
            OnCondition(type);
    }

    /// <summary>Something was won or seen while the event is active.</summary>
    public abstract void OnCondition(ConditionType type);

    public abstract void OnStageCompleted();

    /// <summary>The player wants to.</summary>
    public virtual void StartEvent()
    {
        // Widgets are requested only when neither exists. The routine waits for the map, so they
        // may appear well after the stage is set below.
        if (!sidebarWidget.Exists() && !startWindowWidget.Exists())
            StartCoroutine(AddWidgets());
        SetProgress(0, 0);
    }

    /// <summary>The player has taken the stage's reward.</summary>
    public virtual void GoToNextStage()
    {
        // Completing leaves the stage and progress as they are; only the activity's state changes.
        if (IsLastStage)
        {
            CompleteEvent();
            return;
        }
        var next = _currentStage.stageIdx + 1;
        var stage = EventParameters.stages[next];
        // Progress beyond the finished stage is not carried over: after 12 of 10 the next stage
        // starts at 0. Unlike SetProgress, this neither touches the timer nor asks for the window.
        _currentStage = new(next, stage.stageDuration, 0, stage.doneReward);
        Save();
        // The widgets are told after the save, so they find the new stage both in CurrentStage and
        // in the profile.
        sidebarWidget.OrNone()?.OnNewStage();
        startWindowWidget.OrNone()?.OnNewStage();
    }

    public virtual void CompleteEvent() => MechanicsAssistant.main.activity.SetState(this, ActivityState.Completed);

    // Phases

    public virtual void OnActivityStateUpdated(ActivityState state) => OnActivityUpdated(state);

    public virtual void OnActivityUpdated(ActivityState state)
    {
        switch (state)
        {
            case ActivityState.Idle or ActivityState.Completed:
                // The routine may wait for the map and checks IsRunning again afterwards, so an
                // event that has started anew meanwhile keeps its widgets.
                StartCoroutine(RemoveWidgets());
                break;
            case ActivityState.Announce or ActivityState.Finishing:
                EnqueueEventView(closeOnMissclick: false);
                break;
            case ActivityState.Active:
                OnActiveState();
                break;
        }
    }

    /// <summary>
    /// May be called again while the widgets are there: AddWidget returns the present ones instead
    /// of making copies.
    /// </summary>
    public virtual void OnActiveState() => StartCoroutine(AddWidgets());

    /// <summary>Another profile took the place of the player's.</summary>
    public virtual void OnReload() { }

    /// <summary>
    /// An event is no component, so its routines run on the mechanics assistant.
    /// </summary>
    protected static void StartCoroutine(IEnumerator routine) => MechanicsAssistant.main.StartRoutine(routine);
}
