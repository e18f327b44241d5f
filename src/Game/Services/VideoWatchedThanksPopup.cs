namespace Lirra.Game;

/// <summary>Hands out what was promised for a video.</summary>
public sealed class VideoWatchedThanksPopup : Component
{
    /// <param name="itemId">empty for moves in a level</param>
    public static Routine Show(string itemId, long count) => Show(new([new(itemId, count)]));

    static Routine Show(Gift gift) => Windows.Show(PageType.VideoWatchedThanksPopup, gift, gift.Release);
}
