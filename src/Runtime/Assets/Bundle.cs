using System.Buffers.Binary;
using System.IO.Compression;

namespace Lirra.Runtime;

/// <summary>
/// Authored files that came after the build, packed into one: a header, then a zip archive. Nothing in it is trusted: it holds
/// texts of the known kinds and no code, its names stay inside its folder, and its size is limited.
/// </summary>
public sealed partial class Bundle : IDisposable
{
    // The header: a word by which to know it, then where the archive starts and how long the whole file is, eight bytes each with
    // the highest first.
    const int StartAt = 22, LengthAt = 30, HeaderSize = 38;

    const int MostFiles = 5000;
    const long LargestFile = 8 << 20, LargestWhole = 128 << 20;

    static ReadOnlySpan<byte> Word => "Lirra bundle 1"u8;

    static readonly string[] folders = ["scenes", "templates", "sprites", "clips", "skeletons", "effects", "sounds", "music", "instruments", "levels", "languages"];
    static readonly string[] kinds = [".xml", ".svg", ".json", ".sound", ".tune", ".instrument"];

    Bundle(string name, string folder) => (Name, Folder) = (name, folder);

    public string Name { get; }

    /// <summary>Where its files lie while it is open.</summary>
    public string Folder { get; }

    /// <summary>Whether the file has the length that its header tells: one that was cut off has not.</summary>
    public static bool IsWhole(string path)
    {
        try
        {
            using var file = File.OpenRead(path);
            return FindArchive(file) > 0;
        }
        catch (IOException)
        {
            return false;
        }
    }

    /// <returns>where the archive starts, or 0 when the file is not a whole bundle</returns>
    static long FindArchive(FileStream file)
    {
        Span<byte> header = stackalloc byte[HeaderSize];
        if (file.ReadAtLeast(header, HeaderSize, throwOnEndOfStream: false) < HeaderSize || !header.StartsWith(Word))
            return 0;
        var (start, length) = (BinaryPrimitives.ReadInt64BigEndian(header[StartAt..]), BinaryPrimitives.ReadInt64BigEndian(header[LengthAt..]));
        return length == file.Length && start >= HeaderSize && start < length ? start : 0;
    }

    /// <summary>
    /// Unpacks the bundle into a folder, which it empties first. To be called on a worker thread;
    /// <see cref="Open"/> then makes the files known.
    /// </summary>
    /// <exception cref="InvalidDataException">something in it is not allowed; the message says what</exception>
    public static Bundle Unpack(string path, string name, string folder, Action<float>? progress = null)
    {
        if (Directory.Exists(folder))
            Directory.Delete(folder, recursive: true);
        Directory.CreateDirectory(folder);
        using var file = File.OpenRead(path);
        if (FindArchive(file) is not (> 0 and var start))
            throw new InvalidDataException("it is not whole");
        using var archive = new ZipArchive(new Rest(file, start), ZipArchiveMode.Read);
        if (archive.Entries.Count > MostFiles)
            throw new InvalidDataException($"it has {archive.Entries.Count} files, more than {MostFiles}");
        var whole = 0L;
        for (var i = 0; i < archive.Entries.Count; i++)
        {
            var entry = archive.Entries[i];
            if (entry.FullName.EndsWith('/'))
                continue;
            CheckName(entry.FullName);
            var target = Path.Combine(folder, entry.FullName);
            Directory.CreateDirectory(Path.GetDirectoryName(target)!);
            whole += Copy(entry, target, Math.Min(LargestFile, LargestWhole - whole));
            if (target.EndsWith(".svg"))
                CheckPicture(target, entry.FullName);
            progress?.Invoke((i + 1f) / archive.Entries.Count);
        }
        return new(name, folder);
    }

    static void CheckName(string name)
    {
        var parts = name.Split('/');
        if (parts.Length is < 2 or > 8 || !folders.Contains(parts[0]) || !kinds.Contains(Path.GetExtension(name)) || !Array.TrueForAll(parts, IsPlain))
            throw new InvalidDataException($"it has no room for a file '{name}'");
    }

    /// <summary>Whether a name can be that of a file and of nothing else, on every system.</summary>
    public static bool IsPlain(string name)
        => name.Length is > 0 and <= 100 && name[0] != '.' && name[^1] is not ('.' or ' ')
            && name.All(letter => char.IsAsciiLetterOrDigit(letter) || letter is '-' or '_' or '.' or ' ' or '#');

    // The sizes that an archive tells of its files may lie.
    static long Copy(ZipArchiveEntry entry, string target, long most)
    {
        using var from = entry.Open();
        using var to = File.Create(target);
        var buffer = new byte[64 << 10];
        var length = 0L;
        for (int read; (read = from.Read(buffer)) > 0;)
        {
            if ((length += read) > most)
                throw new InvalidDataException($"'{entry.FullName}' is too large");
            to.Write(buffer, 0, read);
        }
        return length;
    }

    /// <summary>Makes the files known by their names.</summary>
    public void Open() => Assets.Open(this);

    /// <summary>Forgets the files and deletes them.</summary>
    public void Dispose()
    {
        Assets.Close(this);
        try
        {
            Directory.Delete(Folder, recursive: true);
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            Log.Warning($"The files of {Name} stay behind in {Folder}: {error.Message}");
        }
    }

    /// <summary>Packs a folder of authored files.</summary>
    /// <param name="least">smaller bundles are filled up to this length</param>
    public static void Pack(string folder, Stream into, long least = 0)
    {
        using var zip = new MemoryStream();
        using (var archive = new ZipArchive(zip, ZipArchiveMode.Create, leaveOpen: true))
            foreach (var path in Directory.EnumerateFiles(folder, "*", SearchOption.AllDirectories).Order(StringComparer.Ordinal))
            {
                var name = Path.GetRelativePath(folder, path).Replace('\\', '/');
                CheckName(name);
                archive.CreateEntryFromFile(path, name);
            }
        var start = Math.Max(HeaderSize, least - zip.Length);
        var header = new byte[start];
        Word.CopyTo(header);
        BinaryPrimitives.WriteInt64BigEndian(header.AsSpan(StartAt), start);
        BinaryPrimitives.WriteInt64BigEndian(header.AsSpan(LengthAt), start + zip.Length);
        into.Write(header);
        zip.WriteTo(into);
    }

    /// <summary>The stream from a position on, as one of its own.</summary>
    sealed class Rest(Stream all, long start) : Stream
    {
        public override bool CanRead => true;
        public override bool CanSeek => true;
        public override bool CanWrite => false;
        public override long Length => all.Length - start;

        public override long Position
        {
            get => all.Position - start;
            set => all.Position = value + start;
        }

        public override int Read(byte[] buffer, int offset, int count) => all.Read(buffer, offset, count);
        public override int Read(Span<byte> buffer) => all.Read(buffer);
        public override long Seek(long offset, SeekOrigin origin) => origin == SeekOrigin.Begin ? all.Seek(offset + start, origin) - start : all.Seek(offset, origin) - start;
        public override void Flush() { }
        public override void SetLength(long value) => throw new NotSupportedException();
        public override void Write(byte[] buffer, int offset, int count) => throw new NotSupportedException();
    }
}
