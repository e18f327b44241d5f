using KelvoDeskSDK.API;

namespace KelvoDeskSDK;

// The way in and out. One registration or login is under way at most, none beside a logout, and each ends with a word.
public static partial class KelvoDesk
{
    /// <summary>Seconds until the next try after one that failed, and while another step has to end first.</summary>
    const float AfterFailure = 5, AfterOther = 1;

    static bool _isSigningIn, _isSigningOut, _isFocus;

    /// <summary>The last login was refused.</summary>
    static bool wasForbidden;

    /// <summary>Who leaves twice in a moment sends the newer save, too; the answer to the last one counts.</summary>
    static int logouts;

    public static event Action OnLoggedInEvent = null!, OnLoggedOutEvent = null!;

    /// <summary>From a login until the answer to the next logout.</summary>
    public static bool IsLoggedIn { get; private set; }

    /// <summary>Since the start.</summary>
    public static int SignInErrors { get; private set; }

    /// <summary>The program has lost the focus.</summary>
    public static void Suspend()
    {
        if (IsInitialized)
            PerformSignOut();
        _isFocus = false;
    }

    /// <summary>The program has the focus again.</summary>
    public static void Resume()
    {
        _isFocus = true;
        if (IsInitialized)
            PerformSignIn();
    }

    public static void PerformSignIn()
    {
        if (_isSigningIn || !_isFocus)
            return;
        if (_isSigningOut)
        {
            KelvoScheduler.Schedule(AfterOther, PerformSignIn);
            return;
        }
        if (IsLoggedIn)
            return;
        if (Database is { IsUnread: true } database)
        {
            database.Load();
            if (database.IsUnread)
            {
                TryAgainLater();
                return;
            }
        }
        _isSigningIn = true;
        if (IsRegistered)
            ApiFactory!.Auth.Login(OnLogin);
        else
            ApiFactory!.Auth.Registration(OnRegistration);
    }

    static void OnLogin(KelvoAuth.AuthStatus status)
    {
        _isSigningIn = false;
        var isForbiddenAgain = status == KelvoAuth.AuthStatus.Forbidden && wasForbidden;
        wasForbidden = status == KelvoAuth.AuthStatus.Forbidden;
        if (status == KelvoAuth.AuthStatus.Success)
        {
            IsLoggedIn = true;
            Support!.Initialize(Host, Port, new Web.BasicAuth(SupportId, Database!.Password).AuthString);
            OnLoggedInEvent();
            return;
        }
        if (status != KelvoAuth.AuthStatus.Forbidden)
        {
            TryAgainLater();
            return;
        }
        LeaveCridentials();
        if (isForbiddenAgain)                                   // a server that refuses its own new accounts gets no flood of them
            KelvoScheduler.Schedule(AfterFailure, PerformSignIn);
        else
            PerformSignIn();
    }

    static void OnRegistration(KelvoAuth.AuthStatus status)
    {
        _isSigningIn = false;
        if (status == KelvoAuth.AuthStatus.Success)
            PerformSignIn();
        else
            TryAgainLater();
    }

    static void TryAgainLater()
    {
        SignInErrors++;
        KelvoScheduler.Schedule(AfterFailure, PerformSignIn);
    }

    /// <summary>Forgets the account for now; the file keeps it until there is a new one.</summary>
    public static void LeaveCridentials()
    {
        if (Database is { } database)
            (database.SupportId, database.Password) = ("", "");
    }

    public static void PerformSignOut()
    {
        if (_isSigningIn)
        {
            KelvoScheduler.Schedule(AfterOther, SignOutUnlessBack);
            return;
        }
        if (!IsLoggedIn)
            return;
        _isSigningOut = true;
        var number = ++logouts;
        ApiFactory!.Auth.Logout(_ =>
        {
            if (number == logouts)
                OnLogout();
        });
    }

    static void SignOutUnlessBack()
    {
        if (!_isFocus)
            PerformSignOut();
    }

    static void OnLogout()
    {
        (_isSigningOut, IsLoggedIn) = (false, false);
        OnLoggedOutEvent();
    }
}
