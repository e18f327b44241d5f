using System.Buffers.Binary;
using System.Reflection;
using System.Reflection.Emit;

namespace Lirra.Runtime;

/// <summary>
/// Generic code is compiled anew for each value type that it is used with, the system's lists and queries too. The assemblies name these
/// uses; this follows them, and what they call in turn.
/// </summary>
sealed class GenericCode(Assembly[] assemblies)
{
    const BindingFlags Own = BindingFlags.DeclaredOnly | BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic;

    /// <summary>Of a query and of what it sorts with. The rest is rare, and as much again as all that the game has itself.</summary>
    static readonly string[] called = ["MoveNext", "ToArray", "ToList", "Compare", "Equals", "GetHashCode"];

    // Tables of an assembly, as the first byte of a token.
    const int References = 0x0a, Instances = 0x2b;

    static readonly Dictionary<int, OperandType> operands = typeof(OpCodes).GetFields().Select(static field => (OpCode)field.GetValue(null)!)
        .ToDictionary(static code => (int)(ushort)code.Value, static code => code.OperandType);

    readonly HashSet<string> known = [];
    readonly Queue<MethodBase> found = [];

    public void Prepare()
    {
        foreach (var module in assemblies.Select(static assembly => assembly.ManifestModule))
            foreach (var table in (int[])[Instances, References])
                for (var token = table << 24 | 1; TryFind(module, token, null, null); token++)
                {
                }
        while (found.TryDequeue(out var method))
        {
            WarmUp.Prepare(method);
            Follow(method);
        }
    }

    /// <returns>false behind the table's end</returns>
    bool TryFind(Module module, int token, Type[]? ofClass, Type[]? ofMethod)
    {
        try
        {
            if (module.ResolveMember(token, ofClass, ofMethod) is MethodBase method)
                Note(method);
        }
        catch (ArgumentOutOfRangeException)
        {
            return false;
        }
        catch (Exception error) when (error is ArgumentException or BadImageFormatException or TypeLoadException or MissingMemberException or IOException)
        {
            // It lies in generic code itself, and is found where that is used; or in a library that this system does without.
        }
        return true;
    }

    void Note(MethodBase method)
    {
        var arguments = WarmUp.ArgumentsOf(method).ToArray();
        if (arguments.Length == 0 || method.ContainsGenericParameters || !WarmUp.HasCode(method) || !NeedsCode(method, arguments)
            || !known.Add($"{method.Module.Name} {method.MetadataToken} {string.Join(' ', arguments.Select(Shared))}"))
            return;
        found.Enqueue(method);
        if (method.DeclaringType!.TypeInitializer is { } first)
            Note(first);
        // What a query makes is only called through interfaces.
        if (method is ConstructorInfo { IsStatic: false, DeclaringType: { IsVisible: false } type })
            foreach (var other in type.GetMethods(Own))
                if (other.IsVirtual && called.Contains(other.Name))
                    Note(other);
    }

    /// <summary>For classes the system's own code is there already.</summary>
    bool NeedsCode(MethodBase method, Type[] arguments) => assemblies.Contains(method.Module.Assembly) || Array.Exists(arguments, static type => type.IsValueType);

    /// <summary>All classes share their code.</summary>
    static string Shared(Type type)
        => !type.IsValueType ? ""
            : type.IsGenericType ? $"{type.GetGenericTypeDefinition()}[{string.Join(' ', type.GetGenericArguments().Select(Shared))}]"
            : type.FullName!;

    void Follow(MethodBase method)
    {
        var code = method.GetMethodBody()?.GetILAsByteArray() ?? [];
        var ofClass = method.DeclaringType?.GetGenericArguments();
        var ofMethod = method.IsGenericMethod ? method.GetGenericArguments() : null;
        for (var at = 0; at < code.Length;)
        {
            var operation = (int)code[at++];
            if (operation == 0xfe)
                operation = operation << 8 | code[at++];
            var operand = code.AsSpan(at);
            switch (operands[operation])
            {
                case OperandType.InlineNone:
                    break;
                case OperandType.ShortInlineBrTarget or OperandType.ShortInlineI or OperandType.ShortInlineVar:
                    at += 1;
                    break;
                case OperandType.InlineVar:
                    at += 2;
                    break;
                case OperandType.InlineI8 or OperandType.InlineR:
                    at += 8;
                    break;
                case OperandType.InlineSwitch:
                    at += 4 + 4 * BinaryPrimitives.ReadInt32LittleEndian(operand);
                    break;
                case OperandType.InlineMethod:
                    TryFind(method.Module, BinaryPrimitives.ReadInt32LittleEndian(operand), ofClass, ofMethod);
                    at += 4;
                    break;
                default:
                    at += 4;
                    break;
            }
        }
    }
}
