/*
 * Looks up by reflection which of Component's virtual steps a class overrides, and its animation
 * stage, and caches the answer by type because Component's constructor asks for it each time.
 */
using System.Collections.Concurrent;
using System.Reflection;

namespace Lirra.Runtime;

/// <summary>Which steps a component class overrides, found once a class.</summary>
sealed class ComponentKind
{
    static readonly ConcurrentDictionary<Type, ComponentKind> Kinds = [];

    public readonly bool Steps, Late, Fixed, Animates, Starts, Focus, Quits;
    public readonly AnimationStage Stage;

    ComponentKind(Type type)
    {
        Steps = Overrides(type, "Step");
        Late = Overrides(type, "LateStep");
        Fixed = Overrides(type, "FixedStep");
        Animates = Overrides(type, "Animate");
        Starts = Overrides(type, "OnStart");
        Focus = Overrides(type, "OnFocus");
        Quits = Overrides(type, "OnQuit");
        // An attribute on a base class counts too; without one the class runs among the clips.
        Stage = type.GetCustomAttribute<AnimationStageAttribute>(true)?.Stage ?? AnimationStage.Clips;
    }

    public static ComponentKind Of(Type type) => Kinds.GetOrAdd(type, static t => new(t));

    /// <summary>
    /// An override inherited from a class between Component and this type counts. The base
    /// definition must be Component's own, so a new method that merely shares the name does not.
    /// </summary>
    static bool Overrides(Type type, string method)
        => type.GetMethods(BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic).Any(found
            => found.Name == method && found.IsVirtual && found.DeclaringType != typeof(Component)
               && found.GetBaseDefinition().DeclaringType == typeof(Component));
}
