namespace Lirra.Game;

// Taps and swipes of the player on the board.
public sealed partial class Slot
{
    public delegate void OnSlotTouchDelegate(Slot slot);

    /// <summary>Told of every slot that is tapped or swiped.</summary>
    public static OnSlotTouchDelegate onSlotTouching = static _ => { };

    static Slot? selected;

    /// <summary>The slot that a first tap has marked.</summary>
    public static Slot? slotSelected { get => selected.OrNone(); private set => selected = value; }

    /// <summary>A tap (<c>Null</c>) or a swipe towards a side.</summary>
    public static void Swap(Slot? slot, Side side)
    {
        var session = SessionAssistant.main;
        if (!session.isPlaying || !session.interaction || session.needNextField || session.State != SessionAssistant.SessionState.Interaction)
            return;
        if (slot != null)
        {
            slot.chip?.onChipTouching();
            onSlotTouching(slot);
        }

        var repeat = false;
        if (slotSelected is { } marked)
        {
            if (slot != null && side == Side.Null)
                if (slot.coord.Magnitude(marked.coord) == 1)
                {
                    // The second tap, on a neighbour, is a swipe from the first.
                    side = slot.x == marked.x
                        ? slot.y >= marked.y ? Side.Top : Side.Bottom
                        : slot.x >= marked.x ? Side.Right : Side.Left;
                    slot = marked;
                }
                else
                    repeat = slot == marked;
            SlotUnselect();
        }
        if (slot == null)
            return;
        if (side != Side.Null)
        {
            session.SwipeByPlayer(slot, side, false, false);
            return;
        }
        if (!repeat || slot.chip?.IsBooster() != true)
            AudioAssistant.SFX.TouchingSlot(slot);
        if (slot.holder.IsBlocked(withDestroying: false) || slot.chip is not { } piece || !piece.logic.IsSwappable())
            return;
        if (repeat)
            session.TouchByPlayer(piece, false);
        else
            SlotSelect(slot);
    }

    public static void SlotSelect(Slot slot)
    {
        Assets.Copy("SlotSelect", slot.Object).Name = "SlotSelect";
        slotSelected = slot;
    }

    public static void SlotUnselect()
    {
        if (slotSelected is not { } slot)
            return;
        slot.Object.Child("SlotSelect")?.Destroy();
        slotSelected = null;
    }
}
