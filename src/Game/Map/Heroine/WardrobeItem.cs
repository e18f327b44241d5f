namespace Lirra.Game;

/// <summary>Something that the heroine wears: a skin of her figure, named as the item.</summary>
public sealed class WardrobeItem : InventoryObject
{
    public enum WardrobeType { None = 0, Hat = 1 }

    public WardrobeType wardrobeType;
}
