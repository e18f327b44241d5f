namespace Lirra.Game;

/// <summary>Finds the templates of everything that the game makes while it runs, and copies them.</summary>
public sealed class Content : AssistantSingleton<Content>
{
    static readonly List<string> none = [];
    List<string> _content = none;

    protected override void OnCreate() => Initialize();

    /// <summary>Lists the templates, in the order of their files and of their places in them.</summary>
    public static void Initialize() => main._content = [.. Assets.TemplateNames];

    public static bool IsInitialized() => main._content.Count > 0;

    static List<string> Names
    {
        get
        {
            if (main == null)
                return none;
            if (!IsInitialized())
                Initialize();
            return main._content;
        }
    }

    /// <summary>A new copy, or null for an unknown name.</summary>
    public static GameObject? GetItem(string name) => Has(name) ? Assets.Copy(name) : null;

    /// <param name="position">in the world</param>
    public static GameObject? GetItem(string name, Vector3 position)
    {
        var item = GetItem(name);
        if (item != null)
            item.Position = position;
        return item;
    }

    public static GameObject? GetItem(string name, Vector3 position, Quaternion rotation)
    {
        var item = GetItem(name, position);
        if (item != null)
            item.Rotation = rotation;
        return item;
    }

    public static T? GetItem<T>(string name) where T : class => GetItem(name)?.Get<T>();

    public static T? GetItem<T>(string name, Vector3 position) where T : class => GetItem(name, position)?.Get<T>();

    /// <summary>A copy of the first template that has a component of the class.</summary>
    public static T? GetItem<T>() where T : class
        => Names.Find(Assets.TemplateHas<T>) is { } name ? GetItem<T>(name) : null;

    /// <summary>The template itself, to be read and not changed; null for an unknown name.</summary>
    public static GameObject? GetPrefab(string name) => Has(name) ? Assets.Template(name) : null;

    public static T? GetPrefab<T>(string name) where T : class => GetPrefab(name)?.Get<T>();

    public static T? GetPrefab<T>(Predicate<T>? condition = null) where T : class
    {
        foreach (var component in Prefabs<T>())
            if (condition == null || condition(component))
                return component;
        return null;
    }

    /// <summary>The components of the class on all templates that have one, in the order of the templates.</summary>
    public static List<T> GetPrefabList<T>(Predicate<T>? condition = null) where T : class
        => [.. Prefabs<T>().Where(component => condition == null || condition(component))];

    static IEnumerable<T> Prefabs<T>() where T : class => Names.Where(Assets.TemplateHas<T>).Select(name => Assets.Template(name).Get<T>()!);

    static bool Has(string name) => main != null && Assets.HasTemplate(name);

    // Live copies know their template.

    /// <param name="reference">a live copy, a template's component, or null for the first template that has a T</param>
    public static T? Emit<T>(T? reference) where T : ILiveContent
    {
        if (main == null)
            return null;
        var original = reference == null ? GetPrefab<T>()?.Object : reference.original ?? reference.Object;
        if (original == null)
            throw new InvalidOperationException($"No template has a {typeof(T).Name}");
        if (GetPrefab(original.Name) != original)
            throw new ArgumentException("This is a wrong reference. Use only original references from Content manager or instances which was created by original reference.");
        return (T)Register(original, typeof(T));
    }

    public static T? Emit<T>(string name) where T : ILiveContent => (T?)Emit(typeof(T), name);

    public static ILiveContent? Emit(string name) => Emit<ILiveContent>(name);

    /// <param name="name">null for any template that has the component</param>
    public static ILiveContent? Emit(Type componentType, string? name)
    {
        if (main == null)
            return null;
        if (name != null && !Has(name))
            throw new ArgumentException("This is a wrong name. Content manager dosn't contain anything like this.");
        if (!typeof(ILiveContent).IsAssignableFrom(componentType))
            throw new ArgumentException("The ref type must be assignable from ILiveContent");
        var found = name ?? Names.Find(item => Assets.TemplateHas(item, componentType));
        if (found == null || !Assets.TemplateHas(found, componentType))
            throw new InvalidOperationException($"No template '{name}' has a {componentType.Name}");
        return Register(Assets.Template(found), componentType);
    }

    static ILiveContent Register(GameObject original, Type componentType)
    {
        var copy = (ILiveContent)Assets.Copy(original.Name).Get(componentType)!;
        copy._original = original;
        ILiveContent.Add(copy);
        return copy;
    }
}
