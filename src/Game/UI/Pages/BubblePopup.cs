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

    public static void ShowMessage(string message)
    {
        (s_Type, s_Message) = (Type.Message, message);
        UIAssistant.main.ShowPage(PageType.BubblePopup);
    }

    public static void Hide(bool immediate) => UIAssistant.main.HidePage(PageType.BubblePopup, immediate);
}
