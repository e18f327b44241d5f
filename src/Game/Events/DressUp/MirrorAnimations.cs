/*
 * Plays a mirror made of a back and a front layer, with a head that appears once it is open. Two
 * routines run from OnEnable on: one keeps the idle loops on the layers whenever IsBusy is false,
 * the other plays idles on the head while the mirror is open and no reaction runs. Appearing and
 * opening go through LayerRoutine, which holds IsBusy up until the animation ends and then calls
 * back. SetCloseState decides which front idle is kept and whether the head is seen.
 */
namespace Lirra.Game;

/// <summary>The magic mirror, and the cat who turns out to live in its lid.</summary>
public sealed class MirrorAnimations : Component
{
    const string s_skinNamingPattern = "lamp_{0}";

    /// <summary>What is behind the reflection, and what is in front of it.</summary>
    public SkeletonGraphic mirrorBG = null!, mirrorFG = null!;

    /// <summary>
    /// An empty name is allowed: LayerRoutine and Keep then leave that layer as it is.
    /// </summary>
    public string bgAppearAnimation = "", fgAppearAnimation = "", bgIdleAnimation = "", fgIdleClosed = "", fgIdleOpen = "";
    public string bgOpenTransition = "", fgOpenTransition = "";

    /// <summary>Of the background, when everything has been won.</summary>
    public string completeAnimation = "";

    public SkeletonGraphic cheshireHead = null!;
    public string[] reactionAnimations = [], idleAnimations = [];

    /// <summary>Shows and hides the head.</summary>
    public ClipPlayer headAnimation = null!;

    /// <summary>Seconds from the opening until the head shows.</summary>
    public float showDelay = 1;

    public string hideImmediateAnim = "", showAnim = "";
    public int stageCount = 5;

    bool _isClosed = true;
    /// <summary>
    /// The reaction begun last; IsReacting compares it with what the head plays now.
    /// </summary>
    TrackEntry? _cheshireReaction;

    public bool IsBusy { get; private set; }

    protected override void OnEnable()
    {
        StartRoutine(IdleRoutine());
        StartRoutine(HeadIdleRoutine());
    }

    /// <summary>
    /// A sequence broken off before its end would leave the flag up, and the idle loops would be
    /// held back at the next opening.
    /// </summary>
    protected override void OnDisable() => IsBusy = false;

    /// <summary>As many lamps are lit.</summary>
    public void SetSkin(int skinId)
    {
        var skin = string.Format(s_skinNamingPattern, skinId);
        SpineUtils.SetSkin(mirrorBG, skin);
        SpineUtils.SetSkin(mirrorFG, skin);
    }

    public void SetCloseState(bool closed)
    {
        // Only records the state; IdleRoutine changes the front loop when it next runs and isn't
        // busy.
        _isClosed = closed;
        if (closed)
            HideHead();
        else if (!headAnimation.IsPlaying)                      // it may be coming just now
            headAnimation.Sample(showAnim, headAnimation.Length(showAnim));
    }

    public void HideHead() => headAnimation.Play(hideImmediateAnim);

    public void PlayInitialAnimation(Action? callback)
    {
        HideHead();
        StartRoutine(LayerRoutine(bgAppearAnimation, fgAppearAnimation, callback));
    }

    public void PlayReactionAnimation()
    {
        if (reactionAnimations.Length > 0 && !IsReacting)
            _cheshireReaction = PlayOnHead(reactionAnimations);
    }

    /// <summary>
    /// Being unfinished isn't enough: an entry that another animation has replaced may never
    /// complete, so it must also still be the current one on track 0.
    /// </summary>
    bool IsReacting => _cheshireReaction is { IsComplete: false } && cheshireHead.State.Current(0) == _cheshireReaction;

    /// <summary>
    /// Needs at least one name, which the callers check. The entry is returned so that they can
    /// tell this very playing from a later one of the same name.
    /// </summary>
    TrackEntry? PlayOnHead(string[] animations)
    {
        SpineUtils.Play(cheshireHead, animations[Dice.Range(0, animations.Length)], isLoop: false);
        return cheshireHead.State.Current(0);
    }

    public void OnStageComplete(int stageIdx)
    {
        // Stages count from 0 and lit lamps from 1: finishing stage 0 sets lamp_1. With a
        // stageCount of 5, stage 4 lights lamp_5 and goes on to the finale.
        SetSkin(stageIdx + 1);
        if (stageIdx + 1 != stageCount)
            return;
        // No routine waits for an end here: the flag stays up to keep IdleRoutine from replacing
        // the two loops below.
        IsBusy = true;
        SpineUtils.Play(mirrorFG, fgIdleOpen, isLoop: true);
        SpineUtils.Play(mirrorBG, completeAnimation, isLoop: true);
    }

    /// <summary>The curtain opens.</summary>
    public void PlayTransitionAnimation(Action? callback)
    {
        AudioAssistant.main.Shot("MirrorOpens");
        // Runs beside the layers, so showDelay counts from the start of the opening and not from
        // its end.
        StartRoutine(ShowHeadRoutine());
        StartRoutine(LayerRoutine(bgOpenTransition, fgOpenTransition, callback));
    }

    IEnumerator ShowHeadRoutine()
    {
        yield return Wait.Seconds(showDelay);
        headAnimation.Play(showAnim);
        if (reactionAnimations.Length > 0)
            PlayOnHead(reactionAnimations);
    }

    IEnumerator LayerRoutine(string background, string foreground, Action? callback)
    {
        IsBusy = true;
        TrackEntry? last = null;
        // Both layers start together, but only the one started last is waited for: the front, or
        // the back if the front has no name. With neither, the callback comes at once.
        foreach (var (layer, animation) in new[] { (mirrorBG, background), (mirrorFG, foreground) })
            if (animation != "")
            {
                SpineUtils.Play(layer, animation, isLoop: false);
                last = layer.State.Current(0);
            }
        while (last is { IsComplete: false })
            yield return null;
        // Called before the flag falls, with no frame between: when it opens the mirror through
        // SetCloseState, IdleRoutine goes straight to the open loop without a flash of the closed
        // one.
        callback?.Invoke();
        IsBusy = false;
    }

    IEnumerator IdleRoutine()
    {
        while (true)
        {
            if (!IsBusy)
            {
                Keep(mirrorBG, bgIdleAnimation);
                Keep(mirrorFG, _isClosed ? fgIdleClosed : fgIdleOpen);
            }
            yield return null;
        }
    }

    static void Keep(SkeletonGraphic layer, string animation)
    {
        // Asked on each idle frame, so the name is compared first; playing it regardless would
        // restart the loop every time.
        if (animation != "" && layer.State.Current(0)?.Name != animation)
            SpineUtils.Play(layer, animation, isLoop: true);
    }

    IEnumerator HeadIdleRoutine()
    {
        // Without idle animations the routine ends at once.
        while (idleAnimations.Length > 0)
        {
            if (!_isClosed && !IsReacting)
            {
                var idle = PlayOnHead(idleAnimations);
                // Waits for the idle to finish, or for a reaction to take its place on the track.
                while (idle is { IsComplete: false } && cheshireHead.State.Current(0) == idle)
                    yield return null;
            }
            // Outside the condition on purpose: every round gives up a frame, even when the head
            // has nothing to play.
            yield return null;
        }
    }
}
