namespace Lirra.Game;

/// <summary>Something that the player could do now: swap two neighbours or tap a special piece.</summary>
public sealed class Move
{
    public int2? from;

    /// <summary>The same as <see cref="from"/>, or none, for a tap.</summary>
    public int2? to;

    /// <summary>The way in which <see cref="crossBomb"/> must lie for the move to do what it was rated for.</summary>
    public bool crossBombDirection;

    public CrossBomb? crossBomb;

    /// <summary>The best match that the move makes.</summary>
    public Solution? solution;

    /// <summary>What everything that the move clears is worth. The best pairs of special pieces lie near the largest int, and a duel adds to that.</summary>
    public long potencial;

    Slot? sFrom, sTo;

    public bool InSinglePlace => from == to;

    public Move GetClone() => (Move)MemberwiseClone();

    /// <summary>
    /// Tries the move: the two pieces stand in each other's slots, marked as moved, without anything being drawn or told.
    /// <see cref="UnAnalizSwap()"/> must follow before anything else looks at the board.
    /// </summary>
    public void AnalizSwap() => AnalizSwap(Slot.GetSlot(from!.Value)!, Slot.GetSlot(to!.Value)!);

    /// <summary>Takes the trial back. What the two pieces remembered of an earlier partner is lost.</summary>
    public void UnAnalizSwap() => UnAnalizSwap(Slot.GetSlot(from!.Value)!, Slot.GetSlot(to!.Value)!);

    internal void AnalizSwap(Slot a, Slot b)
    {
        Exchange(a, b);
        sFrom = Mark(a, b);
        sTo = Mark(b, a);
    }

    internal void UnAnalizSwap(Slot a, Slot b)
    {
        Exchange(a, b);
        Restore(a, sTo);
        Restore(b, sFrom);
        sFrom = sTo = null;
    }

    static void Exchange(Slot a, Slot b)
    {
        var (pieceA, pieceB) = (a.chip, b.chip);
        a.Lend(pieceB);
        b.Lend(pieceA);
    }

    static Slot? Mark(Slot slot, Slot cameFrom)
    {
        if (slot.chip is not { } piece)
            return null;
        var before = piece.swapInfo.swapFrom;
        piece.swapInfo.swapFrom = cameFrom;
        if (slot != cameFrom && cameFrom.chip is { } partner)
            piece.swapInfo.anotherChip.SetChip(partner);
        return before;
    }

    static void Restore(Slot slot, Slot? swapFrom)
    {
        if (slot.chip is not { } piece)
            return;
        piece.swapInfo.swapFrom = swapFrom;
        piece.swapInfo.anotherChip.Reset();
    }
}
