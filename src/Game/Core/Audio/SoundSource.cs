namespace Lirra.Game;

/// <summary>Brings a location's own music for its map and its levels, and the air that is always heard there.</summary>
public sealed class SoundSource : Component
{
    static SoundSource? current;

    /// <summary>The location's that was loaded last.</summary>
    public static SoundSource? main => current.OrNone();

    public SoundClip? menu, field;

    /// <summary>Under the music of the map. Without one, the sound that bears the location's name: AirTeaGarden.</summary>
    public SoundClip? air;

    protected override void OnCreate()
    {
        current = this;
        Replace("Menu", menu);
        Replace("Field", field);
        _ = field?.IsReady;      // the level's music is worked out while the player is on the map
        if (air == null && SoundClip.Exists($"Air{Object.Name}"))
            air = SoundClip.Find($"Air{Object.Name}");
        if (air != null)
            Breathe(air);
    }

    /// <summary>On an object of its own: whoever looks for a speaker above him would silence it.</summary>
    void Breathe(SoundClip air)
    {
        var speaker = new GameObject("Air", Object).Add<Speaker>();
        (speaker.Clip, speaker.Loop, speaker.playOnEnable) = (air, true, true);
        speaker.Play();
    }

    static void Replace(string trackName, SoundClip? clip)
    {
        foreach (var track in AudioAssistant.main.tracks)
            if (track.name == trackName)
                track.clips = clip == null ? [] : [clip];
    }

    /// <summary>Secret levels and duels have their own music.</summary>
    public void BindFieldMusic(LevelProfile level)
    {
        if (AudioAssistant.main.tracks.Find(track => track.name == "Field") is not { } track)
            return;
        var clip = level.LevelType == LevelProfile.Type.Secret ? MechanicsAssistant.main.secrets.musicTheme
            : level.HasTarget(FieldTarget.Duel) ? AudioAssistant.main.tracks.Find(other => other.name == "Duel")?.clips.FirstOrDefault() ?? field
            : field;
        track.clips = clip == null ? [] : [clip];
    }
}
