namespace Lirra.Runtime;

/// <summary>
/// An event that a designer can bind in a template (<c>onClick="../..:SettingsPopup.Open(sound)"</c>) and code can join.
/// Bound methods come first, then listeners in the order in which they joined. Who joins or leaves during a call is
/// heard from the next one on.
/// </summary>
public sealed class Signal
{
    readonly record struct Binding(Component Target, string Method, object? Argument);

    Binding[] bindings = [];
    Action[] listeners = [];

    public int Count => bindings.Length + listeners.Length;

    public void Add(Action listener) => listeners = [.. listeners, listener];

    public void Remove(Action listener)
    {
        var at = Array.LastIndexOf(listeners, listener);
        if (at >= 0)
            listeners = [.. listeners[..at], .. listeners[(at + 1)..]];
    }

    /// <summary>Drops the listeners that code added; authored bindings stay.</summary>
    public void Clear() => listeners = [];

    public void Invoke()
    {
        foreach (var binding in bindings)
            if (!binding.Target.IsGone)
                Messages.Call(binding.Target, binding.Method, binding.Argument);
        foreach (var listener in listeners)
            listener();
    }

    internal void Bind(Component target, string method, object? argument) => bindings = [.. bindings, new(target, method, argument)];

    internal void CopyBindings(Signal to, Func<Entity, Entity> twin)
    {
        foreach (var binding in bindings)
            to.Bind((Component)twin(binding.Target), binding.Method, binding.Argument is Entity entity ? twin(entity) : binding.Argument);
    }
}
