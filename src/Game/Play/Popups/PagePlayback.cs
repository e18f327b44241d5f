namespace Lirra.Game;

/// <summary>Pages that are there for as long as a figure plays.</summary>
static class PagePlayback
{
    /// <summary>Plays the animation from the figure's rest, then hides the page; at once when it is skipped.</summary>
    public static IEnumerator PlayOnce(this SkeletonGraphic figure, string animation, Func<bool> skip, PageType page)
    {
        figure.SetupPose();
        figure.State.Clear();
        var entry = figure.State.Set(0, animation);
        do
            yield return null;
        while (!skip() && !entry.IsComplete);
        UIAssistant.main.HidePage(page);
    }
}
