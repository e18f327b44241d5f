/*
 * Dresses the cat's button to match the state of the MUBoosterButton beside it. OnCreate
 * subscribes to onStateChanged, and OnStateChanged then sets colour, lock, speed, clip and effect
 * together. PlayHintAnimation works apart from the state and touches only the hint loop and the
 * effect.
 */
namespace Lirra.Game;

/// <summary>The cat on his button: asleep while locked, else alive, and eager while he is called.</summary>
public sealed class MUCheshireButton : Component
{
    static MUCheshireButton? current;

    /// <summary>Shown while the button asks to be used.</summary>
    public GameObject? activeEffect;

    public string animationHint = "BoosterButtonHint";
    public GameObject? lockIcon;
    public Color disabledColor = Color.White;
    public SkeletonGraphic cheshireSkeleton = null!;
    public string cheshireIdle = "";
    public string[] cheshireActives = [];

    MUBoosterButton _muButton = null!;
    AnimationHelper? _animationHelper;

    public static MUCheshireButton? main => current.OrNone();

    protected override void OnCreate()
    {
        current = this;
        _muButton = Get<MUBoosterButton>()!;
        _animationHelper = Get<AnimationHelper>();
        _muButton.onStateChanged += OnStateChanged;
    }

    protected override void OnEnable()
    {
        // Asks for the availability itself, since MUBoosterButton raises no event when its state
        // stays the same, as when an Idle button is enabled.
        OnStateChanged(_muButton.IsAvailable() ? MUButtonState.Idle : MUButtonState.Disabled);
        activeEffect.OrNone()?.IsActive = false;
    }

    public void PlayHintAnimation(bool isPlay)
    {
        if (isPlay)
            _animationHelper?.PlayLoop(animationHint);
        else
            _animationHelper?.StopLoop();
        activeEffect.OrNone()?.IsActive = isPlay;
    }

    void SetEnabledViewState(bool enabled)
    {
        cheshireSkeleton.Color = enabled ? Color.White : disabledColor;
        lockIcon.OrNone()?.IsActive = !enabled;
    }

    void OnStateChanged(MUButtonState state)
    {
        SetEnabledViewState(state != MUButtonState.Disabled);
        // Speed 0 freezes the idle clip that is started below, so the locked cat holds still.
        cheshireSkeleton.TimeScale = state == MUButtonState.Disabled ? 0 : 1;
        if (state == MUButtonState.Active)
        {
            activeEffect.OrNone()?.IsActive = true;
            PlayActiveAnimations();
            return;
        }
        SpineUtils.Play(cheshireSkeleton, cheshireIdle, true);
        activeEffect.OrNone()?.IsActive = false;
    }

    /// <summary>
    /// Each clip plays once, and its Complete event draws the next at random. The chain checks the
    /// state each time, so it ends by itself once the button is no longer Active.
    /// </summary>
    void PlayActiveAnimations() => SpineUtils.Play(cheshireSkeleton, Collections.GetRandom(cheshireActives)!, false, e =>
    {
        if (e.type == SpineEventType.Complete && _muButton.State == MUButtonState.Active)
            PlayActiveAnimations();
    });
}
