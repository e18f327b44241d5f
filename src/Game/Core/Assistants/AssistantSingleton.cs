namespace Lirra.Game;

/// <summary>
/// A manager of which one lives for the whole run, reached through <see cref="main"/>. The constructor publishes it, so that
/// all managers of a scene can be reached before the first creation step runs.
/// </summary>
public abstract class AssistantSingleton<T> : Component where T : AssistantSingleton<T>
{
    static T? current, before;

    protected AssistantSingleton()
    {
        if (IsLive(current))
            before = current;
        current = this as T;
    }

    static bool IsLive(T? manager) => manager is { IsGone: false, Object: not { IsTemplate: true } };

    /// <summary>The one made last; null before the first and after its end. One in a template that is only read doesn't count.</summary>
    public static T main => IsLive(current) ? current! : current is { IsGone: false } && IsLive(before) ? before! : null!;
}
