namespace Lirra.Game;

/// <summary>Brings a location's own music for its map and its levels, and the air that is always heard there.</summary>
public sealed class SoundSource : Component
{
    static SoundSource? current;

    /// <summary>The location's that was loaded last.</summary>
    public static SoundSource? main => current.OrNone();

    public SoundClip? menu;

    /// <summary>The levels take turns with them.</summary>
    public List<SoundClip> field = [];

    /// <summary>For hard levels. Without one they sound like the others.</summary>
    public SoundClip? hard;

    /// <summary>Under the music of the map. Without one, the sound that bears the location's name: AirTeaGarden.</summary>
    public SoundClip? air;

    protected override void OnCreate()
    {
        current = this;
        Replace("Menu", menu);
        if (LevelProfileUtils.Current is { } next)
            BindFieldMusic(next);      // it is worked out while the player is on the map
        if (air == null && SoundClip.Exists($"Air{Object.Name}"))
            air = SoundClip.Find($"Air{Object.Name}");
        if (air != null)
            Breathe(air);
        if (menu != null && AudioAssistant.main.currentTrack == "Menu")
            StartRoutine(TakeOver(menu));
    }

    /// <summary>Whoever comes from another place still hears its tune: to the map's page it is the same track.</summary>
    static IEnumerator TakeOver(SoundClip tune)
    {
        while (!tune.IsReady)
            yield return null;
        if (AudioAssistant.main is { currentTrack: "Menu" } audio && audio.GetMusicSource()?.Clip != tune)
            audio.PlayMusic("Menu");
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
        var clip = level.LevelType == LevelProfile.Type.Secret ? MechanicsAssistant.main.secrets.musicTheme
            : level.HasTarget(FieldTarget.Duel) ? AudioAssistant.main.tracks.Find(static track => track.name == "Duel")?.clips.FirstOrDefault() ?? TuneFor(level)
            : TuneFor(level);
        Replace("Field", clip);
        _ = clip?.IsReady;
    }

    SoundClip? TuneFor(LevelProfile level) => level.hardLevel != LevelProfile.Difficult.Normal && hard != null ? hard
        : field.Count > 0 ? field[Math.Max(level.levelNumber - 1, 0) % field.Count] : null;
}
