namespace Lirra.Runtime;

/// <summary>A sorting layer by name; assets/settings/layers.xml lists them from back to front.</summary>
public readonly record struct DrawLayer
{
    static List<string>? names;
    static int middle;

    /// <summary>The list is damaged: then each name makes its layer in front of the others, and the game goes on.</summary>
    static bool takesAll;

    // Counted from "Default", so that a layer never set is that one.
    readonly int place;

    public DrawLayer(string name)
    {
        var at = Names.IndexOf(name);
        if (at < 0 && takesAll)
        {
            at = Names.Count;
            Names.Add(name);
        }
        if (at < 0)
            throw new KeyNotFoundException($"'{name}' is not one of the layers {string.Join(", ", Names)}");
        place = at - middle;
    }

    static List<string> Names => names ??= Read();

    static List<string> Read()
    {
        try
        {
            var path = Path.Combine(Assets.Root, "settings", "layers.xml");
            var markup = Markup.Load(path, Assets.ShownAs(path));
            List<string> read = [.. markup.Children.Select(item => item["name"] ?? throw new AssetException(item, "a layer needs a name"))];
            middle = read.IndexOf("Default");
            return middle >= 0 ? read : throw new AssetException(markup, "there must be a layer named 'Default'");
        }
        catch (AssetException error)
        {
            Log.Error(error.Message);
            (middle, takesAll) = (0, true);
            return ["Default"];
        }
    }

    public string Name => Names[place + middle];

    /// <summary>Higher ones are drawn later.</summary>
    internal int Place => place;

    public static implicit operator DrawLayer(string name) => new(name);

    public override string ToString() => Name;
}
