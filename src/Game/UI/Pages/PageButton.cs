namespace Lirra.Game;

/// <summary>Leads to another page when the button on the same object is pressed; without one, back to where the player came from.</summary>
public sealed class PageButton : Component
{
    public PageType page;

    /// <summary>Before the button's click is heard, in whose place the page may sound.</summary>
    protected override void OnCreate() => Get<Button>()!.onClick.Add(OnClick);

    void OnClick()
    {
        if (Enabled)
            Go();
    }

    public void Go()
    {
        var pages = UIAssistant.main;
        if (page != PageType.None)
        {
            pages.ShowPage(page);
            return;
        }
        // The very first page has none before it, and still must close. While another comes back, a second tap would take the map away.
        if (pages.HasPreviousPage)
            pages.ShowPreviousPage();
        else if (!pages.IsAnyPageWaiting)
            pages.HidePage(pages.GetCurrentPage());
    }
}
