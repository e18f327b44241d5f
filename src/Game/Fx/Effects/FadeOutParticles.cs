namespace Lirra.Game;

/// <summary>Lets what flies stand still, shrink and fade away.</summary>
public sealed class FadeOutParticles : Component
{
    public ParticleView[] systems = [];

    public void BeginFadeOut(float time)
    {
        if (!Object.IsActiveInTree)
            return;
        foreach (var system in systems)
            if (system.Exists())
                StartRoutine(FadeRoutine(system, time));
    }

    static IEnumerator FadeRoutine(ParticleView system, float time)
    {
        system.Stop();
        var captured = system.Particles.ToArray();
        var sizes = Array.ConvertAll(captured, particle => particle.StartSize);
        var step = 1 / time;
        for (var t = 0f; t < 1 && system.Exists(); t += Clock.Delta / time)
        {
            for (var i = 0; i < captured.Length; i++)
            {
                ref var particle = ref captured[i];
                particle.StartColor = particle.StartColor.WithAlpha(Math.Clamp(particle.StartColor.A - step * Clock.Delta, 0, 1));
                particle.StartSize = sizes[i] * (1 - t);
            }
            system.SetParticles(captured);
            yield return null;
        }
        if (system.Exists())
            system.Clear();
    }
}
