namespace Lirra.Game;

/// <summary>Savings that grow with played levels.</summary>
public sealed class Safes : IMechanic
{
    public enum ProcessType { None = 0, LevelComplete = 1 }

    /// <summary>Ends when the savings have shown their growth.</summary>
    public IEnumerator Process(ProcessType type)
    {
        yield break;
    }
}
