namespace Lirra.Runtime;

/// <summary>
/// A folder of the cache for this process alone, for what must stay as it is while it runs, and no longer. The system lets go of its
/// lock however the process ends; then whoever comes next clears it away.
/// </summary>
public sealed class OwnFolder : IDisposable
{
    const int MostAtOnce = 100;

    static readonly Lock turn = new();
    static OwnFolder? current;

    readonly FileStream? hold;

    internal OwnFolder()
    {
        var all = Path.Combine(Folders.Cache, "opened");
        for (var number = 1; hold == null && number <= MostAtOnce; number++)
            hold = TryHold(Place = Path.Combine(all, $"{number}"));
        if (hold == null)
            return;                             // nothing can be written here: whoever tries will say so
        Clear(Place);
        foreach (var other in Directory.GetDirectories(all))
            if (other != Place)
                using (var left = TryHold(other))
                    if (left != null)
                        Clear(other);
    }

    /// <summary>Its path, the same until the program ends. Whoever writes there makes the folder.</summary>
    public string Place { get; } = "";

    public static string Current
    {
        get
        {
            lock (turn)
                return (current ??= new()).Place;
        }
    }

    /// <summary>The game begins anew. Pictures that are known already are looked for in the same place.</summary>
    internal static void Empty()
    {
        lock (turn)
            if (current is { hold: not null } own)
                Clear(own.Place);
    }

    /// <summary>The program ends.</summary>
    internal static void Leave()
    {
        lock (turn)
        {
            current?.Dispose();
            current = null;
        }
    }

    public void Dispose()
    {
        if (hold == null)
            return;
        Clear(Place);
        hold.Dispose();
    }

    /// <summary>The file stays when the lock goes: two who open one that is just deleted would both hold it.</summary>
    static FileStream? TryHold(string folder)
    {
        try
        {
            Directory.CreateDirectory(Path.GetDirectoryName(folder)!);
            return new(folder + ".lock", FileMode.OpenOrCreate, FileAccess.ReadWrite, FileShare.None);
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            return null;
        }
    }

    static void Clear(string folder)
    {
        try
        {
            if (Directory.Exists(folder))
                Directory.Delete(folder, recursive: true);
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            Log.Info($"{folder} is cleared another time: {error.Message}");
        }
    }
}
