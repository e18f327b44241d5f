namespace Lirra.Game;

/// <summary>Turns what the pointer does over the board into taps and swipes.</summary>
public sealed partial class ControlAssistant : AssistantSingleton<ControlAssistant>
{
    /// <summary>Hears every gesture: a slot with a side for a swipe, a slot with none for a tap, nothing at a gesture's end.</summary>
    public static event Action<Slot?, Side> swap = static (_, _) => { };

    /// <summary>The board's camera.</summary>
    public Camera? controlCamera;

    readonly List<Slot> slotsFilter = [];
    Slot? pressingSlot;
    Vector2 pressPoint;
    bool _swapOnly;

    /// <summary>A swipe of a piece that the river still carries: it counts when the piece has arrived.</summary>
    (Slot Slot, Side Side)? early;

    /// <summary>The player may touch the board.</summary>
    public bool InputEnabled { get; set; }

    protected override void OnCreate()
    {
        InputEnabled = true;
        swap -= Slot.Swap;
        swap += Slot.Swap;
    }

    /// <summary>Only these slots can be pressed, and only towards them can be swiped.</summary>
    public void AddFilter(IEnumerable<Slot> slots) => slotsFilter.AddRange(slots);

    public void ResetFilter() => slotsFilter.Clear();

    /// <summary>None: all.</summary>
    public IReadOnlyList<Slot> AllowedSlots => slotsFilter;

    /// <summary>No taps, only swipes.</summary>
    public void SetSwapOnly(bool swapOnly) => _swapOnly = swapOnly;

    public Slot? GetPressingSlot() => pressingSlot.OrNone();

    /// <summary>The slot under the pointer now, or the one to which the river carries what is seen there.</summary>
    public Slot? GetSlotFromTouch()
        => GetSlot(Pointer.Position) is { } slot ? TeaRiver.FindOwner(slot, controlCamera!.ToWorld(Pointer.Position)) : null;

    Collider? GetHit(Vector2 pixel) => controlCamera.Exists() ? Picking.At(controlCamera, pixel) : null;

    Slot? GetSlot(Vector2 pixel) => SlotOf(GetHit(pixel));

    /// <summary>A portal lies over a part of its slot's piece, and leaves that to the finger.</summary>
    static Slot? SlotOf(Collider? hit) => hit?.Get<Slot>() ?? hit?.Get<TeleportView>()?.GetAbove<Slot>();

    protected override void Step()
    {
        if (Clock.Scale == 0 || !InputEnabled || !SessionAssistant.main.isPlaying)
            return;
        if (early is var (slot, side) && !TeaRiver.IsCarrying(slot))
        {
            early = null;
            if (slot.Exists())
                swap(slot, side);
        }
        if (Pointer.WentDown && !Press())
            return;
        if (Pointer.IsDown && pressingSlot.Exists())
            Hold(pressingSlot);
        if (Pointer.WentUp)
            Release();
        else if (!Pointer.IsDown)
            pressingSlot = null;        // let go while the board took no moves
    }

    /// <returns>false when the press went to a window or button: nothing more happens on the board</returns>
    bool Press()
    {
        early = null;
        if (Pointer.IsOverInterface(Pointer.Mouse) || Pointer.IsOverInterface(0))
        {
            if (pressingSlot != null)
                swap(null, Side.Null);
            pressingSlot = null;
            return false;
        }
        pressingSlot = null;
        if (GetHit(Pointer.Position) is not { } hit)
            return true;
        if (SlotOf(hit) is { visible: true } slot && slot.Object.Parent == FieldAssistant.main.currentField?.folder && IsAllowed(slot))
        {
            pressingSlot = TeaRiver.FindOwner(slot, controlCamera!.ToWorld(Pointer.Position));
            pressPoint = Pointer.Position;
        }
        if (hit.Object.PoseTint.A > 0)          // in a very wide window the next field lies there unseen
            hit.Object.Get<ITouch>()?.OnTouch();
        return true;
    }

    bool IsAllowed(Slot? slot) => slotsFilter.Count == 0 || slot != null && slotsFilter.Contains(slot);

    /// <summary>Half a slot's way makes it a swipe; a diagonal one goes up or down.</summary>
    void Hold(Slot slot)
    {
        var way = Pointer.Position - pressPoint;
        if (way == Vector2.Zero || MeasureOnBoard(way) <= ProjectParameters.main.slot_offset * .5f)
            return;
        LetGo();        // before the clip of a refused swipe
        if (slot.chip is { interactionLocked: < 1 })
        {
            var side = MathF.Abs(way.Y) >= MathF.Abs(way.X)
                ? way.Y > 0 ? Side.Top : Side.Bottom
                : way.X > 0 ? Side.Right : Side.Left;
            if (IsAllowed(slot[side]))
                if (TeaRiver.IsCarrying(slot))
                    early = (slot, side);
                else
                    swap(slot, side);
        }
        pressingSlot = null;
    }

    /// <summary>The length of a way on the screen in the board's own units, whatever its zoom.</summary>
    float MeasureOnBoard(Vector2 way)
    {
        var (camera, folder) = (controlCamera!, FieldAssistant.main.currentField!.folder!);
        return Vector3.Distance(folder.ToLocal(camera.ToWorld(way)), folder.ToLocal(camera.ToWorld(Vector2.Zero)));
    }

    void Release()
    {
        if (pressingSlot.OrNone() is { } slot)
            if (slot.chip is { interactionLocked: < 1 } && !_swapOnly || slot.IsPartOfAnArea())
            {
                if (GetSlot(Pointer.Position) == slot)
                {
                    pressingSlot = null;
                    swap(slot, Side.Null);
                    return;
                }
            }
            else if (!_swapOnly)
                AudioAssistant.SFX.TouchingSlot(slot);
        pressingSlot = null;
        swap(null, Side.Null);
    }
}
