namespace Lirra.Game;

/// <summary>Shows one moment of an animation, for figures that stand as in a picture.</summary>
public sealed class SkeletonAnimationPlayer : Component
{
    public SkeletonView? skeletonAnimation;
    public string animationName = "";

    /// <summary>The moment, as a share of the animation.</summary>
    [Range(0f, 1f)] public float progress;

    protected override void OnCreate() => RefreshAnimation();

    public void RefreshAnimation()
    {
        if (!skeletonAnimation.Exists() || skeletonAnimation.Skeleton.Data.FindAnimation(animationName) == null)
            return;
        var entry = skeletonAnimation.State.Set(0, animationName);
        (entry.Time, entry.TimeScale) = (progress * entry.Duration, 0);
        skeletonAnimation.Skeleton.Apply();
    }
}
