namespace Lirra.Game;

/// <summary>An effect that goes with an animation of a figure.</summary>
public sealed class SpineParticlesElement
{
    public enum Mode
    {
        /// <summary>With the first start since the figure was switched on.</summary>
        PlayOnce = 0,

        /// <summary>With every start.</summary>
        PlayAlways = 1,
        PlayStop = 2,
    }

    public ParticleView? particleSystem;

    /// <summary>Name of the animation, or of the state.</summary>
    public string spineAnimation = "";

    public Mode mode;

    /// <summary>Share of the animation after which it begins.</summary>
    [Range(0f, 1f)] public float startPlaying;

    [NotAuthored] public bool IsOncePlayed;
}

/// <summary>Starts and stops effects with the animations of the figure beside it, or with the states of the machine there.</summary>
public sealed class SpineParticles : Component
{
    public List<SpineParticlesElement> particles = [];

    ISkeletonView? _spineAnimation;
    StateMachine? _animator;
    string _currentAnimationName = "";

    protected override void OnCreate()
    {
        _spineAnimation = Get<ISkeletonView>() is { IsValid: true } figure ? figure : null;
        _animator = Get<StateMachine>();
    }

    protected override void OnEnable()
    {
        foreach (var one in particles)
            one.IsOncePlayed = false;
        if (_spineAnimation != null)
        {
            _spineAnimation.State.Started += OnAnimationStart;
            _spineAnimation.State.Ended += OnAnimationEnd;
        }
        if (_animator != null)
            StartRoutine(FollowStates(_animator));
    }

    protected override void OnDisable()
    {
        if (_spineAnimation == null)
            return;
        _spineAnimation.State.Ended -= OnAnimationEnd;
        _spineAnimation.State.Started -= OnAnimationStart;
    }

    void OnAnimationStart(TrackEntry trackEntry)
    {
        foreach (var one in particles)
            if (one.spineAnimation == trackEntry.Name && MayPlay(one))
                StartRoutine(PlayParticles(trackEntry, one));
    }

    void OnAnimationEnd(TrackEntry trackEntry)
    {
        foreach (var one in particles)
            if (one.spineAnimation == trackEntry.Name && one.particleSystem.Exists())
                one.particleSystem.Stop();
    }

    static bool MayPlay(SpineParticlesElement one)
    {
        if (one.mode != SpineParticlesElement.Mode.PlayOnce)
            return true;
        var isFirst = !one.IsOncePlayed;
        one.IsOncePlayed = true;
        return isFirst;
    }

    IEnumerator PlayParticles(TrackEntry trackEntry, SpineParticlesElement one)
    {
        if (!one.particleSystem.Exists() || _spineAnimation!.TimeScale == 0)
            yield break;
        while (trackEntry.Time < trackEntry.Duration * one.startPlaying)
            yield return null;
        if (one.particleSystem.Exists())
            one.particleSystem.Play();
    }

    /// <summary>Only the first effect of a state plays, and again only after another one's state.</summary>
    IEnumerator FollowStates(StateMachine animator)
    {
        while (true)
        {
            foreach (var one in particles)
                if (one.spineAnimation == animator.Current && one.spineAnimation != _currentAnimationName)
                {
                    if (MayPlay(one))
                        StartRoutine(PlayParticles(animator, one));
                    _currentAnimationName = one.spineAnimation;
                }
            yield return null;
        }
    }

    static IEnumerator PlayParticles(StateMachine animator, SpineParticlesElement one)
    {
        while (animator.Current == one.spineAnimation && animator.NormalizedTime < one.startPlaying)
            yield return null;
        if (animator.Current == one.spineAnimation && one.particleSystem.Exists())
            one.particleSystem.Play();
    }
}
