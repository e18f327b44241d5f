/*
 * Enabling puts a tinted copy of the material on the renderer beside it, and disabling puts back
 * what was remembered then.
 */
namespace Lirra.Game;

/// <summary>Draws its object with another material while it is enabled.</summary>
public sealed class ApplyMaterial : Component
{
    public Material material = null!;
    public Color color = Color.White;

    Material? lastMaterial;

    protected override void OnEnable()
    {
        if (Get<Renderer>() is not { } view)
            return;
        // Null means that there was no material to remember, so disabling clears instead of
        // assigning.
        lastMaterial = view.HasMaterial ? view.Material : null;
        view.Material = material.Copy();
        view.Material.Color = color;
    }

    protected override void OnDisable()
    {
        if (Get<Renderer>() is not { } view)
            return;
        if (lastMaterial != null)
            view.Material = lastMaterial;
        else
            view.ClearMaterial();
    }
}
