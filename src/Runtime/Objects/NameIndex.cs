namespace Lirra.Runtime;

/// <summary>Active objects by name, kept for the names that were asked for before.</summary>
sealed class NameIndex
{
    readonly Dictionary<string, List<GameObject>> known = [];
    readonly Dictionary<string, List<GameObject>>.AlternateLookup<ReadOnlySpan<char>> byPart;

    public NameIndex() => byPart = known.GetAlternateLookup<ReadOnlySpan<char>>();

    public void Add(GameObject item)
    {
        if (known.Count > 0 && item.IsActiveInTree && known.TryGetValue(item.Name, out var list))
            list.Add(item);
    }

    public void Remove(GameObject item)
    {
        if (known.Count > 0 && known.TryGetValue(item.Name, out var list))
            list.Remove(item);
    }

    public GameObject? First(ReadOnlySpan<char> name) => All(name) is [var first, ..] ? first : null;

    public List<GameObject> All(ReadOnlySpan<char> name)
    {
        if (byPart.TryGetValue(name, out var list))
            return list;
        byPart[name] = list = [];
        foreach (var scene in Scenes.All)
            foreach (var root in scene.Roots)
                Search(root, name, list);
        return list;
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
