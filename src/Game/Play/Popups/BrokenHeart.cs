namespace Lirra.Game;

/// <summary>A heart breaks: a life was lost.</summary>
public sealed class BrokenHeart : Component
{
    public SkeletonGraphic skeletonAnimation = null!;
    public string startingAnimation = "";
    bool _skip;

    protected override void OnEnable() => StartRoutine(PlayAnimation());

    public IEnumerator PlayAnimation()
    {
        _skip = false;
        return skeletonAnimation.PlayOnce(startingAnimation, () => _skip, PageType.BrokenHeart);
    }

    public void SkipAnimation() => _skip = true;
}
