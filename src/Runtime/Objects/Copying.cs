/*
 * Duplicates a live object tree in two passes, and lists the members that authored data may fill.
 * Copy first has Build make the bare objects and components and note each source with its twin;
 * only then are member values carried over, since a reference may point to a part of the tree that
 * is built later. Twin decides for each value whether it is redirected, duplicated or shared.
 * AuthoredMember finds the members by reflection, and MembersOf caches them by type, for copying
 * and for FindMember's lookup by name.
 */
using System.Collections.Concurrent;
using System.Reflection;

namespace Lirra.Runtime;

/// <summary>Copies live objects: a new component of each class, with the authored members as they now are.</summary>
static class Copying
{
    static readonly ConcurrentDictionary<Type, AuthoredMember[]> Members = [];
    static readonly ConcurrentDictionary<Type, bool> LeadingOn = [];

    public static AuthoredMember[] MembersOf(Type type) => Members.GetOrAdd(type, static t => [.. AuthoredMember.Of(t)]);

    /// <summary>The member that a file means. Its first letter may be small there.</summary>
    public static AuthoredMember FindMember(Type type, string name, Markup at)
    {
        // Members of the most derived class come first, so its member wins when a base class has
        // one of the same name.
        var members = MembersOf(type);
        return Array.Find(members, member => member.Name.Equals(name, StringComparison.OrdinalIgnoreCase))
            ?? throw new AssetException(at, $"{type.Name} has no '{name}': it has {string.Join(", ", members.Select(m => m.Name).Order())}");
    }

    public static GameObject Copy(GameObject source, GameObject? parent, bool keepWorld)
    {
        var twins = new Dictionary<Entity, Entity>(ReferenceEqualityComparer.Instance);
        var copy = Build(source, null, twins);
        // A signal is not replaced: the one the new component already holds takes over the
        // bindings, with targets inside the tree turned to their twins.
        foreach (var (from, to) in twins)
            if (from is Component component)
                foreach (var member in MembersOf(component.GetType()))
                    if (member.Get(from) is Signal signal)
                        signal.CopyBindings((Signal)member.Get(to)!, entity => twins.GetValueOrDefault(entity, entity));
                    else
                        member.Set(to, Twin(member.Get(from), twins));
        // Boxes settle only after the members of the whole tree have their values.
        foreach (var twin in twins.Values)
            (twin as Box)?.Settle(offset: false);
        var (position, rotation, scale) = (source.Position, source.Rotation, source.WorldScale);
        if (parent.Exists())
            copy.Attach(parent, parent.Children.Count);
        else
            Scenes.Current.AddRoot(copy);
        // PlaceAs ran before the copy had its parent, so under another parent the same local
        // values can mean another place; the source's world values are therefore set again.
        if (keepWorld)
        {
            (copy.Position, copy.Rotation, copy.WorldScale) = (position, rotation, scale);
            copy.Box?.ParentChanged(keepPlace: true);
        }
        // Comes last, so that steps which follow from this call find values, parent and place
        // complete.
        World.Refresh(copy);
        return copy;
    }

    /// <summary>
    /// Parents are made before their children, and components and children keep their order. The
    /// top copy gets no parent here; Copy attaches it once the values are in.
    /// </summary>
    static GameObject Build(GameObject source, GameObject? parent, Dictionary<Entity, Entity> twins)
    {
        var copy = new GameObject(source.Name, template: false) { Layer = source.Layer };
        copy.PlaceAs(source);
        copy.IsActive = source.IsActive;
        twins[source] = copy;
        if (parent != null)
            copy.Attach(parent, parent.Children.Count);
        foreach (var component in source.Components)
        {
            // Needs a public constructor without parameters on each component class.
            var twin = (Component)Activator.CreateInstance(component.GetType())!;
            copy.AddRaw(twin);
            twin.Enabled = component.Enabled;
            twins[component] = twin;
        }
        foreach (var child in source.Children)
            Build(child, copy, twins);
        return copy;
    }

    /// <summary>Whether it is a record of an authored list that refers to objects, so that a copied tree needs one of its own.</summary>
    static bool LeadsOn(Type type) => LeadingOn.GetOrAdd(type, static type
        => typeof(IOwnedRecord).IsAssignableFrom(type) || type.IsClass && !typeof(Entity).IsAssignableFrom(type) && type.GetConstructor(Type.EmptyTypes) != null
            && MembersOf(type).Any(static member => typeof(Entity).IsAssignableFrom(member.Type)));

    /// <summary>References into the copied tree lead to the copies; lists are copied, so that no two objects share one.</summary>
    static object? Twin(object? value, Dictionary<Entity, Entity> twins)
    {
        // Strings, plain values and objects that match no case are shared with the source.
        switch (value)
        {
            case Entity entity:
                // An entity outside the copied tree has no twin, so the copy refers to the same
                // one as the source.
                return twins.GetValueOrDefault(entity, entity);
            case Array array:
                // Clone is shallow, which is enough for value types; other elements go through
                // Twin one by one.
                var copy = (Array)array.Clone();
                if (!array.GetType().GetElementType()!.IsValueType)
                    for (var i = 0; i < copy.Length; i++)
                        copy.SetValue(Twin(copy.GetValue(i), twins), i);
                return copy;
            case IList list when value.GetType().IsGenericType:
                var items = (IList)Activator.CreateInstance(value.GetType())!;
                foreach (var item in list)
                    items.Add(Twin(item, twins));
                return items;
            case not null when LeadsOn(value.GetType()):
                // Only authored members are carried over; the rest of the record stays as its
                // constructor left it.
                var record = Activator.CreateInstance(value.GetType())!;
                foreach (var member in MembersOf(value.GetType()))
                    member.Set(record, Twin(member.Get(value), twins));
                return record;
            default:
                return value;
        }
    }
}

/// <summary>A record of an authored list that keeps what it does: each copy of its owner needs one of its own.</summary>
public interface IOwnedRecord;

/// <summary>A field or property that scenes and templates fill.</summary>
sealed class AuthoredMember(MemberInfo member)
{
    readonly FieldInfo? fieldInfo = member as FieldInfo;
    readonly PropertyInfo? propertyInfo = member as PropertyInfo;

    public string Name => member.Name;
    public Type Type => fieldInfo?.FieldType ?? propertyInfo!.PropertyType;
    public MemberInfo Member => member;

    public object? Get(object target) => fieldInfo != null ? fieldInfo.GetValue(target) : propertyInfo!.GetValue(target);

    public void Set(object target, object? value)
    {
        if (fieldInfo != null)
            fieldInfo.SetValue(target, value);
        else
            propertyInfo!.SetValue(target, value);
    }

    public static IEnumerable<AuthoredMember> Of(Type type)
    {
        const BindingFlags own = BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.DeclaredOnly;
        // Goes up class by class and reads only what each declares, because reflection on the
        // derived type alone would miss private fields of its base classes.
        for (var at = type; at != null && at != typeof(Component) && at != typeof(object); at = at.BaseType)
        {
            // Read-only public fields are left out, except signals, whose bindings are copied
            // without assigning the field. An Authored mark takes in any field, private ones too.
            foreach (var field in at.GetFields(own))
                if (field.IsDefined(typeof(AuthoredAttribute))
                    || field.IsPublic && (!field.IsInitOnly || field.FieldType == typeof(Signal)) && !field.IsDefined(typeof(NotAuthoredAttribute)))
                    yield return new(field);
            foreach (var property in at.GetProperties(own))
                if (property.IsDefined(typeof(AuthoredAttribute)))
                    yield return new(property);
        }
    }
}
