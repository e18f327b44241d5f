using System.Collections.Concurrent;
using Lirra.Runtime.Synthesis;

namespace Lirra.Runtime;

/// <summary>What a sound's first line says about how it is to be played.</summary>
/// <param name="Delay">seconds before it may start again</param>
/// <param name="MutesMusic">whether the music steps back meanwhile</param>
public sealed record SoundSheet(float Delay, bool MutesMusic, SoundClip[] Clips)
{
    static readonly ConcurrentDictionary<string, SoundSheet> read = [];

    /// <summary>Null when there is no such sound, or when its text is damaged: the log names it then.</summary>
    public static SoundSheet? Read(string name)
    {
        if (read.TryGetValue(name, out var known))
            return known;
        if (!SoundClip.Exists(name))
            return null;
        try
        {
            var sound = new Studio(Assets.Text).Sound(name);
            return read[name] = new((float)sound.Delay, sound.MutesMusic, [.. Enumerable.Range(1, sound.Clips).Select(clip => SoundClip.Find($"{name}/{clip}"))]);
        }
        catch (Exception error) when (error is FormatException or IOException or InvalidOperationException)
        {
            Log.Error($"The sound '{name}' stays silent: {error.Message}");
            return null;
        }
    }

    /// <summary>Reads those of the build on a thread of its own. To understand a sound takes longer than to begin it.</summary>
    internal static void ReadAhead()
    {
        foreach (var file in Assets.Files("sounds", "*.sound"))
            Read(Path.GetFileNameWithoutExtension(file));
    }
}
