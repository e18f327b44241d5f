namespace Lirra.Game;

/// <summary>
/// A manager of which one lives for the whole run, reached through <see cref="main"/>. The constructor publishes it, so that
/// all managers of a scene can be reached before the first creation step runs.
/// </summary>
public abstract class AssistantSingleton<T> : Component where T : AssistantSingleton<T>
{
    static T? current;

    protected AssistantSingleton() => current = this as T;

    /// <summary>The one made last; null before the first and after its end.</summary>
    public static T main => current is { IsGone: false, Object: not { IsTemplate: true } } ? current : null!;
}
