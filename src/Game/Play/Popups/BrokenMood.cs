namespace Lirra.Game;

/// <summary>The heroine's good mood goes: the row of won levels has ended.</summary>
public sealed class BrokenMood : Component
{
    public SkeletonGraphic skeletonAnimation = null!;

    /// <summary>One a mood level, from level 1 on.</summary>
    public List<string> animationClips = [];

    bool _skip;

    protected override void OnEnable() => StartRoutine(PlayAnimation());

    public IEnumerator PlayAnimation()
    {
        _skip = false;
        var level = Math.Min(MechanicsAssistant.main.mood.PreviousLevel, animationClips.Count);
        if (level >= 1)
            return skeletonAnimation.PlayOnce(animationClips[level - 1], () => _skip, PageType.BrokenMood);
        UIAssistant.main.HidePage(PageType.BrokenMood);
        return Enumerable.Empty<object>().GetEnumerator();
    }

    public void SkipAnimation() => _skip = true;
}
