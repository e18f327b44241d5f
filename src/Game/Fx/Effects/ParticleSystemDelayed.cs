namespace Lirra.Game;

/// <summary>Particles that have their turn when a window's parts appear one after the other.</summary>
public sealed class ParticleSystemDelayed : DelayedAnimationUI
{
    public ParticleView? particleSystem;

    public override IEnumerator PlayRoutine()
    {
        yield return Wait.Seconds(delay);
        FadeIn();
        if (particleSystem.Exists())
            particleSystem.Play();
    }

    public override void Hide()
    {
        base.Hide();
        if (particleSystem.Exists())
            particleSystem.Stop(clear: true);
    }
}
