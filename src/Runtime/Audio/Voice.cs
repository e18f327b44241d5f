namespace Lirra.Runtime;

/// <summary>A clip while it sounds.</summary>
/// <param name="from">seconds into the clip</param>
sealed class Voice(SoundClip clip, SoundGroup group, float volume, bool loop, float from = 0)
{
    /// <summary>Share of the way to a new volume in each block, so that nobody hears the steps in which frames change volumes.</summary>
    const float Glide = 0.25f;

    /// <summary>What each block leaves of a loop that was stopped, and the loudness at which it has ended. It has no echo that would hide the cut.</summary>
    const float Ebb = 0.94f, Gone = 0.01f;

    public readonly SoundClip Clip = clip;
    public readonly SoundGroup Group = group;
    public volatile float Volume = volume;
    public volatile bool Loop = loop;
    public volatile bool HasEnded;

    /// <summary>Stopped before its end: it dies away, since a wave that is cut off clicks.</summary>
    public volatile bool IsLeaving;

    // How far it has come, in samples of one side, and how loud it was there.
    double at = from * SoundClip.Rate;
    Recording? recording;
    float loudness = volume * Mixer.Factors[(int)group];

    /// <summary>Seconds into the clip.</summary>
    public float Position => (float)(at / SoundClip.Rate);

    /// <summary>Adds the next stretch: left and right in turn.</summary>
    public void AddTo(Span<float> mix)
    {
        recording ??= Clip.Samples;
        if (recording == null)
        {
            Clip.Prepare();                         // not worked out yet, or gone in this very moment
            HasEnded = IsLeaving;
            return;
        }
        var goal = !IsLeaving ? loudness + (Volume * Mixer.Factors[(int)Group] - loudness) * Glide
            : Loop && loudness > Gone ? loudness * Ebb : 0;
        var rise = (goal - loudness) / (mix.Length / 2);
        var samples = recording.Samples;
        if (Loop && samples.Length > 0)
            at %= samples.Length / 2;               // unheard it may have come round many times
        var place = (int)at * 2;
        for (var i = 0; i < mix.Length; i += 2)
        {
            if (place >= samples.Length)
            {
                if (!Loop || samples.Length == 0)
                {
                    HasEnded = true;
                    return;
                }
                place = 0;
            }
            loudness += rise;
            mix[i] += samples[place] * loudness / short.MaxValue;
            mix[i + 1] += samples[place + 1] * loudness / short.MaxValue;
            place += 2;
        }
        loudness = goal;
        at = place / 2;
        HasEnded |= IsLeaving && goal == 0;
        GC.KeepAlive(recording);
    }

    /// <summary>Goes on unheard.</summary>
    public void Pass(double seconds)
    {
        at += seconds * SoundClip.Rate;
        HasEnded |= IsLeaving || !Loop && at >= Clip.Length * SoundClip.Rate;
    }
}
