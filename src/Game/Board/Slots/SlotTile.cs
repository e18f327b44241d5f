namespace Lirra.Game;

/// <summary>The ground of a slot: light and dark ones alternate like a chequer.</summary>
public sealed class SlotTile : Component
{
    public Sprite? light, dark;

    protected override void OnStart()
    {
        if (GetAbove<Slot>() is { } slot)
            Get<SpriteView>()!.Sprite = (slot.x + slot.y) % 2 == 0 ? light : dark;
    }
}
