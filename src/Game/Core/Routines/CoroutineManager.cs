namespace Lirra.Game;

/// <summary>Runs routines one after another, each to its end, so that an object's animations never overlap.</summary>
public sealed class CoroutineManager : Component
{
    readonly List<IEnumerator> coroutines = [];
    readonly List<string?> tags = [];
    bool isRunning;

    /// <summary>Starts it inside the call when nothing else waits or runs.</summary>
    public void AddOrPlay(IEnumerator routine, string? tag = null)
    {
        coroutines.Add(routine);
        tags.Add(tag);
        if (!isRunning)
            StartRoutine(RunQueue());
    }

    /// <summary>Whether a routine with that tag waits or runs.</summary>
    public bool Have(string? tag) => tags.Contains(tag);

    public bool IsPlaying() => coroutines.Count > 0;

    IEnumerator RunQueue()
    {
        isRunning = true;
        while (coroutines.Count > 0)
        {
            yield return StartRoutine(coroutines[0]);
            coroutines.RemoveAt(0);
            tags.RemoveAt(0);
        }
        isRunning = false;
    }

    // The routines end with the object's activity, and what still waited belongs to a moment that has passed.
    protected override void OnDisable()
    {
        if (Object.IsActiveInTree)
            return;
        coroutines.Clear();
        tags.Clear();
        isRunning = false;
    }
}
