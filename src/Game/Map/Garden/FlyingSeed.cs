namespace Lirra.Game;

/// <summary>A seed on its way into the earth.</summary>
public sealed class FlyingSeed : Component
{
    /// <summary>Seconds that sparks stay in the air.</summary>
    const float AfterGlow = 2;

    public ParticleView? trailingSparks;
    public GameObject? burstEffectPrefab;

    public void DropTo(GameObject target, Action onComplete)
    {
        var flight = Get<DropAnimation>()!;
        flight.SetDropTarget(target);
        flight.onFlyFinished += () => Land(onComplete);
        flight.StartFly();
    }

    void Land(Action onComplete)
    {
        if (trailingSparks.Exists())
            Leave(trailingSparks.Object);
        if (burstEffectPrefab?.Copy(Object.Parent) is { } burst)
        {
            burst.Position = Object.Position;
            Leave(burst);
        }
        onComplete();
    }

    /// <summary>Goes on without the seed.</summary>
    void Leave(GameObject effect)
    {
        effect.SetParent(Object.Parent);
        effect.Destroy(AfterGlow);
    }

    protected override void OnDisable() => Object.Destroy();
}
