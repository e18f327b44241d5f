using System.Collections.Concurrent;

namespace Lirra.Runtime;

// Templates and scenes: trees of objects, written in assets/templates and assets/scenes.
public static partial class Assets
{
    /// <summary>The build's largest scene has 270.</summary>
    const int MostObjects = 10_000;

    static Lazy<Dictionary<string, Markup>> templateTexts = new(ReadTemplates);
    static readonly ConcurrentDictionary<string, Blueprint> blueprints = [];

    static Dictionary<string, Markup> TemplateTexts => templateTexts.Value;

    static Dictionary<string, Markup> ReadTemplates()
    {
        var found = new Dictionary<string, Markup>();
        foreach (var markup in Texts("templates"))
            foreach (var item in markup.Name == "Object" ? [markup] : markup.Children)
                if (!found.TryAdd(item["name"] ?? throw new AssetException(item, "a template needs a name"), item))
                    throw new AssetException(item, $"there is another template named '{item["name"]}' in {found[item["name"]!].File}");
        foreach (var item in found.Values)
        {
            var steps = 0;
            for (var at = item; at?["template"] is { } start; at = found.GetValueOrDefault(start))
                if (steps++ == found.Count)
                    throw new AssetException(item, $"template '{item["name"]}' starts from itself");
        }
        return found;
    }

    public static IEnumerable<string> TemplateNames => TemplateTexts.Keys;

    public static bool HasTemplate(string name) => TemplateTexts.ContainsKey(name);

    /// <summary>Whether other templates start from this one.</summary>
    public static bool IsTemplateOfOthers(string name) => TemplateTexts.Values.Any(markup => markup["template"] == name);

    /// <summary>Whether the template's own object has a component of the class; asks its text and builds nothing.</summary>
    public static bool TemplateHas(string name, Type type)
    {
        for (var markup = TemplateTexts.GetValueOrDefault(name); markup != null; markup = markup["template"] is { } start ? TemplateTexts.GetValueOrDefault(start) : null)
            foreach (var child in markup.Children)
                if (child.Name != "Object" && type.IsAssignableFrom(ComponentClasses.Find(child)))
                    return true;
        return false;
    }

    public static bool TemplateHas<T>(string name) => TemplateHas(name, typeof(T));

    /// <summary>The template itself: it never runs, but its components may be read and called.</summary>
    public static GameObject Template(string name) => Blueprint(name).Template;

    /// <summary>Makes a copy; creation and enable steps have run when it returns.</summary>
    public static GameObject Copy(string template, GameObject? parent = null) => Blueprint(template).Copy(parent);

    public static T Copy<T>(string template, GameObject? parent = null) where T : class
        => Copy(template, parent).Get<T>() ?? throw new InvalidOperationException($"Template '{template}' has no {typeof(T).Name}");

    internal static Blueprint Blueprint(string name)
    {
        if (blueprints.TryGetValue(name, out var found))
            return found;
        if (!TemplateTexts.TryGetValue(name, out var markup))
            throw new KeyNotFoundException($"There is no template named '{name}'");
        return blueprints.GetOrAdd(name, static (_, markup) => new(Expand(markup)), markup);
    }

    /// <summary>Reads all templates, beside the frames. A faulty one is told when somebody needs it.</summary>
    internal static void ReadAhead()
    {
        foreach (var name in TemplateNames.ToArray())
            try
            {
                Blueprint(name);
            }
            catch (AssetException)
            {
            }
    }

    /// <summary>Loads assets/scenes/NAME.xml: all components are built before the first creation step runs.</summary>
    public static Scene LoadScene(string name) => LoadScene(name, Locate($"scenes/{name}.xml"));

    public static Scene LoadScene(string name, string path)
    {
        var holder = ReadScene(name, path).Build(template: false);
        var scene = Scenes.Create(name);
        Scenes.Current = scene;
        var roots = new List<GameObject>();
        foreach (var root in holder.Children.ToArray())
        {
            root.Detach();
            scene.AddRoot(root);
            roots.Add(root);
        }
        World.Refresh(roots);
        return scene;
    }

    /// <summary>Builds a scene that came after the build once without letting it run.</summary>
    /// <exception cref="AssetException">it can't be loaded</exception>
    public static void CheckScene(string name) => _ = ReadScene(name, Locate($"scenes/{name}.xml")).Template;

    /// <summary>The scene's objects below one that stands for the scene.</summary>
    internal static Blueprint ReadScene(string name, string path)
    {
        var markup = Markup.Load(path, ShownAs(path));
        var top = new Markup("Object", markup.File, markup.Line);
        top.Attributes["name"] = name;
        top.Children.AddRange(markup.Children);
        return new(Expand(top));
    }

    /// <summary>Lays an object's own text over that of the template it starts from, at every depth.</summary>
    static Markup Expand(Markup markup)
    {
        var left = MostObjects;
        return Expand(markup, 0, ref left);
    }

    static Markup Expand(Markup markup, int depth, ref int left)
    {
        if (depth > Markup.Deepest)
            throw new AssetException(markup, "a template lies within itself");
        if (--left < 0)
            throw new AssetException(markup, $"templates within templates make more than {MostObjects} objects here");
        var expanded = markup;
        if (markup.Name == "Object" && markup["template"] is { } name)
        {
            if (!TemplateTexts.TryGetValue(name, out var start))
                throw new AssetException(markup, $"there is no template named '{name}'");
            expanded = Expand(start, depth + 1, ref left).With(markup);
            expanded.Attributes.Remove("template");
            expanded.Attributes["name"] = markup["name"] ?? name;
        }
        for (var i = 0; i < expanded.Children.Count; i++)
            if (expanded.Children[i].Name == "Object")
            {
                var child = Expand(expanded.Children[i], depth + 1, ref left);
                if (ReferenceEquals(child, expanded.Children[i]))
                    continue;
                if (ReferenceEquals(expanded, markup))
                    expanded = markup.With(new(markup.Name, markup.File, markup.Line));
                expanded.Children[i] = child;
            }
        return expanded;
    }

    /// <summary>Forgets what was read, so that changed files are read anew.</summary>
    public static void Forget()
    {
        ReadAnew();
        blueprints.Clear();
        SkeletonData.Forget();
    }
}
