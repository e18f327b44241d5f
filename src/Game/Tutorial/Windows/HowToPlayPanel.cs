namespace Lirra.Game;

/// <summary>Small boards that explain the game, page by page.</summary>
public sealed class HowToPlayPanel : ISettingsPanel
{
    public KelvoButton leftArrow = null!, rightArrow = null!;
    public ScrollCarousel scrollCarousel = null!;

    protected override void OnEnable()
    {
        scrollCarousel.SetPageNumber(0);
        ManageArrowsVisibility();
        ScrollCarousel.OnPageScrolled += ManageArrowsVisibility;
        UIAssistant.onScreenResize += Arrange;
    }

    protected override void OnDisable()
    {
        ScrollCarousel.OnPageScrolled -= ManageArrowsVisibility;
        UIAssistant.onScreenResize -= Arrange;
    }

    /// <summary>On a screen of another shape the pages have another size: their row is laid out as if it had just been opened.</summary>
    void Arrange()
    {
        scrollCarousel.Object.IsActive = false;
        scrollCarousel.Object.IsActive = true;
    }

    public void ManageArrowsVisibility()
    {
        var page = scrollCarousel.GetPageNumber();
        var isLast = page + 1 == scrollCarousel.content!.Object.Children.Count;
        rightArrow.Object.IsActive = !isLast;
        leftArrow.Object.IsActive = isLast || page > 0;
    }
}
