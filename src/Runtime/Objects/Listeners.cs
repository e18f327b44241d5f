namespace Lirra.Runtime;

/// <summary>Who listens to an event: called in the order in which they joined. Who joins or leaves during a call counts from the next one on.</summary>
public abstract class Listeners<TListener> where TListener : Delegate
{
    protected TListener[] All { get; private set; } = [];

    public void Add(TListener listener) => All = [.. All, listener];

    /// <summary>Takes out one registration; nothing when there is none.</summary>
    public void Remove(TListener listener)
    {
        var at = Array.LastIndexOf(All, listener);
        if (at >= 0)
            All = [.. All[..at], .. All[(at + 1)..]];
    }

    /// <summary>One that fails is named in the log: the others hear of it all the same, and whoever tells goes on.</summary>
    protected void Tell(Action<TListener> tell)
    {
        foreach (var listener in All)
            try
            {
                tell(listener);
            }
            catch (Exception error)
            {
                Log.Error(listener.Target as Component, error);
            }
    }
}

/// <summary>An event that tells one thing.</summary>
public abstract class News<T> : Listeners<Action<T>>
{
    public void Invoke(T news) => Tell(listener => listener(news));
}
