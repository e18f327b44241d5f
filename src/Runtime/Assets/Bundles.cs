namespace Lirra.Runtime;

// Files of opened bundles. They add to the build's own and never take the place of one.
public static partial class Assets
{
    static readonly List<Bundle> opened = [];

    /// <summary>The whole path of a file: the build's own, else that of an opened bundle; for a missing one where the build would have it.</summary>
    public static string Locate(string path)
    {
        var own = Path.Combine(Root, path);
        if (opened.Count > 0 && !File.Exists(own))
            foreach (var bundle in opened)
                if (Path.Combine(bundle.Folder, path) is var found && File.Exists(found))
                    return found;
        return own;
    }

    /// <summary>Whether the build itself, without any bundle, has the scene.</summary>
    public static bool HasScene(string name) => File.Exists(Path.Combine(Root, "scenes", name + ".xml"));

    /// <exception cref="AssetException">a list of names doesn't take what the bundle adds; all is as before</exception>
    internal static void Open(Bundle bundle)
    {
        opened.Add(bundle);
        ReadAnew();
        try
        {
            _ = (TemplateTexts, SpriteSettings, MotionClip.Names, Burst.Names);
        }
        catch (AssetException)
        {
            Close(bundle);
            throw;
        }
    }

    internal static void Close(Bundle bundle)
    {
        if (opened.Remove(bundle))
            ReadAnew();
    }

    /// <summary>As a new start of the program does.</summary>
    internal static void CloseBundles()
    {
        if (opened.Count == 0)
            return;
        opened.Clear();
        ReadAnew();
    }

    // What was made from the files stays good, since a bundle always opens in the same place. Only the lists are read again.
    static void ReadAnew()
    {
        templateTexts = null;
        spriteSettings = null;
        MotionClip.Forget();
        Burst.Forget();
    }

    static IEnumerable<string> FilesOfBundles(string folder, string pattern)
    {
        foreach (var bundle in opened)
            if (Path.Combine(bundle.Folder, folder) is var path && Directory.Exists(path))
                foreach (var file in Directory.EnumerateFiles(path, pattern, SearchOption.AllDirectories).Order(StringComparer.Ordinal))
                    if (!File.Exists(Path.Combine(Root, Path.GetRelativePath(bundle.Folder, file))))
                        yield return file;
    }
}
