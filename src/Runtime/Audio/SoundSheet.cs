using Lirra.Runtime.Synthesis;

namespace Lirra.Runtime;

/// <summary>What a sound's first line says about how it is to be played.</summary>
/// <param name="Delay">seconds before it may start again</param>
/// <param name="MutesMusic">whether the music steps back meanwhile</param>
public sealed record SoundSheet(float Delay, bool MutesMusic, SoundClip[] Clips)
{
    /// <summary>Null when there is no such sound, or when its text is damaged: the log names it then.</summary>
    public static SoundSheet? Read(string name)
    {
        if (!SoundClip.Exists(name))
            return null;
        try
        {
            var sound = new Studio(Assets.Text).Sound(name);
            return new((float)sound.Delay, sound.MutesMusic, [.. Enumerable.Range(1, sound.Clips).Select(clip => SoundClip.Find($"{name}/{clip}"))]);
        }
        catch (Exception error) when (error is FormatException or IOException or InvalidOperationException)
        {
            Log.Error($"The sound '{name}' stays silent: {error.Message}");
            return null;
        }
    }
}
