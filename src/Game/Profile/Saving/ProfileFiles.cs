using System.Security.Cryptography;

namespace Lirra.Game;

/// <summary>The newest save (index 0) and the one before it (index 1).</summary>
static class ProfileFiles
{
    const int _saveRotateDepth = 2;

    static string PathOf(int index) => Path.Combine(Folders.Data, $"data.{index}");

    static string? unreadFolder;

    /// <summary>The newest save as this game last read or wrote it: its digest, empty when there was none.</summary>
    static (string Folder, string Digest) known;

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
        Know(bytes);
    }

    static void Know(byte[]? bytes) => known = (Folders.Data, Digest(bytes));

    static string Digest(byte[]? bytes) => bytes == null ? "" : Convert.ToHexString(SHA256.HashData(bytes));

    /// <summary>Another window of the game has saved since this one last read or wrote.</summary>
    public static bool AreOthers
    {
        get
        {
            try
            {
                return known.Folder == Folders.Data && SafeFile.Read(PathOf(0)) is { } bytes && Digest(bytes) != known.Digest;
            }
            catch (Exception error) when (IsElsewhere(error) || error is InvalidDataException)
            {
                return false;
            }
        }
    }

    /// <summary>The first file that the reader can make something of; files that it can't are set aside. Null when there is none.</summary>
    /// <param name="reader">may decipher in place</param>
    public static T? Read<T>(Func<byte[], T> reader) where T : class
    {
        IsUnread = AreLost = false;
        try
        {
            // A new player has no files, and gets none by reading.
            return Try(0, reader, out var isThere) ?? (isThere || File.Exists(PathOf(1)) ? Repair(reader) : null);
        }
        catch (Exception error) when (IsElsewhere(error))
        {
            IsUnread = true;
            Log.Error($"The saved game can't be read now: {error.Message}");
            return null;
        }
    }

    /// <summary>Looks again, and puts the older save in the place of the newest, too.</summary>
    static T? Repair<T>(Func<byte[], T> reader) where T : class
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

    static T? Try<T>(int index, Func<byte[], T> reader, out bool isThere) where T : class
    {
        isThere = true;
        try
        {
            var bytes = SafeFile.Read(PathOf(index));
            if (index == 0)
                Know(bytes);
            if (bytes != null)
                return bytes.Length <= ProfileCipher.MostBytes ? reader(bytes) : throw new InvalidDataException("it is too large");
            isThere = false;
        }
        catch (Exception error) when (!IsElsewhere(error))
        {
            Log.Warning($"Broken profile: {error.Message}");
        }
        return null;
    }

    static void Restore(int index)
    {
        try
        {
            var bytes = SafeFile.Read(PathOf(index))!;
            SafeFile.Place(PathOf(0), bytes);
            Know(bytes);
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
