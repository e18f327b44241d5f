/*
 * Reads a tree of objects from markup once and builds any number of copies from it. The
 * constructor first lists all objects and the classes of their components, and only then reads the
 * components' values, so that a path may lead to an object further down the markup. Build works in
 * the same two steps: it makes all objects with their components, then gives the values. Positions
 * in parts, in the objects array and in Part.Parent all mean the same object, and the root is at
 * 0.
 */
namespace Lirra.Runtime;

/// <summary>
/// A tree of objects, read and checked once, of which copies are made without parsing or look-ups: every authored value
/// lies ready, references are positions in the tree.
/// </summary>
sealed class Blueprint
{
    /// <summary>
    /// Parent is -1 for the root and otherwise smaller than the part's own position, since parents
    /// are read first.
    /// </summary>
    sealed record Part(int Parent, string Name, bool Active, int Layer, Vector3 Position, Quaternion Rotation, Vector3 Scale, Piece[] Pieces);

    sealed record Piece(Type Type, Func<Component> Make, bool Enabled, (AuthoredMember Member, IAuthoredValue Value)[] Values);

    readonly List<Part> parts = [];
    readonly List<Markup> sources = [];
    /// <summary>
    /// Sorted by part, because Read adds an object's components before it goes into its children.
    /// It stays in use after the constructor's pass, for finding components by class.
    /// </summary>
    readonly List<(int Part, Markup Element, Type Type)> pending = [];
    GameObject? template;

    public Blueprint(Markup markup)
    {
        Read(markup, -1);
        // Runs through pending just once: with components of parts 0, 0 and 2, part 0 takes two,
        // part 1 none and part 2 the last.
        var at = 0;
        for (var part = 0; part < parts.Count; part++)
        {
            var pieces = new List<Piece>();
            for (; at < pending.Count && pending[at].Part == part; at++)
                pieces.Add(ReadComponent(part, pending[at].Element, pending[at].Type));
            parts[part] = parts[part] with { Pieces = [.. pieces] };
        }
    }

    public GameObject Template => template ??= Build(template: true);

    public GameObject Copy(GameObject? parent)
    {
        var copy = Build(template: false);
        if (parent.Exists())
            copy.Attach(parent, parent.Children.Count);
        else
            Scenes.Current.AddRoot(copy);
        // Comes last, when the copy has its values and its place in the scene or under its parent.
        World.Refresh(copy);
        return copy;
    }

    public GameObject Build(bool template)
    {
        var objects = new GameObject[parts.Count];
        for (var i = 0; i < objects.Length; i++)
        {
            var part = parts[i];
            var item = objects[i] = new(part.Name, template) { Layer = part.Layer, IsActive = part.Active };
            item.Place(part.Position, part.Rotation, part.Scale);
            // The parent is already made, as it has a smaller position. Adding at the end keeps
            // the children in the order of the markup.
            if (part.Parent >= 0)
                item.Attach(objects[part.Parent], objects[part.Parent].Children.Count);
            foreach (var piece in part.Pieces)
            {
                var component = piece.Make();
                // Added in the order of Pieces, since the values below and ComponentAt find a
                // component by its position.
                item.AddRaw(component);
                if (!piece.Enabled)
                    component.Enabled = false;
            }
        }
        // Set before any value is given, so that a value which asks for this Template meanwhile
        // gets this object instead of starting another build.
        if (template)
            this.template = objects[0];
        // A second pass, because a value may refer to any object of the tree, also to one made
        // after its owner.
        for (var i = 0; i < objects.Length; i++)
        {
            var pieces = parts[i].Pieces;
            for (var p = 0; p < pieces.Length; p++)
                foreach (var (member, value) in pieces[p].Values)
                    value.Give(objects[i].ComponentList[p], member, objects);
            objects[i].Box?.Settle(offset: true);
        }
        return objects[0];
    }

    int Read(Markup markup, int parent)
    {
        var index = parts.Count;
        var scale = markup["scale"] is { } s ? s.Contains(',') ? Value<Vector3>(markup, s) : new Vector3(Value<float>(markup, s)) : Vector3.One;
        // "2" gives (2, 2, 2), but "2,3" leaves Z at 0, which becomes 1 here. A scale of "0" thus
        // ends as (0, 0, 1).
        if (scale.Z == 0)
            scale.Z = 1;
        // Without a layer of its own an object takes its parent's, which is already in parts. An
        // angle with commas is read as three numbers, a single one as the turn about Z.
        parts.Add(new(parent,
            markup["name"] ?? throw new AssetException(markup, "an object needs a name"),
            markup["active"] is not { } active || Value<bool>(markup, active),
            markup["layer"] is { } layer ? Value<int>(markup, layer) : parent >= 0 ? parts[parent].Layer : 0,
            markup["position"] is { } position ? Value<Vector3>(markup, position) : default,
            markup["angle"] is { } angle
                ? angle.Contains(',') ? Angles.ToRotation(Value<Vector3>(markup, angle)) : Angles.ToRotation(new(0, 0, Value<float>(markup, angle)))
                : Quaternion.Identity,
            scale, []));
        sources.Add(markup);
        // Stops at an unknown attribute, so that a misspelled one isn't silently ignored.
        foreach (var attribute in markup.Attributes.Keys)
            if (attribute is not ("name" or "template" or "active" or "layer" or "position" or "angle" or "scale"))
                throw new AssetException(markup, $"an object has no '{attribute}': it has name, template, active, layer, position, angle, scale");
        // Has to be finished before the children are read, or pending would no longer be sorted by
        // part.
        foreach (var child in markup.Children)
            if (child.Name != "Object")
                pending.Add((index, child, ComponentClasses.Find(child)));
        foreach (var child in markup.Children)
            if (child.Name == "Object")
                Read(child, index);
        return index;
    }

    Piece ReadComponent(int part, Markup element, Type type)
    {
        var values = new List<(AuthoredMember, IAuthoredValue)>();
        var enabled = true;
        foreach (var (name, text) in element.Attributes)
            if (name == "enabled")
                enabled = Value<bool>(element, text);
            else
            {
                var member = Copying.FindMember(type, name, element);
                values.Add((member, AuthoredValue.Read(member.Type, text, element, this, part)));
            }
        // Elements of one name are read together, since several of them are the items of one list.
        foreach (var group in element.Children.GroupBy(child => child.Name))
        {
            var member = Copying.FindMember(type, group.Key, group.First());
            values.Add((member, AuthoredValue.Read(member.Type, [.. group], this, part)));
        }
        return new(type, ComponentClasses.Maker(type), enabled, [.. values]);
    }

    static T Value<T>(Markup at, string text) => (T)AuthoredText.Parse(typeof(T), text, at)!;

    /// <summary>The position in the tree of the object at a path from another one.</summary>
    public int Find(int from, string path, Markup at)
    {
        var index = from;
        foreach (var step in path.Split('/', StringSplitOptions.RemoveEmptyEntries))
        {
            if (step == ".")
                continue;
            // From part 3 with parent 1, "../door" goes to 1 and then to the first part named
            // "door" under it. Going above the root gives -1, as a missing name does, and both are
            // reported below.
            index = step == ".." ? parts[index].Parent : parts.FindIndex(part => part.Parent == index && part.Name == step);
            if (index < 0)
                throw new AssetException(at, $"there is no object at '{path}': '{step}' leads nowhere from {parts[from].Name}");
        }
        return index;
    }

    /// <summary>The place among the object's components of the first that is of a class.</summary>
    public int FindComponent(int part, Type type, string path, Markup at)
    {
        // Asks pending and not Pieces, which are still empty for parts whose components haven't
        // been read.
        var classes = pending.Where(piece => piece.Part == part).Select(piece => piece.Type).ToList();
        var index = classes.FindIndex(type.IsAssignableFrom);
        return index >= 0 ? index : throw new AssetException(at, $"the object at '{path}' has no {type.Name}: it has {string.Join(", ", classes.Select(c => c.Name))}");
    }

    public Type ComponentType(int part, int component) => pending.Where(piece => piece.Part == part).ElementAt(component).Type;
}
