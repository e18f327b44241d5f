namespace Lirra.Game;

/// <summary>Savings that fill with played levels.</summary>
public sealed class Safes : IMechanic
{
    public enum ProcessType { None = 0, LevelComplete = 1 }

    public IEnumerator Process(ProcessType type)
    {
        yield break;
    }
}
