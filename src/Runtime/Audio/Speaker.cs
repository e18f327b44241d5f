namespace Lirra.Runtime;

/// <summary>Lets an object sound. It falls silent when the object or the component becomes inactive.</summary>
public sealed class Speaker : Component
{
    SoundClip? clip;
    Voice? voice;
    float volume = 1;
    bool loop;

    /// <summary>Another clip ends the one that plays.</summary>
    [Authored]
    public SoundClip? Clip
    {
        get => clip;
        set
        {
            if (clip != value)
                Stop();
            clip = value;
        }
    }

    [Authored]
    public float Volume
    {
        get => volume;
        set
        {
            volume = value;
            Follow();
        }
    }

    [Authored]
    public bool Loop
    {
        get => loop;
        set
        {
            loop = value;
            if (voice != null)
                voice.Loop = value;
        }
    }

    [Authored]
    public SoundGroup Group { get; set; }

    /// <summary>World units from the listener at which it can't be heard any more; 0 for a sound that is everywhere.</summary>
    public float reach;

    /// <summary>Starts by itself each time the component becomes active.</summary>
    public bool playOnEnable;

    public bool IsPlaying => voice is { HasEnded: false };

    /// <summary>Seconds into the clip that plays.</summary>
    public float Position => voice?.Position ?? 0;

    public void Play(float from = 0)
    {
        Stop();
        if (clip == null || !IsActiveAndEnabled)
            return;
        SoundOutput.Add(voice = new(clip, Group, Loudness, loop, from));
    }

    public void Stop()
    {
        voice?.IsLeaving = true;
        voice = null;
    }

    /// <summary>On top of whatever plays here.</summary>
    public void PlayOneShot(SoundClip sound, float loudness = 1)
    {
        if (IsActiveAndEnabled && SoundOutput.IsHeard)
            SoundOutput.Add(new(sound, Group, loudness * Loudness, loop: false));
    }

    float Loudness => reach <= 0 || SoundListener.Current is not { } listener ? volume
        : volume * Math.Clamp(1 - Vector3.Distance(Object.Position, listener.Object.Position) / reach, 0, 1);

    void Follow()
    {
        if (voice != null)
            voice.Volume = Loudness;
    }

    protected override void LateStep()
    {
        if (reach > 0)
            Follow();
    }

    protected override void OnEnable()
    {
        if (playOnEnable)
            Play();
    }

    protected override void OnDisable() => Stop();
}
