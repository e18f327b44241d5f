namespace Lirra.Game;

/// <summary>
/// The gear of a level: unfolds switches for music and sound, and the way out. Leaving before the first move costs nothing.
/// </summary>
public sealed class SettingsPanel : Component
{
    /// <summary>The last that became active.</summary>
    public static SettingsPanel? main { get; private set; }

    /// <summary>The gear; on means unfolded.</summary>
    public KelvoToggle toggle = null!;

    /// <summary>On means muted.</summary>
    public KelvoToggle music = null!, sounds = null!;

    public Button quit = null!;
    public GameObject circle = null!, fader = null!;

    /// <summary>Unfold and fold the panel.</summary>
    public ClipPlayer show = null!, hide = null!;

    bool _isQuitting;
    Routine? folding;

    public bool IsOpened
    {
        get => toggle.isOn;
        set => toggle.isOn = value;
    }

    protected override void OnCreate() => toggle.onValueChanged.Add(OnValueChanged);

    protected override void OnEnable()
    {
        main = this;
        foreach (var part in new[] { music.Object, sounds.Object, quit.Object, circle, fader })
            part.IsActive = false;
    }

    public void OnValueChanged(bool isOn)
    {
        folding?.Stop();
        if (!isOn)
        {
            folding = StartRoutine(FoldRoutine());
            return;
        }
        music.isOn = AudioAssistant.main.IsMusicMuted();
        sounds.isOn = AudioAssistant.main.IsSoundMuted();
        hide.Stop();
        show.Play();
    }

    IEnumerator FoldRoutine()
    {
        show.Stop();
        hide.Play();
        while (hide.IsPlaying)
            yield return null;
        OnAnimationStopped();
    }

    // The switches are also set from the flags when the panel opens; then there is nothing to change.

    public void OnMusicToggle(bool pressed)
    {
        if (pressed != AudioAssistant.main.IsMusicMuted())
            Mute.SetMusic(pressed);
    }

    public void OnSoundToggle(bool pressed)
    {
        if (pressed != AudioAssistant.main.IsSoundMuted())
            Mute.SetSound(pressed);
    }

    public void OnButtonQuit()
    {
        var session = SessionAssistant.main;
        if (session.IsAnyMove || session.purchasedBoosters.Count > 0)
            session.StartGiveUp(noMoreMoves: false);
        else
        {
            if (!_isQuitting)
                GiveBackAttempt(session);
            _isQuitting = true;
        }
        IsOpened = false;
    }

    static void GiveBackAttempt(SessionAssistant session)
    {
        var profile = ProfileAssistant.main.local_profile;
        if (!session.unlimitedLifes)
            profile[Inventory.life]++;
        profile.GetLevel(LevelProfileUtils.Current!.levelID).attemptsCount--;
    }

    /// <summary>The panel has folded: only now does the level go.</summary>
    void OnAnimationStopped()
    {
        if (!_isQuitting)
            return;
        _isQuitting = false;
        SessionAssistant.main.Quit();
    }

    /// <summary>A tap beside the panel.</summary>
    public void OnMissclick()
    {
        if (IsOpened)
            IsOpened = false;
    }
}
