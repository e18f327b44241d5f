using System.Diagnostics.CodeAnalysis;

namespace Lirra.Runtime;

/// <summary>
/// What can be destroyed while others still hold a reference to it: objects and their components.
/// Ask every reference that may have gone with <see cref="Existence.Exists"/>; a plain null test is not enough.
/// </summary>
public abstract class Entity
{
    /// <summary>True from the moment the destruction took effect (not from the call of Destroy).</summary>
    public bool IsGone { get; internal set; }
}

public static class Existence
{
    /// <summary>True when the reference is set and what it points to has not been destroyed.</summary>
    public static bool Exists([NotNullWhen(true)] this Entity? entity) => entity is { IsGone: false };

    /// <summary>The entity, or null when it is gone: for <c>a.OrNone()?.Member</c>.</summary>
    public static T? OrNone<T>(this T? entity) where T : Entity => entity is { IsGone: false } ? entity : null;
}
