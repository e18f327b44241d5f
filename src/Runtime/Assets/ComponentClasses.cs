using System.Collections.Concurrent;
using System.Reflection;
using System.Runtime.CompilerServices;

namespace Lirra.Runtime;

/// <summary>Component classes by the name that scenes and templates use.</summary>
public static class ComponentClasses
{
    static readonly Dictionary<string, Type> classes = [], records = [];
    static readonly HashSet<Assembly> read = [];
    static readonly ConcurrentDictionary<Type, Func<Component>> makers = [];

    /// <summary>Makes the component classes of a program known; the runtime's own always are.</summary>
    public static void Include(Assembly assembly)
    {
        lock (classes)
            if (read.Add(assembly))
            {
                // The program's module initialisers register the value types that its components are written with.
                RuntimeHelpers.RunModuleConstructor(assembly.ManifestModule.ModuleHandle);
                foreach (var type in assembly.GetTypes())
                    if (!type.IsAbstract && !type.IsGenericTypeDefinition)
                        if (typeof(Component).IsAssignableFrom(type))
                            classes[type.IsNested ? $"{type.DeclaringType!.Name}.{type.Name}" : type.Name] = type;
                        else if (typeof(IOwnedRecord).IsAssignableFrom(type))
                            records[type.Name] = type;
            }
    }

    internal static Type Find(Markup element)
    {
        Include(typeof(ComponentClasses).Assembly);
        if (Assembly.GetEntryAssembly() is { } program)
            Include(program);
        lock (classes)
            return classes.TryGetValue(element.Name, out var type) ? type : throw new AssetException(element, $"there is no component class '{element.Name}'");
    }

    /// <summary>The class that an item of a list names, where the list takes several classes.</summary>
    internal static Type FindRecord(Markup element, Type kind)
    {
        lock (classes)
            return records.TryGetValue(element.Name, out var type) && kind.IsAssignableFrom(type) ? type
                : throw new AssetException(element, $"there is no {kind.Name} '{element.Name}': there are "
                    + string.Join(", ", records.Where(record => kind.IsAssignableFrom(record.Value)).Select(record => record.Key).Order()));
    }

    /// <summary>One for each class: the second call compiles it.</summary>
    internal static Func<Component> Maker(Type type) => makers.GetOrAdd(type, static type =>
    {
        var constructor = type.GetConstructor(Type.EmptyTypes) ?? throw new InvalidOperationException($"{type.Name} needs a public constructor without arguments");
        var invoker = ConstructorInvoker.Create(constructor);
        return () => (Component)invoker.Invoke();
    });
}
