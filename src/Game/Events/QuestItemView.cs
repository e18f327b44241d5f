namespace Lirra.Game;

/// <summary>A found thing in a window.</summary>
public sealed class QuestItemView : Component
{
    public void SetEnabledState() { }

    /// <summary>Flies to the collection.</summary>
    public new void Animate() { }
}
