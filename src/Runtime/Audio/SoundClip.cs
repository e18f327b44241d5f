using System.Collections.Concurrent;
using Lirra.Runtime.Synthesis;

namespace Lirra.Runtime;

/// <summary>
/// A sound of assets/sounds or a tune of assets/music, by its name. "Matching/3" is the third clip of a sound that has several.
/// The samples are worked out on another thread when they are first needed; whoever plays them meanwhile is heard a moment later.
/// </summary>
public sealed class SoundClip
{
    public const int Rate = 48000;

    /// <summary>Bytes of finished samples that are kept for the next time: a tune, and the effects of an evening.</summary>
    const long MostKept = 32L << 20;

    static readonly ConcurrentDictionary<string, SoundClip> clips = [];

    /// <summary>Those with finished samples, the one that was asked for last at the end.</summary>
    static readonly List<SoundClip> kept = [];

    static readonly ConcurrentBag<Studio> studios = [];

    readonly string file;
    readonly int variant;
    readonly Lock gate = new();
    Task<Recording>? samples;
    int length = -1;

    SoundClip(string name, string file, int variant) => (Name, this.file, this.variant) = (name, file, variant);

    public string Name { get; }

    /// <summary>Seconds. Waits for the samples when they are not ready.</summary>
    public float Length => (length >= 0 ? length : Prepare().GetAwaiter().GetResult().Length) / 2 / (float)Rate;

    /// <summary>It can be heard at once. Asking starts the work. Where nobody hears there is nothing to wait for.</summary>
    public bool IsReady => !SoundOutput.IsHeard || Prepare().IsCompleted;

    /// <summary>Null as long as they are not ready.</summary>
    internal Recording? Samples => samples is { IsCompleted: true } ready ? ready.Result : null;

    public static SoundClip Find(string name) => clips.TryGetValue(name, out var clip) ? clip : clips.GetOrAdd(name, Open);

    /// <summary>Whether there is a sound or tune of that name.</summary>
    public static bool Exists(string name) => FileOf(name) != null;

    static SoundClip Open(string name)
    {
        var slash = name.LastIndexOf('/');
        var variant = 1;
        if (slash >= 0 && !int.TryParse(name.AsSpan(slash + 1), out variant))
            throw new FormatException($"'{name}' is not a clip: write Matching, or Matching/3 for the third");
        return new(name, FileOf(slash < 0 ? name : name[..slash]) ?? throw new FileNotFoundException($"There is no sound or tune '{name}'"), variant - 1);
    }

    static string? FileOf(string name)
    {
        foreach (var file in new[] { $"sounds/{name}.sound", $"music/{name}.tune" })
            if (name != "" && File.Exists(Assets.Locate(file)))
                return file;
        return null;
    }

    /// <summary>Starts to work out the samples, if nobody has yet.</summary>
    public Task<Recording> Prepare()
    {
        lock (gate)
        {
            if (samples is not { IsCompleted: true })
                return samples ??= Task.Run(Render);
            lock (kept)
                if (kept.Remove(this))
                    kept.Add(this);
            return samples;
        }
    }

    void Keep(Recording finished)
    {
        length = finished.Length;
        lock (kept)
            kept.Add(this);
        MakeRoom(0);
    }

    /// <summary>Those that nobody has asked for in a long time go. Who still plays one holds its samples.</summary>
    /// <param name="coming">bytes that are being worked out</param>
    static void MakeRoom(long coming)
    {
        var gone = new List<SoundClip>();
        lock (kept)
        {
            for (var bytes = coming + kept.Sum(static clip => (long)clip.length * sizeof(short)); bytes > MostKept && kept.Count > 1; kept.RemoveAt(0))
            {
                gone.Add(kept[0]);
                bytes -= (long)kept[0].length * sizeof(short);
            }
        }
        foreach (var clip in gone)
            lock (clip.gate)
                clip.samples = null;
    }

    Recording Render()
    {
        var studio = studios.TryTake(out var idle) ? idle : new(Assets.Text, Rate);
        try
        {
            var name = Path.GetFileNameWithoutExtension(file);
            var recording = file.EndsWith(".tune") ? Render(studio.Tune(name), studio) : studio.Sound(name).Render(variant, studio);
            Keep(recording);
            return recording;
        }
        catch (Exception error)      // whatever a damaged text leads to
        {
            Log.Error($"The sound '{Name}' stays silent: {error.Message}");
            return new(0);
        }
        finally
        {
            if (studios.IsEmpty && !file.EndsWith(".tune"))     // each holds megabytes, after a tune many; one is enough for what comes now and then
                studios.Add(studio);
        }

        // A tune is twenty megabytes: first goes what is left of others.
        static Recording Render(Tune tune, Studio studio)
        {
            MakeRoom((long)(tune.Seconds * Rate) * 2 * sizeof(short));
            GC.Collect(GC.MaxGeneration, GCCollectionMode.Forced, blocking: false);
            return tune.Render(studio);
        }
    }

    public override string ToString() => Name;
}
