namespace Lirra.Game;

// Help for a player who hesitates.
public sealed partial class SessionAssistant
{
    public void ShowCustomHint(Move move) => Hint.ForceShow(move);
    public Move? GetBestMove() => throw new NotImplementedException();

    /// <summary>The larger, the better a mix of two special pieces; 0 for any other move.</summary>
    public int GetMixHintPriority(Move move) => throw new NotImplementedException();

    public int GetMostFrequentSimpleChipColour() => throw new NotImplementedException();
}
