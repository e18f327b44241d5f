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

    /// <summary>What everything that the move clears is worth.</summary>
    public int potencial;

    public bool InSinglePlace => from == to;

    public Move GetClone() => (Move)MemberwiseClone();

    /// <summary>Tries the move on the board; <see cref="UnAnalizSwap"/> must follow before anything else moves.</summary>
    public void AnalizSwap() => throw new NotImplementedException();

    public void UnAnalizSwap() => throw new NotImplementedException();
}
