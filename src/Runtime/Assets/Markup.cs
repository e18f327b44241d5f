using System.Xml;

namespace Lirra.Runtime;

/// <summary>An element of an authored XML file that knows where it stands.</summary>
public sealed class Markup(string name, string file, int line)
{
    /// <summary>Elements within each other. More would be a mistake, and end the program when somebody walks them.</summary>
    internal const int Deepest = 200;

    public string Name => name;
    public string File => file;
    public int Line => line;
    public Dictionary<string, string> Attributes { get; } = [];
    public List<Markup> Children { get; } = [];
    public string Text { get; set; } = "";

    public string? this[string attribute] => Attributes.GetValueOrDefault(attribute);

    public static Markup Load(string path, string shownAs)
    {
        try
        {
            using var stream = System.IO.File.OpenRead(path);
            return Read(stream, shownAs);
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            throw new AssetException(shownAs, 1, error is FileNotFoundException or DirectoryNotFoundException ? "there is no such file" : error.Message);
        }
    }

    public static Markup Read(Stream stream, string shownAs)
    {
        var settings = new XmlReaderSettings { IgnoreComments = true, IgnoreWhitespace = true, DtdProcessing = DtdProcessing.Prohibit };
        using var reader = XmlReader.Create(stream, settings);
        var lines = (IXmlLineInfo)reader;
        Markup? root = null;
        var open = new Stack<Markup>();
        try
        {
            while (reader.Read())
                switch (reader.NodeType)
                {
                    case XmlNodeType.Element:
                        var element = new Markup(reader.Name, shownAs, lines.LineNumber);
                        if (open.TryPeek(out var parent))
                            parent.Children.Add(element);
                        root ??= element;
                        var isEmpty = reader.IsEmptyElement;
                        while (reader.MoveToNextAttribute())
                            element.Attributes[reader.Name] = reader.Value;
                        if (!isEmpty)
                            open.Push(element);
                        if (open.Count > Deepest)
                            throw new AssetException(element, "too much lies within each other here");
                        break;
                    case XmlNodeType.Text or XmlNodeType.CDATA:
                        open.Peek().Text += reader.Value;
                        break;
                    case XmlNodeType.EndElement:
                        open.Pop();
                        break;
                }
        }
        catch (XmlException error)
        {
            throw new AssetException(shownAs, error.LineNumber, error.Message);
        }
        return root ?? throw new AssetException(shownAs, 1, "the file is empty");
    }

    /// <summary>The same element with another one's attributes and children laid over it.</summary>
    /// <remarks>Child objects meet by name, components by class; what has no counterpart is added.</remarks>
    public Markup With(Markup over)
    {
        var merged = new Markup(Name, over.File, over.Line) { Text = over.Text != "" ? over.Text : Text };
        foreach (var (key, value) in Attributes)
            merged.Attributes[key] = value;
        foreach (var (key, value) in over.Attributes)
            merged.Attributes[key] = value;
        merged.Children.AddRange(Children);
        foreach (var child in over.Children)
        {
            var at = merged.Children.FindIndex(own => own.Name == child.Name && own["name"] == child["name"] && IsPart(own));
            if (at >= 0)
                merged.Children[at] = merged.Children[at].With(child);
            else
                merged.Children.Add(child);
        }
        return merged;
    }

    // Lower-case elements are members of a component: lists of them are replaced as a whole by the caller's own.
    static bool IsPart(Markup element) => char.IsUpper(element.Name[0]);
}
