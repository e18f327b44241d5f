namespace Lirra.Game;

/// <summary>What lies over the map: counters, buttons and the bars into which features put their widgets.</summary>
public sealed class LevelListUI : Component
{
    public enum SidebarSide
    {
        Left = 0,
        Right = 1,
        BottomRight = 2,
    }

    static LevelListUI? current;

    protected override void OnCreate() => current = this;

    /// <summary>Null while there is no map.</summary>
    public static LevelListUI? main => current.OrNone();

    /// <summary>Whether the buttons over the map react.</summary>
    public bool TouchesEnabled { get; set; } = true;

    /// <summary>Places the widget by its priority. An id that is there already keeps its widget; the given one stays the caller's.</summary>
    public void AddSidebarItem(SidebarSide side, string id, SidebarElement sidebarElement) { }
    public void RemoveSidebarItem(SidebarSide side, string id) { }
    public void AddSidebarLeftItem(string id, SidebarElement sidebarElement) => AddSidebarItem(SidebarSide.Left, id, sidebarElement);
    public void AddSidebarRightItem(string id, SidebarElement sidebarElement) => AddSidebarItem(SidebarSide.Right, id, sidebarElement);
    public void RemoveSidebarLeftItem(string id) => RemoveSidebarItem(SidebarSide.Left, id);
    public void RemoveSidebarRightItem(string id) => RemoveSidebarItem(SidebarSide.Right, id);
    public bool HasSidebarLeftItem(string id) => false;
    public bool HasSidebarRightItem(string id) => false;
    public T? GetSidebarLeftItem<T>(string id) where T : class => null;
    public T? GetSidebarRightItem<T>(string id) where T : class => null;

    public void OnFreeLotAvailable(GameObject iconPrefab) { }
    public void OnFreeLotTaken() { }
}
