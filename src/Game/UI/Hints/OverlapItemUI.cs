namespace Lirra.Game;

/// <summary>An element that reacts when a control moves over it on the screen.</summary>
public abstract class OverlapItemUI : Component
{
    /// <summary>It does not move: its place is found once, and again when the screen has another size.</summary>
    public bool isStatic;

    readonly List<OverlapControlElementUI> _overlappedBy = [];
    bool _isDirty;
    Rect _rect;

    protected abstract void OnOverlapBegin();
    protected abstract void OnOverlapEnd();

    /// <summary>In pixels, as last found.</summary>
    public virtual Rect GetRect() => _rect;

    protected override void OnCreate() => _rect = ScreenRect();

    protected override void OnEnable()
    {
        OverlapControlElementUI.SubscribeElement(this);
        UIAssistant.onScreenResize += SetDirty;
    }

    protected override void OnDisable()
    {
        OverlapControlElementUI.UnsubscribeElement(this);
        UIAssistant.onScreenResize -= SetDirty;
    }

    void SetDirty() => _isDirty = true;

    protected override void Step()
    {
        if (isStatic && !_isDirty)
            return;
        _rect = ScreenRect();
        _isDirty = false;
    }

    Rect ScreenRect() => OverlapControlElementUI.ScreenRect(Object.Box!);

    /// <summary>Notes whether a control covers it now. Only the first to come and the last to leave are felt.</summary>
    public void SetOverlapState(OverlapControlElementUI control, bool overlaps)
    {
        if (overlaps)
        {
            if (_overlappedBy.Count == 0)
                OnOverlapBegin();
            if (!_overlappedBy.Contains(control))
                _overlappedBy.Add(control);
        }
        else if (_overlappedBy.Remove(control) && _overlappedBy.Count == 0)
            OnOverlapEnd();
    }
}
