namespace Lirra.Game;

/// <summary>Lets the picture beside it shine by a material that glows and fades by itself, such as a lamp's.</summary>
public sealed class BlinkObject : Component
{
    public Material material = null!;

    protected override void OnCreate() => Refresh();

    public void Refresh() => Get<Renderer>()?.Material = material;
}
