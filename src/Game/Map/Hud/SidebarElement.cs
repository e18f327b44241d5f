namespace Lirra.Game;

/// <summary>A widget beside the map.</summary>
public class SidebarElement : Component
{
    /// <summary>Higher ones stand first.</summary>
    public int priority;
}
