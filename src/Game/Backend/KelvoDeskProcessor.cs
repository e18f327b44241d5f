namespace Lirra.Game;

/// <summary>
/// Between the game and its server: tells it how far the player is, hands it each save, and offers the player what another device has
/// saved. Without a server the game misses nothing else.
/// </summary>
public sealed partial class KelvoDeskProcessor : IMechanic, IService
{
    /// <summary>Only who has come this far, or has paid, has a save worth keeping elsewhere.</summary>
    const int FirstLevelToKeep = 10;

    const string SkipKey = "RemoteProfileSkip_";

    /// <summary>For which support id the server has confirmed the account of another service.</summary>
    const string BoundKey = "ExternalAccount_";

    /// <summary>The server's address with its scheme: "https://play.example". Empty for none.</summary>
    public string host = "";

    public int port;
    public string applicationId = "";

    /// <summary>Takes the place of the authored one. Tests start without a server.</summary>
    internal static (string Host, int Port)? OtherServer { get; set; }

    /// <summary>Profiles that the player is to be asked about, by the name of where they come from.</summary>
    readonly Dictionary<string, UserProfile> _accountsToSync = [];

    /// <summary>How the server calls the saves among them that came for an account of another service: logins bring them by that name.</summary>
    readonly Dictionary<string, string> savesOfAccounts = [];

    static UserProfile Profile => ProfileAssistant.main.local_profile;

    /// <summary>The first sign-in is under way.</summary>
    public bool IsConnecting => KelvoDesk.IsInitialized && !KelvoDesk.IsLoggedIn && KelvoDesk.SignInErrors == 0;

    public string SupportId => KelvoDesk.SupportId;

    public override void Awake()
    {
        (host, port) = OtherServer ?? (host, port);
        if (host != "")
            Initialize();
    }

    void Initialize()
    {
        SdkInitializer.AttachToHost(MechanicsAssistant.main.Object);
        UserProfileUtils.OnProfileSaved -= OnSerializeStorage;      // of an earlier start
        UserProfileUtils.OnProfileSaved += OnSerializeStorage;
        if (EventsAssistant.main is { } events)
        {
            events.Event.LevelUnlocked.Add(OnLevelUnlocked);
            events.Event.InventoryChanged.Add(SetProgression);
        }
        KelvoDesk.OnLoggedInEvent += OnLoggedIn;
        UpdateProgression();
        StartCoroutine(ConnectRoutine());
    }

    /// <summary>The server hears nothing of anybody who hasn't accepted the terms.</summary>
    IEnumerator ConnectRoutine()
    {
        while (!GameLoader.IsTermsOfUseAccepted)
            yield return null;
        KelvoDesk.Initialize(host, port, applicationId);
    }

    public override void Reload() => UpdateProgression();

    public override void OnApplicationFocus(bool focus)
    {
        if (focus)
            KelvoDesk.Resume();
        else
            KelvoDesk.Suspend();
    }

    // How far the player is

    public void SetProgression(string key, long value) => KelvoDesk.Progression.SetValue(key, value);

    static void OnLevelUnlocked() => KelvoDesk.Progression.TotalProgress = (int)Profile.CurrentLevel;

    void UpdateProgression()
    {
        OnLevelUnlocked();
        foreach (var item in Profile.GetInventory().Values)
            SetProgression(item.Name, item.Count);
    }

    // Saves

    /// <summary>The bytes go to the server when the game loses the focus.</summary>
    static void OnSerializeStorage(byte[] bytes)
    {
        if (KelvoDesk.Storage is { } storage && (Profile.CurrentLevel >= FirstLevelToKeep || Profile.IsPayableUser))
            storage.SetStorageData(bytes);
    }

    void OnLoggedIn()
    {
        UIWords.main?.FireEvent(UIWords.Keys.SupportId);
        ProcessPackages();
        MechanicsAssistant.main.analytics.RepeatFacebookBinding();
    }

    public void ProcessPackages()
    {
        ProcessStorage();
        ProcessMessages();
    }

    void ProcessStorage()
    {
        if (KelvoDesk.Storage is not { HasRemoteStorage: true, Key: var key } storage || _accountsToSync.ContainsKey(key) || IsDeclined(key))
            return;
        if (UserProfileUtils.ReadProfileFromMemory([.. storage.GetStorageData()]) is { } profile)       // reading deciphers in place
            _accountsToSync.Add(key, profile);
    }

    static bool IsDeclined(string key) => Preferences.GetInt(SkipKey + key) > 0;

    static void Decline(string key) => Preferences.SetInt(SkipKey + key, 1);

    /// <summary>Offers a profile from elsewhere, if one waits.</summary>
    /// <returns>whether the player is asked; the handler is told when that is over</returns>
    public bool SyncExternalAccount(Action? completeHandler) => _accountsToSync.Count > 0 && SyncExternalAccount(_accountsToSync.Keys.First(), completeHandler);

    public bool SyncExternalAccount(string accountName, Action? completeHandler)
    {
        if (!_accountsToSync.Remove(accountName, out var profile) || profile.DescribeGarden() == Profile.DescribeGarden())
            return false;
        UserProfilePopup.ShowUserProfilePopup(profile, isAccepted =>
        {
            if (isAccepted)
                ProfileAssistant.main.ContinueWith(profile);
            else
            {
                Decline(accountName);
                if (savesOfAccounts.Remove(accountName, out var key))
                    Decline(key);
                Preferences.Save();
            }
            completeHandler?.Invoke();
        });
        return true;
    }

    /// <summary>Asks whether a profile from another device is to take the place of this one.</summary>
    public IEnumerator ServiceRoutine()
    {
        var isAnswered = false;
        if (SyncExternalAccount(() => isAnswered = true))
            while (!isAnswered)
                yield return null;
    }

    // Accounts of other services

    /// <param name="accountName">one of <see cref="AccountType"/></param>
    /// <param name="accountValue">the player's id there</param>
    public void SetExternalProfile(string accountName, string accountValue)
    {
        Preferences.Delete(BoundKey + accountName);
        BindExternalProfile(accountName, accountValue, isWanted: true);
    }

    /// <summary>The server knows of the account, under the support id that the device has now.</summary>
    public bool IsBound(string accountName) => Preferences.GetText(BoundKey + accountName) == KelvoDesk.SupportId;

    /// <param name="isWanted">the player has just connected, and may want what was declined before</param>
    public void BindExternalProfile(string accountName, string accountValue, bool isWanted = false)
    {
        var supportId = KelvoDesk.SupportId;
        KelvoDesk.Player?.SetExternalAccount(accountName, accountValue, answer =>
        {
            if (answer.Code != ResponseCode.Ok)
                return;                                         // the next login tries again
            Preferences.SetText(BoundKey + accountName, supportId);
            Preferences.Save();
            if (!isWanted && (IsDeclined(answer.StorageKey) || _accountsToSync.ContainsKey(answer.StorageKey)))
                return;                                         // the login has brought it, too
            if (answer.StorageData is not { Length: > 0 } data || UserProfileUtils.ReadProfileFromMemory(data) is not { } profile)
                return;
            (_accountsToSync[accountName], savesOfAccounts[accountName]) = (profile, answer.StorageKey);
            if (UIAssistant.main.IsPanelVisible(PageType.LevelListUI) && !Windows.IsWanted(PageType.RewardPopup))
                SyncExternalAccount(accountName, null);
            else                                                // in a level, a scene, or behind the gift for connecting
                ServiceAssistant.main.ScheduleService();
        });
    }

    public void RemoveExternalProfile(string accountName) => KelvoDesk.Player?.RemoveExternalAccount(accountName, null);
}
