namespace Lirra.Game;

/// <summary>Keeps an object and everything below it out of masks.</summary>
public sealed class SkipMasking : Component
{
    /// <summary>Lets an object leave the mask around it: from now on it is seen everywhere.</summary>
    public static void SkipObject(GameObject item)
    {
        if (!item.GetAbove<TrueSpriteMask>().Exists())
            return;
        if (item.Get<SkipMasking>() == null)
            item.Add<SkipMasking>();
        Free(item, item.IsActiveInTree);
    }

    static void Free(GameObject at, bool isActive)
    {
        foreach (var component in at.Components)
            if (component is Renderer renderer)
            {
                if (renderer is SkeletonView && isActive)
                    renderer.MaskInteraction = MaskInteraction.None;
                if (TrueSpriteMask.hasStencilSupport(renderer.Material))
                    renderer.OwnMaterial.Stencil = renderer.Material.Stencil with { Comparison = Comparison.Always };
            }
        foreach (var child in at.Children)
            Free(child, isActive && child.IsActive);
    }
}
