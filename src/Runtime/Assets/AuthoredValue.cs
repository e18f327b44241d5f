/*
 * Turns authored text or child elements into values that can be made again for each copy of a
 * tree. The Read methods run while a blueprint is read: they choose the kind of value by the
 * member's type and resolve paths to positions in the tree. Later Give or Make runs for each copy,
 * with the copy's objects in the same order as the blueprint's parts, and turns those positions
 * into the copy's own objects and components. Make therefore needs an array whose objects already
 * have their components.
 */
namespace Lirra.Runtime;

/// <summary>What a copy's member gets: the same value each time, a reference into the copy, or a list or record of its own.</summary>
interface IAuthoredValue
{
    object? Make(GameObject[] objects);

    /// <summary>
    /// Sets the member to a made value; Bindings replaces this, because it adds to a signal that is
    /// already there.
    /// </summary>
    void Give(Component target, AuthoredMember member, GameObject[] objects) => member.Set(target, Make(objects));
}

static class AuthoredValue
{
    /// <summary>
    /// Parsed once and handed out each time, so copies share the instance when the value is of a
    /// reference type.
    /// </summary>
    sealed record Constant(object? Value) : IAuthoredValue
    {
        public object? Make(GameObject[] objects) => Value;
    }

    sealed record ObjectAt(int Index) : IAuthoredValue
    {
        public object Make(GameObject[] objects) => objects[Index];
    }

    /// <summary>
    /// Component counts in the order of the object's component elements, which ComponentList has to
    /// keep.
    /// </summary>
    sealed record ComponentAt(int Index, int Component) : IAuthoredValue
    {
        public object Make(GameObject[] objects) => objects[Index].ComponentList[Component];
    }

    /// <summary>Another template, or a component on it; found when first needed, since templates may name each other.</summary>
    sealed record FromTemplate(string Name, Type Type, Markup At) : IAuthoredValue
    {
        /// <summary>
        /// Kept after the first look-up and used for all later copies. A failed look-up throws
        /// before the assignment, so the next Make tries again.
        /// </summary>
        object? found;

        public object Make(GameObject[] objects) => found ??= Type == typeof(GameObject)
            ? Assets.Template(Name)
            : Assets.Template(Name).Get(Type) ?? throw new AssetException(At, $"template '{Name}' has no {Type.Name}");
    }

    /// <summary>
    /// Makes a new container each time, so that a copy can change its list without touching
    /// another's.
    /// </summary>
    sealed record List(Type Type, IAuthoredValue[] Items) : IAuthoredValue
    {
        public object Make(GameObject[] objects)
        {
            if (Type.IsArray)
            {
                var array = Array.CreateInstance(Type.GetElementType()!, Items.Length);
                for (var i = 0; i < Items.Length; i++)
                    array.SetValue(Items[i].Make(objects), i);
                return array;
            }
            // The cast holds because ItemType lets through only arrays and List<T>.
            var list = (IList)Activator.CreateInstance(Type)!;
            foreach (var item in Items)
                list.Add(item.Make(objects));
            return list;
        }
    }

    sealed record Record(Type Type, (AuthoredMember Member, IAuthoredValue Value)[] Values) : IAuthoredValue
    {
        public object Make(GameObject[] objects)
        {
            // Held as an object, so a struct stays in one box while its members are set; unboxing
            // it earlier would set them on a copy. Members without an authored value keep what the
            // constructor gave them.
            var made = Activator.CreateInstance(Type)!;
            foreach (var (member, value) in Values)
                member.Set(made, value.Make(objects));
            return made;
        }
    }

    sealed record Binding(IAuthoredValue Target, string Method, IAuthoredValue Argument);

    sealed record Bindings(Binding[] Items) : IAuthoredValue
    {
        /// <summary>
        /// Serves signals inside a list or record, where no signal exists yet to be filled.
        /// </summary>
        public object Make(GameObject[] objects)
        {
            var signal = new Signal();
            Fill(signal, objects);
            return signal;
        }

        void Fill(Signal signal, GameObject[] objects)
        {
            foreach (var binding in Items)
                signal.Bind((Component)binding.Target.Make(objects)!, binding.Method, binding.Argument.Make(objects));
        }

        /// <summary>
        /// Binds into the signal that the component already holds, so that member must not be null
        /// when values are given.
        /// </summary>
        public void Give(Component target, AuthoredMember member, GameObject[] objects) => Fill((Signal)member.Get(target)!, objects);
    }

    /// <summary>
    /// The order of the cases matters: signals, then references, then lists, and what is left goes
    /// to AuthoredText, which throws for a type it doesn't know.
    /// </summary>
    public static IAuthoredValue Read(Type type, string text, Markup at, Blueprint tree, int part)
    {
        if (type == typeof(Signal))
            return new Bindings([.. text.Split(';', StringSplitOptions.RemoveEmptyEntries | StringSplitOptions.TrimEntries).Select(one => ReadBinding(one, at, tree, part))]);
        // An interface without a reader counts as a reference to a component that implements it.
        if (type == typeof(GameObject) || typeof(Component).IsAssignableFrom(type) || type.IsInterface && !AuthoredText.Knows(type) && ItemType(type) == null)
        {
            if (text == "")
                return new Constant(null);
            // Only the name is kept, so a wrong one shows when the value is first made, while a
            // wrong path fails right below.
            if (text.StartsWith("template:"))
                return new FromTemplate(text["template:".Length..], type, at);
            var index = tree.Find(part, text, at);
            return type == typeof(GameObject) ? new ObjectAt(index) : new ComponentAt(index, tree.FindComponent(index, type, text, at));
        }
        // Commas separate the items, so "1, 2, 3" gives an int[] of three. Items whose own text
        // has commas, such as vectors, need the form with one element for each.
        if (!AuthoredText.Knows(type) && ItemType(type) is { } item)
            return new List(type, [.. text.Split(',', StringSplitOptions.RemoveEmptyEntries | StringSplitOptions.TrimEntries).Select(one => Read(item, one, at, tree, part))]);
        return new Constant(AuthoredText.Parse(type, text, at));
    }

    /// <summary>Reads a member written as elements of its name: one a list item, or a single record.</summary>
    public static IAuthoredValue Read(Type type, Markup[] elements, Blueprint tree, int part)
    {
        if (!AuthoredText.Knows(type) && ItemType(type) is { } item)
            return new List(type, [.. elements.Select(element => ReadElement(item, element, tree, part))]);
        // Callers pass a group from GroupBy, so there is at least one element, and the second is
        // the one to report.
        return elements.Length == 1 ? ReadElement(type, elements[0], tree, part) : throw new AssetException(elements[1], $"'{elements[1].Name}' can stand only once");
    }

    static IAuthoredValue ReadElement(Type type, Markup element, Blueprint tree, int part)
    {
        // An empty element of a type that isn't known as text goes on to become a record with no
        // values set.
        if (element.Attributes.Count == 0 && element.Children.Count == 0)
            if (element.Text != "" || AuthoredText.Knows(type))
                return Read(type, element.Text, element, tree, part);
        // For any other type, "value" is looked up as an ordinary member below.
        if (element.Attributes.Count == 1 && element["value"] is { } only && (AuthoredText.Knows(type) || typeof(Entity).IsAssignableFrom(type)))
            return Read(type, only, element, tree, part);
        var values = new List<(AuthoredMember, IAuthoredValue)>();
        foreach (var (name, text) in element.Attributes)
        {
            var member = Copying.FindMember(type, name, element);
            values.Add((member, Read(member.Type, text, element, tree, part)));
        }
        // Elements with a capital name their own class: items of the list that takes several.
        foreach (var group in element.Children.GroupBy(child => char.IsUpper(child.Name[0]) ? "" : child.Name))
        {
            // Children with a capital share the key "", so they land in one list in their written
            // order, even when their classes differ.
            var member = group.Key == "" ? MixedList(type, group.First()) : Copying.FindMember(type, group.Key, group.First());
            values.Add((member, group.Key != "" ? Read(member.Type, [.. group], tree, part)
                : new List(member.Type, [.. group.Select(item => ReadElement(ComponentClasses.FindRecord(item, ItemType(member.Type)!), item, tree, part))])));
        }
        return new Record(type, [.. values]);
    }

    /// <summary>
    /// Takes the first member whose item type is abstract, which includes interfaces.
    /// </summary>
    static AuthoredMember MixedList(Type type, Markup at) => Array.Find(Copying.MembersOf(type), static member => ItemType(member.Type)?.IsAbstract == true)
        ?? throw new AssetException(at, $"{type.Name} has no list that takes a '{at.Name}'");

    /// <summary>"path:Component.Method(argument)"; the path may be left out for the object itself.</summary>
    static Binding ReadBinding(string text, Markup at, Blueprint tree, int part)
    {
        // In "lamp:Light.Set(3)" the path is "lamp", the method "Set" and the argument "3". The
        // first colon ends the path, so an argument with a colon needs the path written out:
        // ".:Door.Spawn(template:Bat)".
        var colon = text.IndexOf(':');
        var call = text[(colon + 1)..];
        var path = colon < 0 ? "." : text[..colon];
        var dot = call.IndexOf('.');
        var bracket = call.IndexOf('(');
        // A missing bracket is -1 and so less than dot, which the second test catches.
        if (dot < 0 || bracket < dot || !call.EndsWith(')'))
            throw new AssetException(at, $"'{text}' is not a binding: write path:Component.Method(argument)");
        var index = tree.Find(part, path, at);
        var type = ComponentClasses.Find(new(call[..dot], at.File, at.Line));
        var component = tree.FindComponent(index, type, path, at);
        var method = call[(dot + 1)..bracket];
        // Searches the class of the component that was found, which may derive from the one
        // written.
        var found = Messages.Find(tree.ComponentType(index, component), method)
            ?? throw new AssetException(at, $"{type.Name} has no method '{method}' with at most one argument");
        var argument = call[(bracket + 1)..^1];
        var parameters = found.GetParameters();
        if (parameters.Length == 0 && argument != "")
            throw new AssetException(at, $"{type.Name}.{method} takes no argument");
        // An empty argument for a method that takes one is still read by the parameter's type: ""
        // for a string, null for a reference, an error for an int.
        return new(new ComponentAt(index, component), method,
            parameters.Length == 0 ? new Constant(null) : Read(parameters[0].ParameterType, argument, at, tree, part));
    }

    static Type? ItemType(Type type)
    {
        if (type.IsArray)
            return type.GetElementType();
        return type.IsGenericType && type.GetGenericTypeDefinition() == typeof(List<>) ? type.GetGenericArguments()[0] : null;
    }
}
