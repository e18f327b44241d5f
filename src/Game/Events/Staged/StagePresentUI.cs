/*
 * Plays the animations of one stage's gift and answers taps on it. SetIdleState and SetActiveState
 * store the look and restart AnimationRoutine, which reads _state and _closed. A tap on an active
 * gift raises onClicked; an idle one asks the popup to show the reward.
 */
namespace Lirra.Game;

/// <summary>The gift of a stage: shows what is in it, or is the one to open.</summary>
public sealed class StagePresentUI : Component
{
    enum State { Idle, Active }

    public RabbitDressUpPopup rabbitDressUpPopup = null!;

    /// <summary>The first is 0.</summary>
    public int stageNumber;

    public HintUI.Side tipSide;
    public SkeletonGraphic skeletonGraphic = null!;
    public Button button = null!;
    public string appearAnim = "", idleClosed = "", idleOpened = "", activeAnimation = "";

    State _state;
    bool _closed = true;

    public event Action onClicked = static () => { };

    public void OnClicked()
    {
        if (_state == State.Active)
            onClicked();
        else
            rabbitDressUpPopup.ShowStageReward(stageNumber, Object, tipSide);
    }

    public void SetIdleState(bool isClosed, bool fadeIn)
    {
        (_state, _closed) = (State.Idle, isClosed);
        button.Interactable = isClosed;
        Animate(fadeIn);
    }

    public void SetActiveState()
    {
        // Leaves _closed as it was. AnimationRoutine looks at that first, so the active look needs
        // a gift that is closed.
        _state = State.Active;
        Animate(fadeIn: false);
    }

    void Animate(bool fadeIn)
    {
        // Two routines at once would both set the alpha and the animation.
        StopRoutines();
        StartRoutine(AnimationRoutine(fadeIn));
    }

    IEnumerator AnimationRoutine(bool fadeIn)
    {
        if (!_closed)
        {
            skeletonGraphic.Alpha = 1;
            SpineUtils.Play(skeletonGraphic, idleOpened, isLoop: true);
            yield break;
        }
        skeletonGraphic.Alpha = fadeIn ? 0 : 1;
        // The gifts appear one after another: number 0 without delay, number 3 after 0.3 seconds.
        yield return Wait.Seconds(stageNumber * 0.1f);
        SpineUtils.Play(skeletonGraphic, appearAnim, isLoop: false);
        SpineUtils.Next(skeletonGraphic, _state == State.Active ? activeAnimation : idleClosed, isLoop: true);
        if (!fadeIn)
            yield break;
        // The fade is spread over the length of the appearing animation. That may end before the
        // steps add up to 1, so the last line sets the full alpha.
        var length = skeletonGraphic.Data!.FindAnimation(appearAnim)!.Duration;
        while (SpineUtils.IsPlaying(skeletonGraphic, appearAnim))
        {
            skeletonGraphic.Alpha = MathF.Min(1, skeletonGraphic.Alpha + Clock.Delta / length);
            yield return null;
        }
        skeletonGraphic.Alpha = 1;
    }
}
