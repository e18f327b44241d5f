/*
 * Waits for the delay, calls FadeIn and then starts the listed animations in order, all in the
 * same frame because nothing yields between them.
 */
namespace Lirra.Game;

/// <summary>Figures that have their turn when a window's parts appear one after the other.</summary>
public sealed class SpineDelayedAnimation : DelayedAnimationUI
{
    public sealed class AnimationSettings
    {
        public SkeletonGraphic skeletonGraphic = null!;
        public string animationName = "";
        public bool loop;
    }

    public List<AnimationSettings> animations = [];

    public override IEnumerator PlayRoutine()
    {
        yield return Wait.Seconds(delay);
        FadeIn();
        foreach (var one in animations)
        {
            // The pose is reset before playing, so that nothing of an earlier animation remains in
            // it.
            one.skeletonGraphic.SetupPose();
            SpineUtils.Play(one.skeletonGraphic, one.animationName, one.loop);
            one.skeletonGraphic.Advance(Clock.Delta);
        }
    }
}
