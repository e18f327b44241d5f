namespace Lirra.Game;

public static class TransformExtensions
{
    /// <param name="immediate">at once, else at the end of the frame</param>
    public static void DestroyChilds(this GameObject parent, bool immediate = false)
    {
        for (var i = parent.Children.Count - 1; i >= 0; i--)
            if (immediate)
                parent.Children[i].DestroyNow();
            else
                parent.Children[i].Destroy();
    }

    /// <summary>The children, or everything below: each object before its own children. Sees what comes and goes meanwhile.</summary>
    public static IEnumerable<GameObject> AllChild(this GameObject parent, bool all)
    {
        for (var i = 0; i < parent.Children.Count; i++)
        {
            var child = parent.Children[i];
            yield return child;
            if (all)
                foreach (var below in child.AllChild(true))
                    yield return below;
        }
    }

    public static IEnumerable<GameObject> AndAllChild(this GameObject parent, bool all) => parent.AllChild(all).Prepend(parent);

    /// <summary>By names with slashes of either kind; null for an empty path.</summary>
    public static GameObject? GetChildByPath(this GameObject parent, string path)
    {
        var at = parent;
        foreach (var name in path.Split(['/', '\\'], StringSplitOptions.RemoveEmptyEntries))
            if ((at = at.Children.FirstOrDefault(child => child.Name == name)) == null)
                return null;
        return at == parent ? null : at;
    }

    public static void Reset(this GameObject item)
    {
        item.LocalPosition = Vector3.Zero;
        item.LocalRotation = Quaternion.Identity;
        item.LocalScale = Vector3.One;
    }
}
