namespace Lirra.Runtime;

/// <summary>
/// An event that a designer can bind in a template (<c>onClick="../..:SettingsPopup.Open(sound)"</c>) and code can join.
/// Bound methods come first.
/// </summary>
public sealed class Signal : Listeners<Action>
{
    readonly record struct Binding(Component Target, string Method, object? Argument);

    Binding[] bindings = [];

    public void Invoke()
    {
        foreach (var binding in bindings)
            if (!binding.Target.IsGone)
                Messages.Call(binding.Target, binding.Method, binding.Argument);
        Tell(static listener => listener());
    }

    internal void Bind(Component target, string method, object? argument) => bindings = [.. bindings, new(target, method, argument)];

    internal void CopyBindings(Signal to, Func<Entity, Entity> twin)
    {
        foreach (var binding in bindings)
            to.Bind((Component)twin(binding.Target), binding.Method, binding.Argument is Entity entity ? twin(entity) : binding.Argument);
    }
}
