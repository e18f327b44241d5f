namespace Lirra.Game;

/// <summary>Base of components whose copies are counted, compared and destroyed together.</summary>
public abstract class ILiveContent : Component
{
    public static List<ILiveContent> all { get; } = [];

    internal GameObject? _original;

    /// <summary>The template that it was copied from.</summary>
    public GameObject? original => _original;

    /// <summary>Once, when the copy joins <see cref="all"/>.</summary>
    public virtual void Initialize() { }

    /// <summary>Before its object is destroyed by <see cref="Kill"/>.</summary>
    public virtual void OnKill() { }

    public static void Add(ILiveContent copy)
    {
        copy.Initialize();
        all.Add(copy);
    }

    public void Kill()
    {
        all.Remove(this);
        OnKill();
        Object.Destroy();
    }

    public static void KillEverything()
    {
        foreach (var copy in all.ToArray())
            if (copy.Exists())
                copy.Kill();
        all.Clear();
    }

    /// <summary>Whether both are the same template or copies of it.</summary>
    public bool EqualContent(ILiveContent? other)
    {
        if (!other.Exists())
            return false;
        if (ReferenceEquals(this, other))
            return true;
        if (original != null && other.original != null)
            return original == other.original;
        return other.original == Object || original == other.Object;
    }
}
