namespace Lirra.Game;

/// <summary>
/// A window that slides in from the screen's edge when one of its tabs is switched on, and out with the last of them.
/// Turning the screen while it is open or moving carries it over to the other edge.
/// </summary>
public sealed class SidebarPopup : Component
{
    /// <summary>What slides.</summary>
    public Box? body;

    public KelvoToggleGroup? toggleGroup;

    /// <summary>Drawn over the rest of the interface while the window is open.</summary>
    public Box? bringToFront;

    public string soundOpen = "", soundClose = "";

    Vector2 _basePosition;
    ClipPlayer _animation = null!;
    bool _isHorizontal;

    public bool IsVisible { get; private set; }

    public bool IsAnimating => _animation.IsPlaying;

    protected override void OnCreate()
    {
        _animation = Get<ClipPlayer>()!;
        _basePosition = body.OrNone()?.AnchoredPosition ?? default;
    }

    protected override void OnEnable()
    {
        UIAssistant.onScreenResize += OnScreenResize;
        _isHorizontal = Screen.IsLandscape;
    }

    protected override void OnDisable()
    {
        UIAssistant.onScreenResize -= OnScreenResize;
        if (body.Exists())
            body.AnchoredPosition = _basePosition;
        IsVisible = false;
        if (toggleGroup.Exists())
            toggleGroup.SetAllTogglesOff();
        LowerAgain();
    }

    public void ShowPanel()
    {
        _animation.Stop();
        _animation.Play(ShowClip(Screen.IsLandscape));
        AudioAssistant.main.OrNone()?.Shot(soundOpen);
        Raise();
        IsVisible = true;
    }

    public void HidePanel()
    {
        _animation.Stop();
        _animation.Play(HideClip(Screen.IsLandscape));
        AudioAssistant.main.OrNone()?.Shot(soundClose);
        LowerAgain();
        IsVisible = false;
    }

    static string ShowClip(bool horizontal) => horizontal ? "ShowSideBarHorizontal" : "ShowSideBarVertical";
    static string HideClip(bool horizontal) => horizontal ? "HideSideBarHorizontal" : "HideSideBarVertical";

    void Raise()
    {
        if (!bringToFront.Exists())
            return;
        var canvas = bringToFront.Get<Canvas>() ?? bringToFront.Object.Add<Canvas>();
        canvas.SortingLayer = "UI";
        canvas.Order = 1;
    }

    void LowerAgain() => bringToFront.OrNone()?.Get<Canvas>()?.Destroy();

    void OnScreenResize()
    {
        var turned = _isHorizontal != Screen.IsLandscape;
        _isHorizontal = Screen.IsLandscape;
        if (IsVisible)
        {
            if (turned)
                _animation.Blend(ShowClip(_isHorizontal));
            return;
        }
        if (!_animation.IsPlaying)
            return;
        var from = HideClip(!_isHorizontal);
        var to = HideClip(_isHorizontal);
        var part = _animation.Time(from) / _animation.Length(from);
        _animation.Stop();
        _animation.Play(to);
        _animation.SetTime(to, part * _animation.Length(to));
    }
}
