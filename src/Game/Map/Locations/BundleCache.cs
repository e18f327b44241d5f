using System.Buffers.Binary;

namespace Lirra.Game;

/// <summary>Where downloaded locations and packs of levels are kept: a folder for each, with the file of this version of the game.</summary>
static class BundleCache
{
    /// <summary>Bytes. A location's file is always longer; a shorter one is the rest of something.</summary>
    public const int SmallestScene = 1_000_000;

    const int SmallestPack = 128;

    public static string Root => Path.Combine(Folders.Cache, "bundles");

    /// <summary>Names come with the data of locations: only what can name a folder gets one.</summary>
    public static bool IsName(string name) => Bundle.IsPlain(name);

    public static string SceneFile(string scene) => FileOf(scene.ToLowerInvariant());

    public static string FileOf(string name) => Path.Combine(Root, name, $"{name}_{Device.Version}.assetbundle");

    public static bool HasScene(string scene) => IsName(scene) && IsScene(SceneFile(scene));

    public static bool HasPack(string name) => IsName(name) && IsPack(FileOf(name));

    public static bool IsScene(string file) => new FileInfo(file) is { Exists: true, Length: > SmallestScene } && Bundle.IsWhole(file);

    /// <summary>A pack tells its own length.</summary>
    public static bool IsPack(string file)
    {
        if (new FileInfo(file) is not { Exists: true, Length: > SmallestPack and var wanted })
            return false;
        Span<byte> length = stackalloc byte[4];
        using var handle = File.OpenHandle(file);
        return RandomAccess.Read(handle, length, 34) == 4 && BinaryPrimitives.ReadInt32BigEndian(length) == wanted;
    }

    /// <summary>Puts what was downloaded in the place of the earlier file, and deletes those of earlier versions of the game.</summary>
    /// <returns>false, with the earlier file as it was, when the new one is not good</returns>
    public static bool Replace(string file, string aside, Func<string, bool> isGood)
    {
        try
        {
            if (!isGood(aside))
            {
                Log.Warning($"What came for {Path.GetFileName(file)} is not whole");
                File.Delete(aside);
                return false;
            }
            Directory.CreateDirectory(Path.GetDirectoryName(file)!);
            File.Move(aside, file, overwrite: true);
            foreach (var other in Directory.GetFiles(Path.GetDirectoryName(file)!))
                if (other != file)
                    File.Delete(other);
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            Log.Warning($"{Path.GetFileName(file)} can't be kept: {error.Message}");
        }
        return isGood(file);
    }

    /// <summary>Drops a location that turned out to be damaged.</summary>
    public static void Forget(string scene)
    {
        try
        {
            File.Delete(SceneFile(scene));
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            Log.Warning($"The damaged '{scene}' can't be deleted: {error.Message}");
        }
    }

    /// <summary>Deletes the folders that were not used for longest, until no more than the limit are left.</summary>
    /// <param name="keep">the file whose folder stays</param>
    public static void Prune(int limit, string keep)
    {
        try
        {
            var folders = new DirectoryInfo(Root).GetDirectories();
            foreach (var folder in folders.Where(folder => folder.FullName != Path.GetDirectoryName(keep)).OrderBy(LastUse).Take(Math.Max(0, folders.Length - limit)))
                folder.Delete(recursive: true);
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            // Then the cache stays larger for now.
        }
    }

    /// <summary>Many systems don't note when a file was read, so it is written down.</summary>
    public static void NoteUse(string file)
    {
        try
        {
            Directory.SetLastAccessTimeUtc(Path.GetDirectoryName(file)!, DateTime.UtcNow);
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            // It will be thought older than it is.
        }
    }

    static DateTime LastUse(DirectoryInfo folder) => folder.LastAccessTimeUtc;
}
