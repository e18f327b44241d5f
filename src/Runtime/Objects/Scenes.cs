namespace Lirra.Runtime;

/// <summary>A named set of root objects that come and go together.</summary>
public sealed class Scene(string name)
{
    internal readonly List<GameObject> roots = [];

    public string Name { get; } = name;
    public IReadOnlyList<GameObject> Roots => roots;
    public bool IsLoaded { get; internal set; } = true;

    internal void AddRoot(GameObject root)
    {
        root.Scene = this;
        roots.Add(root);
        root.Touch();
    }
}

/// <summary>The loaded scenes in their order. New root objects belong to <see cref="Current"/>.</summary>
public static class Scenes
{
    static readonly List<Scene> loaded = [];

    public static IReadOnlyList<Scene> Loaded => loaded;

    /// <summary>Objects that outlive every scene.</summary>
    public static Scene Survivors { get; private set; } = new("Survivors");

    public static Scene Current { get; set; } = Survivors;

    public static Scene? Find(string name) => loaded.Find(scene => scene.Name == name);

    /// <summary>An empty scene, loaded at once.</summary>
    public static Scene Create(string name)
    {
        var scene = new Scene(name);
        loaded.Add(scene);
        return scene;
    }

    /// <summary>Keeps a root object when its scene goes.</summary>
    public static void Keep(GameObject root)
    {
        if (root.Scene is not { } scene || scene == Survivors)
            return;
        scene.roots.Remove(root);
        Survivors.AddRoot(root);
    }

    /// <summary>Destroys the scene's objects at once and forgets it.</summary>
    public static void Unload(Scene scene)
    {
        foreach (var root in scene.roots.ToArray())
            root.DestroyNow();
        scene.IsLoaded = false;
        loaded.Remove(scene);
        if (Current == scene)
            Current = loaded.Count > 0 ? loaded[^1] : Survivors;
    }

    internal static IEnumerable<Scene> All => loaded.Prepend(Survivors);

    internal static void Reset()
    {
        loaded.Clear();
        Current = Survivors = new("Survivors");
    }
}
