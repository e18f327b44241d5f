using System.Collections.Concurrent;
using System.Reflection;

namespace Lirra.Runtime;

/// <summary>Methods of components found by name, for messages and authored bindings.</summary>
static class Messages
{
    static readonly ConcurrentDictionary<(Type, string), MethodInfo?> Found = [];

    public static bool Call(Component target, string method, object? argument)
    {
        if (Find(target.GetType(), method) is not { } found)
            return false;
        try
        {
            found.Invoke(target, found.GetParameters().Length == 0 ? null : [argument]);
        }
        catch (TargetInvocationException error)
        {
            Log.Error(target, error.InnerException!);
        }
        return true;
    }

    /// <summary>The method of that name with at most one parameter, the nearest class first.</summary>
    public static MethodInfo? Find(Type type, string method) => Found.GetOrAdd((type, method), static key =>
    {
        for (var at = key.Item1; at != null && at != typeof(Component); at = at.BaseType)
            foreach (var candidate in at.GetMethods(BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.DeclaredOnly))
                if (candidate.Name == key.Item2 && candidate.GetParameters().Length <= 1)
                    return candidate;
        return null;
    });
}
