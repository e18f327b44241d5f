/*
 * Unpacks a bundle's file on a worker thread while a coroutine polls IsDone once a frame; Finish
 * then opens the result on the caller's thread.
 */
namespace Lirra.Game;

/// <summary>A bundle that is being unpacked on another thread.</summary>
sealed class BundleOpening
{
    readonly string name;
    readonly Task<Bundle> work;
    float progress;

    public BundleOpening(string name, string file)
    {
        this.name = name;
        BundleCache.NoteUse(file);
        work = Task.Run(() => Bundle.Unpack(file, name, Path.Combine(OwnFolder.Current, name), share => Volatile.Write(ref progress, share)));
    }

    /// <summary>
    /// Also true when the unpacking failed, so waiting loops end.
    /// </summary>
    public bool IsDone => work.IsCompleted;
    public float Progress => Volatile.Read(ref progress);

    /// <summary>Null when it can't be used; the log tells why.</summary>
    public Bundle? Finish()
    {
        try
        {
            // Rethrows the worker's own exception, not an AggregateException, so the filter below
            // can match it. Before IsDone it would block.
            var bundle = work.GetAwaiter().GetResult();
            bundle.Open();
            return bundle;
        }
        catch (Exception error) when (error is InvalidDataException or AssetException or IOException or UnauthorizedAccessException)
        {
            Log.Error($"The downloaded '{name}' can't be used: {error.Message}");
            return null;
        }
    }
}
