namespace Lirra.Game;

/// <summary>
/// A piece of interface that comes and goes as a whole. While it moves it counts in <see cref="uiAnimation"/>, so that the rest
/// of the game can wait, and locks itself, so that nobody presses a half-open window.
/// </summary>
public class CPanel : Component
{
    /// <summary>How many panels are moving right now.</summary>
    public static int uiAnimation { get; private set; }

    [Caption("Lock UI when animate")] public bool lockingUI = true;

    /// <summary>The hide clip starts.</summary>
    public event Action OnBeginHide = static () => { };

    /// <summary>Clips of the panel's own player; empty means that it is simply there or gone.</summary>
    public string show = "", hide = "";

    /// <summary>The same by directors, which keep their own time. They stand beside what they move, not on the panel.</summary>
    public Director? showPlayable, hidePlayable;

    public string sfxShow = "", sfxHide = "";

    /// <summary>How fast the clips run; may change while they do.</summary>
    [NotAuthored] public float currentAnimationSpeed = 1;

    bool _isPlaying;
    ClipPlayer? anim;
    GameObject? lockUIFrame;
    AndroidBackButton? backButton;

    /// <summary>The place among its siblings to which it returns after it was brought to the front.</summary>
    public int OriginalSiblingIndex { get; set; }

    /// <summary>The panel counts as moving: at most once, however many transitions run.</summary>
    public bool isPlaying
    {
        get => _isPlaying;
        set
        {
            if (_isPlaying == value)
                return;
            _isPlaying = value;
            uiAnimation += value ? 1 : -1;
            if (lockingUI)
                LockUI(value);
        }
    }

    /// <summary>On its way out: it can still be seen.</summary>
    public bool IsHiding { get; private set; }

    protected override void OnCreate()
    {
        currentAnimationSpeed = 1;
        anim = Get<ClipPlayer>();
        backButton = GetBelow<AndroidBackButton>();
        OriginalSiblingIndex = Object.SiblingIndex;
    }

    /// <summary>Switched off from outside, its routines end with it: nobody may wait for them any longer.</summary>
    protected override void OnDisable()
    {
        if (Object.IsActiveInTree)
            return;
        IsHiding = false;
        isPlaying = false;
    }

    public bool IsVisible() => Object.IsActive;

    /// <param name="immediate">jumps to the end state</param>
    public void SetVisible(bool visible, bool immediate)
    {
        if (visible ? IsVisible() && !IsHiding : !IsVisible() || IsHiding && !immediate)
            return;
        if ((visible ? sfxShow : sfxHide) is not "" and var sound && AudioAssistant.main.OrNone() is { } audio)
        {
            audio.Shot(sound);
            audio.Skip("ButtonClick");                          // whoever pressed a button hears what it does
        }
        if (visible)
            Show(immediate);
        else
            Hide(immediate);
    }

    void Show(bool immediate)
    {
        if (IsHiding)
            CancelHiding();
        Object.IsActive = true;
        TellGroups(opened: true);
        if (show != "")
            if (immediate)
                anim.OrNone()?.Sample(show, anim!.Length(show));
            else
                PlayWhenActive(PlayClipRoutine(show));
        if (showPlayable.Exists())
            if (immediate)
                showPlayable.Time = showPlayable.Length;
            else
                PlayWhenActive(PlayDirectorRoutine(showPlayable));
    }

    void Hide(bool immediate)
    {
        TellGroups(opened: false);
        if (immediate || !Object.IsActiveInTree || hide == "" && !hidePlayable.Exists())
        {
            isPlaying = false;
            SwitchOff();
            return;
        }
        IsHiding = true;
        if (hide != "")
            PlayWhenActive(PlayClipRoutine(hide));
        if (hidePlayable.Exists())
            PlayWhenActive(PlayDirectorRoutine(hidePlayable));
    }

    /// <summary>Asked for again while it still leaves: the page is current, so its panel has to stay.</summary>
    void CancelHiding()
    {
        StopRoutines();
        hidePlayable.OrNone()?.Stop();
        IsHiding = false;
        isPlaying = false;
    }

    void TellGroups(bool opened)
    {
        foreach (var component in Object.Components.ToArray())
            if (component is DynamicGroupUI group)
                group.PlayAnimation(opened);
    }

    /// <summary>Plays one of the panel's clips, unless it is moving already.</summary>
    public bool PlayClip(string clip)
    {
        if (isPlaying)
            return false;
        PlayWhenActive(PlayClipRoutine(clip));
        return true;
    }

    void PlayWhenActive(IEnumerator transition)
    {
        if (Object.IsActiveInTree)
            StartRoutine(transition);
    }

    /// <summary>Moves the clip by hand, so that a tap can hurry it and no frame skips through it.</summary>
    IEnumerator PlayClipRoutine(string clip)
    {
        isPlaying = true;
        if (clip == hide)
            OnBeginHide();
        var length = anim.OrNone()?.Length(clip) ?? 0;
        for (var time = 0f; time < length;)
        {
            time += Clock.Delta * currentAnimationSpeed;
            anim!.Sample(clip, time);
            yield return null;
        }
        isPlaying = false;
        if (clip == hide)
            SwitchOff();
    }

    IEnumerator PlayDirectorRoutine(Director director)
    {
        isPlaying = true;
        director.Play();
        while (director.IsPlaying)
            yield return null;
        isPlaying = false;
        if (director == hidePlayable)
            SwitchOff();
    }

    /// <summary>What the panel tells others as it goes may ask for the same panel again.</summary>
    void SwitchOff()
    {
        IsHiding = false;
        Object.IsActive = false;
    }

    void LockUI(bool locked)
    {
        if (locked && !lockUIFrame.Exists())
        {
            lockUIFrame = Content.GetItem("LockUI");
            lockUIFrame?.SetParent(Object, keepWorld: false);
        }
        else if (!locked && lockUIFrame.Exists())
        {
            lockUIFrame.Destroy();
            lockUIFrame = null;
        }
        if (backButton.Exists())
            backButton.Enabled = !locked;
    }
}
