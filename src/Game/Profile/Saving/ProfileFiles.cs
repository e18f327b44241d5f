namespace Lirra.Game;

/// <summary>
/// The newest save (index 0) and the one before it (index 1). At every moment, also during a save, one of them is whole.
/// </summary>
static class ProfileFiles
{
    const int _saveRotateDepth = 2;

    static string PathOf(int index) => Path.Combine(Folders.Data, $"data.{index}");
    static string NewPath => Path.Combine(Folders.Data, "data.new");

    /// <summary>Files that could be neither read nor set aside: nothing may take their place.</summary>
    static readonly HashSet<string> unread = [];

    public static void Write(byte[] bytes)
    {
        Directory.CreateDirectory(Folders.Data);
        foreach (var path in unread.ToArray())
            SetAside(path);
        WriteWhole(bytes, PathOf(0), beforeMove: () =>
        {
            for (var index = _saveRotateDepth - 1; index > 0; index--)
                if (File.Exists(PathOf(index - 1)))
                    File.Move(PathOf(index - 1), PathOf(index), overwrite: true);
        });
    }

    /// <summary>Has the bytes on the disk before anything gives way to them.</summary>
    static void WriteWhole(byte[] bytes, string path, Action? beforeMove = null)
    {
        using (var file = new FileStream(NewPath, FileMode.Create, FileAccess.Write, FileShare.None, bufferSize: 0))
        {
            file.Write(bytes);
            file.Flush(flushToDisk: true);
        }
        beforeMove?.Invoke();
        File.Move(NewPath, path, overwrite: true);
    }

    /// <summary>The first file that the reader can make something of; unreadable ones are set aside. Null when there is none.</summary>
    public static T? Read<T>(Func<byte[], T?> reader) where T : class
    {
        for (var index = 0; index < _saveRotateDepth; index++)
        {
            var path = PathOf(index);
            if (!File.Exists(path))
                continue;
            if (Read(path, reader, out var bytes) is { } found)
            {
                if (!File.Exists(PathOf(0)))
                    Restore(bytes!);
                return found;
            }
            TrySetAside(path);
        }
        return null;
    }

    static T? Read<T>(string path, Func<byte[], T?> reader, out byte[]? bytes) where T : class
    {
        bytes = null;
        try
        {
            if (new FileInfo(path).Length > ProfileCipher.MostBytes)
                throw new InvalidDataException($"{path} is too large");
            bytes = File.ReadAllBytes(path);
            return reader([.. bytes]);                  // the reader deciphers in place
        }
        catch (Exception error)
        {
            Log.Warning($"Broken profile: {error.Message}");
            return null;
        }
    }

    /// <summary>Puts the older save in the place of the newest, too.</summary>
    static void Restore(byte[] bytes)
    {
        try
        {
            WriteWhole(bytes, PathOf(0));
        }
        catch (Exception error)
        {
            Log.Warning($"Broken profile: {error.Message}");
        }
    }

    static void TrySetAside(string path)
    {
        try
        {
            SetAside(path);
        }
        catch (Exception error)
        {
            unread.Add(path);
            Log.Warning($"{path} can't be set aside: {error.Message}");
        }
    }

    static void SetAside(string path)
    {
        if (File.Exists(path))
        {
            var number = 1;
            while (File.Exists($"{path}.unreadable-{number}"))
                number++;
            File.Move(path, $"{path}.unreadable-{number}");
        }
        unread.Remove(path);
    }
}
