using System.Collections.Concurrent;
using System.Text;
using System.Text.Json;

namespace Lirra.Game;

/// <summary>Stands in for the services outside: a line for each event in a file of the player's, events.jsonl.</summary>
public sealed class PracticeReports : ReportService
{
    /// <summary>Bytes. A fuller file makes room and is kept once.</summary>
    const long Longest = 2 << 20;

    readonly ConcurrentQueue<(string File, string Line)> waiting = [];
    int isWriting;

    public override bool TakesIds => false;

    public override void PutRecord(string stream, string partitionKey, byte[] record) => Write(Encoding.UTF8.GetString(record));

    public override void Track(string eventName, params (string Key, string Value)[] parameters)
        => Write(JsonSerializer.Serialize(new Dictionary<string, string>(parameters.Select(entry => KeyValuePair.Create(entry.Key, entry.Value))) { ["attribution"] = eventName }));

    public override void RecordException(Exception exception) => Write(JsonSerializer.Serialize(new Dictionary<string, string> { ["exception"] = exception.ToString() }));

    void Write(string line)
    {
        waiting.Enqueue((Path.Combine(Folders.Data, "events.jsonl"), line));
        if (Interlocked.Exchange(ref isWriting, 1) == 0)
            new Thread(WriteAll).Start();                       // the program doesn't end before it: the last lines tell of the end
    }

    /// <summary>For nobody but this user, like the player's other files.</summary>
    static void Append(string path, string text)
    {
        var options = new FileStreamOptions { Mode = FileMode.Append, Access = FileAccess.Write };
        if (!OperatingSystem.IsWindows())
            options.UnixCreateMode = UnixFileMode.UserRead | UnixFileMode.UserWrite;
        using var file = new FileStream(path, options);
        if (!OperatingSystem.IsWindows())
            File.SetUnixFileMode(file.SafeFileHandle, UnixFileMode.UserRead | UnixFileMode.UserWrite);     // an earlier version made it
        file.Write(Encoding.UTF8.GetBytes(text));
    }

    void WriteAll()
    {
        do
        {
            try
            {
                while (waiting.TryDequeue(out var next))
                {
                    if (new FileInfo(next.File) is { Exists: true, Length: > Longest })
                        File.Move(next.File, next.File + ".old", overwrite: true);
                    Append(next.File, next.Line + "\n");
                }
            }
            catch (Exception error) when (error is IOException or UnauthorizedAccessException)
            {
                Log.Warning($"An event is lost: {error.Message}");
            }
            Interlocked.Exchange(ref isWriting, 0);
        }
        while (!waiting.IsEmpty && Interlocked.Exchange(ref isWriting, 1) == 0);
    }
}
