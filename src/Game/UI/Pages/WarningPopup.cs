/*
 * Show packs the message, the callback and the flag into a Trouble, which Windows stores as the
 * page's arguments just before it opens the page. OnEnable reads that Trouble back and picks the
 * title, text, button caption and the rabbit's clip from it. OnDisable reads the same object again
 * and calls the callback, unless the flag held it back and OnButton hasn't run.
 */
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
        NotSaved = 5,
        SaveUnread = 6,
        LevelBroken = 7,
        SavesLost = 8,
        PaymentRefused = 9,

        /// <summary>Somebody has to agree to it.</summary>
        PaymentWaits = 10,
    }

    /// <summary>
    /// The object is changed while the window is open: OnButton clears IsDeclined, OnDisable
    /// empties TellCaller. With isOnlyForButton false, IsDeclined starts false and any way of
    /// closing calls the caller.
    /// </summary>
    sealed class Trouble(Message message, OnClose? tellCaller, bool isOnlyForButton)
    {
        public readonly Message Message = message;
        public OnClose? TellCaller = tellCaller;

        /// <summary>Until the button is pressed.</summary>
        public bool IsDeclined = isOnlyForButton;
    }

    public DinaLabel title = null!;
    public LocalizedString usualTitle, refusedTitle, waitsTitle;
    public Label messageText = null!, buttonText = null!;
    public LocalizedString networkError, noInternetConnection, noDiskSpace, noServerConnection, notSaved, saveUnread, savesLost, levelBroken;
    public LocalizedString paymentRefused, paymentWaits, btnTextClose, btnTextTryAgain;

    /// <summary>Who brings the bad news.</summary>
    public SkeletonGraphic? rabbit;

    bool _isApplicationQuitting;

    /// <param name="onCloseDelegate">called once when the window has closed: the way to try again</param>
    /// <param name="isOnlyForButton">whoever closes the window in another way doesn't want to try again</param>
    /// <returns>ends when the player has left the window</returns>
    public static Routine? Show(Message messageId, OnClose? onCloseDelegate, bool isOnlyForButton = false)
        => messageId == Message.Unknown ? null : Windows.Show(PageType.WarningPopup, new Trouble(messageId, onCloseDelegate, isOnlyForButton));

    static Trouble? Shown => Windows.Arguments<Trouble>(PageType.WarningPopup);

    protected override void OnEnable()
    {
        ResetCharacter();
        // The caption doesn't decide whether the caller is told; IsDeclined does. Without a
        // Trouble the last arm gives no text, and the label keeps what it had.
        var (message, caption) = Shown?.Message switch
        {
            Message.NetworkError => (networkError, btnTextClose),
            Message.NoInternetConnection => (noInternetConnection, btnTextTryAgain),
            Message.NoDiskSpace => (noDiskSpace, btnTextClose),
            Message.NoServerConnection => (noServerConnection, btnTextTryAgain),
            Message.NotSaved => (notSaved, btnTextClose),
            Message.SaveUnread => (saveUnread, btnTextClose),
            Message.SavesLost => (savesLost, btnTextClose),
            Message.LevelBroken => (levelBroken, btnTextClose),
            Message.PaymentRefused => (paymentRefused, btnTextClose),
            Message.PaymentWaits => (paymentWaits, btnTextClose),
            _ => (default(LocalizedString?), btnTextClose),
        };
        title.key = (Shown?.Message switch { Message.PaymentRefused => refusedTitle, Message.PaymentWaits => waitsTitle, _ => usualTitle }).ToString();
        buttonText.Text = caption.GetLocalizedString();
        if (message is { } text)
            messageText.Text = text.Format(Folders.Data);
    }

    void ResetCharacter()
    {
        if (!rabbit.Exists())
            return;
        // Clearing the track leaves the bones where the last clip put them, so the setup pose
        // comes before the new clip.
        rabbit.State.Clear(0);
        rabbit.SetupPose();
        rabbit.State.Set(0, Shown?.Message == Message.PaymentWaits ? "idle" : "Window_ConnectionLost", loop: true);
    }

    /// <summary>
    /// Must run before the window is disabled, as OnDisable decides then.
    /// </summary>
    public void OnButton() => Shown?.IsDeclined = false;

    protected override void OnDisable()
    {
        // The pattern also fails when there is no Trouble or no callback left.
        if (_isApplicationQuitting || Shown is not { IsDeclined: false, TellCaller: { } tellCaller } trouble)
            return;
        // Emptied before the call: Windows keeps the arguments after closing, so another OnDisable
        // could find the same Trouble and call twice.
        trouble.TellCaller = null;
        tellCaller();
    }

    protected override void OnQuit() => _isApplicationQuitting = true;
}
