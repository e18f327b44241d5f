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

    /// <summary>The clips of this object's player that unfold and fold the panel: they bring in and take away all but the gear.</summary>
    public string show = "", hide = "";

    ClipPlayer player = null!;
    Routine? folding;

    /// <summary>The level goes as soon as the panel has folded.</summary>
    bool _isQuitting;

    public bool IsOpened
    {
        get => toggle.isOn;
        set => toggle.isOn = value;
    }

    protected override void OnCreate()
    {
        player = Get<ClipPlayer>()!;
        toggle.onValueChanged.Add(OnValueChanged);
        music.onValueChanged.Add(OnMusicToggle);
        sounds.onValueChanged.Add(OnSoundToggle);
        quit.onClick.Add(OnButtonQuit);
    }

    protected override void OnEnable()
    {
        main = this;
        _isQuitting = false;
        foreach (var part in new[] { music.Object, sounds.Object, quit.Object, circle, fader })
            part.IsActive = false;
    }

    /// <summary>The cat or a window takes the gear away before it has folded: whoever leaves does so all the same.</summary>
    protected override void OnDisable() => OnAnimationStopped();

    protected override void OnQuit() => _isQuitting = false;

    public void OnValueChanged(bool isOn)
    {
        if (isOn && _isQuitting)
        {
            toggle.Set(false, sendCallback: false);     // the heart is back already: there is no way but out
            return;
        }
        folding?.Stop();
        if (isOn)
        {
            // Their own answers find nothing to change then.
            music.isOn = AudioAssistant.main.IsMusicMuted();
            sounds.isOn = AudioAssistant.main.IsSoundMuted();
            player.Play(show);
        }
        else
            folding = StartRoutine(FoldRoutine());
    }

    IEnumerator FoldRoutine()
    {
        player.Play(hide);
        while (player.IsPlaying)
            yield return null;
        OnAnimationStopped();
    }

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
            session.GiveBackAttempt();
            _isQuitting = true;
        }
        IsOpened = false;
    }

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

    /// <summary>The back key.</summary>
    public void Toggle() => IsOpened = !IsOpened;
}
