namespace Lirra.Runtime;

/// <summary>
/// Keeps the log's lines in a file, since who starts the program by a click sees no terminal. That of the start before stays beside it.
/// Where nothing can be written, the program does without.
/// </summary>
public sealed class LogFile : IDisposable
{
    /// <summary>Letters. An error that comes in each frame would fill the disk.</summary>
    const int Longest = 1 << 20;

    readonly Lock turn = new();
    StreamWriter? file;
    int length;

    public LogFile(string path)
    {
        var options = new FileStreamOptions { Mode = FileMode.Create, Access = FileAccess.Write, Share = FileShare.Read };
        if (!OperatingSystem.IsWindows())
            options.UnixCreateMode = UnixFileMode.UserRead | UnixFileMode.UserWrite;
        try
        {
            Directory.CreateDirectory(Path.GetDirectoryName(path)!);
            if (File.Exists(path))
                File.Move(path, path + ".old", overwrite: true);
            file = new(path, options) { AutoFlush = true };
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            Log.Warning($"There will be no {path}: {error.Message}");
        }
        Write(LogLevel.Info, $"Version {Device.Version}, {Device.System}");
        Log.Written += Write;
        AppDomain.CurrentDomain.UnhandledException += WriteEnd;
    }

    void WriteEnd(object sender, UnhandledExceptionEventArgs end) => Write(LogLevel.Error, $"This ended the program: {end.ExceptionObject}");

    void Write(LogLevel level, string message)
    {
        lock (turn)
            try
            {
                if (length > Longest)
                    return;
                file?.WriteLine($"{DateTime.Now:s} {level}: {message}");
                length += message.Length;
            }
            catch (IOException)
            {
                file = null;                    // the disk is full
            }
    }

    public void Dispose()
    {
        Log.Written -= Write;
        AppDomain.CurrentDomain.UnhandledException -= WriteEnd;
        lock (turn)
        {
            file?.Dispose();
            file = null;
        }
    }
}
