namespace Lirra.Game;

/// <summary>The shop for gold. Its shelves are still empty, which its page says.</summary>
public static class Store
{
    /// <param name="sourceType">what sent the player here, for the statistics of sales</param>
    public static void ShowStore(string sourceType) => UIAssistant.main.ShowPage(PageType.Store);
}
