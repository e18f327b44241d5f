/*
 * Plays the figure once when enabled and then hides its page; PlayOnce polls _skip each frame, so
 * SkipAnimation cuts the wait short.
 */
namespace Lirra.Game;

/// <summary>A heart breaks: a life was lost.</summary>
public sealed class BrokenHeart : Component
{
    public SkeletonGraphic skeletonAnimation = null!;
    bool _skip;

    protected override void OnEnable() => StartRoutine(PlayAnimation());

    public IEnumerator PlayAnimation()
    {
        _skip = false;
        return skeletonAnimation.PlayOnce(skeletonAnimation.Animation, () => _skip, PageType.BrokenHeart);
    }

    public void SkipAnimation() => _skip = true;
}
