namespace Lirra.Game;

/// <summary>Lets somebody talk and listen whose figure a state machine moves.</summary>
public sealed class TalkingAnimator : Component, IAnimation
{
    /// <summary>A trigger and a number for each of the two; the number is the animation's place in its list.</summary>
    public string talkingTriggerName = "", talkingNumberName = "", waitingQuoteTriggerName = "", waitingQuoteTrackName = "";

    public List<string> talkingAnimations = [], waitingQuoteAnimations = [];

    /// <summary>States that are played to their end first.</summary>
    public List<string> awaitable = [];

    StateMachine? _animator;
    AnimationPrioritiesController? _animationsController;
    TalkerState _talkerState;
    Routine? _animationRoutine;

    protected override void OnCreate() => (_animator, _animationsController) = (Object.GetBelow<StateMachine>(inactive: true), Get<AnimationPrioritiesController>());

    public bool IsPlaying(string clipId) => clipId == "" || _animator?.Current == clipId;

    public bool CanAwaitCurrentClip() => _animator != null && awaitable.Contains(_animator.Current);

    public void Play(string clipId)
    {
        if (talkingAnimations.Contains(clipId))
            _talkerState = TalkerState.Talking;
        else if (waitingQuoteAnimations.Contains(clipId))
            _talkerState = TalkerState.Waiting;
        else
            Log.Error($"The animation named {clipId} does not exist ({this})");
        _animationsController?.CaptureControl(AnimationPrioritiesController.SourceType.Talking);
        _animationRoutine?.Stop();
        _animationRoutine = StartRoutine(StartRoutineFor(clipId));
    }

    IEnumerator StartRoutineFor(string clipId)
    {
        while (CanAwaitCurrentClip())
            yield return null;
        StartPlaying(clipId);
    }

    public void StartPlaying(string clipId)
    {
        var (trigger, number, list) = _talkerState == TalkerState.Talking
            ? (talkingTriggerName, talkingNumberName, talkingAnimations) : (waitingQuoteTriggerName, waitingQuoteTrackName, waitingQuoteAnimations);
        _animator?.SetTrigger(trigger);
        _animator?.SetNumber(number, list.IndexOf(clipId));
    }

    public void Stop()
    {
        _animator?.ResetTrigger(talkingTriggerName);            // what nobody has seen is not made up for
        if (_animator is { IsActiveAndEnabled: true } figure && talkingAnimations.Contains(figure.Current))
            figure.Play(figure.states[0].name);                 // who is interrupted closes her mouth with her words
        _animationsController?.ReleaseControl(AnimationPrioritiesController.SourceType.Talking);
    }

    public void ResetState() => Stop();
}
