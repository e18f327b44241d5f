namespace Lirra.Game;

/// <summary>Finds objects that data names.</summary>
public static class SceneUtils
{
    /// <summary>Each part of the path is looked for at any depth below the object of the part before it; the last one found counts.</summary>
    public static GameObject? FindObject(GameObject parent, string path, bool includeInactive)
    {
        var at = parent;
        foreach (var part in path.Split('/'))
            if (at == null || part == "")
                return null;
            else
                at = Last(at, part, includeInactive);
        return at;
    }

    /// <summary>In all loaded scenes.</summary>
    public static GameObject? FindObject(string path, bool includeInactive)
    {
        foreach (var scene in Scenes.Loaded.Prepend(Scenes.Survivors))
            foreach (var root in scene.Roots)
                if (FindObject(root, path, includeInactive) is { } found)
                    return found;
        return null;
    }

    static GameObject? Last(GameObject at, string name, bool includeInactive)
    {
        if (!includeInactive && !at.IsActiveInTree)
            return null;
        var found = at.Name == name ? at : null;
        foreach (var child in at.Children)
            found = Last(child, name, includeInactive) ?? found;
        return found;
    }
}
