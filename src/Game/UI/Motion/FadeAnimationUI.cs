namespace Lirra.Game;

/// <summary>A part that fades in.</summary>
public sealed class FadeAnimationUI : DelayedAnimationUI
{
    public override IEnumerator PlayRoutine()
    {
        yield return Wait.Seconds(delay);
        FadeIn();
    }
}
