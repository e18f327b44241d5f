/*
 * Small components that hand their settings to renderers once, in OnStart. The two for masks act
 * only under an enabled TrueSpriteMask and otherwise leave the figure or particles as they were.
 * The other two do their work in Refresh, which has to be called again after a setting is changed
 * later, because the fields are plain and nothing watches them.
 */
namespace Lirra.Game;

/// <summary>Says how the figure beside it meets the mask around it.</summary>
public sealed class SkeletonTrueMask : Component
{
    public MaskInteraction maskInteraction;

    [NotAuthored] public bool isInitialized;

    protected override void OnStart()
    {
        if (GetAbove<TrueSpriteMask>() is { Enabled: true } && Get<SkeletonView>() is { } figure)
            figure.MaskInteraction = maskInteraction;
        // Set even if no mask or figure was found: it tells that the check has run, not that
        // anything was changed.
        isInitialized = true;
    }
}

/// <summary>Says how all particles below meet the mask around them.</summary>
public sealed class ParticleSystemsTrueMask : Component
{
    public MaskInteraction maskInteraction;

    protected override void OnStart()
    {
        if (GetAbove<TrueSpriteMask>() is not { Enabled: true })
            return;
        // Inactive ones are included because this runs only once; particles added below later are
        // not reached.
        foreach (var particles in Object.GetAllBelow<ParticleView>(inactive: true))
            particles.MaskInteraction = maskInteraction;
    }
}

/// <summary>Gives a renderer's shared material its place in the drawing order.</summary>
public sealed class SetRenderQueue : Component
{
    public Renderer? rendererTarget;
    public int renderQueue;

    protected override void OnStart() => Refresh();

    public void Refresh()
    {
        // Without a target nothing happens, so Refresh can be called before one is assigned.
        if (rendererTarget.Exists())
            rendererTarget.Material.Queue = renderQueue;
    }
}

/// <summary>Gives pictures their sorting layer and order.</summary>
public sealed class SetSortingLayer : Component
{
    public enum SortingLayerType
    {
        Mesh = 0,
        Particle = 1,
        Trail = 2,
        Renderer = 3,
    }

    public SortingLayerType type = SortingLayerType.Renderer;

    /// <summary>Also those below.</summary>
    public bool children = true;

    public DrawLayer sortingLayerName;
    public int sortingOrder;

    protected override void OnStart() => Refresh();

    public void Refresh()
    {
        switch (type)
        {
            case SortingLayerType.Mesh:
                Set<MeshView>();
                break;
            case SortingLayerType.Particle:
                Set<ParticleView>();
                break;
            case SortingLayerType.Renderer:
                Set<Renderer>();
                break;
        }
    }

    /// <summary>
    /// The type argument narrows the search: Renderer also takes in the meshes and particles, which
    /// derive from it.
    /// </summary>
    void Set<T>() where T : Renderer
    {
        // Without children only the object's own renderer counts, and if it has none the list is
        // empty and nothing is set.
        var found = children ? Object.GetAllBelow<T>() : Object.Get<T>() is { } own ? [own] : [];
        // All that are found get the same order, so differences they had among themselves are
        // lost.
        foreach (var renderer in found)
            (renderer.SortingLayer, renderer.Order) = (sortingLayerName, sortingOrder);
    }
}
