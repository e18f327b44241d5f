namespace Lirra.Runtime;

/// <summary>A sound or tune by name. Its samples are made when they are first needed.</summary>
public sealed class SoundClip
{
    static readonly Dictionary<string, SoundClip> clips = [];

    SoundClip(string name) => Name = name;

    public string Name { get; }

    /// <summary>Seconds.</summary>
    public float Length => 0;

    public static SoundClip Find(string name) => clips.TryGetValue(name, out var clip) ? clip : clips[name] = new(name);

    public override string ToString() => Name;
}
