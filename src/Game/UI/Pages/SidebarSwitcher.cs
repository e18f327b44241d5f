namespace Lirra.Game;

/// <summary>A tab of the side window: shows its content, and opens and closes the window with the first and last tab.</summary>
public sealed class SidebarSwitcher : Component
{
    static readonly List<KelvoToggle> _toggles = [];

    /// <summary>The tab's content.</summary>
    public Box? panel;

    public SidebarPopup? sidebarPopup;

    KelvoToggle _toggle = null!;
    Routine? hiding;

    static bool AreAllOff => _toggles.TrueForAll(static toggle => !toggle.isOn);

    protected override void OnCreate()
    {
        _toggle = Get<KelvoToggle>()!;
        _toggle.onValueChanged.Add(OnValueChanged);
        _toggles.Add(_toggle);
    }

    protected override void OnEnable() => SetPanel(false);

    protected override void OnDestroy() => _toggles.Remove(_toggle);

    public void Open() => _toggle.isOn = true;

    public void Close() => _toggle.isOn = false;

    void OnValueChanged(bool isOn)
    {
        hiding?.Stop();
        SetPanel(isOn || AreAllOff && IsPanelActive);
        if (isOn && sidebarPopup.OrNone()?.IsVisible == false)
            sidebarPopup!.ShowPanel();
        else if (AreAllOff && Object.IsActiveInTree)
            hiding = StartRoutine(HideRoutine());
    }

    /// <summary>The content leaves with the window, unless another tab brings that back meanwhile.</summary>
    IEnumerator HideRoutine()
    {
        if (sidebarPopup.Exists())
        {
            sidebarPopup.HidePanel();
            while (AreAllOff && (sidebarPopup.IsVisible || sidebarPopup.IsAnimating))
                yield return null;
        }
        SetPanel(false);
    }

    bool IsPanelActive => panel.OrNone()?.Object.IsActive == true;

    void SetPanel(bool visible)
    {
        if (panel.Exists())
            panel.Object.IsActive = visible;
    }
}
