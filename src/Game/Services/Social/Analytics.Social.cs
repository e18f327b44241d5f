namespace Lirra.Game;

// The player's account of a social network, by which another device finds the same garden.
public sealed partial class Analytics
{
    public sealed class LoginEvent : News<bool>;

    /// <summary>Null for none.</summary>
    public static SocialNetwork? Social { get; set; } = new PracticeNetwork();

    /// <summary>Whether a try to log in has succeeded.</summary>
    public readonly LoginEvent onFacebookLogin = new();

    /// <summary>Of the account that is connected now.</summary>
    public string FacebookUserId { get; private set; } = "";
    public string FacebookUserName { get; private set; } = "";
    public string FacebookUserEmail { get; private set; } = "";

    void FacebookInitialize()
    {
        if (Social is not { } network)
            return;
        network.GameShown = static isShown => Clock.Scale = isShown ? 1 : 0;
        network.Open();
    }

    public bool IsFacebookLoggedIn() => Social is { IsReady: true, IsLoggedIn: true };

    /// <summary>The answer comes through <see cref="onFacebookLogin"/>.</summary>
    public void FacebookLogin()
    {
        ForgetFacebookUser();
        if (Social is { IsReady: true } network)
            network.Login(["public_profile", "email"], OnFacebookAnswered);
        else
            onFacebookLogin.Invoke(false);
    }

    void OnFacebookAnswered(SocialNetwork.Answer answer)
    {
        onFacebookLogin.Invoke(answer.IsSuccess);
        if (answer.IsSuccess)
            FacebookReceiveUserInfo();
        else if (answer.Error != "")
            Log.Warning($"The social network: {answer.Error}");
    }

    void FacebookReceiveUserInfo() => Social?.AskProfile(user =>
    {
        (FacebookUserId, FacebookUserName, FacebookUserEmail) = (user?.Id ?? "", user?.Name ?? "", user?.Email ?? "");
        if (FacebookUserId != "")
            OnFacebookUserInfoReceived();
        else
            Log.Warning("The social network doesn't say who the player is");
    });

    void OnFacebookUserInfoReceived()
    {
        MechanicsAssistant.main.kelvoDesk.SetExternalProfile(AccountType.FACEBOOK, FacebookUserId);
        MechanicsAssistant.main.fbConnect.OnFacebookLoggedIn();
    }

    /// <summary>
    /// After each login at the game's server. It may have been away when the player connected, or have given the device another account
    /// since.
    /// </summary>
    public void RepeatFacebookBinding()
    {
        var server = MechanicsAssistant.main.kelvoDesk;
        if (!IsFacebookLoggedIn() || server.IsBound(AccountType.FACEBOOK))
            return;
        Social!.AskProfile(user =>
        {
            if (IsFacebookLoggedIn() && user?.Id is { Length: > 0 } id)
                server.BindExternalProfile(AccountType.FACEBOOK, id);
        });
    }

    public void FacebookLogout()
    {
        Social?.Logout();
        ForgetFacebookUser();
        MechanicsAssistant.main.kelvoDesk.RemoveExternalProfile(AccountType.FACEBOOK);
    }

    /// <summary>Else the next player's garden might be bound to this one's account.</summary>
    void ForgetFacebookUser() => (FacebookUserId, FacebookUserName, FacebookUserEmail) = ("", "", "");
}
