/*
 * Swaps the sprite on a dot's image to match the given state; values other than Selected and
 * Unlocked get the locked sprite, and without an image nothing happens.
 */
namespace Lirra.Game;

/// <summary>One dot below a carousel.</summary>
public sealed class ScrollCarouselBulb : Component
{
    public enum State { Locked, Unlocked, Selected }

    public Image? image;
    public Sprite? spriteSelected, spriteUnlocked, spriteLocked;

    public void SetState(State state)
    {
        if (image.Exists())
            image.Sprite = state switch
            {
                State.Selected => spriteSelected,
                State.Unlocked => spriteUnlocked,
                _ => spriteLocked,
            };
    }
}
