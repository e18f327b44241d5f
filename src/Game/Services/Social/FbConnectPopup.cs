/*
 * Shows the first item of the connection reward and starts the login. The result comes back
 * through onFacebookLogin, which the window listens to only while it is enabled. Success closes
 * the page; the reward itself is handed out by FbConnect, once the network has told who the player
 * is.
 */
namespace Lirra.Game;

/// <summary>Shows what connecting an account is good for, and the way to it.</summary>
public sealed class FbConnectPopup : Component
{
    public Box rewardHolder = null!;
    public GameObject inventoryItemViewPrefab = null!;

    bool _isQuitting, _isConnecting;

    static Analytics Analytics => MechanicsAssistant.main.analytics;

    public static void Show() => UIAssistant.main.ShowPage(PageType.FbConnectPopup);

    protected override void OnEnable()
    {
        // Cleared at each opening, else an earlier try would hide a later refusal.
        _isConnecting = false;
        Analytics.onFacebookLogin.Add(OnFacebookLogin);
        rewardHolder.Object.DestroyChilds(immediate: true);
        if (MechanicsAssistant.main.fbConnect.connectReward.FirstOrDefault() is { } gift)
            inventoryItemViewPrefab.Copy(rewardHolder.Object).Get<InventoryItemView>()!.Initialize(gift);
    }

    public void OnButtonFacebook()
    {
        // Returns before _isConnecting is set: who presses offline and then closes the window
        // still counts as refusing.
        if (Device.Network == Network.None)
        {
            WarningPopup.Show(WarningPopup.Message.NetworkError, null);
            return;
        }
        // Set before the login, whose answer may come within the call and close the window, and
        // OnDisable reads it then.
        _isConnecting = true;
        Analytics.SendDesignEvent("fb", "fb_window_connect");
        Analytics.FacebookLogin();
    }

    /// <summary>The reward's window comes next.</summary>
    void OnFacebookLogin(bool isSuccess)
    {
        // After a failed login the page stays, ready for another try.
        if (isSuccess)
            UIAssistant.main.ShowPreviousPage();
    }

    protected override void OnQuit() => _isQuitting = true;

    protected override void OnDisable()
    {
        if (_isQuitting)
            return;
        Analytics.onFacebookLogin.Remove(OnFacebookLogin);
        if (!_isConnecting)
            Analytics.SendDesignEvent("fb", "fb_window_refuse");
    }
}

/// <summary>The invitation beside the map.</summary>
public sealed class FacebookSidebar : SidebarElement
{
    public void OnClick() => FbConnectPopup.Show();
}
