namespace Lirra.Game;

/// <summary>The ground of a slot: light and dark ones alternate like a chequer.</summary>
public sealed class SlotTile : Component, ISlotEvents
{
    public Sprite? light, dark;

    /// <summary>Falls on what lies around the board.</summary>
    public GameObject? shadow;

    protected override void OnStart()
    {
        if (GetAbove<Slot>() is { } slot)
            Get<SpriteView>()!.Sprite = (slot.x + slot.y) % 2 == 0 ? light : dark;
    }

    /// <summary>Inside the board the tiles around hide the shadow; drawn all the same, those of a whole board cost more than its pieces.</summary>
    public void OnSlotShowed()
    {
        if (GetAbove<Slot>() is { } slot && shadow.Exists())
            shadow.IsActive = Utils.allSides.Any(side => slot[side] is not { outsideOfView: false });
    }

    public void OnSlotHided()
    {
    }
}
