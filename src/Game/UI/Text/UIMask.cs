namespace Lirra.Game;

/// <summary>Shows objects while one of its pages is in front, and others while none is.</summary>
public sealed class UIMask : Component
{
    public List<PageType> pageTypes = [];

    /// <summary>The object's own children come and go; the lists are not used.</summary>
    public bool trackChildren;

    public List<GameObject> trackingList = [], elseList = [];

    protected override void OnEnable()
    {
        UIAssistant.onShowPage += OnShowPage;
        Refresh();
    }

    protected override void OnDisable() => UIAssistant.onShowPage -= OnShowPage;

    void OnShowPage(PageType page) => Refresh();

    public void Refresh() => SetVisible(pageTypes.Exists(static page => page != PageType.None && UIAssistant.main.IsPageActive(page)));

    public void SetVisible(bool visible) => Masked.SetVisible(Object, visible, trackChildren, trackingList, elseList);
}
