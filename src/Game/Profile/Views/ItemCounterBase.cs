namespace Lirra.Game;

/// <summary>Shows how much the player has of an item, without what is still on its way to the counter.</summary>
public abstract class ItemCounterBase : Component
{
    protected readonly ProtectedLong _count = new();
    long _diff;
    bool _initialized;

    public abstract long GetRealCount();

    public virtual void Refresh() => Initialize();

    public abstract string GetID();

    protected override void OnCreate() => Initialize();

    public virtual void Initialize()
    {
        if (_initialized)
            return;
        _initialized = true;
    }

    /// <summary>What the counter shows.</summary>
    public virtual long GetModifiedCount() => _count.Value + _diff;

    public long GetDiff() => _diff;

    /// <summary>Releases what was held back.</summary>
    public void AddDiff(long amount)
    {
        _diff += amount;
        Refresh();
    }

    /// <summary>Holds an amount back that the profile already has.</summary>
    public void SubtractDiff(long amount)
    {
        _diff -= amount;
        Refresh();
    }

    public void ResetDiff() => _diff = 0;
}
