/*
 * Keeps one dot per page of a carousel by comparing, late in each frame, the page count, unlocked
 * count and current page with those last seen. SetNumber adds or removes dots, Mark gives a dot
 * its unselected look, and the current page's dot is then set to selected. SetUnlockedCount only
 * stores a number, which the next LateStep applies.
 */
namespace Lirra.Game;

/// <summary>A dot for each page of a carousel: locked, unlocked, or the one that is seen.</summary>
public sealed class ScrollCarouselBulbsSet : Component
{
    public ScrollCarousel? scrollCarousel;
    public GameObject? bulbPrefab;

    /// <summary>
    /// -1 matches neither a real page nor a count of 0, so the first pass marks every dot.
    /// </summary>
    int _lastElementsNumber, _lastPageNumber = -1, _unlockedCount, _lastUnlockedCount = -1;

    /// <summary>Dots below this number show unlocked.</summary>
    public void SetUnlockedCount(int count) => _unlockedCount = count;

    protected override void OnCreate() => _lastElementsNumber = Object.Children.Count;

    protected override void LateStep()
    {
        if (!scrollCarousel.Exists() || !scrollCarousel.content.Exists())
            return;
        var count = scrollCarousel.content.Object.Children.Count;
        if (count != _lastElementsNumber)
            SetNumber(count);
        if (_unlockedCount != _lastUnlockedCount)
        {
            for (var i = 0; i < Object.Children.Count; i++)
                Mark(i);
            (_lastUnlockedCount, _lastPageNumber) = (_unlockedCount, -1);
        }
        // After a full marking the last page is -1, so the selected dot, just painted over, is set
        // again here.
        var page = scrollCarousel.GetPageNumber();
        if (page == _lastPageNumber || page < 0 || page >= count)
            return;
        if (_lastPageNumber >= 0 && _lastPageNumber < count)
            Mark(_lastPageNumber);
        Bulb(page)?.SetState(ScrollCarouselBulb.State.Selected);
        _lastPageNumber = page;
    }

    void SetNumber(int count)
    {
        for (; _lastElementsNumber < count && bulbPrefab.Exists(); _lastElementsNumber++)
            bulbPrefab.Copy(Object);
        for (; _lastElementsNumber > count && Object.Children.Count > 0; _lastElementsNumber--)
            Object.Children[^1].DestroyNow();
        // Taken over even if a loop stopped early, without a prefab or children, so that it isn't
        // tried again every frame.
        _lastElementsNumber = count;
    }

    void Mark(int index) => Bulb(index)?.SetState(index < _unlockedCount ? ScrollCarouselBulb.State.Unlocked : ScrollCarouselBulb.State.Locked);

    ScrollCarouselBulb? Bulb(int index) => index < Object.Children.Count ? Object.Children[index].Get<ScrollCarouselBulb>() : null;
}
