namespace Lirra.Game;

/// <summary>Stands in where there is no social network: three accounts that exist on every device, to try how a garden is found again.</summary>
public sealed class PracticeNetwork : SocialNetwork
{
    const string Key = "PracticeAccount";

    static string Account
    {
        get => Preferences.GetText(Key);
        set
        {
            Preferences.SetText(Key, value);
            Preferences.Save();
        }
    }

    public override bool IsLoggedIn => Account != "";

    public override void Login(string[] permissions, Action<Answer> answered) => PracticeNetworkPopup.Show(account =>
    {
        if (account is not (null or PracticeNetworkPopup.Broken))
            Account = account;
        answered(account == null ? new(true) : new(false, account == PracticeNetworkPopup.Broken ? "the practice network was told to fail" : ""));
    });

    public override void AskProfile(Action<Profile?> answered) => answered(new($"practice-{Account}", Account, null));

    public override void Logout() => Account = "";
}

/// <summary>The practice network's door, over everything else.</summary>
public sealed class PracticeNetworkPopup : Component
{
    public const string Broken = "broken";

    /// <summary>With the account, or null.</summary>
    static Action<string?>? answer;

    bool isQuitting;

    public static void Show(Action<string?> answered)
    {
        answer = answered;
        UIAssistant.main.SetPanelVisible(nameof(PracticeNetworkPopup), visible: true, immediate: false);
    }

    protected override void OnEnable() => Object.MoveToFront();

    protected override void OnQuit() => isQuitting = true;

    /// <summary>Whatever takes it from the screen, nobody is to wait for an answer that can't come.</summary>
    protected override void OnDisable()
    {
        if (!isQuitting)
            End(null);
    }

    public void Choose(string account) => End(account);
    public void Close() => End(null);

    static void End(string? account)
    {
        if (answer is not { } tell)
            return;
        answer = null;
        UIAssistant.main.SetPanelVisible(nameof(PracticeNetworkPopup), visible: false, immediate: false);
        tell(account);
    }
}
