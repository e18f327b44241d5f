namespace Lirra.Game;

/// <summary>An effect that finds its place in the drawing order, moves with the board and clears itself away.</summary>
public sealed class ParticleEffect : Component
{
    ParticleView? ps;
    public DrawLayer sortingLayer;
    public int sortingOrder;
    public bool killAfterLifetime = true;

    protected override void OnStart()
    {
        ps = Get<ParticleView>();
        if (ps != null)
            (ps.SortingLayer, ps.Order) = (sortingLayer, sortingOrder);
        if (killAfterLifetime)
            StartRoutine(KillRoutine());
        if (Object.Parent == null && FieldAssistant.main?.currentField?.folder.OrNone() is { } folder)
            Object.SetParent(folder);
    }

    IEnumerator KillRoutine()
    {
        yield return Wait.Seconds(ps == null ? 0 : ps.Duration + ps.Lifetime);
        Object.Destroy();
    }
}
