namespace Lirra.Game;

// What the player sees of an event: its window and its widgets beside the map.
public abstract partial class GameEventBase
{
    protected EventSidebarView? sidebarWidget, startWindowWidget;

    /// <summary>The window waits for the map's next pass, and whether a tap beside it may then close it.</summary>
    bool _isQueued, _closeOnMissclick;

    public IEnumerator AddWidgets()
    {
        while (LevelListUI.main == null)
            yield return null;
        if (SessionAssistant.main.isPlaying)                    // a win has just begun it, and fills this frame
            yield return null;
        if (!IsRunning)                                         // it ended while there was no map
            yield break;
        sidebarWidget = AddWidget(EventParameters.sidebarPrefab, LevelListUI.SidebarSide.Left, sidebarWidget);
        startWindowWidget = AddWidget(EventParameters.startWindowPrefab, LevelListUI.SidebarSide.BottomRight, startWindowWidget);
    }

    EventSidebarView? AddWidget(GameObject? template, LevelListUI.SidebarSide side, EventSidebarView? present)
    {
        if (present.Exists() || template == null)
            return present;
        var widget = template.Copy();
        LevelListUI.main!.AddSidebarItem(side, Parameters.id, widget.Get<SidebarElement>()!);
        return widget.GetBelow<EventSidebarView>(inactive: true);      // the map may be away
    }

    public IEnumerator RemoveWidgets()
    {
        while (LevelListUI.main == null)
            yield return null;
        if (IsRunning)
            yield break;
        LevelListUI.main.RemoveSidebarItem(LevelListUI.SidebarSide.Left, Parameters.id);
        LevelListUI.main.RemoveSidebarItem(LevelListUI.SidebarSide.BottomRight, Parameters.id);
    }

    /// <summary>Opens the window now or, when the map is busy, in its next pass.</summary>
    public virtual void EnqueueEventView(bool closeOnMissclick)
    {
        if (Windows.IsWanted(EventParameters.window) || UIAssistant.main?.IsPageActive(EventParameters.window) == true)
            return;
        if (ServiceAssistant.main is { } map && !map.IsServiceBusy())
            ShowEventWindow(closeOnMissclick);
        else
            (_isQueued, _closeOnMissclick) = (true, closeOnMissclick);
    }

    public virtual void ShowEventWindow(bool closeOnMissclick)
    {
        if (closeOnMissclick)
            FadeOutFrame.ResetShowPreviousPageFlag();
        else
            FadeOutFrame.IgnorePreviousPageFlag();
        Windows.Show(EventParameters.window, this);
    }

    public virtual IEnumerator ProcessEventViewRoutine()
    {
        if (!_isQueued)
            yield break;
        _isQueued = false;
        if (!IsRunning)
            yield break;
        ShowEventWindow(_closeOnMissclick);
        yield return Windows.Closed(EventParameters.window, PageType.BonusesPopup);
    }
}
