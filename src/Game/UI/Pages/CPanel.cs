namespace Lirra.Game;

/// <summary>
/// A piece of interface that comes and goes as a whole. While it moves it counts in <see cref="uiAnimation"/>, so that the rest
/// of the game can wait, and locks itself, so that nobody presses a half-open window.
/// </summary>
public class CPanel : Component
{
    /// <summary>How many panels are moving right now.</summary>
    public static int uiAnimation { get; private set; }

    public bool lockingUI = true;

    public event Action OnBeginHide = static () => { };

    /// <summary>Clips of the panel's own player; empty means it is simply there or gone.</summary>
    public string show = "", hide = "";

    public string sfxShow = "", sfxHide = "";

    /// <summary>How fast the clips run; may change while they do.</summary>
    [NotAuthored] public float currentAnimationSpeed = 1;

    public int OriginalSiblingIndex { get; set; }

    bool _isPlaying;

    public bool isPlaying
    {
        get => _isPlaying;
        set
        {
            if (_isPlaying == value)
                return;
            _isPlaying = value;
            uiAnimation += value ? 1 : -1;
        }
    }

    public bool IsVisible() => Object.IsActive;

    public void SetVisible(bool visible, bool immediate) => Object.IsActive = visible;

    public bool PlayClip(string clip) => false;

    protected override void OnCreate() => OriginalSiblingIndex = Object.SiblingIndex;

    protected override void OnDisable() => isPlaying = false;
}
