namespace Lirra.Runtime;

/// <summary>
/// Sounds from a speaker: on "Sfx", unless it says otherwise, a sound plays through; on "Music" a tune has the speaker to
/// itself as long as the clip runs, and the weight is its volume.
/// </summary>
public sealed class Audio : TimelineClip
{
    const string Music = "Music";

    public SoundClip? plays;

    Speaker? speaker;
    (SoundClip? Clip, float Volume, bool Loop) before;

    public Audio() => at = "Sfx";

    protected override void Open() => plays?.Prepare();

    protected override void Begin()
    {
        if (plays == null || Get<Speaker>() is not { } source)
            return;
        if (at != Music)
        {
            if (!IsMissed)
                source.PlayOneShot(plays);
            return;
        }
        speaker = source;
        before = (source.Clip, source.Volume, source.Loop);
        (source.Clip, source.Volume, source.Loop) = (plays, before.Volume * Weight, true);
        source.Play();
    }

    protected override void Step()
    {
        if (speaker.Exists())
            speaker.Volume = before.Volume * Weight;
    }

    protected override void End(bool cut)
    {
        if (speaker.Exists() && speaker.Clip == plays)
        {
            speaker.Stop();
            (speaker.Clip, speaker.Volume, speaker.Loop) = before;
        }
        speaker = null;
    }
}
