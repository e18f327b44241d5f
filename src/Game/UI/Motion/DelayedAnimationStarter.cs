namespace Lirra.Game;

/// <summary>A part that fades in with a clip.</summary>
public sealed class DelayedAnimationStarter : DelayedAnimationUI
{
    public ClipPlayer? anim;
    [AnimationsList(nameof(anim))] public string animationName = "";

    public override IEnumerator PlayRoutine()
    {
        yield return Wait.Seconds(delay);
        FadeIn();
        anim.OrNone()?.Play(animationName);
    }
}
