namespace Lirra.Game;

// The player's gestures as moves, and the one test whether the board is at rest.
public sealed partial class SessionAssistant
{
    /// <param name="onlyForMatching">the swap stays also without a match</param>
    /// <param name="byAI">a move of the computer: costs nothing and passes the lock</param>
    public void SwipeByPlayer(Slot slot, Side side, bool onlyForMatching, bool byAI) => throw new NotImplementedException();

    /// <summary>Sets off a special piece.</summary>
    public void TouchByPlayer(Chip? chip, bool byAI) => throw new NotImplementedException();

    public void MoveByPlayer(Move move, bool onlyForMatching, bool byAI) => throw new NotImplementedException();
    public IEnumerator SwapByPlayerRoutine(Slot slotA, Side side, bool onlyForMatching, bool byAI) => throw new NotImplementedException();
    public void BoosterActivate(Slot slotA, bool byAI) => throw new NotImplementedException();

    /// <summary>Exchanges two pieces at once; they stay where they are drawn.</summary>
    public void Swap(Chip a, Chip b) => throw new NotImplementedException();

    public void MixChips(Chip a, Chip b) => throw new NotImplementedException();
    public void ClearSwapping() => _swapping.Clear();
    public bool IsSwaping() => swaping;
    public void EnableInteraction(bool enabled) => interaction = enabled;

    /// <summary>A level is being played and its board is at rest.</summary>
    public bool CanIWait() => false;

    public bool CanIWaitExclude(WaitCondition excludingConditionsFlags) => false;
    public IEnumerator AfterSwapRoutine() => throw new NotImplementedException();
}
