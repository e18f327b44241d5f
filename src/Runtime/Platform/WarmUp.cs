using System.Reflection;
using System.Runtime.CompilerServices;

namespace Lirra.Runtime;

/// <summary>
/// Unless a program was compiled when it was published, each method is when it is first called: the first explosion and the first win
/// come late. This does it beforehand, beside the frames in which the loading page is seen, and reads what nobody has needed yet.
/// </summary>
public static class WarmUp
{
    const BindingFlags Own = BindingFlags.DeclaredOnly | BindingFlags.Instance | BindingFlags.Static | BindingFlags.Public | BindingFlags.NonPublic;

    public static void Begin(params Assembly[] assemblies)
        => new Thread(() => TryRun(assemblies)) { IsBackground = true, Priority = ThreadPriority.BelowNormal, Name = "Warm-up" }.Start();

    static void TryRun(Assembly[] assemblies)
    {
        try
        {
            Assets.ReadAhead();
            Compile(assemblies);
            SoundSheet.ReadAhead();
            new GenericCode(assemblies).Prepare();
        }
        catch (Exception error)             // the game runs without it, too
        {
            Log.Info($"The rest is read and compiled only when it is needed: {error.Message}");
        }
    }

    internal static void Run(Assembly[] assemblies)
    {
        Compile(assemblies);
        new GenericCode(assemblies).Prepare();
    }

    static void Compile(Assembly[] assemblies)
    {
        foreach (var type in assemblies.SelectMany(static assembly => assembly.GetTypes()))
            foreach (var method in type.GetMethods(Own).Concat<MethodBase>(type.GetConstructors(Own)))
                if (HasCode(method) && !method.ContainsGenericParameters && !type.ContainsGenericParameters)
                    Prepare(method);
    }

    internal static bool HasCode(MethodBase method) => !method.IsAbstract && (method.Attributes & MethodAttributes.PinvokeImpl) == 0
        && (method.MethodImplementationFlags & (MethodImplAttributes.InternalCall | MethodImplAttributes.Runtime)) == 0;

    internal static void Prepare(MethodBase method)
    {
        try
        {
            method.MethodHandle.GetFunctionPointer();       // without one, what is called through an interface is left out: the steps of all routines
            if (method.DeclaringType is { IsGenericType: true } || method.IsGenericMethod)
                RuntimeHelpers.PrepareMethod(method.MethodHandle, [.. ArgumentsOf(method).Select(static type => type.TypeHandle)]);
            else
                RuntimeHelpers.PrepareMethod(method.MethodHandle);
        }
        catch (Exception error)
        {
            Log.Info($"{method.DeclaringType}.{method.Name} is compiled only when it is called: {error.Message}");
        }
    }

    /// <summary>What stands for the parameters of its class, then for its own.</summary>
    internal static IEnumerable<Type> ArgumentsOf(MethodBase method)
        => (method.DeclaringType?.GetGenericArguments() ?? []).Concat(method.IsGenericMethod ? method.GetGenericArguments() : []);
}
