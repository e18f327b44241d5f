/*
 * Looks a drawing up on disk under a hash of all that shapes it, and on a miss has
 * SpritePixels.Make draw it and stores the result. Worker threads call Get at the same time; they
 * share only the folder and the counter behind Prune. Trouble with the cache's own files counts as
 * a miss or an unsaved drawing, while a source file that can't be read or drawn throws to the
 * caller.
 */
using System.IO.Compression;
using System.Runtime.InteropServices;
using System.Security.Cryptography;

namespace Lirra.Runtime;

/// <summary>Finished drawings on disk, by the content of their file, so that a later start draws nothing anew.</summary>
static class SpriteCache
{
    // Raise when the same file would be drawn differently.
    const int Version = 2;
    const int MostFiles = 6000;

    static int written;

    static string Folder => Path.Combine(Folders.Cache, "sprites");

    /// <summary>
    /// The caller owns the pixels and must dispose them, whether read or newly drawn.
    /// </summary>
    public static SpritePixels Get(Sprite sprite, float density, bool isWhole, Area part = default)
    {
        var file = Path.Combine(Folder, NameFor(sprite, density, isWhole, part));
        if (Read(file) is { } known)
            return known;
        var drawing = SpritePixels.Make(sprite, density, isWhole, part);
        Write(file, drawing);
        return drawing;
    }

    static string NameFor(Sprite sprite, float density, bool isWhole, Area part)
    {
        using var hash = IncrementalHash.CreateHash(HashAlgorithmName.SHA256);
        hash.AppendData(File.ReadAllBytes(sprite.Path));
        hash.AppendData(BitConverter.GetBytes(Version));
        // The overhang isn't in the file's bytes but changes the drawing's size and offset, so it
        // belongs in the name.
        hash.AppendData(MemoryMarshal.AsBytes<float>([density, sprite.Overhang.X, sprite.Overhang.Y, sprite.Overhang.Z, sprite.Overhang.W]));
        hash.AppendData([(byte)(isWhole ? 1 : 0)]);
        if (!part.IsEmpty)
            hash.AppendData(MemoryMarshal.AsBytes<int>([part.Left, part.Bottom, part.Right, part.Top]));
        // Half of the 32 hash bytes give a name of 32 hex digits.
        return Convert.ToHexStringLower(hash.GetHashAndReset().AsSpan(0, 16));
    }

    static SpritePixels? Read(string file)
    {
        try
        {
            if (!File.Exists(file))
                return null;
            using var stream = new ZLibStream(File.OpenRead(file), CompressionMode.Decompress);
            using var reader = new BinaryReader(stream);
            var (width, height) = (reader.ReadInt32(), reader.ReadInt32());
            var low = new Vector2(reader.ReadSingle(), reader.ReadSingle());
            var high = new Vector2(reader.ReadSingle(), reader.ReadSingle());
            // Checked before memory is taken: even 16384 by 16384 needs 2^30 bytes, which still
            // fits the int length of Pixels.
            if (width is <= 0 or > 16384 || height is <= 0 or > 16384)
                return null;
            var drawing = new SpritePixels(width, height, low, high);
            // The reader took just the 24 bytes of the header, so the pixels follow here. A file
            // cut short throws an EndOfStreamException, which is an IOException, and so counts as
            // a miss.
            stream.ReadExactly(drawing.Pixels);
            return drawing;
        }
        catch (Exception error) when (error is IOException or InvalidDataException or UnauthorizedAccessException)
        {
            return null;
        }
    }

    static void Write(string file, SpritePixels drawing)
    {
        // A name for this process and thread alone, so that two writers of the same drawing don't
        // meet in one file.
        var part = $"{file}.{Environment.ProcessId}-{Environment.CurrentManagedThreadId}";
        try
        {
            Directory.CreateDirectory(Folder);
            using (var stream = new ZLibStream(File.Create(part), CompressionLevel.Fastest))
            using (var writer = new BinaryWriter(stream))
            {
                // Read takes the fields in this same order; another layout needs a new Version.
                // Solid isn't stored, as SpriteSheets looks for it after each Get.
                writer.Write(drawing.Width);
                writer.Write(drawing.Height);
                writer.Write(drawing.InkLow.X);
                writer.Write(drawing.InkLow.Y);
                writer.Write(drawing.InkHigh.X);
                writer.Write(drawing.InkHigh.Y);
                writer.Write(drawing.Pixels);
            }
            // Moved only once the streams are closed, so that no reader finds a half-written file
            // under the final name.
            File.Move(part, file, overwrite: true);
            Prune();
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            // Without a cache the game only starts more slowly.
        }
    }

    /// <summary>With the first drawing of a run and every thousandth after it, drops the oldest files when there are too many.</summary>
    static void Prune()
    {
        if (Interlocked.Increment(ref written) % 1000 != 1)
            return;
        var files = new DirectoryInfo(Folder).GetFiles();
        // Goes down to half the limit: of 6500 files the 3500 written longest ago go and 3000
        // stay. Reading doesn't renew a file's age.
        if (files.Length > MostFiles)
            foreach (var file in files.OrderBy(file => file.LastWriteTimeUtc).Take(files.Length - MostFiles / 2))
                file.Delete();
    }
}
