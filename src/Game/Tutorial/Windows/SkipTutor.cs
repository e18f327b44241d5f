/*
 * Shows a skip button and, when it is pressed, asks the player before the running lesson is ended.
 * Show stores the place in static fields and only then opens the page, whose OnEnable calls
 * Realign to apply them. OnSkip starts SkipRoutine, which waits until TutorialSkipPopup has closed
 * and then reads its answer.
 */
namespace Lirra.Game;

/// <summary>The button at the screen's edge that ends the first lesson early.</summary>
public sealed class SkipTutor : Component
{
    public static readonly Signal OnTutorialSkippedEvent = new();

    static Side s_skipBtnPos = Side.BottomRight;
    static Vector2 s_offset;

    public Box skipButtonHolder = null!;

    /// <param name="side">of the screen</param>
    public static void Show(Side side, float offsetX, float offsetY)
    {
        (s_skipBtnPos, s_offset) = (side, new(offsetX, offsetY));
        UIAssistant.main.ShowPage(PageType.SkipTutor);
    }

    public static void Hide() => UIAssistant.main.HidePage(PageType.SkipTutor);

    protected override void OnEnable() => Realign();

    /// <summary>Inside the edge or corner.</summary>
    public void Realign()
    {
        Layout.RebuildNow(skipButtonHolder);
        var side = Utils.SideOffset(s_skipBtnPos);
        // Turns a side between -1 and 1 into an anchor between 0 and 1: (1, -1) gives (1, 0), and
        // the holder then moves inward by half its size.
        var edge = s_skipBtnPos == Side.Null ? Vector2.One : new Vector2(side.x + 1, side.y + 1) / 2;
        (skipButtonHolder.AnchorMin, skipButtonHolder.AnchorMax) = (edge, edge);
        skipButtonHolder.AnchoredPosition = skipButtonHolder.Size * new Vector2(-side.x, -side.y) / 2 + s_offset;
    }

    public void OnSkip() => StartRoutine(SkipRoutine());

    static IEnumerator SkipRoutine()
    {
        UIAssistant.main.ShowPage(PageType.TutorialSkipPopup);
        yield return Windows.Closed(PageType.TutorialSkipPopup);
        if (!TutorialSkipPopup.IsOkay)
            yield break;
        OnTutorialSkippedEvent.Invoke();
        MechanicsAssistant.main.tutorial.DisableBasicsTutorial();
    }
}
