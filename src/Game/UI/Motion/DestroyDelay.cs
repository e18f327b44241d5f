namespace Lirra.Game;

/// <summary>Takes its object away some seconds after it became active.</summary>
public sealed class DestroyDelay : Component
{
    public float delay = 1;

    protected override void OnEnable() => Object.Destroy(delay);
}
