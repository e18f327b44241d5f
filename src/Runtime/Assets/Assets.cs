namespace Lirra.Runtime;

/// <summary>The authored files, found by folder and name.</summary>
public static partial class Assets
{
    static string? root;

    /// <summary>The folder "assets": beside the program, or further up in a source checkout.</summary>
    public static string Root
    {
        get => root ??= FindRoot();
        set => root = Path.GetFullPath(value);
    }

    static string FindRoot()
    {
        for (var at = new DirectoryInfo(AppContext.BaseDirectory); at != null; at = at.Parent)
            foreach (var place in new[] { "assets", Path.Combine("Resources", "assets") })      // the second in an app of a Mac
                if (Directory.Exists(Path.Combine(at.FullName, place, "sprites")))
                    return Path.Combine(at.FullName, place);
        throw new DirectoryNotFoundException($"No folder 'assets' beside the program or above {AppContext.BaseDirectory}");
    }

    /// <summary>All files of a kind below a folder, in the order of their names; those of opened bundles last.</summary>
    public static IEnumerable<string> Files(string folder, string pattern)
    {
        var path = Path.Combine(Root, folder);
        var own = Directory.Exists(path) ? Directory.EnumerateFiles(path, pattern, SearchOption.AllDirectories).Order(StringComparer.Ordinal) : Enumerable.Empty<string>();
        return own.Concat(FilesOfBundles(folder, pattern));
    }

    /// <summary>All texts of a folder, read side by side. A damaged one is named in the log and left out: the rest still works.</summary>
    internal static IEnumerable<Markup> Texts(string folder) => Files(folder, "*.xml").AsParallel().AsOrdered().Select(static path =>
    {
        try
        {
            return Markup.Load(path, ShownAs(path));
        }
        catch (AssetException error)
        {
            Log.Error(error.Message);
            return null;
        }
    }).OfType<Markup>();

    /// <summary>The path as messages show it: from "assets" or the bundle's name on; a file from elsewhere as it was given.</summary>
    public static string ShownAs(string path)
    {
        var bundle = Array.Find(opened, bundle => path.StartsWith(bundle.Folder));
        var within = Path.GetRelativePath(bundle?.Folder ?? Root, path);
        return within.StartsWith("..") || Path.IsPathRooted(within) ? path : Path.Combine(bundle?.Name ?? "assets", within).Replace('\\', '/');
    }

    public static string Text(string path) => File.ReadAllText(Locate(path));
}
