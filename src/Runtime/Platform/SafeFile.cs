using System.Diagnostics;

namespace Lirra.Runtime;

/// <summary>
/// Small files that must not be lost, for nobody but this user. At every moment the file or the copy of the one before it is whole,
/// however the program ends and whoever reads at the same time.
/// </summary>
public static class SafeFile
{
    /// <summary>Others hold a file for a moment only: a backup, a search for viruses.</summary>
    static readonly TimeSpan patience = TimeSpan.FromMilliseconds(300);

    /// <summary>A longer file is none of ours; it is cut off here.</summary>
    const int Longest = 32 << 20;

    /// <summary>Null when there is none.</summary>
    /// <exception cref="IOException">it can't be opened now; that says nothing of what it holds</exception>
    /// <exception cref="InvalidDataException">it is there, but the disk has lost what it held</exception>
    public static byte[]? Read(string path) => Patiently(() =>
    {
        try
        {
            using var file = new FileStream(path, FileMode.Open, FileAccess.Read, FileShare.Read | FileShare.Delete);
            var bytes = new byte[Math.Min(file.Length, Longest)];
            try
            {
                file.ReadExactly(bytes);
            }
            catch (IOException error)
            {
                throw new InvalidDataException(error.Message);
            }
            return bytes;
        }
        catch (Exception error) when (error is FileNotFoundException or DirectoryNotFoundException)
        {
            return null;
        }
    });

    /// <param name="older">gets what the file held until now</param>
    public static void Write(string path, byte[] bytes, string older)
    {
        Directory.CreateDirectory(Path.GetDirectoryName(path)!);
        if (Read(path) is { } last)
            Place(older, last);
        Place(path, bytes);
    }

    /// <summary>Has the bytes on the disk before anything gives way to them.</summary>
    public static void Place(string path, byte[] bytes)
    {
        var aside = Path.ChangeExtension(path, ".new");
        File.Delete(aside);
        var options = new FileStreamOptions { Mode = FileMode.Create, Access = FileAccess.Write, BufferSize = 0 };
        if (!OperatingSystem.IsWindows())
            options.UnixCreateMode = UnixFileMode.UserRead | UnixFileMode.UserWrite;
        using (var file = new FileStream(aside, options))
        {
            file.Write(bytes);
            file.Flush(flushToDisk: true);
        }
        Patiently(() =>
        {
            File.Move(aside, path, overwrite: true);
            return true;
        });
    }

    static T Patiently<T>(Func<T> work)
    {
        var begin = Stopwatch.GetTimestamp();
        while (true)
            try
            {
                return work();
            }
            catch (Exception error) when (error is IOException or UnauthorizedAccessException && Stopwatch.GetElapsedTime(begin) < patience)
            {
                Thread.Sleep(1);        // who reads the file again and again leaves it alone for no longer
            }
    }
}
