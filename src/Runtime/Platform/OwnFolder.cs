namespace Lirra.Runtime;

/// <summary>A folder for what must stay as it is while the program runs, and no longer. What one that was killed has left goes with the next start.</summary>
public static class OwnFolder
{
    static readonly Lock turn = new();
    static string? current;

    /// <summary>Its path. Whoever writes there makes the folder. Guests, who may run beside the player's game, have one of their own.</summary>
    public static string Current
    {
        get
        {
            lock (turn)
            {
                if (current == null)
                    Clear(current = Path.Combine(Folders.IsDataElsewhere ? Folders.Data : Folders.Cache, "opened"));
                return current;
            }
        }
    }

    /// <summary>The program ends.</summary>
    internal static void Leave()
    {
        lock (turn)
        {
            if (current != null)
                Clear(current);
            current = null;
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
