namespace Lirra.Game;

/// <summary>Lets a figure's time stand still while no camera sees the picture beside this: a map full of people costs only those in view.</summary>
public abstract class SkeletonCuller : Component
{
    Renderer? seen;

    protected abstract SkeletonView? Figure { get; }

    protected override void OnEnable()
    {
        if ((seen = Get<Renderer>()) != null)
            seen.VisibilityChanged += See;
    }

    protected override void OnDisable()
    {
        if (seen != null)
            seen.VisibilityChanged -= See;
        See(true);
    }

    protected void See(bool visible)
    {
        if (Figure.Exists())
            Figure.IsResting = !visible;
    }
}

/// <summary>For a figure that plays what it is told.</summary>
public sealed class SkeletonAnimationCuller : SkeletonCuller
{
    /// <summary>Without one, the figure on this object.</summary>
    public SkeletonView? skeletonAnimation;

    protected override SkeletonView? Figure => skeletonAnimation ??= Get<SkeletonView>();

    protected override void OnStart() => See(Figure is { IsVisible: true });
}

/// <summary>For a figure that is led by a <see cref="StateMachine"/>.</summary>
public sealed class SkeletonAnimatorCuller : SkeletonCuller
{
    /// <summary>Without one, the figure on this object.</summary>
    public SkeletonView? skeletonAnimator;

    protected override SkeletonView? Figure => skeletonAnimator ??= Get<SkeletonView>();
}
