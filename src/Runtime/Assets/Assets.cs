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
            if (Directory.Exists(Path.Combine(at.FullName, "assets", "sprites")))
                return Path.Combine(at.FullName, "assets");
        throw new DirectoryNotFoundException($"No folder 'assets' beside the program or above {AppContext.BaseDirectory}");
    }

    /// <summary>All files of a kind below a folder, in the order of their names.</summary>
    public static IEnumerable<string> Files(string folder, string pattern)
    {
        var path = Path.Combine(Root, folder);
        return Directory.Exists(path) ? Directory.EnumerateFiles(path, pattern, SearchOption.AllDirectories).Order(StringComparer.Ordinal) : [];
    }

    /// <summary>The path as messages show it, from "assets" on.</summary>
    public static string ShownAs(string path) => Path.Combine("assets", Path.GetRelativePath(Root, path)).Replace('\\', '/');

    public static string Text(string path) => File.ReadAllText(Path.Combine(Root, path));
}
