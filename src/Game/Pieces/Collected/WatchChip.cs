/*
 * Keeps the side at which the watch can be hit and turns it clockwise between moves.
 * ChangeActiveSides is one loop for the board: it waits for a move and for rest, collects the
 * watches with FindFree and starts TurnRoutine in each through ChangeActiveSide. Which are ready
 * follows from createAfterSwapEvent, set by SetActive and OnSlotGravityChanged from the session's
 * move counter.
 */
namespace Lirra.Game;

/// <summary>A watch whose hand points to one side: only a match there reaches it. After each move it turns by a quarter.</summary>
public sealed class WatchChip : CollectedChip, IActivation, ISlotGravityChanged
{
    /// <summary>
    /// No move counter is above this, so the comparison in FindFree leaves the watch out.
    /// </summary>
    const int Never = int.MaxValue;

    /// <summary>Seconds for which a new one stands still, and those of a turn.</summary>
    const float Rest = 1.5f, TurnTime = .2f;

    static readonly string[] clipNames = ["Destroying"];
    /// <summary>
    /// Clockwise, as NextActiveSide steps through it; _activeSide is an index into it.
    /// </summary>
    static readonly Side[] sides = [Side.Top, Side.Right, Side.Bottom, Side.Left];

    public Sprite? left, right, top, bottom;

    int _activeSide;
    double bornTime;

    /// <summary>The move since which it lies free; it turns after later ones.</summary>
    int createAfterSwapEvent = Never;

    public bool isChangingActiveSide { get; private set; }

    public Side activeSide => sides[_activeSide];

    public override string GetChipType() => "WatchChip";
    public override IReadOnlyList<string> GetClipNames() => clipNames;
    public override bool IsSwappable() => false;
    public override bool CanBeCrushedByNearSlot(Side side) => side == activeSide;

    /// <summary>
    /// A side that isn't among the four, for which IndexOf gives -1, is replaced by a random one.
    /// </summary>
    public override void SetData(SlotSettings.ChipData chipData)
        => _activeSide = Array.IndexOf(sides, chipData.side) is var index and >= 0 ? index : Dice.Range(0, sides.Length);

    protected override void OnCreate() => bornTime = Clock.UnscaledNow;
    protected override void OnStart() => Show();

    void Show()
    {
        if (chip.gfx.GetBelow<SpriteView>() is { } picture)
            picture.Sprite = activeSide switch { Side.Top => top, Side.Right => right, Side.Bottom => bottom, _ => left };
    }

    public void SetActive(bool value)
    {
        if (value)
            OnSlotGravityChanged();
        else
            createAfterSwapEvent = Never;
    }

    /// <summary>
    /// If it comes free when the counter is 7, it rests while that is still 7 and turns after move
    /// 8; without gravity in its slot it doesn't turn.
    /// </summary>
    public void OnSlotGravityChanged() => createAfterSwapEvent = chip.slot?.slotGravity.enabled == true ? SessionAssistant.main.swapEvent : Never;

    public void ChangeActiveSide()
    {
        // A new one isn't turned later instead: it misses this move's turn.
        if (!isChangingActiveSide && Clock.UnscaledNow - bornTime >= Rest)
            StartRoutine(TurnRoutine());
    }

    IEnumerator TurnRoutine()
    {
        isChangingActiveSide = true;
        chip.Play("WatchTurn");
        yield return Wait.Seconds(TurnTime);
        // Until here a match counts for the old side.
        NextActiveSide();
        isChangingActiveSide = false;
    }

    public void NextActiveSide()
    {
        // From Left, index 3, it goes on to (3 + 1) % 4 = 0, Top.
        _activeSide = (_activeSide + 1) % sides.Length;
        Show();
    }

    public override IEnumerator Destroying(string affectorType)
    {
        chip.busy = true;
        chip.destroying = true;
        AudioAssistant.main.Shot("WatchTouch");
        yield return Wait.Seconds(.2f);
        chip.ParentRemove();
        Tumbling.BringToFront(Object);
        if (Targets.main.IsTargetActive(FieldTarget.WatchChip) && ChipTargetBar.main is { } bar)
        {
            chip.ResetImpulse();
            yield return bar.GameObjectToTargetBarRoutine(Object, FieldTarget.WatchChip, false);
        }
        else
            yield return Tumbling.Run(chip);
        Object.Destroy();
    }

    /// <summary>Turns all watches that lie free after each move, once the board rests.</summary>
    public static IEnumerator ChangeActiveSides()
    {
        var session = SessionAssistant.main;
        var last = session.swapEvent;
        yield return Wait.Seconds(1);
        while (true)
        {
            yield return Utils.WaitFor(() => session.swapEvent > last, .1f);
            yield return session.WaitForRest(.1f);
            // Read again after the rest, so two moves made in quick succession give one turn. It
            // comes before the check for an empty list, so that the loop waits for a new move
            // there too.
            last = session.swapEvent;
            var watches = FindFree();
            if (watches.Count == 0)
                continue;
            AudioAssistant.main.Shot("WatchChangeActiveSide");
            foreach (var watch in watches)
                watch.ChangeActiveSide();
            // Those that are gone or breaking are let through, as their flag may never be cleared.
            yield return Utils.WaitFor(() => watches.TrueForAll(static watch => !watch.Exists() || watch.chip.destroying || !watch.isChangingActiveSide), .1f);
        }
    }

    static List<WatchChip> FindFree()
    {
        var free = new List<WatchChip>();
        foreach (var piece in FieldAssistant.main.currentField?.cacheObjects.GetObjects<Chip>(ObjectTypeOnField.WatchChip, withDestroying: true) ?? [])
            if (piece is { destroying: false, slot: { visible: true } slot, logic: WatchChip watch } && !slot.holder.IsBlocked(withDestroying: true)
                && watch.createAfterSwapEvent < SessionAssistant.main.swapEvent)
                free.Add(watch);
        return free;
    }
}
