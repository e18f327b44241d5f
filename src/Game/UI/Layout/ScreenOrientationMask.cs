namespace Lirra.Game;

/// <summary>Shows its children, or two lists of objects in turn, only in one orientation of the screen.</summary>
public sealed class ScreenOrientationMask : Component
{
    public enum ScreenOrientation { Portrait, Landscape }

    public ScreenOrientation screenOrientation;

    /// <summary>The lists count instead of the children.</summary>
    public bool custom;

    public GameObject[] customActivate = [], customDeactivate = [];

    protected override void OnEnable()
    {
        UIAssistant.onScreenResize += UpdateContent;
        UpdateContent();
    }

    protected override void OnDisable() => UIAssistant.onScreenResize -= UpdateContent;

    public void UpdateContent()
    {
        var show = Screen.IsLandscape == (screenOrientation == ScreenOrientation.Landscape);
        if (!custom)
        {
            Activate(Object.Children, show);
            return;
        }
        Activate(customActivate, show);
        Activate(customDeactivate, !show);
    }

    static void Activate(IReadOnlyList<GameObject> items, bool active)
    {
        for (var i = 0; i < items.Count; i++)
            if (items[i].Exists())
                items[i].IsActive = active;
    }
}
