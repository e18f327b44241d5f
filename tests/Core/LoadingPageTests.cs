/*
 * Checks the loading page of the Init scene: its areas, progress bar, chapter, terms and hint. The
 * constructor loads the scene, then each test drives the static GameLoader and reads the result
 * from the object tree or from GameLoader.main. Data such as the location or the current level has
 * to be set before the loader that uses it is shown.
 */
namespace Lirra.Tests.Core;

public class LoadingPageTests : WorldTest
{
    static GameObject Page => UIAssistant.main.GetPanel(PageType.Loading)!.Object;

    static bool Sees(string area) => Page.Child(area)!.IsActiveInTree;

    /// <summary>
    /// Single throws unless exactly one hint is active, so reading the name also proves that the
    /// others are hidden.
    /// </summary>
    static string Hint => Page.Child("MatchHints")!.Children.Single(hint => hint.IsActive).Name;

    public LoadingPageTests()
    {
        Assets.LoadScene("Init");
        Frames(1);
    }

    [Theory]
    [InlineData(GameLoader.LoaderType.Clear)]
    [InlineData(GameLoader.LoaderType.Location, "Clouds", "Logo", "Loader")]
    [InlineData(GameLoader.LoaderType.Match3, "Clouds", "MatchHints")]
    [InlineData(GameLoader.LoaderType.TermsOfUse, "Clouds", "Logo", "TermsOfUse")]
    public void ShowsWhatTheLayoutHas(GameLoader.LoaderType layout, params string[] areas)
    {
        // A different layout comes first, so that the second call is a real change and nothing
        // left over can pass for its result.
        GameLoader.ShowLoader(layout == GameLoader.LoaderType.Clear ? GameLoader.LoaderType.Location : GameLoader.LoaderType.Clear);
        GameLoader.ShowLoader(layout);
        // The filter keeps the order of this array, so the expected areas must be given in the
        // same order.
        Assert.Equal(areas, new[] { "Clouds", "Logo", "Loader", "MatchHints", "TermsOfUse", "SupportId" }.Where(Sees));
    }

    [Fact]
    public void TheBarFollowsTheProgressButIsNeverEmpty()
    {
        GameLoader.UpdateProgress(0.5f);
        GameLoader.ShowLoader(GameLoader.LoaderType.Location);
        var page = GameLoader.main!;
        // Progress of 0.5 told before the page was shown must not carry over: the bar starts at
        // its minimum.
        Assert.Equal(page.minValue, page.slider!.Value);
        GameLoader.UpdateProgress(0.7f);
        Assert.Equal(0.7f, page.slider.Value);
        GameLoader.UpdateProgress(0);
        Assert.Equal(page.minValue, page.slider.Value);
    }

    [Fact]
    public void TheChapterIsThatOfTheLocationThatLoads()
    {
        var location = new LocationsAssistant.LocationItem { locationName = "Pier", displayName = "quit_title" };
        LocationsAssistant.main.locations.Add(location);
        GameLoader.SetLocationInfo(location);
        GameLoader.ShowLoader(GameLoader.LoaderType.Location);
        Frames(1);
        Assert.Equal("Leaving?", GameLoader.main!.chapterNameText!.Text);
        // The location was added last, so its position counted from one equals the number of
        // locations.
        Assert.Equal($"Chapter {LocationsAssistant.main.locations.Count}", GameLoader.main.chapterNumberText!.Text);
    }

    [Fact]
    public void TheTermsAreAcceptedOnceAndForAll()
    {
        Assert.False(GameLoader.IsTermsOfUseAccepted);
        GameLoader.ShowLoader(GameLoader.LoaderType.TermsOfUse);
        Page.Child("TermsOfUse/Accept")!.Get<Button>()!.Click();
        Assert.True(GameLoader.IsTermsOfUseAccepted);
        // The answer has to outlast a restart, not just the page.
        StartAnew();
        Assert.True(GameLoader.IsTermsOfUseAccepted);
    }

    [Fact]
    public void TheHintFitsTheLevel()
    {
        LevelProfileUtils.Current = new() { targets = FieldTarget.Jelly, levelNumber = 7 };
        GameLoader.ShowLoader(GameLoader.LoaderType.Match3);
        Assert.Equal("Jelly", Hint);

        var hints = Page.Child("MatchHints")!.Get<MatchHints>()!;
        hints.levelHints.Add(new() { level = 7, hints = [Page.Child("MatchHints/Pair")!.Get<DelayedAnimationController>()!] });
        // Clearing in between makes the loader choose a hint again. The one listed for level 7 now
        // goes before the one for the Jelly target.
        GameLoader.ShowLoader(GameLoader.LoaderType.Clear);
        GameLoader.ShowLoader(GameLoader.LoaderType.Match3);
        Assert.Equal("Pair", Hint);
        LevelProfileUtils.Current = null;
    }
}
