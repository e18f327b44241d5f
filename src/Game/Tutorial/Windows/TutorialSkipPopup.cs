/*
 * Asks a yes-or-no question and keeps the answer in a static flag, which SkipTutor reads after the
 * page has closed.
 */
namespace Lirra.Game;

/// <summary>Asks whether the player really knows already.</summary>
public sealed class TutorialSkipPopup : Component
{
    /// <summary>The last answer.</summary>
    public static bool IsOkay { get; private set; }

    protected override void OnEnable() => AudioAssistant.main.Shot("BubbleAppearing");

    public void OnButtonOk() => Answer(true);
    public void OnButtonCancel() => Answer(false);

    void Answer(bool okay)
    {
        // Stored before closing, because the closing is what the reader waits for.
        IsOkay = okay;
        Close();
    }

    public void Close() => UIAssistant.main.HidePage(PageType.TutorialSkipPopup);
}
