namespace Lirra.Game;

/// <summary>Links an object to the mask that cuts it: the mask itself, or a mark on objects elsewhere in the tree.</summary>
public class SpriteMaskingComponent : Component
{
    [NotAuthored] public TrueSpriteMask? owner;

    public virtual bool isEnabled => owner.Exists() && owner.Enabled;

    public virtual void doUpdateSprite(GameObject transform, Comparison comparison, int stencil)
    {
        if (owner.Exists())
            owner.doUpdateSprite(transform, comparison, stencil);
    }
}

/// <summary>The picture beside it becomes a part of the mask's shape.</summary>
public sealed class SpriteMaskingPart : Component;
