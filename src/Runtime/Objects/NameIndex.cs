/*
 * Answers lookups by name from lists made on demand: the first request for a name walks the scenes
 * and keeps what it finds, even an empty list. From then on Add and Remove keep the members right,
 * and All repairs the order at the next request. Changes have to be reported here, since a kept
 * name is not searched for again until Clear.
 */
namespace Lirra.Runtime;

/// <summary>Active objects by name in the order of the tree, kept for the names that were asked for before.</summary>
sealed class NameIndex
{
    readonly Dictionary<string, List<GameObject>> known = [];
    readonly Dictionary<string, List<GameObject>>.AlternateLookup<ReadOnlySpan<char>> byPart;

    public NameIndex() => byPart = known.GetAlternateLookup<ReadOnlySpan<char>>();

    public void Add(GameObject item)
    {
        // Joins at the end whatever its place in the tree; duplicates are not checked for.
        if (known.Count > 0 && item.IsActiveInTree && known.TryGetValue(item.Name, out var list))
            list.Add(item);
    }

    public void Remove(GameObject item)
    {
        // Looks under the present name, so for a rename this has to come before the name changes.
        if (known.Count > 0 && known.TryGetValue(item.Name, out var list))
            list.Remove(item);
    }

    public GameObject? First(ReadOnlySpan<char> name) => All(name) is [var first, ..] ? first : null;

    /// <summary>
    /// Hands out the index's own list, which later calls of Add, Remove and All change.
    /// </summary>
    public List<GameObject> All(ReadOnlySpan<char> name)
    {
        if (byPart.TryGetValue(name, out var list))
        {
            Order(list);
            return list;
        }
        byPart[name] = list = [];
        foreach (var scene in Scenes.All)
            foreach (var root in scene.Roots)
                Search(root, name, list);
        return list;
    }

    /// <summary>Who came later, or was moved, is brought to its place. Mostly all are there.</summary>
    static void Order(List<GameObject> list)
    {
        // Insertion sort: a list already in order costs one comparison an item.
        for (var i = 1; i < list.Count; i++)
            for (var at = i; at > 0 && IsBefore(list[at], list[at - 1]); at--)
                (list[at], list[at - 1]) = (list[at - 1], list[at]);
    }

    static bool IsBefore(GameObject a, GameObject b)
    {
        var (depthA, depthB) = (Depth(a), Depth(b));
        var aIsAbove = depthA < depthB;
        for (; depthA > depthB; depthA--)
            a = a.Parent!;
        for (; depthB > depthA; depthB--)
            b = b.Parent!;
        // One lies above the other: the upper one comes first, as in Search.
        if (ReferenceEquals(a, b))
            return aIsAbove;
        while (!ReferenceEquals(a.Parent, b.Parent))
            (a, b) = (a.Parent!, b.Parent!);
        // Roots meet here too, both parents being null. Survivors is not in Loaded and gets -1, so
        // it precedes scene 0, as in Scenes.All.
        return ReferenceEquals(a.Scene, b.Scene) ? a.SiblingIndex < b.SiblingIndex : Place(a.Scene) < Place(b.Scene);
    }

    static int Depth(GameObject at)
    {
        var depth = 0;
        for (var above = at.Parent; above != null; above = above.Parent)
            depth++;
        return depth;
    }

    static int Place(Scene? scene)
    {
        for (var i = 0; i < Scenes.Loaded.Count; i++)
            if (Scenes.Loaded[i] == scene)
                return i;
        return -1;
    }

    static void Search(GameObject at, ReadOnlySpan<char> name, List<GameObject> into)
    {
        if (!at.IsActiveInTree)
            return;
        if (name.SequenceEqual(at.Name))
            into.Add(at);
        foreach (var child in at.Children)
            Search(child, name, into);
    }

    public void Clear() => known.Clear();
}
