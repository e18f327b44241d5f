namespace Lirra.Runtime;

/// <summary>A sorting layer by name; assets/settings/layers.xml lists them from back to front.</summary>
public readonly record struct DrawLayer
{
    static string[]? names;
    static int middle;

    // Counted from "Default", so that a layer never set is that one.
    readonly int place;

    public DrawLayer(string name)
    {
        var at = Array.IndexOf(Names, name);
        if (at < 0)
            throw new KeyNotFoundException($"'{name}' is not one of the layers {string.Join(", ", Names)}");
        place = at - middle;
    }

    static string[] Names
    {
        get
        {
            if (names != null)
                return names;
            var path = Path.Combine(Assets.Root, "settings", "layers.xml");
            var markup = Markup.Load(path, Assets.ShownAs(path));
            string[] read = [.. markup.Children.Select(item => item["name"] ?? throw new AssetException(item, "a layer needs a name"))];
            middle = Array.IndexOf(read, "Default");
            return names = middle >= 0 ? read : throw new AssetException(markup, "there must be a layer named 'Default'");
        }
    }

    public string Name => Names[place + middle];

    /// <summary>Higher ones are drawn later.</summary>
    internal int Place => place;

    public static implicit operator DrawLayer(string name) => new(name);

    public override string ToString() => Name;
}
