namespace Lirra.Game;

/// <summary>Blockers made while the level is played raise what the level asks for.</summary>
public interface IIncrementTargetTotalCount
{
    void IncTotalCount(bool fireEvent);
}

static class BlockerCount
{
    /// <summary>One more of a kind has gone. A board that is taken away as a whole counts nothing.</summary>
    public static void Done(ISlotContent blocker, Func<SessionAssistant, ProtectedInt> counter, UIWords.Keys key)
    {
        if (blocker.objectOnField?.field is { isRemoved: true } || !SessionAssistant.main.Exists())
            return;
        counter(SessionAssistant.main).Value++;
        UIWords.main.FireEvent(key);
    }
}
