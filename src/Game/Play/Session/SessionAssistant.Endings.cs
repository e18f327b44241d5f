namespace Lirra.Game;

// Everything that ends a level other than the win, and what the player can buy to go on.
public sealed partial class SessionAssistant
{
    /// <summary>What is offered next when moves or time run out.</summary>
    public ExtraPayment? GetExtraPayment() => extraPayments.Count == 0 ? null : extraPayments[Math.Min(extraPaymentIndex, extraPayments.Count - 1)];

    /// <param name="force">without paying</param>
    public void AddExtraMoves(bool force) => throw new NotImplementedException();

    /// <param name="force">without paying</param>
    public void AddExtraTime(bool force) => throw new NotImplementedException();

    public void Continue() => throw new NotImplementedException();

    /// <param name="noMoreMoves">the moves ran out; otherwise the player wants to leave</param>
    public void StartGiveUp(bool noMoreMoves) => throw new NotImplementedException();

    public void ConfirmGiveUp() => throw new NotImplementedException();
    public void CancelGiveUp() => throw new NotImplementedException();
    public IEnumerator LoseRoutine() => throw new NotImplementedException();

    /// <summary>Leaves the level before the first move, as if it had not been started.</summary>
    public void Quit() => throw new NotImplementedException();

    public void RestartLevel() => throw new NotImplementedException();
    public void PlayNextLevel() => throw new NotImplementedException();
    public void YouWin() => throw new NotImplementedException();
    public IEnumerator HideAndRemoveFieldsRoutine() => throw new NotImplementedException();
    public void FinishSession() => throw new NotImplementedException();
}
