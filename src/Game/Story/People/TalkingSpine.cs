namespace Lirra.Game;

/// <summary>Lets a figure talk and listen with its own animations.</summary>
public sealed class TalkingSpine : Component, IAnimation
{
    /// <summary>Seconds in which a talker leaves an animation that was waited for.</summary>
    const float SoftMix = 0.3f;

    /// <summary>Animations that are played to their end first.</summary>
    public List<string> awaiting = [];

    /// <summary>What it does when it has talked and nobody else moves it.</summary>
    public string idle = "idle";

    SkeletonView? skeletonAnimation;
    AnimationPrioritiesController? _prioritiesController;
    bool _playing, _initialized;

    SkeletonView Figure
    {
        get
        {
            if (!_initialized)
                (skeletonAnimation, _prioritiesController, _initialized) = (Object.GetBelow<SkeletonView>(inactive: true), Get<AnimationPrioritiesController>(), true);
            return skeletonAnimation!;
        }
    }

    public bool IsPlaying(string clipId) => _playing;

    public bool CanAwaitCurrentClip() => Figure.State.Current(0) is { } entry && awaiting.Contains(entry.Name);

    public void Play(string clipId)
    {
        if (Figure.Data?.FindAnimation(clipId) == null)
            Log.Error($"The animation named {clipId} does not exist ({this})");
        else
            StartRoutine(ClipRoutine(clipId));
    }

    IEnumerator ClipRoutine(string clipId)
    {
        _ = Figure;
        _prioritiesController?.CaptureControl(AnimationPrioritiesController.SourceType.Talking);
        if (CanAwaitCurrentClip())
        {
            var before = Figure.State.Current(0)!.Name;
            while (SpineUtils.IsPlaying(Figure, before))
                yield return null;
            Figure.State.Set(0, clipId).Mix = SoftMix;
        }
        else
            SpineUtils.Play(Figure, clipId, false);
        var entry = Figure.State.Current(0);
        _playing = true;
        while (Figure.State.Current(0) == entry && entry is { IsComplete: false })
            yield return null;
        _playing = false;
    }

    public void Stop()
    {
        var talked = Figure.State.Current(0);
        _prioritiesController?.ReleaseControl(AnimationPrioritiesController.SourceType.Talking);
        if (Figure.State.Current(0) == talked && talked?.Name != idle && Figure.Data?.FindAnimation(idle) != null)
            Figure.State.Set(0, idle, loop: true).Mix = SoftMix;
    }

    public void ResetState()
    {
        _playing = false;
        SpineUtils.Reset(Figure);
        if (Figure.Data?.FindAnimation(idle) != null)
            Figure.State.Set(0, idle, loop: true);
    }
}
