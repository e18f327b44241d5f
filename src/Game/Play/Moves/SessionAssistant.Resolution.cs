namespace Lirra.Game;

// Matches become crushes, points and new special pieces; what falls afterwards matches again.
public sealed partial class SessionAssistant
{
    public IEnumerator FindingSolutionsRoutine() => throw new NotImplementedException();

    /// <returns>how many were resolved</returns>
    public int MatchSolutions(List<Solution> solutions) => throw new NotImplementedException();

    /// <summary>Smaller comes first.</summary>
    public int GetSolutionPriorityByCombination(Solution? solution) => throw new NotImplementedException();

    public void AddSolution(Solution s) => solutions.Add(s);

    /// <param name="s">units of score; ten points each</param>
    public void SetScore(float s) => score += (int)MathF.Round(scoreC * s);

    /// <summary>The number for a piece that moves now; larger is later.</summary>
    public int GetMovementID() => ++lastMovementId;

    /// <summary>What is left of the level's moves or time, 0 to 1.</summary>
    public float GetResource() => throw new NotImplementedException();

    /// <summary>A falling piece has landed.</summary>
    public void OnChipHitted(Chip chip) => throw new NotImplementedException();

    public IEnumerator FallSlotAnalizRoutine(Slot slot) => throw new NotImplementedException();

    /// <summary>How many pieces match where a piece has just been moved.</summary>
    public int CountSolutionOfMatching(Slot slotA, Chip chipB) => throw new NotImplementedException();
}
