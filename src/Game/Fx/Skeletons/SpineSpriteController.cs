namespace Lirra.Game;

/// <summary>
/// Shows a board object as a picture or as a figure: with an animation when it appears, then a loop or idle animations in turn,
/// and whatever its logic plays in between.
/// </summary>
public sealed class SpineSpriteController : Component
{
    public enum Active
    {
        Sprite = 0,
        Skeleton = 1,
    }

    public sealed class SpineIdlePlayer
    {
        public string animationName = "";

        /// <summary>Seconds for which it is held, and by how much that varies to either side.</summary>
        public float duration, variance;

        /// <summary>Shuffled idle animations alternate between primary ones and the others.</summary>
        public bool primary;
    }

    public SpriteView? spriteRenderer;
    public SkeletonView? skeletonAnimation;
    public Active active;

    /// <summary>Speed of every play.</summary>
    public float timeScale = 1;

    /// <summary>Idle animations follow the appearance when there is no loop.</summary>
    public bool autoPlay;

    public bool startFromRandomFrame, shuffle;

    /// <summary>Played once at the start, then for ever; empty: none.</summary>
    public string awakeAnimation = "", loopAnimation = "";

    public SpineIdlePlayer[] idleAnimations = [];

    bool _destroying, _playingIdle;
    int _idleAnimationIdx;
    RandomPrime<SpineIdlePlayer> _rndPrimary = new([]), _rndNonPrimary = new([]);
    SpineIdlePlayer? _current;
    Routine? PlayingIdleAnimations;

    bool IsValid => skeletonAnimation is { IsGone: false, IsValid: true };

    public Active ActiveRenderer
    {
        get => active;
        set
        {
            if (active == value)
                return;
            active = value;
            ShowActive();
        }
    }

    void ShowActive()
    {
        if (spriteRenderer.Exists())
            spriteRenderer.Object.IsActive = active == Active.Sprite;
        if (skeletonAnimation.Exists())
            skeletonAnimation.Object.IsActive = active == Active.Skeleton;
    }

    public void ToggleRenderer() => ActiveRenderer = active == Active.Skeleton ? Active.Sprite : Active.Skeleton;

    protected override void OnCreate()
    {
        ShowActive();
        _rndPrimary = new([.. idleAnimations.Where(idle => idle.primary)]);
        _rndNonPrimary = new([.. idleAnimations.Where(idle => !idle.primary)]);
    }

    protected override void OnStart() => StartRoutine(StartingRoutine());

    IEnumerator StartingRoutine()
    {
        if (awakeAnimation != "")
        {
            PlayAnimation(awakeAnimation, false);
            while (IsPlaying())
                yield return null;
        }
        if (loopAnimation != "")
            PlayAnimation(loopAnimation, true);
        else if (autoPlay)
            PlayIdleAnimations();
    }

    /// <summary>An empty name puts the figure at rest; one that it lacks is ignored.</summary>
    public void PlayAnimation(string? animationName, bool loop, bool randomFrameStart = false)
        => TryPlay(animationName, loop, animation => randomFrameStart ? Dice.Range(0f, animation.Duration) : 0);

    /// <summary>Shows the figure and lasts until the animation has ended.</summary>
    public IEnumerator PlayOnce(string animationName)
    {
        ActiveRenderer = Active.Skeleton;
        PlayAnimation(animationName, false);
        while (IsPlaying())
            yield return null;
    }

    /// <summary>Begins where the animation first tells an event, or at its start when it never does.</summary>
    public void PlayAnimationSinceEvent(string? animationName, string eventName, bool loop)
    {
        if (!TryPlay(animationName, loop, animation => animation.TimeOf(eventName)))
            Log.Error("Unable to find animation " + animationName);
    }

    SkeletonAnimation? Find(string name) => skeletonAnimation!.Skeleton.Data.FindAnimation(name);

    /// <returns>false when the figure lacks the animation</returns>
    bool TryPlay(string? name, bool loop, Func<SkeletonAnimation, float> startTime)
    {
        if (!IsValid)
            return true;
        var skeleton = skeletonAnimation!;
        if (string.IsNullOrEmpty(name))
        {
            skeleton.SetupPose();
            skeleton.State.Clear();
            return true;
        }
        if (Find(name) is not { } animation)
            return false;
        skeleton.TimeScale = timeScale;
        // Only the first animation starts from rest: later ones take over from the pose that is there.
        if (skeleton.State.Current(0) == null)
            skeleton.SetupPose();
        skeleton.State.Set(0, name, loop).Time = startTime(animation);
        skeleton.Advance(0);
        return true;
    }

    /// <summary>The figure comes while the picture fades away.</summary>
    public void CrossFadeWithAnimation(string animationName) => StartRoutine(CrossFadeRoutine(animationName));

    IEnumerator CrossFadeRoutine(string animationName)
    {
        if (!IsValid || Find(animationName) is not { } animation)
        {
            Log.Error("Unable to find animation with name " + animationName);
            yield break;
        }
        skeletonAnimation!.Object.IsActive = true;
        PlayAnimation(animationName, false);
        for (var t = 0f; t < 1;)
        {
            t += Clock.Delta / animation.Duration;
            if (spriteRenderer.Exists())
                spriteRenderer.Color = Color.White.WithAlpha(1 - Math.Clamp(t, 0, 1));
            yield return null;
        }
        if (spriteRenderer.Exists())
            spriteRenderer.Object.IsActive = false;
    }

    public bool IsPlaying() => IsValid && skeletonAnimation!.TimeScale != 0 && skeletonAnimation.State.Current(0) is { IsComplete: false };

    public void Pause() => SetTimeScale(0);

    public void Continue() => SetTimeScale(timeScale);

    /// <summary>Until the next play or <see cref="Continue"/>.</summary>
    public void SetTimeScale(float timeScale)
    {
        if (skeletonAnimation.Exists())
            skeletonAnimation.TimeScale = timeScale;
    }

    public void SetAnimationSpeed(float speed) => SetTimeScale(speed);

    public void PlayIdleAnimations() => PlayingIdleAnimations = StartRoutine(PlayIdleAnimationsRoutine());

    /// <summary>The next idle animation comes now.</summary>
    public void SwitchToNextAnimation()
    {
        StopRoutine(PlayingIdleAnimations);
        PlayIdleAnimations();
    }

    /// <summary>What plays goes on, nothing follows it.</summary>
    public void StopIdleAnimations() => _playingIdle = false;

    IEnumerator PlayIdleAnimationsRoutine()
    {
        if (idleAnimations.Length == 0)
            yield break;
        _playingIdle = true;
        PlayNextIdle(startFromRandomFrame);
        if (idleAnimations.Length < 2)
            yield break;
        while (true)
        {
            yield return Wait.Seconds(_current!.duration + Dice.Range(-_current.variance, _current.variance));
            if (!_playingIdle)
                yield break;
            PlayNextIdle(false);
        }
    }

    void PlayNextIdle(bool randomFrameStart)
    {
        _current = FindNextIdlePlayer();
        PlayAnimation(_current.animationName, true, randomFrameStart);
    }

    SpineIdlePlayer FindNextIdlePlayer()
    {
        if (!shuffle)
            return idleAnimations[_idleAnimationIdx++ % idleAnimations.Length];
        var (first, second) = _current is { primary: true } ? (_rndNonPrimary, _rndPrimary) : (_rndPrimary, _rndNonPrimary);
        return first.GetNext() ?? second.GetNext()!;
    }

    /// <summary>Fades the figure away within a quarter of a second; the caller waits for <see cref="IsDestroying"/>.</summary>
    public void PlayDestroyAnimation() => StartRoutine(DestroyAnimationRoutine());

    public bool IsDestroying() => _destroying;

    IEnumerator DestroyAnimationRoutine()
    {
        _destroying = true;
        for (var t = 0f; t < 1;)
        {
            t += 4 * Clock.Delta;
            if (skeletonAnimation.Exists())
                skeletonAnimation.Alpha = 1 - Math.Clamp(t, 0, 1);
            yield return null;
        }
        _destroying = false;
    }

    public void FlipX(bool flipX)
    {
        if (skeletonAnimation.Exists())
            skeletonAnimation.FlipX = flipX;
    }

    public void FlipY(bool flipY)
    {
        if (skeletonAnimation.Exists())
            skeletonAnimation.FlipY = flipY;
    }

    public void SetSprite(Sprite? sprite)
    {
        if (spriteRenderer.Exists())
            spriteRenderer.Sprite = sprite;
    }

    /// <exception cref="KeyNotFoundException">the figure has no such skin</exception>
    public void SetSkin(string skinName)
    {
        if (skeletonAnimation.Exists())
            skeletonAnimation.Skin = skinName;
    }

    /// <summary>Over the interface.</summary>
    public void SetTopmostRenderOrder()
    {
        if (skeletonAnimation.Exists())
            (skeletonAnimation.SortingLayer, skeletonAnimation.Order) = ("UI", 1);
    }

    public void SetVisible(bool visible)
    {
        if (skeletonAnimation.Exists())
            skeletonAnimation.Object.IsActive = visible;
    }

    public bool IsVisible() => skeletonAnimation.Exists() && skeletonAnimation.Object.IsActive;

    /// <summary>The board's window no longer cuts it.</summary>
    public void AddSkipMasking()
    {
        if (skeletonAnimation.Exists())
            SkipMasking.SkipObject(Object);
    }

    /// <summary>None before it flies away, so that it is not cut.</summary>
    public void SetSpineMask(MaskInteraction maskInteraction)
    {
        if (!skeletonAnimation.Exists())
            return;
        skeletonAnimation.MaskInteraction = maskInteraction;
        if (skeletonAnimation.Get<SkeletonTrueMask>() is { isInitialized: false } mask)
            mask.Enabled = false;
    }
}
