namespace Lirra.Runtime;

public enum SoundGroup
{
    Sounds,
    Music,
}

/// <summary>The volumes of the two groups of sounds, in decibels. -80 is silence.</summary>
public static class Mixer
{
    const float Silence = -80;

    static readonly float[] decibels = new float[2];

    /// <summary>As factors, for the thread that mixes.</summary>
    internal static readonly float[] Factors = [1, 1];

    public static float musicVolume
    {
        get => decibels[(int)SoundGroup.Music];
        set => Set(SoundGroup.Music, value);
    }

    public static float sfxVolume
    {
        get => decibels[(int)SoundGroup.Sounds];
        set => Set(SoundGroup.Sounds, value);
    }

    /// <param name="name">"musicVolume" or "sfxVolume"</param>
    public static void SetFloat(string name, float value) => Set(name switch
    {
        nameof(musicVolume) => SoundGroup.Music,
        nameof(sfxVolume) => SoundGroup.Sounds,
        _ => throw new ArgumentException($"The mixer has no '{name}': it has musicVolume and sfxVolume"),
    }, value);

    static void Set(SoundGroup group, float value)
    {
        decibels[(int)group] = value;
        Factors[(int)group] = value <= Silence ? 0 : MathF.Pow(10, value / 20);
    }
}
