namespace Lirra.Game;

/// <summary>The wheel beside the map, while it can be turned.</summary>
public sealed class SpinWheelSidebar : Component
{
    public void OnButtonClick() => UIAssistant.main.ShowPage(PageType.SpinWheelPopup);
}
