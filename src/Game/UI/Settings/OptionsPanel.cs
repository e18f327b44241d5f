/*
 * Mirrors the stored settings on four switches, writes letters to support and handles the Facebook
 * login. OnCreate ties the switches to handlers that flip the stored setting; OnEnable sets the
 * switches from those settings without calling the handlers. The two Facebook objects are
 * refreshed when the panel appears, on the login event, and by a routine that waits for a logout
 * to take effect.
 */
namespace Lirra.Game;

/// <summary>The first panel of the settings: switches, and ways to reach us.</summary>
public sealed class OptionsPanel : ISettingsPanel
{
    /// <summary>A switch that is on means muted, off or plain.</summary>
    public KelvoToggle musicToggle = null!, soundsToggle = null!, effectsToggle = null!, notificationsToggle = null!;

    /// <summary>Shown for a moment when the support id has been copied.</summary>
    public GameObject? floatingTextPrefab;

    public LocalizedString idHint;
    public GameObject? hintSpawnPosition;

    /// <summary>Begins the player's letter: {0} support id, {1} version, {2} build.</summary>
    public LocalizedString supportBody;

    /// <summary>Where letters to us go.</summary>
    public string supportAddress = "";

    /// <summary>Exactly one of the two is there, or none without a network.</summary>
    public GameObject facebookConnect = null!, facebookDisconnect = null!;

    bool _isQuitting;

    static Analytics Social => MechanicsAssistant.main.analytics;

    protected override void OnCreate()
    {
        // The handlers ignore the switch's new value and negate the stored one, so switch and
        // setting must agree beforehand.
        musicToggle.onValueChanged.Add(_ => OnButtonMusic());
        soundsToggle.onValueChanged.Add(_ => OnButtonSounds());
        effectsToggle.onValueChanged.Add(_ => OnButtonEffects());
        notificationsToggle.onValueChanged.Add(_ => OnButtonNotifications());
    }

    protected override void OnEnable()
    {
        // With the callback, showing the state would change it: for muted music, turning the
        // switch on would call OnButtonMusic and unmute it.
        musicToggle.Set(AudioAssistant.main.IsMusicMuted(), sendCallback: false);
        soundsToggle.Set(AudioAssistant.main.IsSoundMuted(), sendCallback: false);
        // Turned round: the switch is on when high quality is off.
        effectsToggle.Set(!ProfileAssistant.main.IsHighQuality, sendCallback: false);
        notificationsToggle.Set(!LocalNotifications.IsEnabled, sendCallback: false);
        Social.onFacebookLogin.Add(OnFacebookLogin);
        RefreshFacebook();
    }

    protected override void OnDisable()
    {
        // On quitting, MechanicsAssistant isn't asked for any more; this works only if OnQuit
        // comes before OnDisable.
        if (!_isQuitting)
            Social.onFacebookLogin.Remove(OnFacebookLogin);
    }

    protected override void OnQuit() => _isQuitting = true;

    // Switches

    public void OnButtonMusic() => Mute.SetMusic(!AudioAssistant.main.IsMusicMuted());

    public void OnButtonSounds() => Mute.SetSound(!AudioAssistant.main.IsSoundMuted());

    public void OnButtonEffects() => ProfileAssistant.main.IsHighQuality = !ProfileAssistant.main.IsHighQuality;

    public void OnButtonNotifications()
    {
        LocalNotifications.IsEnabled = !LocalNotifications.IsEnabled;
        UIWords.main.FireEvent(UIWords.Keys.Notifications);
    }

    // Letters

    public void OnButtonRateGame()
    {
        RateTheGamePopup.EnableSaveRateResult(false);
        UIAssistant.main.ShowPage(PageType.RateTheGamePopup);
    }

    /// <summary>
    /// A payable user's build gets a "p" at its end: 34 becomes 34p.
    /// </summary>
    public void OnButtonSupport() => Device.OpenLink(SupportLink(
        UIWords.main.Get(UIWords.Keys.BuildVersion),
        UIWords.main.Get(UIWords.Keys.BuildNumber) + (ProfileAssistant.main.local_profile.IsPayableUser ? "p" : ""),
        KelvoDesk.SupportId));

    /// <summary>
    /// Version 1.2, build 34p and id A7 give the subject "1.2(34p) ID: A7", escaped as
    /// 1.2%2834p%29%20ID%3A%20A7. Escaping keeps signs such as &amp; in the texts from ending a
    /// field of the link. The address goes in as it is. The body's placeholders take the id first,
    /// unlike the parameters here.
    /// </summary>
    internal string SupportLink(string version, string build, string id)
    {
        var subject = $"{version}({build}) ID: {id}";
        var body = supportBody.Format(id, version, build);
        return $"mailto:{supportAddress}?subject={Uri.EscapeDataString(subject)}&body={Uri.EscapeDataString(body)}";
    }

    public void CopySupportId()
    {
        // Only the hint depends on these two; the id is copied either way.
        if (floatingTextPrefab.Exists() && hintSpawnPosition.Exists())
            ShowHint(floatingTextPrefab, hintSpawnPosition.Position);
        MobileInfo.SetClipboard(KelvoDesk.SupportId);
    }

    void ShowHint(GameObject prefab, Vector3 position)
    {
        // The copy hangs on the canvas, not on this panel, so switching panels doesn't hide it.
        // The prefab needs a Label below it.
        var hint = Assets.Copy(prefab.Name, ServiceAssistant.main.uiCanvas.Object);
        hint.Position = position;
        var label = hint.GetBelow<Label>()!;
        label.Text = idHint.GetLocalizedString();
        label.Destroy(3);
    }

    public void OnPrivacyPolicy() => ServiceAssistant.main.ShowTermsOfUse();

    // Social account

    public void OnButtonFacebook()
    {
        // No callback is given, so closing the warning doesn't try the login again.
        if (Device.Network == Network.None)
            WarningPopup.Show(WarningPopup.Message.NetworkError, null);
        else if (Social.IsFacebookLoggedIn())
        {
            Social.FacebookLogout();
            Social.SendDesignEvent("fb", "fb_menu_refuse");
            // A login reports back through onFacebookLogin; the end of a logout is polled for
            // instead.
            StartRoutine(WaitForLogoutRoutine());
        }
        else
        {
            Social.FacebookLogin();
            Social.SendDesignEvent("fb", "fb_menu_connect");
        }
    }

    void OnFacebookLogin(bool success) => RefreshFacebook();

    IEnumerator WaitForLogoutRoutine()
    {
        while (Social.IsFacebookLoggedIn())
            yield return null;
        RefreshFacebook();
    }

    public void RefreshFacebook()
    {
        var isLoggedIn = Social.IsFacebookLoggedIn();
        // Logged in, only the disconnect object shows. Logged out, the connect object shows if
        // Analytics.Social isn't null, otherwise neither. That is a different member from this
        // class's own Social.
        facebookConnect.IsActive = !isLoggedIn && Analytics.Social != null;
        facebookDisconnect.IsActive = isLoggedIn;
    }
}
