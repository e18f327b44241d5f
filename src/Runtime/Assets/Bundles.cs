namespace Lirra.Runtime;

// Files of opened bundles. They add to the build's own and never take the place of one.
public static partial class Assets
{
    /// <summary>Never changed, only replaced: other threads may just be going through it.</summary>
    static Bundle[] opened = [];

    /// <summary>The whole path of a file: the build's own, else that of an opened bundle; for a missing one where the build would have it.</summary>
    public static string Locate(string path)
    {
        var own = Path.Combine(Root, path);
        if (opened.Length > 0 && !File.Exists(own))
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
        opened = [.. opened, bundle];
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
        if (!opened.Contains(bundle))
            return;
        opened = [.. opened.Where(one => one != bundle)];
        ReadAnew();
    }

    /// <summary>As a new start of the program does.</summary>
    internal static void CloseBundles()
    {
        if (opened.Length == 0)
            return;
        opened = [];
        ReadAnew();
    }

    // What was made from the files stays good, since a bundle always opens in the same place. Only the lists are read again: new ones, so
    // that a thread that is still reading the old ones doesn't bring them back.
    static void ReadAnew()
    {
        templateTexts = new(ReadTemplates);
        spriteSettings = new(ReadSpriteSettings);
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
