namespace Lirra.Game;

public sealed partial class Analytics
{
    public sealed class LoginEvent : News<bool>;

    public readonly LoginEvent onFacebookLogin = new();

    void FacebookInitialize() { }

    public bool IsFacebookLoggedIn() => false;

    /// <summary>The answer comes through <see cref="onFacebookLogin"/>.</summary>
    public void FacebookLogin() => onFacebookLogin.Invoke(false);

    public void FacebookLogout() { }
}
