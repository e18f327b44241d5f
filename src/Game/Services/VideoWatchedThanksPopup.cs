namespace Lirra.Game;

/// <summary>Hands out what was promised for a video.</summary>
public sealed class VideoWatchedThanksPopup : Component
{
    public static string s_itemId { get; private set; } = "";
    public static long s_count { get; private set; }

    public static void Show(string itemId, long count)
    {
        (s_itemId, s_count) = (itemId, count);
        UIAssistant.main.ShowPage(PageType.VideoWatchedThanksPopup);
    }
}
