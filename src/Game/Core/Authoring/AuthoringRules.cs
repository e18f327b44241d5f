/*
 * Checks authored settings by reflection and words each broken rule as a sentence. The public
 * Complaints hands each component of the tree to the private overload, which runs the rules of
 * each member and calls itself for nested records, putting the outer name in front at each level.
 * Both are iterators, so nothing is checked until the result is enumerated. Members finds the
 * fields and properties of a type once and keeps them in a static dictionary, which DefaultOf
 * reads too.
 */
using System.Collections.Concurrent;
using System.Reflection;

namespace Lirra.Game;

/// <summary>Finds authored settings that can't be meant: numbers out of their range, clips and sounds that don't exist.</summary>
public static class AuthoringRules
{
    internal sealed record Member(string Name, Func<object, object?> Get, AuthoringAttribute[] Rules);

    static readonly ConcurrentDictionary<Type, List<Member>> members = [];

    /// <summary>A sentence for each setting of an object and those below it that breaks its rule.</summary>
    public static IEnumerable<string> Complaints(GameObject tree)
    {
        foreach (var component in tree.GetAllBelow<Component>(inactive: true))
            foreach (var complaint in Complaints(component, depth: 0))
                yield return $"{component}: {complaint}";
    }

    static IEnumerable<string> Complaints(object owner, int depth)
    {
        // Records of records of lists, no deeper.
        const int deepest = 4;
        foreach (var member in Members(owner.GetType()))
        {
            var value = member.Get(owner);
            var name = member.Rules.OfType<CaptionAttribute>().FirstOrDefault()?.caption ?? member.Name;
            foreach (var rule in member.Rules)
                if (rule.Complain(owner, value) is { } complaint)
                    yield return $"{name} {complaint}";
            // The component has depth 0 and the deepest records checked have depth 4, so records
            // that refer to each other in a circle end there too. A single value is treated as a
            // list of one; null elements are skipped, and a complaint doesn't tell the place in
            // the list.
            if (depth < deepest)
                foreach (var record in value is IList list ? list.Cast<object?>() : [value])
                    if (record != null && IsRecord(record.GetType()))
                        foreach (var complaint in Complaints(record, depth + 1))
                            yield return $"{name}.{complaint}";
        }
    }

    /// <summary>
    /// Entities are left out, so a reference to another object or component isn't followed.
    /// Strings, framework classes and structs don't count as records either.
    /// </summary>
    static bool IsRecord(Type type) => type.IsClass && IsOurs(type) && !typeof(Entity).IsAssignableFrom(type) && !typeof(Delegate).IsAssignableFrom(type);

    // The runtime's own classes have no such rules.
    static bool IsOurs(Type type) => type.Assembly != typeof(Component).Assembly && type.Namespace?.StartsWith(nameof(Lirra)) == true;

    /// <summary>
    /// The list is shared by all callers and must not be changed. DefaultOf finds a rule by
    /// reference, which works only with the attribute instances kept here, since reflection creates
    /// new ones at each request.
    /// </summary>
    internal static List<Member> Members(Type type) => members.GetOrAdd(type, static type =>
    {
        const BindingFlags own = BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.DeclaredOnly;
        var found = new List<Member>();
        // Reflection on a derived type doesn't return the private fields of its bases, so each
        // level is asked for its own members, the derived class first. The walk ends at the first
        // base that isn't ours.
        for (var at = type; at != null && IsOurs(at); at = at.BaseType)
        {
            foreach (var field in at.GetFields(own))
                if (field.IsPublic || field.IsDefined(typeof(AuthoredAttribute)))
                    found.Add(new(field.Name, field.GetValue, [.. field.GetCustomAttributes<AuthoringAttribute>()]));
            foreach (var property in at.GetProperties(own))
                if (property.IsDefined(typeof(AuthoredAttribute)))
                    found.Add(new(property.Name, property.GetValue, [.. property.GetCustomAttributes<AuthoringAttribute>()]));
        }
        return found;
    });

    /// <summary>What a setting is when nobody writes it.</summary>
    internal static object? DefaultOf(Type type, AuthoringAttribute rule)
        => Members(type).Find(member => Array.Exists(member.Rules, one => ReferenceEquals(one, rule)))?.Get(Activator.CreateInstance(type)!);
}
