namespace Lirra.Game;

/// <summary>Finds the matches on the board, and the moves that would make some.</summary>
public static class MatchAnalizator
{
    /// <summary>All matches of the board; those that overlap are all listed.</summary>
    public static List<Solution> FindSolutions() => throw new NotImplementedException();

    public static Solution? MatchAnaliz(Slot slot) => throw new NotImplementedException();
    public static Solution? MatchSquareAnaliz(Slot slot) => throw new NotImplementedException();

    /// <param name="waiting">a piece that belongs to a match is still moving: ask again later</param>
    public static List<Solution> FindFallSolutions(Slot slot, out bool waiting) => throw new NotImplementedException();

    public static Solution? FallAnaliz(Slot slot, out bool waiting) => throw new NotImplementedException();
    public static Solution? FallSquareAnaliz(Slot slot, out bool waiting) => throw new NotImplementedException();

    /// <param name="onlyFirst">stop as soon as there is one</param>
    /// <param name="allChipsStates">try turning cross bombs both ways</param>
    public static List<Move> FindMoves(bool onlyFirst, bool allChipsStates) => throw new NotImplementedException();

    public static bool CalculateSolution(Move move) => throw new NotImplementedException();
    public static Move? CalculateCombo(Slot from, Slot to) => throw new NotImplementedException();
}
