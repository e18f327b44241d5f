/*
 * Each living system gets its own routine, which stops it and then overwrites its particles every
 * frame from a snapshot, until the time is up and the rest is cleared.
 */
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
        var start = system.Particles.ToArray();
        var now = start.ToArray();
        for (var t = 0f; t < 1 && system.Exists(); t += Clock.Delta / time)
        {
            for (var i = 0; i < now.Length; i++)
            {
                var color = now[i].StartColor;
                // Alpha falls by steps, size follows from t: with time 2 and frames of 0.5, a
                // start alpha of 1 goes 0.75, 0.5, 0.25, 0.
                now[i].StartColor = color.WithAlpha(MathF.Max(0, color.A - start[i].StartColor.A * Clock.Delta / time));
                now[i].StartSize = start[i].StartSize * (1 - t);
            }
            system.SetParticles(now);
            yield return null;
        }
        if (system.Exists())
            system.Clear();
    }
}
