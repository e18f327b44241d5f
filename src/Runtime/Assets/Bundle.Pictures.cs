using System.Text.RegularExpressions;
using System.Xml;

namespace Lirra.Runtime;

// What a stranger's picture may be. Once it is being drawn, nobody can stop that; and one without an end would end the program.
public sealed partial class Bundle
{
    /// <summary>
    /// The text of all that is drawn, in letters, as often as it is drawn; an element counts for some more. The build's largest
    /// landscape has 570,000.
    /// </summary>
    const int LargestPicture = 2_000_000, Element = 50;

    [GeneratedRegex("""^#(?<name>[^#]*)|url\([ '"]*#(?<name>[^'")#]*)""", RegexOptions.IgnoreCase)]
    private static partial Regex Link { get; }

    static void CheckPicture(string path, string name)
    {
        try
        {
            CheckLinks(path, name);
            CheckSize(Markup.Load(path, name), name);
        }
        catch (Exception error) when (error is XmlException or AssetException)
        {
            throw new InvalidDataException($"'{name}' is damaged: {error.Message}");
        }
    }

    /// <summary>A picture may point at parts of itself, not at files or addresses.</summary>
    static void CheckLinks(string path, string name)
    {
        using var reader = XmlReader.Create(path, new() { DtdProcessing = DtdProcessing.Prohibit });
        while (reader.Read())
        {
            if (reader.NodeType == XmlNodeType.Element && reader.LocalName is "script" or "foreignObject" || reader.Name == "xml-stylesheet" || PointsOutside(reader.Value))
                throw new InvalidDataException($"'{name}' is more than a picture");
            while (reader.MoveToNextAttribute())
                if (reader.LocalName == "href" && !reader.Value.StartsWith('#') || PointsOutside(reader.Value))
                    throw new InvalidDataException($"'{name}' points at '{reader.Value}'");
        }

        static bool PointsOutside(string text)
        {
            if (text.Contains("@import", StringComparison.OrdinalIgnoreCase) || text.Contains("var(", StringComparison.OrdinalIgnoreCase) || text.Contains("/*"))
                return true;                    // a variable may hold anything, and a comment hides a name: url(#a/**/)
            for (var at = 0; (at = text.IndexOf("url(", at, StringComparison.OrdinalIgnoreCase)) >= 0; at += 4)
                if (!text.AsSpan(at + 4).TrimStart(" '\"").StartsWith("#"))
                    return true;
            return false;
        }
    }

    /// <summary>Follows the picture as it is drawn: what it points at is drawn again each time.</summary>
    static void CheckSize(Markup picture, string name)
    {
        var parts = new List<Markup> { picture };
        for (var i = 0; i < parts.Count; i++)
            parts.AddRange(parts[i].Children);
        var named = parts.SelectMany(static part => part.Attributes.Where(static one => one.Key.EndsWith("id")).Select(one => (Id: one.Value.Trim(), Part: part)))
            .ToLookup(static one => one.Id, static one => one.Part);
        var size = 0;
        Add(picture, 0);

        void Add(Markup part, int depth)
        {
            string[] texts = [part.Text, .. part.Attributes.Values];
            var letters = texts.Sum(static text => text.Length);
            if ((size += Element + letters) > LargestPicture || depth > Markup.Deepest)
                throw new InvalidDataException($"'{name}' is too much to draw");
            foreach (var child in part.Children)
                Add(child, depth + 1);
            var isSheet = part.Name.EndsWith("style");
            if (isSheet && part.Text.Contains('\\'))
                throw new InvalidDataException($"'{name}' has a style sheet with a backslash");
            var links = texts.SelectMany(static text => Link.Matches(text)).ToList();
            if (links.Exists(static link => link.Value.Contains('%')))          // hides a name: #%61 is #a
                throw new InvalidDataException($"'{name}' points at a name with a percent sign");
            foreach (var link in links)
                foreach (var target in named[link.Groups["name"].Value.Trim()])
                {
                    var isMarker = target.Name.EndsWith("marker");
                    // How many get it from a style sheet or a group isn't known here.
                    if (isSheet ? !target.Name.EndsWith("Gradient") : (isMarker || target.Name.EndsWith("pattern")) && (part.Children.Count > 0 || part.Name.EndsWith("use")))
                        throw new InvalidDataException($"'{name}' may point at '{link.Groups["name"]}' only from the shape itself");
                    for (var corner = isMarker ? letters / 2 : 1; corner > 0; corner--)
                        Add(target, depth + 1);
                }
        }
    }
}
