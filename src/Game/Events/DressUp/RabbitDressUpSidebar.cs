/*
 * Draws one stage of the event as a gift skin, a bar and a label. OnEnable picks the stage into
 * _eventStage, which RefreshSkin and the progress methods then read, so it must be set before they
 * run. Later showings may animate from the number still on the label to the present progress; the
 * first showing and a new stage jump straight there. While enabled, it also listens for state
 * changes of its event, which decide whether the bar is visible.
 */
using System.Globalization;

namespace Lirra.Game;

/// <summary>The next gift beside the map, and how much of its stage has been won.</summary>
public sealed class RabbitDressUpSidebar : EventSidebarView
{
    /// <summary>
    /// ShownProgress splits the label at the slash and reads the first part back, so the slash and
    /// the order must stay.
    /// </summary>
    const string TEXT_PATTERN = "{0}/{1}";

    /// <summary>The gift; wrapped for its stage, counted from 1.</summary>
    public SkeletonGraphic skeletonGraphic = null!;

    public string skinNamingPattern = "gift_", idleAnimation = "";

    /// <summary>Seconds in which the bar moves on.</summary>
    public float animationTime = 0.7f;

    public Label progressText = null!;
    public Slider progressBar = null!;
    public bool animateChanges;

    /// <summary>Played when there is progress.</summary>
    public ParticleView[] vfx = [];

    RabbitDressUpEvent _event = null!;
    GameEventBase.StageInfo _eventStage;
    /// <summary>
    /// The progress the effects were last played for. It starts at the value found in OnCreate, so
    /// progress made before that sets off no effects.
    /// </summary>
    int? _progress;
    bool _initialState = true;

    protected override void OnCreate()
    {
        _event = MechanicsAssistant.main.gameEvents.GetEventLogic<RabbitDressUpEvent>(GameEventType.RabbitDressUp)!;
        _progress = _event.CurrentStage.currentProgress;
        progressBar.Interactable = false;
    }

    protected override void OnEnable()
    {
        base.OnEnable();
        MechanicsAssistant.main.activity.OnStateChangedEvent += OnStateChanged;
        _eventStage = ShownStage;
        RefreshSkin();
        RefreshProgressBar(animateChanges && !_initialState);
        _initialState = false;
    }

    protected override void OnDisable()
    {
        base.OnDisable();
        MechanicsAssistant.main?.activity.OnStateChangedEvent -= OnStateChanged;
    }

    void OnStateChanged(IActivity activity)
    {
        if (activity == _event)
            ShowBar();
    }

    /// <summary>In the last days levels bring nothing more.</summary>
    void ShowBar() => progressBar.Object.IsActive = _event.Parameters.State <= ActivityState.Active || _event.CurrentStage.IsCompleted;

    /// <summary>
    /// A beginning stage is not shown; the stage with index 0 stands in for it.
    /// </summary>
    GameEventBase.StageInfo ShownStage => _event.CurrentStage is { IsBeginningStage: false } stage ? stage : _event.GetStageInfo(0);

    public override void OnNewStage()
    {
        _eventStage = _event.CurrentStage;
        RefreshSkin();
        // No animation here, because the label still holds a number from the stage before.
        RefreshProgressBar(animated: false);
    }

    public void OnClick() => RabbitDressUpPopup.Show();

    void RefreshSkin()
    {
        SpineUtils.SetSkin(skeletonGraphic, skinNamingPattern + (_eventStage.stageIdx + 1));
        SpineUtils.Play(skeletonGraphic, idleAnimation, isLoop: true);
    }

    void RefreshProgressBar(bool animated)
    {
        ShowBar();
        if (animated)
            StartRoutine(ProgressRoutine());
        else
            ShowProgress(_eventStage.ClampedProgress);
    }

    IEnumerator ProgressRoutine()
    {
        var (from, to) = (ShownProgress, _eventStage.ClampedProgress);
        if (_progress != to)
        {
            foreach (var effect in vfx)
                effect.Play();
            _progress = to;
        }
        // Skipped when nothing changed. The loop ends before t is exactly 1, so the call after it
        // sets the final value.
        for (var t = 0f; t < 1 && from != to; t += Clock.Delta / animationTime)
        {
            ShowProgress(float.Lerp(from, to, t));
            yield return null;
        }
        ShowProgress(to);
    }

    int ShownProgress => int.TryParse(progressText.Text.Split('/')[0], CultureInfo.InvariantCulture, out var shown) ? shown : 0;

    /// <summary>
    /// The bar moves smoothly while the label rounds down: 3.5 of 10 gives a share of 0.35 and
    /// "3/10". A duration of 0 leaves the bar empty instead of dividing by it.
    /// </summary>
    void ShowProgress(float progress)
    {
        progressBar.Share = _eventStage.stageDuration > 0 ? progress / _eventStage.stageDuration : 0;
        progressText.Text = string.Format(TEXT_PATTERN, (int)MathF.Floor(progress), _eventStage.stageDuration);
    }
}
