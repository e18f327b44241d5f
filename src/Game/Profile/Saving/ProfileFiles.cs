namespace Lirra.Game;

/// <summary>The newest save (index 0) and the one before it (index 1).</summary>
static class ProfileFiles
{
    const int _saveRotateDepth = 2;

    static string PathOf(int index) => Path.Combine(Folders.Data, $"data.{index}");

    static string? unreadFolder;

    /// <summary>The last try to read met trouble that says nothing of the saves themselves. Nothing is written over them.</summary>
    public static bool IsUnread
    {
        get => unreadFolder == Folders.Data;
        set => unreadFolder = value ? Folders.Data : null;
    }

    /// <summary>The last try to read has found saves, and none that anybody can read. They are kept under another name.</summary>
    public static bool AreLost { get; private set; }

    public static void Write(byte[] bytes)
    {
        if (IsUnread)
            throw new IOException("the saved game could not be read, and nothing is written over it");
        SafeFile.Write(PathOf(0), bytes, older: PathOf(1));
    }

    /// <summary>The first file that the reader can make something of; files that it can't are set aside. Null when there is none.</summary>
    /// <param name="reader">may decipher in place</param>
    public static T? Read<T>(Func<byte[], T> reader) where T : class
    {
        IsUnread = AreLost = false;
        try
        {
            for (var index = 0; index < _saveRotateDepth; index++)
                if (Try(index, reader, out var isThere) is { } found)
                {
                    if (index > 0)
                        Restore(index);
                    AreLost = false;
                    return found;
                }
                else if (isThere)
                {
                    SetAside(PathOf(index));
                    AreLost = true;
                }
            return null;
        }
        catch (Exception error) when (IsElsewhere(error))
        {
            IsUnread = true;
            Log.Error($"The saved game can't be read now: {error.Message}");
            return null;
        }
    }

    static T? Try<T>(int index, Func<byte[], T> reader, out bool isThere) where T : class
    {
        isThere = true;
        try
        {
            if (SafeFile.Read(PathOf(index)) is { } bytes)
                return bytes.Length <= ProfileCipher.MostBytes ? reader(bytes) : throw new InvalidDataException("it is too large");
            isThere = false;
        }
        catch (Exception error) when (!IsElsewhere(error))
        {
            Log.Warning($"Broken profile: {error.Message}");
        }
        return null;
    }

    /// <summary>Puts the older save in the place of the newest, too.</summary>
    static void Restore(int index)
    {
        try
        {
            SafeFile.Place(PathOf(0), SafeFile.Read(PathOf(index))!);
        }
        catch (Exception error) when (IsElsewhere(error))
        {
            Log.Warning($"Broken profile: {error.Message}");
        }
    }

    /// <summary>The disk, the memory or the game's own settings are at fault, not what was saved.</summary>
    static bool IsElsewhere(Exception error) => error is IOException or UnauthorizedAccessException or AssetException or OutOfMemoryException;

    static void SetAside(string path)
    {
        var number = 1;
        while (File.Exists($"{path}.unreadable-{number}"))
            number++;
        File.Move(path, $"{path}.unreadable-{number}");
    }
}
