namespace Lirra.Game;

/// <summary>Asks for leave to call the player back.</summary>
public sealed class NotificationsPopup : Component
{
    public static bool CanIBeShown() => false;

    public static void Show() => UIAssistant.main.ShowPage(PageType.NotificationsPopup);
}
