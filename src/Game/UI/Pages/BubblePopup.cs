/*
 * Carries a message to the bubble page through static fields: ShowMessage fills them before it
 * opens the page, since OnEnable reads them, and writes the text itself if the bubble is already
 * active.
 */
namespace Lirra.Game;

/// <summary>A bubble with a line of text, used while a scene plays.</summary>
public sealed class BubblePopup : Component
{
    public enum Type
    {
        Empty = 0,
        Message = 1,
    }

    static Type s_Type;
    static string s_Message = "";

    public Box? messageBlock;
    public Label? messageText;

    Speaker? audioSource;

    public static void ShowMessage(string message)
    {
        (s_Type, s_Message) = (Type.Message, message);
        UIAssistant.main.ShowPage(PageType.BubblePopup);
        if (UIAssistant.main.GetPageComponent<BubblePopup>(PageType.BubblePopup) is { IsActiveAndEnabled: true } shown)
            shown.ShowText();   // it may still be open with the last one
    }

    public static void Hide(bool immediate) => UIAssistant.main.HidePage(PageType.BubblePopup, immediate);

    protected override void OnCreate() => audioSource = Get<Speaker>();

    protected override void OnEnable()
    {
        ShowText();
        // No sound unless some window animation is running now; new text in a bubble that stays
        // open doesn't pass here, so it is silent.
        if (CPanel.uiAnimation > 0 && audioSource.Exists())
            StartRoutine(PlaySoundRoutine());
    }

    void ShowText()
    {
        // Before the first ShowMessage the type is Empty, which keeps the block hidden.
        messageBlock!.Object.IsActive = s_Type == Type.Message;
        if (s_Type == Type.Message)
            messageText!.Text = s_Message;
    }

    IEnumerator PlaySoundRoutine()
    {
        yield return Wait.Seconds(0.25f);
        audioSource!.Play();
    }
}
