namespace Lirra.Game;

/// <summary>Turns what the pointer does over the board into taps and swipes.</summary>
public sealed class ControlAssistant : AssistantSingleton<ControlAssistant>
{
    /// <summary>Hears every gesture: a slot with a side for a swipe, a slot with none for a tap, nothing at a gesture's end.</summary>
    public static event Action<Slot?, Side> swap = static (_, _) => { };

    public bool InputEnabled { get; set; }

    readonly List<Slot> slotsFilter = [];
    Slot? pressingSlot;
    bool _swapOnly;

    /// <summary>Only these slots can be pressed, and only towards them can be swiped.</summary>
    public void AddFilter(IEnumerable<Slot> slots) => slotsFilter.AddRange(slots);

    public void ResetFilter() => slotsFilter.Clear();

    /// <summary>No taps, only swipes.</summary>
    public void SetSwapOnly(bool swapOnly) => _swapOnly = swapOnly;

    public Slot? GetPressingSlot() => _swapOnly ? null : pressingSlot;

    /// <summary>The slot under the pointer now.</summary>
    public Slot? GetSlotFromTouch() => null;

    void Send(Slot? slot, Side side) => swap(pressingSlot = slot, side);
}
