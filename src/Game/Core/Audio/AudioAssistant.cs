namespace Lirra.Game;

/// <summary>Plays effects by name and fades from one piece of music to the next.</summary>
public sealed partial class AudioAssistant : AssistantSingleton<AudioAssistant>
{
    /// <summary>Real seconds for each way of a change of music.</summary>
    const float Fade = 0.4f;

    /// <summary>0 to 1.</summary>
    public float musicVolume = 1, sfxVolume = 1;

    /// <summary>The last row of a name counts.</summary>
    public List<Sound> tracks = [];

    /// <summary>The first row of a name counts. A name without a row is looked for among the sound files.</summary>
    public List<Sound> sounds = [];

    readonly Dictionary<string, float> mixBuffer = [];

    /// <summary>Where each tune was left: it goes on from there, so that the player hears all of it and not thirty times an hour its beginning.</summary>
    readonly Dictionary<SoundClip, float> leftAt = [];
    readonly List<string> cooled = [];
    readonly HashSet<string> unknown = [];
    Speaker? music, sfx;
    bool muteMusic, muteSound;
    bool _stoppedMusic;
    Routine? _restoreVolumeRoutine, fading;

    /// <summary>How far up the running change has the music, of <see cref="Fade"/>.</summary>
    float faded = Fade;

    /// <summary>How far the music has stepped back for an effect; 1 is not at all.</summary>
    float back = 1;

    /// <summary>The last track asked for, whether it sounds or not.</summary>
    public string currentTrack { get; private set; } = "";

    public sealed class Sound
    {
        public string name = "";

        /// <summary>Real seconds between two plays.</summary>
        public float delay = 0.05f;

        /// <summary>One of them is chosen for each play.</summary>
        public List<SoundClip> clips = [];

        /// <summary>The music steps back meanwhile.</summary>
        public bool muteMusic;

        /// <summary>A track that doesn't go on where it was left: its first bars tell what has happened.</summary>
        public bool beginsAnew;
    }

    public bool IsMusicMuted() => muteMusic;
    public bool IsSoundMuted() => muteSound;

    public Speaker? GetMusicSource() => music;
    public Speaker? GetSfxSource() => sfx;

    protected override void OnCreate()
    {
        var speakers = Object.Components.OfType<Speaker>().ToArray();
        (music, sfx) = (speakers.ElementAtOrDefault(0), speakers.ElementAtOrDefault(1));
        StartRoutine(CoolDown());
    }

    protected override void OnStart()
    {
        muteMusic = Preferences.GetInt("MuteMusic") == 1;
        muteSound = Preferences.GetInt("MuteSound") == 1;
        SetMixerVolume("musicVolume", muteMusic ? 0 : musicVolume);
        SetMixerVolume("sfxVolume", muteSound ? 0 : sfxVolume);
    }

    IEnumerator CoolDown()
    {
        while (true)
        {
            if (mixBuffer.Count > 0)
            {
                foreach (var name in mixBuffer.Keys)
                    if ((mixBuffer[name] -= Clock.UnscaledDelta) <= 0)
                        cooled.Add(name);
                foreach (var name in cooled)
                    mixBuffer.Remove(name);
                cooled.Clear();
            }
            yield return null;
        }
    }

    public Sound? GetSoundByName(string name)
    {
        foreach (var sound in sounds)
            if (sound.name == name)
                return sound;
        if (unknown.Contains(name))
            return null;
        if (SoundSheet.Read(name) is { } sheet)
        {
            sounds.Add(new() { name = name, delay = sheet.Delay, clips = [.. sheet.Clips], muteMusic = sheet.MutesMusic });
            return sounds[^1];
        }
        unknown.Add(name);
        return null;
    }

    /// <summary>Plays an effect on top of whatever sounds. Nothing happens when it is unknown, muted or has just been played.</summary>
    /// <param name="clipIndex">-1 for any of its clips; past the end for the last</param>
    public void Shot(string clip, int clipIndex = -1)
    {
        if (muteSound || GetSoundByName(clip) is not { } sound || !sfx.Exists() || !sfx.Enabled || mixBuffer.GetValueOrDefault(clip) > 0 || sound.clips.Count == 0)
            return;
        mixBuffer[clip] = sound.delay;
        var chosen = clipIndex == -1 ? sound.clips.GetRandom()! : sound.clips[Math.Clamp(clipIndex, 0, sound.clips.Count - 1)];
        sfx.PlayOneShot(chosen);
        if (!sound.muteMusic || muteMusic)
            return;
        back = 0.5f;
        BlendMusic();
        StopRoutine(_restoreVolumeRoutine);
        _restoreVolumeRoutine = StartRoutine(RestoreMusic(chosen));
    }

    /// <summary>Counts as played just now: something else is heard in its place.</summary>
    public void Skip(string clip)
    {
        if (GetSoundByName(clip) is { } sound)
            mixBuffer[clip] = sound.delay;
    }

    IEnumerator RestoreMusic(SoundClip after)
    {
        for (var samples = after.Prepare(); !samples.IsCompleted;)
            yield return null;
        yield return Wait.Seconds(after.Length * 0.7f);        // what is left is echo
        for (; back < 1; back += Clock.UnscaledDelta * 0.7f)
        {
            BlendMusic();
            yield return null;
        }
        back = 1;
        BlendMusic();
        _restoreVolumeRoutine = null;
    }

    /// <summary>Changes the music with a fade; an unknown track leaves silence.</summary>
    /// <param name="trackName">empty for silence that remembers the track</param>
    public void PlayMusic(string trackName)
    {
        if (trackName != "")
            currentTrack = trackName;
        if (_stoppedMusic)
            return;
        var track = tracks.FindLast(track => track.name == trackName);
        var to = track?.clips.GetRandom();
        if (to != null && track!.beginsAnew)
            leftAt.Remove(to);

        // A change in the middle of another goes on from the volume that the other has reached.
        var heard = fading is { HasEnded: false } ? faded : Fade;
        StopRoutine(fading);
        fading = StartRoutine(CrossFade(to, heard));
    }

    IEnumerator CrossFade(SoundClip? to, float heard)
    {
        if (!music.Exists())
            yield break;
        if (!muteMusic)
            _ = to?.IsReady;                                    // asking starts the work, while the last one fades
        for (; music.Clip != null && heard > 0; heard -= Clock.UnscaledDelta)
        {
            faded = heard;
            BlendMusic();
            yield return null;
        }
        SetMixerVolume("musicVolume", 0);
        NoteWhereItIsLeft();
        music.Clip = to;
        if (to == null || muteMusic)
        {
            music.Stop();
            yield break;
        }
        while (!to.IsReady)
            yield return null;
        if (!music.IsPlaying)
            music.Play(leftAt.GetValueOrDefault(to));
        for (heard = 0; heard < Fade; heard += Clock.UnscaledDelta)
        {
            faded = heard;
            BlendMusic();
            yield return null;
        }
        faded = Fade;
        BlendMusic();
    }

    void NoteWhereItIsLeft()
    {
        if (music is { IsPlaying: true, Clip: { } left })
            leftAt[left] = music.Position;
    }

    /// <summary>How loud the music is: a change fades it, and for some effects it steps back.</summary>
    void BlendMusic()
    {
        if (!muteMusic)
            SetMixerVolume("musicVolume", musicVolume * faded / Fade * back);
    }

    /// <summary>For scenes of the story that bring their own music. Until <see cref="ResumeMusic"/> no other starts.</summary>
    public void StopMusic()
    {
        _stoppedMusic = true;
        StopRoutine(fading);
        NoteWhereItIsLeft();
        music?.Stop();
        faded = Fade;
        SetMixerVolume("musicVolume", muteMusic ? 0 : musicVolume * back);
    }

    public void ResumeMusic(bool playPreviousTheme)
    {
        _stoppedMusic = false;
        if (playPreviousTheme)
            PlayMusic(currentTrack);
    }

    public void MuteMusic(bool mute)
    {
        muteMusic = mute;
        SetMixerVolume("musicVolume", mute ? 0 : musicVolume);
        PlayMusic(mute ? "" : currentTrack);
    }

    /// <summary>What already sounds is not heard, and nothing new starts.</summary>
    public void MuteSound(bool mute)
    {
        muteSound = mute;
        SetMixerVolume("sfxVolume", mute ? 0 : sfxVolume);
    }

    /// <param name="volume">0 to 1: 1 is 0 decibels, all that is heard lies above -30</param>
    internal static void SetMixerVolume(string name, float volume) => Mixer.SetFloat(name, volume == 0 ? -80 : 30 * volume - 30);
}
