/*
 * Moves a ScrollCarousel by calls and by an injected finger, and checks where it settles, how its
 * pages shrink and fade and what its dots show. Carousel builds a window 400 wide over pages of
 * the same width, Drag plays the finger, and Seen reads the result from the layout. Several tests
 * compare Seen with GetPageNumber, so that the number and the picture can't drift apart. Motion
 * takes frames, so the tests let some pass between an action and its check.
 */
using Lirra.Tests.Runtime;

namespace Lirra.Tests.UI;

public class CarouselTests : InterfaceTest
{
    ScrollCarousel Carousel(int pages, bool singlePage = false)
    {
        var viewport = Area<Image>("Viewport", 0, 0, 400, 400).Object;
        var carousel = viewport.Add<ScrollCarousel>();
        carousel.viewport = viewport.Box;
        carousel.content = Area("Content", 0, 0, pages * 400, 400, viewport);
        (carousel.singlePage, carousel.movementType) = (singlePage, ScrollCarousel.MovementType.Clamped);
        // Pages are centred on the content: five stand at -800, -400, 0, 400 and 800, four at
        // -600, -200, 200 and 600. The 2f keeps the half that whole-number division would drop.
        for (var i = 0; i < pages; i++)
            Area($"Page{i}", (i - (pages - 1) / 2f) * 400, 0, 400, 400, carousel.content.Object).Object.Add<FadeGroup>();
        Frames(90);
        return carousel;
    }

    /// <summary>
    /// Moves the finger from the middle in equal steps, one a frame, so distance and frames
    /// together set the speed: -300 in 30 frames is 10 a frame, -60 in 3 is 20. The 150 frames
    /// after the release leave time to settle.
    /// </summary>
    static void Drag(float by, int frames)
    {
        Injected.Press(Pixel(0, 0));
        Frames(1);
        for (var i = 1; i <= frames; i++)
        {
            Injected.Move(Pixel(by * i / frames, 0));
            Frames(1);
        }
        Injected.Release();
        Frames(150);
    }

    /// <summary>The page that is seen, and how far its middle is from the window's.</summary>
    static (string, float) Seen(ScrollCarousel carousel)
    {
        // Takes the page whose middle is nearest to the window's. The distance is rounded to whole
        // units, so a remainder below a half counts as centred.
        var page = carousel.content!.Object.Children.MinBy(page => MathF.Abs(carousel.viewport!.ToLocal(page.Position).X))!;
        return (page.Name, MathF.Round(MathF.Abs(carousel.viewport!.ToLocal(page.Position).X)));
    }

    /// <summary>
    /// Numbers beyond the ends are held to the first or last page: of five pages, 99 gives 4 and -3
    /// gives 0.
    /// </summary>
    [Theory]
    [InlineData(99, 4)]
    [InlineData(2, 2)]
    [InlineData(-3, 0)]
    public void AskedPagesAreCentred(int asked, int expected)
    {
        var carousel = Carousel(5);
        carousel.SetPageNumber(asked);
        Frames(120);
        Assert.Equal(expected, carousel.GetPageNumber());
        Assert.Equal(($"Page{expected}", 0), Seen(carousel));
    }

    [Fact]
    public void ItOpensAtThePageAskedFor()
    {
        var carousel = Carousel(5);
        carousel.Object.IsActive = false;
        carousel.Object.IsActive = true;
        carousel.SetPageNumber(3);
        // A single frame is too short to scroll, so the page has to be in place at once after the
        // carousel is shown.
        Frames(1);
        Assert.Equal(("Page3", 0), Seen(carousel));

        // Meanwhile the pages have moved: the screen has taken another shape.
        carousel.Object.IsActive = false;
        // Content at zero shows Page2, the middle one of five. Page3 needs it at -400, so showing
        // the carousel again has to restore the place from the page number.
        carousel.content!.AnchoredPosition = default;
        carousel.Object.IsActive = true;
        Frames(1);
        Assert.Equal(("Page3", 0), Seen(carousel));
    }

    [Theory]
    [InlineData(false, 1, -300, 30, 2)]     // slow: the nearest
    [InlineData(false, 1, -100, 30, 1)]     // not far enough: back to where it was
    [InlineData(true, 1, -60, 3, 2)]        // any drag turns one page
    [InlineData(true, 1, 60, 3, 0)]
    [InlineData(true, 4, -200, 5, 4)]       // none beyond the last
    [InlineData(true, 0, 200, 5, 0)]
    public void ADragSettlesOnAPage(bool singlePage, int from, float by, int frames, int expected)
    {
        var carousel = Carousel(5, singlePage);
        carousel.SetPageNumber(from);
        Frames(120);
        // For the slow cases the distance decides: -300 from page 1 leaves page 2 only 100 from
        // the middle, while after -100 page 1 is still the nearer. With singlePage, 60 of 400 is
        // enough to turn.
        Drag(by, frames);
        Assert.Equal(expected, carousel.GetPageNumber());
        Assert.Equal(($"Page{expected}", 0), Seen(carousel));
    }

    [Theory]
    [InlineData(60, 2)]
    [InlineData(-60, 0)]
    public void AColumnFollowsTheFinger(float up, int expected)
    {
        var carousel = Carousel(3, singlePage: true);
        carousel.SetDirection(ScrollCarousel.Direction.Vertical);
        // Lays the pages out anew from top to bottom at 400, 0 and -400, so a finger moving up
        // brings the page below, which has the higher number.
        for (var i = 0; i < 3; i++)
            carousel.content!.Object.Children[i].Box!.AnchoredPosition = new(0, (1 - i) * 400);
        carousel.content!.SizeDelta = new(400, 1200);
        carousel.SetPageNumber(1);
        Frames(120);
        Injected.Press(Pixel(0, 0));
        Frames(1);
        Injected.Move(Pixel(0, up));
        Frames(1);
        Injected.Release();
        Frames(150);
        Assert.Equal(expected, carousel.GetPageNumber());
    }

    [Theory]
    [InlineData("forbidden")]
    [InlineData("hidden")]
    public void ADragThatWasCutShortHoldsNoPageBack(string how)
    {
        var carousel = Carousel(5);
        Injected.Press(Pixel(0, 0));
        Frames(1);
        Injected.Move(Pixel(-150, 0));
        Frames(1);
        // Both ways cut in while the finger is still down and the content has been pulled 150 to
        // the left. That is less than half a page, and the carousel has to return to Page0 without
        // waiting for a proper release.
        if (how == "forbidden")
            carousel.EnabledPageSwitching = false;
        else
            carousel.Object.IsActive = false;
        Frames(1);
        Injected.Release();
        carousel.Object.IsActive = true;
        Frames(90);
        Assert.Equal(("Page0", 0), Seen(carousel));
        // In the forbidden case page switching is still off here, so the flag must not stop a page
        // that is asked for by call.
        carousel.SetPageNumber(3);
        Frames(120);
        Assert.Equal(("Page3", 0), Seen(carousel));
    }

    [Fact]
    public void PagesAwayFromTheMiddleAreSmallerAndFainter()
    {
        var carousel = Carousel(3);
        var pages = carousel.content!.Object.Children;
        Assert.Equal((1f, 1f), (MathF.Round(pages[0].LocalScale.X, 3), MathF.Round(pages[0].Get<FadeGroup>()!.Alpha, 3)));
        // Page 2 lies 800 from the middle and has to have exactly the smallest size and alpha,
        // while the centred page is compared after rounding to three places.
        Assert.Equal((0.8f, 0.5f), (pages[2].LocalScale.X, pages[2].Get<FadeGroup>()!.Alpha));
    }

    [Fact]
    public void DotsShowTheCurrentPageAndWhatIsUnlocked()
    {
        var carousel = Carousel(4);
        var set = Area<ScrollCarouselBulbsSet>("Dots", 0, -300, 200, 40);
        var dot = new GameObject("Dot");
        var bulb = dot.Add<ScrollCarouselBulb>();
        bulb.image = dot.Add<Image>();
        (bulb.spriteSelected, bulb.spriteUnlocked, bulb.spriteLocked)
            = (Assets.Sprite("interface/windows/dot-on"), Assets.Sprite("interface/windows/dot-off"), Assets.Sprite("interface/icons/lock"));
        (set.scrollCarousel, set.bulbPrefab) = (carousel, dot);
        // Reads the dots in child order by the file name of their sprite, which lets a whole row
        // be compared as one string.
        string Dots() => string.Join(' ', set.Object.Children.Select(child => Path.GetFileName(child.Get<Image>()!.Sprite?.Name)));

        set.SetUnlockedCount(2);
        Frames(1);
        Assert.Equal("dot-on dot-off lock lock", Dots());
        carousel.SetPageNumber(3);
        Frames(2);
        // Page 3 is still locked, yet its dot shows as selected: the current page goes before the
        // lock.
        Assert.Equal("dot-off dot-off lock dot-on", Dots());
        set.SetUnlockedCount(4);
        Frames(1);
        Assert.Equal("dot-off dot-off dot-off dot-on", Dots());
        // The number of dots follows the pages, so one goes with the destroyed page a frame later.
        carousel.content!.Object.Children[3].DestroyNow();
        Frames(1);
        Assert.Equal(3, set.Object.Children.Count);
    }
}
