using System.Diagnostics.CodeAnalysis;

namespace Lirra.Runtime;

/// <summary>
/// A named place in the world that carries components and children. Names are data: rules count pieces by them, so a copy
/// has exactly its template's name. x points right, y up, cameras look along +z; angles are degrees, counter-clockwise.
/// </summary>
public sealed partial class GameObject : Entity
{
    readonly List<GameObject> children = [];
    readonly List<Component> components = [];
    string name;
    bool active = true;

    /// <summary>A new active object, at the root of the current scene when no parent is given.</summary>
    public GameObject(string name, GameObject? parent = null) : this(name, template: false)
    {
        if (parent.Exists())
            Attach(parent, parent.children.Count);
        else
            Scenes.Current.AddRoot(this);
        World.Refresh(this);
    }

    internal GameObject(string name, bool template)
    {
        this.name = name;
        IsTemplate = template;
    }

    public string Name
    {
        get => name;
        set
        {
            if (name == value)
                return;
            World.NameIndex.Remove(this);
            name = value;
            World.NameIndex.Add(this);
        }
    }

    /// <summary>Templates never run, yet their components may be read and called.</summary>
    public bool IsTemplate { get; internal set; }

    public GameObject? Parent { get; private set; }
    public IReadOnlyList<GameObject> Children => children;
    public IReadOnlyList<Component> Components => components;
    public Scene? Scene { get; internal set; }

    /// <summary>The object's rectangle, when it belongs to the interface.</summary>
    public Box? Box { get; private set; }

    /// <summary>It stands in the interface, if only as a figure or an effect without a rectangle of its own.</summary>
    internal bool IsOnCanvas => Box != null || Parent?.IsOnCanvas == true;

    /// <summary>Which cameras draw it: a bit number, 0 to 31.</summary>
    public int Layer { get; set; }

    /// <summary>The object's own flag; what counts for its components is <see cref="IsActiveInTree"/>.</summary>
    public bool IsActive
    {
        get => active;
        set
        {
            if (active == value)
                return;
            active = value;
            World.Refresh(this);
        }
    }

    public bool IsActiveInTree { get; internal set; }

    public GameObject Root => Parent == null ? this : Parent.Root;

    /// <summary>The names from the root down, for messages.</summary>
    public string Path => Parent == null ? Name : $"{Parent.Path}/{Name}";

    public int SiblingIndex
    {
        get => Siblings?.IndexOf(this) ?? 0;
        set
        {
            if (Siblings is not { } siblings || !siblings.Remove(this))
                return;
            siblings.Insert(Math.Clamp(value, 0, siblings.Count), this);
            TreeChanged();
        }
    }

    public void MoveToFront() => SiblingIndex = int.MaxValue;
    public void MoveToBack() => SiblingIndex = 0;

    List<GameObject>? Siblings => Parent?.children ?? Scene?.roots;

    /// <summary>Moves the object in the tree. Enable and disable steps that follow from it run inside the call.</summary>
    /// <param name="keepWorld">keep the place in the world, else the local values</param>
    public void SetParent(GameObject? parent, bool keepWorld = true)
    {
        if (ReferenceEquals(parent, Parent))
            return;
        if (parent?.IsWithin(this) == true)
            throw new InvalidOperationException($"{Path} can't become a child of its own child {parent.Path}");
        var (position, rotation, scale) = (Position, Rotation, WorldScale);
        Box?.Follow();
        TreeChanged();
        Siblings?.Remove(this);
        if (parent.Exists())
            Attach(parent, parent.children.Count);
        else
        {
            Parent = null;
            Scenes.Current.AddRoot(this);
        }
        Touch();
        if (keepWorld)
        {
            Position = position;
            Rotation = rotation;
            WorldScale = scale;
            Box?.ParentChanged(keepPlace: true);
        }
        World.Refresh(this);
    }

    internal void Attach(GameObject parent, int index)
    {
        Parent = parent;
        Scene = null;
        parent.children.Insert(index, this);
        TreeChanged();
        Touch();
        Box?.ParentChanged(keepPlace: false);
    }

    internal void Detach()
    {
        TreeChanged();
        Siblings?.Remove(this);
        Parent = null;
        Scene = null;
    }

    void TreeChanged()
    {
        if (Box != null)
            Layout.ChildrenChanged(Parent?.Box);
        else if (IsActiveInTree && IsOnCanvas)
            Layout.TreeChanged();
    }

    // Components

    /// <summary>Adds a component; its creation and enable steps run inside the call if the object is active.</summary>
    public T Add<T>() where T : Component, new() => (T)Add(new T());

    public Component Add(Type type) => Add((Component)Activator.CreateInstance(type)!);

    Component Add(Component component)
    {
        AddRaw(component);
        (component as Box)?.Settle(offset: true);
        World.Refresh(component);
        return component;
    }

    internal void AddRaw(Component component)
    {
        component.Object = this;
        components.Add(component);
        if (component is Box box)
            Box = box;
    }

    internal void RemoveRaw(Component component)
    {
        components.Remove(component);
        if (component == Box)
            Box = null;
    }

    /// <summary>The first component of a class or interface on this object itself.</summary>
    public T? Get<T>() where T : class
    {
        foreach (var component in components)
            if (component is T found)
                return found;
        return null;
    }

    public Component? Get(Type type)
    {
        foreach (var component in components)
            if (type.IsInstanceOfType(component))
                return component;
        return null;
    }

    public bool TryGet<T>([NotNullWhen(true)] out T? component) where T : class => (component = Get<T>()) != null;

    /// <summary>The first on this object or below it, in tree order; objects that are not active only when asked.</summary>
    public T? GetBelow<T>(bool inactive = false) where T : class
    {
        if (!inactive && !IsActiveInTree && !IsTemplate)
            return null;
        if (Get<T>() is { } found)
            return found;
        foreach (var child in children)
            if ((inactive || child.active) && child.GetBelow<T>(inactive) is { } below)
                return below;
        return null;
    }

    /// <summary>Adds all on this object and below it, in tree order, to a list that the caller may reuse.</summary>
    public void GetAllBelow<T>(List<T> into, bool inactive = false) where T : class
    {
        if (!inactive && !IsActiveInTree && !IsTemplate)
            return;
        foreach (var component in components)
            if (component is T found)
                into.Add(found);
        foreach (var child in children)
            if (inactive || child.active)
                child.GetAllBelow(into, inactive);
    }

    public List<T> GetAllBelow<T>(bool inactive = false) where T : class
    {
        var found = new List<T>();
        GetAllBelow(found, inactive);
        return found;
    }

    /// <summary>Whether this is the other object, or lies somewhere below it.</summary>
    internal bool IsWithin(GameObject top)
    {
        for (var at = this; at != null; at = at.Parent)
            if (ReferenceEquals(at, top))
                return true;
        return false;
    }

    /// <summary>The nearest on this object or above it.</summary>
    public T? GetAbove<T>() where T : class
    {
        for (var at = this; at != null; at = at.Parent)
            if (at.Get<T>() is { } found)
                return found;
        return null;
    }

    /// <summary>A child, or a deeper one by slash path ("Icon/Glow"); not active ones too. ".." goes up.</summary>
    public GameObject? Child(ReadOnlySpan<char> path)
    {
        var at = this;
        foreach (var part in path.Split('/'))
        {
            at = path[part] switch
            {
                "" or "." => at,
                ".." => at.Parent,
                var step => at.DirectChild(step),
            };
            if (at == null)
                return null;
        }
        return at;
    }

    GameObject? DirectChild(ReadOnlySpan<char> name)
    {
        foreach (var child in children)
            if (name.SequenceEqual(child.name))
                return child;
        return null;
    }

    /// <summary>The first active object of that name anywhere, or by slash path from a name ("FieldBoosters/Cheshire").</summary>
    public static GameObject? Find(string path)
    {
        var slash = path.IndexOf('/');
        if (slash < 0)
            return World.NameIndex.First(path);
        foreach (var start in World.NameIndex.All(path.AsSpan(0, slash)))
            if (start.Child(path.AsSpan(slash + 1)) is { IsActiveInTree: true } found)
                return found;
        return null;
    }

    // Life

    /// <summary>Takes effect at the end of the frame, or of the frame in which the delay has run down.</summary>
    public void Destroy(float delay = 0) => World.Doom(this, delay);

    public void DestroyNow() => World.Destroy(this);

    /// <summary>Calls the method of that name on all components that have it; it may take the argument or none.</summary>
    /// <returns>whether any component had it</returns>
    public bool Send(string method, object? argument = null)
    {
        var received = false;
        foreach (var component in components.ToArray())
            received |= Messages.Call(component, method, argument);
        return received;
    }

    /// <summary>A copy of this object as it now is, with everything below it: authored values, names and places.</summary>
    public GameObject Copy(GameObject? parent = null, bool keepWorld = false) => Copying.Copy(this, parent, keepWorld);

    internal List<GameObject> ChildList => children;
    internal List<Component> ComponentList => components;

    public override string ToString() => Path;
}
