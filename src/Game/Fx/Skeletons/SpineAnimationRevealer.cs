namespace Lirra.Game;

/// <summary>Shows an object during a part of a figure's animation, such as what stands on the back of a turning card.</summary>
public sealed class SpineAnimationRevealer : Component
{
    public GameObject? revealTarget;
    public SkeletonGraphic skeletonGraphic = null!;
    public string animationName = "";

    /// <summary>From which to which share of the animation. At its end the object stays as it is.</summary>
    [MinMax(0, 1)] public Vector2 playFromToState = new(0, 1);

    /// <summary>For the animation that plays on the track now, or the one that follows it there.</summary>
    public void RevealObjectOnAnimationState(int trackIndex)
    {
        if (revealTarget != null)
            StartRoutine(RevealRoutine(revealTarget, trackIndex));
    }

    IEnumerator RevealRoutine(GameObject target, int trackIndex)
    {
        var state = skeletonGraphic.State;
        while (state.Current(trackIndex) is { } waiting && waiting.Name != animationName)
            yield return null;
        while (target.Exists() && state.Current(trackIndex) is { IsComplete: false } entry && entry.Name == animationName)
        {
            var progress = entry.AnimationTime / entry.Duration;
            target.IsActive = progress > playFromToState.X && progress < playFromToState.Y;
            yield return null;
        }
    }
}
