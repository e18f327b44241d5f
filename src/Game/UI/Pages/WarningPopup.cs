namespace Lirra.Game;

/// <summary>Tells of trouble with the connection or the storage, and offers to try again.</summary>
public sealed class WarningPopup : Component
{
    public delegate void OnClose();

    public enum Message
    {
        Unknown = 0,
        NetworkError = 1,
        NoInternetConnection = 2,
        NoDiskSpace = 3,
        NoServerConnection = 4,
    }

    static Message s_Message;
    static OnClose? s_onCloseDelegate;

    /// <param name="onCloseDelegate">called once when the window has closed: the way to try again</param>
    public static void Show(Message messageId, OnClose? onCloseDelegate)
    {
        (s_Message, s_onCloseDelegate) = (messageId, onCloseDelegate);
        if (messageId != Message.Unknown)
            UIAssistant.main.ShowPage(PageType.WarningPopup);
    }
}
