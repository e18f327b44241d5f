namespace Lirra.Game;

/// <summary>
/// Shows how much the player has of an item, less what is still on its way to the counter: a reward is in the profile at once,
/// and its icons fly later.
/// </summary>
public abstract class ItemCounterBase : Component
{
    protected Label? _label;
    protected readonly ProtectedLong _count = new();
    long _diff;
    bool _initialized;

    public abstract long GetRealCount();

    public virtual void Refresh() => Initialize();

    /// <summary>The item's id.</summary>
    public abstract string GetID();

    protected override void OnCreate() => Initialize();

    public virtual void Initialize()
    {
        if (_initialized)
            return;
        _initialized = true;
        _label = Get<Label>();
    }

    /// <summary>What the counter shows.</summary>
    public virtual long GetModifiedCount() => _count.Value + _diff;

    public long GetDiff() => _diff;

    /// <summary>Something has landed.</summary>
    public void AddDiff(long amount)
    {
        _diff += amount;
        Refresh();
    }

    /// <summary>Something is on its way.</summary>
    public void SubtractDiff(long amount)
    {
        _diff -= amount;
        Refresh();
    }

    public void ResetDiff() => _diff = 0;
}
