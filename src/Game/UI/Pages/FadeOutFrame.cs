namespace Lirra.Game;

/// <summary>Dims what lies behind a window. A tap on it goes back, closing the window, where that is allowed.</summary>
public sealed class FadeOutFrame : Component
{
    static bool s_isShowPreviousPage = true;

    static event Action onLockStateChanging = static () => { };

    Button? button;
    CPanel? panel;

    /// <param name="isShowPreviousPage">whether a tap beside the window closes it</param>
    public static void Show(bool isShowPreviousPage)
    {
        s_isShowPreviousPage = isShowPreviousPage;
        UIAssistant.main.ShowPage(PageType.FadeOutFrame);
    }

    public static void Hide()
    {
        UIAssistant.main.HidePage(PageType.FadeOutFrame);
        s_isShowPreviousPage = true;
    }

    public static void IgnorePreviousPageFlag() => SetFlag(false);

    public static void ResetShowPreviousPageFlag() => SetFlag(true);

    static void SetFlag(bool value)
    {
        s_isShowPreviousPage = value;
        onLockStateChanging();
    }

    protected override void OnCreate()
    {
        button = GetBelow<Button>();
        panel = Get<CPanel>();
        panel?.OnBeginHide += Refresh;
    }

    protected override void OnEnable()
    {
        onLockStateChanging += Refresh;
        UIAssistant.onShowPage += OnShowPage;
        Refresh();
    }

    protected override void OnDisable()
    {
        onLockStateChanging -= Refresh;
        UIAssistant.onShowPage -= OnShowPage;
        s_isShowPreviousPage = true;
    }

    void OnShowPage(PageType page) => Refresh();

    /// <summary>While it fades out the window has gone already: another tap would leave the page behind it.</summary>
    void Refresh()
    {
        if (button.Exists())
            button.Interactable = s_isShowPreviousPage && !UIAssistant.main.IsAnswerNeeded && panel is not { IsHiding: true };
    }
}
