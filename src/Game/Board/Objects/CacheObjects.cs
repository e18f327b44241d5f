/*
 * Files every object of a field under its kind and under each of its groups, so that counting or
 * finding a kind needs no search of the board. ObjectOnField adds an object when it is made and
 * takes it out when it is destroyed or asked to leave earlier. Both sides read the lists to use
 * from GetObject, and queries may skip what is already being destroyed.
 */
namespace Lirra.Game;

/// <summary>The index of the objects on one field, by kind and by group of kinds, in the order in which they came.</summary>
public sealed class CacheObjects
{
    readonly Dictionary<ObjectTypeOnField, List<IObjectOnField>> simpleObjects = [];
    readonly Dictionary<ComplexTypeOnField, List<IObjectOnField>> complexObjects = [];

    public void Add(IObjectOnField? item)
    {
        if (item == null)
            return;
        var kind = item.GetObject();
        List(simpleObjects, kind.objectType).Add(item);
        foreach (var group in kind.complexTypes)
            List(complexObjects, group).Add(item);
    }

    public void Remove(IObjectOnField? item)
    {
        if (item == null)
            return;
        var kind = item.GetObject();
        // The kind and groups are read afresh here, so they must be the same as at Add; otherwise
        // the object stays behind in its old list.
        List(simpleObjects, kind.objectType).Remove(item);
        foreach (var group in kind.complexTypes)
            List(complexObjects, group).Remove(item);
    }

    public int Count(ObjectTypeOnField kind, bool withDestroying) => Count(simpleObjects, kind, withDestroying);
    public int Count(ComplexTypeOnField group, bool withDestroying) => Count(complexObjects, group, withDestroying);

    /// <summary>With those being destroyed it is the live list itself; else they are left out while the caller walks.</summary>
    public IEnumerable<IObjectOnField> GetObjects(ObjectTypeOnField kind, bool withDestroying) => Select(List(simpleObjects, kind), withDestroying);

    public IEnumerable<IObjectOnField> GetObjects(ComplexTypeOnField group, bool withDestroying) => Select(List(complexObjects, group), withDestroying);

    /// <summary>
    /// An object that is not a T is not skipped but comes out as null, so callers have to check
    /// each element.
    /// </summary>
    public IEnumerable<T?> GetObjects<T>(ObjectTypeOnField kind, bool withDestroying) where T : class
        => GetObjects(kind, withDestroying).Select(item => item as T);

    /// <summary>
    /// Either way the caller walks the stored list, so adding or removing an object of that kind
    /// during the walk makes the next step throw. Copy the result first if the loop can change the
    /// field.
    /// </summary>
    static IEnumerable<IObjectOnField> Select(List<IObjectOnField> all, bool withDestroying) => withDestroying ? all : all.Where(item => !item.destroying);

    static int Count<T>(Dictionary<T, List<IObjectOnField>> lists, T key, bool withDestroying) where T : struct
    {
        if (!lists.TryGetValue(key, out var items))
            return 0;
        if (withDestroying)
            return items.Count;
        var count = 0;
        foreach (var item in items)
            if (!item.destroying)
                count++;
        return count;
    }

    /// <summary>
    /// A missing list is created and stored, so a live list handed out while still empty fills up
    /// later. Count looks up for itself and stores nothing.
    /// </summary>
    static List<IObjectOnField> List<T>(Dictionary<T, List<IObjectOnField>> lists, T key) where T : struct
    {
        if (!lists.TryGetValue(key, out var items))
            lists[key] = items = [];
        return items;
    }
}
