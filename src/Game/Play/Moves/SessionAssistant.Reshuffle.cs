namespace Lirra.Game;

// A board without a possible move is mixed anew.
public sealed partial class SessionAssistant
{
    public bool IsThereAnyMoves() => throw new NotImplementedException();

    /// <summary>Rearranges the plain pieces at once.</summary>
    /// <returns>those that no longer stand in the middle of their slots</returns>
    public List<Chip> Reshuffle() => throw new NotImplementedException();

    public void RawShuffle(List<Slot> slots) => throw new NotImplementedException();
    public IEnumerator ShuffleRoutine() => throw new NotImplementedException();

    /// <param name="force">also when there is a move</param>
    public IEnumerator Shuffle(bool force) => throw new NotImplementedException();
}
