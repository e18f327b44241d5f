namespace Lirra.Game;

/// <summary>Shows on the map how many levels were won in a row.</summary>
public sealed class MoodCounter : SidebarElement
{
    public void SetVisible(bool visible) => Object.IsActive = visible;

    /// <summary>Lets the number catch up with what the player has already seen.</summary>
    public void SubtractDiff(int count) { }

    public void ResetDiff() { }
}
